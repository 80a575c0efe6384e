/*
 * Fills a popup with an icon for each merged consumable reward and hands those rewards on when the
 * player closes it. Setting the properties builds the icons hidden, opening flies them into a
 * formation, and the close button returns them to the pool, lets the rewards count, announces them
 * and asks for the run that shows them. `rewardItems` and `merged` carry the state from one step
 * to the next, and closing by the button empties both.
 */
#include "economy/rewards/reward_popup.h"

#include <algorithm>

#include "app/audio_manager.h"
#include "app/rewards.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/rewards/formation.h"
#include "engine/canvas/text.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "ui/frame/menu_priorities.h"

namespace UI {

COMPONENT(GenericRewardPopup)

namespace {

const ShowsRewards<Common::RewardGiven> given(ScreenId::GenericRewardPopup, MenuProcessPriority::MenuRewards);

}  // namespace

using Engine::Dispatch;

void RewardPopupScreen::OnCreate() {
  PopupScreen::OnCreate();
  rewardItemPool.emplace(templateIcon, *rewardItemContainer);
}

void RewardPopupScreen::OnPropertiesSet() {
  PopupScreen::OnPropertiesSet();
  if (!IsSeenAgain()) SetupRewardItems();
}

void RewardPopupScreen::SetupRewardItems() {
  ReleaseItems();
  merged = Game::MergeRewards(Rewards().consumableMetas);
  // What isn't consumable gets no icon here and isn't announced on closing either.
  std::erase_if(merged, [](const Game::RewardSignalMeta& meta) { return !meta.rewardData.IsConsumable(); });
  for (const Game::RewardSignalMeta& meta : merged) {
    RewardItemWidget& item = rewardItemPool->Get();
    item.SetData(meta.rewardData);
    item.Self().SetActive(false);
    rewardItems.emplace_back(item);
  }
}

void RewardPopupScreen::AnimateRewards(Engine::Vec2 from) {
  const int count = static_cast<int>(rewardItems.size());
  // Formations are looked up from 0, so three icons ask for number 2. Without a formation all
  // icons fly to `from` itself.
  const FormationData* formation =
      count > 0 && formationProvider ? formationProvider->GetFormationDataByRewardCount(count - 1) : nullptr;
  for (int i = 0; i < count; ++i) {
    RewardItemWidget& item = *rewardItems[static_cast<std::size_t>(i)];
    item.Self().SetActive(true);
    // The starts are spread within one second: four icons wait 0, 0.25, 0.5 and 0.75 seconds.
    item.PlayAnimation(from, from + (formation ? formation->GetPosition(i) : Engine::Vec2()),
                       formation ? formation->itemScale : 1, 0.5f,
                       static_cast<float>(i) / static_cast<float>(count));
  }
}

void RewardPopupScreen::ReleaseItems() {
  for (const auto& item : std::exchange(rewardItems, {}))
    if (item) rewardItemPool->Release(*item);
}

void RewardPopupScreen::CountRewards() const {
  if (Rewards().uncollected) Rewards().uncollected->Collect();
}

void RewardPopupScreen::On_UIClose() {
  PopupScreen::On_UIClose();
  CountRewards();  // whoever closed it
}

void RewardPopupScreen::OnCloseClicked() {
  // Asked before ReleaseItems empties the list.
  const bool hadItems = !rewardItems.empty();
  ReleaseItems();
  CountRewards();
  for (const Game::RewardSignalMeta& meta : std::exchange(merged, {}))
    Dispatch<Common::ConsumableEarnedGiven>(meta, Rewards().diffInfo);
  if (hadItems) Dispatch<Common::EnqueueRunRewards>();
  PopupScreen::OnCloseClicked();
}

void GenericRewardPopup::On_UIOpen() {
  if (IsSeenAgain()) return;
  titleText->SetTerm(Properties().title);
  Game::PlaySound(Game::AudioEnum::RewardInstantCollect);
  AnimateRewards({0, rewardStartOffsetY});
}

}  // namespace UI

namespace Engine {
template const RecordType& RecordOf<UI::RewardPopupScreen>();
}  // namespace Engine
