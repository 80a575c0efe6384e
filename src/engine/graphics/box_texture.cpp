/*
 * Draws small cover textures of boxes with round corners and keeps them for later frames. `Of`
 * rounds radius and line to quarter pixels, looks the pair up in a shared map and draws only what
 * isn't there yet. The map owns the textures, so callers hold borrowed pointers and have to ask
 * again each frame; `EndFrame` drops unused ones once there are more than 200.
 */
#include "engine/graphics/box_texture.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <utility>

#include "engine/graphics/texture.h"

namespace Engine {
namespace {

constexpr float Largest = 256, Steps = 4;
constexpr std::size_t Most = 200;

struct Known {
  std::unique_ptr<Texture> texture;
  bool isUsed = true;
};
std::map<std::pair<int, int>, Known> textures;

/// How much of a pixel lies inside of a box with round corners; x and y run from its middle.
float Inside(float x, float y, float half, float radius) {
  const float cx = std::abs(x) - (half - radius), cy = std::abs(y) - (half - radius);
  // Signed distance to the round edge, negative inside; a pixel with its middle right on the edge
  // is half covered.
  const float outside = std::hypot(std::max(cx, 0.f), std::max(cy, 0.f)) + std::min(std::max(cx, cy), 0.f) - radius;
  return std::clamp(0.5f - outside, 0.f, 1.f);
}

std::unique_ptr<Texture> Draw(int corner, float radius, float line) {
  const int size = 2 * corner + 1;
  auto texture = std::make_unique<Texture>(size + 2, size + 2, Texture::Format::Cover);
  const float half = size / 2.f;
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      const float fromMiddleX = x + 0.5f - half, fromMiddleY = y + 0.5f - half;
      float cover = Inside(fromMiddleX, fromMiddleY, half, radius);
      if (line > 0 && line < half)
        cover -= Inside(fromMiddleX, fromMiddleY, half - line, std::max(radius - line, 0.f));
      texture->CoverRow(y + 1)[x + 1] = static_cast<std::uint8_t>(std::lround(std::clamp(cover, 0.f, 1.f) * 255));
    }
  return texture;
}

}  // namespace

BoxTexture BoxTexture::Of(float radius, float line) {
  const float scale = std::min(1.f, Largest / std::max({radius, line, 1.f}));
  const std::pair<int, int> key(std::lround(radius * scale * Steps), std::lround(line * scale * Steps));
  const float r = key.first / Steps, l = key.second / Steps;
  const int corner = static_cast<int>(std::ceil(std::max(r, l))) + 1;
  Known& known = textures[key];
  if (!known.texture) known.texture = Draw(corner, r, l);
  known.isUsed = true;
  return {known.texture.get(), static_cast<float>(corner), scale};
}

void BoxTexture::EndFrame() {
  if (textures.size() <= Most) return;
  // Clears the mark of what was used since the last sweep and drops what had none, so a fresh
  // texture outlives at least the next `EndFrame`.
  for (auto at = textures.begin(); at != textures.end();)
    at = std::exchange(at->second.isUsed, false) ? std::next(at) : textures.erase(at);
}

}  // namespace Engine
