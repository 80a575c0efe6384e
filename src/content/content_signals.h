#pragma once

#include "engine/core/signal.h"
#include "engine/core/task.h"

namespace Game {

/// Content is loading; the completion gives up waiting for it.
struct RequestAddressableLoadingPopup : Engine::Signal<Engine::Completion<>> {};
struct DisposeAddressableLoadingPopup : Engine::Signal<> {};
struct RequestAddressableNoConnectionPopup : Engine::Signal<> {};

}  // namespace Game
