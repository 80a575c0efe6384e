#pragma once

#include "engine/core/component.h"
#include "features/missions/mission_event_data.h"

namespace Game {

struct LevelResultDataContainer;

/// Hears what happens in the game and counts it for the missions.
class MissionCompleteHandler : public Engine::Component {
 public:
  /// Adds to all missions of this kind.
  static void Raise(MissionType type, int amount) { Update(type, amount, false); }
  /// What the player has done before the missions came counts too.
  static void GiveFirstUnlockProgresses();

 protected:
  void OnCreate() override;

 private:
  /// For those that count how far something has come: never down.
  static void SetTo(MissionType type, int value) { Update(type, value, true); }
  static void Update(MissionType type, int amount, bool sets);
  static void GiveMiniGameProgress();
  static void OnLevelFinished(const LevelResultDataContainer& result);
  BOOST_DESCRIBE_CLASS(MissionCompleteHandler, (), (), (), ())
};

}  // namespace Game
