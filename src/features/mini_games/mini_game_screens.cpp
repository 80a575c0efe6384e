/*
 * Links each mini-game to its screens and to its manager. A fixed table gives the screens by game
 * type, and the searches go through the managers that AppManager holds, comparing type, gameplay
 * screen or running state. Only the search by type remembers what it found; the other two walk
 * through the managers on every call.
 */
#include "features/mini_games/mini_game_screens.h"

#include <map>

#include "app/app_manager.h"
#include "app/screen_id.h"
#include "events/framework/base_mini_game_event_manager.h"

namespace UI {

using Game::BaseMiniGameEventManager;
using Game::MiniGameType;

const MiniGameScreens& MiniGameScreens::Of(MiniGameType game) {
  // Rows are picked by the numeric value of MiniGameType, so their order must match the enum, and
  // a new game needs its row at the same position. Within a row the order is that of the struct's
  // fields.
  static constexpr MiniGameScreens all[] = {
      {ScreenId::CauldronGameplayPopup, ScreenId::CauldronExitConfirmationPopup,
       ScreenId::CauldronEventIntroductionPopup, ScreenId::CauldronEventInfoPopup,
       ScreenId::CauldronRewardInfoPopup},
      {ScreenId::ClueHuntGameplayPopup, ScreenId::ClueHuntExitConfirmationPopup,
       ScreenId::ClueHuntEventIntroductionPopup, ScreenId::ClueHuntEventInfoPopup,
       ScreenId::ClueHuntRewardInfoPopup},
      {ScreenId::BrickBreakerGameplayPopup, ScreenId::BrickBreakerExitConfirmationPopup,
       ScreenId::BrickBreakerEventIntroductionPopup, ScreenId::BrickBreakerEventInfoPopup,
       ScreenId::BrickBreakerRewardInfoPopup},
      {ScreenId::SecretRecipeGameplayPopup, ScreenId::SecretRecipeExitConfirmationPopup,
       ScreenId::SecretRecipeEventIntroductionPopup, ScreenId::SecretRecipeEventInfoPopup, ScreenId::None},
      {ScreenId::CarnivalCatchGameplayPopup, ScreenId::CarnivalCatchExitConfirmationPopup,
       ScreenId::CarnivalCatchEventIntroductionPopup, ScreenId::CarnivalCatchEventInfoPopup,
       ScreenId::CarnivalCatchRewardInfoPopup},
  };
  // There is no range check: a value without a row would read past the table.
  return all[static_cast<int>(game)];
}

BaseMiniGameEventManager* FindMiniGame(MiniGameType game) {
  // The buttons ask several times with every reward: all managers are searched once a start.
  static std::map<MiniGameType, Engine::Ref<BaseMiniGameEventManager>> found;
  // The first request creates an empty entry, and a successful search fills it through this
  // reference. A failed search leaves it empty, so the next call searches again.
  Engine::Ref<BaseMiniGameEventManager>& known = found[game];
  if (known) return known.Get();
  for (auto* manager : Game::AppManager::GetManagers<BaseMiniGameEventManager>())
    if (manager->MiniGameType() == game) return (known = manager).Get();
  return nullptr;
}

BaseMiniGameEventManager* FindMiniGame(ScreenId gameplayScreen) {
  for (auto* manager : Game::AppManager::GetManagers<BaseMiniGameEventManager>())
    if (MiniGameScreens::Of(manager->MiniGameType()).gameplay == gameplayScreen) return manager;
  return nullptr;
}

BaseMiniGameEventManager* PlayedMiniGame() {
  // The first manager with active gameplay wins.
  for (auto* manager : Game::AppManager::GetManagers<BaseMiniGameEventManager>())
    if (manager->IsGameplayActive()) return manager;
  return nullptr;
}

}  // namespace UI
