#pragma once

#include "app/i_manager.h"
#include "engine/core/owner.h"

namespace Game {

/// From when on banners are there, and on which screens. At each start they are locked until the conditions are
/// known.
class BannerAdController : public Engine::Owner, public IUnlockable {
 public:
  bool Locked() const override;
  bool Available() const override;
  UnlockConditionsToBeOrd UnlockConditions() const override;
  void Unlock() override;
  void Lock() override;

  /// There is one on the screen that the player is on, unless a popup has put it away for a moment.
  bool HasPlace() const;
  /// Shows it where it has its place, and hides it elsewhere.
  void ShowForState();
  void Hide();
  /// Other remote values are there.
  void ForceUpdate();
};

}  // namespace Game
