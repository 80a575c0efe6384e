#include "engine/graphics/texture.h"

#include <algorithm>
#include <new>

namespace Engine {

Texture::Texture(int width, int height, Format format)
    : width(std::max(width, 1)), height(std::max(height, 1)), format(format) {
  // Unlike a vector's, this memory isn't touched before somebody draws, which may be another thread.
  memory.reset(std::calloc(Bytes(), 1));
  if (!memory) throw std::bad_alloc();
  Changed();
}

void Texture::FindOpaque() {
  std::uint32_t all = 0xFFFFFFFF;
  for (int y = 1; y < height - 1 && all >> 24 == 255; ++y)
    for (int x = 1; x < width - 1; ++x) all &= ColorRow(y)[x];
  isOpaque = all >> 24 == 255;
}

void Texture::Changed() {
  static std::uint64_t last = 0;
  edition = ++last;
}

}  // namespace Engine
