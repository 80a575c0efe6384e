/*
 * Runs the climb as a state machine whose state lives in WinStreakEventSaveData. StartEvent opens
 * a climb, finished levels lead to Climb or LoseStreak, and ClaimReward pays for the middle step
 * or the top. CheckForState moves the state as time passes; focus, midnight, timers and the start
 * of a climb lead to it. StartEvent, LoseStreak and ClaimReward send WinStreakEventDataUpdated
 * after their save block, so that listeners read the finished values.
 */
#include "features/win_streak/win_streak_event_manager.h"

#include <algorithm>
#include <cmath>

#include "app/app_log.h"
#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/profile_save_data.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "engine/core/application.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "engine/shell/debug_options.h"
#include "events/framework/event_analytics.h"
#include "events/framework/event_times.h"
#include "events/framework/game_event_id.h"
#include "features/win_streak/win_streak_signals.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/level_signals.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(WinStreakPlayerInfo)
REMOTE_CLASS(WinStreakEventRemoteConfigs)
SAVED_CLASS(WinStreakEventSaveData)
COMPONENT(WinStreakEventManager)

using Engine::DateTime;
using Engine::Dispatch;
using SDK::SaveManager;
using Config = WinStreakEventRemoteConfigs;
using State = WinStreakEventState;

namespace {

constexpr EventAnalytics Analytics{"win_streak_event", "win_streak", EventJoinType::free};
// Faces are made for 30 others however large TotalStartPlayerCount is; the crowd itself is only a
// number.
constexpr int FaceCount = 30, PhaseCount = 3;

DateTime Now() { return TimeManager::GetSystemTime(); }
double CooldownSeconds() { return Config::WinStreakJoinCooldownInMinsAfterLose * 60.0; }
double SecondsSinceFail() { return (Now() - WinStreakEventSaveData::lastFailDate).TotalSeconds(); }

// Rounds up, so that a share is never cut below its exact part: 2000 coins among 3 give (2000 + 2)
// / 3 = 667. At least one winner is assumed, which also keeps the division from hitting zero.
int Share(int pool) {
  const int winners = std::max(1, WinStreakEventSaveData::remainingTotalUserCount);
  return (pool + winners - 1) / winners;
}

}  // namespace

void WinStreakEventSaveData::Save() { SaveManager::SaveClass<WinStreakEventSaveData>(); }

Game::GameEventID WinStreakEventManager::GameEventID() const { return Game::GameEventID::WinStreak; }

void WinStreakEventManager::OnCreate() {
  BaseEventManager::OnCreate();
  Listen<CheckWinStreakFail>(&WinStreakEventManager::OnGivenUp);
  Listen<Common::UserBackToThePast>([this] {
    // The dates are put right first, because CheckIfUnlocked compares them with the clock.
    CorrectTimes();
    CheckIfUnlocked();
  });
  Listen<Engine::ApplicationFocus>([this](bool gained) {
    if (gained) CheckIfUnlocked();
  });
}

void WinStreakEventManager::OnRemoteConfigLoaded() {
  // A running climb is left alone when the event is switched off remotely; the player can still
  // finish it.
  if (!Available() && !IsEventOnGoing()) Lock();
}

void WinStreakEventManager::Initialize() {
  // Comes before the state check, which would otherwise judge by dates from a wrong clock.
  CorrectTimes();
  BaseEventManager::Initialize();
  if (!Locked()) CheckForState();
}

void WinStreakEventManager::OnMidnight(bool checkingBackup) {
  if (ShouldCheckEvent(checkingBackup)) CheckIfUnlocked();
}

void WinStreakEventManager::OnUnlocked() {
  // A climb may have gone on while the event was switched off.
  if (Save::state == State::Locked) ChangeState(State::AvailableForJoining);
  NextEventAutoPop();
  Save::Save();
}

// A climb

