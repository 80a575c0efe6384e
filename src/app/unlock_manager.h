#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"

namespace Game {

class IUnlockable;

/// Keeps the features that are still locked and unlocks each as soon as its conditions hold. It looks when one is
/// added, after all progress and at midnight.
class UnlockManager : public Engine::Component {
 public:
  BOOST_DESCRIBE_CLASS(UnlockManager, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  void OnAdd(IUnlockable* const& unlockable);
  void OnRequestUpdate(IUnlockable* const& unlockable);
  void CheckAll();
  /// True when it needs no more looking after.
  static bool UnlockIfDue(IUnlockable& unlockable);
  bool IsWaiting(const IUnlockable* unlockable) const;

  std::vector<Engine::Ref<IUnlockable>> waiting;
};

}  // namespace Game
