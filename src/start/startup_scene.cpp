/*
 * Runs the start of the game as one coroutine: SDK, then the game's scene, then the waits for
 * time, consent and remote values, and last the signal that loading is over. Meanwhile OnUpdate
 * moves the bar, using the step counter that the coroutine raises. The object outlives its own
 * coroutine and goes only when AppStartDelayCompleted arrives.
 */
#include "start/startup_scene.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_log.h"
#include "app/app_manager.h"
#include "app/game_reloader.h"
#include "app/localization_system.h"
#include "app/seasonal_event_manager.h"
#include "app/signals.h"
#include "engine/canvas/canvas.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "menu/cloud_save_keeper.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"
#include "ui/frame/loading_screen.h"
#include "ui/frame/ui_signals.h"

namespace Game {

using SDK::MarketingSDK;

COMPONENT(StartupScene)

void StartupScene::OnCreate() {
  // Taken first, because the bar, the minimum time and the offer of help all count from it.
  // Unscaled, so a changed time scale doesn't stretch them.
  startedAt = Engine::Time::UnscaledNow();
  LocalizationSystem::Initialize();
  SeasonalEventManager::GuessFirstSeason();
  if (screenTemplate) screen = screenTemplate.Build<UI::LoadingScreen>(&Engine::ScreenCanvas::Get().Self());
  StartTask(Start());
}

void StartupScene::OnDestroy() {
  // The screen was built under the canvas and not under this object, so it has to be told to go.
  if (screen) screen->Leave();
}

double StartupScene::Seconds() const { return Engine::Time::UnscaledNow() - startedAt; }

Engine::Task<> StartupScene::Start() {
  co_await StartSDK();
  steps = 1;
  TallybirdEventHelper::Initialize();
  co_await Engine::Until(&MarketingSDK::AreAsyncManagersCreated);
  steps = 2;
  AppLog::Info("The SDK is ready", "Startup");

  // Both listeners stand before the scene is built, so that a signal sent while building is not
  // missed. A missed first one would leave hasScreens false and start the application from here as
  // well.
  Listen<UI::AllUIInstancesCreated>([this] { hasScreens = true; });
  Listen<Common::AppStartDelayCompleted>([this] { Self().Destroy(); });
  co_await Engine::NextFrame();  // the bar moves before the longest step
  GameReloader::BuildGameScene();
  steps = 3;
  AppLog::Info("The game's scene is there", "Startup");

  co_await WaitForGates();
  steps = 4;
  MarketingSDK::RemoteConfig()->SetLoadingCompleted();
  AppLog::Info("Loading is over", "Startup");
  Engine::Dispatch<LoadingFinished>();
  // With screens it is their manager that starts the application, if this build may run at all.
  if (!hasScreens && AppManager::Instance()) AppManager::Instance()->LoadingFinished();
}

Engine::Task<> StartupScene::StartSDK() {
  // If the SDK already exists, neither its scene is built again nor the cloud save step repeated.
  const bool isFirstScene = !MarketingSDK::Instance();
  if (isFirstScene) Engine::Template::Load("scenes/sdk").Build(nullptr);
  co_await Engine::Until(&MarketingSDK::AreSyncManagersCreated);
  if (isFirstScene) CloudSaveKeeper::TakeBackUnstarted();
}

Engine::Task<> StartupScene::WaitForGates() {
  // The waits run one after another, but the time limits count from the start. With the defaults
  // remote values are awaited until second 6; if consent took 10 seconds, that last wait ends at
  // once.
  co_await Engine::Until([this] { return Seconds() >= minimumSeconds; });
  co_await Engine::Until([] { return MarketingSDK::DataCollectionManager()->IsConsentCheckFinished(); });
  co_await Engine::Until([this] {
    return MarketingSDK::RemoteConfig()->IsRemoteFetched() || Seconds() >= minimumSeconds + extendedSeconds;
  });
}

void StartupScene::OnUpdate() {
  // Without a template there is no screen, and so neither a bar nor an offer of help.
  if (!screen) return;
  // By time, as far as the steps allow.
  screen->SetProgress(
      std::min(static_cast<float>(Seconds()) / minimumSeconds, 0.25f * static_cast<float>(steps + 1)));
  // True in every frame from then on, so OfferHelp is called repeatedly.
  if (Seconds() > stuckSeconds) screen->OfferHelp();
}

}  // namespace Game
