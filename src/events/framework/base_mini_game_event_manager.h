#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/analytics/tallybird_event_helper.h"
#include "app/collection_source.h"
#include "app/diff_info.h"
#include "app/reward_data.h"
#include "content/mini_game_addressable_handler.h"
#include "economy/chests.h"
#include "economy/multiplied_event.h"
#include "events/framework/base_event_manager.h"
#include "events/framework/event_calendar.h"
#include "events/framework/mini_game_event_interstitial_controller.h"
#include "ui/frame/menu_process_queue.h"

namespace Game {

struct LevelResultDataContainer;

NAMED_ENUM(MiniGameEventStatus, NotStarted = 0, OnGoing = 1, LastChance = 2, WaitingForLastChance = 3)

/// What a ticket game is, for good.
struct MiniGameIdentity {
  Game::GameEventID GameEventID;
  Game::MiniGameType MiniGameType;
  /// For logs and analytics: "cauldron".
  std::string_view EventName;
  ConsumableItemType TicketType;
  /// Of the step that opens the game on the way back to the menu.
  std::string_view MenuProcessKey;
  UI::MenuProcessPriority MenuProcessPriority;
  DiffReason EventDiffReason;
  DiffReasonAction EventStartAction, EventCompletedAction, EventTimeEndAction;
  GameEventType AnalyticsEventType;
  /// Whose notices are scheduled first, from 0. Where those of number 0 ring, no other game's do.
  int NotificationOrder = 100;
};

/// What can be set from outside. It is asked for again each time.
struct MiniGameSettings {
  bool Available = true;
  /// Its rule and its week days, as the remote values have them.
  std::string_view UnlockConditionsJson, ActiveDays;
  int InitialTicketCount = 0, LastChanceDays = 1;
  /// Tickets for a won level.
  int NormalTicketMultiplier = 1, HardTicketMultiplier = 2, VeryHardTicketMultiplier = 3;
  /// Left-over tickets become boosters, by the limits of short events or of long ones.
  bool IsTicketLeftOverCheckActive = false, IsLongEvent = false;
  /// Seconds.
  float InterstitialCooldown = 30;
};

/// What analytics hear of a cycle.
enum class MiniGameEventStep { StageStarted, StageCompleted, RewardClaimed, Finished, Failed };

/// What starts, halts and takes away the game itself: a component below its manager.
class IMiniGameGameplay {
 public:
  virtual ~IMiniGameGameplay() = default;
  virtual void StartLevel() = 0;
  /// Back to the menu; the next start goes on from here.
  virtual void HaltLevel() = 0;
  virtual void Dispose() = 0;
  virtual bool IsGameplayActive() const = 0;
};

/// The life of a game that is played with tickets: a cycle begins on a day of the calendar, won levels earn
/// tickets, which are spent on stages with rewards. When its time is over the player may get a last chance; then
/// the tickets that are left are taken away.
///
/// A game derives from `MiniGameEventManager` in mini_game_event_manager.h, which knows where the state is saved,
/// and adds only what is its own. docs/mini_games.md shows the way.
class BaseMiniGameEventManager : public BaseEventManager, public ICollectionSource, public IMultipliedEvent {
 public:
  // What the game says of itself
  virtual const MiniGameIdentity& Identity() const = 0;
  bool Earns(CollectionElementUnlockType type) const override {
    return Available() && type == FinishOfMiniGame(Identity().MiniGameType);
  }
  GameEventType MultipliedEvent() const override { return Identity().AnalyticsEventType; }
  bool IsMultiplied() const override { return Available() && !Locked() && IsEventOnGoing(); }
  virtual MiniGameSettings Settings() const = 0;
  virtual int StageCount() const = 0;
  /// What a stage gives, counted from 0.
  virtual std::vector<RewardData> StageRewards(int stage) const = 0;
  std::vector<RewardData> CurrentStageRewards() const { return StageRewards(CurrentStageIndex()); }
  /// What the last stage gives besides; without slots: nothing.
  virtual ChestData FinalChest() const { return {}; }
  /// Whether the tickets that are left are worth a last chance.
  virtual bool CheckCanStartLastChance() const = 0;

