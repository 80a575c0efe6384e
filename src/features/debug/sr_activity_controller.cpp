/*
 * Puts a button on the screen canvas that opens a panel and stops game time, with a second one
 * that closes it and sets the time scale back to 1. Without the debug option the object destroys
 * itself before it listens to anything.
 */
#include "features/debug/sr_activity_controller.h"

#include "engine/canvas/canvas.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/shell/session.h"
#include "features/debug/debug_panel.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(SRActivityController)

void SRActivityController::OnCreate() {
  if (!Engine::Session::Options().debug) return Self().DestroyNow();
  Self().SetParent(&Engine::ScreenCanvas::Get().Self());
  Listen(openButton->Clicked, [this] { ChangeVisibility(true); });
  Listen(closeButton->Clicked, [this] { ChangeVisibility(false); });
}

void SRActivityController::OnDestroy() {
  // Gone while the panel is open, it would otherwise leave the time scale at 0 for whatever runs
  // next.
  if (panel && panel->Self().IsActive()) Engine::Time::SetScale(1);
}

void SRActivityController::ChangeVisibility(bool isOpen) {
  panel->Self().SetActive(isOpen);
  openButton->Self().SetActive(!isOpen);
  Engine::Time::SetScale(isOpen ? 0 : 1);
  withoutBanner.Set(isOpen);
}

}  // namespace UI
