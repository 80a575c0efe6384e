#include "menu/store_panel.h"

#include "app/analytics/tallybird_event_helper.h"
#include "engine/data/register.h"
#include "ui/frame/ui_signals.h"
#include "economy/store/store_area.h"

namespace UI {

COMPONENT(StorePanel)

using Engine::Dispatch;

namespace {
constexpr const char* Name = "store_panel";
}

void StorePanel::OnCreate() {
  AMainMenuPanelController::OnCreate();
  // The store's popup has borrowed the list, and gives it back.
  Listen<RequestHideIndependentUI>([this](const std::string& name, const std::string& screen) {
    if (name == StoreArea::Name && screen != Name && IsCanvasEnabled()) ShowStore(false);
  });
}

void StorePanel::OnMainMenuSelectedIndexChanged(bool withNavigationButton) {
  if (!IsCurrentlySelectedMenuIndex()) return;
  Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::NavigationPanel,
                                                           withNavigationButton ? "store" : "store_scroll");
}

void StorePanel::OnChangeCanvasStateChanged(bool drawn, const OpeningParameters& parameters) {
  if (!drawn) {
    if (!container->Children().empty()) Dispatch<RequestHideIndependentUI>(StoreArea::Name, Name);
    return;
  }
  const auto* touched = dynamic_cast<const StorePanelOpeningParameters*>(parameters.get());
  ShowStore(touched && touched->NavigationHud == Game::ConsumableItemType::SkipIt);
}

void StorePanel::ShowStore(bool atSkipIts) {
  const auto properties = std::make_shared<StoreAreaProperties>();
  properties->Parent = container;
  properties->ScreenName = Name;
  properties->IsPanel = true;
  properties->BottomOffset = bottomOffset;
  if (atSkipIts) properties->OpeningParameter = {"", "store_skipits"};
  Dispatch<RequestShowIndependentUI>(StoreArea::Name, properties);
}

}  // namespace UI
