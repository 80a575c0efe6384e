/*
 * Runs the recipe level from the first board to the last meal. When the board reports its
 * ingredients collected, ServeMeal cooks, shows the dish and fills the chest, then either ends the
 * event or rolls the shutter. The shutter's Closed signal starts ReplaceBoard, which swaps kitchen
 * and board and gives input back. The manager has already moved on to the next stage while the old
 * meal is served, so the finished stage is passed along as a number. The serving and hurry flags
 * are shared by these routines and the tap handler.
 */
#include "features/secret_recipe/secret_recipe_level.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/signals.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/mini_games/mini_game_scene.h"
#include "features/mini_games/mini_game_signals.h"
#include "features/secret_recipe/secret_recipe_kitchen_shutter_animation.h"
#include "features/secret_recipe/secret_recipe_kitchen_visual_controller.h"
#include "features/secret_recipe/secret_recipe_pan_map_controller.h"
#include "features/secret_recipe/secret_recipe_signals.h"
#include "features/secret_recipe/secret_recipe_stage_controller.h"
#include "features/secret_recipe/secret_recipe_tutorial_controller.h"

namespace Game {

COMPONENT(SecretRecipeLevel)
COMPONENT(SecretRecipeGameplayController)

using Engine::Dispatch;
using Engine::Ease;
using Engine::Task;

namespace {

/// How far the bench sinks to be out of sight.
constexpr float BelowScreen = -15;
constexpr float DarkAlpha = 0.3f;

}  // namespace

std::string SecretRecipeGameplayController::Music() const {
  return SecretRecipeEventRemoteConfig::SecretRecipeEnableBackgroundMusic ? MiniGameGameplayController::Music()
                                                                          : "";
}

// Once the last recipe is cooked this is zero, whatever the base class would count. The cast
// throws if the manager is of another type.
int SecretRecipeGameplayController::TicketsLeft() const {
  const bool isCooked = dynamic_cast<SecretRecipeEventManager&>(Manager()).IsAllStagesCompleted();
  return isCooked ? 0 : MiniGameGameplayController::TicketsLeft();
}

// The start

void SecretRecipeLevel::OnCreate() {
  MiniGameLevel::OnCreate();
  // The manager's index is already one ahead here: after cooking stage 2 it says 3, and the meal
  // to serve is 2.
  Listen(stageController->AllIngredientsCollected,
         [this] { StartRoutine(ServeMeal(Manager().CurrentStageIndex() - 1)); });
  Listen(shutterAnimation->Closed, [this] { StartRoutine(ReplaceBoard()); });
  // A tap matters just while a meal is served. It cuts the waits short and speeds up the shutter.
  Listen<MiniGamePointerClick>([this](Engine::Vec2) {
    if (!IsRunning() || !isServing) return;
    isHurried = true;
    shutterAnimation->Hurry();
  });
}

MiniGameScene& SecretRecipeLevel::Scene() const { return *Self().Get<MiniGameScene>(); }
SecretRecipeEventManager& SecretRecipeLevel::Manager() const {
  return *Self().GetInParents<SecretRecipeEventManager>();
}

void SecretRecipeLevel::StartLevel() {
  isServing = false;
  ShowTickets(false);
  shutterAnimation->Fit(Scene().ScreenWidth());
  // Has to come before the check for a stage, because a finished event has none either and would
  // be sent to the exit.
  if (Manager().IsAllStagesCompleted()) return ShowCompleted(true);
  gameAreaDarken->Self().SetActive(false);
  if (!Manager().Stage()) return Dispatch<MiniGameExitRequested>();
  ShowKitchen();
  ShowBoard();
  // An earlier run may have left the board below the screen or halted it on its way.
  stageController->Self().SetLocalPosition({0, 0});
  Dispatch<MiniGameChangeInputState>(true);
  tutorialController->StartLevel();
}

// The stage is dereferenced unchecked, so callers make sure first that there is one.
void SecretRecipeLevel::ShowKitchen() {
  SecretRecipeEventManager& manager = Manager();
  const int index = manager.CurrentStageIndex();
  kitchenVisualController->SetScene(index);
  kitchenVisualController->Pan().GeneratePanMap(*manager.Stage(), manager.Ingredients(), index);
  Dispatch<SecretRecipeStageChanged>(index);
}

void SecretRecipeLevel::ShowBoard() {
  stageController->Self().SetActive(true);
  stageController->GenerateMap(*Manager().Stage());
}

// At level start the last meal is set up at once, with no movement, for a player returning to a
// finished event. After a meal just served the kitchen already shows it, so the board merely sinks
// away.
void SecretRecipeLevel::ShowCompleted(bool isFromLevelStart) {
  Dispatch<MiniGameChangeInputState>(false);
  if (isFromLevelStart) {
    const int last = Manager().StageCount() - 1;
    kitchenVisualController->SetScene(last);
    kitchenVisualController->ShowUpMeal(last, Manager().LunchOf(last));
    stageController->Self().SetActive(false);
    Darken(DarkAlpha, 0);
  } else {
    Engine::LocalMoveTo(stageController->Self(), {0, BelowScreen}, 0.66f).SetEase(Ease::InBack);
  }
  Dispatch<SecretRecipeEventCompleted>(isFromLevelStart);
}

// Routines are stopped first, so that no waiting one goes on to start animations again while the
// parts are being cleared.
void SecretRecipeLevel::HaltLevel() {
  StopRoutines();
  darkening.Kill();
  Engine::KillTweens(stageController->Self());
  tutorialController->Halt();
  shutterAnimation->Halt();
  stageController->Clear();
  kitchenVisualController->Halt();
}

// The running fade is killed so that two don't pull at the same alpha. The layer is switched off
// after a fade to 0, not before, or the fade wouldn't be seen; at 0.3 it stays on.
void SecretRecipeLevel::Darken(float alpha, float seconds) {
  darkening.Kill();
  gameAreaDarken->Self().SetActive(true);
  darkening = Engine::FadeTo(*gameAreaDarken, alpha, seconds).SetOwner(*this).OnComplete([this, alpha] {
    gameAreaDarken->Self().SetActive(alpha > 0);
  });
}

// A meal is served

Task<> SecretRecipeLevel::Rest(float seconds) {
  // Ends at the given time or as soon as the player has hurried, also when that was before the
  // call.
  const double end = Engine::Time::Now() + seconds;
  co_await Engine::Until([this, end] { return isHurried || Engine::Time::Now() >= end; });
}

Task<> SecretRecipeLevel::ServeMeal(int stage) {
  isServing = true;
  isHurried = false;
  gameAreaDarken->color.a = 0;
  Darken(DarkAlpha, 0.5f);
  co_await Cook(stage);
  isHurried = false;  // the meal itself wants to be seen
  // The lunch comes from the board's own copy of the stage, since the manager already holds the
  // next one.
  kitchenVisualController->ShowUpMeal(stage, stageController->Stage().lunchId);
  PlaySound(AudioEnum::SRE_FoodComplete);
  HapticHelper::Play(HapticType::Success);
  co_await Rest(visualSettings->mealDelay);
  Dispatch<SecretRecipeUpdateChestView>(stage);
  co_await Rest(visualSettings->chestVFXDelay);
  if (Manager().IsAllStagesCompleted()) {
    isServing = false;
    co_return ShowCompleted(false);
  }
  // Serving stays on past this point, so taps can still speed up the shutter until ReplaceBoard is
  // done.
  shutterAnimation->PlayShutterAnimation(Manager().CurrentStageIndex());
}

// The pan's calls return how long they take, and the settings add a pause: 0.4 seconds of lid and
// a delay of 0.2 rest for 0.6. Hurrying drops the rests but skips no step, so the fire is still
// put out and the smoke still plays.
Task<> SecretRecipeLevel::Cook(int stage) {
  const SecretRecipeVisualSettings& delays = *visualSettings;
  SecretRecipeKitchenVisualController& kitchen = *kitchenVisualController;
  co_await Rest(kitchen.Pan().CloseLid([&kitchen, stage] { kitchen.PlayFire(stage); }) + delays.lidCloseDelay);
  co_await Rest(kitchen.Pan().PlayPanCookingAnimation() + delays.panCookingDelay);
  kitchen.StopFire();
  kitchen.PlaySmoke();
  co_await Rest(kitchen.Pan().OpenLid() + delays.lidOpenDelay);
  kitchen.PlayThickSmoke();
  co_await Rest(delays.thickSmokeDelay);
}

// Starts when the shutter hides the kitchen, so the new one can appear at once. The board isn't
// covered, so it sinks out of sight, is rebuilt down there and rises again.
Task<> SecretRecipeLevel::ReplaceBoard() {
  Engine::Object& board = stageController->Self();
  constexpr float Seconds = 0.66f;
  if (!Manager().Stage()) co_return Dispatch<MiniGameExitRequested>();
  Darken(0, 0.3f);
  ShowKitchen();
  co_await Engine::LocalMoveTo(board, {0, BelowScreen}, Seconds).SetEase(Ease::InBack);
  ShowBoard();
  co_await Engine::LocalMoveTo(board, {0, 0}, Seconds).SetEase(Ease::OutBack);
  // Input comes back after the board has settled, so no touch lands on a moving one.
  isServing = false;
  Dispatch<MiniGameChangeInputState>(true);
}

}  // namespace Game
