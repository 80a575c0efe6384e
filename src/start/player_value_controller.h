#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <string>
#include <vector>

#include "app/i_manager.h"
#include "engine/core/component.h"

namespace Game {

struct PlayerValueSaveData {
  /// Days after the first one on which it was told that the player is still there.
  static inline std::vector<int> RetainedDays;
  BOOST_DESCRIBE_CLASS(PlayerValueSaveData, (), (RetainedDays), (), ())
};

/// Tells the attribution, and one of the analytics services, how much the game means to this player.
class PlayerValueController : public Engine::Component, public IManager {
 public:
  void Initialize() override;
  BOOST_DESCRIBE_CLASS(PlayerValueController, (), (), (), ())

  /// A level of the story was won: the one that the player was at.
  static void UpdateLevelCount(std::int64_t levelCount);
  /// So many levels of any kind were begun. `forceSendData`: the last milestone is told again.
  static void UpdateStartedLevelCount(std::int64_t levelCount, bool forceSendData);

 private:
  static void CheckRetained();
};

}  // namespace Game
