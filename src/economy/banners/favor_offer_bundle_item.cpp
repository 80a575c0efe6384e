/*
 * Shows a favor offer with its countdown and lets it shrink away when the favor ends. The favor's
 * manager, looked up by product id, decides whether the item is visible and how long it runs. The
 * end arrives as a signal, starts the animation, and a second signal afterwards tells the
 * surroundings that the place is free. Enabling the item undoes what the animation did, so it can
 * be shown again.
 */
#include "economy/banners/favor_offer_bundle_item.h"

#include "economy/offers/ticket_favor_offer_manager.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(FavorOfferBundleItem)

using Game::FavorOfferManager;

void FavorOfferBundleItem::OnCreate() {
  BundleItem::OnCreate();
  // Taken before any animation has run, as OnEnable needs the full size to restore the container.
  fullSize = bundleItemContainer->Size();
  countdownTimerWidget->UseUTC();
  Listen<Common::FavorOfferDeactivated>(&FavorOfferBundleItem::OnFavorEnds);
}

void FavorOfferBundleItem::OnEnable() {
  bundleCard->SetLocalScale({1, 1, 1});
  bundleItemContainer->SetSize(fullSize);
}

void FavorOfferBundleItem::OnDisable() {
  leaving.Kill();
  BundleItem::OnDisable();
}

bool FavorOfferBundleItem::IsVisible() const {
  const auto* favor = FavorOfferManager::Of(ProductId());
  return BundleItem::IsVisible() && favor && favor->IsProductAvailable(ProductId());
}

void FavorOfferBundleItem::UpdateVisuals(const SDK::StoreItemInfo& item) {
  BundleItem::UpdateVisuals(item);
  const auto* favor = FavorOfferManager::Of(ProductId());
  const auto* times = favor ? favor->GetProductCountDownData(ProductId()) : nullptr;
  // A favor without a manager, without times or without a countdown shows no timer.
  const bool isTimed = times && times->shouldCountDown;
  countdownTimerWidget->Self().SetActive(isTimed);
  if (isTimed) countdownTimerWidget->SetWaitUntil(times->offerFinishTime);
}

void FavorOfferBundleItem::OnBuyButtonClicked() {
  // An offer that is shrinking away can't be bought any more.
  if (leaving.IsRunning()) return;
  auto* ticket = Game::TicketFavorOfferIAPManager::Instance();
  // Only the ticket is bought through its own manager; other favors take the ordinary way of a
  // bundle.
  if (!ticket || ProductId() != ticket->ProductId) return BundleItem::OnBuyButtonClicked();
  TellClick();
  const bool isInStore = offer.placement == "store_popup_bundles";
  // Outside the store the placement is built from the screen: "map" gives "map_banner_offer".
  ticket->Purchase(offer.screenName, isInStore ? "ticket_offer_store_bundle" : offer.screenName + "_banner_offer");
}

void FavorOfferBundleItem::OnFavorEnds(const std::string& productId) {
  // The signal reaches every such item; one that isn't seen needs no animation.
  if (productId != ProductId() || !Self().IsActiveInTree()) return;
  leaving.Kill();
  Engine::Sequence steps;
  steps.Append(ScaleTo(*bundleCard, 0, 0.3f).SetEase(Engine::Ease::InBack));
  steps.Append(SizeTo(*bundleItemContainer, {}, 0.1f).SetEase(Engine::Ease::Linear));
  steps.OnComplete([this] {
    // Switched off before the signal, because BannerOfferArea counts the active items when it
    // hears it.
    Self().SetActive(false);
    Engine::Dispatch<Common::FavorOfferDeactivationAnimComplete>();
  });
  leaving = steps;
}

}  // namespace UI
