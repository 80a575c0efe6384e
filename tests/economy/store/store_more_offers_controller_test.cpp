/*
 * Checks how the list of further offers moves between configured sequences: up when the player
 * pays and down when time passes without a payment. The clock is fixed, purchases are written
 * straight into the save data, and the controller is then told or refreshed.
 */
#include "economy/store/store_more_offers_controller.h"

#include <gtest/gtest.h>

#include "app/played_game.h"
#include "engine/core/clock.h"
#include "sdk/core/iap_save_data.h"
#include "support/own_folder.h"

namespace Game {
namespace {

using Save = StoreMoreOffersSaveData;

TEST(StoreMoreOffers, GoesUpWithPaymentsAndDownWithTime) {
  const Engine::OwnFolder folder;
  const Engine::DateTime start(2026, 3, 2, 12, 0, 0, Engine::DateTime::Kind::Utc);
  Engine::Clock::Set(start);
  StoreMoreOffersRemoteConfig::StoreMoreOffersSeqJson =
      R"([{"IapThreshold":0,"MainSeq":"rwk_pack_5, rwk_pack_10_2","CoinSeq":"rwk_coin_2"},)"
      R"({"IapThreshold":5,"TopSeq":"gone,rwk_pack_20","MainSeq":"rwk_pack_40"},)"
      R"({"IapThreshold":20,"MainSeq":"rwk_pack_100","UpsellDays":7}])";
  const std::string sequences = StoreMoreOffersRemoteConfig::StoreMoreOffersSeqJson;
  const PlayedGame game;
  // Set again once the game is up, so the test's own sequences hold whatever the start does to the
  // config.
  StoreMoreOffersRemoteConfig::StoreMoreOffersSeqJson = sequences;
  using Ids = std::vector<std::string>;
  // Bound once and read again after each change, so it has to refer to the controller's own list.
  const auto& shown = StoreMoreOffersController::CollapsedItemIds();

  StoreMoreOffersController::RefreshStoreMoreOffers();
  // Without anything for the top the next of the main ones is there, in the form that this player can buy.
  EXPECT_EQ(shown, (Ids{"rwk_pack_10", "rwk_pack_5", "rwk_coin_2"}));

  // The controller reads the saved purchases, so they must be written before it is told.
  const auto pay = [&](const std::string& id) {
    ++SDK::IAPManagerSave::soldItems[id].PurchasedCount;
    SDK::IAPManagerSave::purchases[id].push_back({"", Engine::Clock::UtcNow()});
    StoreMoreOffersController::OnPurchaseIAPProductSucceeded();
  };
  pay("rwk_pack_10");
  // The second sequence applies now. Its "gone" is no known product and is passed over for
  // rwk_pack_20.
  EXPECT_EQ(shown, (Ids{"rwk_pack_20", "rwk_pack_40"}));
  pay("rwk_pack_20");
  EXPECT_EQ(shown, Ids{"rwk_pack_100"});

  // The last payment was on day 0 and the top sequence allows 7 days. Day 6 still has index 2, day
  // 8 drops to 1, and day 9 stays there, because one lapse costs one step.
  for (const auto& [days, sequence] : {std::pair(6, 2), {8, 1}, {9, 1}}) {
    Engine::Clock::Set(start.AddDays(days));
    StoreMoreOffersController::RefreshStoreMoreOffers();
    EXPECT_EQ(Save::currentSequenceIndex, sequence) << days;
  }
  StoreMoreOffersRemoteConfig::StoreMoreOffersSeqJson.clear();
  Engine::Clock::UseDeviceTime();
}

}  // namespace
}  // namespace Game
