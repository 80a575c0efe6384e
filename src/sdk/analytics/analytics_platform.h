#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/owner.h"
#include "engine/data/named_enum.h"
#include "sdk/ads/ad_events.h"
#include "sdk/ads/audio_ad_platform.h"
#include "sdk/core/consent.h"
#include "sdk/core/utils.h"

namespace SDK {

class MarketingSDK;
struct Settings;

NAMED_ENUM(AnalyticPlatform, Facebook = 0, Firebase = 1, GameAnalytics = 2, Tallybird = 3, Dummy = 4)
NAMED_ENUM(LevelStatus, Fail = 0, Success = 1, Start = 2, Skip = 3, Retry = 4, Halt = 5)

using AnalyticsValue = std::variant<bool, std::int64_t, double, std::string>;
/// In the order in which they are sent.
using AnalyticsParameters = std::vector<std::pair<std::string, AnalyticsValue>>;
std::string ToText(const AnalyticsValue& value);

struct LevelProgress {
  int LevelProgressIndex = 0;
  std::string LevelId, LevelSessionId;
  SDK::LevelStatus Status = SDK::LevelStatus::Start;
  float Time = 0;
  AnalyticsParameters Parameters;
};

struct PurchaseRecord {
  std::string ProductName, ProductId, ProductType;
  double Price = 0;  // in US dollars
  std::string LocalCurrency;
  double LocalPrice = 0;
  std::string GameScreen, Placement;
};

/// What happens to an advertisement, besides being seen.
enum class AdStep {
  LoadedSuccess,
  LoadedFail,
  Opened,
  Shown,
  ShowFailed,
  Clicked,
  RewardEarned,
  ClosedSuccess,
  ClosedFail
};
enum class BannerStep { LoadRequested, Loaded, Shown, Clicked };

/// An advertisement that is heard. `Network` is the name of its platform, `PlacementId` of its size.
struct AudioAdRecord {
  std::string Origin, GameScreen;
  AudioAdFormat Format = AudioAdFormat::Rewarded;
  std::string Network, PlacementId;
};

/// The spot that was played, and the one that would have paid next best.
struct AudioAdProfit {
  std::string NetworkWinner, NetworkSecondary;
  AudioAdType Size = AudioAdType::Icon;
  AudioAdFormat Format = AudioAdFormat::Rewarded;
  double Winner = 0, Secondary = 0;
  bool ShowFailed = false;
};

/// A service that counts what players do. Its manager hands it nothing before `InitializeFinished`, except ids and
/// properties; what a service has no use for it leaves out. Built in with a `ServiceModule`.
class AnalyticsPlatformBase : public Engine::Owner {
 public:
  AnalyticsPlatformBase(MarketingSDK& monoHandler, const SDK::Settings& settings)
      : MonoHandler(monoHandler), Settings(settings) {}
  virtual ~AnalyticsPlatformBase() = default;
  AnalyticsPlatformBase(const AnalyticsPlatformBase&) = delete;

  MarketingSDK& MonoHandler;
  const SDK::Settings& Settings;
  bool IsInitialized = false;
  Engine::Event<> OnInitializeFinished;

  virtual AnalyticPlatform PlatformID() const = 0;
  /// How the service calls this player.
  virtual std::string UserId() const { return {}; }
  /// Answered with `InitializeFinished`.
  virtual void Initialize(const UnifiedConsentStatus& consent) = 0;
  virtual void DataSharableChanged(const UnifiedConsentStatus& /*consent*/) {}
  virtual void ApplicationPauseChanged(bool /*paused*/) {}
  virtual void SetUserId(const std::string& /*id*/) {}
  virtual void SetUserProperty(const std::string& /*name*/, const std::string& /*value*/) {}

  virtual void LogGenericEvent(const std::string& /*key*/) {}
  virtual void LogGenericEventWithValue(const std::string& /*key*/, float /*value*/,
                                        const AnalyticsParameters& /*parameters*/) {}
  virtual void LogGenericEventWithParams(const std::string& /*key*/, const AnalyticsParameters& /*parameters*/) {}
  virtual void LogLevelEvent(const LevelProgress& /*level*/) {}
  virtual void LogPurchaseEvent(const PurchaseRecord& /*purchase*/) {}

  // Advertisements that fill the screen
  virtual void LogAdLoadRequestedEvent(AdType /*format*/) {}
  virtual void LogAdEvent(AdStep /*step*/, const AdSuccessEvent& /*event*/) {}
  virtual void LogAdErrorEvent(AdStep /*step*/, const AdErrorEvent& /*event*/) {}
  virtual void LogAdImpressionEvent(const AdSuccessEvent& /*event*/, const AdInfo& /*info*/) {}
  /// What a thousand of the first ones would have brought.
  virtual void LogFirstEcpmEvent(float interstitial, float rewarded) {
    LogGenericEventWithParams("first_ecpm_info", {{"inter_ecpm", Utils::ToDouble(interstitial)},
                                                  {"rewarded_ecpm", Utils::ToDouble(rewarded)}});
  }

  virtual void LogBannerAdEvent(BannerStep /*step*/, const std::string& /*adPlatformId*/,
                                const std::string& /*adUnitId*/) {}
  virtual void LogBannerAdImpressionEvent(const std::string& /*gameScreen*/, const AdInfo& /*info*/) {}

  virtual void LogAudioAdMissedOpportunityEvent(const AudioAdRecord& /*ad*/, const std::string& /*reason*/) {}
  virtual void LogAudioAdImpressionEvent(const AdSuccessEvent& /*event*/, const AudioAdInfo& /*info*/) {}
  virtual void LogAudioAdCompletedSuccess(const AudioAdRecord& /*ad*/, const AudioAdInfo& /*info*/) {}
  virtual void LogAudioAdCompletedFail(const AudioAdRecord& /*ad*/, AudioAdPlaybackResult /*result*/) {}
  virtual void LogAudioAdMediationProfit(const AudioAdProfit& /*profit*/) {}

 protected:
  void InitializeFinished() {
    IsInitialized = true;
    OnInitializeFinished();
  }
};

}  // namespace SDK
