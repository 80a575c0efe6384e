/*
 * Shows store offers in a row inside a popup and makes the popup fit them. Show leads to
 * UpdateContent, which asks the subclass for products, reuses or builds an item for each and
 * passes the number of active items on to the layout and the scroll rect. Items are kept and only
 * switched on and off, so that active state is what everything else counts. A purchase is recorded
 * first; its rewards are announced and the offers chosen again once the completion popup has
 * closed.
 */
#include "economy/banners/banner_offer_area.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/rewards.h"
#include "economy/banners/offer_banners_scroll_rect.h"
#include "economy/offers/fail_favor_offer_manager.h"
#include "economy/offers/ticket_favor_offer_manager.h"
#include "economy/skip_it_manager.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_save_data.h"
#include "economy/store/store_ui_item.h"
#include "economy/store_signals.h"
#include "engine/core/application.h"
#include "engine/data/register.h"
#include "sdk/core/store_info.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(MoreHealthBannerOfferArea)
COMPONENT(LevelSuccessBannerOfferArea)

using Engine::Dispatch;
using Engine::Ref;
using Game::DiffReason;
using Game::DiffReasonAction;

// The offers

void BannerOfferArea::OnCreate() {
  // Measured once, before any offer has changed them. MakeRoom starts from these values each time,
  // so repeated calls don't add up.
  heightWithoutOffers = body->Size().y;
  placeWithoutOffers = body->AnchoredPosition();
  fullHeight = Self().Size().y;
  Listen<Common::FavorOfferDeactivated>(&BannerOfferArea::OnFavorEnds);
  // The item that shrank away has switched itself off by now, so counting again closes the gap or
  // hides the whole area.
  Listen<Common::FavorOfferDeactivationAnimComplete>([this] {
    if (isShown) ShowContent();
  });
  // The weekend may end while its pass is offered here.
  Listen<Common::AdventureOfferStateChanged>([this] {
    if (isShown) UpdateContent();
  });
  // Only the sizes depend on the screen; the chosen offers and the page that is seen stay.
  Listen<Engine::ScreenResized>([this] {
    if (isShown) MakeRoom(CountShown());
  });
}

void BannerOfferArea::Show(const std::string& screen) {
  screenName = screen;
  isShown = true;
  // Items built for an earlier screen still carry its name; new ones get the current name when
  // they are built.
  for (const auto& item : items) item->UpdateScreenName(screen);
  UpdateContent();
}

void BannerOfferArea::Hide() {
  isShown = false;
  offerBannersScrollRect->StopIdling();
}

void BannerOfferArea::Clear() {
  Hide();
  for (const auto& item : items) item->Self().SetActive(false);
  // With no item active the count is 0, which hides the area and gives the body its first height
  // and place back.
  ShowContent();
}

void BannerOfferArea::UpdateContent() {
  for (const auto& item : items) item->Self().SetActive(false);
  for (int place = 0; const std::string& product : ChooseProducts()) {
    AStoreUIItem* item = FindOrCreate(product);
    // A product the store doesn't know is left out and uses up no place, so the section indices
    // stay without gaps and match the pages.
    if (!item) continue;
    if (auto* favor = Game::FavorOfferManager::Of(product)) favor->SetProductAsEligible(product);
    item->Self().SetActive(true);
    item->SetSectionIndex(place++);
    item->OnStoreInfoUpdated();
    OnItemShown(*item);
  }
  ShowContent();
}

AStoreUIItem* BannerOfferArea::FindOrCreate(const std::string& productId) {
  for (const auto& item : items)
    if (item->ProductId() == productId) return item.Get();
  const auto* product = Game::IAPSDKBinding::TryGetStoreItem(productId);
  if (!product) return nullptr;
  const Engine::Template* own = bannerItems.Find(productId);
  // A look made for this product goes first. Otherwise the number of rewards decides: three still
  // fit the normal item, four take the large one.
  const Engine::Template& look = own ? *own : product->rewards.size() > 3 ? largeBannerItem : bannerItem;
  auto* item = look.Build<AStoreUIItem>(offerBannersScrollRect->Content());
  if (!item) return nullptr;
  item->Self().SetName(productId);
  item->Initialize({productId, screenName, Placement(), true, GetDiffInfo()});
  // Done only when the item is built, so showing it again adds no second listener and a purchase
  // is handled once.
  Listen(item->OnItemPurchased,
         [this, productId](const Game::RewardSignalMetas& rewards) { OnItemPurchased(productId, rewards); });
  return items.emplace_back(*item).Get();
}

int BannerOfferArea::CountShown() const {
  return static_cast<int>(
      std::count_if(items.begin(), items.end(), [](const auto& item) { return item->Self().IsActive(); }));
}

void BannerOfferArea::ShowContent() {
  const int count = CountShown();
  Self().SetActive(count > 0);
  MakeRoom(count);
  offerBannersScrollRect->Prepare(count);
}

