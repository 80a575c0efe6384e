#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <memory>
#include <set>
#include <vector>

#include "engine/core/component.h"
#include "engine/net/network.h"

namespace SDK {

class AnalyticsManager;
class AppTrackingManager;
class AuthenticationManager;
class CrashMonitoringManager;
class DataCollectionManager;
class HelpDeskManager;
class IAdManager;
class IAPManager;
class IAudioAdManager;
class ManagerBase;
class MarketingSDK;
class NativeController;
class NotificationManager;
class RemoteConfigManager;
class SocialServiceManager;
class TallybirdManager;
class WebIndexingManager;
struct Settings;

/// The managers in the order in which they are made.
enum class ManagerSlot {
  // At once
  DataCollection,
  CrashMonitoring,
  Tallybird,
  Analytics,
  AppTracking,
  IAP,
  RemoteConfig,
  Notification,
  // In the next frame
  OfflineAds,
  NativeAds,
  Ads,
  // In the one after it
  AudioAds,
  Authentication,
  WebIndexing,
  // And last
  HelpDesk,
  SocialService,
};

/// Gives a slot its manager. It stands at namespace scope of the manager's own .cpp:
///   const ManagerOf<CrashMonitoringManager> manager(ManagerSlot::CrashMonitoring);
class ManagerEntry {
 public:
  using Make = std::unique_ptr<ManagerBase> (*)(MarketingSDK&, const Settings&);
  ManagerEntry(ManagerSlot slot, Make make);
};
template <class T>
struct ManagerOf : ManagerEntry {
  explicit ManagerOf(ManagerSlot slot)
      : ManagerEntry(slot, [](MarketingSDK& sdk, const Settings& settings) -> std::unique_ptr<ManagerBase> {
          return std::make_unique<T>(sdk, settings);
        }) {}
};

/// The maker's SDK: one component of the SDK's scene, which lives as long as the application. All static
/// managers are absent while there is no such object.
class MarketingSDK : public Engine::Component {
 public:
  static MarketingSDK* Instance() { return instance; }
  static const SDK::Settings& Settings();

  static SDK::DataCollectionManager* DataCollectionManager();
  static SDK::RemoteConfigManager* RemoteConfig();
  static IAPManager* IAP();
  static SDK::NativeController& Native();
  static CrashMonitoringManager* CrashMonitoring();
  static TallybirdManager* Tallybird();
  static AnalyticsManager* Analytics();
  static AppTrackingManager* AppTracking();
  static SDK::NotificationManager* NotificationManager();
  static IAdManager* Ads();
  static IAudioAdManager* AudioAds();
  static AuthenticationManager* Authentication();
  static SDK::WebIndexingManager* WebIndexingManager();
  static HelpDeskManager* HelpDesk();
  static SDK::SocialServiceManager* SocialServiceManager();

  /// Until the application ends for the first time after it was installed.
  static bool IsFirstSession() { return isFirstSession; }
  static bool AreSyncManagersCreated() { return created >= 1; }
  static bool AreAsyncManagersCreated() { return created >= 4; }

  /// True when the focus is about to be gained. Told before the managers hear of it, and before the game.
  static inline Engine::Event<bool> OnApplicationPreFocus;
  static inline Engine::Event<Engine::NetworkReachability, Engine::NetworkReachability>
      OnNetworkReachabilityChanged;
  static inline Engine::Event<> OnAsyncManagersCreated;
  /// A text that a manager wants to show in a dialog.
  static inline Engine::Event<std::string> OnShowUserMessage;

  /// Of so many interstitial, rewarded or app-open advertisements, or banners, this count is worth an event.
  static bool CanSendVideoCount(int count);
  static bool CanSendBannerCount(int count);

  BOOST_DESCRIBE_CLASS(MarketingSDK, (), (), (), ())

  template <class T>
  static T* Find() {
    if (instance)
      for (const auto& manager : instance->managers)
        if (auto* found = dynamic_cast<T*>(manager.get())) return found;
    return nullptr;
  }

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void OnUpdate() override;
  Engine::Task<> CreateManagers();
  void CreateManagers(ManagerSlot from, ManagerSlot to);
  Engine::Task<> Start(ManagerBase& manager);
  Engine::Task<> ForgetPauseReasons();
  void Connect(ManagerBase& manager);
  template <class F>
  void ForEach(const F& tell);
  void SaveEverything();

  void OnPreFocus(bool focused);
  void OnFocus(bool focused);
  void OnPause(bool paused);
  void OnQuit();
  void OnReachability(Engine::NetworkReachability before, Engine::NetworkReachability now);
  void OnConsentChanged();
  void OnRemoteConfigLoaded();
  void OnPauseReason(const ManagerBase* manager);

  static inline MarketingSDK* instance = nullptr;
  static inline bool isFirstSession = false;
  static inline int created = 0;  // batches of managers, of four
  std::vector<std::unique_ptr<ManagerBase>> managers;
  std::vector<ManagerBase*> started;  // in the order in which they were
  std::set<const ManagerBase*> pauseReasons;
  Engine::Routine forgetting;
};

/// Brings work from other threads to the main one.
class EngineMainThreadDispatcher {
 public:
  /// Runs it in a later frame. May be called from any thread.
  static void Enqueue(std::function<void()> action);
  /// Where routines of the SDK run; absent while there is no SDK object.
  static Engine::Component* Instance() { return MarketingSDK::Instance(); }
};

}  // namespace SDK
