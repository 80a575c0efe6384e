/*
 * Checks when favor offers run, who gets them and which offers the banner shows. The offer day
 * turns at 08:00 UTC, so the tests set the clock themselves and give it back at the end. SetPaid
 * writes the purchase history that both the favor manager and the banner sequence go by; it dates
 * purchases back from the current clock, so the clock has to be set before it. Configuration,
 * clock and history are static and outlast a single test.
 */
#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/played_game.h"
#include "app/signals.h"
#include "economy/offers/fail_favor_offer_manager.h"
#include "economy/offers/offer_banner_sequence_controller.h"
#include "economy/store_signals.h"
#include "engine/core/clock.h"
#include "sdk/core/iap_save_data.h"
#include "support/own_folder.h"

namespace Game {
namespace {

using Engine::Clock;
using Engine::DateTime;
using Remote = FailFavorOfferRemoteConfig;

DateTime Utc(int day, int hour, int minute, int second = 0) {
  return {2026, 3, day, hour, minute, second, DateTime::Kind::Utc};
}

// An offer whose minutes carry it past 08:00 ends one second before the last 08:00 it would have
// crossed. It may return at the first 08:00 after its end, plus the repeat days. Started on the
// 2nd at 10:00 for 1440 minutes with 2 repeat days, it would end on the 3rd at 10:00, is cut to
// 07:59:59 that day, and returns on the 5th at 08:00.
TEST(FavorOffers, EndBeforeTheDayDoes) {
  struct Case {
    DateTime start;
    int minutes, repeatDays;
    DateTime end, next;
  };
  const Case cases[] = {
      {Utc(2, 10, 0), 60, 0, Utc(2, 11, 0), Utc(3, 8, 0)},
      {Utc(2, 10, 0), 1440, 2, Utc(3, 7, 59, 59), Utc(5, 8, 0)},
      {Utc(2, 6, 0), 60, 1, Utc(2, 7, 0), Utc(3, 8, 0)},
      {Utc(2, 7, 0), 60, 0, Utc(2, 7, 59, 59), Utc(2, 8, 0)},
      {Utc(2, 7, 59, 45), 60, 0, Utc(2, 7, 59, 59), Utc(2, 8, 0)},
      {Utc(2, 8, 0), 60, 0, Utc(2, 9, 0), Utc(3, 8, 0)},
      {Utc(2, 10, 0), 3 * 1440, 0, Utc(5, 7, 59, 59), Utc(5, 8, 0)},
  };
  for (const Case& c : cases) {
    Clock::Set(c.start);
    FavorOfferCountDownData times;
    times.StartCountDown(c.minutes, c.repeatDays);
    EXPECT_EQ(times.offerFinishTime, c.end) << c.start.ToIso() << " " << c.minutes;
    EXPECT_EQ(times.nextEligibleTime, c.next) << c.start.ToIso() << " " << c.minutes;
    // The reset ends the countdown but keeps the waiting time, so the offer cannot come back
    // early.
    times.ResetData();
    EXPECT_FALSE(times.CheckCanOfferRepeat());
    Clock::Set(c.next);
    // The eligible moment itself already counts.
    EXPECT_TRUE(times.CheckCanOfferRepeat());
  }
  FavorOfferCountDownData endless;
  // With no minutes to run, the 5 repeat days do not hold the offer back.
  endless.StartCountDown(0, 5);
  EXPECT_TRUE(endless.CheckCanOfferRepeat());
  Clock::UseDeviceTime();
}

/// As if something else had been bought so many days ago.
void SetPaid(double usd, int daysAgo) {
  SDK::IAPManagerSave::soldItems = {};
  SDK::IAPManagerSave::purchases = {};
  if (usd <= 0) return;
  // One piece counts as two dollars: 10 dollars become 5 pieces, and an odd dollar is cut off by
  // the cast. The dated list below gets a single entry whatever the count.
  SDK::IAPManagerSave::soldItems["rwk_coin_2"].PurchasedCount = static_cast<int>(usd / 2);
  SDK::IAPManagerSave::purchases["rwk_coin_2"].push_back({"", Clock::UtcNow().AddDays(-daysAgo)});
}

TEST(FavorOffers, GoToWhoNeedsThem) {
  const Engine::OwnFolder folder;
  Clock::Set(Utc(2, 10, 0));
  const PlayedGame game;
  auto* favors = FavorOfferIAPManager::Instance();
  ASSERT_TRUE(favors);
  favors->Unlock();

  struct Case {
    int level, coins, usd, daysAgo;
    const char* offered;
  };
  // The neighbours mark the limits. Level 20 with 249 coins gets rwk_failfavor_1, level 19 or 250
  // coins does not. For someone who has paid, 6 days since the purchase are enough and 5 are not,
  // and the sum paid picks the product: 2, 10 and 100 dollars lead to three different ones.
  const Case cases[] = {
      {20, 249, 0, 0, "rwk_failfavor_1"},    {19, 249, 0, 0, ""}, {20, 250, 0, 0, ""},
      {20, 0, 2, 6, "rwk_repeatfavor_1"},    {20, 0, 2, 5, ""},   {20, 0, 10, 6, "rwk_repeatfavor_4"},
      {20, 0, 100, 8, "rwk_repeatfavor_15"},
  };
  for (const Case& c : cases) {
    GlobalSaveData::Level.SetAmount(c.level);
    GlobalSaveData::Gold.SetAmount(c.coins);
    SetPaid(c.usd, c.daysAgo);
    favors->TryUpdateStoreInfo();
    EXPECT_EQ(favors->EligibleProduct(), c.offered)
        << c.level << " " << c.coins << " " << c.usd << " " << c.daysAgo;
  }

  // The one that runs stays, whoever the player is by now, and ends when it is switched off.
  const std::string last = "rwk_repeatfavor_15";
  // Starts the countdown of the offer that the last case left eligible.
  favors->SetProductAsEligible(last);
  // Far above the 249 coins that made a player eligible, so a fresh choice would not explain the
  // offer.
  GlobalSaveData::Gold.SetAmount(5000);
  EXPECT_EQ(favors->EligibleProduct(), last);
  EXPECT_TRUE(favors->GetProductCountDownData(last));
  Remote::RepeatFavorOffer4Active = false;
  // The changed switch takes effect with this call, which also ends an offer in mid-run.
  favors->OnRemoteRefetchedAfterInitialize({});
  EXPECT_EQ(favors->RunningProduct(), "");
  EXPECT_EQ(favors->EligibleProduct(), "");
  SetPaid(0, 0);
  Clock::UseDeviceTime();
}

TEST(OfferBannerSequence, TakesTheFirstOfEachSlotThatCanBeBought) {
  const Engine::OwnFolder folder;
  const PlayedGame game;
  OfferBannerRemoteConfig::OfferBannerSeqJson =
      R"([{"IapThreshold":0,"FirstSeq":"rwk_failfavor_1, rwk_pack_5","SecondSeq":"rwk_pack_5,gone,rwk_pack_10_2",)"
      R"("ThirdSeq":"rwk_noads"},{"IapThreshold":5,"UpsellDays":3,"FirstSeq":"rwk_pack_20","SecondSeq":"",)"
      R"("ThirdSeq":"rwk_pack_20"}])";
  using Ids = std::vector<std::string>;
  SetPaid(0, 0);
  // The first slot passes over rwk_failfavor_1, which was not handed in, and takes rwk_pack_5. The
  // second skips that one as taken and "gone" as unknown, and its rwk_pack_10_2 comes out as
  // rwk_pack_10. The third adds nothing.
  EXPECT_EQ(OfferBannerSequenceController::TargetItemIds(""), (Ids{"rwk_pack_5", "rwk_pack_10"}));
  EXPECT_EQ(OfferBannerSequenceController::TargetItemIds("rwk_failfavor_1"),
            (Ids{"rwk_failfavor_1", "rwk_pack_5"}));
  // 6 dollars pass the threshold of 5, and the purchase signal moves the banner on to the second
  // sequence. Its third slot repeats rwk_pack_20, which is listed once.
  SetPaid(6, 0);
  Engine::Dispatch<Common::PurchaseIAPProductSucceeded>();
  EXPECT_EQ(OfferBannerSequenceController::TargetItemIds(""), Ids{"rwk_pack_20"});

  // Without a purchase a start leads down again, also when no level was lost.
  OfferBannerRemoteConfig::FailBannerOffersSequence = true;
  Clock::Set(Clock::UtcNow().AddDays(4));
  // The purchase is 4 days old, more than the 3 UpsellDays of the second sequence.
  SetPaid(6, 4);
  Engine::Dispatch<Common::RemoteConfigFetched>();
  EXPECT_EQ(OfferBannerSaveData::currentSequenceIndex, 0);
  Clock::UseDeviceTime();
  OfferBannerRemoteConfig::FailBannerOffersSequence = false;
  OfferBannerRemoteConfig::OfferBannerSeqJson.clear();
  SetPaid(0, 0);
}

}  // namespace
}  // namespace Game
