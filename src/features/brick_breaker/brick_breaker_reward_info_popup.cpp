/*
 * Builds the list of chests when its popup first opens and draws its rows. The popup walks the
 * chests from first to last, works out for each how much of its stretch is done, and puts it in
 * front of the others, so the list ends up reversed. It then scrolls to the border between won and
 * coming chests. Each row only draws the numbers of its entry.
 */
#include "app/app_manager.h"
#include "app/item_sprites.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/brick_breaker/brick_breaker_event_manager.h"
#include "features/mini_games/mini_game_reward_track.h"
#include "ui/lists/optimized_scroll_rect.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/dashed_progress_bar.h"

namespace UI {

/// A chest, and the stages that lead there from the one before.
struct BrickBreakerRewardItemData : OptimizedScrollViewRewardItemData {
  using OptimizedScrollViewRewardItemData::OptimizedScrollViewRewardItemData;
  // The stages from the chest before to this one, and how many of them are won.
  int DashCount = 0, ProgressIndex = 0;
  bool IsFirstReward = false;
};

/// A row of the list of chests.
class BrickBreakerRewardItem : public MiniGameRewardItem {
 protected:
  void OnItemChanged(const OptimizedScrollViewItemData& item) override {
    MiniGameRewardItem::OnItemChanged(item);
    // The cast holds because the popup below fills its list with entries of this type alone.
    const auto& entry = static_cast<const BrickBreakerRewardItemData&>(item);
    treasure->SetSprite(Game::ChestSprite(entry.ChestType, entry.IsClaimed));
    // The first chest has none before it that a bar could connect it with.
    dashedProgressBar->Self().SetActive(!entry.IsFirstReward);
    dashedProgressBar->SetDashBar(entry.DashCount, entry.ProgressIndex);
  }

 private:
  Engine::Ref<Engine::Image> treasure;
  Engine::Ref<DashedProgressBar> dashedProgressBar;
  BOOST_DESCRIBE_CLASS(BrickBreakerRewardItem, (MiniGameRewardItem), (), (), (treasure, dashedProgressBar))
};

/// All chests of the cycle, the last one on top.
class BrickBreakerRewardInfoPopup : public PopupBase<> {
 protected:
  void On_UIOpen() override {
    // Seen again, the list keeps its entries and its scroll position.
    if (IsSeenAgain()) return;
    const auto* manager = Game::AppManager::GetManager<Game::BrickBreakerEventManager>();
    if (!manager) return;
    const int done = manager->CurrentStageIndex();
    int previous = 0, ahead = 0;
    ScrollViewEntries entries;
    for (const Game::BrickBreakerStageRewardData& reward : manager->Chests()) {
      const int stage = reward.stageNumber;
      const Game::ChestData& chest = reward.chestData;
      // With chests at 3, 7 and 12 and 4 stages done, 3 is claimed, 7 is current as its stretch
      // has begun, and 12 is neither, because 7 is still ahead.
      const bool isClaimed = stage <= done, isCurrent = previous <= done && !isClaimed;
      auto entry = std::make_shared<BrickBreakerRewardItemData>(chest.chestRewardData.slots, isClaimed, isCurrent,
                                                                stage, false, chest.chestType);
      entry->DashCount = stage - previous;
      // In that example the bars show 3 of 3, 1 of 4 and 0 of 5.
      entry->ProgressIndex = isClaimed ? entry->DashCount : isCurrent ? done - previous : 0;
      // Has to be read before the insertion, after which the list is no longer empty.
      entry->IsFirstReward = entries.empty();
      entries.insert(entries.begin(), std::move(entry));
      previous = stage;
      ahead += !isClaimed;
    }
    // In the reversed list 12, 7, 3 two chests are ahead, and index 2 is just the chest won last.
    // With none won, the count would be 3, past the end, hence the limit below.
    scrollRect->UpdateData(entries);
    // What was won last stands at the bottom, and above it what comes now.
    scrollRect->SetItemPositionFromItemIndex(std::min(ahead, scrollRect->EntryCount() - 1), TargetPosition::Bottom);
  }

 private:
  Engine::Ref<OptimizedScrollRect> scrollRect;
  BOOST_DESCRIBE_CLASS(BrickBreakerRewardInfoPopup, (PopupScreen), (), (), (scrollRect))
};

COMPONENT(BrickBreakerRewardItem)
COMPONENT(BrickBreakerRewardInfoPopup)

}  // namespace UI
