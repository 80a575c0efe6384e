#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "app/diff_info.h"
#include "engine/core/component.h"

namespace Game {

struct LevelResultDataContainer;

struct WinRewardSaveData {
  /// Coins that nobody has taken yet.
  static inline int gold = 0, crowns = 0;
  static inline std::string levelId;
  static inline int levelIndex = 0;
  static inline bool isEpisode = false;
  BOOST_DESCRIBE_CLASS(WinRewardSaveData, (), (gold, crowns, levelId, levelIndex, isEpisode), (), ())
};

/// The coins of a won level, and in the league its crowns. They are the player's from the moment of the win, but
/// are given when they are taken, once or several times over. Who never gets to take them, because the game ended
/// there, finds them on the menu.
class WinReward : public Engine::Component {
 public:
  /// More than once for an advertisement. Only the first call after a win gives anything.
  static bool Take(int times, bool isRewarded = false);

 protected:
  void OnCreate() override;

 private:
  static void Keep(const LevelResultDataContainer& result);
  BOOST_DESCRIBE_CLASS(WinReward, (), (), (), ())
};

}  // namespace Game
