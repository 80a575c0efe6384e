/*
 * Takes records from the game, wraps them in an envelope of global and user data and hands them to
 * a cacher on disk. SendEvent and Cache gather what is needed on the calling thread; the envelope
 * is built and written on the Writes line. Initialize waits until events may be sent, fetches the
 * service's configuration and only then makes the tracker, which shares the cacher, so events are
 * kept before that too. The static methods reach the object through `instance`, which lives from
 * constructor to destructor.
 */
#include "sdk/analytics/tallybird/tallybird.h"

#include <algorithm>
#include <boost/json.hpp>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/core/work_line.h"
#include "engine/data/register.h"
#include "engine/storage/preferences.h"
#include "sdk/analytics/tallybird/event_messages.h"
#include "sdk/core/after_saving.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/user_utils.h"
#include "sdk/core/user_utils_save.h"
#include "sdk/core/utils.h"

namespace SDK {

SAVED_CLASS(TallybirdSave)

namespace {

/// Of this installation alone.
std::string CachePassword() {
  constexpr std::string_view key = "Tallybird_CachePassword";
  // The first start stores a new password and later starts read it back, so the cacher gets the
  // same one each time.
  std::string password = Engine::Preferences::GetString(key);
  if (password.empty()) {
    password = Utils::GenerateUUID().substr(0, 17);
    Engine::Preferences::SetString(key, password);
  }
  return password;
}

GlobalData MakeGlobalData() {
  const Settings& settings = MarketingSDK::Settings();
  GlobalData global{.AppName = settings.OverrideAppName,
                    .AppId = settings.SDKConfigs.GameID,
                    .MarketName = DeviceUtils::GetMarketName(),
                    .OSName = DeviceUtils::GetDevicePlatform(),
                    .DeviceLanguage = UserUtils::GetLocaleLanguage(),
                    .IDFV = UserUtils::GetVendorId(),
                    .AppVersion = settings.appVersion,
                    .GameType = settings.GameType};
  UserUtils::GetAdvertisingId([&](const std::string& id, bool) { global.IdfaGpsAdid = id; });
  return global;
}

}  // namespace

Tallybird::Tallybird(AnalyticsService service, std::unique_ptr<DataStream> stream)
    : globalData(MakeGlobalData()),
      cacher(std::make_shared<FileSystemEventCacher>(CachePassword())),
      transport(service, std::move(stream)) {
  instance = this;
  Listen(UserUtils::OnUserIdChangedTempToConstant, &Tallybird::OnUserIdChanged);
  if (!service.ConfigUrl.empty()) initializing = Engine::Routine(Initialize().State());
}

Tallybird::~Tallybird() {
  // The coroutine works on members of this object, so it stops before they go. With `instance`
  // null, a later SendEvent adds nothing more to the cache.
  initializing.Stop();
  instance = nullptr;
  Engine::WorkLine::Writes().Finish();  // there may be no frame after this one
}

Engine::Task<> Tallybird::Initialize() {
  co_await Engine::Until(&MaySendEvents);
  const auto config = co_await transport.Initialize();
  if (!config) co_return;  // the next start tries again
  if (!config->requestIp.empty()) DeviceUtils::IPAddress = config->requestIp;
  globalData.ServerRegion = config->bestRegion;
  session.SessionIdRenewalIntervalInSeconds = config->config.sessionIdleTimeout;
  cacher->SetMaxEventCountInFile(config->config.batchSize);
  // At least 100 ms: a configured 0 gives the tracker 0.1 seconds, 2500 gives 2.5.
  const int milliseconds = std::max(100, config->config.batchTimeoutMs);
  tracker = std::make_unique<AmazonEventTracker>(cacher, transport, static_cast<float>(milliseconds) / 1000);
}

bool Tallybird::SendEvent(const IAnalyticData& data) try {
  // An exception from ToJObject goes straight to the handler below, so neither the Reader nor the
  // cacher gets that record.
  Engine::Json record = data.ToJObject();
  // This decides about the cache alone: a Reader still gets the record when there is no instance
  // or the player has declined.
  const bool isKept = instance && !HasPlayerDeclined();
  // In one piece: to wake the other thread costs more than all the rest.
  Work write = [read = Reader ? Reader(record) : Work(),
                cache = isKept ? instance->Cache(data, std::move(record)) : Work()] {
    if (read) read();
    if (cache) cache();
  };
  AfterSaving([write = std::move(write)]() mutable { Engine::WorkLine::Writes().Add(std::move(write)); });
  // True means that the event was handed over, not that it is already in a file.
  return isKept;
} catch (const std::exception& error) {
  SDKLog::Error(Engine::Format("The event \"{0}\" can't be sent: {1}", data.EventName(), error.what()),
                "SendEvent");
  return false;
}

Tallybird::Work Tallybird::Cache(const IAnalyticData& data, Engine::Json record) {
  globalData.UserId = UserUtils::UserId();
  globalData.SessionId = SessionHelperSave::SessionCount;
  // Whole seconds, cut off and not rounded: 12.9 becomes 12.
  globalData.SessionTime = static_cast<std::int64_t>(session.SessionLength());
  globalData.EventTs = Engine::Clock::UtcNow().UnixSeconds();
  const UserData* user = nullptr;
  if (data.DependencyTypes() == UserDataType::Full) user = userData.get();
  if (data.DependencyTypes() == UserDataType::Lite) user = userDataLite.get();
  // The user data is serialised and the global data copied now, since the write runs later on
  // another thread while the game may change both. The shared pointer keeps the cacher alive until
  // then.
  return [cacher = cacher, record = std::move(record), known = user ? user->ToJObject() : Engine::Json(),
          global = globalData]() mutable {
    cacher->CacheEvent(Engine::WriteJson(EventBuilder::ToJObject(std::move(record), std::move(known), global)));
  };
}

void Tallybird::SendConsentEvent(std::string_view action, std::string_view type, std::string_view screen) {
  // The record's flags come from this manager, so an answer given before it exists is dropped.
  const auto* consent = MarketingSDK::DataCollectionManager();
  if (!consent) return;
  SendEvent(ConsentData{
      .IsGdprCountry = consent->GDPRApplies(),
      .GDPR = consent->IsDataSharable(),
      .CMP = consent->CMPConsentResult().DataSharable(),
      .NotificationsEnabled = UserUtils::NotificationStatus == UserUtils::NotificationPermission::Authorized,
      .Action = std::string(action),
      .Type = std::string(type),
      .Screen = std::string(screen)});
}

void Tallybird::SetUserData(std::shared_ptr<UserData> full, std::shared_ptr<UserDataLite> lite) {
  // Without an instance the data is lost, so this has to be called after construction.
  if (!instance) return;
  instance->userData = std::move(full);
  instance->userDataLite = std::move(lite);
}

/// All of one test are the same entry.
void Tallybird::AddOrUpdateABTestData(const ABTestData& test) {
  if (!instance) return;
  for (ABTestData& known : instance->globalData.AbTestObj)
    if (known.TestId == test.TestId) return void(known = test);
  instance->globalData.AbTestObj.push_back(test);
}

void Tallybird::SetUsername(std::string_view name) {
  // Needs no instance: the name stays in the save, where the adapter's session event picks it up.
  TallybirdSave::Username = name;
  SaveManager::SaveClass<TallybirdSave>();
}

/// After the events that are being written.
void Tallybird::Forget() {
  if (instance) Engine::WorkLine::Writes().Add([cacher = instance->cacher] { cacher->Forget(); });
}

void Tallybird::OnUserIdChanged() {
  // The temporary id goes into the message while Cache puts the current one into the global data,
  // so one event carries both.
  SendEvent(LogData{"reinstall", ReinstallMessageData{.RedundantUserId = UserUtilsSave::TempUserId}});
}

}  // namespace SDK
