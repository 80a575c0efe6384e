/*
 * Keeps earned chests as one saved JSON list and gives out their contents when they are opened. A
 * new chest travels as a signal to a listener that appends it to the list. Before the first menu
 * of a run nothing is announced; that menu then announces the whole list, and later chests are
 * announced as they come.
 */
#include "economy/chests.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/diff_reason.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "economy/rewards/reward_signals.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(ChestRewardsData)
RECORD(ChestData)
RECORD(DiffedChestData)
SAVED_CLASS(ChestSaveData)
COMPONENT(ChestManager)

using Engine::Dispatch;
using SDK::SaveManager;

std::vector<DiffedChestData> ChestSaveData::SavedChests() {
  // Text that can't be parsed counts as an empty list.
  return NullableJsonParser<std::vector<DiffedChestData>>::Parse(savedChestJson)
      .value_or(std::vector<DiffedChestData>());
}

void ChestSaveData::SetSavedChests(const std::vector<DiffedChestData>& to) {
  savedChestJson = Engine::ToJsonText(to);
  SaveManager::SaveField(&savedChestJson);
}

void ChestManager::OnCreate() {
  // GiveChest stores nothing itself; the chest reaches the save only through this listener.
  Listen<GeneratePredefinedChest>([](const DiffedChestData& chest) {
    auto chests = ChestSaveData::SavedChests();
    chests.push_back(chest);
    ChestSaveData::SetSavedChests(chests);
  });
  isMenuToCome = true;
  Listen<AppStateChanged>([](AppState, AppState now) {
    // The flag is cleared only when the state is Menu, because the exchange isn't evaluated
    // otherwise. Later visits to the menu find it false and return.
    if (now != AppState::Menu || !std::exchange(isMenuToCome, false)) return;
    for (const DiffedChestData& chest : ChestSaveData::SavedChests()) Dispatch<ChestToBeOpened>(chest.chestData);
  });
}

void ChestManager::GiveChest(const ChestData& chest, const DiffInfo& why) {
  Dispatch<GeneratePredefinedChest>(DiffedChestData{chest, why});
  // While the first menu is still to come, its listener will announce the stored chest, and a
  // signal here would announce it twice.
  if (!isMenuToCome) Dispatch<ChestToBeOpened>(chest);
}

std::optional<DiffedChestData> ChestManager::OpenChest(ChestType type) {
  auto chests = ChestSaveData::SavedChests();
  // New chests are appended, so the first match is the oldest.
  const auto found = std::find_if(chests.begin(), chests.end(), [type](const DiffedChestData& chest) {
    return chest.chestData.chestType == type;
  });
  if (found == chests.end()) {
    AppLog::Error("No saved chest of type: " + std::string(Engine::NameOf(type)) + " found", "OpenChest");
    return {};
  }
  // Copied because erase invalidates the iterator and the contents are still needed.
  const DiffedChestData opened = *found;
  chests.erase(found);
  // Removal and rewards belong to one write, so that a save can't hold the rewards together with
  // the unopened chest, or lack both.
  SaveManager::SaveTogether([&] {
    ChestSaveData::SetSavedChests(chests);
    for (const RewardData& reward : opened.chestData.chestRewardData.slots) GiveReward(reward, opened.diffInfo);
  });
  Dispatch<EnqueueRunRewards>();
  return opened;
}

}  // namespace Game
