/*
 * Sells a booster for coins or a rewarded offer and, unless it is a pre-booster, has it prepared
 * at once. Without enough coins the store opens, and its purchase leads to another attempt. Both
 * ways hand out the goods through GiveBooster inside SaveTogether, before PrepareBooster closes
 * the popup. A rewarded result can arrive when the popup is closed or shows another booster, so
 * the specs of the advertised one are kept apart.
 */
#include "level/gameplay/buy_booster_popup.h"

#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_sprites.h"
#include "app/item_types.h"
#include "app/localization_helper.h"
#include "app/remote_config.h"
#include "app/rewards.h"
#include "app/screen_id.h"
#include "economy/skip_it_remote_config.h"
#include "economy/skip_it_widget.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/core/booster_manager.h"
#include "level/core/gameplay_signals.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/utils.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(BuyBoosterPopup)
COMPONENT(BuyBoosterRequests)

using Engine::Dispatch;
using Game::ConsumableItemType;
using Game::DiffReason;
using Game::DiffReasonAction;
using Usage = Game::BoosterSystemSaveData;

namespace {

template <class T>
std::string SnakeName(T value) {
  return SDK::Utils::ToSnakeCase(Engine::NameOf(value));
}

}  // namespace

void BuyBoosterRequests::OnCreate() {
  // The properties take their own copy of the specs, so they don't depend on the signal's
  // argument.
  Listen<ShowBuyBoosterPopup>([](Game::GameBaseType type, const Game::BoosterSpecs& specs) {
    OpenScreen(ScreenId::BuyBoosterPopup, std::make_shared<BuyBoosterPopupProperties>(type, specs));
  });
}

void BuyBoosterPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(buyWithCoinsButton->Clicked, &BuyBoosterPopup::BuyWithCoins);
  Listen(bigBuyWithCoinsButton->Clicked, &BuyBoosterPopup::BuyWithCoins);
  Listen(rewardedBuyButton->OnResult, &BuyBoosterPopup::HandleRewardedBuyResult);
  Listen(rewardedBuyButton->OnAdRequested, [this] {
    // Copied, because the properties may belong to another booster when the result comes. The coin
    // buttons go off so that both ways don't run together.
    advertised = Specs();
    AllowCoins(false);
  });
  // The usage is a callback, since the specs can change after creation: each call takes the
  // booster of that moment. With a daily limit of 3 and 1 used, it reports 2 left.
  rewardedBuyButton->SetData({std::string(Engine::NameOf(ScreenId::BuyBoosterPopup)),
                              {DiffReason::buy_booster_popup, DiffReasonAction::buy, {}, {}},
                              Game::RewardedAdOrigin::buy_booster_popup,
                              [this] {
                                const Game::BoosterType type = Specs().BoosterType;
                                return Game::RvUsageData{Usage::GetDailyLastRewardedUsageDateTime(type),
                                                         Specs().RvDailyLimit - Usage::GetDailyRewardedUsage(type),
                                                         Specs().RvDailyIntervalInMinute};
                              }});
}

// What it offers

bool BuyBoosterPopup::OwnsOne() const {
  return Game::GetConsumableItem(Game::ToConsumableItemType(Specs().BoosterType))->CanUse(1);
}

bool BuyBoosterPopup::HasPrice() const { return Game::GlobalSaveData::Gold.CanUse(Specs().PurchasePrice); }

// With a limit of 3 and 3 used, the offer stays visible if the countdown setting is on and
// disappears otherwise. A reward or limit below 1 hides it under either setting.
bool BuyBoosterPopup::HasRewardedOffer() const {
  const Game::BoosterSpecs& specs = Specs();
  if (specs.RewardAmountByRewardedAd < 1 || specs.RvDailyLimit < 1) return false;
  return Game::RemoteConfig::RvDailyLimitShowCountdown ||
         (Usage::GetDailyRewardedUsage(specs.BoosterType) < specs.RvDailyLimit &&
          Usage::IsInRvInterval(specs.BoosterType, specs.RvDailyIntervalInMinute));
}

void BuyBoosterPopup::OnPropertiesSet() {
  const Game::BoosterSpecs& specs = Specs();
  const bool rewarded = HasRewardedOffer();
  const auto items = rewarded ? CurrencyPanelItem::PGSI : CurrencyPanelItem::PG;
  currencyPanel.Show({GetScreenId(), items, Self().Parent(), CurrencyPanelItem::PGSI});
  for (const auto& image : boosterImages)
    image->SetSprite(Game::ItemSprite(Game::ToConsumableItemType(specs.BoosterType)));
  descriptionItemLocalization->SetTerm(Game::LocalizationHelper::GetBoosterBuyDescTerm(specs.BoosterType));
  boosterRewardAmountText->SetText("x" + std::to_string(specs.RewardAmountByRewardedAd));
  buyWithCoinsRewardAmountText->SetText("x" + std::to_string(specs.PurchaseRewardAmount));
  buyWithCoinsAmountText->SetNumber(specs.PurchasePrice);
  bigBuyWithCoinsAmountText->SetNumber(specs.PurchasePrice);
  buyBoosterWithRewarded->SetActive(rewarded);
  buyWithCoinsButton->Self().SetActive(rewarded);
  bigBuyWithCoinsButton->Self().SetActive(!rewarded);
}

