/*
 * Lets two fake networks bid for rewarded audio ads and checks whom the manager asks, in which
 * order, and what it reports back. Networks and listeners append words to one shared text, so a
 * single comparison covers both the events and their order. The play helper clears that text,
 * renews both bids, requests an ad, lets the case raise the network's events and runs a frame.
 */
#include "sdk/ads/audio_ad_manager.h"

#include <gtest/gtest.h>

#include "engine/core/world.h"
#include "sdk/ads/house_ad_platform.h"
#include "sdk/core/consent.h"
#include "sdk/core/marketing_sdk.h"
#include "support/own_folder.h"

namespace SDK {
namespace {

// Shared by the networks and the listeners; play empties it at the start of each round.
std::string told;

/// Notes that it was asked; the test says what happens then.
struct Network : AudioAdPlatformBase {
  AudioAdPlatform id;
  Network(MarketingSDK& sdk, AudioAdPlatform id) : AudioAdPlatformBase(sdk, MarketingSDK::Settings()), id(id) {}
  AudioAdPlatform PlatformID() const override { return id; }
  void Initialize(const UnifiedConsentStatus&) override { InitializeFinished(true); }
  void CheckAdAvailability() override {}
  void RequestAndPlay(AudioAdFormat, AudioAdType) override { told += std::string(Engine::NameOf(id)) + " "; }
  void StopAd() override {}
  // Offers a rewarded icon ad at this price; the test uses 0 to withdraw the offer.
  void Pays(float ecpm) { AvailabilityChanged(AudioAdFormat::Rewarded, AudioAdType::Icon, ecpm); }
};

TEST(AudioAdManager, AsksWhoeverPaysMostAndThenTheNext) {
  const Engine::OwnFolder folder;
  Engine::World world;
  // Keeps house ads out, so that only the two networks below compete. The setting is static and
  // outlives the test, which is why the end puts it back.
  HouseAdPlatform::Supply = HouseAdSupply::None;
  auto& sdk = Engine::Object::Make("SDK").Add<MarketingSDK>();
  AudioAdManager manager(sdk, MarketingSDK::Settings());
  // The manager takes ownership below; these pointers only let the test raise events and are valid
  // as long as the manager lives.
  auto* mob = new Network(sdk, AudioAdPlatform::AudioMob);
  auto* odeeo = new Network(sdk, AudioAdPlatform::Odeeo);
  manager.AddPlatform(std::unique_ptr<AudioAdPlatformBase>(mob));
  manager.AddPlatform(std::unique_ptr<AudioAdPlatformBase>(odeeo));
  Engine::Owner listener;
  listener.Listen(manager.OnShowFailed, [] { told += "none "; });
  listener.Listen(manager.OnRewardEarned, [](bool earned) { told += earned ? "earned " : "nothing "; });
  listener.Listen(manager.OnAdPlaybackCompleted, [] { told += "over "; });
  using Result = AudioAdPlaybackResult;
  const auto play = [&](const std::function<void()>& happens) {
    told.clear();
    // AudioMob offers 2 and Odeeo 1.5, so each round must begin with AudioMob. Bids are renewed
    // every time because a played ad uses up its own.
    mob->Pays(2), odeeo->Pays(1.5f);
    manager.RequestAndPlayRewardedAd({});
    happens();
    world.Run(0.1f);
    return told;
  };
  const auto start = [](Network& network) { network.AdPlaybackStarted({}), network.Impression(); };

  {
    // Listens only within this block, so "ready" and "wait" don't appear in the later rounds.
    Engine::Owner button;
    button.Listen(manager.OnRewardedIconReadyForCall, [](bool isReady) { told += isReady ? "ready " : "wait "; });
    EXPECT_EQ(play([&] { start(*mob), mob->AdPlaybackCompleted(Result::Finished), mob->CleanProcess(); }),
              "ready AudioMob wait earned over ready ");
    // The text isn't cleared here: once both offers are gone, one more "wait" is added to the same
    // line.
    mob->Pays(0), odeeo->Pays(0);
    EXPECT_EQ(told, "ready AudioMob wait earned over ready wait ");
  }
  // Cleaning up before the completion arrives must not answer twice: there is one "nothing" and
  // one "over", even though both events come.
  EXPECT_EQ(play([&] { start(*mob), mob->CleanProcess(), mob->AdPlaybackCompleted(Result::Skipped); }),
            "AudioMob nothing over ");
  EXPECT_EQ(play([&] { start(*mob), mob->CleanProcess(); }), "AudioMob nothing over ") << "broken off";
  // Odeeo isn't the one playing, so its cleanup must not end AudioMob's ad or cost the reward.
  EXPECT_EQ(play([&] { start(*mob), odeeo->CleanProcess(), mob->AdPlaybackCompleted(Result::Finished); }),
            "AudioMob earned over ")
      << "another one's trouble";
  EXPECT_EQ(play([&] {
              // The frame between the two failures gives the manager time to turn to Odeeo. Only
              // when that fails too is "none" told.
              mob->AdPlaybackCompleted(Result::Failed), mob->CleanProcess(), world.Run(0.1f);
              odeeo->AdPlaybackCompleted(Result::Failed);
            }),
            "AudioMob Odeeo none ");
  EXPECT_EQ(play([&] {
              // AudioMob's 2 is spent by the finished ad and not offered again, so the second
              // request goes to Odeeo at 1.5.
              start(*mob), mob->AdPlaybackCompleted(Result::Finished);
              manager.RequestAndPlayRewardedAd({});
            }),
            "AudioMob earned over Odeeo ")
      << "what was heard has to be paid anew";
  HouseAdPlatform::Supply = HouseAdSupply::Ready;
}

}  // namespace
}  // namespace SDK
