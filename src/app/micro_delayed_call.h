#pragma once

#include <functional>

namespace Game {

/// Calls later, once, on the main thread. Who can name an owner uses `Engine::CallLater`, which forgets the call
/// together with it. The game itself doesn't use it.
class MicroDelayedCall {
 public:
  /// Gives an id of 1 or more.
  static int DelayedCall(float seconds, std::function<void()> callback, bool ignoreTimeScale = false,
                         int groupId = -1, bool fireCallBackWhenGroupIdKill = false);
  /// Ids below 1 are ignored.
  static void Kill(int id, bool withCallBacks = false);
  static void KillGroup(int groupId);
};

}  // namespace Game
