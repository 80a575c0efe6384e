/*
 * Adds each amount to the saved lifetime total of its source, then works out which milestones the
 * new totals have passed. AddRevenue does it in a fixed order: add, collect the milestones, save,
 * and only then tell analytics and attribution. Audio advertisements are added and saved, but take
 * no part in milestones or in the total_revenue event.
 */
#include "sdk/analytics/revenue_tracking_manager.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <string>
#include <vector>

#include "engine/core/log.h"
#include "engine/data/register.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/analytics/app_tracking_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/sdk_log.h"

namespace SDK {

using Engine::Format;
using Save = RevenueTrackingSave;

SAVED_CLASS(RevenueTrackingSave)

namespace {

/// Of a purchase the store keeps the rest.
constexpr double OwnPartOfPurchase = 0.7;

// Points straight at the saved static field, so AddRevenue can change it in place. Null means a
// value outside the enum.
double* LifetimeOf(RevenueSource source) {
  switch (source) {
    case RevenueSource::Interstitial:
      return &Save::LifetimeInterstitialRevenue;
    case RevenueSource::Rewarded:
      return &Save::LifetimeRewardedRevenue;
    case RevenueSource::Banner:
      return &Save::LifetimeBannerRevenue;
    case RevenueSource::AppOpen:
      return &Save::LifetimeAppOpenRevenue;
    case RevenueSource::AudioAdRewarded:
      return &Save::LifetimeAudioAdRewardedRevenue;
    case RevenueSource::AudioAdSkippable:
      return &Save::LifetimeAudioAdSkippableRevenue;
    case RevenueSource::IAP:
      return &Save::LifetimeIAPRevenue;
  }
  return nullptr;
}

/// Up to a value, milestones come in such steps.
struct Stage {
  double below, step;
};
// Stages must rise in `below`, since the first that fits is taken; HUGE_VAL at the end catches the
// remaining totals.
constexpr Stage TotalStages[] = {{2, 0.25}, {5, 0.5}, {15, 1}, {HUGE_VAL, 5}};
constexpr Stage AdStages[] = {{2, 0.25}, {5, 1}, {HUGE_VAL, 5}};
constexpr Stage IAPStages[] = {{10, 1}, {25, 5}, {HUGE_VAL, 25}};

// Gives the first multiple of the step above `after`. In TotalStages, 1.75 gives (7 + 1) * 0.25 =
// 2, and 2 already belongs to the next stage: (4 + 1) * 0.5 = 2.5.
double NextMilestone(std::span<const Stage> stages, double after) {
  for (const Stage& stage : stages)
    if (after < stage.below) return (std::floor(after / stage.step) + 1) * stage.step;
  return HUGE_VAL;
}

struct Milestone {
  std::string name;
  bool isForAttribution;
};

// One amount may pass several milestones. With TotalStages, 1.5 logged last and a total of 2.6, it
// collects 1.75, 2.00 and 2.50, stops at 3 and leaves lastLogged at 2.5.
void PassMilestones(std::span<const Stage> stages, double now, double& lastLogged, const char* prefix,
                    bool isForAttribution, std::vector<Milestone>& passed) {
  // Limits how far the loop has to catch up: with a total of 50000 and nothing logged, it starts
  // at 40000 instead of 0.
  lastLogged = std::max(lastLogged, now - RevenueTrackingManager::MostAtOnce);  // a damaged save may lack it
  for (double next; (next = NextMilestone(stages, lastLogged)) <= now; lastLogged = next)
    passed.push_back({Format("{0}_{1:F2}", prefix, next), isForAttribution});
}

void Tell(const Milestone& milestone) {
  SDKLog::Info("[RevenueTracking] Revenue milestone reached: " + milestone.name);
  if (auto* analytics = MarketingSDK::Analytics()) analytics->LogGenericEvent(milestone.name);
  if (auto* tracking = MarketingSDK::AppTracking(); tracking && milestone.isForAttribution)
    tracking->TrackEvent(milestone.name);
}

void TellAmount(double amount) {
  const std::string value = Format("{0:F5}", amount);
  if (auto* tracking = MarketingSDK::AppTracking())
    tracking->TrackEvent("total_revenue", {{"af_currency", "USD"}, {"af_revenue", value}});
  if (auto* analytics = MarketingSDK::Analytics())
    analytics->LogGenericEventWithParams("total_revenue", {{"currency", "USD"}, {"value", value}});
}

}  // namespace

void RevenueTrackingManager::AddRevenue(RevenueSource source, double amount) {
  double* const lifetime = LifetimeOf(source);
  // Written as a negated range so that NaN, for which both comparisons are false, is turned away
  // too.
  if (!lifetime || !(amount > 0 && amount <= MostAtOnce)) {
    SDKLog::Warning(
        Format("Attempted to add invalid revenue amount: {0} for source: {1}", amount, Engine::NameOf(source)),
        "AddRevenue");
    return;
  }
  const bool isSpot = source == RevenueSource::AudioAdRewarded || source == RevenueSource::AudioAdSkippable;
  std::vector<Milestone> passed;
  *lifetime += amount;
  if (!isSpot) {
    PassMilestones(TotalStages, TotalRevenue(), Save::LastLoggedTotalRevenue, "is_totalrevenue", true, passed);
    PassMilestones(AdStages, TotalAdRevenue(), Save::LastLoggedAdRevenue, "is_adrevenue", false, passed);
    PassMilestones(IAPStages, Save::LifetimeIAPRevenue, Save::LastLoggedIAPRevenue, "is_iaprevenue", false, passed);
  }
  SaveManager::SaveClass<Save>();  // in one write, and before they are told: no milestone comes twice
  for (const Milestone& milestone : passed) Tell(milestone);
  if (isSpot) return;
  // For a purchase of 9.99 the event says 6.99300, while the lifetime total and the milestones
  // count the full 9.99.
  TellAmount(source == RevenueSource::IAP ? amount * OwnPartOfPurchase : amount);
}

double RevenueTrackingManager::GetRevenueBySource(RevenueSource source) {
  const double* lifetime = LifetimeOf(source);
  return lifetime ? *lifetime : 0;
}

double RevenueTrackingManager::TotalAdRevenue() {
  return Save::LifetimeInterstitialRevenue + Save::LifetimeRewardedRevenue + Save::LifetimeBannerRevenue +
         Save::LifetimeAppOpenRevenue;
}

}  // namespace SDK
