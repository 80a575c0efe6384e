/*
 * Tells which store, system and machine the game runs with, and gives the installation an
 * identifier.
 */
#include "sdk/core/device_utils.h"

#include <sys/utsname.h>

#include "engine/storage/preferences.h"
#include "sdk/core/utils.h"

namespace SDK {

MarketName DeviceUtils::GetMarketName() {
  // The index is cast to `MarketName`, so the order has to match that enum: "GooglePlay" at index
  // 2 gives `MarketName::GooglePlay`. Another store needs a place in both and a higher loop bound.
  static constexpr const char* names[] = {"AppStore",         "TestFlight",     "GooglePlay",
                                          "HuaweiAppGallery", "AmazonAppStore", "SamsungGalaxyAppsStore"};
  for (int i = 0; i < 6; ++i)
    if (StoreName == names[i]) return static_cast<MarketName>(i);
  return MarketName::Unknown;
}

bool DeviceUtils::IsAppLive() {
  const MarketName market = GetMarketName();
  return market != MarketName::Unknown && market != MarketName::TestFlight;
}

std::string DeviceUtils::GetDevicePlatform() { return "linux"; }

std::string DeviceUtils::OperatingSystemVersion() {
  utsname system;
  return ::uname(&system) == 0 ? std::string(system.sysname) + " " + system.release : "Linux";
}

std::string DeviceUtils::DeviceModel() {
  utsname system;
  return ::uname(&system) == 0 ? system.machine : "unknown";
}

// Made at the first call and kept in the preferences; if they are lost, the next call makes a new
// one.
std::string DeviceUtils::DeviceUniqueIdentifier() {
  std::string id = Engine::Preferences::GetString("DeviceUniqueIdentifier");
  if (!id.empty()) return id;
  id = Utils::GenerateUUID();
  Engine::Preferences::SetString("DeviceUniqueIdentifier", id);
  return id;
}

}  // namespace SDK
