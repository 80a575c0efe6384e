/*
 * Runs the race from invitation to prize by moving a saved state, which ChangeState stores and
 * announces. During a race a won level goes through CountWin, and a clock calls MoveBots each
 * second; both sort the saved ranking anew and can lead to EndRace. The player's arrival ends the
 * race, and so does that of the first three. TakeReward then gives the prize and leaves the
 * Finished state in the same save.
 */
#include "features/race/race_manager.h"

#include <algorithm>

#include "app/chest_type.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/nullable_json_parser.h"
#include "app/profile_save_data.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/rewards/reward_utils.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "events/framework/counted_levels.h"
#include "events/framework/event_analytics.h"
#include "events/framework/game_event_id.h"
#include "features/race/race_signals.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(RaceAttendantInfo)
RECORD(RaceBotInfo)
REMOTE_CLASS(RaceRemoteConfig)
SAVED_CLASS(RaceSaveData)
COMPONENT(RaceManager)

using Engine::DateTime;
using Engine::Dispatch;
using SDK::SaveManager;
using Config = RaceRemoteConfig;

namespace {

// Four bots get 10 to 13, clear of the player's 1, because FindBot tells them apart by id alone.
constexpr int FirstBotId = 10;
constexpr std::string_view EventType = "race";

DiffInfo Why(DiffReasonAction action) { return {DiffReason::race, action}; }
DateTime Now() { return TimeManager::GetUtcTime(); }
// Compares days of the local calendar, although the times are saved in UTC.
bool IsToday(DateTime when) { return when.ToLocal().Date() == Now().ToLocal().Date(); }

RandomizedFactors ParseFactors(const std::string& json) {
  // Unreadable text gives factors of 0, so the bots stay at 0 points.
  return NullableJsonParser<RandomizedFactors>::Parse(json).value_or(RandomizedFactors());
}

}  // namespace

// What is kept

std::vector<RewardData> RaceRemoteConfig::RewardsList() {
  using Parser = NullableJsonParser<std::vector<RewardData>>;
  const auto remote = Parser::Parse(LevelRaceRewardsJson);
  // An empty list counts as unreadable. The shipped text is the last resort and has to stay
  // readable itself.
  return remote && !remote->empty() ? *remote : Parser::Parse(ShippedRewards).value();
}

void RaceSaveData::Save() { SaveManager::SaveClass<RaceSaveData>(); }

int RaceSaveData::PlayerIndex() {
  const auto player = std::find_if(sortedAttendantInfos.begin(), sortedAttendantInfos.end(),
                                   [](const RaceAttendantInfo& who) { return who.isPlayer; });
  return player == sortedAttendantInfos.end() ? -1 : static_cast<int>(player - sortedAttendantInfos.begin());
}

const RaceBotInfo* RaceSaveData::FindBot(int id) {
  const auto found = std::find_if(bots.begin(), bots.end(), [&](const RaceBotInfo& bot) { return bot.id == id; });
  return found == bots.end() ? nullptr : &*found;
}

void RaceSaveData::ReSortAttendantInfos() {
  std::vector<RaceAttendantInfo> all{attendant};
  // Only the RaceAttendantInfo part of a bot is copied; its face and frame are looked up later
  // through FindBot.
  all.insert(all.end(), bots.begin(), bots.end());
  // The player went in first and the sort is stable, which keeps them ahead on a full tie. `Min`
  // is the smallest time, so whoever hasn't arrived comes before those who have.
  std::stable_sort(all.begin(), all.end(), [](const RaceAttendantInfo& a, const RaceAttendantInfo& b) {
    return a.Score() != b.Score() ? a.Score() > b.Score() : a.finishTime < b.finishTime;
  });
  sortedAttendantInfos = std::move(all);
}

bool RaceSaveData::IsTopThreeFinished() {
  // The third is enough to look at, since the two ahead have at least as many points.
  return sortedAttendantInfos.size() >= 3 && sortedAttendantInfos[2].HasFinished();
}

Game::GameEventID RaceManager::GameEventID() const { return Game::GameEventID::SeatRace; }

// The start of the game

void RaceManager::OnCreate() {
  BaseEventManager::OnCreate();
  // The same payment as in ClaimRaceReward, but announced with RaceRewardGiven.
  Listen<RaceRewardClaimed>([this] {
    TakeReward([this](const RewardSignalMetas& given, const DiffInfo& why) {
      Dispatch<RaceRewardGiven>(rewardTitleLocStr, given, why);
    });
  });
  Listen<RaceAnimationStartPlaying>([this] { isRaceJustStarted = false; });
}

void RaceManager::OnRemoteConfigLoaded() {
  // A running race is played to its end; EndRace does the locking then.
  if (!Available() && !IsEventOnGoing()) Lock();
}

