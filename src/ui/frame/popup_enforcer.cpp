/*
 * Speaks to the popup handling by signals alone; `OnPopupEnforced` runs after the request was
 * sent, not after the popup closed.
 */
#include "ui/frame/popup_enforcer.h"

#include "ui/frame/screen_properties.h"

namespace UI {

void APopUpEnforcer::RegisterForcePopup() { Engine::Dispatch<AddPopupEnforcer>(this); }
void APopUpEnforcer::UnRegisterForcePopup() { Engine::Dispatch<RemovePopupEnforcer>(this); }

void APopUpEnforcer::ForcePopup() {
  Engine::Dispatch<OpenForcedPopup>(ScreenId(), MakeWindowProperties());
  OnPopupEnforced();
}

}  // namespace UI
