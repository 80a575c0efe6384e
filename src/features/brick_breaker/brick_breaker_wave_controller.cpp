/*
 * Plays the wave's clip and turns its named events into flags that two tasks wait for. Rise starts
 * the clip and ends at the top; Fall is awaited after it and ends when the clip has run out.
 * Between them, each reflow event passes its row on to the level.
 */
#include "features/brick_breaker/brick_breaker_wave_controller.h"

#include "app/audio_manager.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/brick_breaker/brick_breaker_level.h"
#include "features/mini_games/mini_game_signals.h"

namespace Game {

COMPONENT(BrickBreakerWaveController)

void BrickBreakerWaveController::OnCreate() {
  Listen(waveAnimation->Happened, &BrickBreakerWaveController::OnHappened);
  // Who taps doesn't want to wait.
  Listen<MiniGamePointerDown>([this] {
    if (IsRunning() && !isComplete) waveAnimation->SetSpeed(2.5f);
  });
}

void BrickBreakerWaveController::OnHappened(const Engine::ClipEvent& event) {
  if (event.name == "OnWaveTop") isOnTop = true;
  if (event.name == "WaveReflow")
    Self().GetInParents<BrickBreakerLevel>()->OnWaveReflow(static_cast<int>(event.value));
  if (event.name == "OnWaveComplete") isComplete = true;
}

Engine::Task<> BrickBreakerWaveController::Rise(std::string words, bool isReward) {
  // Cleared before the clip starts; flags left from the last wave would end both waits at once.
  isOnTop = isComplete = false;
  waveText->SetText(words);
  woodSpriteRenderer->sprite = isReward ? rewardWoodSprite : regularWoodSprite;
  Self().SetActive(true);
  soundId = PlaySound(AudioEnum::BB_WaveAppear);
  waveAnimation->Play("Wave");
  co_await Engine::Until([this] { return isOnTop; });
}

Engine::Task<> BrickBreakerWaveController::Fall() {
  co_await Engine::Until([this] { return isComplete; });
  // The sound is forgotten, not stopped, so a later HideWave won't stop it.
  soundId = -1;
  Self().SetActive(false);
}

void BrickBreakerWaveController::HideWave() {
  // Also releases a Fall that is still waiting.
  isComplete = true;
  if (soundId >= 0) StopSound(std::exchange(soundId, -1));
  Self().SetActive(false);
}

}  // namespace Game
