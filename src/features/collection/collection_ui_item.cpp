/*
 * Fills one card of the album and opens the right screen when it is tapped. Init stores the data
 * and sets the look that depends on the type alone, then Show draws all that depends on progress.
 * SetProgress changes the stored progress and calls Show again, so Init has to come first. Whether
 * the reward is collected is worked out from the amounts each time and not stored.
 */
#include "features/collection/collection_ui_item.h"

#include <algorithm>

#include "app/screen_id.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/collection/collection_popups.h"
#include "features/collection/collection_reward_item.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(CollectionUIItem)

using Game::CollectionHelper;
using Game::CollectionVisualConfig;

std::string CollectionUIItemData::GoalTerm() const {
  return CollectionHelper::GetCollectionElementItemProgressLocTerm(unlockType, rewardConfig.targetProgress);
}

std::vector<std::pair<std::string, std::string>> CollectionUIItemData::GoalNumbers() const {
  const std::string amount = std::to_string(rewardConfig.targetProgress.amount);
  // The amount goes in under two names, so a term may use either. Without a rank, 1 is given.
  return {{"LEVEL", amount},
          {"TARGET_VALUE", amount},
          {"RANK", std::to_string(rewardConfig.targetProgress.rank.value_or(1))}};
}

bool CollectionUIItemData::IsTask() const {
  return CollectionVisualConfig::Get().GetUnlockTypeVisualData(unlockType).sectionType ==
         Game::CollectionSectionType::Task;
}

std::string CollectionUIItemData::ProgressText() const {
  const int target = rewardConfig.targetProgress.amount;
  // Capped at the target: 7 of 5 reads "5/5".
  return std::to_string(std::min(progress.amount, target)) + "/" + std::to_string(target);
}

float CollectionUIItemData::ProgressPart() const {
  // At least 1, so that a target of 0 doesn't divide by zero. 3 of 5 gives 0.6.
  const int target = std::max(1, rewardConfig.targetProgress.amount);
  return std::clamp(static_cast<float>(progress.amount) / static_cast<float>(target), 0.f, 1.f);
}

void CollectionUIItem::OnCreate() {
  Listen(selectButton->Clicked, [this] { OnSelectButtonClicked(); });
}

void CollectionUIItem::Init(CollectionUIItemData to) {
  data = std::move(to);
  const auto& look = CollectionVisualConfig::Get();
  const auto& section = look.GetConfig(data.unlockType);
  footerBGImage->SetSprite(section.footerBGSprite);
  footerText->color = section.footerTextColor;
  footerProgressTaskIcon->SetSprite(look.GetUnlockTypeVisualData(data.unlockType).icon);
  Show();
}

void CollectionUIItem::SetProgress(const Game::CollectionElementProgress& progress) {
  // Equal progress would draw the same card again.
  if (data.progress == progress) return;
  data.progress = progress;
  Show();
}

void CollectionUIItem::Show() {
  const bool collected = data.IsCollected();
  const auto& look = CollectionVisualConfig::Get();
  rewardItem->SetReward(data.rewardConfig, collected, data.IsLevel(),
                        look.GetConfig(data.unlockType).sectionBGColor);
  collectedMark->SetActive(collected);
  // The bar is only for tasks still open. Its fill and text are set regardless, so they are right
  // whenever it appears.
  footerProgressContainer->SetActive(!collected && data.IsTask());
  footerProgressImage->fillAmount = data.ProgressPart();
  footerProgressText->SetText(data.ProgressText());
  if (collected)
    footerText->SetTerm(CollectionHelper::GetCollectionElementItemNameTerm(data.rewardConfig));
  else
    footerText->SetTerm(data.GoalTerm(), data.GoalNumbers());
}

void CollectionUIItem::OnSelectButtonClicked() const {
  // An offer for this type takes the place of the info popup, but only while the reward is still
  // to be earned. A collected one goes on to its preview.
  if (!data.IsCollected())
    if (const auto offer = Game::ICollectionSource::FindOffer(data.unlockType)) return OpenScreen(*offer);
  auto properties = std::make_shared<CollectionItemPopupProperties>();
  properties->itemData = data;
  OpenScreen(data.IsCollected() ? ScreenId::CollectionPreviewPopup : ScreenId::CollectionTaskInfoPopup, properties);
}

}  // namespace UI
