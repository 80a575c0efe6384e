/*
 * Takes what the game has to tell, shapes it into records and sends them through Tallybird. Whole
 * events go straight to Tallybird::SendEvent, while smaller news goes through SendLog as a log
 * event with a name and a message. A few are then copied to the other analytics services; Copy and
 * CopyLevelEvent do nothing if the marketing SDK has no analytics. Item changes and clicks
 * signalled by the game are picked up from Initialize until Dispose, while the send methods can
 * also be called directly.
 */
#include "app/analytics/tallybird_event_helper.h"

#include "app/analytics/payload_records.h"
#include "app/analytics/player_data.h"
#include "app/app_log.h"
#include "app/diff_reason.h"
#include "app/extensions.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/core/owner.h"
#include "engine/storage/preferences.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/analytics/tallybird/event_messages.h"
#include "sdk/analytics/tallybird/tallybird.h"
#include "sdk/core/consent.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/utils.h"

namespace Game {
namespace {

using Engine::NameOf;
using SDK::Tallybird;

// Names the saved flag; under another name, players who have signed up would look as if they had
// not.
constexpr std::string_view SignUpPrefKey = "Tallybird_IsSignedUpKey";

std::string Snake(std::string_view text) { return SDK::Utils::ToSnakeCase(text); }

// The message may be left out: an event whose name says it all is sent with an empty one.
void SendLog(std::string_view name, SDK::MessageData message = {}) {
  Tallybird::SendEvent(SDK::LogData{std::string(name), std::move(message)});
}

SDK::EventData ToRecord(const GameEvent& event) {
  // Join type and mission type are turned into snake case, the rest goes as it is. Named fields
  // must keep the order in which SDK::EventData declares them, or this does not compile.
  return {.EventId = event.eventId,
          .EventType = event.eventType,
          .JoinType = ToSnakeCaseString(event.joinType),
          .MissionId = event.missionId,
          .MissionType = Snake(event.missionType),
          .ClaimedMissions = event.claimedMissions,
          .TotalMissions = event.totalMissions,
          .MissionStatus = event.missionStatus,
          .JoinCount = event.joinCount};
}

/// A few events go to the other analytics services as well, under names of their own.
void Copy(std::string_view name, const SDK::AnalyticsParameters& parameters = {}) {
  auto* analytics = SDK::MarketingSDK::Analytics();
  if (!analytics) return;
  if (parameters.empty())
    analytics->LogGenericEvent(name);
  else
    analytics->LogGenericEventWithParams(name, parameters);
}

/// A level's way in the few steps that every service knows. They count the way through the town: a league's levels
/// would be taken for it.
void CopyLevelEvent(const LevelEvent& event) {
  using Type = LevelAnalyticsProgressType;
  auto* analytics = SDK::MarketingSDK::Analytics();
  // League levels are left out of the copy only; SendLevelEvent has given Tallybird its record
  // before it calls this.
  if (!analytics || event.levelType == ToSnakeCaseString(GameBaseType::SeatLeague)) return;
  // Giving up was told when the last heart went.
  if (event.progressType == Type::Finish && event.detail == "fail") return;
  // Whatever is not named below counts as a fail. The detail "success" gives Success, and "start"
  // gives Retry if the progress type is Retry, otherwise Start.
  auto status = SDK::LevelStatus::Fail;
  if (event.detail == "success" || event.detail == "stage_finish") status = SDK::LevelStatus::Success;
  if (event.detail == "start")
    status = event.progressType == Type::Retry ? SDK::LevelStatus::Retry : SDK::LevelStatus::Start;
  // The stage's id takes the place of the level's if there is one, and an unknown time is sent as
  // 0.
  analytics->LogLevelEvent(static_cast<int>(event.newLevel), event.stageId.empty() ? event.levelId : event.stageId,
                           event.levelSessionId, status, event.levelTime.value_or(0));
}

// Empty means that nothing is listened to. Initialize fills it and Dispose empties it, after which
// Initialize may fill it again.
std::optional<Engine::Owner> listener;

}  // namespace

void TallybirdEventHelper::Initialize() {
  Tallybird::SetUserData(std::make_shared<OrvelleTemplateUserData>(),
                         std::make_shared<OrvelleTemplateLiteUserData>());
  // A second call renews the user data above but leaves the running listener alone.
  if (listener) return;
  listener.emplace();
  // Every item change signalled by the game becomes a diff event, with neither an event uuid nor a
  // transaction id. Whoever has these must pass them to SendDiffEvent directly.
  listener->Listen<ItemDiff>([](const DiffEventPayload& diff) { SendDiffEvent(diff); });
  listener->Listen<ClickAnalyticsSignal>(
      [](UI::ScreenId screen, const std::string& button) { SendClickEventWithButtonName(screen, button); });
}

void TallybirdEventHelper::Dispose() { listener.reset(); }

// SetSignedUp stores the bool as 1 or 0, and just 1 counts as yes here.
bool TallybirdEventHelper::IsSignedUp() { return Engine::Preferences::GetInt(SignUpPrefKey) == 1; }
void TallybirdEventHelper::SetSignedUp(bool to) { Engine::Preferences::SetInt(SignUpPrefKey, to); }

bool TallybirdEventHelper::IsGdprCountry() {
  // Without a data collection manager the answer is false, so a no can also mean that there is
  // nobody to ask. IsDataSharable does the same, which keeps data unshared in that case.
  const auto* consent = SDK::MarketingSDK::DataCollectionManager();
  return consent && consent->GDPRApplies();
}
bool TallybirdEventHelper::IsDataSharable() {
  const auto* consent = SDK::MarketingSDK::DataCollectionManager();
  return consent && consent->IsDataSharable();
}
SDK::CMPConsentResult TallybirdEventHelper::CMPConsentResult() {
  const auto* consent = SDK::MarketingSDK::DataCollectionManager();
  // Without a manager callers get a default result and have no null to check for.
  return consent ? consent->CMPConsentResult() : SDK::CMPConsentResult();
}

// Levels

void TallybirdEventHelper::SendLevelEvent(const LevelEvent& event) {
  // The record refers to the event instead of copying it, so it is built and sent in one statement
  // while the caller's event is alive. Tallybird is given each level event, and the copy below
  // leaves some out.
  Tallybird::SendEvent(CustomLevelAnalyticsData{event});
  CopyLevelEvent(event);
}

void TallybirdEventHelper::SendWrongSeatEvent(std::string_view levelId, std::string_view sessionId,
                                              std::optional<float> levelTime,
                                              const std::vector<int>& waitingCharacters, int remainingTry,
                                              int characterId, int seatId) {
  // The braces fill the fields by position. Both ids are texts and the last three values are ints,
  // so the compiler would not notice a swap.
  SendLog("wrong_seat", WrongSeatMessageData{std::string(levelId), std::string(sessionId), levelTime,
                                             waitingCharacters, remainingTry, characterId, seatId});
  // The other services get names of their own and no list of waiting characters. Their time is cut
  // to a whole number: 12.7 becomes 12, and a missing time becomes 0.
  Copy("WrongSeat", {{"LevelID", std::string(levelId)},
                     {"LevelSessionID", std::string(sessionId)},
                     {"LevelTime", static_cast<std::int64_t>(levelTime.value_or(0))},
                     {"RemainingTry", remainingTry},
                     {"CharacterID", characterId},
                     {"SeatID", seatId}});
}

void TallybirdEventHelper::SendEmptySeatHintEvent(std::string_view levelId, std::string_view sessionId,
                                                  std::optional<float> levelTime, int seatId) {
  SendLog("empty_seat_hint",
          EmptySeatHintMessageData{std::string(levelId), std::string(sessionId), levelTime, seatId});
  // Here the names are the same as in the record, unlike in "WrongSeat", and the seat goes as
  // text: 7 is sent as "7".
  Copy("EmptySeatHint", {{"level_id", std::string(levelId)},
                         {"level_session_id", std::string(sessionId)},
                         {"level_time", static_cast<std::int64_t>(levelTime.value_or(0))},
                         {"seat_id", std::to_string(seatId)}});
}

void TallybirdEventHelper::SendCharacterHighlightEvent(std::string_view levelId, std::string_view sessionId,
                                                       int highlightCount) {
  SendLog("character_highlight",
          CharacterHighlightMessageData{std::string(levelId), std::string(sessionId), highlightCount});
}

void TallybirdEventHelper::SendZoomSlideEvent(std::string_view levelId) {
  SendLog("zoom_slider", ZoomSliderMessageData{std::string(levelId)});
}

// Sent with the message's defaults, which say that the tutorial is completed.
void TallybirdEventHelper::SendPinchTutorialStateEvent() { SendLog("pinch_tutorial", PinchTutorialMessageData()); }

void TallybirdEventHelper::SendTutorialEvent(std::int64_t step, std::string_view stepName) {
  // One name for both calls, so that the tutorial is called the same in all services.
  constexpr const char* Name = "story_based";
  Tallybird::SendEvent(SDK::TutorialData{step, std::string(stepName), Name});
  Copy("TutorialStoryBased", {{"step", step}, {"step_name", std::string(stepName)}, {"tutorial_name", Name}});
}

// Live events

void TallybirdEventHelper::SendGameEventEvent(const GameEvent& event) { Tallybird::SendEvent(ToRecord(event)); }

void TallybirdEventHelper::SendMissionEventEvent(const MissionEventEventData& event) {
  Tallybird::SendEvent(event);
}

void TallybirdEventHelper::SendGameEventJoinEvent(std::int64_t eventId, EventJoinType joinType,
                                                  std::string_view eventType) {
  // The fields stand in another order than the parameters: the event type comes before the join
  // type.
  Tallybird::SendEvent(SDK::EventJoinData{eventId, std::string(eventType), ToSnakeCaseString(joinType)});
}

void TallybirdEventHelper::SendCauldronTutorialEvent(int step, std::string_view stepName,
                                                     std::string_view tutorialName) {
  // The caller names the tutorial here, and the other services get no copy as they do for the
  // story.
  Tallybird::SendEvent(SDK::TutorialData{step, std::string(stepName), std::string(tutorialName)});
}

void TallybirdEventHelper::SendBrickBreakerGameEventEvent(const GameEvent& event, int canonMultiplier,
                                                          int currentCanonCount, int usedCanonCount,
                                                          std::string_view stageId) {
  // The shared part of the event comes first in the braces, as it fills the base; this game's own
  // fields follow in the order of the struct.
  Tallybird::SendEvent(CustomBrickBreakerEventData{ToRecord(event), canonMultiplier, currentCanonCount,
                                                   usedCanonCount, std::string(stageId)});
}

void TallybirdEventHelper::SendCarnivalCatchGameEventEvent(const GameEvent& event, int canonMultiplier,
                                                           int currentCanonCount, int usedCanonCount,
                                                           std::string_view stageId,
                                                           std::string_view usedItemDetails, int botScore) {
  Tallybird::SendEvent(CustomCarnivalCatchEventData{ToRecord(event), canonMultiplier, currentCanonCount,
                                                    usedCanonCount, std::string(stageId),
                                                    std::string(usedItemDetails), botScore});
}

void TallybirdEventHelper::SendClueHuntGameEventEvent(const GameEvent& event, std::string_view stageId,
                                                      int currentTicketCount, int usedTicketCount,
                                                      std::string_view clueOrder, std::string_view usedClueOrder) {
  // The stage id comes first among the parameters after the event but last in the record. It has
  // the same type as the two orders, so the compiler would not notice if they changed places.
  Tallybird::SendEvent(CustomClueHuntEventData{ToRecord(event), currentTicketCount, usedTicketCount,
                                               std::string(clueOrder), std::string(usedClueOrder),
                                               std::string(stageId)});
}

// Money, and what it buys

void TallybirdEventHelper::SendDiffEvent(const DiffEventPayload& diff, std::string_view reasonEventUuid,
                                         std::string_view transactionId) {
  // Items and reasons are sent by the names that NameOf gives, and these also land in the event
  // log. EventLog::Sum("diff/item_id=gold", "item_amount") finds its lines by such a name, so
  // renaming an item parts its new lines from the old ones.
  Tallybird::SendEvent(SDK::DiffData{.DiffType = diff.DiffType,
                                     .ItemId = std::string(NameOf(diff.DiffItemId)),
                                     .ItemType = std::string(NameOf(diff.DiffItemType)),
                                     .ItemAmount = diff.ItemAmount,
                                     .Reason = std::string(NameOf(diff.DiffInfo.diffReason)),
                                     .ReasonAction = std::string(NameOf(diff.DiffInfo.diffReasonAction)),
                                     .ReasonId = Given(diff.DiffInfo.reasonId),
                                     .ReasonStep = diff.DiffInfo.reasonStep,
                                     .ReasonEventUuid = Given(reasonEventUuid),
                                     .TransactionId = Given(transactionId),
                                     .LastValue = diff.LastValue});
}

void TallybirdEventHelper::SendIAPEvent(const IAPEvent& event) {
  // The receipt goes into the record for Tallybird, while the event log leaves receipt_info out of
  // its line.
  Tallybird::SendEvent(SDK::IAPData{.ProductName = event.productName,
                                    .ProductId = event.productId,
                                    .ProductType = event.productType,
                                    .Price = event.price,
                                    .LocalPrice = event.localPrice,
                                    .LocalCurrency = Given(event.localCurrency),
                                    .ReceiptInfo = event.receiptInfo,
                                    .DuplicateReceipt = event.duplicateReceipt,
                                    .ScreenName = Given(event.screenName),
                                    .Placement = Given(event.placement)});
}

void TallybirdEventHelper::SendBundleJoinEvent(std::string_view bundleId, std::string_view bundleType,
                                               std::string_view bundleName, std::string_view screen,
                                               const std::vector<SDK::IAPItemData>& items) {
  // Only the type is turned into snake case; id, name and screen go as the caller wrote them.
  Tallybird::SendEvent(SDK::BundleJoinData{std::string(bundleId), Snake(bundleType), std::string(bundleName),
                                           std::string(screen), items});
}

void TallybirdEventHelper::SendOfferBannerSeqEvent(std::string_view previous, std::string_view current,
                                                   int totalIapUsd) {
  SendLog("fail_banner_offers_seq", OfferBannerSequenceMessageData{Given(previous), Given(current), totalIapUsd});
}
void TallybirdEventHelper::SendMoreOffersSequenceMessageData(std::string_view previous, std::string_view current,
                                                             int totalIapUsd) {
  // MoreOffersSequenceMessageData is another name for the banner's struct, so a change to its
  // members changes both events.
  SendLog("store_more_offers_seq", MoreOffersSequenceMessageData{Given(previous), Given(current), totalIapUsd});
}
void TallybirdEventHelper::SendMainMenuMediumOfferMessageData(std::string_view previous, std::string_view current,
                                                              int totalIapUsd) {
  SendLog("main_menu_medium_offer", MainMenuMediumOfferMessageData{Given(previous), Given(current), totalIapUsd});
}
void TallybirdEventHelper::SendFirstConversionOfferEvent(std::string_view offerType, std::string_view productId,
                                                         std::string_view offerStatus, int totalIap) {
  // Shares its message with the payer reactivation offer below; the event name alone tells the two
  // apart.
  SendLog("first_conversion_banner_offer",
          FavorOfferConversionMessageData{Given(offerType), Given(productId), Given(offerStatus), totalIap});
}
void TallybirdEventHelper::SendPayerReactivationOfferEvent(std::string_view offerType, std::string_view productId,
                                                           std::string_view offerStatus, int totalIap) {
  SendLog("payer_reactivation_banner_offer",
          FavorOfferConversionMessageData{Given(offerType), Given(productId), Given(offerStatus), totalIap});
}

void TallybirdEventHelper::SendRedeemPromoEvent(bool result) {
  SendLog("redeem_promo", RedeemPromoMessageData{result});
  Copy("RedeemPromo", {{"result", result}});
}

// Screens and settings

void TallybirdEventHelper::SendClickEventWithButtonName(UI::ScreenId screen, std::string_view buttonName) {
  // Clicks signalled by the game come in here. The screen is turned into its name, and the next
  // method does the sending.
  SendClickEventWithButtonNameAndScreenName(NameOf(screen), buttonName);
}

void TallybirdEventHelper::SendClickEventWithButtonNameAndScreenName(std::string_view screenName,
                                                                     std::string_view buttonName) {
  // Both names are turned into snake case, so a search in the event log must use that form, as in
  // Count("click/button_name=play").
  Tallybird::SendEvent(SDK::ClickData{Snake(screenName), Snake(buttonName)});
}

void TallybirdEventHelper::SendScreenEvent(std::string_view screenId, ScreenActionType action) {
  // The action is put into snake case but the screen id is taken as given, unlike the screen of a
  // click.
  SendLog("screen", ScreenMessageData{std::string(screenId), ToSnakeCaseString(action)});
}

void TallybirdEventHelper::SendToggleEvent(std::string_view eventName, bool enabled) {
  // The caller's name is used as it stands, without the snake case that SendLogEvent applies.
  SendLog(eventName, ToggleMessageData{enabled});
}

void TallybirdEventHelper::SendLocalizationEvent(std::string_view languageCode, std::string_view screenName) {
  SendLog("game_language", LocalizationMessageData{Given(languageCode), Given(screenName)});
}

void TallybirdEventHelper::SendNotificationConsentEvent(ConsentResult result, UI::ScreenId screen) {
  // This and the next method share one call of Tallybird; the second argument says which consent
  // was asked for.
  Tallybird::SendConsentEvent(NameOf(result), "notification", NameOf(screen));
}
void TallybirdEventHelper::SendATTEvent(ConsentResult result, UI::ScreenId screen) {
  Tallybird::SendConsentEvent(NameOf(result), "att_status", NameOf(screen));
}

// The player

void TallybirdEventHelper::SendProfileUpdateEvent(bool nameChanged, int avatarId, int frameId) {
  // The ids are sent as they stand, with no word on whether they changed; only the name has a flag
  // for that.
  SendLog("profile_updated", ProfileUpdatedMessageData{nameChanged, avatarId, frameId});
}

void TallybirdEventHelper::SendUserTagEvent(std::string_view tag) {
  SendLog("user_tag", UserTagMessageData{std::string(tag)});
}

void TallybirdEventHelper::SendIgasSegmentationEvent(std::string_view previous, std::string_view current) {
  SendLog("igas_change", SegmentationIgasMessageData{Given(previous), Given(current)});
}

void TallybirdEventHelper::SendWelcomeBackShownEvent(int daysAbsent, int tier) {
  SendLog("welcome_back_shown", WelcomeBackMessageData{daysAbsent, tier});
  // This copy keeps the name that Tallybird gets, and the values are widened to 64 bits for the
  // parameter list.
  Copy("welcome_back_shown", {{"days_absent", std::int64_t{daysAbsent}}, {"tier", std::int64_t{tier}}});
}

void TallybirdEventHelper::SendSocialEvent(std::string_view type, std::string_view action, std::string_view reason,
                                           std::string_view detail) {
  Tallybird::SendEvent(SDK::SocialData{std::string(type), std::string(action), std::string(reason), Given(detail)});
}

void TallybirdEventHelper::SendUpgradeEvent(ProgressionType type, std::int64_t progressionId,
                                            std::int64_t progressionLevel, UpgradeType upgradeType) {
  // The progression type is sent by its name, while the upgrade type is handed on as it is.
  Tallybird::SendEvent(SDK::UpgradeData{std::string(NameOf(type)), progressionId, progressionLevel, upgradeType});
}

// Anything else

void TallybirdEventHelper::SendErrorEvent(std::string_view logType, const SDK::ErrorMessageData& message) {
  SendLog(logType, message);
}

void TallybirdEventHelper::SendLogEvent(std::string_view eventName) {
  // Tallybird gets the name in snake case, the other services get it as the caller wrote it.
  SendLog(Snake(eventName));
  Copy(eventName);
}

void TallybirdEventHelper::SendEvent(std::string_view eventName, std::string_view value) {
  // An empty value stops both sends, so neither side gets the event and just an error is logged.
  if (value.empty()) return AppLog::Error("Error sending log event : value cannot be null or empty", "SendEvent");
  SendLog(Snake(eventName), ValueMessageData{std::string(value)});
  Copy(eventName, {{"value", std::string(value)}});
}

void TallybirdEventHelper::SendAddressableCatalogFetchedEvent() {
  SendLog("addressable_catalog_fetched");
  Copy("AddressableCatalogFetched");
}

}  // namespace Game
