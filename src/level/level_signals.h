#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "engine/core/signal.h"
#include "engine/core/task.h"

// What happens around a level. What happens on its board stands in core/gameplay_signals.h.

namespace Game {

class GameplayStartConfig;
struct GameStateChangeContainer;

struct StartGameplay : Engine::Signal<std::shared_ptr<GameplayStartConfig>> {};
/// With the boosters that were chosen for it.
struct RetryGame : Engine::Signal<RetryReason, std::vector<BoosterType>> {};
struct GameSuccessNextLevel : Engine::Signal<> {};
struct GameplayStateChanged : Engine::Signal<GameStateChangeContainer> {};
/// The player doesn't go on with a lost level.
struct LevelFailApproved : Engine::Signal<> {};
/// The player left the level from its settings.
struct LevelQuit : Engine::Signal<> {};
struct InfiniteBoosterUsed : Engine::Signal<BoosterType> {};
/// Which boosters are chosen for the next level; the answer comes at once.
struct RequestSelectedBoosters : Engine::Signal<std::function<void(std::vector<BoosterType>)>> {};
struct TryRequestNextPreLevelPopupTutorial : Engine::Signal<> {};
struct CheckWinStreakFail : Engine::Signal<Engine::Completion<>> {};
struct ChapterRewardGiven : Engine::Signal<std::string, RewardSignalMetas, DiffInfo> {};
struct ChapterRewardClaimed : Engine::Signal<> {};
struct UpdateChapterUI : Engine::Signal<> {};
struct OpenChosenLevelByID : Engine::Signal<std::string> {};
struct StartLeagueFromCheat : Engine::Signal<> {};

}  // namespace Game
