/*
 * Plays the opening of a chest from its entrance to the claim. The end of the entrance brings the
 * open button, its click opens the chest through ChestManager, and the animator's opening signal
 * sends the rewards flying. `opened` carries the result through these steps and tells the handlers
 * how far things are. Claiming or closing empties it and gives the widgets back to their pools.
 */
#include "economy/rewards/opening_chest_popup.h"

#include "app/audio_manager.h"
#include "app/screen_id.h"
#include "economy/chests.h"
#include "economy/rewards/chest_animator.h"
#include "economy/rewards/formation.h"
#include "economy/rewards/reward_signals.h"
#include "engine/canvas/text.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(OpeningChestPopup)

namespace {

// These chests wait for their turn in the menu queue; those for instant opening skip it.
const Answers<Game::ChestToBeOpened> inTurn([](const Game::ChestData& chest) {
  EnqueuePopupToMenuProcessQueue(
      MenuProcessPriority::ChestPopup, ScreenId::OpeningChestPopup,
      std::make_shared<OpeningChestPopupProperties>(chest.chestType, chest.chestRewardData.titleLocTerm));
});
const Answers<Game::OpenChestInstant> now([](Game::ChestType type) {
  OpenScreen(ScreenId::OpeningChestPopup, std::make_shared<OpeningChestPopupProperties>(type, ""));
});

}  // namespace

using Engine::Dispatch;

void OpeningChestPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen(openButton->Clicked, &OpeningChestPopup::OnOpenClicked);
  Listen(claimButton->Clicked, &OpeningChestPopup::OnClaimClicked);
  // The button stays hidden until the entrance has ended, so a chest can't be opened while it is
  // still arriving.
  Listen(chestAnimator->OnEntranceEnd, [this] { openButton->Self().SetActive(true); });
  Listen(chestAnimator->OnOpening, &OpeningChestPopup::OnChestOpening);
  rewardItemPool.emplace(consumableRewardItemWidget, *rewardItemContainer);
  nonConsumableRewardItemPool.emplace(nonConsumableRewardItemWidget, *rewardItemContainer);
}

void OpeningChestPopup::OnPropertiesSet() {
  const std::string& own = Properties().titleLocalizedString;
  title->SetTerm(own.empty() ? defaultTitleLocalizedString : own);
}

void OpeningChestPopup::On_UIOpen() {
  // A popup that merely comes back into view keeps its buttons and rewards; starting over would
  // hide the claim button of a chest already opened.
  if (IsSeenAgain()) return;
  openButton->Self().SetActive(false);
  claimButton->Self().SetActive(false);
  chestAnimator->PlayChestEntranceAnimation(Properties().chestType);
}

void OpeningChestPopup::OnOpenClicked() {
  if (opened) return;
  // The chest is opened here, before anything flies, so breaking off the animation doesn't undo
  // it. Without a result there is nothing to show and the popup closes.
  opened = Game::ChestManager::OpenChest(Properties().chestType);
  if (!opened) return UI_Close();
  openButton->Self().SetActive(false);
  Dispatch<Game::ChestOpened>(Properties().chestType, opened->chestData.chestRewardData.slots, opened->diffInfo);
  chestAnimator->PlayChestOpenAnimation();
}

void OpeningChestPopup::OnChestOpening(Engine::Vec2 from) {
  // The popup may have been closed between the click and this signal, which empties `opened`.
  if (!opened) return;
  const auto& slots = opened->chestData.chestRewardData.slots;
  const int count = static_cast<int>(slots.size());
  // The claim button normally comes with a landing reward; an empty chest has none and would leave
  // the player without it.
  if (count == 0) return claimButton->Self().SetActive(true);
  // Formations are counted from 0, so a single reward asks for index 0. Without a formation the
  // rewards stay where they come out, at scale 1.
  const FormationData* formation =
      chestFormationProvider ? chestFormationProvider->GetFormationDataByRewardCount(count - 1) : nullptr;
  for (int i = 0; i < count; ++i) {
    const Game::RewardData& reward = slots[static_cast<std::size_t>(i)];
    RewardItemWidget& item = PoolFor(reward).Get();
    item.SetData(reward);
    // The stagger is i / count and lengthens the flight: four rewards land after 0.5, 0.75, 1 and
    // 1.25 seconds. Each landing switches the claim button on, so it is there from the first one.
    item.PlayAnimation(from, formation ? from + formation->GetPosition(i) : from,
                       formation ? formation->itemScale : 1, 0.5f,
                       static_cast<float>(i) / static_cast<float>(count), [button = claimButton] {
                         if (button) button->Self().SetActive(true);
                       });
    chestRewardItems.emplace_back(item);
  }
  Game::PlaySound(Game::AudioEnum::ChestOpening);
}

void OpeningChestPopup::OnClaimClicked() {
  if (!opened) return;
  // Taken out before UI_Close, because On_UIClose empties `opened` and the signal below still
  // needs the data. A second click then finds nothing to claim.
  const Game::DiffedChestData claimed = *std::exchange(opened, {});
  ReleaseItems();
  UI_Close();
  Dispatch<ChestClaimed>(claimed.chestData.chestType, claimed.diffInfo);
}

void OpeningChestPopup::On_UIClose() {
  opened.reset();
  ReleaseItems();
}

RewardItemPool& OpeningChestPopup::PoolFor(const Game::RewardData& reward) {
  return reward.IsConsumable() ? *rewardItemPool : *nonConsumableRewardItemPool;
}

void OpeningChestPopup::ReleaseItems() {
  // The list is emptied first, so the second call, from the close that follows a claim, releases
  // nothing twice. Widgets that are already gone are skipped.
  for (const auto& item : std::exchange(chestRewardItems, {}))
    if (item) PoolFor(item->RewardData()).Release(*item);
}

}  // namespace UI
