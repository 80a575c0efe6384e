/*
 * Holds the loading screen for a minimum time, then for consent and remote values, and at last
 * dispatches LoadingFinished.
 */
#include "menu/loading_window.h"

#include "app/signals.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"

namespace UI {

COMPONENT(LoadingWindow)

using SDK::MarketingSDK;

void LoadingWindow::On_UIOpen() { waiting = StartRoutine(WaitForStart()); }

Engine::Task<> LoadingWindow::WaitForStart() {
  // Fixed before the first wait. With 3 and 3 seconds, remote values are awaited until second 6.
  // The consent wait has no limit, and if it outlasts that moment the last wait ends at once.
  const double longest = Engine::Time::Now() + loadingDuration + extendedDuration;
  co_await Engine::Seconds(loadingDuration);
  co_await Engine::Until([] { return MarketingSDK::DataCollectionManager()->IsConsentCheckFinished(); });
  co_await Engine::Until(
      [longest] { return MarketingSDK::RemoteConfig()->IsRemoteFetched() || Engine::Time::Now() >= longest; });
  Engine::Dispatch<LoadingFinished>();
}

}  // namespace UI
