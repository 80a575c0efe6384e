/*
 * Declares the narrow port through which GameAnalytics is reached and the analytics platform that
 * stands on it. The platform owns the port and passes events to it, some directly and some after
 * reshaping them in the source file. Its only state of its own is the user id and whether the
 * start has begun, which lets an id be given before or after Initialize.
 */
#pragma once

#include <memory>
#include <optional>

#include "sdk/analytics/analytics_platform.h"

namespace SDK {

// The names matter as well as the numbers: LogLevelEvent sends the name of the status as text, so
// renaming a value changes what is reported.
NAMED_ENUM(GAProgressionStatus, Undefined = 0, Start = 1, Complete = 2, Fail = 3)
NAMED_ENUM(GAAdAction, Undefined = 0, Clicked = 1, Show = 2, FailedShow = 3, RewardReceived = 4, Request = 5,
           Loaded = 6)

/// What is called of GameAnalytics' library.
class GameAnalyticsPort {
 public:
  // The platform deletes its port through this base, which needs a virtual destructor.
  virtual ~GameAnalyticsPort() = default;
  virtual void SetEnabledEventSubmission(bool to) = 0;
  virtual void Initialize(const std::string& gameKey, const std::string& secretKey, const std::string& build) = 0;
  virtual void SetCustomId(const std::string& id) = 0;
  // No value is different from a value of 0: events without a number pass an empty optional.
  virtual void NewDesignEvent(const std::string& id, std::optional<float> value,
                              const AnalyticsParameters& customFields) = 0;
  virtual void NewProgressionEvent(GAProgressionStatus status, const std::string& progression) = 0;
  virtual void NewAdEvent(GAAdAction action, AdType type, const std::string& sdkName,
                          const std::string& placement) = 0;
};

class GameAnalyticsPlatform : public AnalyticsPlatformBase {
 public:
  // Takes over the port, which must not be null, since the methods use it without asking.
  GameAnalyticsPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                        std::unique_ptr<GameAnalyticsPort> port)
      : AnalyticsPlatformBase(monoHandler, settings), port(std::move(port)) {}

  AnalyticPlatform PlatformID() const override { return AnalyticPlatform::GameAnalytics; }
  /// Without "GameAnalyticsGameKey" and "GameAnalyticsSecretKey" it never starts.
  void Initialize(const UnifiedConsentStatus& consent) override;
  // Passed on at once, whether or not the start has begun, so a withdrawn consent doesn't wait.
  void DataSharableChanged(const UnifiedConsentStatus& consent) override {
    port->SetEnabledEventSubmission(consent.dataSharable);
  }
  void SetUserId(const std::string& id) override;

  void LogGenericEvent(const std::string& key) override { port->NewDesignEvent(key, {}, {}); }
  void LogGenericEventWithValue(const std::string& key, float value,
                                const AnalyticsParameters& parameters) override;
  /// The first four values become a part of the name.
  void LogGenericEventWithParams(const std::string& key, const AnalyticsParameters& parameters) override;
  void LogLevelEvent(const LevelProgress& level) override;

  void LogAdLoadRequestedEvent(AdType format) override;
  void LogAdEvent(AdStep step, const AdSuccessEvent& event) override;
  void LogAdErrorEvent(AdStep step, const AdErrorEvent& event) override;
  void LogBannerAdEvent(BannerStep step, const std::string& adPlatformId, const std::string& adUnitId) override;
  void LogAudioAdMissedOpportunityEvent(const AudioAdRecord& ad, const std::string& reason) override;
  void LogAudioAdCompletedSuccess(const AudioAdRecord& ad, const AudioAdInfo& info) override;
  void LogAudioAdCompletedFail(const AudioAdRecord& ad, AudioAdPlaybackResult result) override;
  void LogAudioAdMediationProfit(const AudioAdProfit& profit) override;

 private:
  std::unique_ptr<GameAnalyticsPort> port;
  std::string userId;
  // True from the moment Initialize has found both keys, which is earlier than readiness. It isn't
  // set back.
  bool isStarting = false;
};

}  // namespace SDK
