/*
 * Passes the SDK's advertising callbacks on to Tallybird as one of its analytics platforms. Each
 * override builds a record from the callback's data and gives it to Tallybird::SendEvent, which
 * decides whether it is kept. Ad successes and the load requests of interstitial and rewarded ads
 * first pass IsSampled, which lets a configured share through; impressions, errors and the
 * remaining audio events are sent each time. The constant at the end registers the class as an
 * analytics module.
 */
#include <algorithm>

#include "engine/core/clock.h"
#include "engine/core/random.h"
#include "sdk/analytics/analytics_platform.h"
#include "sdk/analytics/tallybird/event_messages.h"
#include "sdk/analytics/tallybird/tallybird.h"
#include "sdk/core/marketing_sdk_remote_configs.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"
#include "sdk/core/user_utils.h"
#include "sdk/core/utils.h"

namespace SDK {
namespace {

/// Advertisements and what they bring, for the maker's own analytics. Levels, purchases and everything else are
/// told to it by the game itself, which knows more of them.
class TallybirdAnalyticsPlatform : public AnalyticsPlatformBase {
 public:
  using AnalyticsPlatformBase::AnalyticsPlatformBase;

  AnalyticPlatform PlatformID() const override { return AnalyticPlatform::Tallybird; }
  std::string UserId() const override { return UserUtils::UserId(); }
  // There is nothing to set up, so it reports itself ready at once. The consent given here isn't
  // needed: SendEvent asks for each event whether the player has declined.
  void Initialize(const UnifiedConsentStatus&) override { InitializeFinished(); }

  void LogAdLoadRequestedEvent(AdType format) override {
    // At most one of the three conditions holds, and other formats send nothing. The format is
    // tested first, so a chance is drawn just for the two sampled ones.
    if (format == AdType::AppOpen) Tallybird::SendEvent(LogData{"appopen_ad_load_requested"});
    if (format == AdType::Interstitial && IsSampled())
      Tallybird::SendEvent(LogData{"interstitial_ad_load_requested"});
    if (format == AdType::Rewarded && IsSampled()) Tallybird::SendEvent(LogData{"rewarded_ad_load_requested"});
  }
  void LogAdEvent(AdStep, const AdSuccessEvent& event) override { SendSuccess(event); }
  void LogAdErrorEvent(AdStep, const AdErrorEvent& event) override {
    Tallybird::SendEvent(
        LogData{"ad_error", AdErrorMessageData{event.AdEventName, event.AdErrorCode, event.AdType, event.AdName,
                                               event.Network, event.InstanceId, event.InstanceName}});
  }
  void LogAdImpressionEvent(const AdSuccessEvent& event, const AdInfo& info) override {
    // The impression isn't sampled, so its revenue is reported for each ad, while the success
    // event after it may be left out by chance. Sums of revenue therefore belong on impressions.
    SendImpression(event.AdName, event.AdType, info, event.ScreenName);
    SendSuccess(event);
  }
  void LogBannerAdImpressionEvent(const std::string& gameScreen, const AdInfo& info) override {
    const std::string screen = Utils::ToSnakeCase(gameScreen);
    // When the screen is empty the name becomes "default", but the screen itself is still passed
    // on empty.
    SendImpression(screen.empty() ? "default" : screen, AdType::Banner, info, screen);
  }
  void LogFirstEcpmEvent(float interstitial, float rewarded) override {
    Tallybird::SendEvent(
        LogData{"first_ecpm_info", FirstEcpmMessageData{Utils::ToDouble(interstitial), Utils::ToDouble(rewarded)}});
  }

