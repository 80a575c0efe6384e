#include "engine/graphics/texture.h"

#include <algorithm>

namespace Engine {

Texture::Texture(int width, int height, Format format)
    : width(std::max(width, 1)), height(std::max(height, 1)), format(format) {
  const std::size_t pixels = static_cast<std::size_t>(this->width) * this->height;
  if (format == Format::Color)
    colors.resize(pixels);
  else
    covers.resize(pixels);
  Changed();
}

void Texture::Changed() {
  static std::uint64_t last = 0;
  edition = ++last;
}

}  // namespace Engine
