#pragma once

#include <vector>

#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/component.h"
#include "engine/motion/particles.h"
#include "engine/motion/tween.h"

namespace UI {

/// The steps of the multiplier, a hat for each, and the one in force among them: it comes in with a win, and after
/// a loss it falls back to the first hat.
class BadgeRaceEventPopupMultiplierVisual : public Engine::Component {
 public:
  /// Plays what has changed since the player last looked, once.
  void ShowCurrent();
  /// What a lost level would do, over and over.
  void ShowLoss();

 protected:
  void OnDisable() override;

 private:
  void ShowSteps();
  /// The hat of that step; it stays where it is.
  void Wear(int step);
  void RestAt(int step);
  /// Also for a race with more steps than there are hats.
  int Last() const;
  float PlaceOf(int step) const;
  Engine::Task<> PlayActivation(int step);
  Engine::Task<> PlayFall(int from, bool isWarning);

  std::vector<Engine::Ref<Engine::Object>> slots;
  std::vector<Engine::Ref<Engine::Text>> multiplierTexts;
  std::vector<Engine::SpriteRef> multiplierActiveSprites;
  /// The highlight.
  Engine::Ref<Engine::Object> activeGo;
  Engine::Ref<Engine::CanvasGroup> activeGroup;
  Engine::Ref<Engine::Image> activeGoImage, activeGlowFx;
  Engine::Ref<Engine::Text> multiplierText;
  Engine::Ref<Engine::ParticleEmitter> stageCompleteFx;
  float initialDelay = 0.1f, activationDuration = 0.5f;
  Engine::Color warningColor{1, 0.6f, 0.55f, 1};

  int worn = 0;
  Engine::Routine playing;
  BOOST_DESCRIBE_CLASS(BadgeRaceEventPopupMultiplierVisual, (), (), (),
                       (slots, multiplierTexts, multiplierActiveSprites, activeGo, activeGroup, activeGoImage,
                        activeGlowFx, multiplierText, stageCompleteFx, initialDelay, activationDuration,
                        warningColor))
};

}  // namespace UI
