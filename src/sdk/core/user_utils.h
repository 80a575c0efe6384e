#pragma once

#include <functional>
#include <string>

#include "engine/core/event.h"

namespace SDK {

/// Who plays, and on what.
class UserUtils {
 public:
  enum class NotificationPermission { NotDetermined, Denied, Authorized, Provisional, Ephemeral };

  /// The player's id for the maker's services, a GUID: the constant one, before that a temporary one; empty when
  /// there was none yet.
  static const std::string& UserId();
  static const std::string& ConstantUserId();
  /// The SDK object asks for the ids when it starts. The game is its own backend, so it has them at once.
  static void CreateUserId();
  static void ResetUserIdAndPassword();
  static bool IsOldUserUsingTempUserId();
  static inline Engine::Event<> OnUserIdChangedTempToConstant;

  static inline std::string AdvertisingId = "00000000-0000-0000-0000-000000000000";
  /// Hears the id, and whether tracking by it is limited.
  static void GetAdvertisingId(const std::function<void(const std::string&, bool)>& callback);
  static std::string GetVendorId() { return {}; }
  static int GetIDFAStatus() { return 0; }

  static inline NotificationPermission NotificationStatus = NotificationPermission::Denied;
  static void GetNotificationStatus(const std::function<void()>& callback = {});

  /// Language and country that the device is set to: "de", "AT".
  static std::string GetLocaleLanguage();
  static std::string GetLocaleCountry();
  static std::string Local() { return GetLocaleLanguage(); }
};

}  // namespace SDK
