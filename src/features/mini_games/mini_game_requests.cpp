/*
 * Links the mini-games to the menu: a table pairs each introduction popup with its menu priority,
 * and a handler answers a halted event by asking for the return to the menu.
 */
#include "app/screen_id.h"
#include "app/signals.h"
#include "events/framework/mini_game_event_signals.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"

namespace UI {
namespace {

const MenuTurn turns[] = {
    {ScreenId::CauldronEventIntroductionPopup, MenuProcessPriority::CauldronEvent},
    {ScreenId::ClueHuntEventIntroductionPopup, MenuProcessPriority::ClueHuntEvent},
    {ScreenId::BrickBreakerEventIntroductionPopup, MenuProcessPriority::BrickBreakerEvent},
    {ScreenId::SecretRecipeEventIntroductionPopup, MenuProcessPriority::SecretRecipeEvent},
    {ScreenId::CarnivalCatchEventIntroductionPopup, MenuProcessPriority::CarnivalCatchEvent},
};

// The type is ignored, because every game goes back through the same menu state.
const Answers<Game::MiniGameEventHaltToMenu> halted([](Game::MiniGameType) {
  Engine::Dispatch<Common::ReturnToMenu>(Game::ReturnToMenuData{Game::ReturnToMenuState::MiniGame, {}});
});

}  // namespace
}  // namespace UI
