#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class ParticleEmitter;
}  // namespace Engine

namespace UI {

/// Where a heart came from.
enum class LifeKind { Normal, Extra, Bonus, PlayOn };

/// One heart of the level: full, or empty.
class LifeWidget : public Engine::Component {
 public:
  void SetItemActivity(bool isFull, LifeKind kind);
  void SetVisibility(bool visible);
  /// It is lost.
  void Animate(Engine::ParticleEmitter* burst);

 private:
  Engine::Ref<Engine::Image> activeImage, inactiveImage;
  Engine::SpriteRef lifeSprite = nullptr, specialLifeSprite = nullptr, playOnAdditionalLifeSprite = nullptr;
  /// Runs over the special ones.
  Engine::Ref<Engine::Object> shinyEffect;
  Engine::Tween losing;
  BOOST_DESCRIBE_CLASS(LifeWidget, (), (), (),
                       (activeImage, inactiveImage, lifeSprite, specialLifeSprite, playOnAdditionalLifeSprite,
                        shinyEffect))
};

}  // namespace UI
