/*
 * Runs the web indexing choice on a platform that keeps nothing but the player's answer, as a 1 or
 * 0 in the preferences. The manager listens to the platform's events and raises its own in turn,
 * so game code needs to know only the manager.
 */
#include "sdk/services/web_indexing_manager.h"

#include "engine/core/log.h"
#include "engine/storage/preferences.h"
#include "sdk/core/device_utils.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/marketing_sdk_remote_configs.h"
#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {

const ManagerOf<WebIndexingManager> manager(ManagerSlot::WebIndexing);
/// A real service would keep it.
constexpr const char* ChoiceKey = "WebIndexingChoice";

}  // namespace

void WebIndexingPlatformBase::InitializeFinished() {
  // All three fields are set before the event, so a listener can read the remembered choice at
  // once. A missing preference does not count as active.
  IsRewardOffered = false;
  IsInitialized = true;
  IsWebIndexingActive = Engine::Preferences::GetInt(ChoiceKey) == 1;
  OnInitializeFinished();
}

void WebIndexingPlatformBase::WebIndexingChoiceChanged(bool active) {
  // Raised before the field changes: a listener that asks IsWebIndexingActive still gets the old
  // choice and should use the argument.
  OnWebIndexingChoiceChanged(active);
  IsWebIndexingActive = active;
  Engine::Preferences::SetInt(ChoiceKey, active);
}

void WebIndexingPlatformBase::Choose(bool active) {
  const char* operation = active ? "AcceptWebIndexing" : "DeclineWebIndexing";
  SDKLog::Warning(Engine::Format("Dummy Web Indexing Platform: {0} called.", operation), operation);
  // Comes before the choice is told, and comes for a refusal too. Accepting after an offer gives
  // true; accepting without one, or declining, gives false.
  OnRewardEarned(active && IsRewardOffered);
  WebIndexingChoiceChanged(active);
}

WebIndexingManager* MarketingSDK::WebIndexingManager() { return Find<SDK::WebIndexingManager>(); }

WebIndexingManager::WebIndexingManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings), platform(std::make_unique<WebIndexingPlatformBase>()) {
  SDKLog::Info(
      "Forcing WebIndexingManager to use Dummy platform, since platform is " + DeviceUtils::GetDevicePlatform(),
      "GetWebIndexingPlatform");
  IsDummy = true;
  // These listeners must be in place before Initialize, because the platform raises its event
  // within that call.
  Listen(platform->OnInitializeFinished, [this] {
    SDKLog::Debug(Engine::Format("Web Indexing is active: {0}", IsWebIndexingActive()));
    OnInitializeFinished();
    if (MarketingSDKRemoteConfigs::ForceDisableWebIndexing) platform->ForceDisableWebIndexing();
  });
  Listen(platform->OnWebIndexingChoiceChanged, [this](bool active) { OnWebIndexingChoiceChanged(active); });
  Listen(platform->OnRewardEarned, [this](bool earned) { OnRewardEarned(earned); });
  SDKLog::Info("Web Indexing Manager created.");
}

void WebIndexingManager::Initialize(const UnifiedConsentStatus&, bool, Engine::DateTime) {
  SDKLog::Info("Initializing Web Indexing Manager.", "Initialize");
  platform->Initialize(ConsentStatus);
}

}  // namespace SDK
