/*
 * Moves a level through its life and keeps the flags that tell where it stands. A step that
 * changes flags writes them first, then calls the subclass hook, and fires the event last, so the
 * controller finds the level already changed. Pauses are held as a list of reasons, and a resume
 * wipes the finished and success marks.
 */
#include "level/core/level_base.h"

#include <algorithm>

#include "engine/graphics/camera.h"
#include "engine/graphics/texture.h"
#include "level/core/play_on_offer.h"
#include "sdk/core/save_manager.h"

namespace Game {

void LevelBase::PrepareLevel() {
  OnLevelPrepared();
  LevelPrepared();
}

void LevelBase::StartLevel() {
  const bool wasPaused = paused;
  paused = success = finished = false;
  if (wasPaused) return ResumeLevel({});
  OnLevelStarted();
  FireStarted();
}

void LevelBase::FireStarted() { LevelStarted(); }

void LevelBase::PauseLevel(std::string_view reason) {
  if (std::find(pauseReasons.begin(), pauseReasons.end(), reason) == pauseReasons.end())
    pauseReasons.emplace_back(reason);
  if (paused) return;
  paused = true;
  OnLevelPaused();
  LevelPaused();
}

void LevelBase::UnPauseLevel(std::string_view reason) {
  std::erase(pauseReasons, reason);
  // With "a" and "b" held, lifting "a" leaves one reason and returns here; lifting "b" empties the
  // list and the level runs again.
  if (!paused || !pauseReasons.empty()) return;
  paused = false;
  OnLevelUnPaused();
  LevelUnPaused();
}

void LevelBase::ResumeLevel(const Context& context) {
  paused = success = finished = false;
  OnLevelResumed(context);
  LevelResumed(context);
}

void LevelBase::FinishLevel(bool result, LevelEndingCondition condition, bool immediate) {
  finished = true;
  endingCondition = condition;
  success = result;
  // What is told of it goes out with what it brings: after a kill between them it would be won, and told, again.
  SDK::SaveManager::SaveTogether([&] {
    OnLevelFinished(result, immediate);
    LevelFinished(result);
  });
}

void LevelBase::HaltLevel(const std::string& reason) {
  success = false;
  finished = true;
  OnLevelHalted(reason);
  LevelHalted(reason);
}

void LevelBase::HideLevel() {
  for (const auto& camera : {levelCamera, ignorePPSCamera})
    if (camera) camera->SetEnabled(false);
}

std::shared_ptr<Engine::Texture> LevelBase::CaptureBoard(int width) const {
  // A width of 540 at an aspect of 0.5 gives a height of 1080; the cast drops a fraction.
  const auto height = static_cast<int>(static_cast<float>(width) / levelCamera->Aspect());
  const bool hasMore = ignorePPSCamera && ignorePPSCamera->IsRunning();
  return levelCamera->Capture(width, height, hasMore ? ignorePPSCamera.Get() : nullptr);
}

}  // namespace Game
