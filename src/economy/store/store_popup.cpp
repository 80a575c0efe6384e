#include "economy/store/store_popup.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "economy/store/store_area.h"
#include "engine/data/register.h"
#include "sdk/core/utils.h"
#include "ui/frame/screen_requests.h"

namespace UI {

COMPONENT(StorePopup)

namespace {

/// From who may it be closed, who asks, what follows a purchase, and whether rewards fly.
WindowPropertiesPtr Store(const CanCloseHandler& canClose, const std::string& caller,
                          const std::function<void()>& then, bool withoutAnimation) {
  return std::make_shared<StorePopupProps>(canClose, caller, then, withoutAnimation);
}

const Answers<RequestOpenStorePopup> now([](const auto&... how) {
  OpenScreen(ScreenId::StorePopup, Store(how...));
});
const Answers<RequestOpenStorePopupWithCustomScreenName> fromAnywhere([](const auto&... how) {
  if (Game::AppManager::CurrentAppState() == Game::AppState::Gameplay)
    OpenScreen(ScreenId::StorePopup, Store(how...));
  else
    EnqueuePopupToMenuProcessQueue(MenuProcessPriority::Popups, ScreenId::StorePopup, Store(how...));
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
  if (storeAreaProperties) return;  // back in front
  Dispatch<StoreOpened>(std::string(Engine::NameOf(GetScreenId())));
  storeAreaProperties = std::make_shared<StoreAreaProperties>();
  storeAreaProperties->Parent = container;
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
  Dispatch<RequestHideIndependentUI>(StoreArea::Name, storeAreaProperties->ScreenName);
  storeAreaProperties = nullptr;
  currencyPanel.Reset();
}

void StorePopup::OnRequestClose() {
  if (IsShown() && (!Properties().CanClose || Properties().CanClose())) UI_Close();
}

}  // namespace UI
