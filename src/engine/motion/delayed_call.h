#pragma once

#include <functional>

#include "engine/core/ref.h"

namespace Engine {

/// Names a call that waits for its time. Copies mean the same one; after the call every action does nothing.
class DelayedCall {
 public:
  DelayedCall() = default;
  /// Numbers begin at 1.
  explicit DelayedCall(int id) : id(id) {}
  int Id() const { return id; }

  bool IsWaiting() const;
  void Cancel() const;
  /// Calls now instead of later.
  void Finish() const;

 private:
  int id = 0;
};

struct CallOptions {
  /// Counts real time, whatever the time scale is.
  bool unscaled = false;
  /// Without it there is no call any more.
  Ref<Trackable> owner;
  /// For `CancelCalls`; below 0: none.
  int group = -1;
  /// Is called when its group is cancelled.
  bool finishWithGroup = false;
};

/// Calls once, that much later: 0 means in the next frame. Calls that are due in the same frame come in the order
/// of their times.
///   CallLater(0.5, [this] { Close(); }, {.owner = this});
DelayedCall CallLater(double seconds, std::function<void()> f, CallOptions options = {});
void CancelCalls(int group);

}  // namespace Engine
