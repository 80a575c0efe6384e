/*
 * Listens to the SDK's managers and turns their news into Tallybird events about sign-up,
 * sessions, consent, logins and invite links. The constructor starts the sign-up and waits for the
 * asynchronous managers, whose signals are connected once they have been created. Each
 * OnNewSession of the client leads, two frames later, to a session event that gathers ids, consent
 * and device data from many managers. A/B tests from the remote config send no event: they go into
 * the client's global data and travel with later events.
 */
#include "sdk/analytics/tallybird/tallybird_adapter.h"

#include <algorithm>
#include <cctype>

#include "engine/data/register.h"
#include "engine/storage/preferences.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/analytics/app_tracking_manager.h"
#include "sdk/analytics/tallybird/tallybird.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/service_module.h"
#include "sdk/core/user_utils.h"
#include "sdk/core/user_utils_save.h"
#include "sdk/core/utils.h"
#include "sdk/services/authentication_manager.h"
#include "sdk/services/notification_manager.h"
#include "sdk/services/social_service_manager.h"

namespace SDK {

SAVED_CLASS(TallybirdAdapterSave)

namespace {

const FirstValues values([] {
  TallybirdAdapterSave::IsSignedUp = Engine::Preferences::GetInt("Tallybird_IsSignedUpKey") == 1;
});

/// The first built-in service with one of these parts in its name, as the maker's service calls it.
std::string FindService(ModuleType type,
                        std::initializer_list<std::pair<std::string_view, std::string_view>> names) {
  // Only the module's letter is made small, so the parts in `names` must be written in small
  // letters: "ironsource" finds "IronSource", but a part "IronSource" would find nothing.
  const auto isSame = [](char a, char b) { return std::tolower(static_cast<unsigned char>(a)) == b; };
  auto modules = InstalledModules();
  // The order of the modules decides before that of the names: if a module with "applovin" stands
  // ahead of one with "ironsource", the result is "applovinmax", although "ironsource" is listed
  // first.
  for (const ModuleInfo& module : modules[type])
    for (const auto& [part, name] : names)
      if (!std::ranges::search(module.name, part, isSame).empty()) return std::string(name);
  return "unknown";
}

void NoteSignedUp(bool to) {
  // Saved at once in both directions, so that the next start sees the change.
  TallybirdAdapterSave::IsSignedUp = to;
  SaveManager::SaveClass<TallybirdAdapterSave>();
}

/// How that analytics service calls this player; empty when it isn't built in.
std::string FindUserId(AnalyticPlatform service) {
  if (const auto* analytics = MarketingSDK::Analytics())
    for (const auto& [name, id] : analytics->GetUserIdsEachPlatform())
      if (name == Engine::NameOf(service)) return id;
  return {};
}

/// Who invited the player; empty: nobody.
std::string FindReferrer() {
  const auto* tracking = MarketingSDK::AppTracking();
  return tracking ? tracking->ReferrerId() : std::string();
}

TrackingIdentification FindAttribution() {
  TrackingIdentification found{
      .Name = FindService(ModuleType::AppTracking, {{"adjust", "adjust"}, {"appsflyer", "appsflyer"}})};
  const auto* tracking = MarketingSDK::AppTracking();
  if (!tracking) return found;
  found.Id = tracking->AppTrackingUserId();
  // Until conversion data arrives, the record has just the service's name and its user id. Then it
  // is built anew: the name is carried over and `data->Id` takes the place of the user id.
  if (const auto& data = tracking->AppTrackingConversionData)
    found = {found.Name,      data->Id,     data->NetworkName, data->CampaignName,
             data->AdSetName, data->AdName, data->IsOrganic};
  return found;
}

}  // namespace

TallybirdAdapter::TallybirdAdapter(Tallybird& client) : signingUp(SignUp().State()) {
  Listen(MarketingSDK::OnAsyncManagersCreated, &TallybirdAdapter::ListenToManagers);
  // SessionHelper raises this after a long pause but not for the session that its constructor
  // opens, so BeginSession doesn't cover the first session of a run.
  Listen(client.OnNewSession(), [this] { beginning = Engine::Routine(BeginSession().State()); });
}

TallybirdAdapter::~TallybirdAdapter() {
  // Both coroutines belong to this object, and BeginSession calls a member that changes
  // `lastNotificationId`; neither may go on after it is gone.
  signingUp.Stop();
  beginning.Stop();
}

void TallybirdAdapter::ListenToManagers() {
  // The consent manager and the remote config must exist by now; authentication and app tracking
  // are optional and are checked below.
  auto& consent = *MarketingSDK::DataCollectionManager();
  Listen(consent.OnATTDialogResult, [](ATTStatus status) {
    constexpr std::string_view names[] = {"NotAvailable", "NotDetermined", "Restricted", "Denied", "Authorized"};
    // The names start at status -1: -1 + 1 = 0 is "NotAvailable" and 3 + 1 = 4 is "Authorized". A
    // status outside -1 to 3 would read past the array, so a new one needs a name here.
    Tallybird::SendConsentEvent(names[static_cast<int>(status) + 1], "att_status", "sign_up");
  });
  Listen(consent.OnConsentStatusChanged, [](GDPRConsentStatus status) {
    const bool isRejected = status == GDPRConsentStatus::Rejected;
    if (isRejected) {
      // Forget is queued before the consent event is sent, so it can't remove that one. The
      // sign-up may be among what is forgotten, so its flag is taken back and a later start tries
      // again.
      Tallybird::Forget();
      NoteSignedUp(false);
    }
    Tallybird::SendConsentEvent(isRejected ? "reject" : "accept", "gdpr", "sign_up");
  });
  Listen(consent.OnCMPConsentResultChanged, [](const CMPConsentResult& result, const std::string& screen) {
    // The choice of screen makes a temporary string that lives until the call returns;
    // SendConsentEvent copies the text into its record.
    Tallybird::SendConsentEvent(result.DataSharable() ? "accept" : "reject", "cmp",
                                screen.empty() ? "sign_up" : Utils::ToSnakeCase(screen));
  });
  if (auto* accounts = MarketingSDK::Authentication())
    Listen(accounts->OnLoginSuccessfully, [](AuthPlatform platform, const std::string& reason) {
      Tallybird::SendEvent(SocialData{.Type = "social_login",
                                      .Action = platform == AuthPlatform::Facebook ? "facebook_login" : "undefined",
                                      .Reason = reason,
                                      .Detail = AuthenticationManager::GetUserId(platform)});
    });
  if (auto* tracking = MarketingSDK::AppTracking())
    Listen(tracking->OnInviteLinkGenerated,
           [](const std::string&, const std::string& token, const std::string& source) {
             Tallybird::SendEvent(SocialData{
                 .Type = "social_share", .Action = "share_link_create", .Reason = source, .Detail = token});
           });
  Listen(MarketingSDK::RemoteConfig()->OnUserABDataUpdated, &TallybirdAdapter::TakeOverTests);
  // The list may have been filled before the listener was connected, so it is also read once
  // directly.
  TakeOverTests();
}

void TallybirdAdapter::TakeOverTests() {
  for (const UserABConfigData& test : MarketingSDK::RemoteConfig()->UserAbConfigDataList())
    Tallybird::AddOrUpdateABTestData({test.isForNewUser, test.testId, test.testName, test.testVariant});
}

/// Once in the life of an installation.
Engine::Task<> TallybirdAdapter::SignUp() {
  co_await Engine::NextFrame();
  co_await Engine::NextFrame();
  if (TallybirdAdapterSave::IsSignedUp) co_return;
  const std::string referrer = FindReferrer();
  // The flag takes SendEvent's answer: after a refusal or a broken record it stays false, and the
  // next start tries again.
  NoteSignedUp(Tallybird::SendEvent(
      SignUpData{.ClientIp = DeviceUtils::IPAddress, .IsReferred = !referrer.empty(), .ReferenceToken = referrer}));
}

Engine::Task<> TallybirdAdapter::BeginSession() {
  co_await Engine::NextFrame();
  co_await Engine::NextFrame();
  SendSessionEvent();
}

std::optional<std::string> TallybirdAdapter::FindInvitation() {
  // A referrer that isn't empty can only come from an existing tracking manager, so the check
  // before it guards the dereference.
  if (const std::string referrer = FindReferrer(); !referrer.empty() && MarketingSDK::AppTracking()->IsLinkNew())
    return referrer;
  const auto* notifications = MarketingSDK::NotificationManager();
  if (!notifications) return {};
  const auto last = notifications->GetLastNotificationInfo();
  // A notification counts when it opened the app, carries data and isn't the one returned last. If
  // number 7 was used for one session, the next session of the same run passes over it and looks
  // at the push data below.
  if (notifications->IsAppOpenedUsingNotification() && last && !last->Data.empty() &&
      last->Identifier != lastNotificationId) {
    lastNotificationId = last->Identifier;
    return last->Data;
  }
  // Push data counts through its "id" entry; without that entry there is no invitation.
  if (!notifications->RemotePushData) return {};
  const auto id = notifications->RemotePushData->find("id");
  return id == notifications->RemotePushData->end() ? std::nullopt : std::optional(id->second);
}

void TallybirdAdapter::SendSessionEvent() {
  const auto& consent = *MarketingSDK::DataCollectionManager();
  const auto* notifications = MarketingSDK::NotificationManager();
  const auto* games = MarketingSDK::SocialServiceManager();
  // Asked once and kept, because the call remembers the notification: a second one could give
  // another answer, and the flag and the id in the record would no longer agree.
  const auto invitation = FindInvitation();
  const std::string& id = UserUtils::UserId();
  // Without a saved username the player's id is sent in its place; the same id goes out as the one
  // for ad mediation. Where the social or notification manager doesn't exist, an empty text goes
  // in.
  Tallybird::SendEvent(SessionData{
      .ClientIp = DeviceUtils::IPAddress,
      .Identifications = {.AttributionId = {{FindAttribution()}},
                          .FacebookId = Given(AuthenticationManager::GetUserId(AuthPlatform::Facebook)),
                          .FirebaseInstallationUuid = Given(FindUserId(AnalyticPlatform::Firebase)),
                          .MediationId = {{{FindService(ModuleType::Ad, {{"ironsource", "ironsource"},
                                                                         {"applovin", "applovinmax"}}),
                                            id}}},
                          .StoreLoginId = Given(games ? games->PlatformUserId() : ""),
                          .FirebaseMessagingUuid = Given(notifications ? notifications->RegistrationToken() : "")},
      .IsNotificationLogin = invitation.has_value(),
      .NotificationId = invitation.value_or(""),
      .Country = UserUtilsSave::CountryCode,
      .OSVersion = DeviceUtils::OperatingSystemVersion(),
      .NotificationsEnabled = UserUtils::NotificationStatus == UserUtils::NotificationPermission::Authorized,
      .IsGDPRCountry = consent.GDPRApplies(),
      .GDPR = consent.IsDataSharable(),
      .CMP = consent.CMPConsentResult().DataSharable(),
      .Username = TallybirdSave::Username.empty() ? id : TallybirdSave::Username,
      .DeviceModel = DeviceUtils::DeviceModel(),
      .DeviceType = "desktop"});
}

}  // namespace SDK
