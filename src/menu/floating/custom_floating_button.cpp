#include "menu/floating/custom_floating_button.h"

#include "app/audio_manager.h"
#include "engine/data/register.h"

namespace UI {

using Display = FloatingButtonDisplayState;

void CustomFloatingButton::OnClicked() {
  if (displayState == Display::Foreshadow) {
    Game::PlaySound(Game::AudioEnum::LockedButton);
    return;
  }
  OnTapped([this] { CustomButton::OnClicked(); });
}

void CustomFloatingButton::OnDisable() {
  StopIdle();
  CustomButton::OnDisable();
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
  if (footerController) footerController->Apply(data.Footer);
  if (notifier) notifier->Apply(data.Notifier);
  if (rankDisplay) rankDisplay->Apply(data.Rank);
}

void CustomFloatingButton::ActivateForeshadow(int unlockLevel) {
  if (!CanForShadow()) return;
  displayState = Display::Foreshadow;
  foreshadowContent->SetForeshadow(unlockLevel);
}

void CustomFloatingButton::ResetForeshadow() {
  if (!CanForShadow()) return;
  foreshadowContent->SetDefault();
  if (displayState == Display::Foreshadow) displayState = Display::Hidden;
}

float CustomFloatingButton::PlayIdle() {
  StopIdle();
  if (notifier) notifier->PlayAnimation();
  if (!icon) return 0;
  Engine::Sequence hop;
  hop.Append(ScaleTo(*icon, {1.1f, 0.9f, 1}, 0.12f)).Append(ScaleTo(*icon, {0.94f, 1.12f, 1}, 0.16f));
  hop.Append(ScaleTo(*icon, {1.05f, 0.95f, 1}, 0.14f)).Append(ScaleTo(*icon, 1, 0.16f));
  idleMove = hop;
  return hop.Length();
}

void CustomFloatingButton::StopIdle() {
  idleMove.Kill();
  if (icon) icon->SetLocalScale({1, 1, 1});
}

}  // namespace UI
