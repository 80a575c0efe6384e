#pragma once

#include "app/audio_data.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class ClipPlayer;
struct ClipEvent;
}  // namespace Engine

namespace UI {

class CurvedText;

/// Covers the board for a moment before a hard or very hard level.
class HardLevelScreen : public Engine::Component {
 public:
  /// Answered when the animation has ended; it stays on its last picture then. Never after `Hide`.
  void Show(Game::LevelDifficulty difficulty, std::function<void()> completion);
  void Hide();

  /// All of it, up to when it has gone. Stopped anywhere, it leaves nothing behind.
  Engine::Task<> Play(Game::LevelDifficulty difficulty);

 protected:
  void OnCreate() override;

 private:
  bool IsHard() const { return levelDifficulty == Game::LevelDifficulty::Hard; }
  void ResetTexts();
  void OnTrackEntryEvent(const Engine::ClipEvent& event);
  void PlayTextSequence();
  void OnTrackOnComplete();

  Engine::Ref<Engine::Object> hardFxGo, veryHardFxGo;
  Engine::Ref<CurvedText> hardLevelText, veryHardLevelText;
  Engine::Ref<Engine::ClipPlayer> skeletonGraphic;
  std::string hardLevelAsset = "hard", veryHardLevelAsset = "very_hard";
  Game::AudioData sound;
  Engine::Vec3 firstTargetScale{1.05f, 0.95f, 1}, secondTargetScale{1.025f, 0.975f, 1};

  Game::LevelDifficulty levelDifficulty = Game::LevelDifficulty::Normal;
  std::function<void()> completed;
  Engine::Tween title;
  BOOST_DESCRIBE_CLASS(HardLevelScreen, (), (), (),
                       (hardFxGo, veryHardFxGo, hardLevelText, veryHardLevelText, skeletonGraphic, hardLevelAsset,
                        veryHardLevelAsset, sound, firstTargetScale, secondTargetScale))
};

}  // namespace UI