  Game::GameEventID GameEventID() const final { return Identity().GameEventID; }
  Game::MiniGameType MiniGameType() const { return Identity().MiniGameType; }
  std::string EventName() const { return std::string(Identity().EventName); }
  ConsumableItemType TicketType() const { return Identity().TicketType; }
  /// Its name, in the player's language.
  std::string EventLocalizedName() const;
  /// The level that unlocks it.
  int GetUnlockLevel() const;

  // The cycle
  virtual MiniGameEventStatus CurrentStatus() const = 0;
  virtual Engine::DateTime CurrentEventStartDateUTC() const = 0;
  virtual Engine::DateTime CurrentEventEndDateUTC() const = 0;
  virtual Engine::DateTime LastChanceEndDateUTC() const = 0;
  /// From 0; `StageCount` when all are done.
  virtual int CurrentStageIndex() const = 0;
  virtual bool EnteredGameplayThisCycle() const = 0;
  virtual bool IsTutorialCompleted() const = 0;
  virtual bool IsJoinPopupShown() const = 0;
  virtual void SetJoinPopupShown(bool to) = 0;
  /// What was set until now; nothing that sets it saves.
  virtual void SaveEventData() = 0;

  bool IsEventOnGoing() const override { return CurrentStatus() == MiniGameEventStatus::OnGoing; }
  bool IsEventOnGoingOrWaitingUserToFinish() const override;
  bool IsCurrentEventCompleted() const override { return CurrentStageIndex() >= StageCount(); }
  Engine::DateTime CurrentEventEndTime() const override { return CurrentEventEndDateUTC(); }
  bool IsCurrentCycleTimedOut() const;
  /// No further tickets come: leaving the game now ends the cycle.
  bool IsInFinalPlay() const;
  int GetTicketCount() const;
  /// Those that the player still sees as theirs: some may lie on the board already and not be paid yet.
  virtual int GetVisualTicketCount() const { return GetTicketCount(); }
  bool CanEarnTickets() const;

  // Playing
  /// Opens the game, and fetches its content first where that is missing. Answered once in any case: when the game
  /// stands, or when it can't be played.
  void RequestGameplay(Engine::Completion<> onRequestAnswered = {});
  /// For the game: the current stage is won. Its rewards, the next stage and everything that the game saves go into
  /// one write.
  virtual void OnStageCompleted();
  /// For the game, after its last stage: exchanges the tickets that are left for boosters.
  void CheckEventTicketLeftOver();
  /// The player leaves for good.
  void QuitGameplayAndTerminateEvent();
  bool IsGameplayActive() const;
  MiniGameEventInterstitialController* InterstitialController() const { return interstitialController.get(); }

  /// For trying it out: a cycle that ends after so many seconds. On a day that isn't the event's own the next start
  /// of the game ends it.
  void StartCycleNow(double seconds);

  // Called by the event queue
  void SetConfigInitializations() override;
  /// It asks at every hook whether it is switched on, and goes on by the calendar.
  void OnRemoteConfigLoaded() override {}
  void Initialize() override;
  void OnGameplayFinishedCompletely(const LevelResultDataContainer& result) override;
  void OnAllEventManagersInitialized(bool checkingBackup) override;
  void TryToStartEventAfterAnotherEventFinished(bool checkingBackup) override;
  void OnLiveOpsReset(bool checkingBackup) override;
  void OnMidnight(bool checkingBackup) override;
  void OnNeedToCheckCanTerminateWhenAppOpen() override;
  void OnNeedToCheckCanTerminateEventOnResetTime() override;
  void ResetOnChangeInEventQueue() override;

  // For the debug panel
  /// Far enough in the cycle for a last chance to be worth it.
  void ApplyLastChanceConditions() override;
  /// All stages are won.
  void FinishCurrentEvent() override;
  /// As before the first play.
  void ClearAllSave() override;

