#pragma once

#include <functional>
#include <string>
#include <vector>

#include "content/mini_game_addressable_handler.h"
#include "features/clue_hunt/clue_hunt_level_data.h"

namespace Game {

/// Has the levels that a cycle still needs on the device before they are played.
class ClueHuntAddressableManager : public AMiniGameAddressableHandlerBase {
 public:
  /// Asked whenever it matters: the levels from the current one to the last.
  explicit ClueHuntAddressableManager(std::function<std::vector<std::string>()> remainingLevels)
      : remainingLevels(std::move(remainingLevels)) {}

  /// Every one of them is there.
  bool IsContentReady() const override;
  /// None when it isn't on the device, or can't be read.
  static std::shared_ptr<const ClueHuntLevelData> LoadLevel(const std::string& id);

 protected:
  std::string Label() const override { return "ClueHunt"; }
  std::vector<std::string> Keys() const override;
  bool Load(AssetLoader&) override { return IsContentReady(); }

 private:
  std::function<std::vector<std::string>()> remainingLevels;
};

}  // namespace Game
