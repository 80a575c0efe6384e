#pragma once

#include "engine/core/signal.h"

namespace Engine {

// What the device does to the game. On every change of focus the order is: pre-focus, then focus; a window
// that closes loses focus and is paused before it quits.

/// Just before the focus changes; true when it is gained.
struct ApplicationPreFocus : DeviceSignal<bool> {};
struct ApplicationFocus : DeviceSignal<bool> {};
/// True when the game goes to the background.
struct ApplicationPause : DeviceSignal<bool> {};
struct ApplicationQuit : DeviceSignal<> {};
/// The window has another size.
struct ScreenResized : DeviceSignal<> {};

}  // namespace Engine
