#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/core/owner.h"
#include "sdk/analytics/tallybird/event_records.h"
#include "sdk/analytics/tallybird/user_data.h"

namespace SDK {

/// The maker's own analytics. Records are in `event_records.h` and `event_messages.h`:
///
///   Tallybird::SendEvent(ClickData{.ScreenName = "shop", .ButtonName = "buy"});
///   Tallybird::SendEvent(LogData{"ad_error", AdErrorMessageData{…}});
///
/// An event is kept on the device, hidden from others, until the service has it. It costs the frame some
/// microseconds: everything slow happens beside the game.
class Tallybird : public Engine::Owner {
 public:
  Tallybird();
  ~Tallybird();

  /// A record that breaks a rule of its members is dropped, and logged.
  static void SendEvent(const IAnalyticData& data);
  /// "accept" or "reject", to which question, and on which screen.
  static void SendConsentEvent(std::string_view action, std::string_view type, std::string_view screen);
  /// Both are sent as they are at the time of an event.
  static void SetUserData(std::shared_ptr<UserData> full, std::shared_ptr<UserDataLite> lite);
  static void AddOrUpdateABTestData(const ABTestData& test);
  static void SetUsername(std::string_view name);

  /// Reads along: every record that can be sent, before it goes into its envelope.
  static inline void (*Reader)(const Engine::Json& record) = nullptr;

 private:
  static inline Tallybird* instance = nullptr;
  std::shared_ptr<UserData> userData;
  std::shared_ptr<UserDataLite> userDataLite;
  GlobalData globalData;
};

}  // namespace SDK
