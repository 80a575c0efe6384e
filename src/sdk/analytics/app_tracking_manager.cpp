/*
 * Finds out which campaign brought the install, and passes on the links the game is opened with.
 * Two sources answer about the install: the attribution platform, through OnAnswered and TakeOver,
 * and the maker's own service, through Fetch and OnFetched, whose result takes precedence once it
 * is there. Both write to one saved history with the latest accepted answer last, and both save
 * before they raise their events. The platform is started once, when the consent check is finished
 * and sharing is allowed; the timeout for fetching counts from that moment.
 */
#include "sdk/analytics/app_tracking_manager.h"

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/net/opened_link.h"
#include "engine/storage/preferences.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"
#include "sdk/core/settings.h"
#include "sdk/core/time_helper.h"

namespace SDK {

using Save = AppTrackingManagerSave;

RECORD(AppTrackingConversionData)
SAVED_CLASS(AppTrackingManagerSave)

namespace {

const ManagerOf<AppTrackingManager> manager(ManagerSlot::AppTracking);

constexpr std::int64_t SecondsOfDay = 24 * 60 * 60;
constexpr const char* LastLinkKey = "AppTracking_LastLink";

/// What it was, what came, and what counts now.
std::string ChangeType(const AppTrackingConversionData& before, const AppTrackingConversionData& now) {
  // Here the earlier answer was paid, since two organic ones count as the same attribution and
  // don't get this far. The paid one goes on counting, hence the last part.
  if (now.IsOrganic) return "paid_organic_paid";
  return before.IsOrganic ? "organic_paid-new_paid-new" : "paid_paid-new_paid-new";
}

}  // namespace

AppTrackingManager* MarketingSDK::AppTracking() { return Find<AppTrackingManager>(); }

bool AppTrackingConversionData::IsSameAttribution(const AppTrackingConversionData& other) const {
  // Two organic answers are equal whatever their campaign fields hold, and an organic one never
  // equals a paid one.
  if (IsOrganic || other.IsOrganic) return IsOrganic == other.IsOrganic;
  return CampaignName == other.CampaignName && NetworkName == other.NetworkName && AdSetName == other.AdSetName &&
         AdName == other.AdName;
}

// Begins with what an earlier run has saved, so there may be a value before anyone answers; on a
// first run it is empty.
AppTrackingManager::AppTrackingManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings),
      AppTrackingConversionData(Save::ConversionDataFromAPI ? Save::ConversionDataFromAPI
                                                            : Save::ConversionDataFromSDK),
      platform(CreatePlatform<AppTrackingPlatformBase, AppTrackingPlatformBase>(monoHandler, settings, IsDummy)) {
  Listen(platform->OnDeepLinkReceived, &AppTrackingManager::TellLink);
  Listen(platform->OnConversionDataReceived, &AppTrackingManager::OnAnswered);
}

void AppTrackingManager::Initialize(const UnifiedConsentStatus&, bool firstSession, Engine::DateTime) {
  isFirstSession = firstSession;
  CheckLink();
  // A link can also arrive while the game is in the background, so it is looked for at each
  // return.
  Listen(MarketingSDK::OnApplicationPreFocus, [this](bool focused) {
    if (focused) CheckLink();
  });
  Listen(MarketingSDK::DataCollectionManager()->OnConsentCheckFinished, &AppTrackingManager::Start);
  // The check may have finished before the listener was there; if not, this call does nothing and
  // the event starts it.
  Start();
}

void AppTrackingManager::Start() {
  const auto& consent = *MarketingSDK::DataCollectionManager();
  if (isStarted || !consent.IsConsentCheckFinished() || !consent.IsDataSharable()) return;
  isStarted = true;
  startTime = Engine::Time::UnscaledNow();
  platform->Initialize(consent.CurrentConsent());
}

void AppTrackingManager::OnDataSharableChanged(const UnifiedConsentStatus& consent) {
  if (isStarted)
    platform->DataSharableChanged(consent);
  else
    Start();
}

// Links

void AppTrackingManager::CheckLink() {
  const std::string link = Engine::OpenedLink::Read();
  // The device keeps the link, so each return to the game reads it again. Comparing it with the
  // last one told keeps it from being told twice.
  if (link.empty() || link == DeepLinkParams["link"]) return;
  auto parameters = Engine::OpenedLink::Parameters(link);
  parameters["link"] = link;
  TellLink(std::move(parameters));
  // It stays on the device for whoever still waits for it.
  isLinkNew = Engine::Preferences::GetString(LastLinkKey) != link;
  if (isLinkNew) Engine::Preferences::SetString(LastLinkKey, link);
}

void AppTrackingManager::TellLink(std::map<std::string, std::string> parameters) {
  DeepLinkParams = std::move(parameters);
  isLinkNew = true;
  OnDeepLinkReceived(DeepLinkParams);
}

std::string AppTrackingManager::ReferrerId() const {
  const auto referrer = DeepLinkParams.find(platform->DeepLinkReferrerIdKey());
  return referrer == DeepLinkParams.end() ? std::string() : referrer->second;
}

void AppTrackingManager::ForgetDeepLink() {
  // Both places are emptied: if the device still had the link, the next CheckLink would take it
  // for a different one and tell it again.
  DeepLinkParams.clear();
  Engine::OpenedLink::Forget();
}

std::string AppTrackingManager::GenerateInviteLink(const std::string& source,
                                                   const std::map<std::string, std::string>& parameters) {
  std::string token;
  const std::string link = platform->GenerateInviteLink(parameters, token);
  OnInviteLinkGenerated(link, token, source);
  return link;
}

