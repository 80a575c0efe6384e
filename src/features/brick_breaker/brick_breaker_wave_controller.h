#pragma once

#include "engine/graphics/sprite.h"
#include "engine/motion/clip_player.h"

namespace Engine {
class SpriteRenderer;
class Text;
}  // namespace Engine

namespace Game {

/// The wave that takes away what was on the beach and leaves what comes next.
class BrickBreakerWaveController : public Engine::Component {
 public:
  /// Rises with these words on its board; done when it covers the whole beach.
  Engine::Task<> Rise(std::string words, bool isReward);
  /// Done when it is gone. On its way down it tells the beach of each row.
  Engine::Task<> Fall();
  void HideWave();

 protected:
  void OnCreate() override;

 private:
  void OnHappened(const Engine::ClipEvent& event);

  Engine::Ref<Engine::ClipPlayer> waveAnimation;
  Engine::Ref<Engine::SpriteRenderer> woodSpriteRenderer;
  Engine::SpriteRef regularWoodSprite = nullptr, rewardWoodSprite = nullptr;
  Engine::Ref<Engine::Text> waveText;

  bool isOnTop = false, isComplete = true;
  int soundId = -1;
  BOOST_DESCRIBE_CLASS(BrickBreakerWaveController, (), (), (),
                       (waveAnimation, woodSpriteRenderer, regularWoodSprite, rewardWoodSprite, waveText))
};

}  // namespace Game
