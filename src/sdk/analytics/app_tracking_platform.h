#pragma once

#include <boost/describe/class.hpp>
#include <map>
#include <optional>
#include <string>

#include "engine/core/owner.h"
#include "engine/core/task.h"
#include "sdk/ads/ad_events.h"
#include "sdk/ads/audio_ad_platform.h"
#include "sdk/core/consent.h"

namespace SDK {

class MarketingSDK;
struct Settings;

/// Where an install came from.
struct AppTrackingConversionData {
  std::string Id, Name, NetworkName, CampaignName, AdSetName, AdName;
  bool IsOrganic = true;
  std::string Segment, CustomProductPage;
  BOOST_DESCRIBE_CLASS(AppTrackingConversionData, (),
                       (Id, Name, NetworkName, CampaignName, AdSetName, AdName, IsOrganic, Segment,
                        CustomProductPage),
                       (), ())

  /// All who came by themselves are the same.
  bool IsSameAttribution(const AppTrackingConversionData& other) const;
};

/// What is told of an advertisement, or of a spot.
enum class AdTrack { Click, Impression, MissedOpportunity };

/// Tells where players came from, and hears what they are worth. This one knows nobody, and is used where no such
/// service is built in; others are, with a `ServiceModule`.
class AppTrackingPlatformBase : public Engine::Owner {
 public:
  using Values = std::map<std::string, std::string>;

  AppTrackingPlatformBase(MarketingSDK& monoHandler, const SDK::Settings& settings)
      : MonoHandler(monoHandler), Settings(settings) {}
  virtual ~AppTrackingPlatformBase() = default;
  AppTrackingPlatformBase(const AppTrackingPlatformBase&) = delete;

  MarketingSDK& MonoHandler;
  const SDK::Settings& Settings;
  bool IsInitialized = false;

  Engine::Event<Values> OnDeepLinkReceived;
  /// Whether the service knew it; without an answer the install counts as organic.
  Engine::Event<bool, AppTrackingConversionData> OnConversionDataReceived;

  virtual std::string PlatformID() const { return "Dummy"; }
  /// How the service calls this install.
  virtual std::string AppTrackingUserId() const { return {}; }
  virtual void Initialize(const UnifiedConsentStatus& /*consent*/) {
    OnConversionDataReceived(true, {.Name = "dummy"});
  }
  virtual void DataSharableChanged(const UnifiedConsentStatus& /*consent*/) {}
  virtual void SetCustomerUserId(const std::string& /*id*/) {}
  /// The part of a link that names who has invited the player; empty where no link does.
  virtual std::string DeepLinkReferrerIdKey() const { return {}; }
  /// A link for friends. `token` names who invites.
  virtual std::string GenerateInviteLink(const Values& /*parameters*/, std::string& /*token*/) { return {}; }

  virtual void TrackEvent(const std::string& /*name*/, const Values& /*values*/) {}
  virtual void TrackAdEvent(AdType /*format*/, AdTrack /*what*/) {}
  /// So many of them were seen by now.
  virtual void TrackAdCountEvent(AdType /*format*/, int /*count*/) {}
  virtual void TrackAdRevenueEvent(const std::string& /*mediation*/, const AdInfo& /*info*/) {}
  virtual void TrackAudioAdEvent(AudioAdFormat /*format*/, AdTrack /*what*/) {}
  virtual void TrackAudioAdRevenueEvent(AudioAdPlatform /*platform*/, double /*revenue*/,
                                        AudioAdFormat /*format*/) {}
  /// Asks the maker's own service, which may know more.
  virtual void CheckAndFetchConversionDataFromAPI(
      Engine::Completion<std::optional<AppTrackingConversionData>> completion) {
    completion(AppTrackingConversionData{.Name = "dummy"});
  }
};

}  // namespace SDK
