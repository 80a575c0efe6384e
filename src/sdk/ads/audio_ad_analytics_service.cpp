/*
 * Turns the stages of a spot into events for analytics and attribution, and adds what it earned to
 * the revenue totals. The two managers are looked up at each call and skipped when null, so one
 * can be absent without silencing the other. No state is kept here: the caller hands over the
 * record, the info and the profit each time.
 */
#include "sdk/ads/audio_ad_analytics_service.h"

#include "sdk/analytics/analytics_manager.h"
#include "sdk/analytics/app_tracking_manager.h"
#include "sdk/analytics/revenue_tracking_manager.h"
#include "sdk/core/marketing_sdk.h"

namespace SDK {

void AudioAdAnalyticsService::LogStep(std::string_view step, AudioAdPlatform platform, std::string_view result) {
  AnalyticsParameters parameters{{"platform", std::string(Engine::NameOf(platform))}};
  // A step without a result sends no such parameter, rather than an empty one.
  if (!result.empty()) parameters.emplace_back("result", std::string(result));
  if (auto* analytics = MarketingSDK::Analytics()) analytics->LogGenericEventWithParams(step, parameters);
}

void AudioAdAnalyticsService::LogMissedOpportunity(const AudioAdRecord& ad) {
  if (auto* analytics = MarketingSDK::Analytics())
    analytics->Log(&AnalyticsPlatformBase::LogAudioAdMissedOpportunityEvent, ad, std::string("cooldown"));
  if (auto* tracking = MarketingSDK::AppTracking())
    tracking->Track(&AppTrackingPlatformBase::TrackAudioAdEvent, ad.Format, AdTrack::MissedOpportunity);
}

void AudioAdAnalyticsService::LogImpression(const AudioAdRecord& ad, AudioAdPlatform platform,
                                            const AudioAdInfo& info, const AudioAdProfit& profit) {
  // The figure for a single spot goes first. Without it the price of a thousand is divided, so a
  // CPM of 5 gives 0.005.
  const double revenue = info.EstimatedRevenue > 0 ? info.EstimatedRevenue : info.EstimatedCpm / 1000;
  if (auto* tracking = MarketingSDK::AppTracking()) {
    tracking->Track(&AppTrackingPlatformBase::TrackAudioAdRevenueEvent, platform, revenue, ad.Format);
    tracking->Track(&AppTrackingPlatformBase::TrackAudioAdEvent, ad.Format, AdTrack::Impression);
  }
  if (auto* analytics = MarketingSDK::Analytics()) {
    AdSuccessEvent event;
    event.AdEventName = "audio_ad_impression";
    event.AdType = AdType::Audio;
    event.Network = event.PlatformId = ad.Network;
    event.ScreenName = ad.GameScreen;
    event.Revenue = info.EstimatedCpm;
    analytics->Log(&AnalyticsPlatformBase::LogAudioAdImpressionEvent, event, info);
    analytics->Log(&AnalyticsPlatformBase::LogAudioAdMediationProfit, profit);
  }
  // With neither figure above 0 the totals stay as they are, though the events above have been
  // sent.
  if (revenue > 0)
    RevenueTrackingManager::AddRevenue(
        ad.Format == AudioAdFormat::Rewarded ? RevenueSource::AudioAdRewarded : RevenueSource::AudioAdSkippable,
        revenue);
}

void AudioAdAnalyticsService::LogCompleted(const AudioAdRecord& ad, AudioAdPlaybackResult result,
                                           const AudioAdInfo& info) {
  auto* analytics = MarketingSDK::Analytics();
  if (!analytics) return;
  // Skipping is a proper end for a skippable spot but not for a rewarded one. Other results, such
  // as `Stopped` or `UserClose`, are logged as a fail for both formats.
  const bool isSuccess = result == AudioAdPlaybackResult::Finished ||
                         (result == AudioAdPlaybackResult::Skipped && ad.Format == AudioAdFormat::Skippable);
  if (isSuccess)
    analytics->Log(&AnalyticsPlatformBase::LogAudioAdCompletedSuccess, ad, info);
  else
    analytics->Log(&AnalyticsPlatformBase::LogAudioAdCompletedFail, ad, result);
}

}  // namespace SDK
