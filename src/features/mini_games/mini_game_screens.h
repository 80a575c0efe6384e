#pragma once

#include "app/game_types.h"

namespace Game {
class BaseMiniGameEventManager;
}

namespace UI {

/// The screens that every mini-game has. `None`: this one doesn't.
struct MiniGameScreens {
  ScreenId gameplay, exitConfirmation, introduction, info, rewards;
  static const MiniGameScreens& Of(Game::MiniGameType game);
};

/// The manager of that game; none where the game doesn't exist.
Game::BaseMiniGameEventManager* FindMiniGame(Game::MiniGameType game);
/// The one that is played on that screen.
Game::BaseMiniGameEventManager* FindMiniGame(ScreenId gameplayScreen);
/// The one that is played now.
Game::BaseMiniGameEventManager* PlayedMiniGame();

}  // namespace UI
