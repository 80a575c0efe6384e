#pragma once

#include <vector>

#include "app/game_types.h"
#include "engine/graphics/sprite.h"
#include "ui/frame/popup_base.h"
#include "ui/lists/optimized_scroll_view_item.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class OptimizedScrollRect;
class RewardItemContainer;

/// All prizes of a cycle: the chest on top, the first stage at the bottom. Its template says with `miniGame` whose
/// they are.
class MiniGameRewardInfoPopup : public PopupBase<> {
 protected:
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  Game::MiniGameType miniGame{};
  Engine::Ref<OptimizedScrollRect> scrollRect;
  BOOST_DESCRIBE_CLASS(MiniGameRewardInfoPopup, (PopupScreen), (), (), (miniGame, scrollRect))
};

/// A row of it. A tap on the chest shows what is inside.
class MiniGameRewardItem : public OptimizedScrollViewItem {
 protected:
  void OnCreate() override;
  void OnDestroy() override { ReleaseRewards(); }
  void OnItemChanged(const OptimizedScrollViewItemData& entry) override;

 private:
  void ShowRewards(const std::vector<Game::RewardData>& rewards);
  void ReleaseRewards();
  void OnChestClicked();
  const OptimizedScrollViewRewardItemData& Entry() const;

  Engine::SpriteRef notClaimedSprite = nullptr, claimedSprite = nullptr;
  Engine::Ref<Engine::Text> stageNumberText;
  Engine::Ref<Engine::Image> stageNumberBackground, chestImage;
  Engine::Ref<Engine::Object> currentStage, lockObject, rewardsRoot, checkMark, chestStarMark, place;
  Engine::Ref<CustomButton> chestButton;

  std::vector<Engine::Ref<RewardItemContainer>> shown;
  BOOST_DESCRIBE_CLASS(MiniGameRewardItem, (OptimizedScrollViewItem), (), (),
                       (notClaimedSprite, claimedSprite, stageNumberText, stageNumberBackground, chestImage,
                        currentStage, lockObject, rewardsRoot, checkMark, chestStarMark, place, chestButton))
};

}  // namespace UI
