/*
 * Brings the ways of closing a popup together. The cross and the panel behind it share one
 * handler, which first serves whatever lies in front of the content and otherwise closes the
 * popup. Going back clicks a button, so that button's own listeners decide what happens.
 */
#include "ui/frame/popup_base.h"

#include "engine/data/register.h"
#include "ui/frame/in_reach.h"
#include "ui/widgets/custom_button.h"

namespace UI {

void PopupScreen::OnCreate() {
  SetCloseButtonActivity(hasCloseButton);
  Listen(OutTransitionFinished, [this] { HideBanner(false); });
}

void PopupScreen::SetCloseButtonActivity(bool active) {
  hasCloseButton = active;
  for (const auto& button : {closeButton, closingBackPanel}) {
    if (!button) continue;
    button->Self().SetActive(active);
    if (active)
      Listen(button->Clicked, &PopupScreen::OnCloseButton);
    else
      StopListening(button->Clicked, &PopupScreen::OnCloseButton);
  }
}

void PopupScreen::OnCloseButton() {
  // Emptied before the call: it serves one tap, and may itself put something new in front.
  if (const auto close = std::exchange(closeInFront, nullptr)) return close();
  OnCloseClicked();
}

CustomButton* PopupScreen::OnlyButton() const {
  auto buttons = Self().AllInChildren<CustomButton>(false);
  // The back panel is a button as well; counted, it would make two of a single real one.
  std::erase(buttons, closingBackPanel.Get());
  return buttons.size() == 1 && !buttons[0]->IsDeliberate() ? buttons[0] : nullptr;
}

void PopupScreen::GoBack() {
  if (closeInFront) return OnCloseButton();
  CustomButton* button = closeButton && closeButton->IsRunning() ? closeButton.Get() : OnlyButton();
  if (button && button->IsInteractable() && IsInReach(button->Self())) button->Clicked();
}

void PopupScreen::SetClosingBackPanelInteractable(bool to) {
  if (closingBackPanel) closingBackPanel->SetInteractable(to);
}

}  // namespace UI

namespace Engine {
template const RecordType& RecordOf<UI::PopupScreen>();
}  // namespace Engine