void RaceManager::Initialize() {
  BaseEventManager::Initialize();
  // It was only over on a clock that was ahead.
  const bool isDecided = Save::attendant.Score() >= Save::targetProgress || Save::IsTopThreeFinished();
  // A race decided by points stays finished even when there is time left.
  if (IsRaceFinished() && !isDecided && raceEnd.Left() > Engine::TimeSpan()) ChangeState(RaceState::OnGoing);
  if (IsEventOnGoing()) {
    GlobalSaveData::Race.SetAmount(Save::attendant.Score());
    WatchRace();
  } else if (IsRaceFinished()) {
    // An unclaimed finish is shown again at each start.
    Dispatch<ShowUpRaceFinish>(GetRank());
  }
}

void RaceManager::OnUnlocked() { ChangeState(RaceState::Requested); }

void RaceManager::ChangeState(RaceState to) {
  // Comes first, so that the id and the flag it sets go into the save below.
  if (to == RaceState::Requested) SendJoin();
  const RaceState before = std::exchange(Save::state, to);
  Save::Save();
  // Setting the same state again saves but tells nobody.
  if (before != to) Dispatch<RaceStateChanged>(before, to);
}

// The invitation

void RaceManager::SendJoin() {
  // The flag lasts until the finished race is put away, so an offer that is refused and repeated
  // keeps its event id.
  if (Save::IsJoinSent || !Available()) return;
  Save::CurrentEventId = Now().UnixSeconds();
  Save::IsJoinSent = true;
  EventAnalytics{EventType, {}}.SendJoin(Save::CurrentEventId);
}

void RaceManager::OfferAfterLevel() {
  // With a wait of 20, a refusal after 50 levels brings the next offer at 70.
  const std::int64_t playedSince =
      GlobalSaveData::TotalPlayedStoryBasedLevelCount - Save::firstRequestedLevelBeforeJoin;
  const bool isAskedAgain =
      Save::state == RaceState::Rejected && playedSince >= Config::AutoPopLevelRaceJoinLevelCount;
  // Before the first race the start is `Min`, which is never today, so that offer needs no
  // waiting.
  const bool isNextDay = (Save::state == RaceState::RewardClaimed || Save::state == RaceState::NotStarted) &&
                         !IsToday(Save::raceStartDate);
  if (isAskedAgain || isNextDay) ChangeState(RaceState::Requested);
}

void RaceManager::RejectRaceOffer() {
  // Once a race has begun, a late refusal must not overwrite its state.
  if (IsEventOnGoingOrWaitingUserToFinish()) return;
  Save::firstRequestedLevelBeforeJoin = GlobalSaveData::TotalPlayedStoryBasedLevelCount;
  ChangeState(RaceState::Rejected);
}

bool RaceManager::CanStartRaceWithGold() { return GlobalSaveData::Gold.Amount() >= Config::LevelRaceEntryCost; }

bool RaceManager::TryStartRaceWithGold() {
  // StartRace makes the same check, but here it has to come before the payment, or the gold would
  // be gone without a race.
  if (Locked() || IsEventOnGoingOrWaitingUserToFinish()) return false;
  bool isPaid = false;
  SaveManager::SaveTogether([&] {
    isPaid = Pay(ConsumableItemType::Gold, Config::LevelRaceEntryCost, Why(DiffReasonAction::race_join));
    if (isPaid) StartRace();
  });
  return isPaid;
}

void RaceManager::StartRace() {
  if (Locked() || IsEventOnGoingOrWaitingUserToFinish()) return;
  SaveManager::SaveTogether([&] {
    SendJoin();  // who joined without being asked
    Save::targetProgress = Config::LevelRaceTargetProgress;
    Save::raceDurationInSeconds = static_cast<float>(Config::LevelRaceDurationInSeconds);
    Save::raceStartDate = Now();
    Save::raceEndDate = Save::raceStartDate.AddSeconds(Config::LevelRaceDurationInSeconds);
    // Needs the target set above, as the bots' last points are percents of it.
    Save::bots =
        RaceBotManager::CreateBots(FirstBotId, ParseFactors(Config::LevelRaceBotInitialPointsJson),
                                   ParseFactors(Config::LevelRaceBotTargetPointsJson), Save::targetProgress);
    Save::attendant = {};
    Save::attendant.playerName = ProfileSaveData::ShownName();
    GlobalSaveData::Race.SetAmount(0);
    Save::ReSortAttendantInfos();
    Save::firstRequestedLevelBeforeJoin = GlobalSaveData::TotalPlayedStoryBasedLevelCount;
    // Read after the sorting. When all start at 0 points the player stands first, at index 0.
    Save::_lastSeenPlayerAttendantIndex = Save::PlayerIndex();
    isRaceJustStarted = true;
    // Comes last, so that whoever hears of the new state finds the race filled in.
    ChangeState(RaceState::OnGoing);
  });
  EventAnalytics{EventType, "join", EventJoinType::click}.Send(Save::CurrentEventId, {});
  // Has to follow the change to OnGoing, or the clock would stop at its first check.
  WatchRace();
  Dispatch<RaceStarted>();
}

// The race

