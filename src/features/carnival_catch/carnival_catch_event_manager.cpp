/*
 * Runs a cycle of the event on top of the shared mini game framework: it takes in partners, adds
 * their points, gives prizes and reports to analytics. The state lies in the static save data,
 * above all the list of piggies, where a partner's position is the index used everywhere here.
 * Points come in first, then CheckPrizeWon compares them with the cycle's thresholds and, once
 * four piggies are full, sets off the end of the event. StartEvent copies the configured lists
 * into the save, and TerminateCurrentEventData settles what is still pending before the base class
 * ends the cycle.
 */
#include "features/carnival_catch/carnival_catch_event_manager.h"

#include <algorithm>

#include "app/ads/ad_remote_config.h"
#include "app/diff_reason.h"
#include "app/game_event_types.h"
#include "app/item_types.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "economy/multiplier_booster_manager.h"
#include "economy/rewards/reward_utils.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "events/framework/game_event_id.h"
#include "events/framework/mini_game_event_signals.h"
#include "features/carnival_catch/carnival_catch_signals.h"
#include "ui/frame/menu_priorities.h"

namespace Game {

COMPONENT(CarnivalCatchEventManager)

using Config = CarnivalCatchEventRemoteConfig;
using Save = CarnivalCatchEventSaveData;
using SDK::SaveManager;

const MiniGameIdentity& CarnivalCatchEventManager::Identity() const {
  static constexpr MiniGameIdentity carnival{
      .GameEventID = Game::GameEventID::CarnivalCatch,
      .MiniGameType = Game::MiniGameType::CarnivalCatch,
      .EventName = "carnival_catch",
      .TicketType = ConsumableItemType::CarnivalCatchTicket,
      .MenuProcessKey = "CarnivalCatchLastChanceEntry",
      .MenuProcessPriority = UI::MenuProcessPriority::CarnivalCatchEvent,
      .EventDiffReason = DiffReason::carnival_catch_event,
      .EventStartAction = DiffReasonAction::carnival_catch_event_started,
      .EventCompletedAction = DiffReasonAction::carnival_catch_event_completed,
      .EventTimeEndAction = DiffReasonAction::carnival_catch_event_time_end,
      .AnalyticsEventType = GameEventType::carnival_catch,
      .NotificationOrder = 0};
  return carnival;
}

// Built anew from the configuration at each call, so a changed remote value shows at the next one.
MiniGameSettings CarnivalCatchEventManager::Settings() const {
  return {.Available = Config::IsCarnivalCatchEventAvailable,
          .UnlockConditionsJson = Config::CarnivalCatchEventUnlockConditionsJson,
          .ActiveDays = Config::CarnivalCatchEventActiveDays,
          .InitialTicketCount = Config::CarnivalCatchInitialTickets,
          .LastChanceDays = Config::CarnivalCatchLastChanceDays,
          .NormalTicketMultiplier = Config::CarnivalCatchNormalTicketMultiplier,
          .HardTicketMultiplier = Config::CarnivalCatchHardTicketMultiplier,
          .VeryHardTicketMultiplier = Config::CarnivalCatchVeryHardTicketMultiplier,
          .IsTicketLeftOverCheckActive = Config::CarnivalCatchTicketToBooster,
          .IsLongEvent = true,
          .InterstitialCooldown = AdRemoteConfig::CarnivalCatchInterstitialCooldown};
}

// Prizes

void CarnivalCatchEventManager::SetConfigInitializations() {
  BaseMiniGameEventManager::SetConfigInitializations();
  using Parser = NullableJsonParser<CarnivalCatchEventRewardsData>;
  // The game's own prizes are parsed first, because they are the fallback below and the source of
  // the great chest. Then the first that fits counts: the remote prizes if whole, the variant with
  // the multiplier if boosters are given for time, else the defaults.
  const MiniGameRewardsDataDefaults& own = *carnivalCatchRewardsDataDefaults;
  defaults = Parser::Parse(own.configJson).value_or(CarnivalCatchEventRewardsData());
  rewards = Parser::Parse(Config::CarnivalCatchRewardsJson).value_or(CarnivalCatchEventRewardsData());
  if (!rewards.IsWhole() && MultiplierBoosterManager::IsGivenForTime())
    rewards = Parser::Parse(own.configJsonWithMultiplier).value_or(defaults);
  // Catches a variant that parsed but lacks a step; StageRewards takes the front of these lists
  // without looking whether there is one.
  if (!rewards.IsWhole()) rewards = defaults;
}

std::vector<RewardData> CarnivalCatchEventManager::StageRewards(int stage) const {
  // Stages count from 0: 0 and 1 are the prizes on the way, 2 and above the piggy's own chest. A
  // negative stage counts as 0.
  if (stage > 1) return rewards._chestReward.slots;
  // Each of the two on the way is one reward.
  const auto& onTheWay = rewards._singleRewards[static_cast<std::size_t>(std::max(stage, 0))].rewards;
  return {InUse(onTheWay.front())};
}

ChestData CarnivalCatchEventManager::FinalChest() const {
  // Taken from the defaults even when the other prizes are remote.
  ChestData chest = defaults._finalReward;
  chest.chestRewardData.titleLocTerm = "CarnivalCatch/Title";
  return chest;
}

RewardSignalMetas CarnivalCatchEventManager::CheckPrizeWon(int index, bool isOver) {
  RewardSignalMetas given;
  CarnivalCatchSingleStageData& piggy = Piggy(index);
  const std::vector<int> thresholds = Save::PointThresholds();
  // One call can give several prizes. With thresholds 5000, 10000 and 20000, a piggy at 12000 that
  // has collected none gets the first two and stops before the third. The count is saved with the
  // piggy, so a later call goes on from there and gives nothing twice.
  while (piggy.collectedPrizeCount < 3 &&
         piggy.TotalPoints() >= thresholds[static_cast<std::size_t>(piggy.collectedPrizeCount)]) {
    for (const RewardData& reward : StageRewards(piggy.collectedPrizeCount)) {
      if (isOver && reward.Is(TicketType())) continue;
      if (GiveReward(RewardSignalMeta(reward, true), WhyPrize(index), !isOver)) given.emplace_back(reward);
    }
    // Raised after the prizes of the step were given, since StageRewards is asked with the old
    // count. Below three the loop goes on to the next threshold.
    if (++piggy.collectedPrizeCount < 3) continue;
    SendPiggyEvent("piggy_complete", index);
    // The claimed flag keeps the event from being completed a second time.
    if (!AreAllComplete() || Save::FinalChestClaimed) continue;
    OnStageCompleted();
    CheckEventTicketLeftOver();
  }
  return given;
}

void CarnivalCatchEventManager::GiveStageRewards() {
  // Piggies give their index, 0 to 3, as the step, so 5 tells the great chest apart from them.
  constexpr int GreatChest = 5;
  ChestManager::GiveChest(FinalChest(), WhyPrize(GreatChest));
  Save::FinalChestClaimed = true;
}

DiffInfo CarnivalCatchEventManager::WhyPrize(int step) const {
  // The start of the cycle is part of the reason, so the same step in two cycles can be told
  // apart.
  return {Identity().EventDiffReason, Identity().EventCompletedAction,
          std::to_string(CurrentEventStartDateUTC().Ticks()), step};
}

// Piggies

CarnivalCatchSingleStageData& CarnivalCatchEventManager::Piggy(int index) const {
  // A reference into the saved list, though the method is const: what is changed through it needs
  // SavePiggies afterwards. An index outside the list throws, and adding a partner can make
  // earlier references invalid.
  return Save::CurrentStageData.singleStageDataList.at(static_cast<std::size_t>(index));
}

bool CarnivalCatchEventManager::IsComplete(const CarnivalCatchSingleStageData& piggy) const {
  return piggy.TotalPoints() >= Save::PointThresholds().back();
}

bool CarnivalCatchEventManager::AreAllComplete() const {
  const auto& piggies = Save::CurrentStageData.singleStageDataList;
  // The check for free places is needed because all_of is true for an empty list and looks just at
  // the partners who are there.
  return !HasFreePlace() &&
         std::all_of(piggies.begin(), piggies.end(), [this](const auto& piggy) { return IsComplete(piggy); });
}

bool CarnivalCatchEventManager::IsCurrentEventCompleted() const {
  return Save::FinalChestClaimed && AreAllComplete();
}

int CarnivalCatchEventManager::Round(CollectionElementUnlockType type) const {
  // Zero means no frame: either this event doesn't earn that type, or no cycle has started.
  return Earns(type) && CurrentStatus() != MiniGameEventStatus::NotStarted ? Save::CarnivalCatchPlayedCount : 0;
}

void CarnivalCatchEventManager::SavePiggies() const { SaveManager::SaveField(&Save::CurrentStageData); }

// Partners

void CarnivalCatchEventManager::AddPartner(const CarnivalCatchCoopBotInfo& partner, bool isInstant) {
  // Without a place or an ongoing event the partner is dropped silently; callers get no answer.
  if (!HasFreePlace() || !IsEventOnGoing()) return;
  auto& piggies = Save::CurrentStageData.singleStageDataList;
  CarnivalCatchSingleStageData& piggy = piggies.emplace_back();
  piggy.BotInfo = partner;
  piggy.isBotInvited = !isInstant;
  piggy.singleStageEventData = CarnivalCatchSingleStageEventData(Save::Multipliers());
  // Saved before anybody hears of it, so listeners find the new piggy under its index.
  SavePiggies();
  const int index = static_cast<int>(piggies.size()) - 1;
  SendPiggyEvent("add_event_user", index);
  if (isInstant) Engine::Dispatch<CarnivalCatchBotPiggyAppear>(index);
}

void CarnivalCatchEventManager::AddBotPoints(const CarnivalCatchBotPointUpdateData& update) {
  if (!IsEventOnGoing() || update.botIndex < 0 || update.botIndex >= Save::CurrentStageData.MatchCount()) return;
  CarnivalCatchSingleStageData& piggy = Piggy(update.botIndex);
  // Also keeps the upper bound below positive, which clamp needs.
  if (IsComplete(piggy)) return;
  using Bots = CarnivalCatchEventBotRemoteConfig;
  const float share = Engine::Random::Shared().Range(Bots::CarnivalCatchBotPointUpdateMultiplierLimitMin,
                                                     Bots::CarnivalCatchBotPointUpdateMultiplierLimitMax);
  // Points come in fives. A partner never fills more than a piggy and a half.
  const int gained = (piggy.playerPoints - update.lastUpdatedPoints) / 5;
  const int most = Save::PointThresholds().back() - piggy.TotalPoints() + 12995;
  // Points wait here apart from botPoints until they are moved over, which is what
  // WhoBroughtPoints looks for.
  piggy.botPointsToAdd += std::clamp(Engine::RoundToInt(static_cast<double>(share) * gained) * 5, 0, most);
  SavePiggies();
}

std::vector<CarnivalCatchCoopBotInfo> CarnivalCatchEventManager::WhoBroughtPoints() const {
  std::vector<CarnivalCatchCoopBotInfo> partners;
  for (const CarnivalCatchSingleStageData& piggy : Save::CurrentStageData.singleStageDataList)
    if (piggy.botPointsToAdd > 0 && !IsComplete(piggy)) partners.push_back(piggy.BotInfo);
  return partners;
}

void CarnivalCatchEventManager::LookAfterPartners() {
  if (!IsEventOnGoing()) return;
  // Partners are let in before points are checked. The number passed on is what is left of the
  // four places.
  if (HasFreePlace())
    invites.InviteChecks(CarnivalCatchStageData::PiggyCount - Save::CurrentStageData.MatchCount());
  points.CheckScores();
  // Its button in the menu tells of them.
  Engine::Dispatch<MiniGameStateDecided>(MiniGameType());
}

// The cycle

void CarnivalCatchEventManager::Initialize() {
  BaseMiniGameEventManager::Initialize();
  Listen<ReturnToMenu>([this](const ReturnToMenuData& from) {
    using State = ReturnToMenuState;
    // Other ways back to the menu change nothing here; the call below covers the start of the
    // game.
    if (from.state == State::Win || from.state == State::Fail || from.state == State::Settings) LookAfterPartners();
  });
  LookAfterPartners();
}

void CarnivalCatchEventManager::StartEvent(Engine::DateTime cycleStartDate, Engine::DateTime cycleEndDate) {
  // One write for the whole change, so the save can't hold a new cycle with piggies or lists of
  // the last one.
  SaveManager::SaveTogether([&] {
    invites.ResetOnEventStart();
    // A tutorial that was broken off begins again from its first step; a completed one stays
    // completed.
    if (!IsTutorialCompleted()) Save::CurrentTutorialStep = CarnivalCatchTutorialStep::None;
    ++Save::CarnivalCatchPlayedCount;
    Save::CurrentStageData = {};
    Save::StickyMultiplierIndex = 0;
    Save::FinalChestClaimed = false;
    // From here on the cycle reads these copies, so a remote change in the middle moves no
    // threshold.
    Save::CarnivalCatchToyPoints = Config::CarnivalCatchToyPoints;
    Save::CarnivalCatchPointThresholds = Config::CarnivalCatchPointThresholds;
    Save::CarnivalCatchMultipliers = Config::CarnivalCatchMultipliers;
    BaseMiniGameEventManager::StartEvent(cycleStartDate, cycleEndDate);
  });
}

void CarnivalCatchEventManager::TerminateCurrentEventData(bool needToInformManagerEventFinished) {
  // What partners have brought counts, whether the player has looked or not.
  RewardSignalMetas given;
  if (CurrentStatus() != MiniGameEventStatus::NotStarted)
    SaveManager::SaveTogether([&] {
      for (int i = 0; i < Save::CurrentStageData.MatchCount(); ++i) {
        // The exchange empties the pending points as it adds them, so they can't count twice. This
        // comes before CheckPrizeWon, which may fill the piggy with them and, if it was the last,
        // complete the event.
        Piggy(i).botPoints += std::exchange(Piggy(i).botPointsToAdd, 0);
        for (RewardSignalMeta& prize : CheckPrizeWon(i, true)) given.push_back(std::move(prize));
      }
      SavePiggies();
    });
  // One signal for the prizes of all piggies, sent after the write. The base class ends the cycle
  // last, since the steps above still ask for its status and start date.
  if (!given.empty()) Engine::Dispatch<RewardGiven>("CarnivalCatch/Title", given, WhyPrize(0));
  BaseMiniGameEventManager::TerminateCurrentEventData(needToInformManagerEventFinished);
}

void CarnivalCatchEventManager::FinishCurrentEvent() {
  while (IsEventOnGoing() && HasFreePlace()) invites.InviteRandom();
  for (CarnivalCatchSingleStageData& piggy : Save::CurrentStageData.singleStageDataList) {
    // The player's points alone fill the piggy, whatever the partner brought. With the count at 3,
    // CheckPrizeWon gives no more prizes for it.
    piggy.playerPoints = std::max(piggy.playerPoints, Save::PointThresholds().back());
    piggy.collectedPrizeCount = 3;
  }
  BaseMiniGameEventManager::FinishCurrentEvent();
}

// What analytics hear

void CarnivalCatchEventManager::SendStepEvent(MiniGameEventStep step) {
  if (step == MiniGameEventStep::StageStarted)
    TallybirdEventHelper::SendCarnivalCatchGameEventEvent({.eventId = CurrentEventStartDateUTC().Ticks(),
                                                           .eventType = EventName() + "_event",
                                                           .joinType = EventJoinType::auto_},
                                                          0, 0, 0, "", "", 0);
  if (step == MiniGameEventStep::Finished) SendCycleEvent("finish");
  if (step != MiniGameEventStep::Failed) return;
  // Each unfilled piggy is reported by itself, then the cycle as a whole.
  for (int i = 0; i < Save::CurrentStageData.MatchCount(); ++i)
    if (!IsComplete(Piggy(i))) SendPiggyEvent("piggy_fail", i);
  SendCycleEvent("fail");
}

void CarnivalCatchEventManager::SendPiggyEvent(std::string_view status, int index) const {
  const CarnivalCatchSingleStageData& piggy = Piggy(index);
  // A new partner has no results yet: prizes are sent as zero, the statistics stay empty, and the
  // field for the player's points carries the tickets in hand instead.
  const bool isNew = status == "add_event_user";
  // Piggies are numbered from 1 here, as SendCycleEvent uses 0 for the whole cycle.
  GameEvent event = MakeGameEvent(status, index + 1);
  event.missionType = NameOf(piggy.BotInfo.botType);
  event.claimedMissions = isNew ? 0 : piggy.collectedPrizeCount;
  event.totalMissions = isNew ? 0 : 3;
  event.joinCount = Save::CarnivalCatchPlayedCount;
  const auto& stats = piggy.singleStageEventData;
  TallybirdEventHelper::SendCarnivalCatchGameEventEvent(
      event, stats.TotalButtonClicked(), isNew ? GetTicketCount() : piggy.playerPoints, stats.TotalTokensUsed(),
      piggy.InviteState(), isNew ? "" : Engine::ToJsonText(stats, 2), piggy.botPoints);
}

void CarnivalCatchEventManager::SendCycleEvent(std::string_view status) const {
  GameEvent event = MakeGameEvent(status, 0);
  // Emptied first, because the loop below appends the type of each partner, separated by commas
  // and in the order of the piggies.
  event.missionType.clear();
  event.claimedMissions = 0;
  event.totalMissions = Save::CurrentStageData.MatchCount();
  event.joinCount = Save::CarnivalCatchPlayedCount;
  std::string inviteStates;
  int clicks = 0, tickets = 0, playerPoints = 0, botPoints = 0;
  const auto add = [](std::string& list, std::string_view one) {
    list.append(list.empty() ? "" : ",").append(one);
  };
  for (const CarnivalCatchSingleStageData& piggy : Save::CurrentStageData.singleStageDataList) {
    add(event.missionType, NameOf(piggy.BotInfo.botType));
    add(inviteStates, piggy.InviteState());
    // Adds 1 for a full piggy and 0 for another, so two full ones out of four are sent as 2 of 4.
    event.claimedMissions += IsComplete(piggy);
    clicks += piggy.singleStageEventData.TotalButtonClicked();
    tickets += piggy.singleStageEventData.TotalTokensUsed();
    playerPoints += piggy.playerPoints;
    botPoints += piggy.botPoints;
  }
  TallybirdEventHelper::SendCarnivalCatchGameEventEvent(event, clicks, playerPoints, tickets, inviteStates, "",
                                                        botPoints);
}

}  // namespace Game
