/*
 * Redraws the chapter display from what the managers say at that moment. Three signals lead to the
 * same method, which reads everything anew, so their order doesn't matter. It first chooses
 * between the chapter and the story-over words, then fills in title, count and bar if the chapter
 * system is active.
 */
#include "menu/chapter_system_visual_controller.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "level/level_signals.h"
#include "level/modes/chapter_system_manager.h"
#include "level/modes/story_based_level_manager.h"

namespace UI {

COMPONENT(ChapterSystemVisualController)

void ChapterSystemVisualController::OnCreate() {
  Listen<UpdateChapterUI>(&ChapterSystemVisualController::SetUpChapterUI);
  Listen<RemoteConfigRefetchApplied>(&ChapterSystemVisualController::SetUpChapterUI);
  Listen<Game::SeatLeagueStatusChanged>(&ChapterSystemVisualController::SetUpChapterUI);
}

void ChapterSystemVisualController::SetUpChapterUI() {
  const auto* story = AppManager::GetManager<Game::StoryBasedLevelManager>();
  const auto* league = AppManager::GetManager<Game::SeatLeagueManager>();
  // In the league the chapters go on.
  const bool isStoryOver = story && !story->Active() && !(league && league->IsStarted());
  const auto* chapters = AppManager::GetManager<Game::ChapterSystemManager>();
  const bool isActive = chapters && chapters->ChapterSystemActive();
  // The label serves both views, so it goes only when neither the chapter system is active nor the
  // story over.
  label->SetActive(isActive || isStoryOver);
  chapter->SetActive(!isStoryOver);
  storyOverText->Self().SetActive(isStoryOver);
  storyOverText->SetTerm(Game::SeatLeagueManager::StoryOverTerm());
  // Past this line `chapters` can't be null, because `isActive` includes that check.
  if (!isActive) return;
  const int progress = Game::ChapterSystemSaveData::ChapterProgress, limit = chapters->ChapterLevelLimit();
  title->SetTerm("Menu/Chapter", {{"CHAPTER_COUNT", std::to_string(chapters->CurrentChapter())}});
  chapterProgressText->SetText(std::to_string(progress) + "/" + std::to_string(limit));
  // The casts keep the fraction: 3 of 8 levels give 0.375. Progress above the limit stays at 1,
  // and a limit of 0 shows a full bar instead of dividing by it.
  bar->fillAmount =
      limit > 0 ? std::clamp(static_cast<float>(progress) / static_cast<float>(limit), 0.0f, 1.0f) : 1;
}

}  // namespace UI
