/*
 * Runs the season of the pass, from unlocking to the payout of what was left lying. A won level
 * leads to AddKeys, which spends the keys on stages and puts the rest into the bank; gifts are
 * claimed through signals. Progress lies in static saved fields, and the ladder is saved beside it
 * so that a new configuration can be matched with what was already reached. SetStatus is where the
 * phases change: it clears the old season and dates the new one. Changes that belong together
 * share one SaveTogether.
 */
#include "features/seat_pass/seat_pass_manager.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/game_event_types.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/nullable_json_parser.h"
#include "app/profile_creation_manager.h"
#include "app/rewards.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/data/text_parts.h"
#include "events/framework/counted_levels.h"
#include "events/framework/event_analytics.h"
#include "events/framework/event_claims.h"
#include "events/framework/event_times.h"
#include "events/framework/game_event_id.h"
#include "features/seat_pass/seat_pass_signals.h"
#include "features/seat_pass/seat_pass_visuals.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/level_flow.h"
#include "sdk/core/save_manager.h"
#include "ui/profile/profile_name.h"

namespace Game {

COMPONENT(SeatPassManager)

using Action = DiffReasonAction;
using Config = SeatPassRemoteConfig;
using Engine::DateTime;
using Engine::Dispatch;
using SDK::SaveManager;
using Status = SeatPassEventStatus;

namespace {

constexpr int EventId = 9999;
constexpr EventAnalytics Free{"seat_pass", "level", EventJoinType::free},
    Golden{"seat_pass", "level", EventJoinType::iap};

DiffInfo Why(Action action, std::string id = {}, std::optional<int> step = {}) {
  return {DiffReason::seat_pass, action, std::move(id), step};
}

/// Portraits and frames are written with their number as the amount.
void NameProfileItems(std::vector<SeatPassItemData>& items) {
  // An entry with amount 301 and no itemID becomes itemID "301" with amount 1. Those that have an
  // itemID are passed over, so a second run changes nothing.
  for (SeatPassItemData& item : items)
    for (RewardData& reward : item.reward)
      if (reward.rewardType == RewardType::NonConsumable && !reward.itemID)
        reward.itemID = std::to_string(std::exchange(reward.amount, 1));
}

SeatPassSeason SeasonNow() {
  switch (GlobalSaveData::CurrentSavedSeasonType()) {
    case SeasonType::Christmas:
      return SeatPassSeason::NewYear;
    case SeasonType::Valentines:
      return SeatPassSeason::Valentines;
    case SeasonType::Easter:
      return SeatPassSeason::Easter;
    case SeasonType::Summer:
      return SeatPassSeason::Summer;
    case SeasonType::Autumn:
    case SeasonType::BlackFriday:
      return SeatPassSeason::Autumn;
    case SeasonType::Halloween:
      return SeatPassSeason::Halloween;
    default:
      return SeatPassSeason::Default;
  }
}

}  // namespace

Game::GameEventID SeatPassManager::GameEventID() const { return Game::GameEventID::SeatPass; }
GameEventType SeatPassManager::MultipliedEvent() const { return GameEventType::seat_pass; }

// The start

void SeatPassManager::OnCreate() {
  BaseEventManager::OnCreate();
  // ClaimStage checks the stage again, so a signal that comes twice gives nothing the second time.
  Listen<SeatPassFreeRewardCollected>([this](int stage) { ClaimStage(stage, false); });
  Listen<SeatPassPremiumRewardCollected>([this](int stage) { ClaimStage(stage, true); });
  Listen<SeatPassBonusBankCollected>(&SeatPassManager::CollectBank);
  // A season that was joined keeps its look to the end.
  Listen<Common::SeasonalEventChanged>(&SeatPassManager::ShowNextSeason);
  // The flag for the name is set from the save here; later SetPremium keeps the two alike.
  UI::ProfileName::IsPlayersGolden = Save::IsPremium;
}

void SeatPassManager::SetConfigInitializations() {
  const bool hasMultiplier = MultiplierBoosterManager::IsGivenForTime();
  const auto remote = NullableJsonParser<SeatPassConfigData>::Parse(
      hasMultiplier ? Config::SeatPassConfigDataWithMultBoosterJson : Config::SeatPassConfigDataJson);
  // A remote ladder that can't be read or isn't good gives way to the built-in one of the same
  // kind.
  ladder = remote && remote->IsGood() ? *remote
           : hasMultiplier            ? seatPassDefaults->configWithMultiplierBooster
                                      : seatPassDefaults->config;
  // Names come first, because ReplaceOwnedPortraits looks up portraits by itemID.
  NameProfileItems(ladder.freeItems);
  NameProfileItems(ladder.premiumItems);
  ReplaceOwnedPortraits();
  // Has to run before the next line, which overwrites the saved ladder that it compares with.
  if (GoesOn()) KeepReachedStages();
  SeatPassLadderSaveData::Ladder = ladder;
  SaveManager::SaveClass<SeatPassLadderSaveData>();
}

void SeatPassManager::ReplaceOwnedPortraits() {
  constexpr int Coins = 150;
  for (int stage = 0; stage < static_cast<int>(ladder.premiumItems.size()); ++stage) {
    // What was claimed stays as it was given; only gifts still to come are exchanged for coins.
    if (EventClaims::IsClaimed(Save::premiumClaimedEventRewards, stage)) continue;
    for (RewardData& reward : ladder.premiumItems[static_cast<std::size_t>(stage)].reward) {
      if (!reward.Is(NonConsumableItemType::Avatar)) continue;
      const int id = Engine::ParseNumber(reward.itemID.value_or("")).value_or(0);
      if (ProfileCreationSaveData::AvatarUnlockStatusDict.Get(id).unlocked)
        reward = ConsumableRewardData(ConsumableItemType::Gold, Coins);
    }
  }
}

void SeatPassManager::KeepReachedStages() {
  const SeatPassConfigData& before = SeatPassLadderSaveData::Ladder;
  // No ladder was saved yet, so there is nothing to keep.
  if (before.StageCount() == 0) return;
  // Without the bank's steps. Its keys stay in it, also while stages that came later are still to be reached.
  const int stage = std::min(Save::currentStepIndex, before.StageCount() - 1);
  // Stages count from 0, so a player on stage 4 has five entries to keep.
  KeepReached(ladder.freeItems, before.freeItems, stage + 1);
  KeepReached(ladder.premiumItems, before.premiumItems, stage + 1);
  KeepReached(ladder.keySteps, before.keySteps, stage + 1);
  // With 30 stages before and an index of 33, stage is 29. If the new ladder has 35, it isn't
  // finished any more and the index falls back to 29; if it still has 30, the index stays at 33
  // with its three bank steps.
  Save::allStepsCompleted = stage >= LastStage();
  if (!Save::allStepsCompleted) Save::currentStepIndex = stage;
}

void SeatPassManager::Initialize() {
  if (HasSeason()) end.Watch();
  BaseEventManager::Initialize();
  // Once at the start, and again whenever the clock is found to have gone back.
  GoOnAfterWrongClock();
  Listen<Common::UserBackToThePast>(&SeatPassManager::GoOnAfterWrongClock);
  // Nobody opens the popup that would give it.
  if (!Available()) EndEvent();
}

FeatureUnlock SeatPassManager::Unlocking() const {
  return {Save::unlocked, Config::SeatPassEventAvailable, Config::SeatPassEventUnlockConditionsJson};
}

void SeatPassManager::OnUnlocked() {
  // The status is set first, so those who hear of the unlocking find a pass that can be joined.
  SetStatus(Status::AvailableForJoining);
  Free.SendJoin(EventId, EventJoinType::click);
  Dispatch<SeatPassUnlocked>();
}

void SeatPassManager::Lock() {
  BaseEventManager::Lock();
  // A season that goes on keeps its status and with it the progress, as Locked would clear both.
  if (!GoesOn()) SetStatus(Status::Locked);
}

bool SeatPassManager::IsEventOnGoingOrWaitingUserToFinish() const { return Available() && GoesOn(); }

// Seasons

void SeatPassManager::ShowNextSeason() {
  // The look of the last season stays until its gifts are gone.
  if (!HasSeason() && !HasGiftsOfLastSeason()) SetSeason(SeasonNow());
}

void SeatPassManager::SetSeason(SeatPassSeason to) {
  if (std::exchange(Save::CurrentSeason, to) != to) Dispatch<SeatPassSeasonChanged>(to);
}

void SeatPassManager::SetStatus(Status to) {
  const Status before = Save::CurrentStatus;
  if (before == to) return;
  SaveManager::SaveTogether([&] {
    // AvailableForJoining and everything below it means no season, so the progress is dropped with
    // the change.
    if (to <= Status::AvailableForJoining) ClearSeason();
    // Only joining sets a new end and look. Coming back from Completed or Finished continues the
    // same season.
    if (to == Status::OnGoing && before == Status::AvailableForJoining) {
      Save::endDate = SeasonEnd();
      SetSeason(SeasonNow());
    }
    // Written before ShowNextSeason, which asks for gifts of the last season and reads the status
    // for that.
    Save::CurrentStatus = to;
    ShowNextSeason();
    Save::Save();
  });
  Dispatch<SeatPassStatusChanged>(before, to);
  if (HasSeason() && IsInitialized()) end.Watch();
}

// This date also serves as the season's identity: it is compared for equality with
// PremiumSeasonEnd, so both must come from the same calculation.
DateTime SeatPassManager::SeasonEnd() { return EventTimes::EndOfMonth().AddSeconds(-1); }

void SeatPassManager::GoOnAfterWrongClock() {
  // A finished season with time left was ended by a clock that ran ahead.
  if (Save::CurrentStatus == Status::Finished && end.Left() > Engine::TimeSpan()) SetStatus(Status::OnGoing);
  // On a clock that was ahead the player has joined another season than the one that they paid for.
  if (!HasSeason() || Save::IsPremium || Save::PremiumSeasonEnd != SeasonEnd()) return;
  SaveManager::SaveTogether([&] {
    // OpenGoldenSide copies endDate into PremiumSeasonEnd, so the right date has to be there
    // first.
    Save::endDate = SeasonEnd();
    OpenGoldenSide();
    Save::Save();
  });
}

void SeatPassManager::ClearSeason() {
  Save::currentStepIndex = Save::currentAvailableKeyAmount = 0;
  Save::allStepsCompleted = Save::allBonusBankStepsCompleted = Save::allBonusBankCollected = false;
  Save::LastPlayedAnimationData = {};
  Save::freeClaimedEventRewards.clear();
  Save::premiumClaimedEventRewards.clear();
  // A pass kept for the next season stays open while the player hasn't joined yet. Otherwise the
  // golden side closes here, and the frame goes with it.
  Save::SetPremium(Save::IsPremiumForNextSeason);
  Save::IsPremiumAnimationPlayed = false;
  Save::bonusBankCollectedPoint = Save::bonusBankClaimedPoint = 0;
  // With the claims emptied every stage counts as new, and portraits won last season would be
  // offered again.
  ReplaceOwnedPortraits();
}

void SeatPassManager::JoinEvent() {
  if (Save::CurrentStatus != Status::AvailableForJoining) return;
  SaveManager::SaveTogether([&] {
    // Comes first because it sets endDate, which is compared below.
    SetStatus(Status::OnGoing);
    // The gift is used up by joining, whichever of the two reasons opens the side.
    const bool isGiven = std::exchange(Save::IsPremiumForNextSeason, false);
    if (isGiven || Save::PremiumSeasonEnd == Save::endDate) OpenGoldenSide();
    Save::Save();
  });
  Free.Send(EventId, {.total = ladder.StageCount(), .status = "start", .joinCount = 1});
  Dispatch<SeatPassInitialized>();
}

void SeatPassManager::EndEvent() {
  if (Save::CurrentStatus != Status::Finished) return;
  SaveManager::SaveTogether([&] {
    // A pass that has opened gifts doesn't count for the next season, too.
    if (Save::currentStepIndex > 0) Save::IsPremiumForNextSeason = false;
    // Before the change of status, which clears the claims and the bank that this payout is
    // counted from.
    GiveAllThatWaits();
    SetStatus(Status::AvailableForJoining);
  });
  Dispatch<SeatPassEnded>();
}

// Keys

int SeatPassManager::GetStepKeyAmount(int step) const {
  // Each step outside the ladder costs as much as a step of the bank.
  return step >= 0 && step < ladder.StageCount() ? ladder.keySteps[static_cast<std::size_t>(step)]
                                                 : Config::KeysOfBankStep();
}

SeatPassEventAnimationData SeatPassManager::GetCurrentStateAnimationData() const {
  // In the bank only the part of the open step counts: with 10 keys a step and 23 collected it is
  // 3.
  return {Save::currentStepIndex, Save::allStepsCompleted ? Save::bonusBankCollectedPoint % Config::KeysOfBankStep()
                                                          : Save::currentAvailableKeyAmount};
}

int SeatPassManager::GetGainedKeyAmount() const {
  // Difficulty only counts in story and league levels; other levels bring one key.
  if (!CountedLevels::StoryAndLeague.ContainLast()) return 1;
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  switch (gameplay ? gameplay->GetStoryLevelDifficulty() : LevelDifficulty::Normal) {
    case LevelDifficulty::Hard:
      return 2;
    case LevelDifficulty::VeryHard:
      return 3;
    default:
      return 1;
  }
}

bool SeatPassManager::CanPassTheStepWithCurrentLevel() const {
  // The cost of a stage is stored with that stage, so the next one is looked up.
  return IsEventOnGoing() && Save::IsTutorialShown && !Save::allStepsCompleted &&
         LevelFlow::CountsFor(CountedLevels::StoryLeagueAndSeries) &&
         Save::currentAvailableKeyAmount + GetGainedKeyAmount() >= GetStepKeyAmount(Save::currentStepIndex + 1);
}

void SeatPassManager::OnGameplayFinishedCompletely(const LevelResultDataContainer& result) {
  // Keys need a joined season, the explanation seen and room in the bank; lost levels and other
  // modes bring none.
  if (!Available() || !IsEventOnGoing() || !Save::IsTutorialShown || Save::allBonusBankStepsCompleted ||
      !result.isSuccess || !CountedLevels::StoryLeagueAndSeries.Contain(result))
    return;
  // A hard level with a multiplier of 2 brings 4 keys.
  AddKeys(GetGainedKeyAmount() * MultiplierBoosterManager::GetCurrentMultiplierBoosterAmount());
}

void SeatPassManager::AddKeys(int keys) {
  SaveManager::SaveTogether([&] {
    GiveReward(ConsumableRewardData(ConsumableItemType::SeatPassKey, keys), Why(Action::seat_pass_key_claimed));
    Save::currentAvailableKeyAmount += keys;
    // The order lets one win do both: keys left over from the last stage flow into the bank at
    // once.
    if (!Save::allStepsCompleted) CompleteSteps();
    if (Save::allStepsCompleted) FillBank();
    Save::Save();
  });
  Dispatch<SeatPassEventRewardDataUpdated>();
}

void SeatPassManager::CompleteSteps() {
  // With steps of 0, 5 and 8 keys, a player on stage 0 holding 7 pays 5, stands on stage 1 and
  // keeps 2, which is too little for the next. One gain can pass several stages.
  while (!Save::allStepsCompleted &&
         Save::currentAvailableKeyAmount >= GetStepKeyAmount(Save::currentStepIndex + 1)) {
    Save::currentAvailableKeyAmount -= GetStepKeyAmount(Save::currentStepIndex + 1);
    Save::allStepsCompleted = ++Save::currentStepIndex >= LastStage();
  }
  // Without the golden side the season stops here, since the bank pays nobody else. With it the
  // status stays until the bank is full.
  if (Save::allStepsCompleted && !Save::IsPremium) SetStatus(Status::Completed);
}

void SeatPassManager::FillBank() {
  if (Save::allBonusBankStepsCompleted || Save::currentAvailableKeyAmount == 0) return;
  Save::bonusBankCollectedPoint += std::exchange(Save::currentAvailableKeyAmount, 0);
  // The index already holds earlier bank steps, so before marks where the new ones begin.
  const int before = Save::currentStepIndex, most = Config::BankSteps();
  // At 10 keys a step, 105 keys make 10 steps and 5 keys wait. 1500 coins at 30 each allow 50
  // steps; if a step brings no coins the limit is 0 and the bank is full at once.
  const int steps = std::min(Save::bonusBankCollectedPoint / Config::KeysOfBankStep(), most);
  Save::currentStepIndex = LastStage() + steps;
  if (steps == most) {
    Save::allBonusBankStepsCompleted = true;
    // Keys above the limit are cut off: 505 become 500, so no more than the allowed steps can be
    // paid out.
    Save::bonusBankCollectedPoint = most * Config::KeysOfBankStep();
    SetStatus(Status::Completed);
  }
  for (int step = before + 1; step <= Save::currentStepIndex; ++step) SendEvent(step, Save::IsPremium, "finish");
}

// Rewards

std::vector<bool>& SeatPassManager::ClaimedStages(bool isPremium) {
  return isPremium ? Save::premiumClaimedEventRewards : Save::freeClaimedEventRewards;
}

bool SeatPassManager::IsClaimable(int stage, bool isPremium) const {
  // The index runs on into the bank, so it is held at the last stage. Finished counts as well,
  // which leaves gifts open after the season's end.
  return stage >= 0 && stage <= std::min(Save::currentStepIndex, LastStage()) && (!isPremium || Save::IsPremium) &&
         Save::CurrentStatus >= Status::OnGoing && !EventClaims::IsClaimed(ClaimedStages(isPremium), stage);
}

int SeatPassManager::GetUnclaimedRewardCount() const {
  int count = 0;
  // A stage counts twice if both its sides wait.
  for (int stage = 0; stage <= LastStage(); ++stage) count += IsClaimable(stage, false) + IsClaimable(stage, true);
  return count;
}

bool SeatPassManager::HasGiftsOfLastSeason() const {
  return Save::CurrentStatus == Status::Finished && (GetUnclaimedRewardCount() > 0 || ClaimableBankSteps() > 0);
}

int SeatPassManager::ClaimableBankSteps() const {
  if (!Save::IsPremium) return 0;
  // Only whole steps count: 25 collected and 10 claimed at 10 keys a step leave one, and 5 keys
  // stay for later.
  return (Save::bonusBankCollectedPoint - Save::bonusBankClaimedPoint) / Config::KeysOfBankStep();
}

void SeatPassManager::ClaimStage(int stage, bool isPremium) {
  if (!IsClaimable(stage, isPremium)) return;
  EventClaims::Claim(ClaimedStages(isPremium), stage, ladder.StageCount(), [&] {
    for (const RewardData& reward : ladder.ItemOf(stage, isPremium).reward)
      GiveReward(RewardSignalMeta(reward, true),
                 Why(isPremium ? Action::iap_claim : Action::free_claim, std::to_string(EventId), stage));
  });
  // After the claim, so the number of waiting gifts that is sent no longer includes this one.
  SendEvent(stage, isPremium, "claimed");
  Dispatch<SeatPassEventRewardDataUpdated>();
}

RewardData SeatPassManager::TakeBank() {
  const int steps = ClaimableBankSteps();
  // Writes all full steps off without giving or saving anything; that is left to the caller. With
  // nothing to take the amount is 0, which both callers skip.
  Save::bonusBankClaimedPoint += steps * Config::KeysOfBankStep();
  Save::allBonusBankCollected = Save::bonusBankClaimedPoint >= Config::BankSteps() * Config::KeysOfBankStep();
  return ConsumableRewardData(ConsumableItemType::Gold, steps * Config::BonusBankBonusCoin);
}

// One step with each tap.
void SeatPassManager::CollectBank() {
  // Without the golden side this is 0 too, so the signal does nothing then.
  if (ClaimableBankSteps() == 0) return;
  SaveManager::SaveTogether([&] {
    Save::bonusBankClaimedPoint += Config::KeysOfBankStep();
    Save::allBonusBankCollected = Save::bonusBankClaimedPoint >= Config::BankSteps() * Config::KeysOfBankStep();
    Save::Save();
    GiveReward(RewardSignalMeta(ConsumableRewardData(ConsumableItemType::Gold, Config::BonusBankBonusCoin), true),
               Why(Action::seat_pass_event_earn, "bonusbank"));
  });
  Dispatch<SeatPassEventRewardDataUpdated>();
}

std::vector<RewardData> SeatPassManager::WaitingRewards() const {
  std::vector<RewardData> all;
  for (int stage = 0; stage <= LastStage(); ++stage)
    for (const bool isPremium : {false, true}) {
      // A look only: nothing is marked as claimed here.
      if (!IsClaimable(stage, isPremium)) continue;
      const auto& rewards = ladder.ItemOf(stage, isPremium).reward;
      all.insert(all.end(), rewards.begin(), rewards.end());
    }
  return all;
}

std::vector<RewardData> SeatPassManager::ClaimAll() {
  // Listed before the loop, since claimed stages wouldn't be found any more.
  std::vector<RewardData> all = WaitingRewards();
  SaveManager::SaveTogether([&] {
    for (int stage = 0; stage <= LastStage(); ++stage)
      for (const bool isPremium : {false, true}) ClaimStage(stage, isPremium);
    // The coins join the list after they are given, so the caller can show everything at once.
    if (const RewardData coins = TakeBank(); coins.amount > 0) {
      GiveReward(RewardSignalMeta(coins, true), Why(Action::seat_pass_event_earn, "bonusbank"));
      all.push_back(coins);
    }
    Save::Save();
  });
  Dispatch<SeatPassEventRewardDataUpdated>();
  return all;
}

std::vector<RewardData> SeatPassManager::GiveAllThatWaits() {
  std::vector<RewardData> all = WaitingRewards();
  // The bank is written off here but the stages aren't marked. EndEvent follows with a status that
  // clears the claims, and without that they could be claimed again.
  if (const RewardData coins = TakeBank(); coins.amount > 0) all.push_back(coins);
  if (all.empty()) return all;
  Dispatch<Common::RewardGiven>(
      UI::SeatPassTheme().themeLocName,
      GiveRewards({all.begin(), all.end()}, Why(Action::seat_pass_event_unclaimed_auto_earn), false),
      Why(Action::seat_pass_free));
  return all;
}

// The golden pass

void SeatPassManager::OpenGoldenSide() {
  // The purchase has given the first stage's frame already.
  EventClaims::Claim(Save::premiumClaimedEventRewards, 0, ladder.StageCount(), [] {});
  // Also turns the name golden and tells the listeners, even if the side was open already.
  Save::SetPremium(true);
  // Remembers which season was paid for, so that JoinEvent and GoOnAfterWrongClock can open it
  // again without another purchase.
  if (HasSeason()) Save::PremiumSeasonEnd = Save::endDate;
}

void SeatPassManager::OnPremiumPurchased(bool isUltimate, const DiffInfo& why) {
  SaveManager::SaveTogether([&] {
    OpenGoldenSide();
    // The ultimate pass brings either two stages or, where they don't fit, coins. The plain one
    // brings neither, and coinsWithPass goes back to 0.
    const bool hasStages = isUltimate && CanCompleteNextTwoSteps();
    coinsWithPass = isUltimate && !hasStages ? Config::UltimateSeatPassGoldAmount : 0;
    // The stages are a gift: the keys in hand aren't touched and still count for the stage after
    // them.
    if (hasStages) Save::currentStepIndex += 2;
    if (coinsWithPass > 0) GiveReward(ConsumableRewardData(ConsumableItemType::Gold, coinsWithPass), why);
    // In the last hours there is hardly anything left to reach.
    Save::IsPremiumForNextSeason = !HasSeason() || end.Left() < Engine::TimeSpan::Hours(6);
    // A ladder finished without gold had ended the season. Now the bank pays, so it goes on unless
    // the bank is full.
    if (Save::CurrentStatus == Status::Completed && !Save::allBonusBankStepsCompleted) SetStatus(Status::OnGoing);
    Save::Save();
  });
  // Sent after the write, so the number of waiting gifts includes the golden ones that have just
  // opened.
  SendEvent(0, true, "start");
  Dispatch<SeatPassEventRewardDataUpdated>();
}

void SeatPassManager::SendEvent(int mission, bool isPremium, const char* status) const {
  (isPremium ? Golden : Free)
      .Send(EventId, {.mission = mission,
                      .claimed = GetUnclaimedRewardCount(),
                      .total = ladder.StageCount(),
                      .status = status,
                      .joinCount = 1});
}

// The album

std::optional<UI::ScreenId> SeatPassManager::OfferOf(CollectionElementUnlockType type) const {
  // An empty answer means that the pass has nothing to offer for this element now, also when the
  // golden side is open already.
  if (!Earns(type) || !IsEventOnGoing() || Save::IsPremium) return {};
  return UI::ScreenId::SeatPassIAPOfferPopup;
}

}  // namespace Game