void WinStreakEventManager::StartEvent() {
  if (!IsEventJoinable()) return;
  CheckForState();  // the day of the earlier phases may be over
  SaveManager::SaveTogether([&] {
    // Only the first phase starts the day. Phases two and three run on what is left of it, so
    // endDate must not be touched for them.
    if (Save::CurrentPhase == 1) {
      Save::startDate = Now();
      Save::endDate = Save::startDate.AddDays(1);
    }
    Save::currentIndex = 0;
    Save::IsMidRewardReached = Save::IsMidRewardEarned = false;
    // Copied from the remote values, so that a config fetched during the climb doesn't move its
    // top.
    Save::TotalStageCount = OfPhase(Config::TotalStageCountPerPhase);
    Save::remainingTotalUserCount = Save::TotalStartPlayerCount = Config::TotalStartPlayerCount;
    // Nobody has fallen yet, so the count before and the count now are equal.
    previousStepRemainingUserCount = Save::remainingTotalUserCount;
    ++Save::eventJoinCount;
    // Catches up with the id that ChangeState already announced as lastJointEventId + 1 when a
    // first phase was offered.
    ++Save::lastJointEventId;
    PopulateRandomOtherPlayerInfos();
    ChangeState(State::OnGoing);
    Save::Save();
  });
  Dispatch<WinStreakEventDataUpdated>();
  AppLog::Info(
      "WinStreakEventManager: Sending WinStreakEventJoinEvent with id " + std::to_string(Save::lastJointEventId),
      "WinStreakEventManager");
  SendEvent(1, 0, Save::TotalStageCount, "start");
  // The state is OnGoing by now, so this starts the watch on endDate.
  CheckForState();
}

WinStreakPlayerInfo WinStreakEventManager::RandomFace(BotProfileType type, std::set<int>& known) {
  const int frame = AvatarManager::GetRandomFrameConfig(type).id;
  return {AvatarManager::GetNewAvatar(type, known), frame};
}

// The first few stand next to the player, and are worth a look.
void WinStreakEventManager::PopulateRandomOtherPlayerInfos() {
  Engine::Random& random = Engine::Random::Shared();
  const bool later = Save::CurrentPhase >= 2;
  // The -1 matches no index, so a first phase has no second special face.
  const int special = random.Range(0, 4), secondSpecial = later ? random.Range(0, 3) : -1;
  const int veryRare = random.Range(0, later ? 2 : 3);
  // Starts with the player's own avatar and is handed to each RandomFace call, so that no face
  // repeats the player's.
  std::set<int> known{ProfileSaveData::playerSpriteId};
  Save::otherPlayerInfos.clear();
  // The first five get the rarer kinds, the rest are Normal. Should the special and the very rare
  // index fall together, the special one wins, as it is tested first.
  for (int i = 0; i < FaceCount; ++i)
    Save::otherPlayerInfos.push_back(RandomFace(i > 4                                ? BotProfileType::Normal
                                                : i == special || i == secondSpecial ? BotProfileType::SpecialRare
                                                : i == veryRare                      ? BotProfileType::VeryRare
                                                                                     : BotProfileType::Rare,
                                                known));
}

void WinStreakEventManager::OnGameplayFinishedCompletely(const LevelResultDataContainer& result) {
  if (!IsEventOnGoing() || !Levels.Contain(result)) return;
  // The deadline is tested before the result: even a won level ends the climb once the day is
  // over.
  if (Save::endDate < Now())
    LoseStreak(Loss::Deadline);
  else if (result.isSuccess)
    Climb();
  else
    LoseStreak(Loss::Level);
}

