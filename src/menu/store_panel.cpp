/*
 * Shows the store as a panel of the main menu and leads taps on the currency bar to it. The panel
 * doesn't own the list of goods: it asks for the shared StoreArea by signal, naming its own
 * container as the parent, and asks for it to be hidden when its canvas goes. A store popup can
 * take the same area in the meantime, so the panel listens for the popup's hide request and then
 * shows the area again. It also marks its navigation item while a rewarded product can be had.
 */
#include "menu/store_panel.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/item_types.h"
#include "app/remote_config.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/store/store_area.h"
#include "economy/store/store_rewarded_manager.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "menu/menu_signals.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(StorePanel)

namespace {

/// The bar on top leads to the store: on the menu it is a panel of its own.
const Answers<TopAreaCurrencyClicked> topArea([](Game::ConsumableItemType type, const std::string& button) {
  UIFrame& frame = *UIFrame::Instance();
  const ScreenId front = frame.GetCurrentWindowId();
  const Screen* screen = frame.GetScreen(front);
  // Over a window, or when no screen is in front, the store opens as a popup. The caller joins the
  // front screen's name and the button, as in "GameplayWindow_coins". Otherwise the menu goes to
  // panel 0, with the touched currency passed along if the setting allows it.
  if (!screen || screen->IsWindow())
    Engine::Dispatch<RequestOpenStorePopup>(
        {.canClose = [] { return true; }, .caller = std::string(Engine::NameOf(front)) + "_" + button});
  else if (Game::RemoteConfig::TopPanelStoreSectionNavigationEnabled)
    Engine::Dispatch<Common::NavigateAfterTopPanelClicked>(0, std::make_shared<StorePanelOpeningParameters>(type));
  else
    Engine::Dispatch<UI::NavigationMenuItemClickedSignal>(0);
});

}  // namespace

using Engine::Dispatch;

namespace {
// Sent with the panel's own show and hide requests. The listener in OnCreate compares it to tell
// them from those of others.
constexpr const char* Name = "store_panel";
}

void StorePanel::OnCreate() {
  AMainMenuPanelController::OnCreate();
  // The store's popup has borrowed the list, and gives it back.
  Listen<RequestHideIndependentUI>([this](const std::string& name, const std::string& screen) {
    // Without the check of the name, the panel's own hide request would bring the list straight
    // back. With the canvas off there is nothing to fill, and the next drawing shows the list
    // anyway.
    if (name == StoreArea::Name && screen != Name && IsCanvasEnabled()) ShowStore(false);
  });
  // A gift waits there.
  const auto mark = [this] {
    Dispatch<NotifyNavigationItem>(MenuIndex(), Game::StoreRewardedManager::HasAnyPurchasableProduct());
  };
  Listen<CheckNavigationItemNotifications>(mark);
  Listen<Common::StoreRewardedEnabled>(mark);
  Listen<Common::StoreRewardedGiven>(mark);
}

void StorePanel::OnMainMenuSelectedIndexChanged(bool withNavigationButton) {
  if (!IsCurrentlySelectedMenuIndex()) return;
  Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::NavigationPanel,
                                                           withNavigationButton ? "store" : "store_scroll");
}

void StorePanel::OnChangeCanvasStateChanged(bool drawn, const OpeningParameters& parameters) {
  if (!drawn) {
    // An empty container means that the list isn't here, so there is nothing of this panel's to
    // hide.
    if (!container->Children().empty()) Dispatch<RequestHideIndependentUI>(StoreArea::Name, Name);
    return;
  }
  // Parameters may be missing or of another type. The cast then gives null, and the store opens
  // without a section to go to.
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
