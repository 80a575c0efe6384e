/*
 * Runs the beach as a chain of coroutines. StartLevel starts BringStage, which lays out the stage
 * under a wave and then opens play; OnStageOver starts GoOn, which records the win, brings a chest
 * if one is due, and then the next stage. The flag isPlaying ties them together: it allows aiming
 * and lets a stage end just once. A throw is computed to its end and committed before a ball is
 * seen flying.
 */
#include "features/brick_breaker/brick_breaker_level.h"

#include <algorithm>

#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/canvas.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/brick_breaker/brick_breaker_gameplay_popup.h"
#include "features/brick_breaker/brick_breaker_reward_stage_controller.h"
#include "features/brick_breaker/brick_breaker_signals.h"
#include "features/brick_breaker/brick_breaker_tutorial_controller.h"
#include "features/brick_breaker/brick_breaker_wave_controller.h"
#include "features/mini_games/mini_game_scene.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/frame/ui_frame.h"

namespace Game {

COMPONENT(BrickBreakerLevel)
COMPONENT(BrickBreakerGameplayController)
COMPONENT(BrickBreakerCameraController)

using Engine::Dispatch;
using Engine::Localise;
using Engine::Task;
using Save = BrickBreakerEventSaveData;

std::string BrickBreakerGameplayController::Music() const {
  return BrickBreakerEventRemoteConfig::EnableBackgroundMusic ? MiniGameGameplayController::Music() : "";
}

void BrickBreakerCameraController::Fit() {
  // The size is half the height of the view. At an aspect of 0.5 the width needs 12.6 / 0.5 =
  // 25.2, less than 28.1, so the size is 14.05; at 0.4 it needs 31.5, and the size becomes 15.75.
  camera->size = std::max(leastHeight, leastWidth / camera->Aspect()) / 2;
  const Engine::Vec3 place = Self().LocalPosition();
  // Half a height below the top, so the upper edge stays at 11.1 and a taller view only shows more
  // at the bottom. With a size of 14.05 the centre lies at -2.95.
  Self().SetLocalPosition({place.x, top - camera->size, place.z});
}

// The start

BrickBreakerEventManager& BrickBreakerLevel::Manager() const {
  return *Self().GetInParents<BrickBreakerEventManager>();
}
MiniGameScene& BrickBreakerLevel::Scene() const { return *Self().Get<MiniGameScene>(); }

void BrickBreakerLevel::StartLevel() {
  waveController->HideWave();
  rewardStageController->Halt();
  ShowTickets(false);
  const bool isCompleted = Manager().IsCurrentEventCompleted();
  // Already dark when the level opens on a finished event: FinishEvent finds it active and leaves
  // out the fade.
  completedDarken->Self().SetActive(isCompleted);
  if (isCompleted) return FinishEvent(true);
  StartRoutine(BringStage());
}

void BrickBreakerLevel::HaltLevel() {
  // Goes first, so that an OnStageOver that comes while the parts halt can't start GoOn.
  isPlaying = false;
  tutorialController->Halt();
  cannonController->Halt();
  stageController->Halt();
  rewardStageController->Halt();
  waveController->HideWave();
  StopRoutines();
}

// From wave to wave

std::string BrickBreakerLevel::StageTitle() const {
  // Of 10 stages, index 8 is titled as stage 9, and index 9 as the boss.
  const int stage = Manager().CurrentStageIndex() + 1;
  if (stage == Manager().StageCount()) return Localise("BrickBreaker/Boss");
  return Localise("BrickBreaker/Stage") + " " + std::to_string(stage);
}

Task<> BrickBreakerLevel::BringStage() {
  // Kept in a local, since the saved flag turns true below while the later steps still need to
  // know whether a wave came.
  const bool isShown = Save::IsCurrentWaveShown;
  if (!isShown) {
    const std::string words = StageTitle();
    co_await waveController->Rise(words, false);
    // A chest from BringChest still stands here. It goes only now that the wave is up, and the
    // signal lets the chest button change at the same moment.
    if (rewardStageController->Self().IsActive()) {
      rewardStageController->Halt();
      Dispatch<RewardWaveAnimationCompleted>();
    }
    // Saved before the wave falls: who leaves now finds the stage standing next time, without the
    // wave.
    Save::IsCurrentWaveShown = true;
    SDK::SaveManager::SaveField(&Save::IsCurrentWaveShown);
  }
  // Without a field there is nothing to play. The exit is asked for, and isPlaying stays false.
  auto field = Manager().MakeField();
  if (!field) {
    Dispatch<MiniGameExitRequested>();
    co_return;
  }
  stageController->GenerateMap(std::move(*field), !isShown);
  if (!isShown) co_await waveController->Fall();
  isPlaying = true;
  tutorialController->OnInputEnabled();
}

void BrickBreakerLevel::OnWaveReflow(int row) { stageController->OnWaveReflow(row); }

// Takes the chest by value, so the coroutine has its own copy over all its waits. The stage makes
// way for the chest between Rise and Fall, while the wave hides both.
Task<> BrickBreakerLevel::BringChest(ChestData chest) {
  const std::string words = Localise("BrickBreaker/Treasure");
  co_await waveController->Rise(words, true);
  stageController->Halt();
  rewardStageController->Initialize(chest);
  co_await waveController->Fall();
  co_await rewardStageController->DigOut();
}

void BrickBreakerLevel::OnStageOver() {
  // Only the first call after play was opened gets through, so a stage can't be counted twice.
  if (!std::exchange(isPlaying, false)) return;
  StartRoutine(GoOn());
}

Task<> BrickBreakerLevel::GoOn() {
  // Asked before OnStageCompleted moves the index. At index 4 this looks behind stage 5, the one
  // just won; afterwards it would look behind stage 6.
  const auto* behind = Manager().ChestBehind(Manager().CurrentStageIndex() + 1);
  Manager().OnStageCompleted();
  Dispatch<BrickBreakerStageCompleted>();
  if (Manager().IsCurrentEventCompleted()) {
    FinishEvent(false);
    co_return;
  }
  waveClearParticles->Play();
  if (behind) co_await BringChest(behind->chestData);
  co_await BringStage();
}

void BrickBreakerLevel::FinishEvent(bool isFromLevelStart) {
  Engine::Object& dark = completedDarken->Self();
  if (!dark.IsActive()) {
    // The alpha set in the scene is the goal of the fade, so it has to be read before it is set to
    // 0.
    const float alpha = completedDarken->color.a;
    dark.SetActive(true);
    completedDarken->color.a = 0;
    Engine::FadeTo(*completedDarken, alpha, 0.6f);
  }
  Dispatch<BrickBreakerEventCompleted>(isFromLevelStart);
}

// The cannon

bool BrickBreakerLevel::CanAim() const {
  return isPlaying && !Field().IsThrowing() && !Field().IsCleared() && tutorialController->CanAim();
}

void BrickBreakerLevel::Throw(float angle) {
  // The throw is played out on a copy, and its result is committed first. If the manager refuses,
  // the stage, the tickets and the tutorial stay untouched; otherwise the visible throw only shows
  // what is settled already.
  BrickBreakerField thrown = Field();
  thrown.Throw(angle);
  if (!Manager().CommitThrow(thrown.Settled(), thrown.ThrowAmount())) return;
  stageController->Throw(angle);
  ShowTickets(true);
  tutorialController->OnBallThrown();
}

void BrickBreakerLevel::OnAllBallsStopped() { tutorialController->OnAllBallsStopped(); }

Engine::Vec2 BrickBreakerLevel::BallCounterPlace() const {
  const auto* screen =
      UI::UIFrame::Instance()->GetScreen<UI::BrickBreakerGameplayPopup>(UI::ScreenId::BrickBreakerGameplayPopup);
  const Engine::Vec2 view = Engine::ScreenCanvas::Get().WorldToView(screen->BallCounter().Position());
  return Scene().LevelCamera().ViewToWorld(view);
}

}  // namespace Game
