/*
 * Fills one block of the store with product views, keeps them in order and passes on what was
 * bought. The subclass decides which products get a view and from which template; the base adds
 * the missing ones, sorts all of them and hides those that may not be seen now. Views are kept
 * when a product goes away and are only switched off, so a later update can bring them back. A
 * purchase ends in HandOut, at once for the base and after the completed popup for products bought
 * with money.
 */
#include "economy/store/store_area_section.h"

#include <algorithm>
#include <limits>

#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_more_offers_controller.h"
#include "economy/store/store_save_data.h"
#include "economy/store/store_utils.h"
#include "economy/store/store_visual_config.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "sdk/core/store_info.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(StoreAreaIAPSection)
COMPONENT(StoreAreaRewardedSection)

using Engine::Dispatch;
using Engine::Ref;
using Game::DiffReason;
using Game::DiffReasonAction;
using Game::IAPSDKBinding;
using Game::StoreMoreOffersController;
using SDK::SortType;

namespace {

// Larger than any real place, so products that weren't chosen sort behind those that were;
// UpdateView also uses it as the mark for hiding them.
constexpr std::size_t NotChosen = std::numeric_limits<std::size_t>::max();

std::size_t CollapsedPlace(const std::string& productId) {
  const auto& chosen = StoreMoreOffersController::CollapsedItemIds();
  const auto found = std::find(chosen.begin(), chosen.end(), productId);
  return found == chosen.end() ? NotChosen : static_cast<std::size_t>(found - chosen.begin());
}

}  // namespace

// The list

void StoreAreaSection::CreateOrUpdateSection() {
  CreateItems();
  UpdateView();
}

void StoreAreaSection::FindOrCreateStoreUIItem(const std::string& productId, const std::string& placement,
                                               bool isCustom, const Engine::Template& look) {
  const auto isIt = [&](const auto& item) { return item->ProductId() == productId; };
  // The first view made for a product stays, so the order in which CreateItems asks decides which
  // template wins.
  if (std::any_of(uiItems.begin(), uiItems.end(), isIt) || !IAPSDKBinding::TryGetStoreItem(productId, true)) return;
  auto* item = look.Build<AStoreUIItem>(container.Get());
  if (!item) return;
  item->Self().SetName(productId);
  // The screen name is the one of the current caller; Show renews it on existing views when
  // another screen opens the store.
  item->Initialize({productId, caller.screenName, placement, isCustom, GetDiffInfo()});
  Listen(item->OnItemPurchased,
         [this, item](const Game::RewardSignalMetas& rewards) { OnItemPurchased(*item, rewards); });
  uiItems.emplace_back(*item);
}

SortType StoreAreaSection::GetSortType() const {
  // Takes precedence over the catalogue's own order for this placement. Otherwise the first
  // matching list with a sort set decides, and without one the cheapest come first.
  if (placementId == "store_bundles" && StoreMoreOffersController::ShouldSortBundlesByDescendingPrice())
    return SortType::HighToLowPrice;
  for (const auto& list : IAPSDKBinding::StoreInfo().storeItemLists)
    if (list.placement == placementId && list.sort != SortType::None) return list.sort;
  return SortType::LowToHighPrice;
}

void StoreAreaSection::SortItems() {
  const SortType sort = GetSortType();
  std::stable_sort(uiItems.begin(), uiItems.end(),
                   [sort](const auto& a, const auto& b) { return ComesBefore(sort, *a, *b); });
  // The second sort is stable, so products with the same place keep the order of the first. With B
  // and A chosen in that order, a list of A, C, B becomes B, A, C.
  if (caller.isCollapsed)
    std::stable_sort(uiItems.begin(), uiItems.end(), [](const auto& a, const auto& b) {
      return CollapsedPlace(a->ProductId()) < CollapsedPlace(b->ProductId());
    });
}

// Custom offers stand first and go by their number whatever the sort is. Custom offers 2 and 1
// beside products at 4.99 and 1.99, sorted from low to high price, give offer 1, offer 2, 1.99,
// 4.99. Equal values give false both ways, as the sort requires.
bool StoreAreaSection::ComesBefore(SortType sort, const AStoreUIItem& a, const AStoreUIItem& b) {
  if (a.IsCustomOffer() != b.IsCustomOffer()) return a.IsCustomOffer();
  if (a.IsCustomOffer() || sort == SortType::LowToHighNumber) return a.SortNumber() < b.SortNumber();
  if (sort == SortType::HighToLowNumber) return a.SortNumber() > b.SortNumber();
  const float priceA = Game::IAPPurchaseHandlerController::GetUSDPrice(a.ProductId());
  const float priceB = Game::IAPPurchaseHandlerController::GetUSDPrice(b.ProductId());
  return sort == SortType::HighToLowPrice ? priceA > priceB : priceA < priceB;
}

void StoreAreaSection::UpdateView() {
  SortItems();
  heading->SetActive(!caller.isCollapsed);
  int index = 0;
  for (const auto& item : uiItems) {
    const bool seen = item->IsVisible() && !(caller.isCollapsed && CollapsedPlace(item->ProductId()) == NotChosen);
    item->Self().SetActive(seen);
    if (!seen) continue;
    // Only seen products are numbered, so the indices run from 0 without gaps.
    item->SetSectionIndex(index++);
    item->OnStoreInfoUpdated();
  }
  // A section with nothing to show switches itself off. StoreArea still calls it through its own
  // list, so it comes back once a product can be seen.
  Self().SetActive(index > 0);
}

