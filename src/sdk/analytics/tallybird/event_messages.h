/*
 * Plain carriers for the details of log events: the caller fills the fields, and Write puts them
 * into the object that the writer stands in. Unlike the event records they have no Head, because
 * they travel inside a LogData, whose LogType says what happened. The defaults make each one
 * complete from the start, so a field that nobody sets goes out with its default or as an absent
 * optional.
 */
#pragma once

#include <map>

#include "sdk/ads/audio_ad_platform.h"
#include "sdk/analytics/tallybird/event_records.h"

// What the SDK's own log events carry.

namespace SDK {

struct AdSuccessMessageData {
  std::string AdSuccessName;
  // The type is written with its namespace because the member has the same name and hides it
  // inside the struct.
  SDK::AdType AdType = SDK::AdType::Banner;
  std::string AdName;
  OptionalText ScreenName;
  double Cpm = 0;
  std::string CpmCurrency;
  OptionalText Network, InstanceId, InstanceName;
  void Write(RecordWriter& to) const;
};

struct AdErrorMessageData {
  std::string AdErrorName;
  std::int64_t AdErrorCode = 0;
  SDK::AdType AdType = SDK::AdType::Banner;
  std::string AdName;
  OptionalText Network, InstanceId, InstanceName;
  void Write(RecordWriter& to) const;
};

struct AudioAdMediationProfitData {
  OptionalText NetworkWinner, NetworkSecondary;
  SDK::AdType AdType = SDK::AdType::Audio;
  std::string AudioAdType, AudioAdFormat;
  // Three separate amounts, sent as they stand: Write neither derives Profit from the other two
  // nor compares them.
  double Profit = 0, Winner = 0, Secondary = 0;
  bool ShowFailed = false;
  void Write(RecordWriter& to) const;
};

struct AudioAdMissedOpportunityMessageData {
  OptionalText AdName;
  /// Sent with the name that the advertisement type of the same number has; the service counts by it.
  SDK::AudioAdFormat AdFormat = SDK::AudioAdFormat::Rewarded;
  // These go through AddOrNull, as AdName does, and not through the plain Add that other messages
  // use for their optional texts.
  OptionalText Network, PlacementId, ScreenName, Reason;
  void Write(RecordWriter& to) const;
};

struct ErrorMessageData {
  std::string ErrorType;
  OptionalText ErrorSubtype;
  std::int64_t ErrorCode = 0;
  // Optional, while ScreenName below is a plain text and is sent even when it is empty.
  OptionalText ErrorDetail;
  std::string ScreenName;
  void Write(RecordWriter& to) const;
};

struct FirstEcpmMessageData {
  double InterFirstEcpm = 0, RewardedFirstEcpm = 0;
  void Write(RecordWriter& to) const;
};

struct ReinstallMessageData {
  bool PlayBeforeReclaim = false;
  // Independent of the flag above: Write doesn't check that the two agree.
  OptionalText RedundantUserId;
  void Write(RecordWriter& to) const;
};

struct RemoteConditionSetMessageData {
  std::string Condition;
  void Write(RecordWriter& to) const;
};

struct RemoteFetchMessageData {
  bool IsInLoading = false;
  std::int64_t FetchTime = 0, FetchTimeSinceAppOpen = 0;
  OptionalText FirebaseSegmentInfo;
  void Write(RecordWriter& to) const;
};

struct RemoteRefetchMessageData {
  bool IsSuccess = false;
  int RefetchTime = 0;
  void Write(RecordWriter& to) const;
};

struct RemoteStartFetchMessageData {
  int StartFetchTime = 0;
  // A map, so a name occurs once and a later assignment to it replaces the earlier value.
  std::map<std::string, std::string> UserProperties;
  void Write(RecordWriter& to) const;
};

}  // namespace SDK
