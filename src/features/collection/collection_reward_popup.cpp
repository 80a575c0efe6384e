/*
 * Takes the rewards that wait in the saved data, shows each on a page of its own, and decides when
 * that popup is pushed forward. On_UIOpen copies the waiting rewards into earned, builds dots and
 * pages from it, and then has the waiting list cleared. From then on the swipe view drives it: a
 * change of index leads to ShowReward, which fills the shared texts and buttons from the entry at
 * that index. The enforcer reads the same waiting list, so both hang on what CollectionSaveData
 * holds.
 */
#include "features/collection/collection_reward_popup.h"

#include <utility>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/introductions.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/store_signals.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/motion/tween.h"
#include "features/collection/collection_item_sharer.h"
#include "features/collection/collection_manager.h"
#include "features/collection/collection_reward_item.h"
#include "ui/frame/ui_frame.h"
#include "ui/lists/enhanced_swipe_scroll_view.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(CollectionRewardPopup)
COMPONENT(CollectionRewardPopupEnforcer)

using Game::CollectionHelper;
using Save = Game::CollectionSaveData;

namespace {

constexpr float DimmedDot = 0.4f, BrightDot = 1.3f, PageSeconds = 0.2f;
/// A row of more would be wider than the window.
constexpr std::size_t MostDots = 18;

// Clearing comes second, so whatever OnStoryLevel may put on the waiting list goes with the rest.
// It runs even when there is no manager.
const Game::Introduction introduction([] {
  if (auto* album = Game::AppManager::GetManager<Game::CollectionManager>()) album->OnStoryLevel();
  Game::CollectionManager::ClearWaitingEarnedRewards();
});

}  // namespace

void CollectionRewardPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen(claimButton->Clicked, [this] { UI_Close(); });
  Listen(swipeScrollView->onIndexChanged, [this](int index) {
    ShowReward(index);
    // The index is tested first, so page 0 leaves the flag alone. Going from 0 to 1 to 2 reports
    // one swipe.
    if (index > 0 && !std::exchange(isSwipeTold, true))
      Engine::Dispatch<Common::ClickAnalyticsSignal>(GetScreenId(), "swipe");
  });
}

void CollectionRewardPopup::On_UIOpen() {
  // An earlier opening has emptied the waiting list, so going on would find nothing and close the
  // popup.
  if (IsSeenAgain()) return;
  earned.clear();
  for (const auto& [type, rewards] : Save::WaitingToNotifyEarnedRewardDict)
    for (const auto& reward : rewards) earned.push_back({type, reward});
  if (earned.empty()) return UI_Close();
  isSwipeTold = false;
  const bool several = earned.size() > 1;
  // Must come before the pages are built: page i, dot i and ShowReward(i) all mean earned[i].
  Engine::Random::Shared().Shuffle(earned);
  Game::PlaySound(several ? Game::AudioEnum::CollectionMultipleReward : Game::AudioEnum::CollectionSingleReward);
  claimButton->SetTerm(several ? "Album/ClaimAll" : "Album/Claim");
  // The dots come before the pages, since ShowReward walks through them and may be called as soon
  // as the swipe view is set up.
  ShowDots();
  ShowPages();
  Game::CollectionManager::ClearWaitingEarnedRewards();
}

void CollectionRewardPopup::ShowPages() {
  // The loop asks for the children anew each time, so a page has to be gone at once for it to end.
  Engine::Object& pages = *swipeScrollView->Content();
  while (!pages.Children().empty()) pages.Children().back()->DestroyNow();
  for (const Earned& each : earned)
    rewardPage.Build<CollectionRewardItem>(&pages)->SetReward(
        each.rewardConfig, true, false,
        Game::CollectionVisualConfig::Get().GetConfig(each.unlockType).sectionBGColor);
  swipeScrollView->Initialize();
}

void CollectionRewardPopup::ShowDots() {
  for (const auto& shown : dots)
    if (shown) shown->Destroy();
  dots.clear();
  // One reward gets no dots, 2 to 18 get one each, and 19 get none again. ShowReward then has no
  // dots to go through.
  if (earned.size() > 1 && earned.size() <= MostDots)
    for (std::size_t i = 0; i < earned.size(); ++i) dots.emplace_back(dot.Build(dotContentRoot.Get()));
}

void CollectionRewardPopup::ShowReward(int index) {
  // Not checked here: the index must be that of a page built from earned.
  const Earned& shown = earned[static_cast<std::size_t>(index)];
  const auto& section = Game::CollectionVisualConfig::Get().GetConfig(shown.unlockType);
  nameBGImage->SetSprite(section.footerBGSprite);
  nameText->color = section.footerTextColor;
  nameText->SetTerm(CollectionHelper::GetCollectionElementItemNameTerm(shown.rewardConfig));
  descriptionText->SetTerm(CollectionHelper::GetCollectionElementItemDescriptionTerm(shown.rewardConfig));
  setAsProfileButton->SetReward(shown.rewardConfig);
  shareButton->SetReward(shown.unlockType, shown.rewardConfig);
  FadeTo(*info, 1, PageSeconds).From(0);
  for (int i = 0; const auto& each : dots) {
    // Compares before it counts on, so index 2 lights the third dot.
    const bool isShown = i++ == index;
    FadeTo(*each->Get<Engine::Image>(), isShown ? 1 : DimmedDot, 2 * PageSeconds);
    ScaleTo(*each, isShown ? BrightDot : 1, 2 * PageSeconds);
  }
}

void CollectionRewardPopupEnforcer::OnCreate() {
  Listen<Common::RemoteConfigFetched>([this] { RegisterForcePopup(); });
  Listen<Common::PurchaseCompletedPopupClosed>([this] {
    // Elsewhere than in the menu nothing is forced here, and the rewards stay on the waiting list.
    const bool isInMenu = Game::AppManager::CurrentAppState() == Game::AppState::Menu;
    if (isInMenu && !Save::WaitingToNotifyEarnedRewardDict.IsEmpty()) ForcePopup();
  });
}

// While the purchase popup is open the answer is no. Its closing is listened to in OnCreate, which
// then forces this popup.
bool CollectionRewardPopupEnforcer::CanEnforcePopup() const {
  // Whoever has bought a picture is thanked first.
  return !Save::WaitingToNotifyEarnedRewardDict.IsEmpty() &&
         !UIFrame::Instance()->IsScreenOpened(ScreenId::PurchaseCompletedPopup);
}

PopupUrgency CollectionRewardPopupEnforcer::Urgency() const {
  std::size_t pictures = 0;
  // Adds up over all types: two pictures of one type and one of another make 3, which is enough
  // for Next.
  for (const auto& [type, rewards] : Save::WaitingToNotifyEarnedRewardDict) pictures += rewards.size();
  return pictures > 2 ? PopupUrgency::Next : PopupUrgency::CanWait;
}

}  // namespace UI
