#pragma once

#include "level/won/unlock_progress_bar.h"

namespace Engine {
class ParticleEmitter;
}

namespace UI {

/// The way to the series: a step with every won level, and a feast with the last one.
class StoryUnlockProgressSource : public Engine::Component, public IUnlockProgressBarSource {
 public:
  int Priority() const override { return priority; }
  bool IsActive() const override;
  int TotalSteps() const override;
  int FromStep() const override;
  int ToStep() const override;
  FillBar::ProgressDisplayMode DisplayMode() const override { return FillBar::ProgressDisplayMode::Fraction; }
  /// They are unlocked, and the player hasn't been told yet.
  bool IsJustUnlocked() const override;
  Engine::SpriteRef Icon() const override { return icon; }
  std::string TitleTermKey() const override { return IsJustUnlocked() ? std::string() : titleTermKey; }
  std::vector<std::pair<std::string, std::string>> TitleParams() const override;
  void OnIconAppeared() override;
  void PlayCompletionSequence(const UnlockBarAnimationContext& context, std::function<void()> completion) override;

 protected:
  void OnDisable() override { sequence.Kill(); }

 private:
  void ShowWords();
  void PlayUnlockedFinale();
  /// With it the feast is over for good.
  static void GiveUnlockReward();

  int priority = 100;
  Engine::SpriteRef icon = nullptr;
  std::string titleTermKey;
  Engine::Ref<Engine::ParticleEmitter> popcornParticle;
  std::vector<Engine::Ref<Engine::ParticleEmitter>> bigPopcornParticles;
  /// Where the icon flies to.
  Engine::Ref<Engine::Object> pathEndPoint;
  /// Say what it means while the icon is there.
  Engine::Ref<Engine::Object> words;
  float pathDuration = 0.7f, fillBarShrinkDuration = 0.5f;

  Engine::Tween sequence;
  BOOST_DESCRIBE_CLASS(StoryUnlockProgressSource, (), (), (),
                       (priority, icon, titleTermKey, popcornParticle, bigPopcornParticles, pathEndPoint, words,
                        pathDuration, fillBarShrinkDuration))
};

}  // namespace UI
