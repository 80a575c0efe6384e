#pragma once

#include "sdk/analytics/analytics_platform.h"

namespace SDK {

std::string NameOfAdType(AdType type);
AnalyticsParameters CreateAdSuccessEventTuple(const AdSuccessEvent& event);
AnalyticsParameters CreateAdErrorEventTuple(const AdErrorEvent& event);
AnalyticsParameters CreateLevelEventTuple(const LevelProgress& level, std::string_view status);
/// What is told of a spot that was missed, ended well, or didn't.
AnalyticsParameters CreateAudioAdTuple(const AudioAdRecord& ad);
AnalyticsParameters CreateAudioAdFailTuple(const AudioAdRecord& ad, AudioAdPlaybackResult result);
AnalyticsParameters CreateAudioAdProfitTuple(const AudioAdProfit& profit);

/// A service that knows nothing but names and parameters.
class EventAnalyticsPlatform : public AnalyticsPlatformBase {
 public:
  using AnalyticsPlatformBase::AnalyticsPlatformBase;

  void LogLevelEvent(const LevelProgress& level) override;
  void LogAdLoadRequestedEvent(AdType format) override;
  void LogAdEvent(AdStep step, const AdSuccessEvent& event) override;
  void LogAdErrorEvent(AdStep step, const AdErrorEvent& event) override;
  void LogBannerAdEvent(BannerStep step, const std::string& adPlatformId, const std::string& adUnitId) override;
};

}  // namespace SDK
