/*
 * Signals through which the win streak and its screens talk without including each other. The two
 * enums are just declared here, so whoever uses their values needs the definition too.
 */
#pragma once

#include "engine/core/signal.h"

namespace Game {

enum class WinStreakEventPopupAnimationState;
enum class WinStreakEventState;

struct WinStreakEventStateChanged : Engine::Signal<WinStreakEventState, WinStreakEventState> {};
struct ShowWinStreakEventPopup : Engine::Signal<WinStreakEventPopupAnimationState> {};
struct WinStreakEventDataUpdated : Engine::Signal<> {};
struct ShowWinStreakMatching : Engine::Signal<> {};
struct ShowWinStreakSuccess : Engine::Signal<> {};
struct WinStreakFinishSuccess : Engine::Signal<int /* phase */> {};
// The completion is called once the popup about the loss closes.
struct ShowWinStreakFailImmediately : Engine::Signal<Engine::Completion<>> {};
struct ShowWinStreakJoinOnPhaseComplete : Engine::Signal<> {};

}  // namespace Game
