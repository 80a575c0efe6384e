#include "features/collection/collection_reward_popup.h"

#include <algorithm>

#include "app/audio_manager.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/tween.h"
#include "features/collection/collection_manager.h"
#include "features/collection/collection_reward_item.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(CollectionRewardPopup)
COMPONENT(CollectionRewardPopupEnforcer)

using Game::CollectionHelper;
using Save = Game::CollectionSaveData;

namespace {

constexpr float TurnSeconds = 0.3f, SmallScale = 0.8f, DimmedDot = 0.4f;

}  // namespace

void CollectionRewardPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen(claimButton->Clicked, [this] { UI_Close(); });
  Listen(previousButton->Clicked, [this] { Turn(-1); });
  Listen(nextButton->Clicked, [this] { Turn(1); });
}

void CollectionRewardPopup::On_UIOpen() {
  earned.clear();
  for (const auto& [type, rewards] : Save::WaitingToNotifyEarnedRewardDict)
    for (const auto& reward : rewards) earned.push_back({type, reward});
  if (earned.empty()) return UI_Close();
  const bool several = earned.size() > 1;
  Game::PlaySound(several ? Game::AudioEnum::CollectionMultipleReward : Game::AudioEnum::CollectionSingleReward);
  claimButton->SetTerm(several ? "Album/ClaimAll" : "Album/Claim");
  currentIndex = 0;
  ShowDots();
  ShowReward();
  Game::CollectionManager::ClearWaitingEarnedRewards();
}

void CollectionRewardPopup::Turn(int by) {
  const int to = std::clamp(currentIndex + by, 0, static_cast<int>(earned.size()) - 1);
  if (to == currentIndex) return;
  currentIndex = to;
  ShowReward();
}

void CollectionRewardPopup::ShowDots() {
  for (const auto& shown : dots)
    if (shown) shown->Destroy();
  dots.clear();
  if (earned.size() > 1)
    for (std::size_t i = 0; i < earned.size(); ++i) dots.emplace_back(dot.Build(dotContentRoot.Get()));
}

void CollectionRewardPopup::ShowReward() {
  const Earned& shown = earned[static_cast<std::size_t>(currentIndex)];
  rewardItem->SetReward(shown.rewardConfig, true, false,
                        Game::CollectionVisualConfig::Get().GetConfig(shown.unlockType).sectionBGColor);
  nameText->SetTerm(CollectionHelper::GetCollectionElementItemNameTerm(shown.rewardConfig));
  descriptionText->SetTerm(CollectionHelper::GetCollectionElementItemDescriptionTerm(shown.rewardConfig));
  setAsProfileButton->SetReward(shown.rewardConfig);
  previousButton->Self().SetActive(currentIndex > 0);
  nextButton->Self().SetActive(currentIndex + 1 < static_cast<int>(earned.size()));
  for (int i = 0; const auto& each : dots)
    each->Get<Engine::Image>()->color.a = i++ == currentIndex ? 1 : DimmedDot;
  Engine::ScaleTo(rewardItem->Self(), 1, TurnSeconds).SetEase(Engine::Ease::OutBack).From(SmallScale);
}

void CollectionRewardPopupEnforcer::OnCreate() {
  Listen<Common::RemoteConfigFetched>([this] { RegisterForcePopup(); });
}

bool CollectionRewardPopupEnforcer::CanEnforcePopup() const {
  return !Save::WaitingToNotifyEarnedRewardDict.IsEmpty();
}

}  // namespace UI
