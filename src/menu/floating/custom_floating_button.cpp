/*
 * Keeps a floating button's state and passes its data, side and theme on to whatever parts are
 * found among its children, so a template may leave parts out. The state decides what a tap does:
 * a foreshadowed button shakes its lock, another one hands the click to its listeners. Earned
 * progress goes to the animation controller, or completes at once.
 */
#include "menu/floating/custom_floating_button.h"

#include "engine/data/register.h"
#include "menu/floating/floating_button_animations.h"
#include "menu/floating/floating_button_theme.h"

namespace UI {

using Display = FloatingButtonDisplayState;
using FloatingAnimation::FloatingAnimationController;

void CustomFloatingButton::OnClicked() {
  if (displayState != Display::Foreshadow) return OnTapped([this] { CustomButton::OnClicked(); });
  // The content is used without a check, since only ActivateForeshadow sets this state, once it
  // has found one.
  Self().GetInChildren<FloatingButtonForeshadowContent>()->ShakeLock();
  OnLockedTapped();
}

void CustomFloatingButton::OnDestroy() {
  CustomButton::OnDestroy();
  OnDestroyed(this);
}

FloatingAnimationController* CustomFloatingButton::AnimationController() const {
  return Self().GetInChildren<FloatingAnimationController>();
}

void CustomFloatingButton::SetVisible(bool to) {
  displayState = to ? Display::Visible : Display::Hidden;
  Self().SetActive(to);
}

void CustomFloatingButton::SetSide(FloatingButtonSide to) {
  side = to;
  for (ISideSettable* part : Self().AllInChildren<ISideSettable>()) part->SetSide(to);
}

void CustomFloatingButton::UpdateView(const FloatingButtonData& data) {
  if (data.Theme) ApplyTheme(data.Theme->ThemeKey);
  if (auto* footer = Self().GetInChildren<FloatingButtonFooterController>()) footer->Apply(data.Footer);
  if (auto* notifier = Self().GetInChildren<FloatingButtonNotifier>()) notifier->Apply(data.Notifier);
  if (auto* rank = Self().GetInChildren<FloatingButtonRankDisplay>()) rank->Apply(data.Rank);
  for (IFloatingButtonPart* part : Self().AllInChildren<IFloatingButtonPart>()) part->Apply(data);
}

void CustomFloatingButton::ApplyTheme(const std::string& key) {
  auto* picture = Self().GetInChildren<FloatingButtonPicture>();
  const auto* entry = picture ? picture->FindTheme(key) : nullptr;
  // An unknown key, or a button with no picture, leaves the look of all parts as it was, not half
  // changed.
  if (!entry) return;
  picture->ApplyTheme(*entry);
  if (auto* footer = Self().GetInChildren<FloatingButtonFooterController>()) footer->ApplyTheme(*entry);
  if (auto* rank = Self().GetInChildren<FloatingButtonRankDisplay>()) rank->ApplyTheme(*entry);
  if (auto* card = Self().GetInChildren<FloatingButtonMultiplierAnimation>()) card->ApplyTheme(*entry);
  OnApplyTheme(*entry);
}

// While its feature is locked

bool CustomFloatingButton::CanForShadow() const {
  return Self().GetInChildren<FloatingButtonForeshadowContent>() != nullptr;
}

void CustomFloatingButton::ActivateForeshadow(int unlockLevel) {
  auto* content = Self().GetInChildren<FloatingButtonForeshadowContent>();
  if (!content) return;
  // Only the state changes, not whether the object is active. SetVisible would replace the state,
  // and a tap would then count as a usual click.
  displayState = Display::Foreshadow;
  content->SetForeshadow(unlockLevel);
}

void CustomFloatingButton::ResetForeshadow() {
  auto* content = Self().GetInChildren<FloatingButtonForeshadowContent>();
  if (!content) return;
  content->SetDefault();
  // A button that was shown or hidden in the meantime keeps that state.
  if (displayState == Display::Foreshadow) SetVisible(false);
}

// What was earned

void EarnableFloatingButtonBase::PlayEarnSequence(std::shared_ptr<const FloatingProgressAnimData> data) {
  auto* player = AnimationController();
  // HasType is asked first because PlayQueued drops data of a type it can't find without
  // completing it, and whoever waits for OnComplete would go on waiting.
  if (DisplayState() == Display::Visible && player && player->IsRunning() && player->HasType("Progress"))
    player->PlayQueued("Progress", EvaluateProgressAnimData(std::move(data)));
  else
    data->OnComplete();
}

}  // namespace UI
