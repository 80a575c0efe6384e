/*
 * Fills the seats with the coming levels and, after a win, plays the step to the next one. For
 * that it first shows the state from before the win, then starts each seat with the data it is to
 * end with, and a shared counter frees the input when the last seat reports its end. SetMoving is
 * the common way to block and to free, and freeing also puts the figure back.
 */
#include "menu/saga_map.h"

#include <algorithm>
#include <memory>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "level/modes/story_based_level_manager.h"
#include "level/modes/story_level_save_data.h"

namespace UI {

COMPONENT(SagaMap)

namespace {

/// The seats behind these are too far away to be seen moving.
constexpr int MostAnimated = 4;

bool IsComingSoon(int levelNumber) {
  const auto* story = AppManager::GetManager<StoryBasedLevelManager>();
  if (SeatLeagueSaveData::Status == LeagueStatus::Started) return false;
  // With 100 levels in the story, 101 still counts as a level and 102 is the first that is coming
  // soon. A started league has no such end.
  return story && levelNumber > story->TotalLevelCount() + 1;
}

}  // namespace

bool SagaMap::IsMovingOn(const Arrival& arrival) {
  return StoryBasedLevelSaveData::IsTutorialCompleted && arrival.returnState == ReturnToMenuState::Win &&
         !arrival.isLeagueStatusChanged && arrival.currentLevelNumber != arrival.previousLevelNumber &&
         GlobalSaveData::LastGameBaseType != GameBaseType::SeriesBased;
}

void SagaMap::AdjustSagaMap(const Arrival& arrival) {
  if (!IsMovingOn(arrival)) return UpdateSagaMap(arrival.nextLevels, arrival.currentLevelNumber);
  LevelDifficulty previous = LevelDifficulty::Normal;
  // The answer is written to a local variable, so it has to come before Dispatch returns; without
  // one the difficulty stays Normal.
  Engine::Dispatch<RequestPreviousLevelDifficulty>([&](LevelDifficulty difficulty) { previous = difficulty; });
  UpdateSagaMapWithAnimation(previous, arrival.nextLevels, arrival.currentLevelNumber);
}

SagaMapItemData SagaMap::DataFor(int index, const Difficulties& difficulties, int firstLevelNumber) const {
  SagaMapItemData data;
  data.currentLevelNumber = firstLevelNumber + index;
  data.isActive = index == 0;
  data.isComingSoon = IsComingSoon(data.currentLevelNumber);
  const auto place = static_cast<std::size_t>(index);
  if (!data.isComingSoon && place < difficulties.size()) data.levelDifficulty = difficulties[place];
  const auto* league = AppManager::GetManager<SeatLeagueManager>();
  data.isLeague = league && league->IsStarted();
  if (data.isLeague && data.levelDifficulty != LevelDifficulty::Normal)
    data.progressAmount = league->GetWinProgressAmount(data.levelDifficulty);
  return data;
}

void SagaMap::UpdateSagaMap(const Difficulties& next, int currentLevel) {
  SetMoving(false);
  for (int i = 0; const auto& item : sagaMapItems) {
    item->UpdateSagaMapItem(DataFor(i, next, currentLevel));
    ++i;
  }
}

void SagaMap::UpdateSagaMapWithAnimation(LevelDifficulty previous, const Difficulties& next, int currentLevel) {
  Difficulties before = next;
  before.insert(before.begin(), previous);
  const int count = GetSagaMapItemCount(), animated = std::min(count, MostAnimated);
  // Arriving at level 12, the seats first show 11, 12, 13 and so on, with the previous difficulty
  // put in front so that each still belongs to its number.
  UpdateSagaMap(before, currentLevel - 1);
  SetMoving(true);
  // Counts all seats, also those that don't move, since they report too.
  const auto moving = std::make_shared<int>(count);
  const auto ended = [this, moving] {
    if (--*moving == 0) SetMoving(false);
  };
  for (int i = 0; const auto& item : sagaMapItems) {
    // Each seat moves to the one before it. The first has none and gets the second instead, from
    // whose distance it reckons when it will be hit; a lone seat gets itself.
    const auto below = sagaMapItems[static_cast<std::size_t>(i == 0 ? std::min(1, count - 1) : i - 1)]->RestPlace();
    item->PlayAnim(i, animated, below, DataFor(i, next, currentLevel), ended);
    ++i;
  }
  MoveFigure();
}

void SagaMap::MoveFigure() {
  if (!figure) return;
  const Engine::Sequence hop;
  hop.Append(Engine::AnchorTo(*figure, figurePlace + Engine::Vec2{0, 150}, 0.5f).SetEase(Engine::Ease::OutCirc));
  hop.Wait(0.45f);
  hop.Append(Engine::AnchorTo(*figure, figurePlace, 0.3f).SetEase(Engine::Ease::OutBounce));
  figureMovement = hop;
}

void SagaMap::SetMoving(bool to) {
  if (raycastBlockerImage) raycastBlockerImage->SetActive(to);
  if (to || !figure) return;
  // Killed before the figure is put back, or the movement could carry it off again.
  figureMovement.Kill();
  figure->SetAnchoredPosition(figurePlace);
}

// The seats cut off their own movements when disabled, so the blocker must not wait for their
// reports.
void SagaMap::OnDisable() { SetMoving(false); }

}  // namespace UI
