/*
 * Gives the game static calls that report to analytics, together with the enums and records those
 * calls take. Reports with many fields travel as a struct that the caller fills in, short ones as
 * plain arguments, so nobody has to pass a helper object around. Optional fields can say "not
 * known" apart from zero, while texts do so by being empty. Some SDK types are only declared
 * ahead, so a caller that passes or receives one needs its full definition too.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/analytics/diff_event_payload.h"
#include "app/diff_info.h"
#include "app/game_types.h"

namespace SDK {
// CMPConsentResult() returns this by value, which a declaration allows for an incomplete type.
// Code that calls it must have seen the full definition.
struct CMPConsentResult;
struct ErrorMessageData;
// Enough for the reference to a vector in SendBundleJoinEvent; whoever builds that vector needs
// the complete type.
struct IAPItemData;
}  // namespace SDK

namespace Game {

// The numbers are written out, here and in the enums below, so a new value put in between leaves
// the others as they are. The underscore in `auto_` is needed because `auto` is a keyword.
NAMED_ENUM(ScreenActionType, open = 0, close = 1)
NAMED_ENUM(EventJoinType, none = 0, click = 1, ad = 2, iap = 3, auto_ = 4, free = 5)
NAMED_ENUM(ConsentResult, accept = 0, reject = 1)
NAMED_ENUM(ProgressionType, build = 0)
using SDK::UpgradeType;
using LevelAnalyticsProgressType = SDK::ProgressType;
// GameEvent carries its missionType and missionStatus as texts, so a caller that holds one of
// these enums has to turn it into a text first.
NAMED_ENUM(EventMissionType, none = 0, join = 1, finish = 2, win_streak = 3, daily_challenge = 4, leaderboard = 5)
NAMED_ENUM(MissionStatus, finished = 0, claimed = 1, none = 2, start = 3, fail = 4, checkpoint = 5,
           multiplier_increase = 6, multiplier_reset = 7)

/// A character that came to its seat: why, and in which second.
struct SeatedCharacterInfo {
  std::string id, reason;
  int time = 0;
};

// An aggregate: designated initialisers must follow the order of the fields, and positional ones
// depend on it, so moving a field can break callers or change what they say. Fields that are left
// out keep the defaults given here.
struct LevelEvent {
  // Left alone these read as the step from level 0 to level 1, so a report about another level
  // sets both.
  std::int64_t oldLevel = 0, newLevel = 1;
  std::string levelType, serieId, levelId;
  // Index 0 and no index are different answers, which a plain int couldn't keep apart. The same
  // holds for the other optional fields.
  std::optional<int> serieLevelIndex;
  std::string levelSessionId;
  std::optional<float> levelTime;
  std::vector<int> waitingCharacters;
  std::vector<SeatedCharacterInfo> seatings;
  int remainingTry = 0;
  // A record that doesn't set this counts as a start; a report of any other progress must set it.
  LevelAnalyticsProgressType progressType = LevelAnalyticsProgressType::Start;
  std::optional<int> remainingTimeAmount, dailyChallengeIndex;
  std::string detail, startedFrom, stageId;
  std::optional<int> stageIndex;
  std::optional<float> stageTime;
};

/// A step in a live event.
struct GameEvent {
  // The plain numbers of this record have no "unknown": one that isn't set is simply 0.
  std::int64_t eventId = 0;
  std::string eventType;
  EventJoinType joinType = EventJoinType::none;
  std::int64_t missionId = 0;
  std::string missionType;
  int claimedMissions = 0, totalMissions = 0;
  std::string missionStatus;
  int joinCount = 0;
};

struct IAPEvent {
  std::string productName, productId, productType;
  double price = 0;
  std::string receiptInfo, localCurrency;
  // Unlike `price`, which stays 0 when nobody sets it, this can tell a missing price from a price
  // of zero.
  std::optional<double> localPrice;
  // Three answers: yes, no, and nothing said about it.
  std::optional<bool> duplicateReceipt;
  std::string screenName, placement;
};

/// How all missions of a period stand; in `payload_records.h`.
struct MissionEventEventData;

/// The one way by which the game tells analytics anything. Empty texts count as absent.
class TallybirdEventHelper {
 public:
  /// As soon as the SDK's first managers exist. From then on it hears of every changed amount and every click.
  static void Initialize();
  static void Dispose();

  static bool IsSignedUp();
  static void SetSignedUp(bool to);
  static bool IsGdprCountry();
  static bool IsDataSharable();
  static SDK::CMPConsentResult CMPConsentResult();

  // Levels
  static void SendLevelEvent(const LevelEvent& event);
  // The views don't own their texts, here and in the calls below, so the texts must live at least
  // until the call returns. levelTime has no default: a caller without a time passes std::nullopt.
  static void SendWrongSeatEvent(std::string_view levelId, std::string_view sessionId,
                                 std::optional<float> levelTime, const std::vector<int>& waitingCharacters,
                                 int remainingTry, int characterId, int seatId);
  static void SendEmptySeatHintEvent(std::string_view levelId, std::string_view sessionId,
                                     std::optional<float> levelTime, int seatId);
  static void SendCharacterHighlightEvent(std::string_view levelId, std::string_view sessionId, int highlightCount);
  static void SendZoomSlideEvent(std::string_view levelId);
  static void SendPinchTutorialStateEvent();
  static void SendTutorialEvent(std::int64_t step, std::string_view stepName);

  // Live events
  static void SendGameEventEvent(const GameEvent& event);
  // Here joinType comes before eventType, the other way round than in GameEvent.
  static void SendGameEventJoinEvent(std::int64_t eventId, EventJoinType joinType, std::string_view eventType);
  static void SendMissionEventEvent(const MissionEventEventData& event);
  static void SendCauldronTutorialEvent(int step, std::string_view stepName, std::string_view tutorialName);
  // What live events have in common goes into the GameEvent, what only this one has follows as
  // arguments. The three counts are neighbouring ints, so the compiler can't notice two that are
  // swapped.
  static void SendBrickBreakerGameEventEvent(const GameEvent& event, int canonMultiplier, int currentCanonCount,
                                             int usedCanonCount, std::string_view stageId);
  static void SendCarnivalCatchGameEventEvent(const GameEvent& event, int canonMultiplier, int currentCanonCount,
                                              int usedCanonCount, std::string_view stageId,
                                              std::string_view usedItemDetails, int botScore);
  static void SendClueHuntGameEventEvent(const GameEvent& event, std::string_view stageId, int currentTicketCount,
                                         int usedTicketCount, std::string_view clueOrder,
                                         std::string_view usedClueOrder);

  // Money, and what it buys
  static void SendDiffEvent(const DiffEventPayload& diff, std::string_view reasonEventUuid = {},
                            std::string_view transactionId = {});
  static void SendIAPEvent(const IAPEvent& event);
  static void SendBundleJoinEvent(std::string_view bundleId, std::string_view bundleType,
                                  std::string_view bundleName, std::string_view screen,
                                  const std::vector<SDK::IAPItemData>& items);
  // Both views have the same type, so only the order tells the earlier value from the present one.
  // The next two calls take the same arguments.
  static void SendOfferBannerSeqEvent(std::string_view previous, std::string_view current, int totalIapUsd);
  static void SendMoreOffersSequenceMessageData(std::string_view previous, std::string_view current,
                                                int totalIapUsd);
  static void SendMainMenuMediumOfferMessageData(std::string_view previous, std::string_view current,
                                                 int totalIapUsd);
  static void SendFirstConversionOfferEvent(std::string_view offerType, std::string_view productId,
                                            std::string_view offerStatus, int totalIap);
  static void SendPayerReactivationOfferEvent(std::string_view offerType, std::string_view productId,
                                              std::string_view offerStatus, int totalIap);
  static void SendRedeemPromoEvent(bool result);

  // Screens and settings
  static void SendClickEventWithButtonName(UI::ScreenId screen, std::string_view buttonName);
  // For a caller that has the screen's name as text; the call above wants a ScreenId.
  static void SendClickEventWithButtonNameAndScreenName(std::string_view screenName, std::string_view buttonName);
  static void SendScreenEvent(std::string_view screenId, ScreenActionType action);
  // The three calls below only fix the event name, so their callers don't repeat the text.
  // AudioManager uses those for sound and music just when the change came from a button.
  static void SendToggleEvent(std::string_view eventName, bool enabled);
  static void SendSoundToggleEvent(bool enabled) { SendToggleEvent("sound_settings", enabled); }
  static void SendMusicToggleEvent(bool enabled) { SendToggleEvent("music_settings", enabled); }
  static void BrightDataToggleEvent(bool enabled) { SendToggleEvent("bright_data_settings", enabled); }
  static void SendLocalizationEvent(std::string_view languageCode, std::string_view screenName);
  static void SendNotificationConsentEvent(ConsentResult result, UI::ScreenId screen);
  static void SendATTEvent(ConsentResult result, UI::ScreenId screen);

  // The player
  static void SendProfileUpdateEvent(bool nameChanged, int avatarId, int frameId);
  static void SendUserTagEvent(std::string_view tag);
  static void SendIgasSegmentationEvent(std::string_view previous, std::string_view current);
  static void SendWelcomeBackShownEvent(int daysAbsent, int tier);
  static void SendSocialEvent(std::string_view type, std::string_view action, std::string_view reason,
                              std::string_view detail);
  // Two numbers of the same type side by side: first which progression it is, then its level.
  static void SendUpgradeEvent(ProgressionType type, std::int64_t progressionId, std::int64_t progressionLevel,
                               UpgradeType upgradeType);

  // Anything else
  static void SendErrorEvent(std::string_view logType, const SDK::ErrorMessageData& message);
  // A name without a value. AppManager sends `save_restored_game` this way before it reloads the
  // scene.
  static void SendLogEvent(std::string_view eventName);
  static void SendEvent(std::string_view eventName, std::string_view value);
  static void SendAddressableCatalogFetchedEvent();
};

}  // namespace Game
