/*
 * Plays the real game up to its menu or first level and checks when interstitials are shown and
 * how much room a banner gets. Asking starts the game, sends the requests and keeps three counts:
 * answers from the callback, completed signals, and ads that the network reports as shown. So a
 * request can be seen to be answered though no ad came. Remote values, the placeholder panel,
 * premium and the window's size are static and outlive a test, so what a test changes there has to
 * be put back.
 */
#include "app/ads/ad_manager.h"

#include <gtest/gtest.h>

#include "app/ads/ad_remote_config.h"
#include "app/ads/ad_save_data.h"
#include "app/game_reloader.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/store_signals.h"
#include "engine/canvas/canvas.h"
#include "engine/core/clock.h"
#include "engine/core/time.h"
#include "engine/data/enum_type.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/ads/house_ad_platform.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/service_module.h"
#include "support/own_folder.h"

namespace Game {
namespace {

using Remote = AdRemoteConfig;
using SDK::HouseAdPlatform;
using SDK::HouseAdSupply;

/// A player at level 20, for whom interstitials are open. Every one that is shown is closed at once.
struct Asking : Engine::Owner {
  // Declared before the game, so it exists when the game starts and is destroyed after the game's
  // last frame.
  Engine::OwnFolder folder;
  PlayedGame game;
  int answers = 0, completed = 0, shown = 0;

  Asking() {
    Remote::InterstitialCooldownByUserDayActive = false;  // the shipped pause would hide all others
    Level(20);
    SDK::AdManager::PlaceholderPanel = [](SDK::AdType, const Engine::Completion<bool>& watched) { watched(true); };
    Ask(InterstitialAdOrigin::start_level);  // a level that begins with them
    // The request above already carried the counting callback, while the two listeners are added
    // below it, so this is the count that has to go back to 0.
    answers = 0;
    Listen<InterstitialAdCompleted>([this] { ++completed; });
    Listen(SDK::MarketingSDK::Ads()->Interstitial.Showed, [this] { ++shown; });
  }
  ~Asking() { SDK::AdManager::PlaceholderPanel = nullptr; }

