/*
 * Checks which medium pack is on offer as purchases and days go by. Pay writes the purchase
 * history and Now moves the clock before it asks, so each expectation reads as a day and a pack.
 * By total, the sum paid picks the pack; otherwise the last medium pack bought does. In both modes
 * the choice sinks again while nothing is bought.
 */
#include "economy/offers/medium_pack_choice.h"

#include <gtest/gtest.h>

#include "app/played_game.h"
#include "economy/store/store_save_data.h"
#include "engine/core/clock.h"
#include "sdk/core/iap_save_data.h"
#include "support/own_folder.h"

namespace Game {
namespace {

using Engine::DateTime;
using Remote = MediumPackOfferRemoteConfig;
using enum MediumPackType;

struct MediumPackChoiceTest : testing::Test {
  MediumPackChoiceTest() { GoTo(0); }
  ~MediumPackChoiceTest() override {
    // The configuration is static, so the sequence kept at construction is put back.
    Remote::MainScreenOffersSequence = sequence;
    Remote::MainScreenOffersByTotalIap = true;
    Engine::Clock::UseDeviceTime();
  }

  static void GoTo(double day) {
    Engine::Clock::Set(DateTime(2026, 3, 2, 12, 0, 0, DateTime::Kind::Utc).AddDays(day));
  }
  static void Pay(const std::string& id) {
    ++SDK::IAPManagerSave::soldItems[id].PurchasedCount;
    SDK::IAPManagerSave::purchases[id].push_back({"", Engine::Clock::UtcNow()});
    // Coins are no medium pack: they count in the history but are not reported as a pack bought.
    if (const auto pack = MediumPackOfferManager::PackOf(id)) MediumPackChoice::OnBought(*pack);
  }
  static MediumPackType Now(double day) {
    GoTo(day);
    return MediumPackChoice::Now();
  }

  const Engine::OwnFolder folder;
  const PlayedGame game;
  const std::string sequence = Remote::MainScreenOffersSequence;
};

TEST_F(MediumPackChoiceTest, FollowsWhatWasPaidAndComesDownWithTime) {
  EXPECT_EQ(Now(0), Detective);
  Pay("rwk_coin_8");
  EXPECT_EQ(Now(0), Detective);
  Pay("rwk_coin_2");  // 10 dollars
  EXPECT_EQ(Now(0), Agent);
  Pay("rwk_coin_15");
  // 25 dollars in all give Master. It holds for 2.9 days, is Agent on days 4 and 5 and Detective
  // by day 7, one step at a time.
  EXPECT_EQ(Now(2.9), Master);
  EXPECT_EQ(Now(4), Agent);
  EXPECT_EQ(Now(5), Agent);
  EXPECT_EQ(Now(7), Detective);
  EXPECT_EQ(Now(30), Detective);
  Pay("rwk_coin_60");
  EXPECT_EQ(Now(30), Giant);
}

TEST_F(MediumPackChoiceTest, OffersOnlyWhatIsInTheSequence) {
  Remote::MainScreenOffersSequence = "rwk_pack_10,nonsense,rwk_pack_40";
  Pay("rwk_coin_15");
  // 15 dollars would reach Agent in the full sequence. Agent is not listed here, so the choice
  // stays on the pack below.
  EXPECT_EQ(Now(0), Detective);
  Pay("rwk_coin_60");
  EXPECT_EQ(Now(0), Master);
  Remote::MainScreenOffersSequence = "";
  EXPECT_EQ(Now(0), Detective);
}

TEST_F(MediumPackChoiceTest, GoesOneFurtherWithEachPurchase) {
  Remote::MainScreenOffersByTotalIap = false;
  EXPECT_EQ(Now(0), Detective);
  Pay("rwk_coin_60");
  // Coins do not move the choice in this mode, however many are bought.
  EXPECT_EQ(Now(0), Detective);
  Pay("rwk_pack_10_2");
  EXPECT_EQ(Now(0), Agent);
  EXPECT_EQ(Now(1), Agent);
  EXPECT_EQ(Now(4), Detective);
  Pay("rwk_pack_100");
  // The step starts from the pack that was bought, not from the one on offer, so it goes from
  // Detective straight to Giant.
  EXPECT_EQ(Now(4), Giant);
}

}  // namespace
}  // namespace Game
