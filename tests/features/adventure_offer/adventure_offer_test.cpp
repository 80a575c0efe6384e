/*
 * Takes an offer that runs at weekends through its windows, its paid pass and the choice of its
 * size. The fixture sets the clock and lets the world run, so the manager finds beginnings and
 * ends by itself; wins, purchases and collected steps are sent as signals. Gold is compared with
 * what there was before, to see that each step is paid once, with the pass and not without it.
 */
#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/level_result.h"
#include "app/played_game.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "economy/store_signals.h"
#include "features/adventure_offer/adventure_offer_helper.h"
#include "features/adventure_offer/adventure_offer_manager.h"
#include "features/adventure_offer/adventure_offer_signals.h"
#include "sdk/core/iap_save_data.h"
#include "sdk/core/lumo_premium.h"

namespace Game {
namespace {

using Engine::DateTime;
using Engine::Dispatch;
using Remote = AdventureOfferRemoteConfig;
using Save = AdventureOfferSaveData;
using State = AdventureOfferState;
using Type = AdventureOfferType;
using Window = AdventureOfferWindow;

DateTime March(int day, int hour, int minute = 0) { return {2026, 3, day, hour, minute, 0, DateTime::Kind::Utc}; }

struct AdventureOffer : testing::Test {
  RunningGame game;
  AdventureOffer() {
    // Switched on before Initialize, and off again in the destructor, because the value is static
    // and would reach other tests.
    Remote::AdventureOfferActive = true;
    Manager().Initialize();
  }
  ~AdventureOffer() override { Remote::AdventureOfferActive = false; }

