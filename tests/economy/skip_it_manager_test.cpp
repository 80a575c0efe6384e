/*
 * Checks which product the manager offers for a level and a history of purchases, and when offers
 * may be shown at all. Each row resets the saved level and both purchase records, then replays its
 * own purchases, so no row depends on the one before.
 */
#include "economy/skip_it_manager.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/played_game.h"
#include "economy/skip_it_remote_config.h"
#include "economy/skip_it_save_data.h"
#include "sdk/core/iap_save_data.h"
#include "support/own_folder.h"

namespace Game {
namespace {

TEST(SkipItManager, OffersThePackThatFitsThePlayer) {
  const Engine::OwnFolder folder;
  const PlayedGame game;
  auto* manager = AppManager::GetManager<SkipItManager>();
  ASSERT_TRUE(manager);

  struct Case {
    int level;
    const char* boughtInShop;
    std::vector<const char*> boughtHere;
    const char* offered;
    bool isBanner;
  };
  // Level 15 gets nothing even after a purchase, and 16 is the first level with an offer. Where
  // all three of the last row are bought, the last one stays on offer.
  const Case cases[] = {
      {15, "", {}, "", false},
      {15, "rwk_pack_100", {}, "", false},
      {16, "", {}, "rwk_skipit_8", false},
      {16, "rwk_failfavor_1", {}, "skipit_pack_5", true},  // $0.99
      {16, "rwk_pack_5", {}, "skipit_pack_10", true},      // $4.99
      {16, "rwk_pack_5", {"skipit_pack_10"}, "rwk_skipit_8", false},
      {16, "skipit_pack_10", {}, "rwk_skipit_8", false},
      {121, "", {}, "skipit_pack_1", true},
      {121, "", {"skipit_pack_1", "rwk_skipit_8"}, "rwk_skipit_14", false},
      {16, "", {"rwk_skipit_8", "rwk_skipit_14", "rwk_skipit_30"}, "rwk_skipit_30", false},
  };
  for (const Case& c : cases) {
    GlobalSaveData::Level.SetAmount(c.level);
    SDK::IAPManagerSave::soldItems = {};
    SDK::IAPManagerSave::soldItems[c.boughtInShop].PurchasedCount = 1;
    SkipItSaveData::purchasedSkipItIAPItems = {};
    for (const char* product : c.boughtHere) manager->PurchaseItem(product);
    // No offer becomes a default BannerItem, so such rows compare with an empty id and false.
    const auto offer = manager->TryGetCurrentBannerItem().value_or(SkipItManager::BannerItem{});
    EXPECT_EQ(offer, (SkipItManager::BannerItem{c.offered, c.isBanner})) << c.level << " " << c.boughtInShop;
  }

  // This product is not one of the manager's own, so buying it must leave no trace in its save
  // data.
  manager->PurchaseItem("rwk_pack_5");
  EXPECT_FALSE(SkipItSaveData::purchasedSkipItIAPItems.Contains("rwk_pack_5"));
  EXPECT_TRUE(SkipItManager::CanShowOffers());
  // Holding a single one is enough to stop the offers.
  GlobalSaveData::SkipIt.SetAmount(1);
  EXPECT_FALSE(SkipItManager::CanShowOffers());
}

}  // namespace
}  // namespace Game
