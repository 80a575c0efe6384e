/*
 * Shows the day's free gift and the links of its chain, and draws them again when a claim or a
 * refresh is signalled. What can be collected is decided by the manager, which is handed to each
 * item as it is shown. Link items are built from a template as they are needed and then kept, so a
 * redraw mostly updates what is there. Opening also sets the flags that the popup's enforcer reads
 * before it shows the popup by itself.
 */
#include "features/daily_chain/daily_chain_reward_popup.h"

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/introductions.h"
#include "app/notifications/notification_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/core/application.h"
#include "engine/data/register.h"
#include "features/daily_chain/daily_chain_reward_items.h"
#include "features/daily_chain/daily_chain_reward_manager.h"
#include "features/daily_chain/daily_chain_signals.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/services/notification_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(DailyChainRewardPopup)

namespace {

const Opens<Game::ShowUpDailyChainRewardPopup> shown(ScreenId::DailyChainRewardPopup);
const MenuTurn turn(ScreenId::DailyChainRewardPopup, MenuProcessPriority::DailyRewardPopup);
const Game::Introduction introduction(Game::DailyChainRewardSaveData::IsUnlockPopupShown);

}  // namespace

using Save = Game::DailyChainRewardSaveData;

void DailyChainRewardPopup::OnCreate() {
  PopupBase::OnCreate();
  manager = Game::AppManager::GetManager<Game::DailyChainRewardManager>();
  // The manager heard of it first.
  Listen<Game::DailyChainRewardClaimed>([this](int) { ShowItems(); });
  Listen<Game::DailyChainFreeRewardClaimed>(&DailyChainRewardPopup::ShowItems);
  Listen<Game::DailyChainFreeRewardRefreshed>(&DailyChainRewardPopup::ShowItems);
  Listen<Game::DailyChainRewardRefreshed>(&DailyChainRewardPopup::ShowItems);
  Listen(notificationButton->Clicked, [] { Engine::Dispatch<Common::ShowUpEnableNotificationPopup>(); });
  // The answer can come here or in the device's settings.
  if (auto* notifications = SDK::MarketingSDK::NotificationManager())
    Listen(notifications->OnPermissionChanged, &DailyChainRewardPopup::ShowNotificationButton);
  Listen<Engine::ApplicationFocus>(&DailyChainRewardPopup::ShowNotificationButton);
}

void DailyChainRewardPopup::OnPropertiesSet() {
  MakeLinks();  // before it is fitted into the screen
  currencyPanel.Show({GetScreenId(), CurrencyPanelItem::GSI, Self().Parent(), CurrencyPanelItem::GHSI});
}

void DailyChainRewardPopup::On_UIOpen() {
  manager->IsPopupShownToday = true;
  if (!Save::IsUnlockPopupShown) {
    Game::PlaySound(Game::AudioEnum::FeatureUnlock);
    // Saved right away, so the sound of the unlocking belongs to the first opening only. From then
    // on the enforcer applies its rule for daily visits.
    Save::IsUnlockPopupShown = true;
    SDK::SaveManager::SaveField(&Save::IsUnlockPopupShown);
  }
  ShowItems();
}

void DailyChainRewardPopup::On_UIClose() { currencyPanel.Reset(); }

void DailyChainRewardPopup::ShowNotificationButton() {
  notificationButton->Self().SetActive(!Game::NotificationManager::PermissionAuthorized());
}

// Items are added but never removed. With 5 items and a day of 7 links two more are built; with a
// day of 3 none is, yet the height still shrinks to 3 links.
void DailyChainRewardPopup::MakeLinks() {
  const auto count = static_cast<std::size_t>(manager->LinkCount());
  while (rewardedItems.size() < count) {
    auto* item = linkTemplate.Build<DailyChainRewardUIItem>(chain.Get());
    rewardedItems.emplace_back(item);
    item->Self().SetName("Link" + std::to_string(rewardedItems.size()));
  }
  body->SetSize({body->Size().x, heightWithoutLinks + linkHeight * static_cast<float>(count)});
}

void DailyChainRewardPopup::ShowItems() {
  ShowNotificationButton();
  freeRewardItem->Show(*manager);
  // A refresh can bring a longer day while the popup is open, so missing items are built before
  // the loop.
  MakeLinks();
  for (int link = 0; const auto& item : rewardedItems) {
    item->Self().SetActive(link < manager->LinkCount());
    // An item past today's last link has no reward to show, so it is only hidden.
    if (link < manager->LinkCount()) item->Show(*manager, link);
    ++link;
  }
}

}  // namespace UI
