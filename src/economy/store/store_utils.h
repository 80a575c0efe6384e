#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/reward_data.h"
#include "engine/graphics/sprite.h"

namespace SDK {
struct BundleContentInfo;
struct RewardInfo;
struct StoreItemInfo;
}  // namespace SDK

namespace Game {

struct BundleItemTheme;
struct IAPStoreVisualConfig;

/// What the catalogue praises a product for.
NAMED_ENUM(ProductOfferHighlight, None = 0, Best = 1, Pop = 2, Off = 3)

/// What a store item says of itself in the JSON text of its `dataInfo`.
struct StoreDataInfo {
  /// Its ziri-zas are only for players who are free of advertisements already.
  bool isSkipItUsingOverNoAds = false;
  int discountPercent = 0;
  ProductOfferHighlight offerHighlight = ProductOfferHighlight::None;
  BOOST_DESCRIBE_CLASS(StoreDataInfo, (), (isSkipItUsingOverNoAds, discountPercent, offerHighlight), (), ())
};

struct StoreRemoteConfig {
  /// From this level on the large bundles may hold boosters without limit in the place of single ones.
  static inline int StoreInfiniteBoostersUnlockLevel = 15;
  /// 0: never, 1: for all, 2: for players who have paid before.
  static inline int StoreInfiniteBoostersActiveMode = 0;
  static inline bool StoreMoreOffersActive = true;
  BOOST_DESCRIBE_CLASS(StoreRemoteConfig, (),
                       (StoreInfiniteBoostersUnlockLevel, StoreInfiniteBoostersActiveMode, StoreMoreOffersActive),
                       (), ())
};

/// Turns what the catalogue says into what the game gives and shows.
class StoreUtils {
 public:
  static const IAPStoreVisualConfig& VisualConfig();

  /// What the player gets for it; what can't be given is left out.
  static std::vector<RewardData> GetIAPItemRewardsFromStoreItemInfo(const SDK::StoreItemInfo& item);
  static std::optional<RewardData> TryGetRewardDataByKey(std::string_view rewardKey, int value);
  static int GetRewardAmountFromStoreItemInfo(const SDK::StoreItemInfo* item, std::string_view rewardKey);

  /// Of two bundles for the same price a player is only offered one.
  static bool CheckStoreRequirements(std::string_view productId);
  /// In the player's language, else the first; none when there is nothing.
  static std::optional<SDK::BundleContentInfo> GetBundleContentInfoForLanguage(
      const std::vector<SDK::BundleContentInfo>& contents);
  /// `None` and 0 for a product that isn't sold now or has nothing to say.
  static ProductOfferHighlight TryGetOfferHighlightFromDataInfo(std::string_view productId, int& discountPercent);

  /// The picture of the product in that place of its section.
  static Engine::SpriteRef TryGetConsumableSectionArtwork(const SDK::RewardInfo& reward, int index);
  static const BundleItemTheme& GetBundleItemTheme(std::string_view bundleId);

 private:
  static bool IsSkipItUsingOverNoAds(std::string_view dataInfo, bool isPremiumProvider);
};

}  // namespace Game
