/*
 * Drives one product's card in a list, from receiving its offer to reporting a purchase.
 * Initialize stores the offer, lets the subclass connect its button and only then draws the card,
 * looking the product up in the catalogue by its id. Later changes of language or catalogue pass
 * through OnStoreInfoUpdated, which draws it again. A card sold for money sends its click to the
 * purchase handler, while a rewarded one acts on its button's result and swaps between button and
 * countdown. Both announce what was bought through OnItemPurchased.
 */
#include "economy/store/store_ui_item.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/signals.h"
#include "economy/skip_it_widget.h"
#include "economy/store/iap_price_button.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_rewarded_manager.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "sdk/core/store_info.h"
#include "ui/widgets/countdown_time_format_widget.h"

namespace UI {

using Game::IAPPurchaseHandlerController;

// Any product

void AStoreUIItem::OnCreate() {
  Listen<Engine::LocalizationUpdated>([this] { OnStoreInfoUpdated(); });
}

void AStoreUIItem::OnDisable() { openingAnim.Complete(); }

void AStoreUIItem::Initialize(Offer to) {
  offer = std::move(to);
  // This has to be set before OnInitialized, where the rewarded card hands diffInfo on to its
  // button.
  offer.diffInfo.reasonId = offer.productId;
  OnInitialized();
  OnStoreInfoUpdated();
}

const SDK::StoreItemInfo* AStoreUIItem::StoreItemInfo() const {
  return Game::IAPSDKBinding::TryGetStoreItem(offer.productId);
}

int AStoreUIItem::SortNumber() const {
  const auto* item = StoreItemInfo();
  return item ? item->visualData.sortNumber : 0;
}

void AStoreUIItem::OnStoreInfoUpdated() {
  // A product missing from the catalogue leaves the card as it was last drawn.
  if (const auto* item = StoreItemInfo()) UpdateVisuals(*item);
}

void AStoreUIItem::SetSectionIndex(int to) {
  Self().SetSiblingIndex(to);
  // Stored before the hook runs, so that an override of OnSectionIndexChanged reads the new place.
  sectionIndex = to;
  OnSectionIndexChanged();
}

void AStoreUIItem::PlayOpenAnimation(float startX, int order, float duration, Engine::Ease ease, float stagger) {
  openingAnim.Kill();
  const Engine::Vec2 place = animationContainer->AnchoredPosition();
  // Cards further down don't start later but take longer: with duration 0.3 and stagger 0.05,
  // order 4 slides for 0.5 seconds. Only x moves, from startX to 0.
  openingAnim = Engine::AnchorTo(*animationContainer, {0, place.y}, duration + static_cast<float>(order) * stagger);
  openingAnim.From({startX, place.y}).SetEase(ease);
}

void AStoreUIItem::TellClick() const {
  Game::TallybirdEventHelper::SendClickEventWithButtonNameAndScreenName(offer.screenName, offer.productId);
}

// For money

void AIAPStoreUIItem::OnCreate() {
  AStoreUIItem::OnCreate();
  Listen(iapPriceButton->Clicked, &AIAPStoreUIItem::OnBuyButtonClicked);
  Listen<Common::AdsVisibilityChanged>([this] { OnStoreInfoUpdated(); });
}

void AIAPStoreUIItem::OnInitialized() {
  // The price comes through this listener and not through UpdateVisuals, so it can change without
  // the rest being drawn again.
  IAPPurchaseHandlerController::AddListenerToProductUpdated(
      offer.productId, *this, [this](const Game::IAPProductMeta& product) {
        iapPriceButton->SetButtonPrice(product.Price, product.CurrencyCode, true);
      });
}

bool AIAPStoreUIItem::IsVisible() const {
  return IAPPurchaseHandlerController::CheckPrerequisites(offer.productId);
}

void AIAPStoreUIItem::OnBuyButtonClicked() {
  TellClick();
  // The answer may come when the card is gone, so both callbacks test this reference before they
  // use it.
  const Engine::Ref<AIAPStoreUIItem> self(*this);
  IAPPurchaseHandlerController::Purchase(
      offer.productId, offer.screenName, offer.placement, offer.diffInfo,
      [self](const Game::RewardSignalMetas& rewards, bool) {
        if (self) self->OnItemPurchased(rewards);
      },
      [self] {
        if (self) self->OnItemPurchaseFailed();
      });
}

// For an advertisement

void ARewardedStoreUIItem::OnCreate() {
  AStoreUIItem::OnCreate();
  Listen(buyButton->Clicked, [this] { TellClick(); });
  Listen(buyButton->OnResult, &ARewardedStoreUIItem::OnResult);
  Listen(countdownTimeFormatWidget->OnCountdownFinished, &ARewardedStoreUIItem::UpdateButton);
}

void ARewardedStoreUIItem::OnInitialized() {
  buyButton->SetData({offer.screenName, offer.diffInfo, Game::RewardedAdOrigin::store, nullptr});
  UpdateButton();
}

void ARewardedStoreUIItem::UpdateScreenName(const std::string& to) {
  AStoreUIItem::UpdateScreenName(to);
  // The button was given the old name in OnInitialized and needs the new one as well.
  buyButton->SetScreenName(to);
}

bool ARewardedStoreUIItem::IsVisible() const {
  const auto* item = StoreItemInfo();
  return item && item->isActive && Game::StoreRewardedManager::IsProductAvailable(offer.productId);
}

void ARewardedStoreUIItem::OnResult(bool success) {
  if (success)
    Game::StoreRewardedManager::HandleSuccessfulPurchase(
        offer.productId, offer.diffInfo,
        [this](const Game::RewardSignalMetas& rewards) { OnItemPurchased(rewards); });
  // Runs after a failure too, and after the reward is handled, so that availability is asked for
  // anew.
  UpdateButton();
}

void ARewardedStoreUIItem::UpdateButton() {
  const auto* item = StoreItemInfo();
  if (!item) return;
  Engine::DateTime end;
  // GetEndDate also fills end, which is needed only when the product can't be taken yet. When that
  // countdown finishes, this method runs again and can bring the button back.
  const bool canTake = Game::StoreRewardedManager::GetEndDate(offer.productId, item->rewardedConfig, end);
  buyButton->SetInteractable(true);
  buyButton->Self().SetActive(canTake);
  countdown->SetActive(!canTake);
  if (!canTake) countdownTimeFormatWidget->StartCountdown(end, item->rewardedConfig.repeatType);
}

}  // namespace UI

namespace Engine {
// The header declares these as extern templates, so they have to be instantiated here once for the
// program to link.
template const RecordType& RecordOf<UI::AStoreUIItem>();
template const RecordType& RecordOf<UI::AIAPStoreUIItem>();
template const RecordType& RecordOf<UI::ARewardedStoreUIItem>();
}  // namespace Engine
