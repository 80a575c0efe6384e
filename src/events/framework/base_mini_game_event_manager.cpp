/*
 * Runs the cycles of an event with tickets and stages as a small state machine: not started,
 * ongoing, waiting for the last chance, last chance. DecideCurrentEventStatus compares the
 * calendar's slot with the saved end date and makes the moves, through StartEvent,
 * CheckLastChanceOrTerminate and TerminateCurrentEventData. It reads the cached
 * `isEventActiveInQueue`, so RefreshQueueState has to have run before it. Won levels bring tickets
 * while a cycle runs, and won stages bring rewards and move the stage index on. Time is checked at
 * the start, at the daily reset and when the window gets its focus back, but a stage being played
 * isn't interrupted by these checks.
 */
#include "events/framework/base_mini_game_event_manager.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/diff_reason.h"
#include "app/game_event_types.h"
#include "app/global_save_data.h"
#include "app/level_result.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "content/content_signals.h"
#include "economy/conversion_reward_remote_config.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/core/application.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/graphics/window.h"
#include "engine/net/network.h"
#include "events/framework/event_queue_manager.h"
#include "events/framework/mini_game_event_signals.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/ui_signals.h"

namespace Game {

using Engine::DateTime;
using Engine::Dispatch;
using Engine::TimeSpan;
using SDK::SaveManager;
using Status = MiniGameEventStatus;

namespace {

/// At 07:59:59 of its last day a cycle counts as over.
bool IsDue(DateTime end) { return TimeManager::GetUtcTime().AddSeconds(1) >= end; }

}  // namespace

// What it says of itself

std::string BaseMiniGameEventManager::EventLocalizedName() const {
  return Engine::Localise(eventNameLocalizedString);
}

int BaseMiniGameEventManager::GetUnlockLevel() const {
  return UnlockConditions().AmountOf(UnlockConditionType::StoryLevel);
}

bool BaseMiniGameEventManager::IsEventOnGoingOrWaitingUserToFinish() const {
  // The two last chance states count as well, so the rest of the group keeps waiting through them.
  // A completed cycle lets the group go even before its status is back at NotStarted.
  return CurrentStatus() != Status::NotStarted && !IsCurrentEventCompleted();
}

bool BaseMiniGameEventManager::IsCurrentCycleTimedOut() const {
  // Exact to the end, unlike IsDue, which is true a second sooner. With an end at 08:00:00, a
  // cycle terminated at 07:59:59 is due but not timed out, and so keeps its end date.
  return TimeManager::GetUtcTime() >= CurrentEventEndDateUTC();
}

bool BaseMiniGameEventManager::IsInFinalPlay() const {
  // Either the last chance is being played, or the time ran out while the cycle was still ongoing,
  // as happens to somebody in the middle of a stage.
  return CurrentStatus() == Status::LastChance || (IsEventOnGoing() && IsCurrentCycleTimedOut());
}

int BaseMiniGameEventManager::GetTicketCount() const {
  const ConsumableItem* tickets = GetConsumableItem(TicketType());
  return tickets ? static_cast<int>(tickets->Amount()) : 0;
}

bool BaseMiniGameEventManager::CanEarnTickets() const {
  return !Locked() && Available() && IsEventOnGoing() && !IsCurrentEventCompleted();
}

IMiniGameGameplay* BaseMiniGameEventManager::Gameplay() const { return Self().GetInChildren<IMiniGameGameplay>(); }

bool BaseMiniGameEventManager::IsGameplayActive() const { return Gameplay() && Gameplay()->IsGameplayActive(); }

// Its start

void BaseMiniGameEventManager::SetConfigInitializations() {
  allowedDays = EventUtils::SplitAllowedDays(Settings().ActiveDays);
}

void BaseMiniGameEventManager::Initialize() {
  BaseEventManager::Initialize();
  Listen<ConsumableEarnedGiven>([this](const RewardSignalMeta& meta, const DiffInfo&) {
    if (meta.rewardData.Is(TicketType())) DispatchTicketCountUpdated();
  });
  Listen<GetReadyBeforeReturnToMenu>(&BaseMiniGameEventManager::OnGetReadyBeforeReturnToMenu);
  Listen<Engine::NetworkReachabilityChanged>(
      [this](Engine::NetworkReachability before, Engine::NetworkReachability now) {
        using Engine::NetworkReachability;
        // Only the step from no network to some network tries again; a change between two kinds of
        // network doesn't.
        if (before == NetworkReachability::NotReachable && now != NetworkReachability::NotReachable)
          TryDownloadContent();
      });
  Listen<Engine::ApplicationFocus>([this](bool gained) {
    // Makes up for a reset that passed while the window had no focus, when
    // OnNeedToCheckCanTerminateEventOnResetTime leaves the cycle alone. Here the queue is told of
    // the end, since none of its own hooks is at work.
    if (gained && Available() && !Locked() && !IsGameplayActive()) EndCycleInTime(true);
  });
  // TryDownloadContent does nothing without a handler. Should OnUnlocked run before this line, its
  // attempt is lost, and the call below makes up for it.
  addressableHandler = CreateAddressableHandler();
  TryDownloadContent();
}

void BaseMiniGameEventManager::TryDownloadContent() {
  if (addressableHandler && IsContentNeeded()) addressableHandler->TryDownloadContent(false);
}

bool BaseMiniGameEventManager::IsContentNeeded() const { return CurrentStatus() != Status::NotStarted; }

void BaseMiniGameEventManager::OnUnlocked() {
  // First, because it may start a cycle: before that IsContentNeeded is false and nothing would be
  // fetched.
  BootSystem();
  TryDownloadContent();
}

void BaseMiniGameEventManager::OnAllEventManagersInitialized(bool checkingBackup) {
  if (ShouldCheckEvent(checkingBackup) && Available() && !Locked()) BootSystem();
}

void BaseMiniGameEventManager::BootSystem() {
  // Who has won the last stage in the final play hasn't finished early either.
  if (IsEventOnGoing() && !IsCurrentCycleTimedOut() && !IsEventFinishedEarlyThisCycle()) FitStageToList();
  // While the clock is behind, the calendar isn't asked and the saved status stands; it is
  // announced below all the same. FitStageToList comes before this because RefreshQueueState may
  // clear the mark for finishing early, which the condition above still needs.
  if (!IsClockBehind()) {
    RefreshQueueState();
    DecideCurrentEventStatus();
  }
  if (!interstitialController)
    interstitialController = std::make_unique<MiniGameEventInterstitialController>(Settings().InterstitialCooldown);
  DispatchStateDecided();
}

// Whoever is beyond the end of a list that became shorter has its last stage to win, until the list is long again.
void BaseMiniGameEventManager::FitStageToList() {
  if (CurrentStageIndex() >= StageCount() && !IsCurrentEventCompleted()) return;  // all are won, but chests wait
  // Remembers the furthest stage, so that a shorter list costs nothing for good. Say a completed
  // cycle stands at index 7 and the list shrinks to 5: reached becomes 7 and the stage min(7, 4) =
  // 4. Once the list has 10 stages again, reached is still 7, and the stage goes back to min(7, 9)
  // = 7.
  ReachedStageIndex() = std::max(ReachedStageIndex(), CurrentStageIndex());
  const int stage = std::min(ReachedStageIndex(), StageCount() - 1);
  if (stage == CurrentStageIndex()) return;
  SetCurrentStageIndex(stage);
  // What was saved within a stage belongs to the one just left. When the index doesn't change, the
  // return above keeps that progress.
  ResetCurrentStageData();
  SaveEventData();
}

void BaseMiniGameEventManager::DispatchStateDecided() const { Dispatch<MiniGameStateDecided>(MiniGameType()); }

// The calendar

// The clock is wrong now, or it was wrong when the cycle began: nobody can tell. So all stays as it is for some
// days, and then the calendar decides.
bool BaseMiniGameEventManager::IsClockBehind() {
  constexpr TimeSpan Longest = TimeSpan::Days(2);
  const DateTime now = TimeManager::GetUtcTime();
  if (CurrentStatus() == Status::NotStarted || now >= CurrentEventStartDateUTC()) {
    // Max stands for no wait. Once the clock is plausible the wait is forgotten, so the next time
    // it is behind gets its full two days.
    WaitsForClockUntilUTC() = DateTime::Max;
    return false;
  }
  // The first call turns Max into a date at most two days away, and saving it lets the wait go on
  // over a restart. If the cycle began on day 20 and the clock says day 8, all stays as it is
  // until day 10; then this returns false and the calendar decides.
  if (TimeManager::LimitFromNow(WaitsForClockUntilUTC(), Longest)) SaveEventData();
  return now < WaitsForClockUntilUTC();
}

void BaseMiniGameEventManager::RefreshQueueState() {
  // A new slot is due: that the player was done early concerned the last one.
  const DaySuitability today = EventUtils::CheckForDaySuitabilityFromGroups(GameEventID(), allowedDays);
  if (!today || today.finish != CurrentEventEndDateUTC()) SetEventFinishedEarlyThisCycle(false);
  isEventActiveInQueue = IsEventActiveInQueue();
}

void BaseMiniGameEventManager::DecideCurrentEventStatus() {
  const DaySuitability today = EventUtils::CheckForDaySuitabilityFromGroups(GameEventID(), allowedDays);
  const bool mayStart = today && isEventActiveInQueue;
  // A slot is known by its end alone. An end date of Min therefore belongs to no slot, which is
  // how other methods here make a slot startable again.
  const bool isSameSlot = today && today.finish == CurrentEventEndDateUTC();
  const auto startAnew = [&] {
    // The old cycle ends first: its tickets are wiped before StartEvent may give new ones, and its
    // last step is reported with its own stage and start date.
    if (CurrentStatus() != Status::NotStarted) TerminateCurrentEventData(true);
    StartEvent(EventQueueUtilsHelper::CalculateEventStartDate(GameEventID(), allowedDays),
               today.finish.value_or(DateTime::Min));
  };
  switch (CurrentStatus()) {
    case Status::NotStarted:
      // A cycle that was terminated before its end keeps its end date, so it doesn't begin twice
      // in one slot. If it ends on day 8 and is over for the player on day 5, the slot of day 8 is
      // still the same one on day 6.
      if (mayStart && !isSameSlot) startAnew();
      break;
    case Status::OnGoing:
      // A running cycle keeps its slot even if the queue now says no; the queue's answer matters
      // only for a new start.
      if (isSameSlot) break;
      // A new slot of its own goes before the last chance of the old one, which is skipped.
      if (mayStart)
        startAnew();
      else
        CheckLastChanceOrTerminate(true);
      break;
    case Status::LastChance:
      // Ends in any case. The status is NotStarted afterwards, so `startAnew` doesn't terminate a
      // second time.
      TerminateCurrentEventData(true);
      if (mayStart) startAnew();
      break;
    case Status::WaitingForLastChance:
      // Before the comparison with the end date below, which has to see the shortened date.
      LimitLastChance();
      if (isSameSlot)  // it was only over on a clock that was ahead
        SetCurrentStatus(Status::OnGoing);
      else if (mayStart)
        startAnew();
      else if (TimeManager::GetUtcTime() >= LastChanceEndDateUTC())
        TerminateCurrentEventData(true);
      break;
  }
}

void BaseMiniGameEventManager::OnMidnight(bool checkingBackup) {
  // Only the queue's answer and the mark for finishing early are renewed here. A cycle that may
  // now start does so after the next finished level, in OnGameplayFinishedCompletely, or at the
  // next BootSystem.
  if (ShouldCheckEvent(checkingBackup) && Available() && !Locked() && !IsClockBehind()) RefreshQueueState();
}

void BaseMiniGameEventManager::OnLiveOpsReset(bool checkingBackup) { OnMidnight(checkingBackup); }

void BaseMiniGameEventManager::TryToStartEventAfterAnotherEventFinished(bool checkingBackup) {
  if (ShouldCheckEvent(checkingBackup) && Available() && !Locked()) isEventActiveInQueue = IsEventActiveInQueue();
}

void BaseMiniGameEventManager::ResetOnChangeInEventQueue() {
  // With Min as its end, a running cycle matches no slot of the new calendar, and a last chance is
  // over at once. The next DecideCurrentEventStatus then replaces or ends them.
  SetCurrentEventDates(CurrentEventStartDateUTC(), DateTime::Min);
  SetLastChanceEndDate(DateTime::Min);
}

// A cycle

void BaseMiniGameEventManager::StartEvent(DateTime cycleStartDate, DateTime cycleEndDate) {
  SaveManager::SaveTogether([&] {
    // Until the tutorial is done, each new cycle shows the join popup anew and gives the initial
    // tickets. Later cycles begin without a gift.
    if (!IsTutorialCompleted()) {
      SetJoinPopupShown(false);
      AwardInitialTickets();
    }
    SetCurrentStatus(Status::OnGoing);
    SetCurrentEventDates(cycleStartDate, cycleEndDate);
    SetCurrentStageIndex(0);
    ReachedStageIndex() = 0;
    SetEnteredGameplayThisCycle(false);
    SentFirstStageStartedEvent() = false;
    SetEventFinishedEarlyThisCycle(false);
    SaveEventData();
  });
  TallybirdEventHelper::SendGameEventJoinEvent(cycleStartDate.Ticks(), EventJoinType::auto_,
                                               NameOf(Identity().AnalyticsEventType));
  DispatchStateDecided();
}

void BaseMiniGameEventManager::CheckLastChanceOrTerminate(bool needToInformManagerEventFinished) {
  const auto* queue = AppManager::GetManager<EventQueueManager>();
  // Groups repeat after their period; 7 days stand in where there is no queue. A cycle that ended
  // on day 10 with a period of 7 gets no last chance from day 17 on, however much was left to win.
  const int period = queue ? queue->GetPeriodOfTheGroup(GameEventID()) : 7;
  const bool isLongOver = TimeManager::GetUtcTime() >= CurrentEventEndDateUTC().AddDays(period);
  if (isLongOver || !IsWorthLastChance())
    TerminateCurrentEventData(needToInformManagerEventFinished);
  else
    StartWaitingLastChance();
}

bool BaseMiniGameEventManager::IsWorthLastChance() const {
  return !IsCurrentEventCompleted() && CheckCanStartLastChance();
}

void BaseMiniGameEventManager::StartWaitingLastChance() {
  const int days = Settings().LastChanceDays;
  // Counted from the end of the cycle, not from today. With 2 days and an end on day 10 the last
  // chance lasts until day 12; somebody who comes back on day 13 gets until day 15 by the line
  // below.
  DateTime end = CurrentEventEndDateUTC().AddDays(days);
  // Who comes back when it would be over has as long from now on.
  if (IsDue(end)) end = TimeManager::GetUtcTime().AddDays(days);
  SetCurrentStatus(Status::WaitingForLastChance);
  SetLastChanceEndDate(end);
  LimitLastChance();
  SaveEventData();
  DispatchStateDecided();
}

/// A clock that was ahead would let all other events of the group wait for this one.
void BaseMiniGameEventManager::LimitLastChance() {
  DateTime end = LastChanceEndDateUTC();
  // No last chance may end later than its full length from now. If it was set to day 33 on a wrong
  // clock and today is day 12, then with 2 days it is brought down to day 14. Otherwise nothing
  // changes and nothing is saved.
  if (!TimeManager::LimitFromNow(end, TimeSpan::Days(Settings().LastChanceDays))) return;
  SetLastChanceEndDate(end);
  SaveEventData();
}

void BaseMiniGameEventManager::StartLastChance() {
  // Saved before play begins. If the game is closed during the last chance,
  // OnNeedToCheckCanTerminateWhenAppOpen finds this status and gives the chance back.
  SetCurrentStatus(Status::LastChance);
  SaveEventData();
}

void BaseMiniGameEventManager::TerminateCurrentEventData(bool needToInformManagerEventFinished) {
  const Status before = CurrentStatus();
  // Worked out before the stage and status are reset below. Only somebody who has seen the event
  // and hasn't completed it hears about lost tickets, and not when they are leaving by their own
  // choice.
  const bool knowsTickets = (IsJoinPopupShown() || EnteredGameplayThisCycle()) && !IsCurrentEventCompleted();
  if (GetTicketCount() > 0 && knowsTickets && !isPlayerLeaving) TellOfExpiredTickets();
  // Before the reset too: the report carries the stage that was reached, and after it the index is
  // 0.
  if (before != Status::NotStarted)
    SendStepEvent(IsCurrentEventCompleted() ? MiniGameEventStep::Finished : MiniGameEventStep::Failed);
  SaveManager::SaveTogether([&] {
    // When the clock was only ahead, its days come again.
    if (IsCurrentCycleTimedOut()) SetCurrentEventDates(CurrentEventStartDateUTC(), DateTime::Min);
    SetCurrentStatus(Status::NotStarted);
    SetCurrentStageIndex(0);
    ResetCurrentStageData();
    SaveEventData();
    WipeTickets();
  });
  // Called without a cycle, as ClearAllSave may do, this still resets the saved data and takes the
  // tickets, but tells nobody of an end.
  if (before == Status::NotStarted) return;
  DispatchStateDecided();
  if (auto* gameplay = Gameplay()) gameplay->Dispose();
  // Last, because others may start in answer to it and have to find this event fully over.
  if (needToInformManagerEventFinished) FireEventFinishedCompletely();
}

/// On the menu, once nothing else is shown there.
void BaseMiniGameEventManager::TellOfExpiredTickets() {
  Dispatch<UI::EnqueueMenuProcess>(
      std::make_shared<UI::MenuProcessData>(
          EventName() + "_tickets", UI::MenuProcessPriority::UnblockedPopups,
          [name = EventLocalizedName()](const Engine::Completion<>&) {
            // The name is taken when the notice is queued, as the popup may come much later.
            Dispatch<Common::RequestInfoDialog>(Engine::Localise("TicketsLeft/Expired", {{"EVENT_NAME", name}}));
          }),
      true);
}

void BaseMiniGameEventManager::QuitGameplayAndTerminateEvent() {
  // The level is halted while its cycle still exists; terminating then disposes of the gameplay.
  if (auto* gameplay = Gameplay()) gameplay->HaltLevel();
  isPlayerLeaving = true;
  TerminateCurrentEventData(true);
  isPlayerLeaving = false;
  // If the cycle was left before its end, the kept end date prevents a restart in the same slot.
  // If another slot has come meanwhile, its cycle begins right away.
  DecideCurrentEventStatus();
}

void BaseMiniGameEventManager::OnNeedToCheckCanTerminateWhenAppOpen() {
  if (!Available() || Locked()) return;
  // Who leaves the last chance is asked first. Whoever is here was never asked: the game was closed over it.
  if (CurrentStatus() == Status::LastChance) {
    if (!IsWorthLastChance()) return TerminateCurrentEventData(false);
    // Back to waiting, so that it can be offered again. If its days are over as well,
    // EndLastChanceInTime below ends it at once.
    SetCurrentStatus(Status::WaitingForLastChance);
    SaveEventData();
  }
  EndLastChanceInTime();
  // Only a cycle with no claim to a last chance ends here. Any other stays ongoing until
  // BootSystem, where DecideCurrentEventStatus chooses between a new slot and the last chance.
  if (IsEventOnGoing() && IsDue(CurrentEventEndDateUTC()) && !IsWorthLastChance()) TerminateCurrentEventData(false);
}

void BaseMiniGameEventManager::OnNeedToCheckCanTerminateEventOnResetTime() {
  // Somebody who is playing may finish; IsInFinalPlay is true for them from the end of the cycle
  // on.
  if (!Available() || Locked() || IsGameplayActive()) return;
  EndLastChanceInTime();
  // In a window that nobody looks at, the last chance would pass unseen: it begins when the player is back.
  if (Engine::Window::HasFocus()) EndCycleInTime(false);
}

void BaseMiniGameEventManager::EndCycleInTime(bool needToInformManagerEventFinished) {
  if (IsEventOnGoing() && IsDue(CurrentEventEndDateUTC()))
    CheckLastChanceOrTerminate(needToInformManagerEventFinished);
}

void BaseMiniGameEventManager::EndLastChanceInTime() {
  if (CurrentStatus() == Status::WaitingForLastChance && IsDue(LastChanceEndDateUTC()))
    TerminateCurrentEventData(false);
}

void BaseMiniGameEventManager::CheckEventFinishedEarly() {
  // A last stage won after the end, in the final play, isn't early: there is no rest of the slot
  // to hand on.
  if (CurrentEventEndDateUTC() > TimeManager::GetUtcTime()) SetEventFinishedEarlyThisCycle(true);
}

void BaseMiniGameEventManager::StartCycleNow(double seconds) {
  if (CurrentStatus() != Status::NotStarted) TerminateCurrentEventData(false);
  const DateTime now = TimeManager::GetUtcTime();
  // Such an end normally matches no slot of the calendar, so the next DecideCurrentEventStatus
  // treats the cycle as one whose slot has passed.
  StartEvent(now, now.AddSeconds(seconds));
}

// For the debug panel

void BaseMiniGameEventManager::ApplyLastChanceConditions() {
  BaseEventManager::ApplyLastChanceConditions();
  if (!IsEventOnGoing()) return AppLog::Warning(EventName() + " isn't running", "ApplyLastChanceConditions");
  SetTutorialCompleted(true);
  // The fourth stage, or the last one of a shorter list: with 3 stages, min(3, 2) gives index 2.
  SetCurrentStageIndex(std::min(3, StageCount() - 1));
  ResetCurrentStageData();
  SaveEventData();
  GiveReward(RewardSignalMeta(ConsumableRewardData(TicketType(), 50), true), {});
}

void BaseMiniGameEventManager::FinishCurrentEvent() {
  BaseEventManager::FinishCurrentEvent();
  if (!IsEventOnGoing()) return AppLog::Warning(EventName() + " isn't running", "FinishCurrentEvent");
  if (auto* gameplay = Gameplay()) gameplay->HaltLevel();
  SetTutorialCompleted(true);
  // Jumps to the last stage and wins it the usual way, so its rewards, the final chest and the
  // mark for finishing early come as in real play.
  SetCurrentStageIndex(StageCount() - 1);
  OnStageCompleted();
  QuitGameplayAndTerminateEvent();
}

void BaseMiniGameEventManager::ClearAllSave() {
  BaseEventManager::ClearAllSave();
  TerminateCurrentEventData(false);
  SetTutorialCompleted(false);
  // Without an end date today's slot counts as new, so BootSystem may start it again at once, with
  // initial tickets, as the tutorial is open again.
  SetCurrentEventDates(DateTime::Min, DateTime::Min);
  SaveEventData();
  BootSystem();
}

// Tickets

void BaseMiniGameEventManager::AwardInitialTickets() {
  GiveReward(RewardSignalMeta(ConsumableRewardData(TicketType(), Settings().InitialTicketCount)),
             {Identity().EventDiffReason, Identity().EventStartAction});
}

void BaseMiniGameEventManager::WipeTickets() {
  const int left = GetTicketCount();
  // A failed payment is only logged; the end of the cycle goes on.
  if (left > 0 && !Pay(TicketType(), left, {Identity().EventDiffReason, Identity().EventTimeEndAction}))
    AppLog::Error("Tickets of " + EventName() + " could not be taken", "WipeTickets");
}

int BaseMiniGameEventManager::TicketsFor(LevelDifficulty difficulty) const {
  const MiniGameSettings settings = Settings();
  switch (difficulty) {
    case LevelDifficulty::Hard:
      return settings.HardTicketMultiplier;
    case LevelDifficulty::VeryHard:
      return settings.VeryHardTicketMultiplier;
    default:
      return settings.NormalTicketMultiplier;
  }
}

void BaseMiniGameEventManager::EarnTickets(int amount, DiffReasonAction action) {
  // The booster multiplies whatever the level was worth: 3 tickets with a booster of 2 make 6. The
  // reported stage counts from 1.
  GiveReward(RewardSignalMeta(ConsumableRewardData(
                 TicketType(), amount * MultiplierBoosterManager::GetCurrentMultiplierBoosterAmount())),
             {DiffReason::level_end, action, {}, CurrentStageIndex() + 1});
}

void BaseMiniGameEventManager::OnGameplayFinishedCompletely(const LevelResultDataContainer& result) {
  if (!Available()) return;
  // A finished level is a moment at which a cycle that became possible since the last check can
  // begin. The level itself earns nothing for it, because of the return.
  if (CurrentStatus() == Status::NotStarted && isEventActiveInQueue) return DecideCurrentEventStatus();
  // For lost levels too: the way back to the menu then leads into the last chance.
  if (CurrentStatus() == Status::WaitingForLastChance) shouldRequestGameplayAsReturnToMenu = true;
  if (!result.isSuccess || !CanEarnTickets()) return;
  if (result.gameBaseType == GameBaseType::StoryBased)
    EarnTickets(TicketsFor(result.levelDifficulty), DiffReasonAction::story_level_completed);
  if (result.gameBaseType == GameBaseType::SeatLeague)
    EarnTickets(TicketsFor(result.levelDifficulty), DiffReasonAction::seat_league_level_completed);
  // One ticket whatever the difficulty, and none for a level that is played again.
  if (result.gameBaseType == GameBaseType::SeriesBased && !result.wasAlreadyCompleted)
    EarnTickets(1, DiffReasonAction::series_level_completed);
}

void BaseMiniGameEventManager::DispatchTicketCountUpdated() {
  Dispatch<MiniGameTicketCountUpdated>(MiniGameType(), GetTicketCount());
}

void BaseMiniGameEventManager::CheckEventTicketLeftOver() {
  const int tickets = GetTicketCount();
  const MiniGameSettings settings = Settings();
  if (!settings.IsTicketLeftOverCheckActive || tickets <= 0) return;
  // The tickets themselves aren't taken here but by WipeTickets when the cycle is terminated.
  // Until then a second call would convert them again, so call this once for a cycle.
  const RewardSignalMeta reward(ConversionRewardRemoteConfig::RewardFor(tickets, settings.IsLongEvent));
  const DiffInfo why{Identity().EventDiffReason, Identity().EventCompletedAction};
  GiveReward(reward, why, false);  // announced when its popup closes
  Dispatch<TicketToBoosterConversionGiven>(
      {.eventName = EventName(), .tickets = tickets, .reward = reward, .why = why});
}

// Playing

Engine::Task<bool> BaseMiniGameEventManager::CanStartGamePlay(bool showLoadingPopup) {
  // An event without a handler has nothing to fetch and can be played at once.
  if (!addressableHandler || addressableHandler->IsContentReady()) co_return true;
  const bool isReady = co_await addressableHandler->DownloadContent(showLoadingPopup);
  if (!isReady && showLoadingPopup) Dispatch<RequestAddressableNoConnectionPopup>();
  co_return isReady;
}

void BaseMiniGameEventManager::RequestGameplay(Engine::Completion<> onRequestAnswered) {
  StartTask(EnterGameplay(std::move(onRequestAnswered)));
}

bool BaseMiniGameEventManager::CanEnterGameplay() const {
  if (Locked() || !Available())
    AppLog::Error(EventName() + " Event is not available or locked", "RequestGameplay");
  else if (CurrentStatus() == Status::NotStarted)
    AppLog::Error(EventName() + " Event is not started yet", "RequestGameplay");
  else
    return true;
  return false;
}

Engine::Task<> BaseMiniGameEventManager::EnterGameplay(Engine::Completion<> onRequestAnswered) {
  // An answer that is dropped counts as given: none of the ways out leaves somebody waiting.
  if (!CanEnterGameplay()) co_return;
  const bool hasContent = co_await CanStartGamePlay(true);
  // The cycle may have ended meanwhile.
  if (!hasContent || !CanEnterGameplay()) co_return;
  try {
    OpenGameplay();
  } catch (const std::exception& error) {
    // Caught here so that the caller still gets the answer below, even when opening failed.
    AppLog::Error("Error while requesting gameplay for " + EventName() + ": " + error.what(), "RequestGameplay");
  }
  co_await Engine::NextFrame{};
  onRequestAnswered();
}

void BaseMiniGameEventManager::OpenGameplay() {
  // The last chance is used up only when the player really enters, and before StartLevel, so that
  // IsInFinalPlay already holds for the gameplay.
  if (CurrentStatus() == Status::WaitingForLastChance) StartLastChance();
  Dispatch<MiniGameGameplayRequested>(EventName());
  SetEnteredGameplayThisCycle(true);
  SaveEventData();
  if (auto* gameplay = Gameplay()) gameplay->StartLevel();
  // The first stage's start is reported once in a cycle, unless
  // SendStageStartEventOnRequestGameplay asks for it at each entry. The flag is saved, so a
  // restart doesn't report it again; later stages are reported by OnStageCompleted.
  if (IsCurrentEventCompleted() || (SentFirstStageStartedEvent() && !SendStageStartEventOnRequestGameplay()))
    return;
  SendStepEvent(MiniGameEventStep::StageStarted);
  SentFirstStageStartedEvent() = true;
  SaveEventData();
}

void BaseMiniGameEventManager::OnGetReadyBeforeReturnToMenu() {
  // Cleared before the content is checked: if that isn't ready, the offer lapses until another
  // finished level sets the flag again.
  if (!std::exchange(shouldRequestGameplayAsReturnToMenu, false)) return;
  if (addressableHandler && !addressableHandler->IsContentReady()) return;
  Dispatch<UI::EnqueueMenuProcess>(
      std::make_shared<UI::MenuProcessData>(std::string(Identity().MenuProcessKey), Identity().MenuProcessPriority,
                                            [this](const Engine::Completion<>&) { RequestGameplay(); }),
      true);
}

// Stages

void BaseMiniGameEventManager::OnStageCompleted() {
  // The report and the rewards both read the current index, so they come before it moves on: at
  // index 2 this reports stage 3 and gives the rewards of stage 3.
  SendStepEvent(MiniGameEventStep::StageCompleted);
  SaveManager::SaveTogether([&] {
    GiveStageRewards();
    SetCurrentStageIndex(CurrentStageIndex() + 1);
    // After the step, since only the new index can make the event complete.
    if (IsCurrentEventCompleted()) CheckEventFinishedEarly();
    OnStageCompletedInternal();
    SaveEventData();
    if (IsCurrentEventCompleted())
      Dispatch<CollectionElementFinished>(FinishOfMiniGame(Identity().MiniGameType), 0);
  });
  if (!IsCurrentEventCompleted()) SendStepEvent(MiniGameEventStep::StageStarted);
  Dispatch<MiniGameEventStageCompleted>();
}

DiffInfo BaseMiniGameEventManager::GetStageRewardDiffInfo() const {
  return {Identity().EventDiffReason, Identity().EventCompletedAction};
}

void BaseMiniGameEventManager::GiveStageRewards() {
  if (CurrentStageIndex() >= StageCount()) return;
  const DiffInfo why = GetStageRewardDiffInfo();
  for (const RewardData& reward : CurrentStageRewards()) GiveReward(RewardSignalMeta(reward, true), why);
  // Only the last stage has the chest: with 5 stages, index 4 gives 4 + 1 = 5. Elsewhere the chest
  // has no slots and is skipped.
  const ChestData chest = CurrentStageIndex() + 1 == StageCount() ? FinalChest() : ChestData();
  if (!chest.chestRewardData.slots.empty()) ChestManager::GiveChest(chest, why);
  SendStepEvent(MiniGameEventStep::RewardClaimed);
}

GameEvent BaseMiniGameEventManager::MakeGameEvent(std::string_view status, int mission) const {
  // The start of the cycle serves as id, so all reports of one cycle share it.
  return {.eventId = CurrentEventStartDateUTC().Ticks(),
          .eventType = EventName() + "_event",
          .joinType = EventJoinType::click,
          .missionId = mission,
          .missionType = EventName(),
          .claimedMissions = CurrentStageIndex(),
          .totalMissions = StageCount(),
          .missionStatus = std::string(status),
          .joinCount = 1};
}

void BaseMiniGameEventManager::SendStepEvent(MiniGameEventStep step) {
  const auto send = [this](std::string_view status, int mission) {
    TallybirdEventHelper::SendGameEventEvent(MakeGameEvent(status, mission));
  };
  // A start is sent as mission 0, the others with the stage counted from 1. Finished and
  // RewardClaimed send nothing here.
  if (step == MiniGameEventStep::StageStarted) send("start", 0);
  if (step == MiniGameEventStep::StageCompleted) send("finish", CurrentStageIndex() + 1);
  if (step == MiniGameEventStep::Failed) send("fail", CurrentStageIndex() + 1);
}

}  // namespace Game