// Events

void AppTrackingManager::TrackEvent(std::string_view name, const std::map<std::string, std::string>& parameters) {
  SDKLog::Info(Engine::Format("Tracking event: {0}", name), "TrackEvent");
  // The name becomes a string because Track keeps its arguments for a later call, when the view
  // may point to nothing. Before the start, or without consent, Track drops the event.
  Track(&AppTrackingPlatformBase::TrackEvent, std::string(name), parameters);
}

// Where the install came from

/// The first answer of a run counts.
void AppTrackingManager::OnAnswered(bool success, const Data& data) {
  if (std::exchange(isAnswered, true)) return;
  if (!success)
    SDKLog::Warning("Conversion data received with failure status. Using fallback organic data.",
                    "OnConversionDataReceived");
  TakeOver(data);
  // There is a value even if TakeOver returned early: it does so only with a history, and whatever
  // fills the history also saves an answer.
  OnConversionDataReceived(*AppTrackingConversionData);
  if (isFirstSession)
    MonoHandler.StartTask(FetchUntilKnown());
  else if (IsFetchRequired())
    Fetch();
}

void AppTrackingManager::TakeOver(const Data& data) {
  auto& history = Save::ConversionDataHistory;
  // A copy, because the history entry is overwritten or may move below.
  const std::optional<Data> before = history.empty() ? std::nullopt : std::optional(history.back());
  const bool isSameInstall = before && before->Id == data.Id;
  // For the same Id only a step from organic to paid is taken over. A repeated answer, or a paid
  // one turning organic, changes nothing.
  if (isSameInstall && !(before->IsOrganic && !data.IsOrganic)) return;
  if (isSameInstall)
    history.back() = data;
  else
    history.push_back(data);
  // With a paid A before and an organic B from another install, the history ends in B, but A goes
  // on counting and is what the change event carries.
  const Data& current = before && !before->IsOrganic && data.IsOrganic ? *before : data;
  Save::ConversionDataFromSDK = current;
  SaveManager::SaveClass<Save>();
  if (!Save::ConversionDataFromAPI) AppTrackingConversionData = current;
  if (before && !before->IsSameAttribution(data)) OnConversionDataChanged(current, ChangeType(*before, data));
}

bool AppTrackingManager::IsFetchRequired() const {
  const bool isPaid = Save::ConversionDataFromSDK && !Save::ConversionDataFromSDK->IsOrganic;
  if (!Settings.IsActiveFetchConversionDataFromAPI || !ConsentStatus.dataSharable || isPaid ||
      Save::ConversionDataFromAPI)
    return false;
  // The age is in seconds since the first opening: a limit of 2 days allows fetching below 172800.
  // A timeout under 1 means there is none.
  const auto age = TimeHelper::GetUtcNowUnixSeconds() - TimeHelper::FirstOpenUtcTimeUnixSeconds();
  const int timeout = Settings.SegmentFetchFromAPITimeout;
  return age < Settings.SegmentFetchMaxDayLimit * SecondsOfDay &&
         (timeout < 1 || Engine::Time::UnscaledNow() - startTime < timeout);
}

Engine::Task<> AppTrackingManager::FetchUntilKnown() {
  co_await Engine::UnscaledSeconds(static_cast<float>(Settings.SegmentFetchInitialDelayFirstSession));
  for (int count = 1; IsFetchRequired(); ++count) {
    Fetch();
    // With a switch count of 3, the pauses after requests 1 and 2 are the initial interval, and
    // from the third on the later one.
    const bool isEarly = count < Settings.SegmentFetchIntervalSwitchCount;
    const int pause = isEarly ? Settings.SegmentFetchInitialInterval : Settings.SegmentFetchLaterInterval;
    // At least one second, so that an interval of 0 doesn't make the loop spin.
    co_await Engine::UnscaledSeconds(static_cast<float>(std::max(pause, 1)));
  }
}

void AppTrackingManager::Fetch() {
  if (std::exchange(isFetching, true)) return;
  SDKLog::Info("Send segment fetch request from API.", "Fetch");
  // The answer may come after the manager is gone, hence the Ref. An answer without data only
  // clears the flag, so the loop can ask again.
  platform->CheckAndFetchConversionDataFromAPI([self = Engine::Ref<AppTrackingManager>(*this)](const auto& data) {
    if (!self) return;
    self->isFetching = false;
    if (data) self->OnFetched(*data);
  });
}

void AppTrackingManager::OnFetched(const Data& data) {
  auto& history = Save::ConversionDataHistory;
  const std::size_t count = history.size();
  // The last entry is the answer being replaced, so the one before it is looked at. With a paid A
  // and then an organic B, an organic answer replaces B while A goes on counting.
  const bool wasPaid = data.IsOrganic && count >= 2 && !history[count - 2].IsOrganic;
  const Data current = wasPaid ? history[count - 2] : data;
  if (history.empty())
    history.push_back(data);
  else
    history.back() = data;
  Save::ConversionDataFromAPI = AppTrackingConversionData = current;
  SaveManager::SaveClass<Save>();
  const auto& known = Save::ConversionDataFromSDK;
  OnConversionDataReceived(current);
  // Compared with the platform's answer, and by the fetched data itself, not by what counts now;
  // otherwise a kept paid entry would hide the change.
  if (known && !known->IsSameAttribution(data)) OnConversionDataChanged(current, ChangeType(*known, data));
}

}  // namespace SDK
