/*
 * Lists the signals by which the series, their screens and the menu talk without knowing each
 * other. The template arguments are what a listener can receive, in that order.
 */
#pragma once

#include <string>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "engine/core/signal.h"

namespace Game {

// Declared without its values, which is enough to pass it along; whoever compares it needs the
// full definition.
enum class UnlockableStatus;

struct MultipleSeriesUnlocked : Engine::Signal<> {};
struct MultipleSeriesUnlockedNotified : Engine::Signal<> {};
struct NotifyStoryUnlockAgain : Engine::Signal<> {};
struct RequestChangeNotifyStateForEnoughCurrencyToBuyStory : Engine::Signal<> {};
struct RequestUpdateSeriePopupCosts : Engine::Signal<> {};
struct NewSerieCompleted : Engine::Signal<std::string> {};
// Carries the id and the new status. Listeners may take fewer arguments: the series popup takes
// only the id.
struct SerieUnlockStatusChanged : Engine::Signal<std::string, UnlockableStatus> {};
/// A won episode that had been won before: in the place of its progress.
struct SetIsSerieAlreadyCompleted : Engine::Signal<> {};
struct SeriesProgressEarned : Engine::Signal<ProgressSignalMeta, DiffInfo> {};
struct ShowMultipleStoriesPopup : Engine::Signal<> {};
struct ShowSeriePopup : Engine::Signal<std::string> {};
struct AnySerieUnlockNotified : Engine::Signal<> {};

}  // namespace Game
