#pragma once

#include "sdk/analytics/tallybird/analytic_data.h"

namespace SDK {

/// A named counter.
struct UserProperties {
  std::string PropertyName;
  std::int64_t PropertyAmount = 0;
  void Write(RecordWriter& to) const;
};

/// A named balance.
struct Currency {
  std::string CurrencyName;
  std::int64_t CurrencyAmount = 0;
  void Write(RecordWriter& to) const;
};

/// What is known of the player. It is asked for each event, so it always tells how things stand.
class UserData {
 public:
  static constexpr int UserDataVersion = 1;
  virtual ~UserData() = default;
  /// Which set of members this is.
  virtual std::string_view UserDataAppName() const = 0;
  virtual void Write(RecordWriter& to) const = 0;
  Engine::Json ToJObject() const;
};
/// The main things only.
class UserDataLite : public UserData {};

/// Of one who is in a test.
struct ABTestData {
  bool IsForNewUser = false;
  std::int64_t TestId = 0;
  std::string TestName, TestVariant;
  void Write(RecordWriter& to) const;
};

/// What stands on every event: whose it is, of which installation and which session.
struct GlobalData {
  std::string UserId;
  int SessionId = 0;
  std::string AppName, AppId;
  SDK::MarketName MarketName = SDK::MarketName::Unknown;
  /// Seconds since 1970 when it happened.
  std::int64_t EventTs = 0;
  bool IsAdmin = false;
  std::string OSName;
  /// Of two letters; whatever is shorter is sent as "zz".
  std::string DeviceLanguage;
  std::string IdfaGpsAdid, IDFV;
  int AppVersion = 0;
  SDK::GameType GameType = SDK::GameType::Casual;
  std::string ServerRegion;
  /// Seconds.
  std::int64_t SessionTime = 0;
  /// Sent as "ab_test_1", "ab_test_2" …
  std::vector<ABTestData> AbTestObj;
  void Write(RecordWriter& to) const;
};

class EventBuilder {
 public:
  /// The envelope of one event: whose it is outside, what happened and how the player stood inside "event_data".
  /// The first two are written records; `user` may be null. Throws when the last can't be sent.
  static Engine::Json ToJObject(Engine::Json event, Engine::Json user, const GlobalData& global);
};

}  // namespace SDK
