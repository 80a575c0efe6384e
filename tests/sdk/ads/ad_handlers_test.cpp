/*
 * Drives the interstitial and rewarded handlers with a platform that stays silent unless the test
 * raises its events. One test measures in simulated time how long a handler waits before it loads
 * again after failures. The other plays out ways in which a rewarded ad can end and checks that
 * the caller is answered exactly once, and whether interstitials then have to rest.
 */
#include "sdk/ads/ad_handlers.h"

#include <gtest/gtest.h>

#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/input/input.h"
#include "sdk/core/manager_base.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/settings.h"
#include "support/own_folder.h"

namespace SDK {
namespace {

/// Does nothing by itself; the test says what happens.
struct Platform : AdPlatformBase {
  using AdPlatformBase::AdPlatformBase;
  // Simulated times of the interstitial load requests, from which the retry waits are worked out.
  std::vector<double> loads;

  std::string PlatformID() const override { return "test"; }
  void Initialize(const UnifiedConsentStatus&) override { InitializeFinished(); }
  void LoadBanner() override {}
  void ShowBanner() override {}
  void HideBanner() override {}
  float GetBannerHeight() const override { return 0; }
  void LoadInterstitial() override { loads.push_back(Engine::Time::UnscaledNow()); }
  // Ads always count as available, so a call to Show isn't turned away for lack of one.
  bool IsInterstitialAvailable() const override { return true; }
  void ShowInterstitial() override {}
  void LoadRewarded() override {}
  bool IsRewardedAvailable() const override { return true; }
  void ShowRewarded() override {}
  void LoadAppOpen() override {}
  bool IsAppOpenAvailable() const override { return true; }
  void ShowAppOpen() override {}
};

// Members are built from top to bottom and destroyed in reverse: the folder and the world must
// exist before the SDK object, and the platform needs the SDK.
struct Handling {
  Engine::OwnFolder folder;
  Engine::World world;
  MarketingSDK& sdk = Engine::Object::Make("SDK").Add<MarketingSDK>();
  Platform platform{sdk, MarketingSDK::Settings()};
  AdCooldownService cooldowns;
  FullScreenAdEvents told;

  Handling() { platform.Initialize({}); }
};

TEST(AdHandlers, LoadAgainLaterAndLater) {
  Handling on;
  const InterstitialAdHandler handler(on.platform, on.told, on.cooldowns);
  std::vector<int> waits;
  double before = Engine::Time::UnscaledNow();
  for (int i = 0; i < 8; ++i) {
    on.platform.Interstitial.LoadedFail({});
    if (i == 0) on.platform.Interstitial.LoadedFail({});  // of another unit: no second retry
    // Drops loads noted so far, so that what is counted below can only be the retry.
    on.platform.loads.clear();
    // Longer than the longest wait of 64 seconds, so each turn sees its retry.
    on.world.Run(70);
    ASSERT_EQ(on.platform.loads.size(), 1u);
    // Adding 0.5 before the cut rounds to the nearest second, as a load falls on a frame and not
    // exactly on the wait: 7.98 counts as 8.
    waits.push_back(static_cast<int>(on.platform.loads[0] - before + 0.5));
    before = Engine::Time::UnscaledNow();
  }
  EXPECT_EQ(waits, (std::vector<int>{2, 8, 16, 32, 64, 64, 64, 64}));
}

TEST(AdHandlers, AnswerOnceWhateverThePlatformTells) {
  Handling on;
  RewardedAdHandler handler(on.platform, on.told, on.cooldowns);
  FullScreenAdEvents& platform = on.platform.Rewarded;
  const struct {
    const char* what;
    std::function<void()> happens;
    const char* answer;
    // Whether interstitials are on cooldown afterwards; expected only where the reward was earned
    // and the ad then closed successfully.
    bool restsAfter;
  } cases[] = {
      {"watched", [&] { platform.Earned({}), platform.ClosedSuccess({}); }, "earned ", true},
      {"closed early", [&] { platform.ClosedSuccess({}); }, "nothing ", false},
      {"failed, then hidden", [&] { platform.ClosedFail({}), platform.ClosedSuccess({}); }, "nothing ", false},
      {"broken off after the reward", [&] { platform.Earned({}), platform.ClosedFail({}); }, "earned ", false},
      {"never shown, and nothing said", [&] { on.world.Run(12); }, "nothing ", false},
      {"seen, and its end never told", [&] { platform.Opened({}), platform.Earned({}), on.world.Run(70); },
       "earned ", false},
      {"left without a word",
       [&] {
         // With no reward and no closing event, 100 seconds alone settle nothing here, as the next
         // case runs 300 and is still earned. The touch and three more seconds bring the answer.
         // The release keeps the touch out of later cases.
         platform.Opened({}), on.world.Run(100), Engine::Input::Press(0, {}), on.world.Run(3);
         Engine::Input::Release(0);
       },
       "nothing ", false},
      {"a long one",
       [&] { platform.Opened({}), on.world.Run(300), platform.Earned({}), platform.ClosedSuccess({}); }, "earned ",
       true},
      {"none there", [&] { platform.MissedOpportunity({}); }, "nothing ", false},
      {"asked twice", [&] { handler.Show([](bool) {}, "", ""), platform.ClosedSuccess({}); }, "nothing ", false},
  };
  for (const auto& c : cases) {
    // All cases share the handler and the cooldowns. The pause lets a rest begun by "watched" run
    // out before "closed early" expects none.
    on.world.Run(60);
    std::string answers;
    // Answers are appended, so a second one would show as "earned earned " and fail. When asked
    // twice, the inner call has its own empty callback and adds nothing here.
    handler.Show([&](bool earned) { answers += earned ? "earned " : "nothing "; }, "store", "store_popup");
    c.happens();
    EXPECT_EQ(answers, c.answer) << c.what;
    EXPECT_EQ(on.cooldowns.InterstitialCooldownLeft() > 0, c.restsAfter) << c.what;
  }
}

}  // namespace
}  // namespace SDK