void BannerOfferArea::MakeRoom(int offerCount) {
  // A single offer has no pages, so the room for the dots is taken off both the area and the body.
  const float unused = offerCount == 1 ? dots : 0;
  Self().SetSize({Self().Size().x, fullHeight - unused});
  const float height = heightWithoutOffers + (offerCount > 0 ? room - unused : 0);
  body->SetSize({body->Size().x, height});
  Engine::Object& popup = *body->Parent();
  const float free = popup.Size().y - around;
  // With a body of 600, room 300, dots 40 and one offer the height is 600 + 260 = 860. If the
  // popup is 1000 high and 200 must stay free, 800 remain and the scale is 800 / 860, about 0.93.
  const float scale = offerCount > 0 ? std::min(1.f, free / height) : 1;
  popup.SetLocalScale({scale, scale, 1});
  // Moves the body down by half of what it grew, as far as free space allows. In a popup 1200 high
  // the same body leaves 1000 - 860 = 140, less than the 260 it grew, so it moves by 70. Where it
  // had to be scaled down nothing is left and it stays.
  const float down = growsDown ? std::min(height - heightWithoutOffers, std::max(free - height, 0.f)) / 2 : 0;
  body->SetAnchoredPosition(placeWithoutOffers - Engine::Vec2{0, down});
}

void BannerOfferArea::OnFavorEnds(const std::string& productId) {
  for (const auto& item : items) {
    if (item->ProductId() != productId || !item->Self().IsActiveInTree()) continue;
    // The player sees it go.
    offerBannersScrollRect->StopIdling();
    // Brings the ending offer into view; the item plays its own shrinking and reports when that is
    // over.
    offerBannersScrollRect->GoTo(item->SectionIndex(), 0.25f);
  }
}

// A purchase

void BannerOfferArea::OnItemPurchased(const std::string& productId, const Game::RewardSignalMetas& rewards) {
  // Both steps happen before the popup opens, so they don't depend on the player closing it.
  Game::StoreSaveData::OfferMostExpensiveProductPrice(Game::IAPPurchaseHandlerController::GetPrice(productId));
  OnPaid(productId);
  const auto closed = [self = Ref<BannerOfferArea>(*this), productId, rewards] {
    // The area may be gone by the time the popup closes; then nothing is announced from here.
    if (!self) return;
    Game::DiffInfo why = self->GetDiffInfo();
    why.reasonId = productId;
    Game::AnnounceRewards(rewards, why, self->PreventRewardAnimation());
    self->OfferPurchased(productId);
    // Checked after the event, because a listener may have hidden the area in answer to the
    // purchase.
    if (self->isShown) self->UpdateContent();
  };
  Dispatch<OpenPurchaseCompletedPopup>(Engine::Completion<>(closed));
}

// Without lives

std::vector<std::string> MoreHealthBannerOfferArea::ChooseProducts() {
  std::vector<std::string> products;
  if (const auto* fail = Game::FavorOfferIAPManager::Instance())
    // Who never paid is offered the other one here.
    if (const std::string running = fail->RunningProduct(); running != Game::FailFavorOffers::NonPayer)
      products.push_back(running);
  // Added last, so the ticket lies behind the other favor when both are offered.
  if (const auto* ticket = Game::TicketFavorOfferIAPManager::Instance())
    products.push_back(ticket->EligibleProduct());
  std::erase(products, "");
  return products;
}

Game::DiffInfo MoreHealthBannerOfferArea::GetDiffInfo() const {
  return {DiffReason::more_health_banner_offer, DiffReasonAction::buy, {}, {}};
}

// After a won level

std::vector<std::string> LevelSuccessBannerOfferArea::ChooseProducts() {
  const auto* skipIts = Game::AppManager::GetManager<Game::SkipItManager>();
  // An empty list leaves no item active, and the area hides itself.
  if (!skipIts || !skipIts->CanShowOffers()) return {};
  const auto offer = skipIts->TryGetCurrentBannerItem();
  return offer ? std::vector{offer->productId} : std::vector<std::string>();
}

Game::DiffInfo LevelSuccessBannerOfferArea::GetDiffInfo() const {
  return {DiffReason::banner_offer_area, DiffReasonAction::buy, {}, {}};
}

void LevelSuccessBannerOfferArea::OnPaid(const std::string& productId) {
  // Runs before the completion popup, so the offers chosen after it closes already take the
  // purchase into account.
  if (auto* skipIts = Game::AppManager::GetManager<Game::SkipItManager>()) skipIts->PurchaseItem(productId);
}

}  // namespace UI

namespace Engine {
// The header declares this instantiation extern; this is the one place that provides it.
template const RecordType& RecordOf<UI::BannerOfferArea>();
}  // namespace Engine