  void LogAudioAdMissedOpportunityEvent(const AudioAdRecord& ad, const std::string& reason) override {
    Tallybird::SendEvent(
        LogData{"audio_ad_missed", AudioAdMissedOpportunityMessageData{ad.Origin, ad.Format, ad.Network,
                                                                       ad.PlacementId, ad.GameScreen, reason}});
  }
  void LogAudioAdImpressionEvent(const AdSuccessEvent& event, const AudioAdInfo& info) override {
    // Repacked as an AdInfo so that audio shares SendImpression with the other formats; the
    // platform id serves as the placement.
    AdInfo told;
    told.Revenue = Utils::ToDouble(info.EstimatedRevenue);
    told.NetworkName = event.Network;
    told.Placement = event.PlatformId;
    SendImpression("default", AdType::Audio, told, event.ScreenName);
  }
  void LogAudioAdCompletedSuccess(const AudioAdRecord& ad, const AudioAdInfo& info) override {
    // This builds its own record instead of using SendSuccess, so it has to draw its chance
    // itself.
    if (!IsSampled()) return;
    Tallybird::SendEvent(LogData{"ad_success", AdSuccessMessageData{.AdSuccessName = "audio_ad_success",
                                                                    .AdType = AdType::Audio,
                                                                    .AdName = "default",
                                                                    .ScreenName = ad.GameScreen,
                                                                    .Cpm = Utils::ToDouble(info.EstimatedCpm),
                                                                    .CpmCurrency = "USD"}});
  }
  void LogAudioAdCompletedFail(const AudioAdRecord& ad, AudioAdPlaybackResult result) override {
    // Name and code come from the same enum value. The code is its plain number, so reordering
    // AudioAdPlaybackResult would change what is sent.
    Tallybird::SendEvent(LogData{"audio_ad_completed_fail",
                                 AdErrorMessageData{.AdErrorName = Utils::ToSnakeCase(Engine::NameOf(result)),
                                                    .AdErrorCode = static_cast<int>(result),
                                                    .AdType = AdType::Rewarded,
                                                    .AdName = Utils::ToSnakeCase(ad.Origin)}});
  }
  void LogAudioAdMediationProfit(const AudioAdProfit& profit) override {
    // The members are filled by position, so their order matters: the difference comes first, then
    // its two parts. A winner of 5 and a secondary of 3 are sent as 2, 5, 3.
    Tallybird::SendEvent(LogData{
        "audio_ad_mediation_profit",
        AudioAdMediationProfitData{profit.NetworkWinner, profit.NetworkSecondary, AdType::Audio,
                                   std::string(Engine::NameOf(profit.Size)),
                                   std::string(Engine::NameOf(profit.Format)), profit.Winner - profit.Secondary,
                                   profit.Winner, profit.Secondary, profit.ShowFailed}});
  }

 private:
  /// Of what happens all the time only a few in a hundred are sent.
  static bool IsSampled() {
    // Of its own: the game's chance mustn't depend on what is counted.
    static Engine::Random chance(static_cast<std::uint64_t>(Engine::Clock::UtcNow().UnixSeconds()));
    // With sampling switched off everything passes, without a draw. With a rate of 5, a draw of
    // 0.04 gives 4 and passes, while 0.06 gives 6 and doesn't. Each call draws anew, so the load
    // request of an ad may be sent and its success not.
    return !MarketingSDKRemoteConfigs::EnableTallybirdSampling ||
           chance.Unit() * 100 <= MarketingSDKRemoteConfigs::TallybirdSamplingRate;
  }

  static void SendSuccess(const AdSuccessEvent& event) {
    // The draw comes before the record is built, so an event that is left out costs almost
    // nothing.
    if (!IsSampled()) return;
    Tallybird::SendEvent(
        LogData{"ad_success",
                AdSuccessMessageData{event.AdEventName, event.AdType, event.AdName, event.ScreenName, event.Revenue,
                                     event.RevenueCurrency, event.Network, event.InstanceId, event.InstanceName}});
  }
  static void SendImpression(const std::string& name, AdType type, const AdInfo& info, const std::string& screen) {
    // A negative revenue is raised to zero, so that it can't lower a sum: -1 is sent as 0, and
    // 0.02 stays as it is.
    Tallybird::SendEvent(
        AdImpressionData{name, type, info.Placement, std::max(info.Revenue, 0.0), "usd", info.NetworkName, screen});
  }
};

// Nothing here refers to this constant; it does its work by being constructed, and hands over the
// function that makes the platform.
const ServiceModule<AnalyticsPlatformBase> tallybird(
    ModuleType::Analytic, "Tallybird", "Orvelle.MarketingSDK.Production.Analytics.TallybirdAnalyticsPlatform",
    MakePlatform<AnalyticsPlatformBase, TallybirdAnalyticsPlatform>);

}  // namespace
}  // namespace SDK
