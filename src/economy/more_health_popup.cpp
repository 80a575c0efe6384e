/*
 * Offers lives to a player who needs them, for coins or for a rewarded video, and tells the asker
 * whether play can go on. MoreHealthRequests turns both request signals into an opened popup, or
 * answers at once if no lives are needed. The asker's completion travels in the properties and is
 * called in On_UIClose, whichever way the popup closes. Both refills stop listening for earned
 * lives before they give any, then save, redraw and close.
 */
#include "economy/more_health_popup.h"

#include <utility>

#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/localization_helper.h"
#include "app/player_health_remote_configs.h"
#include "app/rewards.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/banners/banner_offer_area.h"
#include "economy/life_signals.h"
#include "economy/player_health_manager.h"
#include "economy/skip_it_widget.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(MoreHealthPopup)
COMPONENT(MoreHealthRequests)

using Game::DiffReason;
using Game::DiffReasonAction;
using Lives = Game::PlayerHealthManager;
using LivesConfig = Game::PlayerHealthRemoteConfigs;

namespace {

// The same record goes to the button that runs the video and to the lives it brings.
const Game::DiffInfo RvRefill{DiffReason::more_health, DiffReasonAction::refill_health_rv, {}, {}};
const Game::DiffInfo CoinRefill{DiffReason::more_health, DiffReasonAction::refill_health_coin, {}, {}};

// Reads the balance anew on each call. The store popup gets the function itself, so it can ask
// again after a purchase.
bool HasPrice() { return Game::GlobalSaveData::Gold.CanUse(LivesConfig::PlayerHealthRefillCost); }

void Open(const std::string& from, const Engine::Completion<bool>& answer) {
  // No popup is opened here, so the answer can't wait for one to close.
  if (!Lives::NeedsHealth()) return answer(true);
  const auto properties = std::make_shared<MoreHealthPopupProperties>();
  properties->From = from;
  properties->OnHealthEarned = answer;
  OpenScreen(ScreenId::MoreHealthPopup, properties);
}

}  // namespace

void MoreHealthRequests::OnCreate() {
  Listen<Common::PlayerNoHealth>(Open);
  Listen<RequestMoreHealthPopup>(Open);
}

void MoreHealthPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen(refillButton->Clicked, &MoreHealthPopup::OnRefillClicked);
  Listen(skipItRefillButton->OnResult, &MoreHealthPopup::HandleSkipItRefillResult);
  // While the video is under way the coin refill is locked, so the player doesn't pay for the same
  // lives too. A failed result unlocks it.
  Listen(skipItRefillButton->OnAdRequested, [this] { refillButton->SetInteractable(false); });
  skipItRefillButton->SetData(
      {std::string(Engine::NameOf(ScreenId::MoreHealthPopup)), RvRefill, Game::RewardedAdOrigin::more_health, {}});
}

void MoreHealthPopup::OnPropertiesSet() {
  const auto items = Lives::HasRewardedRefill() ? CurrencyPanelItem::PGSI : CurrencyPanelItem::PG;
  // Skip-its are shown only where the rewarded refill is on offer. Gold, skip-its and profile (2 +
  // 4 + 16 = 22) are all barred from taps, so the bar merely informs here.
  currencyPanel.Show({GetScreenId(), items, Self().Parent(), CurrencyPanelItem::PGSI});
}

void MoreHealthPopup::On_UIOpen() {
  Listen<Game::PlayerHealthTimerTick>(&MoreHealthPopup::OnPlayerHealthTimerTick);
  Listen<Common::ConsumableEarnedGiven>(&MoreHealthPopup::OnConsumableEarnedGiven);
  // Fills in the timer right away, without waiting for the first tick.
  OnPlayerHealthTimerTick(Lives::RemainingTime());
  ShowHealth();
  rewardedRefillAmount->SetText("+" + std::to_string(LivesConfig::PlayerHealthRVRefillAmount));
  coinAmount->SetNumber(LivesConfig::PlayerHealthRefillCost);
  const bool hasRewarded = Lives::HasRewardedRefill();
  skipItRefillButton->Self().SetActive(hasRewarded);
  // Without the rewarded button beside it, the coin button takes the other width of its range.
  refillButton->Self().SetSize(
      {hasRewarded ? refillButtonWidthRange.x : refillButtonWidthRange.y, refillButton->Self().Size().y});
  skipItRefillButton->UpdateSkipItWidget();
  // A video asked for earlier may still be awaited when the popup opens again, and the coin refill
  // stays locked until its result.
  refillButton->SetInteractable(!skipItRefillButton->IsWaitingForAd());
  bannerOfferArea->Show(std::string(Engine::NameOf(GetScreenId())));
}

