#pragma once

#include <functional>
#include <memory>

#include "menu/floating/floating_button_data.h"
#include "ui/widgets/custom_button.h"

namespace UI {

class IFloatingButtonDataProvider;
struct FloatingButtonThemeEntry;
struct FloatingProgressAnimData;
namespace FloatingAnimation {
class FloatingAnimationController;
}

/// A button at the side of the home panel. It never decides whether it is shown; `FloatingButtonController` does,
/// by what the button's provider says. A feature derives one of the kinds below, and its template uses
/// `floating/button`, which has all the parts.
class CustomFloatingButton : public CustomButton {
 public:
  /// Instead of a click, with what a click would do.
  Engine::Event<std::function<void()>> OnTapped;
  /// Locked, and tapped all the same.
  Engine::Event<> OnLockedTapped;
  /// With the object that is about to go.
  Engine::Event<CustomFloatingButton*> OnDestroyed;

  /// The crosses of popups lie above it.
  CustomFloatingButton() { IgnoreSecondTaps(); }
  virtual std::unique_ptr<IFloatingButtonDataProvider> MakeDataProvider() const = 0;

  FloatingButtonSide Side() const { return side; }
  FloatingButtonDisplayState DisplayState() const { return displayState; }
  /// None for a button that never moves.
  FloatingAnimation::FloatingAnimationController* AnimationController() const;
  void SetVisible(bool to);
  void SetSide(FloatingButtonSide to);
  virtual void UpdateView(const FloatingButtonData& data);

  bool CanForShadow() const;
  void ActivateForeshadow(int unlockLevel);
  void ResetForeshadow();

 protected:
  void OnClicked() override;
  void OnDestroy() override;
  /// The look is applied to the usual parts; this is for parts of one's own.
  virtual void OnApplyTheme(const FloatingButtonThemeEntry& /*entry*/) {}

 private:
  void ApplyTheme(const std::string& key);

  FloatingButtonSide side = FloatingButtonSide::Left;
  FloatingButtonDisplayState displayState = FloatingButtonDisplayState::None;
  BOOST_DESCRIBE_CLASS(CustomFloatingButton, (CustomButton), (), (), ())
};

/// What was earned for its event flies into this one.
class EarnableFloatingButtonBase : public CustomFloatingButton {
 public:
  /// In its turn; a button that isn't seen answers at once.
  void PlayEarnSequence(std::shared_ptr<const FloatingProgressAnimData> data);

 protected:
  /// To add something to it.
  virtual std::shared_ptr<const FloatingProgressAnimData> EvaluateProgressAnimData(
      std::shared_ptr<const FloatingProgressAnimData> data) {
    return data;
  }
};

/// A view of one of the kinds above, served by this provider.
template <class View, class Provider>
class FloatingButtonWithProvider : public View {
 public:
  std::unique_ptr<IFloatingButtonDataProvider> MakeDataProvider() const override {
    return std::make_unique<Provider>();
  }
};

template <class Provider>
using SimpleFloatingButton = FloatingButtonWithProvider<CustomFloatingButton, Provider>;
template <class Provider>
using EarnableFloatingButton = FloatingButtonWithProvider<EarnableFloatingButtonBase, Provider>;
/// For something to buy.
template <class Provider>
using IAPFloatingButton = SimpleFloatingButton<Provider>;

}  // namespace UI
