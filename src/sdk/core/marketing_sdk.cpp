/*
 * Runs the SDK's one scene object: it builds the managers from a sorted table over several frames,
 * starts each once its own conditions hold, and passes application events, consent changes and
 * loaded remote values on to them. A manager enters `started` only after its `Initialize` has run.
 * Losing focus, pausing and quitting lead to a common save, the first two only if the settings ask
 * for it. Work from other threads passes through a locked queue that the update drains.
 */
#include "sdk/core/marketing_sdk.h"

#include <algorithm>
#include <mutex>

#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/guard.h"
#include "engine/core/random.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "sdk/analytics/service_wiring.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk_remote_configs.h"
#include "sdk/core/marketing_sdk_save.h"
#include "sdk/core/native_controller.h"
#include "sdk/core/remote_config_manager.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/settings.h"
#include "sdk/core/time_helper.h"
#include "sdk/core/user_utils.h"

namespace SDK {
namespace {

constexpr float PauseReasonSeconds = 5;

struct Entry {
  ManagerSlot slot;
  ManagerEntry::Make make;
};
std::vector<Entry>& Entries() {
  static std::vector<Entry> entries;
  return entries;
}

std::mutex queueLock;
// Allocated and never freed, so that a thread which still enqueues while the program's statics are
// destroyed finds a live vector.
std::vector<std::function<void()>>& Queue() {
  static auto* queue = new std::vector<std::function<void()>>;
  return *queue;
}

}  // namespace

SAVED_CLASS(MarketingSDKSave)
REMOTE_CLASS(MarketingSDKRemoteConfigs)
COMPONENT(MarketingSDK)

ManagerEntry::ManagerEntry(ManagerSlot slot, Make make) {
  auto& all = Entries();
  // Goes in before the first entry with a higher slot, which keeps the table sorted: slots 5, 0, 3
  // end up as 0, 3, 5. Entries of one slot keep their order of registration.
  all.insert(std::find_if(all.begin(), all.end(), [&](const Entry& e) { return e.slot > slot; }), {slot, make});
}

const SDK::Settings& MarketingSDK::Settings() {
  static const SDK::Settings usual;
  const auto* settings = Engine::FindAsset<SDK::Settings>("sdk_settings");
  return settings ? *settings : usual;
}

SDK::NativeController& MarketingSDK::Native() {
  static SDK::NativeController native;
  return native;
}

// The start

void MarketingSDK::OnCreate() {
  // A second object removes itself; as `instance` still points at the first, the second one's
  // `OnDestroy` returns at once and leaves the shared state alone.
  if (instance) return Self().DestroyNow();
  instance = this;
  SDKLog::LogLevel = static_cast<LogLevel>(Settings().LogLevel);
  SaveManager::Load();
  // Needs the loaded save and must come before the date is set, as a missing date is what marks a
  // first session.
  isFirstSession = !MarketingSDKSave::FirstSessionDateTime.IsSet();
  if (isFirstSession) MarketingSDKSave::FirstSessionDateTime = Engine::Clock::UtcNow();
  ++MarketingSDKSave::SessionCount;
  SaveManager::SaveClass<MarketingSDKSave>();
  UserUtils::CreateUserId();

  Listen<Engine::ApplicationPreFocus>(&MarketingSDK::OnPreFocus);
  Listen<Engine::ApplicationFocus>(&MarketingSDK::OnFocus);
  Listen<Engine::ApplicationPause>(&MarketingSDK::OnPause);
  Listen<Engine::ApplicationQuit>(&MarketingSDK::OnQuit);
  Listen<Engine::NetworkReachabilityChanged>(&MarketingSDK::OnReachability);
  StartTask(CreateManagers());
}

Engine::Task<> MarketingSDK::CreateManagers() {
  CreateManagers(ManagerSlot::DataCollection, ManagerSlot::Notification);
  co_await Engine::NextFrame();
  CreateManagers(ManagerSlot::OfflineAds, ManagerSlot::Ads);
  co_await Engine::NextFrame();
  CreateManagers(ManagerSlot::AudioAds, ManagerSlot::WebIndexing);
  co_await Engine::NextFrame();
  CreateManagers(ManagerSlot::HelpDesk, ManagerSlot::SocialService);
  OnAsyncManagersCreated();
}

void MarketingSDK::CreateManagers(ManagerSlot from, ManagerSlot to) {
  const std::size_t before = managers.size();
  for (const auto& [slot, make] : Entries())
    if (slot >= from && slot <= to) managers.push_back(make(*this, Settings()));
  ++created;
  // The whole batch is connected before any of it starts, so an event raised in an `Initialize`
  // already finds its listeners.
  for (std::size_t i = before; i < managers.size(); ++i) Connect(*managers[i]);
  for (std::size_t i = before; i < managers.size(); ++i) StartTask(Start(*managers[i]));
}

void MarketingSDK::Connect(ManagerBase& manager) {
  Listen(manager.OnShowUserMessage, [](const std::string& text) { OnShowUserMessage(text); });
  Listen(manager.OnAddActionToQueueRequested, &EngineMainThreadDispatcher::Enqueue);
  Listen(manager.OnPauseReasonProvided, &MarketingSDK::OnPauseReason);
  if (auto* consent = dynamic_cast<SDK::DataCollectionManager*>(&manager)) {
    Listen(consent->OnConsentStatusChanged, &MarketingSDK::OnConsentChanged);
    Listen(consent->OnCMPConsentResultChanged, &MarketingSDK::OnConsentChanged);
    Listen(consent->OnATTDialogResult, &MarketingSDK::OnConsentChanged);
  }
  if (auto* remote = dynamic_cast<RemoteConfigManager*>(&manager))
    Listen(remote->OnLoadingCompleted, &MarketingSDK::OnRemoteConfigLoaded);
  ConnectServices(*this, manager);
}

Engine::Task<> MarketingSDK::Start(ManagerBase& manager) {
  if (manager.InitializeTime == ManagerInitializeTime::InternetConnected)
    co_await Engine::Until([] { return Engine::Network::IsReachable(); });
  if (manager.InitializeTime == ManagerInitializeTime::ConsentResult)
    co_await Engine::Until([] { return DataCollectionManager()->IsConsentCheckFinished(); });
  // A delay of 1.5 waits that many real seconds and skips the loop below; -2 waits for two ends of
  // a frame; 0 waits for neither.
  if (manager.InitializeDelay > 0) co_await Engine::UnscaledSeconds(manager.InitializeDelay);
  for (int ends = Engine::RoundToInt(-manager.InitializeDelay); ends > 0; --ends) co_await Engine::EndOfFrame();

  // Read after the waits, in which consent may have changed, and kept as the value that
  // `OnConsentChanged` compares with.
  manager.ConsentStatus = DataCollectionManager()->CurrentConsent();
  manager.Initialize(manager.ConsentStatus, isFirstSession, MarketingSDKSave::FirstSessionDateTime);
  // A manager listed before loading ends hears of it through `MarketingSDK::OnRemoteConfigLoaded`;
  // one that starts afterwards is told by the check below.
  started.push_back(&manager);
  if (RemoteConfig() && RemoteConfig()->IsLoadingCompleted()) manager.OnRemoteConfigLoaded();
}

void MarketingSDK::OnDestroy() {
  if (instance != this) return;
  // Teardown comes first so that what managers change in it is still saved; they are then
  // destroyed from the last made to the first. `instance` is cleared last, so `Find` works until
  // then.
  ForEach([](ManagerBase& manager) { manager.OnTeardown(); });
  SaveManager::SaveAllClasses();
  while (!managers.empty()) managers.pop_back();
  created = 0;
  instance = nullptr;
}

void MarketingSDK::OnUpdate() {
  std::vector<std::function<void()>> actions;
  {
    const std::lock_guard lock(queueLock);
    // Taking the whole list lets the actions run without the lock, so one may enqueue another
    // without a deadlock; that one waits for the next update.
    actions.swap(Queue());
  }
  for (const auto& action : actions) Engine::Guarded("SDK action", action);
}

void EngineMainThreadDispatcher::Enqueue(std::function<void()> action) {
  const std::lock_guard lock(queueLock);
  Queue().push_back(std::move(action));
}

// What happens to the application

template <class F>
void MarketingSDK::ForEach(const F& tell) {
  for (std::size_t i = 0; i < managers.size(); ++i) Engine::Guarded("SDK manager", [&] { tell(*managers[i]); });
}

void MarketingSDK::OnPreFocus(bool focused) { OnApplicationPreFocus(focused); }

void MarketingSDK::OnFocus(bool focused) {
  const bool fromSdk = !pauseReasons.empty();
  ForEach([&](ManagerBase& manager) { manager.ApplicationFocusChanged(focused, fromSdk); });
  if (focused) return;
  TimeHelper::NoteGameLeft();
  if (!Settings().SaveOnFocusLoss) return;
  SaveManager::OnBeforeFocusSave();
  SaveEverything();
}

void MarketingSDK::OnPause(bool paused) {
  const bool fromSdk = !pauseReasons.empty();
  ForEach([&](ManagerBase& manager) { manager.ApplicationPauseChanged(paused, fromSdk); });
  if (!paused) return;
  TimeHelper::NoteGameLeft();
  if (!Settings().SaveOnPause) return;
  SaveManager::OnBeforePauseSave();
  SaveEverything();
}

void MarketingSDK::OnQuit() {
  TimeHelper::NoteGameLeft();
  SaveEverything();
}

/// Now, because the system may end a game in the background at any time; and at the end of the frame, for what
/// the game itself does when it hears of the same.
void MarketingSDK::SaveEverything() {
  SaveManager::SaveAllClasses();
  SaveManager::Flush();
  for (const auto& saved : Engine::Registered::All(Engine::Registered::Saved))
    SaveManager::MarkChanged(saved.record());
}

void MarketingSDK::OnReachability(Engine::NetworkReachability before, Engine::NetworkReachability now) {
  OnNetworkReachabilityChanged(before, now);
  ForEach([&](ManagerBase& manager) { manager.OnNetworkReachabilityChanged(before, now); });
}

void MarketingSDK::OnConsentChanged() {
  const UnifiedConsentStatus consent = DataCollectionManager()->CurrentConsent();
  ForEach([&](ManagerBase& manager) {
    // Three consent events lead here and may report the same status; the exchange stores the new
    // one and tells only managers whose old one differed.
    if (std::exchange(manager.ConsentStatus, consent) != consent) manager.OnDataSharableChanged(consent);
  });
}

void MarketingSDK::OnRemoteConfigLoaded() {
  // A copy, since a manager that starts during the loop would append to `started` and invalidate
  // its iterators.
  const auto now = started;
  for (ManagerBase* manager : now) Engine::Guarded("SDK manager", [&] { manager->OnRemoteConfigLoaded(); });
}

void MarketingSDK::OnPauseReason(const ManagerBase* manager) {
  pauseReasons.insert(manager);
  // A new reason restarts the wait for all of them: with reasons at 0 and 3 seconds, both are
  // forgotten at 8.
  forgetting.Stop();
  forgetting = StartTask(ForgetPauseReasons());
}

Engine::Task<> MarketingSDK::ForgetPauseReasons() {
  co_await Engine::UnscaledSeconds(PauseReasonSeconds);
  pauseReasons.clear();
}

// Counts

bool MarketingSDK::CanSendVideoCount(int n) {
  // True for 1, 5, 10 and so on to 50, then 70, 90 to 150, 200, 250 to 500, and 600, 700 to 900;
  // nothing above that counts.
  if (n == 1 || (n >= 5 && n <= 50)) return n == 1 || n % 5 == 0;
  if (n >= 70 && n <= 150) return (n - 70) % 20 == 0;
  if (n >= 200 && n <= 500) return n % 50 == 0;
  return n >= 600 && n <= 900 && n % 100 == 0;
}

// True for 1, 15, 30 and so on to 150, then 250, 350 to 1050, and from 2000 on for every full
// thousand, without an upper end.
bool MarketingSDK::CanSendBannerCount(int n) {
  if (n == 1 || (n >= 15 && n <= 150)) return n == 1 || n % 15 == 0;
  if (n >= 250 && n <= 1050) return (n - 250) % 100 == 0;
  return n >= 2000 && n % 1000 == 0;
}

}  // namespace SDK
