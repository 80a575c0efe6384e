/*
 * Translates catalogue entries into rewards, offer decisions, texts and pictures. Reward keys and
 * bundle ids are looked up in the visual config, while the JSON in an item's dataInfo decides on
 * skip-its, discount and highlight. The functions keep no state of their own between calls, so
 * their answers follow the current config, remote settings and player data. Lookups that fail end
 * in an empty result, a default or a logged warning.
 */
#include "economy/store/store_utils.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/nullable_json_parser.h"
#include "economy/offers/medium_pack_offer_manager.h"
#include "economy/offers/seasonal_pack_offer_manager.h"
#include "economy/rewards/reward_utils.h"
#include "economy/skip_it_remote_config.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_visual_config.h"
#include "engine/data/data_asset.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "sdk/core/iap_save_data.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/store_info.h"

namespace Game {

RECORD(StoreDataInfo)
REMOTE_CLASS(StoreRemoteConfig)

namespace {

void WarnOfKey(std::string_view key, std::string_view what, std::string_view where) {
  AppLog::Warning("rewardKey " + std::string(key) + std::string(what), where);
}

constexpr std::string_view UnknownKey = " is not found in IAPStoreVisualConfig.iapRewardMapDictionary";

}  // namespace

const IAPStoreVisualConfig& StoreUtils::VisualConfig() {
  // Stands in when the asset isn't found, so that callers can search the maps without a null
  // check; every search then misses.
  static const IAPStoreVisualConfig none;
  const auto* config = Engine::FindAsset<IAPStoreVisualConfig>("store_visual_config");
  return config ? *config : none;
}

// Rewards

std::vector<RewardData> StoreUtils::GetIAPItemRewardsFromStoreItemInfo(const SDK::StoreItemInfo& item) {
  const bool withSkipIts = IsSkipItUsingOverNoAds(item.dataInfo, item.premiumProvider);
  std::vector<RewardData> rewards;
  // A season's rewards replace the catalogue's list entirely and aren't merged with it.
  if (const auto* ofThisSeason = SeasonalPackOfferManager::RewardsOf(item.key)) {
    rewards = *ofThisSeason;
  } else {
    for (const SDK::RewardInfo& info : item.rewards)
      if (auto reward = TryGetRewardDataByKey(info.rewardKey, info.amount)) rewards.push_back(std::move(*reward));
  }
  // Filters both sources alike, so a seasonal pack loses its skip-its too when they aren't
  // allowed.
  std::erase_if(rewards, [withSkipIts](const RewardData& reward) {
    return !IsOfUse(reward) || (!withSkipIts && reward.Is(ConsumableItemType::SkipIt));
  });
  return rewards;
}

std::optional<RewardData> StoreUtils::TryGetRewardDataByKey(std::string_view rewardKey, int value) {
  const IAPRewardInfo* info = VisualConfig().iapRewardMapDictionary.Find(rewardKey);
  if (!info) WarnOfKey(rewardKey, UnknownKey, "TryGetRewardDataByKey");
  // A chest gives nothing here and, unlike an unknown key, logs no warning.
  if (!info || info->rewardType == RewardType::Chest) return {};
  // The number in itemType belongs to one of two enums, so rewardType has to be checked before the
  // cast.
  if (info->rewardType == RewardType::NonConsumable)
    return NonConsumableRewardData(static_cast<NonConsumableItemType>(info->itemType), std::to_string(value));
  return ConsumableRewardData(static_cast<ConsumableItemType>(info->itemType), value, info->countType);
}

int StoreUtils::GetRewardAmountFromStoreItemInfo(const SDK::StoreItemInfo* item, std::string_view rewardKey) {
  if (!item) return 0;
  for (const SDK::RewardInfo& info : item->rewards)
    if (info.rewardKey == rewardKey) return info.amount;
  return 0;
}

bool StoreUtils::IsSkipItUsingOverNoAds(std::string_view dataInfo, bool isPremiumProvider) {
  const auto data = isPremiumProvider ? NullableJsonParser<StoreDataInfo>::Parse(dataInfo) : std::nullopt;
  // True means that skip-its stay among the rewards. That is the case unless a premium provider's
  // dataInfo sets the flag; then the remote switch must be on and the player premium. With the
  // flag set and a player who isn't premium, they are taken out.
  return !data || !data->isSkipItUsingOverNoAds ||
         (SkipItRemoteConfig::SkipItReplaceForPremiumUser && SDK::LumoPremium::IsPremium());
}

// Offers

bool StoreUtils::CheckStoreRequirements(std::string_view productId) {
  const int mode = StoreRemoteConfig::StoreInfiniteBoostersActiveMode;
  const bool reached = GlobalSaveData::Level.Amount() >= StoreRemoteConfig::StoreInfiniteBoostersUnlockLevel;
  const bool hasPaid = SDK::IAPManagerSave::GetTotalPayment() > 0;
  const auto pack = MediumPackOfferManager::PackOf(productId);
  // Products outside the medium packs have no counterpart and pass.
  if (!pack) return true;
  const bool isUpgraded = reached && (mode == 1 || (mode == 2 && hasPaid));
  // Entry 1 of the pair is the upgraded bundle, and exactly one of the two passes. At level 20
  // with unlock level 15 and mode 2, a player who never paid is refused entry 1 and offered the
  // other; after a payment it is the reverse.
  return isUpgraded == (productId == MediumPackOfferManager::Packs[static_cast<std::size_t>(*pack)][1]);
}

std::optional<SDK::BundleContentInfo> StoreUtils::GetBundleContentInfoForLanguage(
    const std::vector<SDK::BundleContentInfo>& contents) {
  // Changes only A to Z, so the comparison of codes doesn't depend on the system's locale.
  const auto lower = [](std::string text) {
    std::transform(text.begin(), text.end(), text.begin(),
                   [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c; });
    return text;
  };
  const std::string code(Engine::Language().code);
  const auto translated = [](const std::string& term) { return term.empty() ? term : Engine::Localise(term); };
  for (const SDK::BundleContentInfo& content : contents) {
    // Such an entry holds localisation terms instead of finished text and serves any language. The
    // order of the list matters: it wins over a matching language that comes after it.
    if (content.languageCode == "LOC")
      return SDK::BundleContentInfo{code, translated(content.title), translated(content.description)};
    if (!content.languageCode.empty() && lower(content.languageCode) == lower(code)) return content;
  }
  if (contents.empty()) return {};
  return contents.front();
}

ProductOfferHighlight StoreUtils::TryGetOfferHighlightFromDataInfo(std::string_view productId,
                                                                   int& discountPercent) {
  // Cleared first, so that the early return doesn't leave the caller's old number standing.
  discountPercent = 0;
  const auto* item = IAPSDKBinding::TryGetStoreItem(productId);
  const auto data = NullableJsonParser<StoreDataInfo>::Parse(item ? item->dataInfo : "");
  if (!data) return ProductOfferHighlight::None;
  discountPercent = data->discountPercent;
  // A discount outranks the listed highlight: 30 percent with Best gives Off, while 0 percent with
  // Best gives Best.
  return discountPercent >= 1 ? ProductOfferHighlight::Off : data->offerHighlight;
}

// Looks

Engine::SpriteRef StoreUtils::TryGetConsumableSectionArtwork(const SDK::RewardInfo& reward, int index) {
  const auto warn = [&](std::string_view what) {
    WarnOfKey(reward.rewardKey, what, "TryGetConsumableSectionArtwork");
    return nullptr;
  };
  const IAPRewardInfo* info = VisualConfig().iapRewardMapDictionary.Find(reward.rewardKey);
  if (!info) return warn(UnknownKey);
  if (info->rewardType != RewardType::Consumable) return warn(" is not consumable reward type");
  const auto* sprites =
      VisualConfig().consumableItemSectionArtworks.Find(static_cast<ConsumableItemType>(info->itemType));
  if (!sprites || sprites->empty())
    return warn(" is not found in IAPStoreVisualConfig.consumableItemSectionArtworks");
  // An index past the end takes the last picture: with three sprites, 5 becomes 2. The list must
  // not be empty here, or the upper bound would be -1, below the lower one.
  return (*sprites)[static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(sprites->size()) - 1))];
}

const BundleItemTheme& StoreUtils::GetBundleItemTheme(std::string_view bundleId) {
  static const BundleItemTheme none;
  const auto& themes = VisualConfig().bundleThemeTypeConfigDictionary;
  const auto* theme =
      themes.Find(VisualConfig().bundleItemThemeTypeDictionary.Get(bundleId, BundleThemeType::Default));
  // A bundle without a theme type has already become Default above; this catches a type that has
  // no theme configured.
  if (!theme) theme = themes.Find(BundleThemeType::Default);
  return theme ? *theme : none;
}

}  // namespace Game
