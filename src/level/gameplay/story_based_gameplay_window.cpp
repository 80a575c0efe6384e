/*
 * Runs the gameplay window for levels that may consist of several boards, each a level object of
 * its own. Opening sets up the progress display and hands the level to the tutorials. When a board
 * is won and the next one is ready, the window closes, takes the new level and opens again without
 * leaving the screen. Most questions about the level go through Properties, StageIndex and
 * StageCount, which read the current level and fall back to plain values when it is absent or of
 * another type.
 */
#include "level/gameplay/story_based_gameplay_window.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/tween.h"
#include "level/core/booster_manager.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/gameplay/hard_level_screen.h"
#include "level/gameplay/stage_progress_ui_animation_container.h"
#include "level/gameplay/story_tutorials.h"
#include "level/modes/story_based_level.h"

namespace UI {

COMPONENT(StoryBasedGameplayWindow)

using Game::GameBaseType;

// Null without a level or when its properties are of another type, so callers must check the
// result.
const Game::StoryBasedLevelProperties* StoryBasedGameplayWindow::Properties() const {
  return Level() ? dynamic_cast<const Game::StoryBasedLevelProperties*>(&Level()->Properties()) : nullptr;
}

Game::LevelDifficulty StoryBasedGameplayWindow::Difficulty() const {
  return Properties() ? Properties()->levelDifficulty : Game::LevelDifficulty::Normal;
}

// Counted from 0. Anything but a StoryBasedLevel counts as its own first board, which together
// with the fallback of 1 in StageCount makes it a level of a single board.
int StoryBasedGameplayWindow::StageIndex() const {
  const auto* level = dynamic_cast<const Game::StoryBasedLevel*>(Level());
  return level ? level->StageIndex() : 0;
}

int StoryBasedGameplayWindow::StageCount() const {
  const auto* level = dynamic_cast<const Game::StoryBasedLevel*>(Level());
  return level && level->Stage() ? level->Stage()->totalStageCount : 1;
}

// A later board continues a level that has already begun, so it skips the start process whatever
// the base class says.
bool StoryBasedGameplayWindow::DontShowStartProcess() const {
  return LevelBasedGameplayWindow::DontShowStartProcess() || StageIndex() > 0;
}

bool StoryBasedGameplayWindow::KeepsCharacterOrder() const {
  if (StoryTutorials::TeachesNames()) return true;
  // The first auto-seat is a gift, and whom it seats must be seen.
  const auto& config = Game::AppManager::CurrentGameplayStartConfig();
  // Either may be absent, and then there is no gift to recognise and the order need not be kept.
  const auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
  if (!config || !gameplay) return false;
  const Game::BoosterManager& boosters = *gameplay->GetBoosterManager();
  // An interrupted level has forgotten the gift, but not whom it seated, nor that this is the first attempt.
  if (config->IsGameStartedFromSave())
    return Game::GlobalSaveData::TryCountOnLastSagaLevel == 1 &&
           boosters.IsBoosterUnlockLevel(Game::BoosterType::AutoSeat) &&
           std::ranges::any_of(Level()->GetSeatingInfos(),
                               [](const auto& info) { return info.reason == "auto_seat"; });
  // On a fresh start the config and the free reward still tell that this is the gift, so the seats
  // need not be searched.
  return config->IsGameStartedWithAutoSeatBooster() &&
         boosters.IsBoosterUnlockLevelAndFreeRewardAvailable(Game::BoosterType::AutoSeat);
}

void StoryBasedGameplayWindow::Initialize(UIItemColoringController& coloring) {
  LevelBasedGameplayWindow::Initialize(coloring);
  tutorials->Prepare(*characterListView, *questionListView);
}

// The tutorials are asked first. The usual handling of a tapped name runs only when they have not
// taken it, so one tap is never handled twice.
void StoryBasedGameplayWindow::OnQuestionListItemLinkClicked(const bool& isPinned, const std::string& characterId) {
  if (!tutorials->TakesName(isPinned, characterId))
    LevelBasedGameplayWindow::OnQuestionListItemLinkClicked(isPinned, characterId);
}

void StoryBasedGameplayWindow::SubscribeSignals() {
  LevelBasedGameplayWindow::SubscribeSignals();
  Listen<NewStagePreparedAfterSuccess>(&StoryBasedGameplayWindow::OnStageSuccessfullyCompleted);
  Listen<Game::StoryBasedTutorialLevelCompleted>(&StoryBasedGameplayWindow::OnLessonOver);
}

// Mirrors SubscribeSignals: each signal added there has to be removed here with the same handler.
void StoryBasedGameplayWindow::UnsubscribeSignals() {
  LevelBasedGameplayWindow::UnsubscribeSignals();
  StopListening<NewStagePreparedAfterSuccess>(&StoryBasedGameplayWindow::OnStageSuccessfullyCompleted);
  StopListening<Game::StoryBasedTutorialLevelCompleted>(&StoryBasedGameplayWindow::OnLessonOver);
}

void StoryBasedGameplayWindow::OnOpened(bool, bool fromSave) {
  stageProgress->Self().SetActive(StageCount() > 1);
  // A later board reached by winning skips this, because the display is already set up and
  // OnStageSuccessfullyCompleted animates it onwards. A level restored from a save may begin at
  // any board, so it is set up at that index.
  if (StageCount() > 1 && (StageIndex() == 0 || fromSave))
    stageProgress->Initialize(Difficulty(), StageIndex(), StageCount());
  tutorials->Open(*Level(), fromSave);
}

void StoryBasedGameplayWindow::OnClosed() {
  stageProgress->Self().SetActive(false);
  firstWin->SetActive(false);
  tutorials->Close();
}

void StoryBasedGameplayWindow::OnLessonOver(bool won) {
  firstWin->SetActive(won);
  // Grows from 0.4 to full size, and OutBack overshoots slightly before it settles.
  if (won) Engine::ScaleTo(*firstWin, 1, 0.4f).From(0.4f).SetEase(Engine::Ease::OutBack);
}

void StoryBasedGameplayWindow::GameplayFinished() {
  LevelBasedGameplayWindow::GameplayFinished();
  tutorials->Close();
}

Engine::Task<> StoryBasedGameplayWindow::PlayIntro(bool isResume, bool fromSave) {
  // Only the first board has an intro. The check comes before everything else, so later boards
  // also skip the one of the base class.
  if (StageIndex() > 0) co_return;
  // The difficulty is announced only on a fresh start, not on a resume or from a save. The base
  // intro waits until that screen has finished.
  if (!isResume && !fromSave && Difficulty() != Game::LevelDifficulty::Normal) {
    PrepareExtraLifeIntro();
    co_await hardLevelScreen->Play(Difficulty());
  }
  co_await LevelBasedGameplayWindow::PlayIntro(isResume, fromSave);
}

void StoryBasedGameplayWindow::OnStageSuccessfullyCompleted(const GameBaseType& type,
                                                            const Engine::Ref<Game::LevelBase>& next) {
  auto* level = dynamic_cast<Game::QuestionBasedLevel*>(next.Get());
  // The signal also serves other modes, so the type is checked as well as the class of the next
  // level.
  if (!level || (type != GameBaseType::StoryBased && type != GameBaseType::SeatLeague)) return;
  // The order matters: the old board is closed while its level is still set, then the level is
  // replaced, and only then is the window opened on it.
  OnUIClose();
  SetProperties(*level, false);
  OnUIOpen(false, false);
  // StageIndex now counts in the new level. On entering the second board it is 1, so the animation
  // runs from 0 to 1.
  if (StageCount() > 1) stageProgress->AnimateStageProgress(StageIndex() - 1, StageIndex());
}

void StoryBasedGameplayWindow::SetLevelText() {
  if (!Properties()) return;
  const GameBaseType type = Properties()->GetGameBaseType();
  levelTitle->SetActive(type != GameBaseType::StoryBasedTutorial);
  if (type == GameBaseType::StoryBasedTutorial) return;
  const bool isLeague = type == GameBaseType::SeatLeague;
  // The league counts its own rounds, while the story shows the player's saved level number.
  const std::int64_t number = isLeague ? Properties()->levelProgressIndex : Game::GlobalSaveData::Level.Amount();
  levelText->SetTerm(isLeague ? roundTextLocalizedString : levelTextLocalizedString,
                     {{"LVL_COUNT", std::to_string(number)}});
}

}  // namespace UI
