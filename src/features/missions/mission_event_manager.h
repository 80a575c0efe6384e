#pragma once

#include "app/collection_source.h"
#include "app/i_manager.h"
#include "app/unlockable_feature.h"
#include "engine/core/component.h"
#include "events/framework/deadline.h"
#include "features/missions/mission_event_data.h"

namespace Game {

/// The week's missions. Each brings points, and points open three chests. Once unlocked it runs by its own clock:
/// when a period ends, the chests that were reached are given, and the next one begins.
class MissionEventManager : public Engine::Component,
                            public IManager,
                            public UnlockableFeature,
                            public ICollectionSource {
 public:
  void OnRemoteConfigLoaded() override;
  void Initialize() override;
  bool Earns(CollectionElementUnlockType type) const override {
    return Available() && type == CollectionElementUnlockType::MissionEvent;
  }
  /// One for each period of which all was done.
  std::vector<std::string> ReachedGoals(CollectionElementUnlockType) const override {
    return std::vector<std::string>(static_cast<std::size_t>(MissionEventSaveData::EventFullyCompletedCount));
  }

  /// Only then anything is counted.
  bool CanCompleteMission() const;
  bool CanShowFloatingButton() const;
  bool IsAnyTaskOrChestCollectable() const;
  bool CanCollectChestReward(int chest) const;
  int CollectableCount() const;

  /// Whether a step can be looked at, and whether its missions can be collected.
  bool IsStepButtonUnlocked(int step) const;
  bool AreStepTaskItemsUnlocked(int step) const;
  bool IsTaskCollectable(const MissionTaskData& task, int step) const;
  /// Days of the period that have gone by.
  int DaysGone() const;
  int GetStepIndexToStartPopup() const;

  /// The popup should come by itself: which step is it about?
  std::optional<int> FindNewCompletion(const std::vector<int>& alreadyShown) const;
  void MarkNewCompletionPopupShown();

  /// How glad the cat is: 0, 1 or 2.
  int CurrentPhase() const;
  std::string DescriptionOf(const MissionTaskData& task, int step) const;
  Engine::SpriteRef PictureOf(MissionType type) const;

  // For the debug panel
  void RestartEvent() { StartEvent(false); }
  void CompleteNextMission();

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override;
  void OnUnlocked() override { StartEvent(true); }
  bool GoesOn() const override { return Save::State == MissionEventState::OnGoing; }

 private:
  using Save = MissionEventSaveData;

  void StartEvent(bool isFirst);
  void PopulateMissionTasks(const std::vector<MissionTaskSet>& sets,
                            const Engine::OrderedMap<std::string, int>& points);
  static bool IsMissionTaskCompletable(const MissionTaskData& task);
  static void CorrectEnd();
  void FinishPeriod();
  void GiveUnclaimedChests();
  void CollectTask(int task, int step);
  void CollectChest(int chest);
  void SetState(MissionEventState to);
  /// All of it is done, and something of it waits to be collected.
  std::optional<int> FindNewStep(const std::vector<int>& alreadyShown) const;
  std::optional<int> FindStepOfNewTask() const;

  const MissionEventDefaults* missionEventDefaults = nullptr;
  MissionConfig missionConfig;
  Deadline end{*this,
               Save::EndDate,
               {.longest = Engine::TimeSpan::Days(7),
                .onEnd = [this] { FinishPeriod(); },
                .onCorrected = [] { CorrectEnd(); }}};
  BOOST_DESCRIBE_CLASS(MissionEventManager, (), (), (), (missionEventDefaults))
};

}  // namespace Game
