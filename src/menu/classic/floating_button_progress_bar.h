#pragma once

#include "engine/core/component.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "menu/floating/floating_button_data.h"
#include "menu/floating/floating_button_parts.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// The bar on a button, and the number of the stage where there are several. What was earned in a level is shown
/// when it has flown in.
class FloatingButtonProgressBar : public Engine::Component, public IFloatingButtonPart {
 public:
  void Apply(const FloatingButtonData& data) override;
  /// What was earned arrives: the bar runs through every stage that it filled.
  void Fill();

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void ShowNow();
  void Draw(float fillAmount);
  Engine::Task<> RunThroughStages();
  const Engine::Tween& FillTo(float fillAmount, float reference);

  Engine::Ref<Engine::Object> content, stage;
  Engine::Ref<Engine::Image> fillImage;
  Engine::Ref<Engine::Text> stageText, progressText, completedText;
  /// In the place of the usual one when nothing is missing.
  Engine::SpriteRef progressBarFullImage = nullptr;

  ProgressData now, shown;
  Engine::SpriteRef defaultProgressBarSprite = nullptr;
  bool isAnythingShown = false, isEarnedLater = false;
  Engine::Routine filling;
  Engine::Tween leg;
  BOOST_DESCRIBE_CLASS(FloatingButtonProgressBar, (), (), (),
                       (content, stage, fillImage, stageText, progressText, completedText, progressBarFullImage))
};

}  // namespace UI
