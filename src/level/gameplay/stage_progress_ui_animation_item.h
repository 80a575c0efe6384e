#pragma once

#include <boost/describe/class.hpp>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/data/data_asset.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class ParticleEmitter;
}  // namespace Engine

namespace UI {

/// How the boards of a level are drawn, by its difficulty.
struct StageProgressColoringSo {
  struct Unit {
    Engine::SpriteRef circleSprite = nullptr, lineSprite = nullptr;
    Engine::Color particleColor;
    BOOST_DESCRIBE_CLASS(Unit, (), (circleSprite, lineSprite, particleColor), (), ())
  };
  Engine::OrderedMap<Game::LevelDifficulty, Unit> unitColoring;
  BOOST_DESCRIBE_CLASS(StageProgressColoringSo, (), (unitColoring), (), ())
};

/// One board of a level: a point, and the line that leads to it from the one before.
class StageProgressUIAnimationItem : public Engine::Component {
 public:
  struct Pace {
    float circleDuration, lineDuration;
    Engine::Ease circleEase, lineEase;
  };

  /// With its line.
  void SetShown(bool to);
  void SetDifficulty(Game::LevelDifficulty difficulty);
  /// Full or empty, at once.
  void Set(bool full);
  Engine::Sequence PlayFillAnimation(bool isFill, const Pace& pace);

 private:
  void SetCircle(float scale);

  const StageProgressColoringSo* coloringSo = nullptr;
  Engine::Ref<Engine::Image> circleImage;
  /// The first point has none.
  Engine::Ref<Engine::Image> lineImage;
  Engine::Ref<Engine::ParticleEmitter> fillParticle;
  float particlePlayScaleThreshold = 0.8f;
  BOOST_DESCRIBE_CLASS(StageProgressUIAnimationItem, (), (), (),
                       (coloringSo, circleImage, lineImage, fillParticle, particlePlayScaleThreshold))
};

}  // namespace UI
