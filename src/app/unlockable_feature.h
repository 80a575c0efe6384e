#pragma once

#include <string_view>

#include "app/i_manager.h"

namespace Game {

/// How a feature unlocks.
struct FeatureUnlock {
  /// A saved member.
  bool& isUnlocked;
  /// Switched on at all.
  bool isAvailable;
  /// `{"or":[{"and":[{"type":"0","count":35}]}]}`
  std::string_view conditionsJson;
};

/// A feature that the player reaches once. It says only what it unlocks with; announce it with `AddUnlockable`.
class UnlockableFeature : public IUnlockable {
 public:
  bool Locked() const override { return !Unlocking().isUnlocked; }
  bool Available() const override { return Unlocking().isAvailable; }
  UnlockConditionsToBeOrd UnlockConditions() const override;
  /// Both are saved at once, and announced with `LockChanged`.
  void Unlock() override { SetUnlocked(true); }
  void Lock() override { SetUnlocked(false); }

 protected:
  virtual FeatureUnlock Unlocking() const = 0;
  /// It begins. What is saved here is written together with the unlocking.
  virtual void OnUnlocked() {}
  /// It has begun before and was only switched off for a while: it goes on where it was, without `OnUnlocked`. So
  /// whoever locks it keeps all that is saved of it.
  virtual bool GoesOn() const { return false; }

 private:
  void SetUnlocked(bool to);
};

}  // namespace Game
