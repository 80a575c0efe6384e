/*
 * Binds the abstract state of a ticket game's manager to static fields, so that the shared logic
 * in the base can read and change it without knowing the game's class. The manager holds no state
 * of its own: the fields belong to the `Save` type, and every instance with that type sees the
 * same values. Setters change only memory; `SaveEventData` hands the whole class to the save
 * manager, so a group of changes needs that call after it.
 */
#pragma once

#include "events/framework/base_mini_game_event_manager.h"
#include "sdk/core/save_manager.h"

namespace Game {

/// What every ticket game saves. A game adds its own to it:
///
///   struct CauldronEventSaveData : MiniGameEventSaveData<CauldronEventSaveData> {
///     static inline std::optional<CauldronStageData> CurrentStageData;
///     BOOST_DESCRIBE_CLASS(CauldronEventSaveData, (MiniGameEventSaveData<CauldronEventSaveData>),
///     (CurrentStageData), (), ())
///   };
template <class OfGame>
struct MiniGameEventSaveData {
  // Static members belong to each instantiation, so the template argument is what gives every game
  // its own set; a common plain base would make the games share one.
  static inline bool Unlocked = false;
  static inline int CurrentStageIndex = 0;
  /// Of a list that may have been longer at the start before.
  static inline int ReachedStageIndex = 0;
  static inline MiniGameEventStatus CurrentStatus = MiniGameEventStatus::NotStarted;
  // Before the first cycle the dates stand at `Min`, which a comparison with the clock takes as
  // long past.
  static inline Engine::DateTime CurrentEventStartDateUTC = Engine::DateTime::Min;
  static inline Engine::DateTime CurrentEventEndDateUTC = Engine::DateTime::Min;
  static inline Engine::DateTime LastChanceEndDateUTC = Engine::DateTime::Min;
  /// While the clock shows a time before the cycle began.
  static inline Engine::DateTime WaitsForClockUntilUTC = Engine::DateTime::Max;
  static inline bool IsTutorialCompleted = false;
  /// The invitation was seen; without a finished tutorial it comes again in the next cycle.
  static inline bool IsJoinPopupShown = false;
  // Nothing in this template clears the flags of a cycle when a new one begins; the code that
  // starts the cycle has to do it through the setters.
  static inline bool EnteredGameplayThisCycle = false;
  static inline bool SentFirstStageStartedEvent = false;
  static inline bool IsEventFinishedEarly = false;

  // Reflection sees only the fields named here, so a new field must be added to the list as well.
  BOOST_DESCRIBE_CLASS(MiniGameEventSaveData, (),
                       (Unlocked, CurrentStageIndex, ReachedStageIndex, CurrentStatus, CurrentEventStartDateUTC,
                        CurrentEventEndDateUTC, LastChanceEndDateUTC, IsTutorialCompleted, IsJoinPopupShown,
                        EnteredGameplayThisCycle, SentFirstStageStartedEvent, IsEventFinishedEarly,
                        WaitsForClockUntilUTC),
                       (), ())
};

/// The base of a ticket game's manager, with its saved class.
template <class Save>
class MiniGameEventManager : public BaseMiniGameEventManager {
 public:
  // The accessors are final, so a game can't answer with anything but its saved fields, and the
  // base and the save can't drift apart.
  MiniGameEventStatus CurrentStatus() const final { return Save::CurrentStatus; }
  Engine::DateTime CurrentEventStartDateUTC() const final { return Save::CurrentEventStartDateUTC; }
  Engine::DateTime CurrentEventEndDateUTC() const final { return Save::CurrentEventEndDateUTC; }
  Engine::DateTime LastChanceEndDateUTC() const final { return Save::LastChanceEndDateUTC; }
  int CurrentStageIndex() const final { return Save::CurrentStageIndex; }
  bool EnteredGameplayThisCycle() const final { return Save::EnteredGameplayThisCycle; }
  bool IsTutorialCompleted() const final { return Save::IsTutorialCompleted; }
  bool IsJoinPopupShown() const final { return Save::IsJoinPopupShown; }
  // Public, unlike the other setters, so code outside the manager may record that the invitation
  // was seen. It doesn't save by itself.
  void SetJoinPopupShown(bool to) final { Save::IsJoinPopupShown = to; }
  void SaveEventData() final { SDK::SaveManager::SaveClass<Save>(); }
  bool IsEventFinishedEarlyThisCycle() const final { return Save::IsEventFinishedEarly; }

 protected:
  // Joins the saved flag with the availability and the conditions from `Settings()`, which is
  // asked anew on each call, so changed settings count at once.
  FeatureUnlock Unlocking() const final {
    const MiniGameSettings settings = Settings();
    return {Save::Unlocked, settings.Available, settings.UnlockConditionsJson};
  }
  void SetEventFinishedEarlyThisCycle(bool to) final { Save::IsEventFinishedEarly = to; }
  void SetCurrentStatus(MiniGameEventStatus to) final { Save::CurrentStatus = to; }
  // Sets both ends together, so that no reader meets a new start with an old end. Their order
  // isn't checked.
  void SetCurrentEventDates(Engine::DateTime start, Engine::DateTime end) final {
    Save::CurrentEventStartDateUTC = start;
    Save::CurrentEventEndDateUTC = end;
  }
  void SetLastChanceEndDate(Engine::DateTime to) final { Save::LastChanceEndDateUTC = to; }
  void SetCurrentStageIndex(int to) final { Save::CurrentStageIndex = to; }
  void SetEnteredGameplayThisCycle(bool to) final { Save::EnteredGameplayThisCycle = to; }
  // This and the two below hand out the field itself: the base writes through the reference,
  // without a setter, and has to save afterwards just the same.
  int& ReachedStageIndex() final { return Save::ReachedStageIndex; }
  bool& SentFirstStageStartedEvent() final { return Save::SentFirstStageStartedEvent; }
  Engine::DateTime& WaitsForClockUntilUTC() final { return Save::WaitsForClockUntilUTC; }
  void SetTutorialCompleted(bool to) final { Save::IsTutorialCompleted = to; }
};

}  // namespace Game
