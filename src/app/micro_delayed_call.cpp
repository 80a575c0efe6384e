/*
 * Wraps the engine's delayed calls so that callers keep a plain number instead of a handle, and
 * can end a call by that id or by its group.
 */
#include "app/micro_delayed_call.h"

#include "engine/motion/delayed_call.h"

namespace Game {

int MicroDelayedCall::DelayedCall(float seconds, std::function<void()> callback, bool ignoreTimeScale, int groupId,
                                  bool fireCallBackWhenGroupIdKill) {
  return Engine::CallLater(seconds, std::move(callback),
                           {.unscaled = ignoreTimeScale,
                            .owner = {},
                            .group = groupId,
                            .finishWithGroup = fireCallBackWhenGroupIdKill})
      .Id();
}

void MicroDelayedCall::Kill(int id, bool withCallBacks) {
  // The id alone is enough to get a handle again.
  const Engine::DelayedCall call(id);
  withCallBacks ? call.Finish() : call.Cancel();
}

void MicroDelayedCall::KillGroup(int groupId) { Engine::CancelCalls(groupId); }

}  // namespace Game
