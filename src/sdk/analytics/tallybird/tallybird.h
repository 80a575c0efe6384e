#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/core/owner.h"
#include "sdk/analytics/tallybird/event_records.h"
#include "sdk/analytics/tallybird/event_tracker.h"
#include "sdk/analytics/tallybird/session_helper.h"
#include "sdk/analytics/tallybird/user_data.h"

namespace SDK {

struct TallybirdSave {
  static inline std::string Username;
  BOOST_DESCRIBE_CLASS(TallybirdSave, (), (Username), (), ())
};

/// The maker's own analytics. Records are in `event_records.h` and `event_messages.h`:
///
///   Tallybird::SendEvent(ClickData{.ScreenName = "shop", .ButtonName = "buy"});
///   Tallybird::SendEvent(LogData{"ad_error", AdErrorMessageData{…}});
///
/// An event is kept on the device, hidden from others, until the service has it. It costs the frame some
/// microseconds: everything slow happens beside the game.
class Tallybird : public Engine::Owner {
 public:
  /// Without an address nothing leaves the device.
  explicit Tallybird(AnalyticsService service, std::unique_ptr<DataStream> stream = nullptr);
  ~Tallybird();

  /// A record that breaks a rule of its members is dropped, and logged. False when nothing will be sent.
  static bool SendEvent(const IAnalyticData& data);
  /// "accept" or "reject", to which question, and on which screen.
  static void SendConsentEvent(std::string_view action, std::string_view type, std::string_view screen);
  /// Both are sent as they are at the time of an event.
  static void SetUserData(std::shared_ptr<UserData> full, std::shared_ptr<UserDataLite> lite);
  static void AddOrUpdateABTestData(const ABTestData& test);
  static void SetUsername(std::string_view name);
  /// What was kept until the player could be asked, when they say no.
  static void Forget();

  void PauseChanged(bool paused) { session.PauseChanged(paused); }
  Engine::Event<>& OnNewSession() { return session.OnNewSession; }

  /// Work beside the game.
  using Work = std::function<void()>;
  /// Reads along: every record that can be sent, before it goes into its envelope. What it gives back is done
  /// beside the game.
  static inline Work (*Reader)(const Engine::Json& record) = nullptr;

 private:
  Engine::Task<> Initialize();
  Work Cache(const IAnalyticData& data, Engine::Json record);
  void OnUserIdChanged();

  static inline Tallybird* instance = nullptr;
  std::shared_ptr<UserData> userData;
  std::shared_ptr<UserDataLite> userDataLite;
  GlobalData globalData;
  SessionHelper session;
  std::shared_ptr<FileSystemEventCacher> cacher;
  Transport transport;
  std::unique_ptr<AmazonEventTracker> tracker;  // once the service has answered
  Engine::Routine initializing;
};

}  // namespace SDK
