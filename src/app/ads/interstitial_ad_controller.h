#pragma once

#include "app/ads/ad_requests.h"
#include "app/i_manager.h"
#include "engine/core/owner.h"
#include "engine/motion/delayed_call.h"

namespace Game {

/// From when on interstitials are there, in which places, and how many a day. Two locks have to be open: the one of
/// the level that the player has to reach, and one for those who are still new.
class InterstitialAdController : public Engine::Owner, public IUnlockable {
 public:
  bool Locked() const override { return isLocked || isLockedAlternatively; }
  bool Available() const override;
  UnlockConditionsToBeOrd UnlockConditions() const override;
  void Unlock() override;
  void Lock() override { isLocked = true; }

  /// Whether this place has one now. A chance before a level is used up with the question.
  bool CheckCanShowInterstitial(InterstitialAdOrigin origin);

  /// Looks whether the player is still too new.
  void UpdateAlternativeLock();
  void NotePlaytime();
  /// Other remote values are there.
  void ForceUpdate();
  /// The player is on the menu: after a while the way into a level is worth one.
  void OnMenu();
  void OnShown();
  /// On another day the count begins anew.
  void CheckDay();

 private:
  /// What keeps the second lock closed for how long; below 0: nothing.
  float SecondsOfHold() const;
  bool IsDueBeforeLevel();
  void OpenLock(bool& lock);

  bool isLocked = true, isLockedAlternatively = true;
  bool isAdsAlreadyUnlockedByPlaytime = false, willShowInterOnPlayButton = false;
  Engine::DelayedCall holdCheck, menuWander;
};

}  // namespace Game
