/*
 * Makes an emitter's particles visible, through a graphic if its object has a rectangle, else
 * through a renderer in the world. OnCreate adds the fitting view and hands it the emitter. The
 * view passes drawing and bounds on to the emitter's Draw and Bounds, and shows nothing without an
 * emitter.
 */
#include <algorithm>

#include "engine/canvas/graphic.h"
#include "engine/core/object.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/world_renderer.h"
#include "engine/motion/particles.h"

namespace Engine {
namespace {

/// An emitter's particles in a canvas.
class ParticleGraphic final : public Graphic {
 public:
  ParticleGraphic() { blocksTouches = false; }
  void Draw(Painter& painter, const Rect&) override {
    if (emitter) emitter->Draw(painter);
  }
  Rect DrawnRect(const Rect&) const override { return emitter ? emitter->Bounds() : Rect(); }
  bool IsHit(Vec2) const override { return false; }

  Ref<ParticleEmitter> emitter;
};

/// And in the world.
class ParticleRenderer final : public WorldRenderer {
 public:
  void Draw(Painter& painter) override {
    if (emitter) emitter->Draw(painter);
  }
  Rect LocalBounds() const override { return emitter ? emitter->Bounds() : Rect(); }

  Ref<ParticleEmitter> emitter;
};

}  // namespace

void ParticleEmitter::OnCreate() {
  static std::uint64_t seeds = 0;
  // Each emitter gets another seed, so that two with the same data don't fly alike.
  chance.Seed(++seeds);
  SetData(data);
  if (Self().HasRect())
    Self().Add<ParticleGraphic>().emitter = this;
  else
    Self().Add<ParticleRenderer>().emitter = this;
  // Comes after the view is added, because SetSorting looks for the renderer. In a canvas there is
  // none, and the values are only remembered.
  SetSorting(sortingLayer, order);
}

void ParticleEmitter::SetSorting(std::string_view layer, int to) {
  sortingLayer = layer;
  order = to;
  if (auto* renderer = Self().Get<ParticleRenderer>()) {
    renderer->SetSortingLayer(sortingLayer);
    renderer->order = order;
  }
}

void ParticleEmitter::Draw(Painter& painter) const {
  const Painter::Kept kept(painter);
  // These particles hold world positions, so the object's own transform must not be applied to
  // them again.
  if (settings.stayBehind) painter.SetSpace({});
  if (settings.decorates) painter.Decorate();
  Look look;
  look.adds = settings.adds;
  for (const Particle& p : particles) {
    const auto [size, color] = Appearance(p);
    if (!p.sprite || color.a <= 0 || size.x <= 0) continue;
    const Painter::Kept each(painter);
    painter.Move(Transform2D::Make(p.position, p.rotation, {1, 1}));
    // The height follows the picture's proportions: 100 by 50 at a size of 40 is 20 high, and less
    // while it tumbles.
    const float height = size.y * p.sprite->Size().y / p.sprite->Size().x;
    painter.DrawSprite(p.sprite, {-size.x / 2, -height / 2, size.x, height}, color, {}, look);
  }
}

Rect ParticleEmitter::Bounds() const {
  if (particles.empty()) return {};
  const Transform2D toOwn = settings.stayBehind ? Self().ToWorld().Inverse() : Transform2D();
  Vec2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
  for (const Particle& p : particles) {
    const Vec2 at = toOwn.Apply(p.position);
    // Reaches 1.5 widths to every side. The corner of a turned square is only about 0.71 widths
    // from its middle, which leaves room for growth over the life.
    const float reach = p.size * std::hypot(toOwn.a, toOwn.b) * 1.5f;
    min = {std::min(min.x, at.x - reach), std::min(min.y, at.y - reach)};
    max = {std::max(max.x, at.x + reach), std::max(max.y, at.y + reach)};
  }
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

}  // namespace Engine
