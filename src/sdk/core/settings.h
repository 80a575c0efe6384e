#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <optional>
#include <string>

#include "engine/core/geometry.h"
#include "sdk/core/sdk_log.h"

namespace SDK {

BOOST_DEFINE_ENUM_CLASS(GameType, HyperCasual, Casual)
BOOST_DEFINE_ENUM_CLASS(OVTrackingEnvironment, Sandbox, Production)

/// When notifications rest, as "HHmm".
struct NotificationPeriodTime {
  std::string endHour = "0100";    // the rest begins
  std::string startHour = "0800";  // and is over
  float addMaxHours = 2;           // what waited is spread over so many hours
  int maxQueueCount = 3;
  BOOST_DESCRIBE_CLASS(NotificationPeriodTime, (), (endHour, startHour, addMaxHours, maxQueueCount), (), ())
};

/// Who the game is for the maker's services.
struct SDKConfigs {
  std::string GameID, HelpshiftDomainName, HelpshiftAndroidAppId;
  BOOST_DESCRIBE_CLASS(SDKConfigs, (), (GameID, HelpshiftDomainName, HelpshiftAndroidAppId), (), ())
};

/// How the SDK is set up for this game: the data asset "sdk_settings".
struct Settings {
  int LogLevel = static_cast<int>(SDK::LogLevel::Info);
  SDK::GameType GameType = SDK::GameType::Casual;
  int appVersion = 1;
  OVTrackingEnvironment TrackingEnvironment = OVTrackingEnvironment::Sandbox;
  std::string OverrideAppName;
  SDK::SDKConfigs SDKConfigs;
  std::string TermsOfUseUrl, PrivacyPolicyUrl;
  std::string SelectedOrvelleBackendServerName;
  /// Whether players are asked for their consent. Who doesn't say has them asked where anybody outside may hear of
  /// them.
  std::optional<bool> GDPRApplies;

  bool isActiveTallybird = true;
  bool IsActiveCloudSaveForAllSave = false, GameServiceAutoLogin = false, AutoLogin = false;
  bool SaveOnPause = true, SaveOnFocusLoss = true;

  bool isAutoRequestNotificationPermission = false, autoBadging = true;
  int notificationPresentation = 14;
  std::string defaultNotificationChannelId = "game_channel0";
  std::string defaultNotificationChannelName = "Default Game Channel";
  std::string defaultNotificationChannelDescription = "Generic notifications";
  NotificationPeriodTime notificationPeriodTime;

  bool LoadAdsOnStart = true, IsBannerActive = true, IsAutoShowBanner = false;
  int BannerPosition = 7;  // the middle of the lower edge
  Engine::Color BannerBackgroundColor;
  bool IsInterstitialActive = true, DiscardInterstitialCooldown = false;
  bool IsRewardedAdActive = true, ShowInfoForUnavailableRewarded = true;
  bool IsAppOpenAdActive = false, IsAudioAutoInitActive = false;

  /// Whether the maker's own service is asked where an install came from, and how often; in seconds.
  bool IsActiveFetchConversionDataFromAPI = false;
  int SegmentFetchInitialDelayFirstSession = 35, SegmentFetchInitialDelayNonFirstSession = 0;
  int SegmentFetchInitialInterval = 5, SegmentFetchLaterInterval = 10, SegmentFetchIntervalSwitchCount = 5;
  int SegmentFetchFromAPITimeout = 180, SegmentFetchMaxDayLimit = 7;
  std::string InviteLinkTemplate;

  BOOST_DESCRIBE_CLASS(Settings, (),
                       (LogLevel, GameType, appVersion, TrackingEnvironment, OverrideAppName, SDKConfigs,
                        TermsOfUseUrl, PrivacyPolicyUrl, SelectedOrvelleBackendServerName, GDPRApplies,
                        isActiveTallybird, IsActiveCloudSaveForAllSave, GameServiceAutoLogin, AutoLogin,
                        SaveOnPause, SaveOnFocusLoss, isAutoRequestNotificationPermission, autoBadging,
                        notificationPresentation, defaultNotificationChannelId, defaultNotificationChannelName,
                        defaultNotificationChannelDescription, notificationPeriodTime, LoadAdsOnStart,
                        IsBannerActive, IsAutoShowBanner, BannerPosition, BannerBackgroundColor,
                        IsInterstitialActive, DiscardInterstitialCooldown, IsRewardedAdActive,
                        ShowInfoForUnavailableRewarded, IsAppOpenAdActive, IsAudioAutoInitActive,
                        IsActiveFetchConversionDataFromAPI, SegmentFetchInitialDelayFirstSession,
                        SegmentFetchInitialDelayNonFirstSession, SegmentFetchInitialInterval,
                        SegmentFetchLaterInterval, SegmentFetchIntervalSwitchCount, SegmentFetchFromAPITimeout,
                        SegmentFetchMaxDayLimit, InviteLinkTemplate),
                       (), ())
};

}  // namespace SDK
