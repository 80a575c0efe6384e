#pragma once

#include <cstdint>
#include <string>

#include "engine/core/event.h"

namespace SDK {

enum class AdType { Banner, Interstitial, Offerwall, Rewarded, AppOpen, Audio };

/// What is told of an advertisement. `AdName` is the place in the game that asked for it.
struct AdEvent {
  std::string AdEventName, Network;
  SDK::AdType AdType = SDK::AdType::Banner;
  std::string AdName = "default", InstanceId, InstanceName, ScreenName, PlatformId;
};
struct AdSuccessEvent : AdEvent {
  double Revenue = 0;
  std::string RevenueCurrency = "usd";
};
struct AdErrorEvent : AdEvent {
  std::int64_t AdErrorCode = 0;
};

/// What one look at an advertisement was worth, in US dollars, and whose it was.
struct AdInfo {
  /// Who chose it.
  std::string AdPlatform;
  std::string AdUnitID, AdFormat, NetworkName, NetworkPlacement, Placement, CreativeID;
  double Revenue = 0;
  std::string RevenuePrecision;
  SDK::AdType AdType = SDK::AdType::Banner;
};

/// What happens to the advertisements of one format that fills the screen. A platform tells it to its manager, and
/// the manager, with the place in the game that asked, to everybody.
struct FullScreenAdEvents {
  Engine::Event<> LoadRequested;
  Engine::Event<AdSuccessEvent> LoadedSuccess;
  Engine::Event<AdErrorEvent> LoadedFail;
  /// One is to be shown: its unit.
  Engine::Event<std::string> Show;
  /// There was none to show.
  Engine::Event<AdErrorEvent> MissedOpportunity;
  Engine::Event<AdSuccessEvent> Opened, Showed, Clicked, Earned, ClosedSuccess;
  Engine::Event<AdErrorEvent> ClosedFail;
  Engine::Event<AdSuccessEvent, AdInfo> Impression;
  /// How many this player has seen, this one counted. Told by the manager only, as for banners.
  Engine::Event<int> CountIncrease;
};

struct BannerAdEvents {
  /// Its unit.
  Engine::Event<std::string> LoadRequested;
  Engine::Event<AdSuccessEvent> LoadedSuccess;
  Engine::Event<AdErrorEvent> LoadedFail;
  /// Its unit, and the game's screen.
  Engine::Event<std::string, std::string> Showed, Clicked;
  Engine::Event<std::string, std::string, AdInfo> Impression;
  Engine::Event<int> CountIncrease;
};

}  // namespace SDK
