#pragma once

#include <boost/describe/class.hpp>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "level/core/input_release_status.h"

namespace UI {
enum class ScreenId;
}

namespace Game {

class LevelBase;

/// Watches the level and the player's hands, and says when a coffee break may begin: never while something is held,
/// and only after a move.
class CoffeeBreakController : public Engine::Component {
 public:
  /// No break for so many seconds from now, or longer where that is so already.
  void TrySetMiniCooldown(float seconds);

 protected:
  void OnCreate() override;

 private:
  Engine::Task<> Watch();
  void Decide();
  bool IsDue();
  /// There would be an advertisement at its end.
  bool HasAdvertisement();
  void BeginLevel(const Engine::Ref<LevelBase>& prepared);
  void BeginStage(const Engine::Ref<LevelBase>& prepared);
  void RestAtStart();
  void CheckNoAds();
  void OnWindowChanged(const UI::ScreenId& window);
  void OnReleased(InputReleaseStatus status);
  int CountWaiting() const;

  Engine::Ref<LevelBase> level;
  bool isEligible = false, isPlaying = false, isUserMakingAction = false;
  bool isForcedByError = false, waitsForNextMove = false, wasCooldownFinished = false;
  /// On some boards of a level with several, one of the rules about characters doesn't count.
  bool mayComeFirst = false, mayComeLast = false;
  int shownCount = 0, waitingAtStart = 0, waitingNow = 0;
  // In seconds of the game's time
  double miniCooldownEnd = 0, startRestEnd = 0;
  BOOST_DESCRIBE_CLASS(CoffeeBreakController, (), (), (), ())
};

}  // namespace Game
