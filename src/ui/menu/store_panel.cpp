#include "ui/menu/store_panel.h"

#include "bindings/analytics/tallybird_event_helper.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(StorePanel)

void StorePanel::OnMainMenuSelectedIndexChanged(bool withNavigationButton) {
  if (!IsCurrentlySelectedMenuIndex()) return;
  Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::NavigationPanel,
                                                           withNavigationButton ? "store" : "store_scroll");
}

}  // namespace UI
