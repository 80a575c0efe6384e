#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/i_manager.h"
#include "app/reward_data.h"
#include "engine/core/component.h"

namespace Game {

struct ChapterSystemRewardsConfigData {
  /// Won levels that complete the chapter.
  int level = 0;
  std::vector<RewardData> rewards;
  BOOST_DESCRIBE_CLASS(ChapterSystemRewardsConfigData, (), (level, rewards), (), ())
};

/// The chapters that the game brings along: a list of `ChapterSystemRewardsConfigData`.
struct ChapterSystemDefaults {
  std::string configJson;
  BOOST_DESCRIBE_CLASS(ChapterSystemDefaults, (), (configJson), (), ())
};

struct ChapterSystemRemoteConfigs {
  static inline bool ChapterSystemAvailable = false;
  /// In the place of the game's own chapters.
  static inline std::string ChapterSystemRewardsJson;
  BOOST_DESCRIBE_CLASS(ChapterSystemRemoteConfigs, (), (ChapterSystemAvailable, ChapterSystemRewardsJson), (), ())
};

struct ChapterSystemSaveData {
  static inline bool ClosedForever = true;
  static inline std::vector<int> ChapterLevels;
  static inline std::vector<std::vector<RewardData>> ChapterRewardData;
  /// Chapters that are completed.
  static inline int CurrentChapter = 0;
  /// Levels that were won in the one that is played.
  static inline int ChapterProgress = 0;
  BOOST_DESCRIBE_CLASS(ChapterSystemSaveData, (),
                       (ClosedForever, ChapterLevels, ChapterRewardData, CurrentChapter, ChapterProgress), (), ())
};

/// Groups won levels into chapters, each with its reward. Whether a player has chapters, and which, is decided
/// while they are new and stays so.
class ChapterSystemManager : public Engine::Component, public IManager {
 public:
  static bool Available() { return ChapterSystemRemoteConfigs::ChapterSystemAvailable; }
  bool ChapterSystemActive() const { return !ChapterSystemSaveData::ClosedForever && Available(); }
  /// Counted from 1.
  int CurrentChapter() const { return ChapterSystemSaveData::CurrentChapter + 1; }
  int ChapterLevelLimit() const;

  void OnRemoteConfigLoaded() override;
  void Initialize() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason reason) override;

 private:
  void Decide();
  void InitializeLevels();
  void CheckLevelForReward();
  void CompleteChapter();

  const ChapterSystemDefaults* chapterSystemDefaults = nullptr;
  bool isInitialized = false;
  BOOST_DESCRIBE_CLASS(ChapterSystemManager, (), (), (), (chapterSystemDefaults))
};

}  // namespace Game
