/*
 * Fills two popups from the same kind of item data: one for something collected, the other for
 * something still locked. Both work in OnPropertiesSet, take colours and sprites from the visual
 * config by unlock type, and leave the drawing of the picture to the reward item.
 */
#include "features/collection/collection_popups.h"

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/collection/collection_item_sharer.h"
#include "features/collection/collection_reward_item.h"

namespace UI {

COMPONENT(CollectionPreviewPopup)
COMPONENT(CollectionTaskInfoPopup)

using Game::CollectionHelper;
using Game::CollectionVisualConfig;

void CollectionPreviewPopup::OnPropertiesSet() {
  const CollectionUIItemData& item = Properties().itemData;
  const auto& section = CollectionVisualConfig::Get().GetConfig(item.unlockType);
  nameText->SetTerm(CollectionHelper::GetCollectionElementItemNameTerm(item.rewardConfig));
  nameText->color = section.footerTextColor;
  nameBGImage->SetSprite(section.footerBGSprite);
  descriptionText->SetTerm(CollectionHelper::GetCollectionElementItemDescriptionTerm(item.rewardConfig));
  // Drawn as unlocked, and so not as a level item, since the hidden look is for locked portraits.
  rewardItem->SetReward(item.rewardConfig, true, false, section.sectionBGColor);
  setAsProfileButton->SetReward(item.rewardConfig);
  shareButton->SetReward(item.unlockType, item.rewardConfig);
}

void CollectionTaskInfoPopup::OnPropertiesSet() {
  const CollectionUIItemData& item = Properties().itemData;
  const auto& look = CollectionVisualConfig::Get();
  const auto& type = look.GetUnlockTypeVisualData(item.unlockType);
  rewardItem->SetReward(item.rewardConfig, false, item.IsLevel(), look.GetConfig(item.unlockType).sectionBGColor);
  progressContainer->SetActive(item.IsTask());
  // The width is kept. With the default heights the panel is 1000 high for a task and 860 for the
  // rest, which have no progress to show.
  panel->SetSize({panel->Size().x, item.IsTask() ? fullSizeHeight : miniSizeHeight});
  progressTaskIcon->SetSprite(type.icon);
  progressImage->fillAmount = item.ProgressPart();
  progressText->SetText(item.ProgressText());
  const auto& target = item.rewardConfig.targetProgress;
  // A goal of 50 in a task or level gives "50" as TARGET_VALUE. A target without a rank gives "1"
  // as RANK.
  infoText->SetTerm(
      CollectionHelper::GetCollectionElementLockDescriptionTerm(item.unlockType, item.rewardConfig.rewardType),
      {{"UNLOCK_TYPE", Engine::Localise(CollectionHelper::GetUnlockTypeNameTerm(item.unlockType))},
       // Series and packs are known by their titles.
       {"TARGET_VALUE",
        item.IsTask() || item.IsLevel() ? std::to_string(target.amount) : Engine::Localise(item.GoalTerm())},
       {"RANK", std::to_string(target.rank.value_or(1))}});
}

}  // namespace UI
