#pragma once

#include <boost/describe/class.hpp>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class ParticleEmitter;
}  // namespace Engine

namespace UI {

/// A chest that hops in, waits, and opens.
class ChestAnimator : public Engine::Component {
 public:
  /// It stands and can be opened.
  Engine::Event<> OnEntranceEnd;
  /// What is in it may come out.
  Engine::Event<> OnOpening;

  void PlayChestEntranceAnimation(Game::ChestType type);
  void PlayChestOpenAnimation();

 protected:
  void OnDisable() override { movement.Kill(); }

 private:
  void PlayChestIdleAnimation();
  void Burst();

  Engine::Ref<Engine::Image> picture;
  Engine::Ref<Engine::ParticleEmitter> behindGlow, frontExplosion;
  /// From where it comes, in canvas units.
  float entranceWay = -900;

  Game::ChestType chestType = Game::ChestType::Bronze;
  Engine::Tween movement;
  BOOST_DESCRIBE_CLASS(ChestAnimator, (), (), (), (picture, behindGlow, frontExplosion, entranceWay))
};

}  // namespace UI