 protected:
  // What a game may add. Overrides call the base's.
  /// None for a game without downloads.
  virtual std::unique_ptr<IMiniGameAddressableHandler> CreateAddressableHandler() { return nullptr; }
  /// Fetches it in the background, if it is needed and missing.
  void TryDownloadContent();
  /// From the beginning of a cycle on, or earlier.
  virtual bool IsContentNeeded() const;
  /// Whether all is there that the game needs; with a popup the player waits for it.
  virtual Engine::Task<bool> CanStartGamePlay(bool showLoadingPopup);
  virtual void StartEvent(Engine::DateTime cycleStartDate, Engine::DateTime cycleEndDate);
  virtual void AwardInitialTickets();
  virtual void TerminateCurrentEventData(bool needToInformManagerEventFinished);
  /// The stage is over: what the game keeps of it goes. The cycle's end does the same.
  virtual void ResetCurrentStageData() {}
  /// Moves the game on to its next stage; the stage's number has changed already.
  virtual void OnStageCompletedInternal() {}
  virtual DiffInfo GetStageRewardDiffInfo() const;
  virtual void GiveStageRewards();
  /// Tickets came or went.
  virtual void DispatchTicketCountUpdated();
  /// Each time that the game is opened, or only the first time in a cycle.
  virtual bool SendStageStartEventOnRequestGameplay() const { return false; }
  virtual void SendStepEvent(MiniGameEventStep step);

  /// The event as analytics know it; games with more to tell add to it.
  GameEvent MakeGameEvent(std::string_view status, int mission) const;
  IMiniGameAddressableHandler* MiniGameAddressableHandler() const { return addressableHandler.get(); }
  IMiniGameGameplay* Gameplay() const;
  /// The player was done before the time was: another event may have the rest of it.
  void CheckEventFinishedEarly();

  void OnUnlocked() override;
  bool GoesOn() const override { return false; }

  // The state, wherever the game keeps it
  virtual void SetCurrentStatus(MiniGameEventStatus to) = 0;
  virtual void SetCurrentEventDates(Engine::DateTime start, Engine::DateTime end) = 0;
  virtual void SetLastChanceEndDate(Engine::DateTime to) = 0;
  virtual void SetCurrentStageIndex(int to) = 0;
  virtual void SetEnteredGameplayThisCycle(bool to) = 0;
  virtual int& ReachedStageIndex() = 0;
  virtual bool& SentFirstStageStartedEvent() = 0;
  virtual Engine::DateTime& WaitsForClockUntilUTC() = 0;
  virtual void SetTutorialCompleted(bool to) = 0;

 private:
  void BootSystem();
  void FitStageToList();
  void DecideCurrentEventStatus();
  void CheckLastChanceOrTerminate(bool needToInformManagerEventFinished);
  bool IsWorthLastChance() const;
  void StartWaitingLastChance();
  void EndLastChanceInTime();
  void EndCycleInTime(bool needToInformManagerEventFinished);
  void LimitLastChance();
  void StartLastChance();
  void WipeTickets();
  void TellOfExpiredTickets();
  void EarnTickets(int amount, DiffReasonAction action);
  int TicketsFor(LevelDifficulty difficulty) const;
  Engine::Task<> EnterGameplay(Engine::Completion<> onRequestAnswered);
  bool CanEnterGameplay() const;
  void OpenGameplay();
  void OnGetReadyBeforeReturnToMenu();
  bool IsClockBehind();
  void RefreshQueueState();
  void DispatchStateDecided() const;

  AllowedDays allowedDays;
  std::unique_ptr<MiniGameEventInterstitialController> interstitialController;
  std::unique_ptr<IMiniGameAddressableHandler> addressableHandler;
  bool isEventActiveInQueue = false, shouldRequestGameplayAsReturnToMenu = false;
  /// Who leaves for good was asked, and need not be told what becomes of the tickets.
  bool isPlayerLeaving = false;
  /// A term.
  std::string eventNameLocalizedString;
  BOOST_DESCRIBE_CLASS(BaseMiniGameEventManager, (), (), (), (eventNameLocalizedString))
};

}  // namespace Game
