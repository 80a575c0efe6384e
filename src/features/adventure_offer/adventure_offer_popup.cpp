/*
 * Fills a popup with one row per mission step and the area where the pass is bought. Opening
 * redraws it from the manager's steps and the save data, which also remembers what the player has
 * already seen animated. A purchase goes out as a signal; its answer either unlocks the rows in
 * place or closes the popup and marks it to be shown again. The list has to be fitted before it is
 * scrolled, and scrolled before rows are asked whether they are visible.
 */
#include "features/adventure_offer/adventure_offer_popup.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/item_types.h"
#include "app/screen_id.h"
#include "economy/rewards/reward_show.h"
#include "economy/store/iap_price_button.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/canvas/text.h"
#include "engine/data/number_format.h"
#include "engine/data/register.h"
#include "features/adventure_offer/adventure_offer_manager.h"
#include "features/adventure_offer/adventure_offer_signals.h"
#include "features/adventure_offer/adventure_offer_step_item.h"
#include "level/core/paid_continue.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/discount_offer_display.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(AdventureOfferPopup)

using Save = Game::AdventureOfferSaveData;

namespace {

const Game::AdventureOfferManager& Manager() {
  return *Game::AppManager::GetManager<Game::AdventureOfferManager>();
}

}  // namespace

void AdventureOfferPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(iapPriceButton->Clicked, &AdventureOfferPopup::OnIAPPriceButtonClicked);
  Listen(timerWidget->OnTimerEnd, [this] {
    if (IsShown()) UI_Close();
  });
  Listen<Game::AdventureOfferIAPUpdated>([this] {
    if (IsShown()) UpdatePass();
  });
}

void AdventureOfferPopup::On_UIOpen() {
  UpdateVisual();
  // The exchange reads the old flag and sets it in one go, so the sound belongs to the first
  // opening. SaveClass below stores it together with the flags that UpdateVisual has changed.
  if (!std::exchange(Save::IsPopupEverShown, true)) Game::PlaySound(Game::AudioEnum::FeatureUnlock);
  Save::ShouldShowPopupAfterBundlePurchase = false;
  SDK::SaveManager::SaveClass<Save>();
}

void AdventureOfferPopup::UpdateVisual() {
  Save::NotifyForUnlock = false;
  const bool unlocksNow = Save::IsPremium && !Save::IsUnlockAnimationPlayed;
  UpdatePass();
  discountOfferDisplay->UpdateVisual(Game::AdventureOfferRemoteConfig::AdventureOfferDiscountValue);
  timerWidget->UseUTC();
  timerWidget->SetWaitUntil(Save::EndDate);
  winsText->SetTerm(Save::CompletedLevelAmount == 1 ? "AdventureOffer/LevelWon" : "AdventureOffer/LevelsWon",
                    {{"0", std::to_string(Save::CompletedLevelAmount)}});

  const auto& steps = Manager().AdventureOfferMissionData();
  // Rows are kept between openings, so each gets its listener once; when the list is shorter, the
  // surplus is hidden below, not destroyed.
  while (adventureOfferStepItems.size() < steps.size()) {
    auto* item = stepItem.Build<AdventureOfferStepItem>(adventureOfferStepItemParent.Get());
    item->Self().SetName("Step" + std::to_string(adventureOfferStepItems.size() + 1));
    Listen(item->Collected, [this](AdventureOfferStepItem* from) {
      const Game::RewardData gold = Game::ConsumableRewardData(Game::ConsumableItemType::Gold, from->RewardGold());
      ShowRewardsFrom(from->RewardPlace(), *rewardLayer, {gold});
      UpdatePass();
    });
    adventureOfferStepItems.emplace_back(item);
  }
  for (std::size_t i = 0; i < adventureOfferStepItems.size(); ++i)
    adventureOfferStepItems[i]->Self().SetActive(i < steps.size());
  Fit();
  ScrollToStep();
  for (std::size_t i = 0; i < steps.size(); ++i) {
    auto& item = *adventureOfferStepItems[i];
    // A row out of sight gets no lock animation and is drawn unlocked at once.
    item.UpdateVisual(steps[i], unlocksNow && scrollRect->IsVisible(item.Self()));
  }
  // After the loop, since the rows take the old amount as the start of their fill.
  Save::PopupLastAnimatedLevelAmount = Save::CompletedLevelAmount;
  if (unlocksNow) Save::IsUnlockAnimationPlayed = true;
}

