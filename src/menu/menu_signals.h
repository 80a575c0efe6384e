#pragma once

#include "engine/core/signal.h"

// How the panels of the menu move.

namespace UI {

struct MainMenuScrollRectScrollValueChanged : Engine::Signal<float> {};
struct MainMenuScrollRectDragBegin : Engine::Signal<> {};
struct MainMenuScrollRectDragEnded : Engine::Signal<float /* speed towards the last panel */> {};
struct MainMenuScrollValueChangedSignal : Engine::Signal<float> {};
struct MainMenuSelectedIndexChangedSignal : Engine::Signal<int, bool /* by the navigation bar */> {};
struct MainMenuScrollingCompleted : Engine::Signal<> {};
struct MainMenuDragEnded : Engine::Signal<> {};
struct NavigationMenuItemClickedSignal : Engine::Signal<int> {};
struct NavigateInstant : Engine::Signal<int> {};

}  // namespace UI
