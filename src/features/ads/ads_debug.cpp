/*
 * Puts the state of banners and interstitials on the debug panel, along with an action that asks
 * for an interstitial at a chosen place. Each answer to such a request raises a counter, so a
 * scenario can tell that the caller was called back.
 */
#include "app/ads/ad_manager.h"
#include "app/ads/ad_requests.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/shell/debug_options.h"
#include "sdk/ads/ad_handlers.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/ads/house_ad_platform.h"
#include "sdk/core/marketing_sdk.h"

// What the debug panel and scenarios do with advertisements.

namespace Game {
namespace {

using Engine::DebugAction;
using Engine::DebugValue;

const DebugValue supply("Advertisements", "HouseAdSupply", SDK::HouseAdPlatform::Supply);
const DebugValue isBannerActive("Advertisements", "BannerActive", [] { return AdManager::IsBannerActive(); });
const DebugValue isInterstitialActive("Advertisements", "InterstitialActive",
                                      [] { return AdManager::IsInterstitialActive(); });
const DebugValue cooldownLeft("Advertisements", "InterstitialCooldownLeft", [] {
  // There may be no ad manager, in which case the time left reads 0.
  const auto* ads = SDK::MarketingSDK::Ads();
  return ads ? ads->InterstitialCooldownLeft() : 0.f;
});

const DebugValue seen("Advertisements", "InterstitialsSeen", [] { return SDK::AdManagerSave::InterstitialCount; });

InterstitialAdOrigin place = InterstitialAdOrigin::finish_win_to_next_level;
int answers = 0;
const DebugValue placeToAsk("Advertisements", "InterstitialPlace", place);
const DebugValue answersOfPlaces("Advertisements", "InterstitialAnswers", answers);
// Reads the place when the action runs, so the place has to be set first. The count of answers
// goes on from one request to the next.
const DebugAction ask("Advertisements", "AskForInterstitial", [] {
  Engine::Dispatch<Common::RequestPotentialInterstitialAd>(
      InterstitialAdRequest{place, UI::ScreenId::HomePanel, [] { ++answers; }});
});

}  // namespace
}  // namespace Game
