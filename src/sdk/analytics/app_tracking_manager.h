#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "sdk/analytics/app_tracking_platform.h"
#include "sdk/core/after_saving.h"
#include "sdk/core/manager_base.h"

namespace SDK {

struct AppTrackingManagerSave {
  /// By the attribution service, and by the maker's own.
  static inline std::optional<AppTrackingConversionData> ConversionDataFromSDK, ConversionDataFromAPI;
  /// Everything that was ever answered, oldest first.
  static inline std::vector<AppTrackingConversionData> ConversionDataHistory;
  BOOST_DESCRIBE_CLASS(AppTrackingManagerSave, (),
                       (ConversionDataFromSDK, ConversionDataFromAPI, ConversionDataHistory), (), ())
};

/// Knows where the install came from, and tells the attribution service what it is worth. The service starts when
/// the player has agreed; what happens before isn't told to it.
class AppTrackingManager : public ManagerBase {
 public:
  AppTrackingManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  /// What counts now; a paid way isn't forgotten for an organic one.
  std::optional<SDK::AppTrackingConversionData> AppTrackingConversionData;
  std::string AppTrackingUserId() const { return platform->AppTrackingUserId(); }
  /// What counts now, after each answer; and what changed, with how.
  Engine::Event<SDK::AppTrackingConversionData> OnConversionDataReceived;
  Engine::Event<SDK::AppTrackingConversionData, std::string> OnConversionDataChanged;

  /// The last link that the game was opened with, by its parts; "link" is the whole of it.
  std::map<std::string, std::string> DeepLinkParams;
  Engine::Event<std::map<std::string, std::string>> OnDeepLinkReceived;
  /// Who has invited the player with that link; empty when nobody did.
  std::string ReferrerId() const;
  /// It has come in this run, not in an earlier one.
  bool IsLinkNew() const { return isLinkNew; }
  /// For who waits for a new one: the last one is told again at each start.
  void ForgetDeepLink();

  /// A link for friends; `source` is only told.
  std::string GenerateInviteLink(const std::string& source,
                                 const std::map<std::string, std::string>& parameters = {});
  /// The link, who invites, and the source.
  Engine::Event<std::string, std::string, std::string> OnInviteLinkGenerated;

  void SetCustomerUserId(const std::string& id) { platform->SetCustomerUserId(id); }
  void TrackEvent(std::string_view name, const std::map<std::string, std::string>& parameters = {});
  /// Any other event, by the service's own function:
  ///   tracking->Track(&AppTrackingPlatformBase::TrackAdEvent, AdType::Rewarded, AdTrack::Click);
  template <class... Parameters, class... Args>
  void Track(void (AppTrackingPlatformBase::*operation)(Parameters...), const Args&... args) {
    if (isStarted && ConsentStatus.dataSharable)
      AfterSaving([this, operation, args...] { (*platform.*operation)(args...); });
  }

  /// What the maker's own service knows about this install.
  void OnFetched(const SDK::AppTrackingConversionData& data);

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;
  void OnDataSharableChanged(const UnifiedConsentStatus& consent) override;

 private:
  using Data = SDK::AppTrackingConversionData;

  /// The device has left one.
  void CheckLink();
  void TellLink(std::map<std::string, std::string> parameters);
  void Start();
  void OnAnswered(bool success, const Data& data);
  void TakeOver(const Data& data);
  bool IsFetchRequired() const;
  Engine::Task<> FetchUntilKnown();
  void Fetch();

  std::unique_ptr<AppTrackingPlatformBase> platform;
  bool isLinkNew = false, isFirstSession = false, isStarted = false, isAnswered = false, isFetching = false;
  double startTime = 0;
};

}  // namespace SDK