  static AdventureOfferManager& Manager() { return *AppManager::GetManager<AdventureOfferManager>(); }
  static void Start(DateTime when) {
    Engine::Clock::Set(when);
    // Locking and unlocking makes the manager decide anew whether the offer is open at the time
    // just set.
    Manager().Lock();
    Manager().Unlock();
  }
  // Unlike Start it calls nothing on the manager: two seconds of running must be enough for it to
  // notice the new time.
  void GoTo(DateTime when) {
    Engine::Clock::Set(when);
    game.world.Run(2);
  }
  static std::int64_t Gold() { return GlobalSaveData::Gold.Amount(); }
};

TEST(AdventureOfferWindow, LastsFromFridayToMonday) {
  struct Case {
    DateTime now;
    bool isOpen;
    DateTime next;  // its end, or the next beginning
  };
  for (const Case& c : {Case{March(5, 23), false, March(6, 8)},
                        {March(6, 7, 59), false, March(6, 8)},
                        {March(6, 8), true, March(9, 8)},
                        {March(8, 12), true, March(9, 8)},
                        {March(9, 7, 59), true, March(9, 8)},
                        {March(9, 8), false, March(13, 8)}}) {
    EXPECT_EQ(Window::IsInActiveWindow(c.now), c.isOpen);
    EXPECT_EQ(c.isOpen ? Window::GetCurrentWindowEndTime(c.now) : Window::GetNextStartDateTime(c.now), c.next);
  }
  // Asked while a window is open, the next start is that of the following Friday, not of the one
  // that is running.
  EXPECT_EQ(Window::GetNextStartDateTime(March(6, 9)), March(13, 8));
}

TEST_F(AdventureOffer, CountsWinsOfTheWeekendAndPaysWhatIsLeft) {
  Start(March(6, 9));
  ASSERT_EQ(Save::State, State::OnGoing);
  const auto play = [](GameBaseType type, bool won, bool again = false) {
    LevelResultDataContainer result{type, won};
    result.wasAlreadyCompleted = again;
    Dispatch<Common::GameplayFinishedCompletely>(result);
  };
  play(GameBaseType::StoryBased, true);
  play(GameBaseType::SeatLeague, true);
  // A series level counts the first time it is won and not when it is repeated. With one story and
  // one league win that makes 3; the loss and the daily challenge add nothing.
  play(GameBaseType::SeriesBased, true);
  play(GameBaseType::SeriesBased, true, true);
  play(GameBaseType::StoryBased, false);
  play(GameBaseType::DailyChallenge, true);
  EXPECT_EQ(Save::CompletedLevelAmount, 3);
  Manager().AddProgress(1);

  const auto& steps = Manager().AdventureOfferMissionData();
  const auto before = Gold();
  Dispatch<AdventureOfferStepCollected>(steps[0]);  // without the pass
  EXPECT_EQ(Gold(), before);
  Dispatch<Common::IAPProductHandedOut>(Manager().AdventureOfferProductId());
  // Step 0 is sent twice and step 2 once, and together they pay just 50. Collecting a step again
  // must not pay again.
  for (const int step : {0, 0, 2}) Dispatch<AdventureOfferStepCollected>(steps[static_cast<std::size_t>(step)]);
  EXPECT_EQ(Gold(), before + 50);

  GoTo(March(9, 8));
  EXPECT_EQ(Save::State, State::Finished);
  // What was earned but not collected is paid when the window closes: 100 on top of the 50.
  EXPECT_EQ(Gold(), before + 150);
  GoTo(March(13, 8));
  EXPECT_EQ(Save::State, State::OnGoing);
  EXPECT_EQ(Save::CompletedLevelAmount, 0);
  EXPECT_FALSE(Save::IsPremium);
  EXPECT_EQ(Gold(), before + 150);
}

TEST_F(AdventureOffer, APassThatIsPaidTooLateIsWorthSomething) {
  const auto before = Gold();
  Start(March(6, 9));
  Manager().AddProgress(3);
  GoTo(March(9, 8));
  // The window has closed, but 3 levels were won in it, so the late pass pays for them at once. It
  // is used up by that, and the next weekend begins without one.
  Dispatch<Common::IAPProductHandedOut>("adventure_offer_2");
  EXPECT_EQ(Gold(), before + 50);
  GoTo(March(13, 8));
  EXPECT_FALSE(Save::IsPremium);
  GoTo(March(16, 8));
  Dispatch<Common::IAPProductHandedOut>("adventure_offer_2");  // no level was won: it is for the next weekend
  EXPECT_EQ(Gold(), before + 50);
  // A pass that waits for the next weekend keeps its size, even if the player would by now be
  // offered another.
  const auto paidFor = Save::AdventureOfferType;
  SDK::LumoPremium::EnablePremium(SDK::ProviderType::IAP);  // who has paid more is offered a larger one
  GoTo(March(20, 8));
  EXPECT_TRUE(Save::IsPremium);
  EXPECT_EQ(Save::AdventureOfferType, paidFor);
}

TEST(AdventureOfferSize, FitsWhatThePlayerHasPaid) {
  const Engine::OwnFolder folder;
  const PlayedGame game;
  AdventureOfferSettingsDictionary sizes;
  const auto add = [&](Type type, int min, int max, int upSellRound) {
    AdventureOfferSettings size;
    size.minTotalIapAmount = min;
    size.maxTotalIapAmount = max;
    size.upSellRound = upSellRound;
    sizes.Set(type, size);
  };
  // The three sizes are for 1 to 4, 5 to 9, and 10 or more; -1 as the maximum leaves the last one
  // open.
  add(Type::AdventureOfferType0, 1, 4, -1);
  add(Type::AdventureOfferType1, 5, 9, 2);
  add(Type::AdventureOfferType2, 10, -1, 2);
  // The window that ends on the 23rd began on Friday the 20th at 8:00, and the age of a purchase
  // is measured from there.
  Save::EndDate = March(23, 8);
  const auto decide = [&](Type current) { return AdventureOfferHelper::DecideAdventureOfferType(sizes, current); };
  EXPECT_EQ(decide(Type::AdventureOfferType0), Type::AdventureOfferType1);  // none is for who never paid
  // Replaces the list of purchases instead of adding to it, so there is always just one, at the
  // given time.
  const auto pay = [](DateTime when) {
    SDK::IAPManagerSave::soldItems["rwk_coin_15"].PurchasedCount = 1;
    SDK::IAPManagerSave::purchases["rwk_coin_15"] = {{"", when}};
  };
  pay(March(7, 8));  // 13 days before the weekend
  EXPECT_EQ(decide(Type::AdventureOfferType2), Type::AdventureOfferType2);
  // Now 19 days before the weekend. The same purchase no longer keeps the largest size, which goes
  // down by one, while from the smallest size the choice goes up to the largest.
  pay(March(1, 8));
  EXPECT_EQ(decide(Type::AdventureOfferType2), Type::AdventureOfferType1);
  EXPECT_EQ(decide(Type::AdventureOfferType0), Type::AdventureOfferType2);
  // With the middle size switched off, the way down from the largest leads past it to the
  // smallest. It is switched on again at the end, because the value is static.
  Remote::AdventureOfferType1Active = false;
  EXPECT_EQ(decide(Type::AdventureOfferType2), Type::AdventureOfferType0);
  Remote::AdventureOfferType1Active = true;
}

}  // namespace
}  // namespace Game
