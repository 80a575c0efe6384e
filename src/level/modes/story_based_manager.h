#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "app/defaults_queue.h"
#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/data/data_asset.h"
#include "engine/data/ordered_map.h"

namespace Game {

/// The queue that ships with the game, and which level numbers of it are marked as hard.
struct LevelDefaultsSO {
  std::string defaultsQueueJson, hardTagsList, veryHardTagsList;
  BOOST_DESCRIBE_CLASS(LevelDefaultsSO, (), (defaultsQueueJson, hardTagsList, veryHardTagsList), (), ())
};

/// An ordered run of levels: what comes next, how hard it is, what it pays.
///
/// The tutorial is level number 1; the queue's first entry, at position 0, is level number 2. Tags and overrides
/// speak of level numbers.
class StoryBasedManager : public Engine::Component {
 public:
  // What the run is
  virtual int CompletedLevelCount() const = 0;
  virtual int RewardedGoldMultiplier() const = 0;
  /// Once, when the remote values are there; the queue then stands until the game ends.
  virtual void OnRemoteConfigLoaded();
  virtual void Initialize() {}

  int TotalLevelCount() const { return static_cast<int>(queue.size()); }
  /// Whether a whole entry of the queue is this text.
  bool HasLevelId(std::string_view id) const;

  /// The board to play now; empty when there is no queue. `variant` gets the chosen entry of the queue, which a
  /// staged level has several boards for.
  std::string GetNextLevelId(std::string* variant = nullptr) const;
  /// By which texts know the level to play now.
  std::string GetNextLevelName() const;
  /// Whether the variant to play now is staged.
  bool TryGetStagedLevelId(std::string& variant) const;
  /// Every board of the next positions, for downloading ahead.
  std::vector<std::string> GetNextLevelIdsForAddressable(int count) const;

  LevelDifficulty GetLevelDifficulty() const { return DifficultyAt(CompletedLevelCount()); }
  LevelDifficulty GetPreviousStoryBasedLevelDifficulty() const { return DifficultyAt(CompletedLevelCount() - 1); }
  /// Of the level to play now and those after it.
  std::vector<LevelDifficulty> GetNextLevelsDifficulties(int count) const;
  virtual int GetRewardAmountByLevelDifficulty() const = 0;

 protected:
  struct RemoteQueue {
    std::string queueJson, hardTags, veryHardTags, overridesJson;
  };
  virtual RemoteQueue Remote() const = 0;
  /// Which variant of an entry, and which board of a staged one.
  virtual int Cycle() const = 0;
  virtual int Stage() const = 0;
  /// The number that tags and overrides know a position by.
  virtual int LevelNumberAt(int position) const { return position + 2; }
  /// Behind the last level it begins anew.
  virtual bool IsEndless() const { return false; }
  /// The queue that counts when none comes from outside.
  virtual std::string OwnQueueJson() const {
    return levelQueueDefaults ? levelQueueDefaults->defaultsQueueJson : "";
  }

  std::vector<std::string> queue;
  std::string queueId;

 private:
  std::string VariantAt(int position) const;
  LevelDifficulty DifficultyAt(int position) const;
  void AddLevelTags(const std::string& shipped, const std::string& remote, LevelDifficulty difficulty);
  void ReplaceEntries(const std::string& overridesJson);

  const LevelDefaultsSO* levelQueueDefaults = nullptr;
  std::unordered_map<int, LevelDifficulty> difficulties;
  BOOST_DESCRIBE_CLASS(StoryBasedManager, (), (), (), (levelQueueDefaults))
};

}  // namespace Game
