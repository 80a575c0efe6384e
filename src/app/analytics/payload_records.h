/*
 * Plain structs carry the values of an event or a log message from the helper's send methods to
 * the RecordWriter. The helper fills many of them by position in braces, so the order of the
 * fields matters: swapping two of the same type would still compile and send each under the
 * other's name. A struct's Write sets the names in the record, and these may differ from the field
 * names. What stands under Messages travels inside a log event, while the structs above are events
 * or parts of them.
 */
#pragma once

#include "app/analytics/tallybird_event_helper.h"
#include "sdk/analytics/tallybird/event_records.h"

// What only this game tells: whole events, which have a `Head`, and the messages of log events.

namespace Game {

using SDK::AtLeast;
using SDK::EventHead;
using SDK::Given;
using SDK::Length;
using SDK::OptionalText;
using SDK::RecordWriter;
using SDK::UserDataType;

// Events

struct CustomLevelAnalyticsData {
  static constexpr EventHead Head{"level", UserDataType::Lite};
  // A reference, not a copy: the event must live until the record is written.
  const LevelEvent& event;
  void Write(RecordWriter& to) const;
};

// The base comes first in the braces, as in {ToRecord(event), multiplier, ...}, and the fields
// here follow in their order. Write calls the base's by its full name.
struct CustomBrickBreakerEventData : SDK::EventData {
  std::int64_t CanonMultiplier = 0, CurrentCanonCount = 0, UsedCanonCount = 0;
  std::string StageId;
  void Write(RecordWriter& to) const;
};

struct CustomCarnivalCatchEventData : SDK::EventData {
  std::int64_t CanonMultiplier = 0, CurrentCanonCount = 0, UsedCanonCount = 0;
  std::string StageId, UsedItemDetail;
  std::int64_t BotScore = 0;
  void Write(RecordWriter& to) const;
};

struct CustomClueHuntEventData : SDK::EventData {
  std::int64_t CurrentTicketCount = 0, UsedTicketCount = 0;
  // All three are texts, and StageId stands last here although the helper's method takes it before
  // the two orders.
  std::string ClueOrder, UsedClueOrder, StageId;
  void Write(RecordWriter& to) const;
};

struct MissionInfo {
  std::string Type, Id;
  int Target = 0, Current = 0;
  bool IsCollected = false;
  void Write(RecordWriter& to) const;
};
/// Its missions are sent beside its number: "mission_1", "mission_2" …
struct Stage {
  // Sent as stage_id, apart from the stage's place in StageData, which counts from 1.
  int StageId = 0;
  std::vector<MissionInfo> Missions;
  void Write(RecordWriter& to) const;
};
/// "stage_1", "stage_2" …
struct StageData {
  // Their order makes their names, so moving a stage changes the "stage_" number it is sent under.
  std::vector<Stage> Stages;
  void Write(RecordWriter& to) const;
};

/// How all missions of a period stand.
struct MissionEventEventData {
  static constexpr EventHead Head{"daily_challenge", UserDataType::Full, 4};
  std::string MissionStartTimestamp;
  int MissionModel = 0;
  std::string ChallengeSetId;
  int CurrentChallenge = 0, CompletedChallenge = 0, TotalChallenge = 0;
  StageData MissionSpecs;
  void Write(RecordWriter& to) const;
};

// Messages

struct WrongSeatMessageData {
  std::string LevelId, LevelSessionId;
  // Empty while no time is known, and passed to the writer that way; the helper's copy for the
  // other services sends 0 instead.
  std::optional<float> LevelTime;
  std::vector<int> WaitingCharacters;
  int RemainingTry = 0, CharacterId = 0, SeatId = 0;
  void Write(RecordWriter& to) const {
    to.Add("level_id", LevelId).Add("level_session_id", LevelSessionId).Add("level_time", LevelTime);
    to.Add("waiting_characters", WaitingCharacters).Add("remaining_try", RemainingTry);
    to.Add("character_id", CharacterId).Add("seat_id", SeatId);
  }
};

struct EmptySeatHintMessageData {
  std::string LevelId, LevelSessionId;
  std::optional<float> LevelTime;
  int SeatId = 0;
  void Write(RecordWriter& to) const {
    to.Add("level_id", LevelId).Add("level_session_id", LevelSessionId).Add("level_time", LevelTime);
    to.Add("seat_id", SeatId);
  }
};

struct LocalizationMessageData {
  // A member that is null in the record is left out of the line in the event log.
  OptionalText GameLanguage, ScreenName;
  void Write(RecordWriter& to) const {
    to.AddOrNull("game_language", GameLanguage).AddOrNull("screen_name", ScreenName);
  }
};

struct SegmentationIgasMessageData {
  OptionalText PreviousIgas, CurrentIgas;
  void Write(RecordWriter& to) const {
    to.AddOrNull("previous_igas", PreviousIgas).AddOrNull("current_igas", CurrentIgas);
  }
};

struct OfferBannerSequenceMessageData {
  OptionalText PreviousSeq, CurrentSeq;
  // An int, so there is no room for cents.
  int TotalIapInUsd = 0;
  void Write(RecordWriter& to) const {
    to.AddOrNull("previous_seq", PreviousSeq).AddOrNull("current_seq", CurrentSeq);
    to.Add("total_iap_usd", TotalIapInUsd);
  }
};
using MoreOffersSequenceMessageData = OfferBannerSequenceMessageData;

struct MainMenuMediumOfferMessageData {
  OptionalText PreviousOffer, CurrentOffer;
  int TotalIapInUsd = 0;
  void Write(RecordWriter& to) const {
    to.AddOrNull("previous_offer", PreviousOffer).AddOrNull("current_offer", CurrentOffer);
    to.Add("total_iap_usd", TotalIapInUsd);
  }
};

struct FavorOfferConversionMessageData {
  OptionalText OfferType, ProductID, OfferStatus;
  // Goes out as total_iap_usd like the totals in the offer messages above, despite the shorter
  // name.
  int TotalIAP = 0;
  void Write(RecordWriter& to) const {
    to.AddOrNull("offer_type", OfferType).AddOrNull("product_id", ProductID);
    to.AddOrNull("offer_status", OfferStatus).Add("total_iap_usd", TotalIAP);
  }
};

struct PinchTutorialMessageData {
  // True unless set otherwise, and the helper sends it just so: the event itself says that the
  // tutorial is completed.
  bool IsTutorialCompleted = true;
  void Write(RecordWriter& to) const { to.Add("tutorial_completed", IsTutorialCompleted); }
};

struct ProfileUpdatedMessageData {
  bool ProfileNameChanged = false;
  int AvatarId = 0, FrameId = 0;
  void Write(RecordWriter& to) const {
    to.Add("profile_name_changed", ProfileNameChanged).Add("avatar_id", AvatarId).Add("frame_id", FrameId);
  }
};

struct RedeemPromoMessageData {
  bool Result = false;
  void Write(RecordWriter& to) const { to.Add("result", Result); }
};

struct ScreenMessageData {
  std::string ScreenId, ActionType;
  void Write(RecordWriter& to) const { to.Add("screen_id", ScreenId).Add("action_type", ActionType); }
};

struct ToggleMessageData {
  bool Enabled = false;
  void Write(RecordWriter& to) const { to.Add("enabled", Enabled); }
};

struct CharacterHighlightMessageData {
  std::string LevelId, LevelSessionId;
  int HighlightCount = 0;
  void Write(RecordWriter& to) const {
    to.Add("level_id", LevelId).Add("level_session_id", LevelSessionId).Add("highlight_count", HighlightCount);
  }
};

struct ZoomSliderMessageData {
  std::string LevelId;
  /// The service knows the level's id by the name of the session's.
  void Write(RecordWriter& to) const { to.Add("level_session_id", LevelId); }
};

struct UserTagMessageData {
  std::string Tag;
  void Write(RecordWriter& to) const { to.Add("tag", Tag); }
};

struct ValueMessageData {
  // The helper's SendEvent turns empty texts away before they get here.
  std::string Value;
  void Write(RecordWriter& to) const { to.Add("value", Value); }
};

struct WelcomeBackMessageData {
  int DaysAbsent = 0, Tier = 0;
  void Write(RecordWriter& to) const { to.Add("days_absent", DaysAbsent).Add("tier", Tier); }
};

}  // namespace Game
