#pragma once

#include <string>

namespace SDK {

enum class MarketName {
  AppStore,
  TestFlight,
  GooglePlay,
  HuaweiAppGallery,
  AmazonAppStore,
  SamsungGalaxyAppsStore,
  Unknown
};

class DeviceUtils {
 public:
  /// The store that the game was installed from, by its name in `MarketName`; empty on a desktop.
  static inline std::string StoreName;
  /// "0.0.0.0" until a service told it.
  static inline std::string IPAddress = "0.0.0.0";

  static MarketName GetMarketName();
  /// Installed from a store where players get it.
  static bool IsAppLive();
  static std::string GetDevicePlatform();
  static std::string OperatingSystemVersion();
  static std::string DeviceModel();
  static std::string DeviceUniqueIdentifier();
};

}  // namespace SDK
