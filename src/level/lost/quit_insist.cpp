/*
 * Puts the losses of giving up before the player one at a time. Initialize takes the limit and the
 * priority queue for its screen, Prepare filters that queue through ShouldInsist into the current
 * round, and each ShowNext swaps one view for the next or raises InsistEnd. The order matters:
 * without Prepare the round is empty, and ShowNext ends it at once.
 */
#include "level/lost/quit_insist.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/player_health_remote_configs.h"
#include "app/screen_id.h"
#include "economy/multiplier_booster_manager.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/core/gameplay_controller.h"
#include "level/gameplay/stage_progress_ui_animation_container.h"
#include "level/level_flow.h"
#include "level/modes/story_based_level.h"

namespace UI {

REMOTE_CLASS(QuitLevelRemoteConfig)
COMPONENT(DefaultQuitInsistProvider)
COMPONENT(WinStreakGiftQuitInsistProvider)
COMPONENT(StagedFailQuitInsistProvider)
COMPONENT(QuitInsistUIController)

using Game::GameBaseType;
using Save = Game::GlobalSaveData;
using PreLevel = Game::PreLevelPopupRemoteConfigs;
using Type = QuitInsistType;

namespace {

/// The level in play, if it may have several boards.
const Game::StoryBasedLevel* Played() {
  // Null when the current level is of another type, so callers test the result before using it.
  const auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
  return dynamic_cast<const Game::StoryBasedLevel*>(gameplay->GetMultipleLevelManager()->CurrentLevel());
}

}  // namespace

void DefaultQuitInsistProvider::Show(GameBaseType type) {
  AQuitInsistProvider::Show(type);
  // A life is named only if health is on, the level wasn't begun with unlimited health and
  // something is at stake. Exactly one of the two containers is active afterwards.
  const bool costsLife = Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled &&
                         !Save::Health.IsGameplayStartedWithUnlimitedHealth && Game::LevelFlow::IsAtStake();
  healthInsistContainer->SetActive(costsLife);
  quitInsistContainer->SetActive(!costsLife);
}

bool WinStreakGiftQuitInsistProvider::ShouldInsist(GameBaseType) const {
  return Game::MultiplierBoosterManager::IsGivenForWins() && Save::WinStreakCountForGift > 0 &&
         Game::LevelFlow::IsAtStake();
}

void WinStreakGiftQuitInsistProvider::Show(GameBaseType type) {
  AQuitInsistProvider::Show(type);
  const int target = PreLevel::TargetWinStreakCountForGift, count = Save::WinStreakCountForGift;
  // The inner max keeps the upper bound from falling below 0, which std::clamp doesn't allow. With
  // a target of 5, a count of 3 reads "3/5" and speaks of progress; a count of 7 reads "5/5" and
  // speaks of the multiplier.
  progressText->SetText(std::to_string(std::clamp(count, 0, std::max(target, 0))) + "/" + std::to_string(target));
  description->SetTerm(count < target ? loseProgressStr : loseMultiplierStr);
}

bool StagedFailQuitInsistProvider::ShouldInsist(GameBaseType) const {
  return Played() && Played()->StageIndex() > 0;
}

void StagedFailQuitInsistProvider::Show(GameBaseType type) {
  AQuitInsistProvider::Show(type);
  LoseStages();
}

void StagedFailQuitInsistProvider::Hide() {
  stages->ResetAllStages();
  AQuitInsistProvider::Hide();
}

// Hands itself on as the completion callback, which makes the loop. The level is looked up anew
// each round, and the loop ends once there is no staged level or no stage.
void StagedFailQuitInsistProvider::LoseStages() {
  const Game::StoryBasedLevel* level = Played();
  const auto* about = level ? dynamic_cast<const Game::StoryBasedLevelProperties*>(&level->Properties()) : nullptr;
  if (!about || !level->Stage()) return;
  stages->Initialize(about->levelDifficulty, level->StageIndex(), level->Stage()->totalStageCount);
  stages->AnimateStageReversedProgress(level->StageIndex(), 0, [this] { LoseStages(); });
}

void QuitInsistUIController::Initialize(ScreenId screen) {
  // Only the first call counts; a later one returns here even if it names another screen.
  if (std::exchange(initialized, true)) return;
  const bool quit = screen == ScreenId::QuitLevelPopup;
  using Config = QuitLevelRemoteConfig;
  maxCount = quit ? Config::QuitInsistMaxCount : Config::InsistOnFailMaxCount;
  // Text that can't be parsed leaves an empty queue, and Prepare then falls back to the default
  // question.
  if (!Engine::FromJsonText(quit ? Config::QuitInsistPriorityQueueJson : Config::InsistOnFailPriorityQueueJson,
                            priorityQueue))
    priorityQueue.clear();
}

AQuitInsistProvider* QuitInsistUIController::Provider(Type type) const {
  for (const auto& provider : quitInsists)
    if (provider && provider->QuitInsistType() == type) return provider.Get();
  return nullptr;
}

bool QuitInsistUIController::Insists(Type type) const {
  return std::find(current.begin(), current.end(), type) != current.end();
}

void QuitInsistUIController::Prepare(GameBaseType type) {
  gameBaseType = type;
  shown = 0;
  current.clear();
  // Keeps the order of the queue and passes over kinds for which no view is set.
  for (const Type next : priorityQueue)
    if (const auto* provider = Provider(next); provider && provider->ShouldInsist(type)) current.push_back(next);
  if (current.empty()) current.push_back(Type::Default);
}

void QuitInsistUIController::HideCurrent() {
  if (shown == 0) return;
  if (auto* provider = Provider(current[static_cast<std::size_t>(shown - 1)])) provider->Hide();
}

void QuitInsistUIController::ShowNext() {
  HideCurrent();
  // With a limit of 2 and three kinds in the round, two calls show a view and the third ends the
  // round.
  if (shown >= std::min(maxCount, static_cast<int>(current.size()))) return InsistEnd();
  const Type next = current[static_cast<std::size_t>(shown++)];
  if (auto* provider = Provider(next)) provider->Show(gameBaseType);
  InsistShow(next);
}

void QuitInsistUIController::HideAll() {
  for (const auto& provider : quitInsists)
    if (provider) provider->Hide();
}

}  // namespace UI
