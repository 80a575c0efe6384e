#include "ui/frame/popup_base.h"

#include "engine/canvas/canvas.h"
#include "engine/canvas/pointer.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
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
      Listen(button->Clicked, &PopupScreen::OnCloseClicked);
    else
      StopListening(button->Clicked, &PopupScreen::OnCloseClicked);
  }
}

void PopupScreen::TapClose() {
  if (!closeButton || !closeButton->IsRunning() || !closeButton->IsInteractable()) return;
  const Engine::Object& cross = closeButton->Self();
  const Engine::Vec2 at = cross.ToWorld().Apply(cross.LocalRect().Center());
  const auto hit = Engine::Pointer::HitAt(Engine::ScreenCanvas::Get().ScreenCamera().WorldToScreen(at));
  if (hit && (hit.object == &cross || hit.object->IsInside(cross))) closeButton->Clicked();
}

void PopupScreen::SetClosingBackPanelInteractable(bool to) {
  if (closingBackPanel) closingBackPanel->SetInteractable(to);
}

}  // namespace UI

namespace Engine {
template const RecordType& RecordOf<UI::PopupScreen>();
}  // namespace Engine