void WinStreakEventManager::Climb() {
  SaveManager::SaveTogether([&] {
    ++Save::currentIndex;
    Eliminate(true);
    // currentIndex is at least 1 here, so a middle step of 0 never matches and means there is
    // none.
    if (Save::currentIndex == OfPhase(Config::MidStagePerPhase)) {
      Save::IsMidRewardReached = true;
    } else if (Save::currentIndex >= Save::TotalStageCount) {
      ChangeState(State::FinishSuccess);
      // Counts from the day the climb began, not from the day it was won: started on the 3rd and
      // won after midnight, the next first phase is already open on the 4th.
      if (Save::CurrentPhase == 1) Save::nextEventStartDateUTCTime = Save::startDate.Date().AddDays(1);
      Dispatch<WinStreakFinishSuccess>(Save::CurrentPhase);
      SendEvent(Save::currentIndex, Save::currentIndex, Save::currentIndex, "finished");
    }
    Save::Save();
  });
  Dispatch<ShowWinStreakEventPopup>(WinStreakEventPopupAnimationState::Progress);
}

// Draws the share of the others that stay, by level difficulty and phase, and rounds up. With 100
// standing and a share of 0.7, 99 others give 69.3, so 70 stay, and 71 with the player. While
// somebody else stands, a share above zero therefore leaves at least one of them.
void WinStreakEventManager::Eliminate(bool playerStays) {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  // Without a gameplay controller the level counts as a normal one.
  const auto difficulty = gameplay ? gameplay->GetStoryLevelDifficultyForWinStreak() : LevelDifficulty::Normal;
  const auto between = [](const std::vector<float>& least, const std::vector<float>& most) {
    return Engine::Random::Shared().Range(OfPhase(least), OfPhase(most));
  };
  const float share = difficulty == LevelDifficulty::VeryHard
                          ? between(Config::wsBotVHardWinMinPerPhase, Config::wsBotVHardWinMaxPerPhase)
                      : difficulty == LevelDifficulty::Hard
                          ? between(Config::wsBotHardWinMinPerPhase, Config::wsBotHardWinMaxPerPhase)
                          : between(Config::wsBotNormalWinMinPerPhase, Config::wsBotNormalWinMaxPerPhase);
  previousStepRemainingUserCount = Save::remainingTotalUserCount;
  // The player is among those standing until now, and is taken out before the share is applied.
  const int others = std::max(0, Save::remainingTotalUserCount - 1);
  Save::remainingTotalUserCount =
      static_cast<int>(std::ceil(share * static_cast<float>(others))) + (playerStays ? 1 : 0);
}

int WinStreakEventManager::PreviousStepRemainingUserCount() const {
  // The field isn't saved, so after a restart it is 0 and the present count stands in for it.
  return std::max(previousStepRemainingUserCount, Save::remainingTotalUserCount);
}

// Its end

void WinStreakEventManager::OnGameIsClosedOrCrashedOnGameplay() {
  if (IsEventOnGoing() && Levels.ContainLast()) LoseStreak(Loss::Closed);
}

// Every path either calls the completion or passes it on with the signal, so that whoever gave up
// the level can go on. Only a streak lost by giving up shows the fail screen; a climb whose day is
// over ends without it.
void WinStreakEventManager::OnGivenUp(const Engine::Completion<>& shown) {
  if (!IsEventOnGoing() || !Levels.ContainLast()) return shown();
  if (Save::endDate < Now()) {
    LoseStreak(Loss::Deadline);
    return shown();
  }
  LoseStreak(Loss::GivenUp);
  Dispatch<ShowWinStreakFailImmediately>(shown);
}

void WinStreakEventManager::LoseStreak(Loss how) {
  SaveManager::SaveTogether([&] {
    // No draw is made for a closed game; the count stays as it was.
    if (how != Loss::Closed) Eliminate(false);
    // Reported before the phase may be set back to 1 below, because SendEvent reads CurrentPhase.
    SendEvent(Save::currentIndex, Save::currentIndex, Save::TotalStageCount, "fail");
    ChangeState(State::FinishFail);
    BeginCooldown(how);
    if (how == Loss::Deadline) Save::CurrentPhase = 1;
    // Counts as today's invitation; NextEventAutoPop sets it back to 0.
    Save::AutoPopCount = 1;
    Save::Save();
  });
  Dispatch<WinStreakEventDataUpdated>();
  if (how == Loss::Level) Dispatch<ShowWinStreakEventPopup>(WinStreakEventPopupAnimationState::Lose);
}

