#pragma once

#include "engine/core/task.h"

namespace Game {

struct InterstitialAdRequest;

/// Knows reasons to hold an interstitial back that lie in levels and purchases. A manager of the game.
class IInterstitialPacing {
 public:
  virtual ~IInterstitialPacing() = default;
  /// Only one level in so many gives a chance, and this is none.
  virtual bool IsLevelSkipped(const InterstitialAdRequest& request) const = 0;
  virtual bool CheckIfAdvancedInterPreventionsActive(const InterstitialAdRequest& request) = 0;
};

/// Prepares the player for an interstitial. A manager of the game.
class IAdsBreak {
 public:
  virtual ~IAdsBreak() = default;
  virtual void Announce(Engine::Completion<> onClose) = 0;
};

}  // namespace Game
