/*
 * Offers rewards for agreeing to web indexing and keeps them in step with the player's choice.
 * Initialize waits for the indexing service, and until OnReady has run no offer is made. The
 * popup's answer goes to the service and returns through OnChoiceChanged, where rewards are given
 * or taken back. The isOfferPresenting flag, set when the offer is shown, tells an answer to the
 * offer from a change made elsewhere.
 */
#include "features/partners/bright_data_manager.h"

#include <algorithm>

#include "app/chest_type.h"
#include "app/diff_reason.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "features/partners/partner_question.h"
#include "features/partners/partners_signals.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/services/web_indexing_manager.h"

namespace Game {

REMOTE_CLASS(BrightDataRemoteConfig)
SAVED_CLASS(BrightDataSaveData)
COMPONENT(BrightDataManager)

using Config = BrightDataRemoteConfig;
using Save = BrightDataSaveData;
using Engine::Dispatch;
using SDK::MarketingSDK;

namespace {

const DiffInfo Why{DiffReason::bright_data_offer, DiffReasonAction::bright_data_accepted, {}, {}};

}  // namespace

void BrightDataManager::OnRemoteConfigLoaded() {
  // A failed parse keeps the former rewards, but a valid empty list replaces them and so stops the
  // offer.
  rewards = NullableJsonParser<std::vector<RewardData>>::Parse(Config::BrightDataRewards).value_or(rewards);
}

void BrightDataManager::Initialize() {
  // The game was left with the offer open.
  if (Save::BrightDataOfferShown && !Save::BrightDataOfferAccepted) Save::BrightDataOfferDeclined = true;
  auto* indexing = MarketingSDK::WebIndexingManager();
  // Without the service `initialized` stays false, which keeps both CanOfferReward and OfferOf
  // from making an offer.
  if (!indexing) return;
  Listen(indexing->OnWebIndexingChoiceChanged, &BrightDataManager::OnChoiceChanged);
  // The service may have finished before this listener existed, in which case its event wouldn't
  // come again.
  if (indexing->IsInitialized())
    OnReady();
  else
    Listen(indexing->OnInitializeFinished, &BrightDataManager::OnReady);
}

void BrightDataManager::OnReady() {
  initialized = true;
  // The service's own state replaces the saved one, which may be out of date.
  Save::BrightDataStatus = MarketingSDK::WebIndexingManager()->IsWebIndexingActive();
  SDK::SaveManager::SaveField(&Save::BrightDataStatus);
  if (!Available() && IsAccepted()) Dispatch<Common::BrightDataIsDisabledWhenAccepted>();
}

bool BrightDataManager::IsRewardConfigNonConsumable() const {
  // The test for empty is needed because all_of is true for an empty list.
  return !rewards.empty() && std::all_of(rewards.begin(), rewards.end(), [](const RewardData& reward) {
    return reward.rewardType == RewardType::NonConsumable;
  });
}

bool BrightDataManager::CanOfferReward(int passedLevelCount) const {
  if (!Available() || !initialized || IsAccepted() || Save::BrightDataOfferGiven || rewards.empty()) return false;
  if (SDK::LumoPremium::IsPremium() || (isAskedInSession && !Config::BrightDataRepeatAskInSession)) return false;
  return PartnerQuestion{Config::BrightDataFirstAskSession,
                         Save::BrightDataOfferShown,
                         Save::BrightDataOfferDeclined,
                         {Config::BrightDataRepeatAskLevels, Config::BrightDataRepeatCycleDays,
                          Save::BrightDataOfferLastAskLevel, Save::BrightDataOfferLastAskDate}}
      .IsDue(passedLevelCount);
}

// Unlike CanOfferReward, this skips the timing, session and premium rules, so the offer can be
// reached from the collection when no reminder is due.
std::optional<UI::ScreenId> BrightDataManager::OfferOf(CollectionElementUnlockType type) const {
  if (!Earns(type) || !initialized || IsAccepted()) return {};
  return UI::ScreenId::BrightDataOfferPopup;
}

void BrightDataManager::NotifyOfferShown() {
  MarketingSDK::WebIndexingManager()->ConsentPopupShown(true);
  Save::BrightDataOfferShown = true;
  Save::BrightDataOfferLastAskLevel = RepeatedQuestion::PlayedLevels();
  Save::BrightDataOfferLastAskDate = RepeatedQuestion::Today();
  SDK::SaveManager::SaveClass<Save>();
  // Marks the next choice as the answer to this offer; OnChoiceChanged clears it again.
  isOfferPresenting = isAskedInSession = true;
}

// Nothing is saved or given here: the outcome is handled when the service reports the choice.
void BrightDataManager::OnAccepted() { MarketingSDK::WebIndexingManager()->AcceptWebIndexing(); }
void BrightDataManager::OnDeclined() { MarketingSDK::WebIndexingManager()->DeclineWebIndexing(); }

void BrightDataManager::OnChoiceChanged(bool active) {
  SDK::SaveManager::SaveTogether([&] {
    Save::BrightDataStatus = active;
    // Reads and clears the flag in one step, so a later change isn't taken for an answer to the
    // offer.
    if (std::exchange(isOfferPresenting, false)) {
      Save::BrightDataOfferAccepted = active;
      Save::BrightDataOfferDeclined = !active;
      if (active) GiveOfferRewards();
    } else if (active) {
      // Agreeing outside the offer restores the lasting rewards but not the consumables, so
      // switching off and on doesn't earn those again.
      for (const RewardData& reward : rewards)
        if (reward.rewardType == RewardType::NonConsumable) GiveReward({reward, true}, Why);
    } else {
      GiveBack();
    }
    SDK::SaveManager::SaveClass<Save>();
  });
  // Follows the save, so listeners see the new status.
  Dispatch<OnBrightDataChoiceChanged>(active, rewards);
  if (auto* analytics = MarketingSDK::Analytics())
    analytics->LogGenericEvent(active ? "BrightDataAccepted" : "BrightDataDisabled");
}

void BrightDataManager::GiveOfferRewards() {
  // The empty list is tested first, so that it doesn't use up the one-time flag. The exchange then
  // stops a second payout.
  if (rewards.empty() || std::exchange(Save::BrightDataOfferGiven, true)) return;
  for (const RewardData& reward : rewards) GiveReward(RewardSignalMeta(reward), Why);
  Dispatch<Common::InstantRunRewards>();
}

void BrightDataManager::GiveBack() {
  // The offer may be earned again only if everything in it can be taken back. With one consumable
  // among the rewards the flag stays, or that one would be paid twice.
  if (IsRewardConfigNonConsumable()) Save::BrightDataOfferGiven = false;
  for (const RewardData& reward : rewards)
    if (reward.rewardType == RewardType::NonConsumable) Dispatch<Common::NonConsumableRemoved>(reward);
}

}  // namespace Game
