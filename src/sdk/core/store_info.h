/*
 * Describes the store's catalogue as plain data: StoreInfo holds lists, a list holds items, and an
 * item holds its price, rewards, looks and conditions. Each struct names its fields for
 * Boost.Describe, through which generic code can go over them. The only logic here is the choice
 * of a product id and the question whether an item is in its period.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "engine/core/date_time.h"

namespace SDK {

// The macro defines the enum together with its description, so generic code can turn values into
// names and back; renaming a value therefore changes its text, too.
BOOST_DEFINE_ENUM_CLASS(StoreItemType, IAP, Currency, Rewarded)
BOOST_DEFINE_ENUM_CLASS(SortType, None, HighToLowPrice, LowToHighPrice, HighToLowNumber, LowToHighNumber)
BOOST_DEFINE_ENUM_CLASS(RepeatType, None, Hourly, Daily, Weekly)
BOOST_DEFINE_ENUM_CLASS(ProductType, Consumable, NonConsumable, Subscription)

/// What a product costs where the player is.
struct ProductMeta {
  std::string title, description, currencyCode = "USD";
  float price = 0;
  // A field that is missing from this list still compiles, but code that goes by the description
  // doesn't see it. So a new field has to be added in both places, here and in the structs below.
  BOOST_DESCRIBE_CLASS(ProductMeta, (), (title, description, currencyCode, price), (), ())
};

struct IAPConfig {
  std::string iosKey, androidKey;
  float usdPrice = 0;
  int stockCount = 0;  // 0: as many as one likes
  ProductMeta meta;
  BOOST_DESCRIBE_CLASS(IAPConfig, (), (iosKey, androidKey, usdPrice, stockCount, meta), (), ())

  /// The product's id in the store of this platform.
  const std::string& Id() const { return androidKey; }
};

struct RewardedConfig {
  int rewardedAmountToClaim = 1;
  RepeatType repeatType = RepeatType::None;
  int repeatCooldown = 0, stockCountInPeriod = 0;
  BOOST_DESCRIBE_CLASS(RewardedConfig, (), (rewardedAmountToClaim, repeatType, repeatCooldown, stockCountInPeriod),
                       (), ())
};

struct BundleContentInfo {
  std::string languageCode;  // "LOC": the texts are terms
  std::string title, description;
  BOOST_DESCRIBE_CLASS(BundleContentInfo, (), (languageCode, title, description), (), ())
};

struct StoreVisualData {
  std::vector<BundleContentInfo> bundleContents;
  std::vector<std::string> badges;
  std::string placement;
  int sortNumber = 0;
  bool collapse = false;
  BOOST_DESCRIBE_CLASS(StoreVisualData, (), (bundleContents, badges, placement, sortNumber, collapse), (), ())
};

struct RewardInfo {
  std::string rewardKey;
  int amount = 0;
  BOOST_DESCRIBE_CLASS(RewardInfo, (), (rewardKey, amount), (), ())
};

// Both iapConfig and rewardedConfig are there whatever itemType says, so read itemType first: the
// part that isn't meant just holds its defaults.
struct StoreItemInfo {
  std::string key;
  StoreItemType itemType = StoreItemType::IAP;
  IAPConfig iapConfig;
  SDK::RewardedConfig rewardedConfig;
  StoreVisualData visualData;
  std::string dataInfo;  // JSON
  std::vector<RewardInfo> rewards;
  /// Sold from then until then, in UTC; unset: always.
  Engine::DateTime startTime = Engine::DateTime::Unset, endTime = Engine::DateTime::Unset;
  ProductType productType = ProductType::Consumable;
  bool premiumProvider = false;
  int premiumProviderDuration = 0;  // days; 0: for good
  std::vector<std::string> preRequisiteItemIds;
  // Apart from the period: IsInPeriod looks only at the two times, so an item with isActive false
  // can still be in its period.
  bool isActive = true;
  BOOST_DESCRIBE_CLASS(StoreItemInfo, (),
                       (key, itemType, iapConfig, rewardedConfig, visualData, dataInfo, rewards, startTime, endTime,
                        productType, premiumProvider, premiumProviderDuration, preRequisiteItemIds, isActive),
                       (), ())

  bool IsInPeriod() const;
};

// The list has a placement of its own beside the one in each item's visualData; nothing here keeps
// the two alike.
struct StoreItemList {
  std::vector<StoreItemInfo> storeItems;
  std::string placement;
  SortType sort = SortType::None;
  int collapsedStateBundleCount = 0;
  BOOST_DESCRIBE_CLASS(StoreItemList, (), (storeItems, placement, sort, collapsedStateBundleCount), (), ())
};

/// The store's catalogue.
struct StoreInfo {
  std::vector<StoreItemList> storeItemLists;
  int statusCode = 0;
  std::string statusMsg;
  BOOST_DESCRIBE_CLASS(StoreInfo, (), (storeItemLists, statusCode, statusMsg), (), ())
};

}  // namespace SDK
