#pragma once

#include <functional>
#include <memory>

#include "menu/floating/floating_button_parts.h"
#include "ui/widgets/custom_button.h"

namespace UI {

class IFloatingButtonDataProvider;

/// A button at the side of the home panel. It never decides whether it is shown; `FloatingButtonController` does,
/// by what the button's provider says.
class CustomFloatingButton : public CustomButton {
 public:
  /// Instead of a click, with what a click would do.
  Engine::Event<std::function<void()>> OnTapped;

  virtual std::unique_ptr<IFloatingButtonDataProvider> MakeDataProvider() const = 0;

  FloatingButtonSide Side() const { return side; }
  FloatingButtonDisplayState DisplayState() const { return displayState; }
  void SetVisible(bool to);
  void SetSide(FloatingButtonSide to);
  void UpdateView(const FloatingButtonData& data);

  bool CanForShadow() const { return static_cast<bool>(foreshadowContent); }
  void ActivateForeshadow(int unlockLevel);
  void ResetForeshadow();

  /// Moves a little, to be noticed; gives the seconds that it takes.
  float PlayIdle();
  void StopIdle();

 protected:
  void OnClicked() override;
  void OnDisable() override;

 private:
  Engine::Ref<FloatingButtonFooterController> footerController;
  Engine::Ref<FloatingButtonRankDisplay> rankDisplay;
  Engine::Ref<FloatingButtonNotifier> notifier;
  Engine::Ref<FloatingButtonForeshadowContent> foreshadowContent;
  Engine::Ref<Engine::Object> icon;

  FloatingButtonSide side = FloatingButtonSide::Left;
  FloatingButtonDisplayState displayState = FloatingButtonDisplayState::None;
  Engine::Tween idleMove;
  BOOST_DESCRIBE_CLASS(CustomFloatingButton, (CustomButton), (), (),
                       (footerController, rankDisplay, notifier, foreshadowContent, icon))
};

}  // namespace UI