void MoreHealthPopup::On_UIClose() {
  StopListening<Game::PlayerHealthTimerTick>(&MoreHealthPopup::OnPlayerHealthTimerTick);
  StopListening<Common::ConsumableEarnedGiven>(&MoreHealthPopup::OnConsumableEarnedGiven);
  currencyPanel.Reset();
  bannerOfferArea->Hide();
  // True needs both: the player didn't decline, and there is a life or unlimited time. The
  // exchange clears the flag, so that declining once doesn't spoil the answer of the next opening.
  Properties().OnHealthEarned(!std::exchange(isDeclined, false) && Lives::PlayerHasHealthOrUnlimited());
}

// Who closes it doesn't want to play, also when a life has come meanwhile.
void MoreHealthPopup::OnCloseClicked() {
  // Set before the base closes the popup, because On_UIClose reads it.
  isDeclined = true;
  PopupBase::OnCloseClicked();
}

void MoreHealthPopup::OnPlayerHealthTimerTick(float secondsToNextLife) {
  // With full lives there is no next one to wait for, so the text is left alone.
  if (!Lives::IsPlayerMaxHealth()) timer->SetText(Game::ToTimerText(Engine::TimeSpan::Seconds(secondsToNextLife)));
}

void MoreHealthPopup::OnConsumableEarnedGiven(const Game::RewardSignalMeta& meta) {
  if (!meta.rewardData.Is(Game::ConsumableItemType::Health)) return;
  ShowHealth();
  // Lives may come from elsewhere while the popup is open; once they suffice, there is nothing
  // left to offer.
  if (!Lives::NeedsHealth()) UI_Close();
}

void MoreHealthPopup::ShowHealth() { currentHealthText->SetNumber(Lives::CurrentHealth()); }

void MoreHealthPopup::OnRefillClicked() {
  if (TrySpendAndRefill()) return;
  const std::string caller = Properties().From + "_" + std::string(Engine::NameOf(GetScreenId()));
  // The purchase may end long after this popup is gone, so the reference and its visibility are
  // checked before anything is spent.
  const auto retry = [self = Engine::Ref<MoreHealthPopup>(*this)] {
    if (self && self->IsShown()) self->TrySpendAndRefill();
  };
  Engine::Dispatch<RequestOpenStorePopup>({.canClose = HasPrice, .caller = caller, .onPurchase = retry});
}

bool MoreHealthPopup::TrySpendAndRefill() {
  // What was bought in the store may have brought lives.
  if (!Lives::NeedsHealth()) {
    UI_Close();
    return true;
  }
  if (!HasPrice()) return false;
  // From here on a second tap must not pay again.
  refillButton->SetInteractable(false);
  // Otherwise the signal of lives given by this very refill could close the popup from the
  // handler, and the code below would close it once more.
  StopListening<Common::ConsumableEarnedGiven>(&MoreHealthPopup::OnConsumableEarnedGiven);
  // Payment and lives belong in one save, so that neither is stored without the other. The refill
  // depends on Pay succeeding.
  SDK::SaveManager::SaveTogether([] {
    if (Game::Pay(Game::ConsumableItemType::Gold, LivesConfig::PlayerHealthRefillCost, CoinRefill))
      Game::AppManager::GetManager<Lives>()->RefillPlayerHealth(CoinRefill);
  });
  ShowHealth();
  UI_Close();
  return true;
}

void MoreHealthPopup::HandleSkipItRefillResult(bool success) {
  // No video, no lives: the popup stays open and paying with coins is possible again.
  if (!success) return refillButton->SetInteractable(true);
  StopListening<Common::ConsumableEarnedGiven>(&MoreHealthPopup::OnConsumableEarnedGiven);
  // Paid is paid, also when the popup went while the advertisement ran.
  SDK::SaveManager::SaveTogether([] {
    Game::AppManager::GetManager<Lives>()->RenewPlayerHealth(LivesConfig::PlayerHealthRVRefillAmount, RvRefill);
  });
  ShowHealth();
  // The lives are given in any case; only closing depends on the popup still being shown.
  if (IsShown()) UI_Close();
}

}  // namespace UI
