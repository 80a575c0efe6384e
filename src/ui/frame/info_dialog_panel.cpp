/*
 * Shows a message and derives its opacity from the time since it came. `ShowInfoMessage` sets the
 * start time and `OnUpdate` computes alpha from it, so a new message restarts the fade.
 */
#include "ui/frame/info_dialog_panel.h"

#include <algorithm>

#include "app/signals.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/text.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(InfoDialogPanel)

namespace {

constexpr float FadeInDuration = 0.4f, StayDuration = 1, FadeOutDuration = 0.6f;

// At 0.2 s this gives 0.2 / 0.4 = 0.5, and at 1.7 s 1 - 0.3 / 0.6 = 0.5. In between the clamp
// holds 1, and from 2 s on 0.
float AlphaAfter(float seconds) {
  if (seconds < FadeInDuration) return seconds / FadeInDuration;
  return std::clamp(1 - (seconds - FadeInDuration - StayDuration) / FadeOutDuration, 0.f, 1.f);
}

}  // namespace

void InfoDialogPanel::OnCreate() {
  // Wrapped in a lambda because a pointer to the method would lose its default height.
  Listen<Common::RequestInfoDialog>([this](const std::string& message) { ShowInfoMessage(message); });
  Listen<Common::RequestInfoDialogWithOffset>(&InfoDialogPanel::ShowInfoMessage);
}

void InfoDialogPanel::ShowInfoMessage(const std::string& message, float viewportPosY) {
  Self().SetActive(true);
  SetAnchorPoint(viewportPosY);
  showMessageTime = Engine::Time::UnscaledNow();
  infoMessagePanel->alpha = 0;
  infoMessageText->SetText(message);
}

void InfoDialogPanel::SetAnchorPoint(float viewportPosY) {
  if (viewportPosY == currentAnchorPoint) return;
  currentAnchorPoint = viewportPosY;
  Engine::Object& box = infoMessagePanel->Self();
  box.SetAnchors({box.AnchorMin().x, viewportPosY}, {box.AnchorMax().x, viewportPosY});
  box.SetAnchoredPosition({box.AnchoredPosition().x, 0});
}

void InfoDialogPanel::OnUpdate() {
  if (showMessageTime < 0) return;
  infoMessagePanel->alpha = AlphaAfter(static_cast<float>(Engine::Time::UnscaledNow() - showMessageTime));
}

}  // namespace UI
