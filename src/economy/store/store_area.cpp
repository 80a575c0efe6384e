/*
 * Drives the store's list: which sections show, whether they are collapsed, how they slide in and
 * where the list is scrolled to. Each showing refreshes the chosen offers, decides on collapsing,
 * hands the caller's settings to the sections, and then either scrolls to a wanted place or
 * animates. While it is shown, signals about products and purchases make the sections add or
 * refresh their views. Signals that come while it is hidden are dropped, because the next showing
 * does the same work.
 */
#include "economy/store/store_area.h"

#include <algorithm>

#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/store_area_section.h"
#include "economy/store/store_more_offers_controller.h"
#include "economy/store_signals.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(StoreArea)

using Game::StoreMoreOffersController;

void StoreArea::OnCreate() {
  // Kept once, so that UpdateBottomOffset counts from the original padding and offsets don't add
  // up over several showings.
  initialBottomPadding = contentLayoutGroup->Padding().bottom;
  Listen<Common::IAPPurchaseHandlersCreatedOrUpdated>(&StoreArea::CreateOrUpdateShopArea);
  Listen(SDK::SaveManager::OnRestoreFinished, &StoreArea::CreateOrUpdateShopArea);
  // The controller hears of the purchase before the views are refreshed, because collapsed
  // sections read its choice.
  Listen<Common::PurchasedIAPProductRewardsEarned>([this] {
    StoreMoreOffersController::OnPurchaseIAPProductSucceeded();
    UpdateViews();
  });
  Listen<Common::SeasonalPackOfferUpdated>(&StoreArea::CreateOrUpdateShopArea);
  Listen<Common::FavorOfferDeactivationAnimComplete>(&StoreArea::CreateOrUpdateShopArea);
  Listen(moreOffersButton->Clicked, &StoreArea::OnMoreOffersClicked);
  Listen<Common::PurchaseCompletedPopupClosed>(&StoreArea::UpdateViews);
}

void StoreArea::CreateOrUpdateShopArea() {
  if (!Self().IsActiveInTree()) return;  // the next showing does it
  // Comes before the sections, which sort and hide by the controller's chosen products when
  // collapsed.
  StoreMoreOffersController::RefreshStoreMoreOffers();
  for (const auto& section : sections) section->CreateOrUpdateSection();
}

void StoreArea::UpdateViews() {
  if (!Self().IsActiveInTree()) return;
  for (const auto& section : sections) section->UpdateView();
}

bool StoreArea::IsStoreCollapsed() const {
  // A wanted product or section could be among the hidden ones, so an opening parameter shows the
  // full list.
  if (Properties().OpeningParameter) return false;
  if (Properties().IsPanel && !Game::StoreMoreOffersRemoteConfig::StoreMoreOffersByMainMenu) return false;
  return StoreMoreOffersController::IsMoreOffersActive();
}

void StoreArea::OnShown() {
  UpdateBottomOffset();
  StoreMoreOffersController::RefreshStoreMoreOffers();
  isCollapsed = IsStoreCollapsed();
  ShowSections();
  if (Properties().OpeningParameter)
    GoToOpeningParameters();
  else if (Properties().AnimateOnShow)
    PlayAnimation();
}

void StoreArea::ShowSections() {
  const StoreAreaProperties& shown = Properties();
  moreOffersRow->SetActive(isCollapsed);
  for (const auto& section : sections)
    section->Show({shown.ScreenName, shown.PurchaseAction, shown.PreventRewardAnimation, isCollapsed});
  // Sections have just switched views on and off, so the layout is brought up to date before the
  // scroll position is set. A vertical position of 1 is the top.
  Engine::RebuildLayout(Self());
  storeScroll->StopMovement();
  storeScroll->SetNormalizedPosition({0, 1});
}

void StoreArea::OnMoreOffersClicked() {
  // Lasts until the next showing, when OnShown decides anew.
  isCollapsed = false;
  ShowSections();
  PlayAnimation();
}

void StoreArea::OnHidden() {
  moreOffersSlide.Complete();
  storeScroll->SetNormalizedPosition({0, 1});
}

void StoreArea::UpdateBottomOffset() {
  Engine::Edges padding = contentLayoutGroup->Padding();
  padding.bottom = initialBottomPadding + Properties().BottomOffset;
  contentLayoutGroup->SetPadding(padding);
}

// Each visible section starts from a longer duration and a smaller stagger than the one before. If
// the first shows 4 products, the second gets 0.4 + 0.03 * 5 = 0.55 seconds and a stagger of 0.02.
// The stagger stops at 0.
void StoreArea::PlayAnimation() {
  float duration = 0.4f, stagger = 0.03f;
  for (const auto& section : sections) {
    if (!section->IsVisible()) continue;
    const int count = section->PlayAnimation(startPosition, duration, Engine::Ease::OutBack, stagger);
    duration += stagger * static_cast<float>(count + 1);
    stagger = std::max(0.f, stagger - 0.01f);
  }
  // Ends a slide that still runs, also when the list has just been expanded and no new one
  // follows.
  moreOffersSlide.Complete();
  if (!isCollapsed) return;
  moreOffersSlide = Engine::AnchorTo(moreOffersButton->Self(), {}, duration);
  moreOffersSlide.From({startPosition, 0}).SetEase(Engine::Ease::OutBack);
}

// Needs the layout that ShowSections rebuilt, since it reads positions. A product that is found
// overrides the section's place; one that is not seen leaves the section's target, or 0, the top.
// If the product's prerequisites fail, the list stays at the top where ShowSections put it.
void StoreArea::GoToOpeningParameters() {
  const auto& wanted = *Properties().OpeningParameter;
  const auto depth = [](const Engine::Object& object) { return std::abs(object.AnchoredPosition().y); };
  float target = 0, ratio = 0.5f;
  for (const auto& section : sections)
    if (!wanted.GoToSectionName.empty() && section->PlacementId() == wanted.GoToSectionName &&
        section->IsVisible()) {
      target = depth(section->Self());
      ratio = 0.3f;
    }
  if (!wanted.GoToProductId.empty()) {
    if (!Game::IAPPurchaseHandlerController::CheckPrerequisites(wanted.GoToProductId)) return;
    for (const auto& section : sections)
      if (const auto* item = section->FindProduct(wanted.GoToProductId)) {
        target = depth(*item) + depth(section->Self()) + item->Size().y / 2;
        break;
      }
  }
  ScrollTo(target, ratio);
}

// Puts the target at a share of the viewport's height instead of at its edge. With a viewport of
// 1600, a ratio of 0.5 and a bottom padding of 100 the threshold is 700: a target at 1000 scrolls
// to 300, and one at 500 is held at 0. The upper bound keeps the list from going past its end.
void StoreArea::ScrollTo(float target, float ratio) {
  const float threshold = ratio * storeScroll->Viewport().Size().y - contentLayoutGroup->Padding().bottom;
  const float to = std::clamp(target - std::max(threshold, 0.f), 0.f, storeScroll->ScrollableSize().y);
  storeScroll->SetContentPosition({storeScroll->Content()->AnchoredPosition().x, to});
}

}  // namespace UI
