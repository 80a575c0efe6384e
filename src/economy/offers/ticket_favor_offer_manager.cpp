/*
 * Runs the favor offer for a player without lives, on top of the flow in FavorOfferManager.
 * ReadSettings picks the terms, EligibleProduct checks whether the offer may start, and Begin and
 * Reset switch the saved state on and off. When the product is handed out, GiveMaxLife may fill up
 * the lives as well. What a running offer needs lives in the static save data, apart from the
 * settings for the next one.
 */
#include "economy/offers/ticket_favor_offer_manager.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/nullable_json_parser.h"
#include "economy/player_health_manager.h"
#include "economy/store/iap_purchase_handler.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store_signals.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

REMOTE_CLASS(TicketFavorOfferRemoteConfig)
SAVED_CLASS(TicketFavorOfferSaveData)
COMPONENT(TicketFavorOfferIAPManager)

using Lives = PlayerHealthManager;
using Remote = TicketFavorOfferRemoteConfig;
using Save = TicketFavorOfferSaveData;

void TicketFavorOfferIAPManager::OnCreate() {
  // Before anybody looks whether the player still lacks lives.
  Listen<Common::IAPProductHandedOut>([this](const std::string& product) {
    if (product == ProductId) GiveMaxLife();
  });
  IAPOfferManagerOf::OnCreate();
}

void TicketFavorOfferIAPManager::GiveMaxLife() const {
  const auto& bought = IAPPurchaseHandler::LastBought();
  const bool bringsManyLives = std::any_of(bought.begin(), bought.end(), [](const RewardSignalMeta& meta) {
    const RewardData& reward = meta.rewardData;
    // Infinite lives count, and so do five or more; a pack with four leaves the lives as its own
    // rewards made them.
    return reward.Is(ConsumableItemType::Health) && (reward.IsInfinite() || reward.amount > 4);
  });
  // Told with the rest: until then the popup that asks for lives stays.
  if (bringsManyLives) GlobalSaveData::Health.Add(GlobalSaveData::Health.MaxAmount(), DiffInfo());
}

// Who is offered it

void TicketFavorOfferIAPManager::ReadSettings() {
  const auto* shipped = Engine::FindAsset<TicketFavorOffersDefaultSettingSO>("events/ticket_favor_offer");
  // Remote JSON that parses replaces the shipped settings as a whole; fields are not mixed. If
  // neither source is there, default settings apply.
  settings = NullableJsonParser<FavorOfferSettings>::Parse(Remote::TicketFavorOffer1ConfigJson)
                 .value_or(shipped ? shipped->ticketFavorOfferSettings : FavorOfferSettings());
}

std::string TicketFavorOfferIAPManager::WhyNot(const std::string&, const FavorOfferSettings& given) const {
  // An empty answer means that nothing stands in the way. The lives are looked at first, so their
  // reason hides one that comes from the player's spending.
  if (Lives::PlayerHasHealthOrUnlimited() || Lives::CurrentHealth() > given.maxLivesLeft)
    return "Health Threshold Not Met";
  return given.WhyNot(IAPSDKBinding::GetPayments().totalUsd);
}

std::string TicketFavorOfferIAPManager::EligibleProduct() const {
  // A running offer isn't checked again: a player who meanwhile regains a life keeps it. Otherwise
  // the check also leaves its reason in the save data, empty if it passed.
  if (Save::IsOfferActive) return ProductId;
  Save::reasonNotToShowFavorOffer = WhyNotNow(ProductId, Remote::TicketOfferMinTime);
  return Save::reasonNotToShowFavorOffer.empty() ? ProductId : "";
}

bool TicketFavorOfferIAPManager::IsNeeded(const RewardData& reward) const {
  return FavorOfferManager::IsNeeded(reward) || reward.Is(ConsumableItemType::Health);
}

// The offer that runs

void TicketFavorOfferIAPManager::Begin(const std::string&, const FavorOfferSettings& given) {
  Save::IsOfferActive = true;
  // A copy, so that settings loaded later don't change the terms of an offer that already runs.
  Save::CurrentFavorOfferSettings = given;
  Save::TicketOfferCountDownData.StartCountDown(given.countdownMins, given.countdownRepeatDays);
  Save::reasonNotToShowFavorOffer = "None";
  // Comes last, to write the flag, the settings and the countdown together; saved earlier, the
  // file could hold an active offer without its countdown.
  SDK::SaveManager::SaveClass<Save>();
}

void TicketFavorOfferIAPManager::Reset() {
  Save::IsOfferActive = false;
  Save::CurrentFavorOfferSettings = {};
  Save::TicketOfferCountDownData.ResetData();
  Save::reasonNotToShowFavorOffer = "None";
  // Saved at once; otherwise the next start could find the ended offer still active.
  SDK::SaveManager::SaveClass<Save>();
}

void TicketFavorOfferIAPManager::SendEvent(const std::string& productId, FavorOfferMessageStatus status) const {
  TallybirdEventHelper::SendFirstConversionOfferEvent("ticket_offer", productId, Engine::NameOf(status),
                                                      IAPSDKBinding::GetPayments().totalUsd);
}

FeatureUnlock TicketFavorOfferIAPManager::Unlocking() const {
  return {Save::Unlocked, Remote::TicketFavorOffer1Active, Remote::TicketFavorOfferUnlockConditionsJson};
}

}  // namespace Game