void AdventureOfferPopup::ScrollToStep() {
  const auto& steps = Manager().AdventureOfferMissionData();
  if (steps.empty()) return;
  // Expects targets in rising order: with 3, 6 and 10 and 7 wins it stops at the second; with none
  // reached it stays at the first.
  std::size_t last = steps.size() - 1;
  while (last > 0 && steps[last].levelTarget > Save::CompletedLevelAmount) --last;
  // With the pass it starts at the top and skips collected rows, but goes no further than the last
  // reached one, even if that is collected too.
  std::size_t shown = Save::IsPremium ? 0 : last;
  while (shown < last && Save::IsCollected(steps[shown].stepId)) ++shown;
  scrollRect->ScrollTo(adventureOfferStepItems[shown]->Self());
}

void AdventureOfferPopup::UpdatePass() {
  passArea->SetActive(!Save::IsPremium);
  iapPriceButton->SetButtonPrice(Manager().IAPPrice(), Manager().IAPCurrency(), true);
  descriptionText->SetTerm(Save::IsPremium ? "AdventureOffer/DescriptionBought" : "AdventureOffer/Description",
                           {{"0", Engine::WithThousands(Manager().TotalRewardGold())}});
  // Who has taken them all reads no longer that they wait.
  descriptionText->Self().SetActive(!std::ranges::all_of(
      Manager().AdventureOfferMissionData(), [](const auto& step) { return Save::IsCollected(step.stepId); }));
}

void AdventureOfferPopup::Fit() {
  const auto setHeight = [this](float unused) {
    body->SetSizeDelta({body->SizeDelta().x, -unused});
    body->SetAnchoredPosition({0, unused / 2});
    Engine::RebuildLayout(*body);
  };
  // Back to full height first, or an earlier shrink would be measured. A viewport of 900 over 700
  // of rows leaves 200 to take off; without the reset the next call would find 700 and grow back.
  setHeight(0);
  setHeight(std::max(0.0f, scrollRect->Viewport().Size().y - adventureOfferStepItemParent->Size().y));
}

// Buying

void AdventureOfferPopup::OnIAPPriceButtonClicked() {
  // The answer may come when the popup is closed or gone, so it holds a reference that can be
  // tested and its own copies of the properties.
  const auto answer = [self = Engine::Ref<AdventureOfferPopup>(*this), tell = Properties().OnPurchased,
                       tellsItself = !Properties().IsActivatedFromBannerOffer](bool success) {
    if (self && self->IsShown())
      self->OnPurchaseResult(success);
    else if (success && tellsItself)  // the weekend has ended meanwhile
      Engine::Dispatch<OpenPurchaseCompletedPopup>(Engine::Completion<>());
    if (tell) tell(success);
  };
  const std::string screen =
      Properties().ScreenName.empty() ? std::string(Engine::NameOf(GetScreenId())) : Properties().ScreenName;
  // Under a lost level it also buys hearts.
  const char* placement =
      Properties().IsActivatedFromBannerOffer ? Game::PaidContinue::BannerPlacement : "price_button";
  Engine::Dispatch<Game::RequestAdventureOfferIAPBuyOperation>(screen, placement, Engine::Completion<bool>(answer));
}

void AdventureOfferPopup::OnPurchaseResult(bool success) {
  if (!success) return;
  if (!Properties().IsActivatedFromBannerOffer) return PlayUnlockAnimation();
  // Makes the popup due at once in the menu, where the unlocking is then played; opening it clears
  // the mark.
  Save::ShouldShowPopupAfterBundlePurchase = true;
  SDK::SaveManager::SaveField(&Save::ShouldShowPopupAfterBundlePurchase);
  UI_Close();
}

void AdventureOfferPopup::PlayUnlockAnimation() {
  Save::IsUnlockAnimationPlayed = true;
  SDK::SaveManager::SaveField(&Save::IsUnlockAnimationPlayed);
  Game::PlaySound(Game::AudioEnum::SeatPassPremiumUnlock);
  // Expects Save::IsPremium to be set by now. The buying area is hidden before the list is
  // measured and scrolled, and the loop below needs the final scroll position.
  UpdatePass();
  Fit();
  ScrollToStep();
  for (const auto& item : adventureOfferStepItems) {
    if (!item->Self().IsActive()) continue;
    if (scrollRect->IsVisible(item->Self()))
      item->PlayUnlockAnimation();
    else
      item->SetUnlocked();
  }
}

}  // namespace UI