// Decides whether the player has to wait. With a cooldown below a minute, or after the deadline,
// the event is joinable again at once and FinishFail is left within the same call.
void WinStreakEventManager::BeginCooldown(Loss how) {
  Save::lastFailDate = Now();
  if (CooldownSeconds() < 60 || how == Loss::Deadline) return ChangeState(State::AvailableForJoining);
  // For a game that was closed, the wait counts from the moment it was paused, so the time away is
  // part of it. The pause time is converted because the saved times are local.
  if (how == Loss::Closed && GlobalSaveData::GamePausedTime != DateTime::Min)
    Save::lastFailDate = GlobalSaveData::GamePausedTime.ToLocal();
  // With 30 minutes to wait and a pause 10 minutes ago: 1800 - 600 + 1 = 1201 seconds. The extra
  // second is needed because CheckForState asks for more than the cooldown, not for exactly that
  // much.
  CheckAfter(CooldownSeconds() - SecondsSinceFail() + 1);
}

int WinStreakEventManager::GoldEarnAmount() const {
  return Share(OfPhase(Config::WinStreakEventRewardCoinsPerPhase));
}
int WinStreakEventManager::MidGoldEarnAmount() const {
  return Share(OfPhase(Config::WinStreakEventMidRewardCoinsPerPhase));
}

void WinStreakEventManager::ClaimReward(bool preventAnimation) {
  // The middle reward goes first. If the top is reached with it still unpaid, this call pays the
  // middle and a second one pays the top.
  const bool isMid = IsMidRewardDue();
  if (!isMid && Save::state != State::FinishSuccess) return;
  SaveManager::SaveTogether([&] {
    // Worked out before CheckForState, which can raise CurrentPhase and with it the pool that is
    // shared.
    const int amount = isMid ? MidGoldEarnAmount() : GoldEarnAmount();
    if (isMid) {
      Save::IsMidRewardEarned = true;
    } else {
      ChangeState(State::RewardClaimed);
      SendEvent(Save::currentIndex, Save::remainingTotalUserCount, Save::TotalStageCount, "claimed");
    }
    GiveReward(RewardSignalMeta(ConsumableRewardData(ConsumableItemType::Gold, amount), preventAnimation),
               DiffInfo{DiffReason::win_streak_event, DiffReasonAction::win_streak_collect,
                        std::to_string(Save::lastJointEventId), Save::remainingTotalUserCount});
    CheckForState();
    Save::Save();
  });
  Dispatch<WinStreakEventDataUpdated>();
  Dispatch<Common::EnqueueRunRewards>();
}

// From state to state

void WinStreakEventManager::ChangeState(State to) {
  const State before = Save::state;
  // A reached top can only be left by claiming, so no timer or check can take the coins away
  // before they are paid.
  if (before == State::FinishSuccess && to != State::RewardClaimed)
    return AppLog::Error("WinStreak State cannot be changed to " + std::string(NameOf(to)) + " from FinishSuccess",
                         "ChangeCurrentWinStreakEventState");
  Save::state = to;
  if (before == State::OnGoing) climbEnd.Stop();
  // Only a first phase that becomes newly available is announced; later phases belong to the same
  // day, and a repeated change to the same state sends nothing.
  if (to == State::AvailableForJoining && before != to && Save::CurrentPhase == 1)
    Analytics.SendJoin(Save::lastJointEventId + 1);
  Dispatch<WinStreakEventStateChanged>(before, to);
}

void WinStreakEventManager::CheckIfUnlocked() {
  if (IsInitialized() && !Locked() && Available()) CheckForState();
}

