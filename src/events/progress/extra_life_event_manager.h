#pragma once

namespace Game {

/// After a row of wins, levels begin with one more heart. There is no such event yet.
class ExtraLifeEventManager {
 public:
  static bool IsActivated() { return false; }
  /// The next level shows that it has begun, once.
  static bool IsStartedAlertOwed() { return false; }
  static void SetStartedAlertShown() {}
};

}  // namespace Game