void StoreAreaSection::Show(const Caller& to) {
  caller = to;
  for (const auto& item : uiItems) item->UpdateScreenName(caller.screenName);
  CreateOrUpdateSection();
}

// Looks at the products' own switches, which UpdateView sets, so it is right only after that has
// run.
bool StoreAreaSection::IsVisible() const {
  return std::any_of(uiItems.begin(), uiItems.end(), [](const auto& item) { return item->Self().IsActive(); });
}

Engine::Object* StoreAreaSection::FindProduct(std::string_view productId) const {
  for (const auto& item : uiItems)
    if (item->ProductId() == productId && item->Self().IsActive()) return &item->Self();
  return nullptr;
}

// Only active products take part. The order starts at 1 for the first product, which leaves the
// title ahead of them, and its last value is the count that StoreArea uses to time the next
// section.
int StoreAreaSection::PlayAnimation(float startX, float duration, Engine::Ease ease, float stagger) {
  openingAnim.Kill();
  const float y = title->AnchoredPosition().y;
  openingAnim = Engine::AnchorTo(*title, {0, y}, duration);
  openingAnim.From({startX, y}).SetEase(ease);
  int order = 0;
  for (const auto& item : uiItems)
    if (item->Self().IsActive()) item->PlayOpenAnimation(startX, ++order, duration, ease, stagger);
  return order;
}

// Purchases

void StoreAreaSection::OnItemPurchased(const AStoreUIItem& item, const Game::RewardSignalMetas& rewards) {
  HandOut(item.ProductId(), item.DiffInfo(), rewards);
}

void StoreAreaSection::HandOut(const std::string& productId, const Game::DiffInfo& why,
                               const Game::RewardSignalMetas& rewards) {
  Game::StoreSaveData::OfferMostExpensiveProductPrice(Game::IAPPurchaseHandlerController::GetPrice(productId));
  // Copied, because the next Show replaces the caller, and because the delayed call must not
  // depend on this section still being there.
  const Caller buyer = caller;
  Dispatch<RequestCloseStorePopup>();
  const auto show = [buyer, why, rewards] {
    Game::AnnounceRewards(rewards, why, buyer.preventRewardAnimation);
    if (buyer.purchaseAction) buyer.purchaseAction();
  };
  // On the menu the popup is gone first, so that nothing covers what flies. Who came for coins to pay with has
  // chosen already: that is paid at once, before the player can choose it again, or something else.
  if (Game::AppManager::CurrentAppState() == Game::AppState::Menu && !buyer.purchaseAction)
    Engine::CallLater(0.6f, show, {.unscaled = true});
  else
    show();
}

// For money

void StoreAreaIAPSection::CreateItems() {
  const std::string placement = "store_popup_bundles";
  // These come before the catalogue's list, so a product that stands in both keeps its own
  // template and counts as a custom offer.
  for (const auto& [productId, look] : offerStoreItemDictionary)
    FindOrCreateStoreUIItem(productId, placement, true, look);
  // Five rewards still take the normal template and six the large one; if no large template is
  // set, all take the normal one.
  for (const auto* item : IAPSDKBinding::TryGetStoreItemsWithPlacement(placementId))
    FindOrCreateStoreUIItem(item->key, placement, false,
                            item->rewards.size() > 5 && largeStoreItem ? largeStoreItem : storeItem);
}

Game::DiffInfo StoreAreaIAPSection::GetDiffInfo() const {
  return {DiffReason::store, DiffReasonAction::buy, {}, {}};
}

void StoreAreaIAPSection::OnItemPurchased(const AStoreUIItem& item, const Game::RewardSignalMetas& rewards) {
  // The id, reason and rewards are copied, as the view may be gone when the popup closes. If the
  // section itself is gone by then, HandOut doesn't run.
  const auto closed = [self = Ref<StoreAreaIAPSection>(*this), productId = item.ProductId(), why = item.DiffInfo(),
                       rewards] {
    if (self) self->HandOut(productId, why, rewards);
  };
  Dispatch<OpenPurchaseCompletedPopup>(Engine::Completion<>(closed));
}

// For advertisements

void StoreAreaRewardedSection::OnCreate() {
  Listen<Common::StoreRewardedEnabled>([this] {
    // The cast is to a reference and throws on a mismatch, so every template in rewardedStoreItems
    // must build an ARewardedStoreUIItem.
    for (const auto& item : Items()) dynamic_cast<ARewardedStoreUIItem&>(*item).UpdateButton();
  });
}

// The first reward alone picks the template, by its consumable type. A product gets no view if it
// has no rewards, if the first isn't a known consumable, or if its type has no template.
void StoreAreaRewardedSection::CreateItems() {
  for (const auto* item : IAPSDKBinding::TryGetStoreItemsWithPlacement(placementId)) {
    if (item->rewards.empty()) continue;
    const auto reward = Game::StoreUtils::TryGetRewardDataByKey(item->rewards.front().rewardKey, 1);
    const auto* look =
        reward && reward->IsConsumable() ? rewardedStoreItems.Find(reward->ConsumableType()) : nullptr;
    if (look) FindOrCreateStoreUIItem(item->key, "store_popup_rewarded_bundles", false, *look);
  }
}

Game::DiffInfo StoreAreaRewardedSection::GetDiffInfo() const {
  return {DiffReason::store, DiffReasonAction::store_daily_reward, {}, {}};
}

}  // namespace UI