// Looks at the saved state and the clock and does what is due. It may be called at any time and as
// often as wanted, since a state with nothing due stays as it is.
void WinStreakEventManager::CheckForState() {
  const DateTime now = Now();
  const bool isNextDay = now >= Save::nextEventStartDateUTCTime;
  const bool hasPhases = Config::WinStreakEventMultiPhaseActive;
  switch (Save::state) {
    case State::Locked:
    case State::FinishSuccess:
      return;
    case State::AvailableForJoining:
      // An offered second or third phase stands until endDate. After that, and once the next
      // midnight has passed, the offer falls back to phase 1.
      if (!isNextDay || (hasPhases && Save::CurrentPhase >= 2 && now <= Save::endDate)) return;
      Save::CurrentPhase = 1;
      NextEventAutoPop();
      return Save::Save();
    case State::OnGoing:
      return climbEnd.Watch();
    case State::FinishFail:
      if (SecondsSinceFail() > CooldownSeconds()) return Reopen();
      return CheckAfter(CooldownSeconds() - SecondsSinceFail() + 1);
    case State::RewardClaimed:
      // With phases on, a claimed phase 1 or 2 opens the next one at once. After phase 3, or with
      // phases off, the player waits for nextEventStartDateUTCTime.
      if (hasPhases && Save::CurrentPhase < PhaseCount)
        ++Save::CurrentPhase;
      else if (isNextDay)
        Save::CurrentPhase = 1;
      else
        return;
      return Reopen();
    case State::NotAvailable:
      Save::CurrentPhase = 1;
      return Reopen();
  }
}

void WinStreakEventManager::Reopen() {
  ChangeState(State::AvailableForJoining);
  Save::Save();
  Dispatch<WinStreakEventDataUpdated>();
}

void WinStreakEventManager::CheckAfter(double seconds) {
  // Goes back through CheckForState instead of reopening directly, so that a state changed in the
  // meantime is judged anew.
  Engine::CallLater(seconds, [this] { CheckForState(); }, {.unscaled = true, .owner = this});
}

void WinStreakEventManager::NextEventAutoPop() {
  // The coming midnight: at 15:00 on the 3rd this is 0:00 on the 4th.
  Save::nextEventStartDateUTCTime = Now().Date().AddDays(1);
  Save::AutoPopCount = 0;
}

// What was set on a clock that was ahead would otherwise last until that clock is right.
void WinStreakEventManager::CorrectTimes() {
  bool isChanged = TimeManager::LimitFromNow(Save::lastFailDate);
  DateTime& next = Save::nextEventStartDateUTCTime;
  // NextEventAutoPop never sets more than the coming midnight, so a later date comes from a clock
  // that was ahead. It becomes now, which makes the next check see a new day. DateTime::Max is
  // left as it is.
  if (next > EventTimes::NextMidnight() && next != DateTime::Max) {
    next = Now();
    isChanged = true;
  }
  if (isChanged) Save::Save();
}

void WinStreakEventManager::SendEvent(int mission, int claimed, int total, std::string_view status) {
  Analytics.Send(
      Save::lastJointEventId,
      {.mission = mission, .claimed = claimed, .total = total, .status = status, .joinCount = Save::CurrentPhase});
}

bool WinStreakEventManager::Earns(CollectionElementUnlockType type) const {
  using T = CollectionElementUnlockType;
  // The later phases can't be reached while multi-phase play is off, so they aren't named as a
  // source then.
  return Config::WinStreakEventMultiPhaseActive &&
         (type == T::WinStreakPhaseTwoFinish || type == T::WinStreakPhaseThreeFinish);
}

namespace {

const Engine::DebugValue phase("Win Streak", "WinStreakPhase", WinStreakEventSaveData::CurrentPhase,
                               {.min = 1, .max = PhaseCount});
const Engine::DebugValue step("Win Streak", "WinStreakStep", WinStreakEventSaveData::currentIndex, {.min = 0});

}  // namespace

}  // namespace Game