void BuyBoosterPopup::On_UIOpen() {
  PopupBase::On_UIOpen();
  // The reason is the screen's name, and On_UIClose has to release it under the same one.
  Dispatch<Game::PauseReasonOccur>(std::string(Engine::NameOf(GetScreenId())));
  rewardedBuyButton->UpdateSkipItWidget();
  // An advertisement asked for before the last closing may still be on its way.
  AllowCoins(!rewardedBuyButton->IsWaitingForAd());
}

void BuyBoosterPopup::On_UIClose() {
  Dispatch<Game::UnPause>(std::string(Engine::NameOf(GetScreenId())));
  currencyPanel.Reset();
}

void BuyBoosterPopup::AllowCoins(bool to) {
  buyWithCoinsButton->SetInteractable(to);
  bigBuyWithCoinsButton->SetInteractable(to);
}

// Coins

void BuyBoosterPopup::BuyWithCoins() {
  if (TryBuyWithCoins()) return;
  // The store may answer after this popup is gone, so both callbacks check the reference before
  // using it.
  const Engine::Ref<BuyBoosterPopup> self = *this;
  Dispatch<RequestOpenStorePopup>({.canClose = [self] { return !self || self->OwnsOne() || self->HasPrice(); },
                                   .caller = std::string(Engine::NameOf(GetScreenId())),
                                   .onPurchase =
                                       [self] {
                                         if (self && self->IsShown()) self->HandleStoreResult();
                                       },
                                   .withoutRewardAnimation = true});
}

bool BuyBoosterPopup::TryBuyWithCoins() {
  if (!HasPrice()) return false;
  AllowCoins(false);
  bool isPaid = false;
  // Payment and goods share one save block, and a refused payment gives nothing. isPaid is read
  // right after, so the block has to run before SaveTogether returns.
  SDK::SaveManager::SaveTogether([&] {
    isPaid = Game::Pay(ConsumableItemType::Gold, Specs().PurchasePrice,
                       {DiffReason::buy_booster_popup,
                        DiffReasonAction::buy_booster_by_coin,
                        SnakeName(Properties().GameBaseType),
                        {}});
    if (isPaid) GiveBooster(Specs().BoosterType, Specs().PurchaseRewardAmount);
  });
  if (isPaid) PrepareBooster();
  return isPaid;
}

void BuyBoosterPopup::HandleStoreResult() {
  // If the player owns the booster by now, no coins are spent. Otherwise one attempt follows, not
  // through BuyWithCoins, which could open the store again.
  if (OwnsOne())
    PrepareBooster();
  else
    TryBuyWithCoins();
}

// An advertisement, or a ziri-za

void BuyBoosterPopup::HandleRewardedBuyResult(bool success, bool byAdvertisement) {
  if (!success) return AllowCoins(true);
  // If an advertisement for a Hint ends while the popup shows the Eraser, the Hint is given and
  // counted, and the coin buttons come back for the Eraser.
  const Game::BoosterSpecs& paid = byAdvertisement ? advertised : Specs();
  SDK::SaveManager::SaveTogether([&] {
    Usage::IncreaseDailyRewardedUsage(paid.BoosterType,
                                      !byAdvertisement && Game::SkipItRemoteConfig::SkipItRvIgnoreCooldown);
    GiveBooster(paid.BoosterType, paid.RewardAmountByRewardedAd);
  });
  // Paid is paid, also when the popup went while the advertisement ran.
  if (!IsShown()) return;
  paid.BoosterType == Specs().BoosterType ? PrepareBooster() : AllowCoins(true);
}

void BuyBoosterPopup::GiveBooster(Game::BoosterType type, int amount) {
  // BoosterWidget listens to this same signal to refresh its amount.
  Dispatch<Game::BuyBooster>(
      type, amount,
      Game::DiffInfo{
          DiffReason::buy_booster_popup, DiffReasonAction::buy, SnakeName(Game::ToConsumableItemType(type)), {}});
}

void BuyBoosterPopup::PrepareBooster() {
  // A copy, because Specs() refers to the properties and the values are needed after closing.
  const Game::BoosterSpecs specs = Specs();
  UI_Close();
  if (!specs.IsPreBooster) Dispatch<Game::PrepareBooster>(Game::BoosterPreparationParameters{specs.BoosterType});
}

}  // namespace UI
