/*
 * Checks the shop's rules against the catalogue that comes with the game: its rewards are known,
 * switched-off boosters are left out, one of two bundles is sold, and free rewards come back after
 * their wait. The tests share a fixture that starts a game in its own folder. Configs and premium
 * are global, so each test that changes them puts them back.
 */
#include "economy/store/store_utils.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/played_game.h"
#include "economy/booster_config.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/no_ads_manager.h"
#include "economy/store/store_rewarded_manager.h"
#include "engine/core/clock.h"
#include "engine/data/localisation.h"
#include "engine/data/record.h"
#include "sdk/core/iap_save_data.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/store_info.h"
#include "support/own_folder.h"

namespace Game {
namespace {

using Engine::TimeSpan;

/// What chains and passes sell holds nothing of its own: they say each time what it brings.
bool IsCatalogueAllOfIt(std::string_view key) {
  return !key.starts_with("chain_rewards_") && !key.starts_with("adventure_offer_");
}

// The folder is declared before the game, so it is there when the game starts and goes after it.
// The destructor's body runs before either is gone.
struct Shop {
  Engine::OwnFolder folder;
  PlayedGame game;
  ~Shop() { Engine::Clock::UseDeviceTime(); }
};

TEST(StoreUtils, KnowsEveryRewardOfTheCatalogue) {
  const Shop shop;
  ASSERT_FALSE(IAPSDKBinding::StoreInfo().storeItemLists.empty());
  for (const auto& list : IAPSDKBinding::StoreInfo().storeItemLists)
    for (const auto& item : list.storeItems) {
      // Exactly one of the two must hold: either the catalogue lists rewards, or the product is of
      // a kind that names them elsewhere.
      EXPECT_NE(item.rewards.empty(), IsCatalogueAllOfIt(item.key)) << item.key;
      for (const auto& reward : item.rewards)
        EXPECT_TRUE(StoreUtils::TryGetRewardDataByKey(reward.rewardKey, reward.amount)) << item.key;
      // A title marked "LOC" is a key that needs a translation. Other titles are not looked up.
      for (const auto& content : item.visualData.bundleContents)
        EXPECT_TRUE(content.languageCode != "LOC" || Engine::HasTerm(content.title)) << content.title;
    }
}

TEST(StoreUtils, SellsNoHelperThatIsSwitchedOff) {
  const Shop shop;
  const auto contents = [] {
    return StoreUtils::GetIAPItemRewardsFromStoreItemInfo(*IAPSDKBinding::TryGetStoreItem("rwk_pack_5")).size();
  };
  // The eraser is one of the four contents, so switching it off leaves three.
  EXPECT_EQ(contents(), 4);
  BoosterSystemRemoteConfig::IsEraserBoosterEnabled = false;
  EXPECT_EQ(contents(), 3);
  BoosterSystemRemoteConfig::IsEraserBoosterEnabled = true;
}

TEST(StoreUtils, OffersOneOfTwoBundlesForTheSamePrice) {
  const Shop shop;
  struct Case {
    int mode, level;
    double paid;
    bool upgraded;
  };
  // Mode 0 keeps the plain bundle even after payments. Mode 1 changes at level 15, so 14 is still
  // below it. In mode 2 the level of 20 is not enough, and a payment of 2 makes the difference. In
  // each row exactly one bundle can be bought.
  for (const Case& c :
       {Case{0, 20, 9, false}, {1, 14, 0, false}, {1, 15, 0, true}, {2, 20, 0, false}, {2, 20, 2, true}}) {
    StoreRemoteConfig::StoreInfiniteBoostersActiveMode = c.mode;
    GlobalSaveData::Level.SetLevel(c.level);
    SDK::IAPManagerSave::soldItems["x"].TotalPayment = c.paid;
    EXPECT_EQ(IAPPurchaseHandlerController::IsPurchasable("rwk_pack_10_2"), c.upgraded) << c.mode << " " << c.level;
    EXPECT_EQ(IAPPurchaseHandlerController::IsPurchasable("rwk_pack_10"), !c.upgraded) << c.mode << " " << c.level;
  }
  StoreRemoteConfig::StoreInfiniteBoostersActiveMode = 0;
}

TEST(NoAdsManager, SellsOnlyToWhoSeesAdvertisements) {
  const Shop shop;
  auto& offer = *NoAdsManager::Instance();
  // The offer starts locked, and premium takes it away again after it has been unlocked.
  EXPECT_FALSE(offer.Purchasable());
  offer.Unlock();
  EXPECT_TRUE(offer.Purchasable());
  EXPECT_FLOAT_EQ(offer.IAPPrice(), 7.99f);
  SDK::LumoPremium::EnablePremium(SDK::ProviderType::InGame);
  EXPECT_FALSE(offer.Purchasable());
  SDK::LumoPremium::DisablePremium(SDK::ProviderType::InGame);
}

TEST(StoreRewardedManager, GivesAgainAfterAWhileWhateverTheClockDoes) {
  const Shop shop;
  const std::string hourly = "rew_coin_50", daily = "rew_hint_1";
  const auto now = Engine::Clock::UtcNow();
  // Sets the clock from one fixed moment, not from the last call, so the times below do not add
  // up. True means that the wait is over.
  const auto canTake = [&](const std::string& id, TimeSpan later) {
    Engine::Clock::Set(now + later);
    Engine::DateTime end;
    return StoreRewardedManager::GetEndDate(id, IAPSDKBinding::TryGetStoreItem(id)->rewardedConfig, end);
  };
  const auto gold = GlobalSaveData::Gold.Amount();
  for (const std::string& id : {hourly, daily}) {
    EXPECT_TRUE(canTake(id, {}));
    // canTake has just set the clock to that moment, so both waits are counted from it.
    StoreRewardedManager::HandleSuccessfulPurchase(id, {}, nullptr);
  }
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 50);
  // One minute short of four hours. The wait is over at exactly four, and likewise for the daily
  // one at 24.
  EXPECT_FALSE(canTake(hourly, TimeSpan::Minutes(239)));
  EXPECT_TRUE(canTake(hourly, TimeSpan::Hours(4)));
  EXPECT_FALSE(canTake(daily, TimeSpan::Hours(23)));
  EXPECT_TRUE(canTake(daily, TimeSpan::Hours(24)));
  // Set two days back, it is no more than a day from there.
  EXPECT_FALSE(canTake(daily, TimeSpan::Days(-2)));
  // Counted from two days back, a wait of one day ends at one day back.
  EXPECT_TRUE(canTake(daily, TimeSpan::Days(-1)));
}

}  // namespace
}  // namespace Game