  // The level is written before the signal goes out, so whoever hears the signal reads the new
  // one.
  static void Level(int to) {
    GlobalSaveData::Level.SetLevel(to);
    Engine::Dispatch<ProgressEarnedGiven>(ProgressSignalMeta(), DiffInfo());
  }
  // A second call of the same callback would raise the count again, which is how a double answer
  // shows.
  void Ask(InterstitialAdOrigin origin) {
    Engine::Dispatch<RequestPotentialInterstitialAd>(
        InterstitialAdRequest{origin, UI::ScreenId::HomePanel, [this] { ++answers; }});
  }
};

TEST(Interstitials, EveryPlaceIsAnsweredOnceWhateverHappens) {
  Asking asking;
  auto& ads = *SDK::MarketingSDK::Ads();
  // The loop below asks once for each name in InterstitialAdOrigin, so a new origin raises
  // allPlaces, and usualPlaces as well if it shows an ad by default.
  constexpr int allPlaces = 14, usualPlaces = 9;  // where nothing else is said
  const auto panel = SDK::AdManager::PlaceholderPanel;
  const auto nothing = [] {};
  // The order of the cases counts. A limit of 1 a day and a cooldown of 30 seconds give 0 because
  // the first case has already shown its ads. The two cases without supply leave Supply as it is,
  // since the next one sets its own, and the one that fails puts it back to Ready.
  const struct {
    const char* what;
    std::function<void()> begin, end;
    int shown;
  } cases[] = {
      {"shown", nothing, nothing, usualPlaces},
      {"switched off", [] { Remote::IsInterstitialAdsActive = false; },
       [] { Remote::IsInterstitialAdsActive = true; }, 0},
      {"enough for today", [] { Remote::MaxDailyInterstitialCount = 1; },
       [] { Remote::MaxDailyInterstitialCount = -1; }, 0},
      {"too soon", [&] { ads.SetInterstitialCooldown(30); }, [&] { ads.SetInterstitialCooldown(0); }, 0},
      {"only before the result", [] { Remote::ShowInterstitialAtResult = true; },
       [] { Remote::ShowInterstitialAtResult = false; }, 7},
      {"paid", [] { SDK::LumoPremium::EnablePremium(SDK::ProviderType::InGame); },
       [] { SDK::LumoPremium::DisablePremium(SDK::ProviderType::InGame); }, 0},
      {"none there", [] { HouseAdPlatform::Supply = HouseAdSupply::None; }, nothing, 0},
      {"none there yet", [] { HouseAdPlatform::Supply = HouseAdSupply::Slow; }, nothing, 0},
      {"can't be shown", [] { HouseAdPlatform::Supply = HouseAdSupply::Fails; },
       [] { HouseAdPlatform::Supply = HouseAdSupply::Ready; }, 0},
      {"its screen is gone",
       [] { SDK::AdManager::PlaceholderPanel = [](SDK::AdType, const Engine::Completion<bool>&) {}; },
       [&] { SDK::AdManager::PlaceholderPanel = panel; }, usualPlaces},
  };
  // The places of a case ask without any game time between them, so a cooldown would hold them
  // back.
  ads.SetInterstitialCooldown(0);
  for (const auto& c : cases) {
    c.begin();
    asking.answers = asking.completed = asking.shown = 0;
    for (const auto& origin : Engine::EnumNames<InterstitialAdOrigin>())
      asking.Ask(static_cast<InterstitialAdOrigin>(origin.value));
    // Leaves a second for answers that come after the call, as they may when the supply is slow or
    // the panel never calls back.
    asking.game.world.Run(1);
    EXPECT_EQ(asking.answers, allPlaces) << c.what;
    // Expected for requests that show nothing too: the signal means that the request is over, not
    // that an ad was seen.
    EXPECT_EQ(asking.completed, allPlaces) << c.what;
    EXPECT_EQ(asking.shown, c.shown) << c.what;
    c.end();
  }
}

TEST(Interstitials, KeepTheirDistance) {
  Asking asking;
  // Lets the first ad through the check below, even if it comes at second 0.
  double last = -30;
  asking.Listen(SDK::MarketingSDK::Ads()->Interstitial.Showed, [&] {
    // The hundredth less than 30 leaves room for rounding in the summed frame times.
    EXPECT_GE(Engine::Time::UnscaledNow() - last, 29.99);
    last = Engine::Time::UnscaledNow();
  });
  for (int i = 0; i < 100; ++i) {
    asking.Ask(InterstitialAdOrigin::finish_win_to_next_level);
    asking.game.world.Run(3);
  }
  // 100 requests, 3 seconds apart, cover 300 seconds. With 30 seconds between ads that makes 10,
  // give or take one for how the frames fall.
  EXPECT_NEAR(asking.shown, 10, 1);
  EXPECT_EQ(asking.answers, 100);

  // A ziri-za stands for one that was watched.
  asking.game.world.Run(40);
  // The 40 seconds before this have outlasted the cooldown, so it is the consumed SkipIt that must
  // hold back the next ad.
  Engine::Dispatch<ConsumableConsumed>(RewardSignalMeta(ConsumableRewardData(ConsumableItemType::SkipIt, 1)),
                                       DiffInfo());
  asking.shown = 0;
  asking.Ask(InterstitialAdOrigin::finish_win_to_next_level);
  EXPECT_EQ(asking.shown, 0);
}

TEST(Interstitials, AreCountedByTheDay) {
  // Set before the game starts, so that its first day is 2 March. The inner block ends the game
  // before the device's time comes back.
  Engine::Clock::Set(Engine::DateTime(2026, 3, 2, 20, 0, 0, Engine::DateTime::Kind::Utc));
  {
    Asking asking;
    SDK::MarketingSDK::Ads()->SetInterstitialCooldown(0);
    Remote::MaxDailyInterstitialCount = 3;
    for (int i = 0; i < 5; ++i) asking.Ask(InterstitialAdOrigin::finish_win_to_home);
    EXPECT_EQ(asking.shown, 3);
    Engine::Clock::Set(Engine::DateTime(2026, 3, 3, 9, 0, 0, Engine::DateTime::Kind::Utc));
    SDK::MarketingSDK::OnApplicationPreFocus(true);
    asking.Ask(InterstitialAdOrigin::finish_win_to_home);
    // The test's own count runs on over midnight: 3 of the 5 requests on the first day and 1 on
    // the second.
    EXPECT_EQ(asking.shown, 4);
    Remote::MaxDailyInterstitialCount = -1;
  }
  Engine::Clock::UseDeviceTime();
}

TEST(Interstitials, LeaveNewPlayersInPeace) {
  struct Case {
    const char* what;
    std::function<void()> begin, end;
  };
  const Case cases[] = {
      {"first days", [] { Remote::InterstitialAdsUnlockByUserDay = 2; },
       [] { Remote::InterstitialAdsUnlockByUserDay = 0; }},
      {"first minutes",
       [] {
         // The gate is expected to open within the same run, so waiting for the next session is
         // switched off.
         Remote::InterstitialAdsUnlockByUserPlaytimeActive = true;
         Remote::InterstitialAdsUnlockByUserPlaytimeNextSession = false;
       },
       [] {
         Remote::InterstitialAdsUnlockByUserPlaytimeActive = false;
         Remote::InterstitialAdsUnlockByUserPlaytimeNextSession = true;
       }},
      {"stories first", [] { Remote::InterstitialAdsUnlockByStoryActive = true; },
       [] { Remote::InterstitialAdsUnlockByStoryActive = false; }},
  };
  for (const Case& c : cases) {
    // A new game for each case, as the one before has raised the play time and the level that open
    // the gates.
    Asking asking;
    c.begin();
    auto& manager = *AppManager::GetManager<AdManager>();
    // Called directly, so that the manager looks at its gates again with the values that begin()
    // has just changed.
    manager.OnRemoteRefetchedAfterInitialize(RemoteFetchReason::Refetch);
    EXPECT_FALSE(AdManager::IsInterstitialActive()) << c.what;
    // The clock isn't moved, so even the gate of the first days is expected to open by play time
    // and level.
    GlobalSaveData::TotalPlayTime = 1300;
    GlobalSaveData::Level.SetLevel(30);
    manager.OnRemoteRefetchedAfterInitialize(RemoteFetchReason::Refetch);
    EXPECT_TRUE(AdManager::IsInterstitialActive()) << c.what;
    c.end();
  }
}

/// A network of somebody else, whose banner lies over the window's lower edge.
struct OtherNetwork : HouseAdPlatform {
  using HouseAdPlatform::HouseAdPlatform;
  // Reports the banner as shown within the call, without drawing anything.
  void ShowBanner() override { Banner.Showed("unit", ""); }
  // Since nothing happens here, the room below the game can come back only through the game's own
  // doing.
  void HideBanner() override {}
  float GetBannerHeight() const override { return 100; }
};

// Takes the canvas's lower left corner through the world to the window. Its height there is the
// strip left free below the game: 0 without a banner, 100 with the one above.
float LowestOfTheGame() {
  const auto& screen = Engine::ScreenCanvas::Get();
  return screen.ScreenCamera().WorldToScreen(screen.ViewToWorld({0, 0})).y;
}

TEST(Banners, OfAnyNetworkCoverNothing) {
  // Made before the game, so that the network is known when the services start, and it outlives
  // them.
  const SDK::ServiceModule<SDK::AdPlatformBase> network(SDK::ModuleType::Ad, "Other", "OtherNetwork",
                                                        SDK::MakePlatform<SDK::AdPlatformBase, OtherNetwork>);
  Asking asking;
  for (const auto& [width, height] : {std::pair{360, 640}, {1280, 720}}) {
    Engine::Window::SetSize(width, height);
    asking.game.world.Run(1);
    // The same 100 in an upright and a wide window: the banner's height is in window units and
    // doesn't scale with the canvas.
    EXPECT_NEAR(LowestOfTheGame(), 100, 0.1) << width;
  }
  Engine::Window::SetSize(Engine::Window::DefaultWidth, Engine::Window::DefaultHeight);
  SDK::LumoPremium::EnablePremium(SDK::ProviderType::InGame);
  // Premium is switched on first, so whoever hears of the purchase already finds it. The check
  // follows without a frame between, so the room must be given back within the signal.
  Engine::Dispatch<NoAdsPurchased>();
  EXPECT_NEAR(LowestOfTheGame(), 0, 0.1);
  SDK::LumoPremium::DisablePremium(SDK::ProviderType::InGame);
}

TEST(Banners, ComeWithTheirLevelAndGoWithThePurchase) {
  Asking asking;
  asking.game.world.Run(1);
  EXPECT_TRUE(AdManager::IsBannerActive());
  EXPECT_TRUE(AdManager::HasBannerPlace());
  EXPECT_GT(SDK::MarketingSDK::Ads()->GetBannerHeight(), 0);

  // Below the game, whatever the window.
  for (const auto& [width, height] : {std::pair{360, 640}, {540, 1170}, {810, 1080}, {1280, 720}}) {
    Engine::Window::SetSize(width, height);
    asking.game.world.Run(0.1f);
    EXPECT_NEAR(LowestOfTheGame(), SDK::MarketingSDK::Ads()->GetBannerHeight(), 0.1) << width;
  }
  Engine::Window::SetSize(Engine::Window::DefaultWidth, Engine::Window::DefaultHeight);

  GameReloader::ReloadGameScene();  // another device's data were taken over
  asking.game.world.Run(10);
  // The scene was built anew, and the banner has to be there again without a new request from the
  // test.
  EXPECT_GT(SDK::MarketingSDK::Ads()->GetBannerHeight(), 0);

  SDK::LumoPremium::EnablePremium(SDK::ProviderType::InGame);
  // No purchase signal is sent here: the answer has to follow premium itself.
  EXPECT_FALSE(AdManager::HasBannerPlace());
  SDK::LumoPremium::DisablePremium(SDK::ProviderType::InGame);
}

}  // namespace
}  // namespace Game
