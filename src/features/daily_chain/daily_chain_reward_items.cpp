/*
 * Draws the free gift and the links of the daily chain, and passes claims on. Both kinds share the
 * picture, the amount and the place from which rewards fly. The free gift is claimed by a direct
 * call to the manager, whereas a link reports its index by DailyChainRewardClaimed, which the
 * manager answers by granting. In both cases the place is set first and InstantRunRewards is sent
 * last.
 */
#include "features/daily_chain/daily_chain_reward_items.h"

#include "app/app_manager.h"
#include "app/chest_type.h"
#include "app/item_sprites.h"
#include "app/item_types.h"
#include "app/localization_helper.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/rewards/reward_utils.h"
#include "economy/rewards/tooltip_popup.h"
#include "economy/skip_it_widget.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/daily_chain/daily_chain_reward_manager.h"
#include "features/daily_chain/daily_chain_signals.h"
#include "ui/widgets/locked_animation.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(DailyChainRewardFreeItem)
COMPONENT(DailyChainRewardUIItem)

using Engine::Dispatch;
using Game::DailyChainRewardManager;

namespace {

// An infinite reward counts its amount in minutes and shows a time. Otherwise 500 gold reads "500"
// and 3 of another item "x3".
std::string AmountOf(const Game::RewardData& reward) {
  if (reward.IsInfinite())
    return Game::LocalizationHelper::GetTimeAsString(Engine::TimeSpan::Minutes(reward.amount), 2);
  return (reward.Is(Game::ConsumableItemType::Gold) ? "" : "x") + std::to_string(reward.amount);
}

}  // namespace

void DailyChainRewardItem::ShowReward(const std::vector<Game::RewardData>& rewards) {
  const bool isOne = rewards.size() == 1;
  // A list of several, or an empty one, is shown as a single gift box.
  const Game::RewardData reward =
      isOne ? Game::InUse(rewards[0]) : Game::ChestRewardData(Game::ChestType::PredefinedGiftBox, 1);
  // The namespace is needed: the method of the same name would hide the function.
  UI::ShowReward(*rewardIconImage, reward);
  amount->SetText(AmountOf(reward));
}

void DailyChainRewardItem::LetRewardsFlyFromHere() const {
  const Engine::Vec3 place = rewardIconImage->Self().Position();
  // The manager keeps this place and hands it on with each reward it gives, so it must be set
  // before the claim.
  Game::AppManager::GetManager<DailyChainRewardManager>()->RewardPlace =
      Engine::ScreenCanvas::Get().WorldToView({place.x, place.y});
}

// The free gift

void DailyChainRewardFreeItem::OnCreate() {
  Listen(button->Clicked, [this] {
    LetRewardsFlyFromHere();
    // The claim is refused while the gift isn't due or the day has no rewards; then nothing is
    // run.
    if (manager && manager->ClaimFreeReward()) Dispatch<Common::InstantRunRewards>();
  });
  Listen(timer->OnTimerEnd, [this] {
    // Draws it all again, so the button takes the timer's place once the gift is there.
    if (manager) Show(*manager);
  });
}

void DailyChainRewardFreeItem::Show(DailyChainRewardManager& of) {
  // Remembered for the click and the timer, which do nothing before the first Show.
  manager = of;
  ShowReward(of.FreeReward());
  const bool isThere = of.IsFreeRewardAvailable();
  button->Self().SetActive(isThere);
  timer->Self().SetActive(!isThere);
  if (!isThere) timer->SetWaitUntil(of.GetNextAvailableFreeRewardVisualDate());
}

// The links

void DailyChainRewardUIItem::OnCreate() {
  Listen(claimSkipIt->OnResult, [this](bool success, bool) { OnClaimResult(success); });
  Listen(lockedClaimButton->Clicked, &DailyChainRewardUIItem::OnLockedClicked);
  Listen(rewardButton->Clicked, &DailyChainRewardUIItem::OnRewardClicked);
}

void DailyChainRewardUIItem::Show(const DailyChainRewardManager& manager, int link) {
  index = link;
  // Kept for the bubble that OnRewardClicked opens later.
  rewards = manager.LinkReward(link);
  ShowReward(rewards);
  rewardButton->SetEnabled(rewards.size() > 1);  // else a touch means the whole row
  const bool isClaimed = manager.IsLinkClaimed(link), isOpen = manager.IsLinkOpen(link);
  claimSkipIt->SetData({std::string(Engine::NameOf(ScreenId::DailyChainRewardPopup)),
                        manager.Why(link),
                        Game::RewardedAdOrigin::daily_chain_reward,
                        {}});
  claimSkipIt->Self().SetActive(isOpen);
  // The lock is for links that are neither open nor claimed, those still behind another in the
  // chain.
  lockedClaimButton->Self().SetActive(!isOpen && !isClaimed);
  completedIcon->SetActive(isClaimed);
}

void DailyChainRewardUIItem::OnClaimResult(bool success) {
  // Without success the link stays as it was and can be tried again.
  if (!success) return;
  LetRewardsFlyFromHere();
  // The index counts links from 0, without the free gift; the manager adds 1 to find the entry.
  Dispatch<Game::DailyChainRewardClaimed>(index);
  Dispatch<Common::InstantRunRewards>();
}

void DailyChainRewardUIItem::OnLockedClicked() {
  // The animation is a member, so the same one is handed in at each tap.
  PlayLockedAnimation(*lockImageTransform, lockAnimation);
  Dispatch<Common::RequestInfoDialog>(Engine::Localise("DailyChain/CollectPrevious"));
}

void DailyChainRewardUIItem::OnRewardClicked() { ShowRewardBubble(*rewardButton, rewardButton->Self(), rewards); }

}  // namespace UI