void RaceManager::OnGameplayFinishedCompletely(const LevelResultDataContainer& result) {
  if (Locked() || !Available() || !CountedLevels::StoryLeagueAndSeries.Contain(result.gameBaseType)) return;
  // Lost levels can bring an offer too; only a win moves the race.
  OfferAfterLevel();
  if (IsEventOnGoing() && result.isSuccess && CountedLevels::StoryLeagueAndSeries.Contain(result)) CountWin();
}

void RaceManager::CountWin() {
  SaveManager::SaveTogether([&] {
    RaceAttendantInfo& player = Save::attendant;
    player.point += 1;
    // Equality picks out the one win that reaches the target, so the arrival time isn't
    // overwritten.
    if (player.Score() == Save::targetProgress) player.finishTime = Now();
    GlobalSaveData::Race.Add(1, Why(DiffReasonAction::race_progress_earned));
    // IsTopThreeFinished below reads this ranking, so it has to be fresh.
    Save::ReSortAttendantInfos();
    Save::Save();
    if (player.Score() >= Save::targetProgress || Save::IsTopThreeFinished()) EndRace();
  });
}

void RaceManager::WatchRace() {
  raceEnd.Watch(Engine::TimeSpan::Seconds(Save::raceDurationInSeconds));
  // Without this, the clock of an earlier call could run beside the new one.
  raceClock.Stop();
  raceClock = StartTask(RunRaceClock());
}

void RaceManager::CorrectStart() {
  // The end is what counts: with an end at 14:00 and 7200 seconds the start becomes 12:00, and the
  // bots' progress follows.
  Save::raceStartDate = Save::raceEndDate.AddSeconds(-Save::raceDurationInSeconds);
  SaveManager::SaveField(&Save::raceStartDate);
}

Engine::Task<> RaceManager::RunRaceClock() {
  while (IsEventOnGoing()) {
    MoveBots();
    if (Save::IsTopThreeFinished()) EndRace();
    co_await Engine::UnscaledSeconds(1);
  }
}

void RaceManager::MoveBots() {
  // A copy to compare with, so that saving and announcing happen when the ranking changed and not
  // every second.
  const std::vector<RaceAttendantInfo> before = Save::sortedAttendantInfos;
  RaceBotManager(*raceBotEaseSettings).UpdateBotScores(Now());
  Save::ReSortAttendantInfos();
  if (Save::sortedAttendantInfos == before) return;
  Save::Save();
  Dispatch<RaceBotScoresUpdated>();
}

// The end

void RaceManager::EndRace() {
  // Time, the bots and a win can all end the race; a later call finds it over and does nothing.
  if (!IsEventOnGoing()) return;
  raceEnd.Stop();
  // Brings the bots up to this moment before the rank is taken.
  MoveBots();
  const int rank = GetRank();
  SaveManager::SaveTogether([&] {
    Dispatch<RaceFinishedWithRank>(rank);
    ChangeState(RaceState::Finished);
    if (!Available()) Lock();
  });
  Dispatch<ShowUpRaceFinish>(rank);
  // Takes the id for the event and clears it in one step; the save below keeps it cleared.
  EventAnalytics{EventType, "finish", EventJoinType::click}.Send(std::exchange(Save::CurrentEventId, -1),
                                                                 {.mission = rank});
  Save::Save();
}

std::optional<RewardData> RaceManager::GetRewardByRank(int rank) {
  const std::vector<RewardData> rewards = Config::RewardsList();
  // The shorter of the two limits holds: with a last place of 3 but two rewards, places 1 and 2
  // win.
  const int last = std::min(Config::LevelRaceRewardMinimumRank, static_cast<int>(rewards.size()));
  if (rank < 1 || rank > last) return {};
  return InUse(rewards[static_cast<std::size_t>(rank) - 1]);
}

void RaceManager::TakeReward(const std::function<void(const RewardSignalMetas&, const DiffInfo&)>& show) {
  // Comes before the reward is dereferenced, since a place without a prize has none.
  if (!GetClaimable()) return;
  const DiffInfo why = Why(DiffReasonAction::race_claimed);
  RewardSignalMetas given;
  SaveManager::SaveTogether([&] {
    given = GiveRewards({*GetRewardByRank(GetRank())}, why, false);
    // In the same save as the gift, so that a restart can't find the race unclaimed with the prize
    // already given.
    FinishRaceWithoutReward();
  });
  if (!given.empty()) show(given, why);
}

void RaceManager::ClaimRaceReward() {
  TakeReward([this](const RewardSignalMetas& given, const DiffInfo& why) {
    Dispatch<RewardGiven>(rewardTitleLocStr, given, why);
  });
}

void RaceManager::FinishRaceWithoutReward() {
  // Harmless after TakeReward has put the race away, so a popup can call it whether or not there
  // was a prize.
  if (!IsRaceFinished()) return;
  Save::IsJoinSent = false;
  ChangeState(RaceState::RewardClaimed);
}

void RaceManager::ResetTournament() {
  if (!IsRaceFinished()) return;
  // Lets the next offer send a join with a new event id.
  Save::IsJoinSent = false;
  ChangeState(RaceState::NotStarted);
}

}  // namespace Game
