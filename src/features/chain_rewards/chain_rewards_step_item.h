#pragma once

#include "economy/store/bundle_reward_area.h"
#include "engine/graphics/sprite.h"
#include "features/chain_rewards/chain_rewards_data.h"

namespace UI {

class CustomButton;
class IAPPriceButton;
class LockItem;
class Shine;

/// A card of the chain: what a step holds, and the button that takes or buys it.
class ChainRewardsEventStepUIItem : public Engine::Component {
 public:
  /// It was the first that is left, and is the player's now.
  Engine::Event<ChainRewardsEventStepUIItem*> Collected;
  /// An earlier one has to be taken first.
  Engine::Event<> OnLockItemClicked;

  /// The screen's name is told with a purchase.
  void Show(const Game::ChainRewardsEventStepData& step, const std::string& screenName);
  /// The price may be known only later.
  void ShowPrice();
  void SetTappable(bool to) { isTappable = to; }
  void PlayUnlockAnimation();
  /// The button becomes a check mark; gives how long that takes.
  float PlayCheckMark();
  const std::vector<Game::RewardData>& Rewards() const { return step.itemData.reward; }

 protected:
  void OnCreate() override;

 private:
  bool IsLocked() const;
  bool IsChest() const { return Rewards().size() >= 4; }
  void ShowLocked(bool isLocked);
  void ShowRewards();
  void OnBuyClicked();
  void OnChestClicked();

  Engine::Ref<Engine::Image> background, chestImage;
  Engine::SpriteRef defaultSprite = nullptr, currentSprite = nullptr;
  Engine::Ref<IAPPriceButton> buyButton;
  Engine::Ref<Engine::Object> buyButtonContainerGo, lockedLook, checkMarkImageGo;
  Engine::Ref<LockItem> lockItem;
  /// On the button of the one that can be taken.
  Engine::Ref<Shine> shineFx;
  Engine::Ref<Engine::Object> nonChestRewardsContainer;
  Engine::Ref<CustomButton> chestButton;
  /// For one alone, and for several side by side.
  Engine::Template singleReward, reward;

  Game::ChainRewardsEventStepData step;
  std::string screenName;
  bool isTappable = true;
  BundleItemRewards shownAlone, shown;
  BOOST_DESCRIBE_CLASS(ChainRewardsEventStepUIItem, (), (), (),
                       (background, chestImage, defaultSprite, currentSprite, buyButton, buyButtonContainerGo,
                        lockedLook, checkMarkImageGo, lockItem, shineFx, nonChestRewardsContainer, chestButton,
                        singleReward, reward))
};

}  // namespace UI
