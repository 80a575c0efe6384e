#pragma once

#include "sdk/analytics/analytics_platform.h"

namespace SDK {

/// Tells the analytics, the attribution and the revenue totals what becomes of a spot.
class AudioAdAnalyticsService {
 public:
  /// One step of it at its platform: "audio_ad_request_started" …
  static void LogStep(std::string_view step, AudioAdPlatform platform, std::string_view result = {});
  static void LogMissedOpportunity(const AudioAdRecord& ad);
  static void LogImpression(const AudioAdRecord& ad, AudioAdPlatform platform, const AudioAdInfo& info,
                            const AudioAdProfit& profit);
  static void LogCompleted(const AudioAdRecord& ad, AudioAdPlaybackResult result, const AudioAdInfo& info);
};

}  // namespace SDK
