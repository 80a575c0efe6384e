#pragma once

#include <string>

#include "engine/core/signal.h"

namespace Game {

enum class JourneyItemStatus;

struct JourneyItemStatusChanged : Engine::Signal<std::string, JourneyItemStatus> {};
struct JourneyItemSelected : Engine::Signal<std::string> {};
/// The player hasn't seen this place yet, and its picture is ready.
struct JourneyItemUnlockedAndCached : Engine::Signal<std::string> {};
/// There is a first picture to show.
struct JourneyModeInitialized : Engine::Signal<> {};
/// Another picture is to be shown behind the menu.
struct JourneyPrimaryBgChanged : Engine::Signal<> {};

}  // namespace Game
