#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

#include "app/chest_type.h"
#include "app/diff_info.h"
#include "app/i_manager.h"
#include "app/reward_data.h"
#include "engine/core/component.h"

namespace Game {

struct ChestRewardsData {
  /// In the order in which they are shown.
  std::vector<RewardData> slots;
  /// A term; empty for the popup's own title.
  std::string titleLocTerm;

  bool operator==(const ChestRewardsData&) const = default;
  BOOST_DESCRIBE_CLASS(ChestRewardsData, (), (slots, titleLocTerm), (), ())
};

struct ChestData {
  ChestRewardsData chestRewardData;
  Game::ChestType chestType = Game::ChestType::Bronze;

  bool operator==(const ChestData&) const = default;
  BOOST_DESCRIBE_CLASS(ChestData, (), (chestRewardData, chestType), (), ())
};

/// A chest, and why it is given.
struct DiffedChestData {
  ChestData chestData;
  DiffInfo diffInfo;

  bool operator==(const DiffedChestData&) const = default;
  BOOST_DESCRIBE_CLASS(DiffedChestData, (), (chestData, diffInfo), (), ())
};

struct ChestSaveData {
  /// Chests that wait to be opened, the oldest first: a list of `DiffedChestData`.
  static inline std::string savedChestJson;

  static std::vector<DiffedChestData> SavedChests();
  static void SetSavedChests(const std::vector<DiffedChestData>& to);
  BOOST_DESCRIBE_CLASS(ChestSaveData, (), (savedChestJson), (), ())
};

/// Keeps the chests that the player has earned until they are opened. A feature gives one with `GiveChest`, in the
/// same write as the mark that it was given.
class ChestManager : public Engine::Component, public IManager {
 public:
  /// It belongs to the player now; its popup has its turn on the menu, once in a run.
  static void GiveChest(const ChestData& chest, const DiffInfo& why);
  /// Gives what is in the oldest chest of that type. None when there is no such chest.
  static std::optional<DiffedChestData> OpenChest(ChestType type);

 protected:
  void OnCreate() override;

 private:
  /// Before the first menu of a run: it presents all that wait, also those that come until then.
  static inline bool isMenuToCome = true;
  BOOST_DESCRIBE_CLASS(ChestManager, (), (), (), ())
};

}  // namespace Game
