#include "features/collection/collection_popups.h"

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/collection/collection_reward_item.h"

namespace UI {

COMPONENT(CollectionPreviewPopup)
COMPONENT(CollectionTaskInfoPopup)

using Game::CollectionHelper;
using Game::CollectionVisualConfig;

void CollectionPreviewPopup::OnPropertiesSet() {
  const CollectionUIItemData& item = Properties().itemData;
  nameText->SetTerm(CollectionHelper::GetCollectionElementItemNameTerm(item.rewardConfig));
  descriptionText->SetTerm(CollectionHelper::GetCollectionElementItemDescriptionTerm(item.rewardConfig));
  rewardItem->SetReward(item.rewardConfig, true, false,
                        CollectionVisualConfig::Get().GetConfig(item.unlockType).sectionBGColor);
  setAsProfileButton->SetReward(item.rewardConfig);
}

void CollectionTaskInfoPopup::OnPropertiesSet() {
  const CollectionUIItemData& item = Properties().itemData;
  const auto& look = CollectionVisualConfig::Get();
  const auto& type = look.GetUnlockTypeVisualData(item.unlockType);
  rewardItem->SetReward(item.rewardConfig, false, item.IsLevel(), look.GetConfig(item.unlockType).sectionBGColor);
  progressTaskIcon->SetSprite(type.icon);
  progressImage->fillAmount = item.ProgressPart();
  progressText->SetText(item.ProgressText());
  const auto& target = item.rewardConfig.targetProgress;
  infoText->SetTerm(
      CollectionHelper::GetCollectionElementLockDescriptionTerm(item.unlockType, item.rewardConfig.rewardType),
      {{"UNLOCK_TYPE", Engine::Localise(type.nameLocTerm)},
       {"TARGET_VALUE", std::to_string(target.amount)},
       {"RANK", std::to_string(target.rank.value_or(1))}});
}

}  // namespace UI
