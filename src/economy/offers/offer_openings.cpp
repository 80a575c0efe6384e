/*
 * Decides from levels played, app sessions and UTC time whether an offer opens by itself on the
 * menu. `IsDue` only reads; `RememberForced` counts openings at a start and `RememberOpened` notes
 * the level, both through references into the offer's saved class.
 */
#include "economy/offers/offer_openings.h"

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/time_manager.h"

namespace Game {
namespace {

std::int64_t PlayedLevels() { return GlobalSaveData::TotalPlayedStoryBasedLevelCount; }

}  // namespace

bool OfferOpenings::IsFirstMenu() {
  const AppState before = AppManager::PreviousAppState();
  return before == AppState::None || before == AppState::Loading;
}

// With 15 for both numbers it is first due at level 15, from wherever the player comes. Seen at
// 16, it is due again after a level from 31 on.
bool OfferOpenings::IsDue() const {
  if (!rule.isOn || AppManager::CurrentAppState() != AppState::Menu) return false;
  if (memory.level < rule.firstLevel) return PlayedLevels() >= rule.firstLevel;
  return IsDueAtStart() ||
         (AppManager::PreviousAppState() == AppState::Gameplay && PlayedLevels() - memory.level >= rule.levelStep);
}

bool OfferOpenings::IsDueAtStart() const {
  if (!IsFirstMenu() || rule.startGap < 0) return false;
  // Session 0 means that none was counted yet. With a gap of 2 and the last one in session 10,
  // session 13 is the first that may open.
  if (memory.session != 0 && GlobalSaveData::AppSessionCount - memory.session <= rule.startGap) return false;
  return (IsNewCycle() ? 0 : memory.startsInCycle) < rule.startsADay;
}

/// Also when the clock was set back meanwhile.
bool OfferOpenings::IsNewCycle() const {
  const Engine::TimeSpan since = TimeManager::GetUtcTime() - memory.cycleStart;
  return since >= Engine::TimeSpan::Days(1) || since < Engine::TimeSpan();
}

// Reads the level noted before this opening, so it belongs before `RememberOpened`; otherwise the
// very first opening would count as one at a start.
void OfferOpenings::RememberForced() const {
  if (memory.level < rule.firstLevel || !IsFirstMenu()) return;  // only those at a start are counted
  if (IsNewCycle()) memory.startsInCycle = 0;
  // The day runs from its first counted opening, not from midnight.
  if (memory.startsInCycle == 0) memory.cycleStart = TimeManager::GetUtcTime();
  ++memory.startsInCycle;
  memory.session = GlobalSaveData::AppSessionCount;
  memory.save();
}

void OfferOpenings::RememberOpened() const {
  memory.level = static_cast<int>(PlayedLevels());
  memory.save();
}

}  // namespace Game
