/*
 * Fills the store's item widgets from the store item given to UpdateVisuals. Plain and seasonal
 * bundles share one path: the bundle sets rewards, title, theme and badge, and the seasonal one
 * then lays the season's name, look and end date over that. Two of the widgets also decide for
 * themselves whether they are visible, by asking the manager behind the offer.
 */
#include "economy/store/store_items.h"

#include "app/ads/ad_manager.h"
#include "economy/offers/seasonal_pack_offer_manager.h"
#include "economy/store/bundle_reward_area.h"
#include "economy/store/iap_offer_badge_off.h"
#include "economy/store/store_utils.h"
#include "economy/store/store_visual_config.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/number_format.h"
#include "engine/data/register.h"
#include "sdk/core/store_info.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(BundleItem)
COMPONENT(SeasonalBundleItem)
COMPONENT(NoAdsBundleItem)
COMPONENT(LineItem)
COMPONENT(CoinRewardStoreItem)

using Game::StoreUtils;

namespace {

// Shows the first reward alone. An item without rewards gives an empty text, since front() of an
// empty list is undefined.
std::string FirstAmount(const SDK::StoreItemInfo& item) {
  return item.rewards.empty() ? "" : Engine::WithThousands(item.rewards.front().amount);
}

}  // namespace

void BundleItem::UpdateVisuals(const SDK::StoreItemInfo& item) {
  bundleRewardArea->SetRewards(item, StoreUtils::GetIAPItemRewardsFromStoreItemInfo(item));
  // Without content for the language the title keeps the text it had.
  if (const auto content = StoreUtils::GetBundleContentInfoForLanguage(item.visualData.bundleContents))
    titleText->SetText(Engine::Escape(content->title));
  ShowTheme(ProductId());
  if (bundleBadge) bundleBadge->InitializeBadge(ProductId());
}

// The key is a product id for a plain bundle and a season's name for a seasonal one. A banner
// takes the card sprite and keeps the title style of its template.
void BundleItem::ShowTheme(std::string_view key) {
  const Game::BundleItemTheme& theme = StoreUtils::GetBundleItemTheme(key);
  bundleBackground->SetSprite(isBanner ? theme.cardSprite : theme.backgroundSprite);
  if (!isBanner) titleText->SetStyle(theme.titleStyle);
  artworkImage->SetSprite(theme.artwork);
}

bool SeasonalBundleItem::IsVisible() const {
  const auto* pack = Game::SeasonalPackOfferManager::Instance();
  return pack && pack->Purchasable() && pack->OfferProductId() == ProductId();
}

void SeasonalBundleItem::UpdateVisuals(const SDK::StoreItemInfo& item) {
  BundleItem::UpdateVisuals(item);
  const auto* pack = Game::SeasonalPackOfferManager::Instance();
  // Without a pack, or in the default season, the look that the plain bundle has just set stays.
  if (!pack || pack->SeasonType() == Game::SeasonType::Default) return;
  const std::string season(Engine::NameOf(pack->SeasonType()));
  // The enum name becomes part of the term: a season called Winter would give "Season/WinterPack".
  // Renaming an enum value therefore changes both the term and the theme key.
  titleText->SetTerm("Season/" + season + "Pack");
  ShowTheme(season);
  if (bundleBadge) bundleBadge->InitializeBadge(ProductId(), pack->SeasonType());
  // Parts of other seasons are switched off too, so a widget that is filled again doesn't keep the
  // old season's decoration.
  for (const auto& [owner, part] : seasonParts) part->SetActive(owner == pack->SeasonType());
  if (!timerWidget) return;
  timerWidget->UseUTC();
  timerWidget->SetWaitUntil(pack->GetSeasonalEventEndDate());
}

bool NoAdsBundleItem::IsVisible() const { return AIAPStoreUIItem::IsVisible() && Game::AdManager::PlayerSeesAds(); }

void NoAdsBundleItem::UpdateVisuals(const SDK::StoreItemInfo& item) {
  BundleRewardArea::ShowGold(StoreUtils::GetIAPItemRewardsFromStoreItemInfo(item), *gold, *goldAmount);
  const auto content = StoreUtils::GetBundleContentInfoForLanguage(item.visualData.bundleContents);
  if (!content) return;
  title->SetText(Engine::Escape(content->title));
  description->SetText(Engine::Escape(content->description));
}

void LineItem::UpdateVisuals(const SDK::StoreItemInfo& item) {
  rewardText->SetText(FirstAmount(item));
  OnSectionIndexChanged();
}

// Runs after each fill and again when the index changes, so it fetches the item itself and has to
// bear with none. No item, no rewards or no artwork hides the picture.
void LineItem::OnSectionIndexChanged() {
  const auto* item = StoreItemInfo();
  const Engine::SpriteRef picture = item && !item->rewards.empty() ? StoreUtils::TryGetConsumableSectionArtwork(
                                                                         item->rewards.front(), SectionIndex())
                                                                   : nullptr;
  artwork->Self().SetActive(picture != nullptr);
  if (picture) artwork->SetSprite(picture);
}

void CoinRewardStoreItem::UpdateVisuals(const SDK::StoreItemInfo& item) {
  rewardAmountText->SetText(FirstAmount(item));
}

}  // namespace UI

namespace Engine {
// The header declares this instantiation extern, so it has to exist once, here; without it, users
// of the header would fail to link.
template const RecordType& RecordOf<UI::BundleItem>();
}  // namespace Engine
