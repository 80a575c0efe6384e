/*
 * Fills the list of a cycle's prizes and draws its rows. The popup makes one entry for the chest
 * and one for each stage from the game's progress, and each row sets its whole look from the entry
 * it is given. Reward visuals come from a shared pool, and a row returns its own before it shows
 * others and when it is destroyed.
 */
#include "features/mini_games/mini_game_reward_track.h"

#include "app/game_event_types.h"
#include "app/item_sprites.h"
#include "economy/rewards/reward_item_container.h"
#include "economy/rewards/tooltip_popup.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "features/mini_games/mini_game_screens.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/lists/optimized_scroll_rect.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(MiniGameRewardInfoPopup)
COMPONENT(MiniGameRewardItem)

using Entry = OptimizedScrollViewRewardItemData;

// The list

void MiniGameRewardInfoPopup::On_UIOpen() {
  // When the popup is merely seen again, the list keeps its entries and its scroll position.
  if (IsSeenAgain()) return;
  const auto* game = FindMiniGame(miniGame);
  if (!game) return;
  const int count = game->StageCount(), current = game->CurrentStageIndex();
  const Game::ChestData chest = game->FinalChest();
  // Stage indices count from 0, the numbers shown from 1. With 5 stages and `current` at 2, the
  // chest stands at index 0 with number 6, followed by stages 5 to 1. Numbers 1 and 2 are claimed
  // and 3 is the current one. The chest counts as claimed once `current` reaches 5.
  ScrollViewEntries entries{std::make_shared<Entry>(chest.chestRewardData.slots, current >= count, false, count + 1,
                                                    true, chest.chestType)};
  for (int stage = count - 1; stage >= 0; --stage)
    entries.push_back(std::make_shared<Entry>(game->StageRewards(stage), stage < current, stage == current,
                                              stage + 1, false, chest.chestType));
  scrollRect->UpdateData(entries);
  // What was won last stands at the bottom, and above it what comes now.
  scrollRect->SetItemPositionFromItemIndex(std::min(count, count + 1 - current), TargetPosition::Bottom);
}

void MiniGameRewardInfoPopup::On_UIClose() { Engine::Dispatch<Game::MiniGameRewardInfoPopupClosed>(); }

// A row

void MiniGameRewardItem::OnCreate() { Listen(chestButton->Clicked, &MiniGameRewardItem::OnChestClicked); }

// The cast isn't checked, so the list may hold no other kind of entry for these rows.
const Entry& MiniGameRewardItem::Entry() const { return static_cast<const UI::Entry&>(*ScrollViewItemData()); }

void MiniGameRewardItem::OnItemChanged(const OptimizedScrollViewItemData&) {
  // A row can be given one entry after another, so each part is switched both on and off here and
  // nothing is left over from the last entry.
  const auto& entry = Entry();
  const bool isChest = entry.IsChestVisual;
  stageNumberText->SetText(std::to_string(entry.StageNumber));
  stageNumberText->Self().SetActive(!isChest);
  stageNumberBackground->SetSprite(entry.IsClaimed || entry.IsCurrent ? claimedSprite : notClaimedSprite);
  chestStarMark->SetActive(isChest);
  place->SetActive(!isChest);
  currentStage->SetActive(entry.IsCurrent);
  lockObject->SetActive(!isChest && !entry.IsClaimed && !entry.IsCurrent);
  checkMark->SetActive(!isChest && entry.IsClaimed);
  chestButton->Self().SetActive(isChest);
  if (isChest) chestImage->SetSprite(Game::ChestSprite(entry.ChestType, entry.IsClaimed));
  // A chest or a claimed stage passes an empty list, which still clears the visuals of the entry
  // before.
  ShowRewards(isChest || entry.IsClaimed ? std::vector<Game::RewardData>() : entry.RewardData);
}

void MiniGameRewardItem::ShowRewards(const std::vector<Game::RewardData>& rewards) {
  ReleaseRewards();
  auto* pool = RewardContainerPoolManager::Instance();
  if (!pool) return;
  // The rewards share the width equally: with four, each gets 0.25 and the second spans 0.25 to
  // 0.5. The maximum avoids a division by zero for an empty list.
  const float share = 1 / static_cast<float>(std::max<std::size_t>(rewards.size(), 1));
  float left = 0;
  for (const Game::RewardData& reward : rewards) {
    auto* item = pool->GetRewardVisualItemFromPool(reward, *rewardsRoot, true, false);
    // A visual that the pool can't give takes no place: the next one moves up, and the gap is at
    // the right end.
    if (!item) continue;
    item->Self().SetAnchors({left, 0}, {left + share, 1});
    left += share;
    shown.emplace_back(item);
  }
}

void MiniGameRewardItem::ReleaseRewards() {
  auto* pool = RewardContainerPoolManager::Instance();
  // `shown` is emptied before the items go back, so a second call can't return the same item
  // twice.
  for (const auto& item : std::exchange(shown, {}))
    if (item && pool) pool->ReturnRewardVisualItemToPool(*item);
}

void MiniGameRewardItem::OnChestClicked() {
  if (Entry().RewardData.empty()) return;
  ShowRewardBubble(*chestButton, chestButton->Self(), Entry().RewardData, true);
}

}  // namespace UI
