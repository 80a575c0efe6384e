#pragma once

#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/date_time.h"
#include "engine/core/ref.h"
#include "engine/core/signal.h"

namespace UI {
class DailyChallengeUILevel;
}

namespace Game {

/// Started from, the day, boosters that come along.
struct StartDailyChallengeLevel : Engine::Signal<std::string, Engine::DateTime, std::vector<BoosterType>> {};
/// None when no day of the month can be played.
struct DailyChallengeLevelSelected : Engine::Signal<Engine::Ref<UI::DailyChallengeUILevel>> {};
/// By a tap.
struct OnDailyChallengeUILevelClicked : Engine::Signal<Engine::Ref<UI::DailyChallengeUILevel>> {};
/// The calendar has opened anew on this day.
struct DailyChallengeLevelChanged : Engine::Signal<Engine::DateTime> {};
struct OnShowDailyChallengePopup : Engine::Signal<> {};
struct DailyChallengeRewardClaimed : Engine::Signal<> {};
struct RequestNotifyDailyChallengeNavigationItem : Engine::Signal<> {};

// From the debug panel: another day is won; the calendar looks different.
struct CheckRewardsAfterLevelsUpdatedFromSR : Engine::Signal<> {};
struct UpdateCalenderFromSR : Engine::Signal<> {};

}  // namespace Game
