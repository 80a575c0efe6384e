/*
 * Opens the store as a popup and puts the store area inside it. Two signals lead here, and both
 * turn the request into the popup's properties. On opening, these are passed on to the area, which
 * is shown in the popup's container; on closing, the area is hidden again. The pointer to the
 * area's properties also marks whether the area is up.
 */
#include "economy/store/store_popup.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/screen_id.h"
#include "economy/store/store_area.h"
#include "engine/data/register.h"
#include "sdk/core/utils.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"

namespace UI {

COMPONENT(StorePopup)

namespace {

const Answers<RequestOpenStorePopup> now([](const RequestOpenStorePopup& request) {
  OpenScreen(ScreenId::StorePopup, std::make_shared<StorePopupProps>(request));
});
// During gameplay it opens at once; elsewhere it joins the menu's queue among the other popups.
const Answers<RequestOpenStorePopupWithCustomScreenName> fromAnywhere([](const RequestOpenStorePopup& request) {
  const auto properties = std::make_shared<StorePopupProps>(request);
  if (Game::AppManager::CurrentAppState() == Game::AppState::Gameplay)
    OpenScreen(ScreenId::StorePopup, properties);
  else
    EnqueuePopupToMenuProcessQueue(MenuProcessPriority::Popups, ScreenId::StorePopup, properties);
});

}  // namespace

using Engine::Dispatch;

void StorePopup::OnCreate() {
  PopupBase::OnCreate();
  Listen<RequestCloseStorePopup>(&StorePopup::OnRequestClose);
}

void StorePopup::OnPropertiesSet() {
  PopupBase::OnPropertiesSet();
  currencyPanel.Show({GetScreenId(), CurrencyPanelItem::PGHSI, Self().Parent(), CurrencyPanelItem::PGHSI});
}

void StorePopup::On_UIOpen() {
  // The pointer stays set from the first opening until On_UIClose, so a return to the front
  // neither shows the area again nor reports another opening.
  if (storeAreaProperties) return;  // back in front
  Dispatch<StoreOpened>(std::string(Engine::NameOf(GetScreenId())));
  storeAreaProperties = std::make_shared<StoreAreaProperties>();
  storeAreaProperties->Parent = container;
  // On_UIClose hides the area by this same string, so both have to use the converted name.
  storeAreaProperties->ScreenName = SDK::Utils::ToSnakeCase(Properties().customScreenName);
  storeAreaProperties->CheckForAlreadyShown = true;
  storeAreaProperties->PurchaseAction = Properties().PurchaseAction;
  storeAreaProperties->PreventRewardAnimation = Properties().preventRewardAnimation;
  storeAreaProperties->AnimateOnShow = true;
  Dispatch<RequestShowIndependentUI>(StoreArea::Name, storeAreaProperties);
  Game::TallybirdEventHelper::SendClickEventWithButtonNameAndScreenName(storeAreaProperties->ScreenName, "store");
}

void StorePopup::On_UIClose() {
  storeAreaProperties->CheckForAlreadyShown = false;
  // Needs the name from the properties, so the pointer is dropped only afterwards. Dropping it
  // lets the next On_UIOpen build the area anew.
  Dispatch<RequestHideIndependentUI>(StoreArea::Name, storeAreaProperties->ScreenName);
  storeAreaProperties = nullptr;
  currencyPanel.Reset();
}

void StorePopup::OnRequestClose() {
  // Without a CanClose handler the popup always agrees to close; with one, only when it returns
  // true. A request that comes while the popup isn't shown is ignored.
  if (IsShown() && (!Properties().CanClose || Properties().CanClose())) UI_Close();
}

}  // namespace UI
