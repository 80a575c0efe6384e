/*
 * Hosts the store area in a menu panel by sending requests to show or hide it, with `container` as
 * its parent. Drawing the canvas asks for it and hiding the canvas gives it up; children in
 * `container` tell whether the store is here.
 */
#include "ui/menu/store_panel.h"

#include "bindings/analytics/tallybird_event_helper.h"
#include "engine/data/register.h"
#include "ui/frame/ui_signals.h"
#include "ui/store/store_area.h"

namespace UI {

COMPONENT(StorePanel)

using Engine::Dispatch;

void StorePanel::OnCreate() {
  AMainMenuPanelController::OnCreate();
  // The store's popup may have borrowed the list.
  Listen<CurrentWindowChanged>([this](ScreenId front) {
    // Once no window is in front, an empty container means that the store has to be fetched back.
    if (front == ScreenId::None && IsCanvasEnabled() && container->Children().empty()) ShowStore(false);
  });
}

void StorePanel::OnMainMenuSelectedIndexChanged(bool withNavigationButton) {
  if (!IsCurrentlySelectedMenuIndex()) return;
  Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::NavigationPanel,
                                                           withNavigationButton ? "store" : "store_scroll");
}

void StorePanel::OnChangeCanvasStateChanged(bool drawn, const OpeningParameters& parameters) {
  if (!drawn) {
    // With an empty container the store may be in use elsewhere, so no request to hide it is sent.
    if (!container->Children().empty()) Dispatch<RequestHideIndependentUI>(StoreArea::Name, "store_panel");
    return;
  }
  // Other parameters, or none, give null, and the store opens without an opening parameter.
  const auto* touched = dynamic_cast<const StorePanelOpeningParameters*>(parameters.get());
  ShowStore(touched && touched->NavigationHud == Game::ConsumableItemType::SkipIt);
}

void StorePanel::ShowStore(bool atSkipIts) {
  const auto properties = std::make_shared<StoreAreaProperties>();
  properties->Parent = container;
  properties->ScreenName = "store_panel";
  properties->BottomOffset = bottomOffset;
  if (atSkipIts) properties->OpeningParameter = {"", "store_skipits"};
  Dispatch<RequestShowIndependentUI>(StoreArea::Name, properties);
}

}  // namespace UI
