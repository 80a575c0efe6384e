#include <algorithm>

#include "engine/core/object.h"
#include "engine/motion/particles.h"

namespace Engine {

void ParticleEmitter::OnCreate() {
  static std::uint64_t seeds = 0;
  chance.Seed(++seeds);
  SetData(data);
  SetSorting(sortingLayer, order);
}

void ParticleEmitter::SetSorting(std::string_view layer, int to) {
  sortingLayer = layer;
  order = to;
}

Rect ParticleEmitter::Bounds() const {
  if (particles.empty()) return {};
  const Transform2D toOwn = settings.stayBehind ? Self().ToWorld().Inverse() : Transform2D();
  Vec2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
  for (const Particle& p : particles) {
    const Vec2 at = toOwn.Apply(p.position);
    const float reach = p.size * std::hypot(toOwn.a, toOwn.b) * 1.5f;
    min = {std::min(min.x, at.x - reach), std::min(min.y, at.y - reach)};
    max = {std::max(max.x, at.x + reach), std::max(max.y, at.y + reach)};
  }
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

}  // namespace Engine
