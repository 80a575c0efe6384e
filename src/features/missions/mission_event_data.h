#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

#include "economy/chests.h"
#include "engine/core/date_time.h"
#include "engine/core/signal.h"
#include "engine/data/in_range.h"
#include "engine/data/named_enum.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"
#include "events/framework/event_groups.h"

namespace Game {

NAMED_ENUM(MissionEventState, Locked = 0, OnGoing = 1, Finished = 2)
NAMED_ENUM(MissionType, WinLevel = 0, WinLevelOnFirstTry = 1, WinStreak = 2, WinHardLevel = 3, WinVeryHardLevel = 4,
           EarnCoin = 5, ReachMiniGameStage = 6, CompleteSerieEpisode = 7, UseHintBooster = 8,
           UseAutoSeatBooster = 9, UseBonusLifeBooster = 10, ReachBalloonRiseEventStage = 11,
           ReachBadgeRacePoint = 12, CompleteDailyChallengeLevel = 13, UseEraserBooster = 14)

class BaseMiniGameEventManager;

/// The ticket game that a mission asks for: the one that runs. On a day of rest there is none.
BaseMiniGameEventManager* MissionGame();

/// Something to do. It has a target for each step, and one count for all of them.
struct MissionTaskData {
  MissionType missionType = MissionType::WinLevel;
  std::vector<int> stepTargetValues, stepPointRewards;
  /// … and what the popup showed last.
  int completedAmount = 0, lastAnimatedValue = 0;
  std::vector<int> collectedStepIndexes, popupShownStepIndexes;

  /// Of a ticket game's stages the list names a percentage. A step that isn't there can't be reached.
  int TargetOf(int step) const;
  int PointsOf(int step) const;
  bool IsMissionCompleted(int step) const { return completedAmount >= TargetOf(step); }
  bool IsMissionRewardCollected(int step) const;
  int CompletedStepCount() const;
  bool operator==(const MissionTaskData&) const = default;
  BOOST_DESCRIBE_CLASS(MissionTaskData, (),
                       (missionType, stepTargetValues, stepPointRewards, completedAmount, lastAnimatedValue,
                        collectedStepIndexes, popupShownStepIndexes),
                       (), ())
};

struct MissionTaskSet {
  int setId = 0;
  /// The second ones take the place of what can't be done in that week.
  std::vector<MissionTaskData> missionTaskDataList, backupMissionTaskDataList;
  BOOST_DESCRIBE_CLASS(MissionTaskSet, (), (setId, missionTaskDataList, backupMissionTaskDataList), (), ())
};

struct MissionChestData {
  int point = 0;
  /// A `ChestData`.
  std::string rewardString;

  std::optional<ChestData> Chest() const;
  bool operator==(const MissionChestData&) const = default;
  BOOST_DESCRIBE_CLASS(MissionChestData, (), (point, rewardString), (), ())
};

/// Model 0 opens a step when the one before is collected, model 1 every day.
struct MissionConfig {
  std::vector<MissionTaskSet> model0MissionTaskSetList, model1MissionTaskSetList;
  /// The first ones until the player has opened the last chest once.
  std::vector<MissionChestData> model0FirstTimeChestRewardDataList, model1FirstTimeChestRewardDataList;
  std::vector<MissionChestData> model0ChestRewardDataList, model1ChestRewardDataList;
  /// By step and task: "2_0".
  Engine::OrderedMap<std::string, int> model0StageTaskPointRewardDictionary, model1StageTaskPointRewardDictionary;

  bool IsGood() const { return !model0MissionTaskSetList.empty() && !model1MissionTaskSetList.empty(); }
  BOOST_DESCRIBE_CLASS(MissionConfig, (),
                       (model0MissionTaskSetList, model1MissionTaskSetList, model0FirstTimeChestRewardDataList,
                        model1FirstTimeChestRewardDataList, model0ChestRewardDataList, model1ChestRewardDataList,
                        model0StageTaskPointRewardDictionary, model1StageTaskPointRewardDictionary),
                       (), ())
};

struct MissionEventDefaults {
  MissionConfig missionConfig;
  Engine::OrderedMap<MissionType, Engine::SpriteRef> missionTypeSpriteDictionary;
  Engine::OrderedMap<GameEventID, Engine::SpriteRef> miniGameMissionSpriteDictionary;
  /// For a target of one, and for others.
  Engine::OrderedMap<MissionType, std::string> missionTypeLocalizedStringDictionary,
      missionTypePluralLocalizedStringDictionary;
  BOOST_DESCRIBE_CLASS(MissionEventDefaults, (),
                       (missionConfig, missionTypeSpriteDictionary, miniGameMissionSpriteDictionary,
                        missionTypeLocalizedStringDictionary, missionTypePluralLocalizedStringDictionary),
                       (), ())
};

struct MissionEventRemoteConfig {
  static inline bool MissionsActive = true;
  static inline std::string MissionsUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":31}]}]})";
  static inline int MissionsActiveModel = 1;
  static inline std::string MissionConfig;
  static inline bool MissionNotifActive = true;
  BOOST_DESCRIBE_CLASS(MissionEventRemoteConfig, (),
                       (MissionsActive, MissionsUnlockConditionsJson, MissionsActiveModel, MissionConfig,
                        MissionNotifActive),
                       (), ())
};

/// Dates are UTC.
struct MissionEventSaveData {
  static inline bool Unlocked = false;
  static inline int MissionsActiveModel = 0;
  static inline Engine::DateTime StartDate = Engine::DateTime::Min, EndDate = Engine::DateTime::Min;
  static inline MissionEventState State = MissionEventState::Locked;
  static inline std::vector<MissionTaskData> MissionTaskDataList;
  static inline std::vector<int> CollectedMissionChestRewardDataIndexList;
  static inline int TaskSetUsageCounter = 0, CollectedPoint = 0, TotalTargetPoint = 0;
  static inline std::vector<MissionChestData> MissionChestRewardDataList;
  static inline int WinStreakCount = 0, TaskSetId = 0, EventFullyCompletedCount = 0;
  IN_RANGE(EventFullyCompletedCount, 0, 1000)
  static inline bool IsJoinPopupShown = false;

  static void Save();
  static int StepCount() { return MissionsActiveModel == 0 ? 5 : 7; }
  static bool IsChestCollected(int chest);
  BOOST_DESCRIBE_CLASS(MissionEventSaveData, (),
                       (Unlocked, MissionsActiveModel, StartDate, EndDate, State, MissionTaskDataList,
                        CollectedMissionChestRewardDataIndexList, TaskSetUsageCounter, CollectedPoint,
                        TotalTargetPoint, MissionChestRewardDataList, WinStreakCount, TaskSetId,
                        EventFullyCompletedCount, IsJoinPopupShown),
                       (), ())
};

struct MissionEventStarted : Engine::Signal<> {};
struct MissionEventStateChanged : Engine::Signal<MissionEventState> {};
/// A task reached a further step; its count was this before.
struct MissionTaskCompleted : Engine::Signal<MissionTaskData, int> {};
struct MissionEventTaskCollected : Engine::Signal<int /* task */, int /* step */> {};
struct MissionEventChestCollected : Engine::Signal<int> {};
struct MissionEventPopupOpened : Engine::Signal<> {};
/// Anything that the menu's button shows.
struct MissionEventUpdated : Engine::Signal<> {};

}  // namespace Game
