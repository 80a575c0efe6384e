/*
 * The shapes of the events, as plain structs that the caller fills and an IAnalyticData later
 * writes. Head is a constant of the type: its name and version open the record, and then Write
 * adds the fields. Structs without a Head are parts of other events. Filling a field checks
 * nothing; limits are applied in Write, so a bad value shows only there, as an exception. Several
 * defaults are placeholders that Write refuses, such as the empty AdName of an impression.
 */
#pragma once

#include "sdk/analytics/tallybird/analytic_data.h"

// The events that the maker's analytics know. An `std::optional` may be absent, everything else is always sent.

namespace SDK {

using OptionalText = std::optional<std::string>;
/// An empty text is an absent one.
inline OptionalText Given(std::string_view text) { return text.empty() ? OptionalText() : OptionalText(text); }

struct AdImpressionData {
  static constexpr EventHead Head{"ad_impression", UserDataType::Lite};
  std::string AdName;
  // Written with the namespace because the member hides the type of the same name; the other enum
  // members here do likewise.
  SDK::AdType AdType = SDK::AdType::Banner;
  std::string PlacementId;
  // Must be 0 or more and finite when it is written.
  double Cpm = 0;
  std::string CpmCurrency, Network, ScreenName;
  void Write(RecordWriter& to) const;
};

struct ClickData {
  static constexpr EventHead Head{"click", UserDataType::Lite};
  std::string ScreenName, ButtonName;
  void Write(RecordWriter& to) const;
};

struct ConsentData {
  static constexpr EventHead Head{"consent", UserDataType::Lite};
  bool IsGdprCountry = false, GDPR = false, CMP = false, NotificationsEnabled = false;
  SDK::ATTStatus AttStatus = SDK::ATTStatus::NotDetermined;
  std::string Action, Type, Screen;
  void Write(RecordWriter& to) const;
};

struct DiffData {
  static constexpr EventHead Head{"diff", UserDataType::Full};
  SDK::DiffType DiffType = SDK::DiffType::Sink;
  std::string ItemId, ItemType;
  std::int64_t ItemAmount = 0;
  std::string Reason, ReasonAction;
  OptionalText ReasonId;
  // Optional, because 0 can be a real step and has to differ from none at all.
  std::optional<std::int64_t> ReasonStep;
  OptionalText ReasonEventUuid, TransactionId;
  std::int64_t LastValue = 0;
  void Write(RecordWriter& to) const;
};

/// A step in a live event.
struct EventData {
  static constexpr EventHead Head{"event", UserDataType::Full};
  std::int64_t EventId = 0;
  std::string EventType, JoinType;
  std::int64_t MissionId = 0;
  std::string MissionType;
  std::int64_t ClaimedMissions = 0, TotalMissions = 0;
  std::string MissionStatus;
  std::int64_t JoinCount = 0;
  // The second parameter lets a caller set another limit for MissionType; a plain Write(to) allows
  // 50 characters.
  void Write(RecordWriter& to, std::size_t longestMissionType = 50) const;
};

struct EventJoinData {
  static constexpr EventHead Head{"event_join", UserDataType::Lite};
  std::int64_t EventId = 0;
  std::string EventType, JoinType;
  void Write(RecordWriter& to) const;
};

struct IAPItemData {
  std::int64_t ItemAmount = 0, ItemId = 0;
  std::string ItemType;
  void Write(RecordWriter& to) const;
};

/// What an offer holds, when the player is shown it.
struct BundleJoinData {
  static constexpr EventHead Head{"bundle_join", UserDataType::Full};
  std::string BundleId, BundleType, BundleName, Screen;
  // Absent and empty are two different things: an empty vector is still a list, with nothing in
  // it.
  std::optional<std::vector<IAPItemData>> Items;
  OptionalText BundleBackendUuid;
  void Write(RecordWriter& to) const;
};

/// A purchase in the store.
struct IAPData {
  static constexpr EventHead Head{"iap", UserDataType::Full};
  std::string ProductName, ProductId, ProductType;
  double Price = 0;
  std::optional<double> LocalPrice;
  // Three characters when it is there. For an unknown currency leave it absent, as an empty text
  // throws.
  OptionalText LocalCurrency;
  std::string ReceiptInfo;
  std::optional<std::vector<IAPItemData>> Items;
  std::optional<bool> DuplicateReceipt;
  OptionalText ScreenName, Placement;
  void Write(RecordWriter& to) const;
};

struct LevelData {
  static constexpr EventHead Head{"level", UserDataType::Lite};
  // NewLevel starts at 1 because Write refuses anything lower; OldLevel may stay 0.
  std::int64_t OldLevel = 0, NewLevel = 1;
  SDK::ProgressType ProgressType = SDK::ProgressType::Start;
  // Between 1 and 50 characters when present, so "no detail" is an absent value, not an empty
  // text.
  OptionalText ProgressDetail;
  std::string LevelId, LevelSessionId;
  std::optional<float> LevelTime;
  void Write(RecordWriter& to) const;
};

/// Anything else that has a name: `LogData{"ad_error", AdErrorMessageData{…}}`.
struct LogData {
  static constexpr EventHead Head{"log", UserDataType::Lite};
  // Tells the log events apart, since they all share the one event name "log".
  std::string LogType;
  MessageData Message;
  void Write(RecordWriter& to) const;
};

/// How a service calls this player.
struct Identification {
  std::string Name, Id;
  void Write(RecordWriter& to) const;
};
struct TrackingIdentification {
  std::string Name, Id, NetworkName, CampaignName, AdSetName, AdName;
  bool IsOrganic = true;
  void Write(RecordWriter& to) const;
};
struct Identifications {
  // A list, as more than one service may know the player; its entries carry the campaign as well
  // as the id.
  std::optional<std::vector<TrackingIdentification>> AttributionId;
  OptionalText FacebookId, FirebaseInstallationUuid, GameAnalyticsId;
  std::optional<std::vector<Identification>> MediationId;
  OptionalText StoreLoginId, FirebaseMessagingUuid;
  void Write(RecordWriter& to) const;
};

struct SessionData {
  static constexpr EventHead Head{"session", UserDataType::Full};
  // Has to hold a valid address before the session is written; the empty default is refused.
  std::string ClientIp;
  SDK::Identifications Identifications;
  bool IsNotificationLogin = false;
  std::string NotificationId;
  /// Of two letters; whatever is shorter is sent as "zz".
  std::string Country;
  // At least two characters, so this too must be set before the session is written.
  std::string OSVersion;
  bool NotificationsEnabled = false, IsGDPRCountry = false, GDPR = false, CMP = false;
  SDK::ATTStatus ATTStatus = SDK::ATTStatus::NotDetermined;
  // Only Username has a lower limit among these; the others may be present and empty.
  OptionalText Username, InstallSource, DeviceModel, DeviceName, DeviceType, GraphicsDeviceName, ProcessorInfo;
  void Write(RecordWriter& to) const;
};

struct SignUpData {
  static constexpr EventHead Head{"sign_up", UserDataType::Lite};
  std::string ClientIp;
  bool IsReferred = false;
  std::string ReferenceToken;
  void Write(RecordWriter& to) const;
};

struct SocialData {
  static constexpr EventHead Head{"social", UserDataType::Full};
  std::string Type, Action, Reason;
  // Up to 200 characters, where the three texts above get 50 each.
  OptionalText Detail;
  void Write(RecordWriter& to) const;
};

struct TutorialData {
  static constexpr EventHead Head{"tutorial", UserDataType::Full};
  std::int64_t Step = 0;
  std::string StepName, TutorialName;
  void Write(RecordWriter& to) const;
};

struct UpgradeData {
  static constexpr EventHead Head{"upgrade", UserDataType::Full};
  std::string ProgressionType;
  std::int64_t ProgressionId = 0, ProgressionLevel = 0;
  // Sent by name, not by number, so the number must have an entry in the name table of WireNameOf.
  SDK::UpgradeType UpgradeType = SDK::UpgradeType::Bundle;
  void Write(RecordWriter& to) const;
};

}  // namespace SDK
