#include "app/analytics/tallybird_event_helper.h"

#include "app/app_log.h"
#include "app/extensions.h"
#include "app/signals.h"
#include "app/analytics/event_log.h"
#include "engine/core/log.h"
#include "engine/core/owner.h"
#include "engine/storage/preferences.h"
#include "sdk/core/consent.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"

namespace Game {
namespace {

constexpr std::string_view SignUpPrefKey = "Tallybird_IsSignedUpKey";

std::string Snake(std::string_view text) { return SDK::Utils::ToSnakeCase(text); }

std::string Join(const std::vector<int>& numbers) {
  std::string text;
  for (const int number : numbers) text += (text.empty() ? "" : ",") + std::to_string(number);
  return text;
}

/// The fields of one event. What is absent is left out.
class Fields {
 public:
  Fields& Add(std::string_view key, std::string_view text) {
    if (!text.empty()) all.emplace_back(key, std::string(text));
    return *this;
  }
  Fields& Add(std::string_view key, const char* text) { return Add(key, std::string_view(text)); }
  Fields& Add(std::string_view key, const std::string& text) { return Add(key, std::string_view(text)); }
  Fields& Add(std::string_view key, bool value) { return Put(key, value); }
  Fields& Add(std::string_view key, int value) { return Put(key, std::int64_t{value}); }
  Fields& Add(std::string_view key, std::int64_t value) { return Put(key, value); }
  Fields& Add(std::string_view key, float value) { return Put(key, double{value}); }
  Fields& Add(std::string_view key, double value) { return Put(key, value); }
  template <class T>
  Fields& Add(std::string_view key, const std::optional<T>& value) {
    return value ? Add(key, *value) : *this;
  }
  /// Texts that the service wants in any case.
  Fields& Require(std::string_view key, std::string_view text) { return Put(key, std::string(text)); }
  void Send(std::string_view event) const { EventLog::Write(event, all); }

 private:
  Fields& Put(std::string_view key, SDK::AnalyticsValue value) {
    all.emplace_back(key, std::move(value));
    return *this;
  }
  SDK::AnalyticsParameters all;
};

Fields FieldsOf(const GameEvent& event) {
  return Fields()
      .Add("event_id", event.eventId)
      .Add("event_type", event.eventType)
      .Add("join_type", ToSnakeCaseString(event.joinType))
      .Add("mission_id", event.missionId)
      .Require("mission_type", Snake(event.missionType))
      .Add("claimed_missions", event.claimedMissions)
      .Add("total_missions", event.totalMissions)
      .Require("mission_status", event.missionStatus)
      .Add("join_count", event.joinCount);
}

void SendSequence(std::string_view event, std::string_view previous, std::string_view current, int totalIapUsd) {
  Fields().Add("previous", previous).Add("current", current).Add("total_iap_usd", totalIapUsd).Send(event);
}

void SendFavorOffer(std::string_view event, std::string_view offerType, std::string_view productId,
                    std::string_view offerStatus, int totalIap) {
  Fields()
      .Add("offer_type", offerType)
      .Add("product_id", productId)
      .Add("offer_status", offerStatus)
      .Add("total_iap", totalIap)
      .Send(event);
}

void SendConsent(std::string_view type, ConsentResult result, UI::ScreenId screen) {
  Fields()
      .Add("is_gdpr_country", TallybirdEventHelper::IsGdprCountry())
      .Add("gdpr", TallybirdEventHelper::IsDataSharable())
      .Add("cmp", TallybirdEventHelper::CMPConsentResult().DataSharable())
      .Add("action", Engine::NameOf(result))
      .Add("type", type)
      .Add("screen", Engine::NameOf(screen))
      .Send("consent");
}

/// A few events go to the other analytics services as well, under names of their own.
void Copy(std::string_view name, const SDK::AnalyticsParameters& parameters = {}) {
  if (auto* analytics = SDK::MarketingSDK::Analytics()) analytics->LogGenericEventWithParams(name, parameters);
}

/// A level's way in the few steps that every service knows.
void CopyLevelEvent(const LevelEvent& event) {
  // Giving up was told when the last heart went.
  auto* analytics = SDK::MarketingSDK::Analytics();
  if (!analytics || event.detail == "fail") return;
  using Type = LevelAnalyticsProgressType;
  auto status = SDK::LevelStatus::Fail;
  if (event.detail == "success" || event.detail == "stage_finish") status = SDK::LevelStatus::Success;
  if (event.detail == "start") status = event.progressType == Type::Retry ? SDK::LevelStatus::Retry : SDK::LevelStatus::Start;
  analytics->LogLevelEvent(static_cast<int>(event.newLevel), event.stageId.empty() ? event.levelId : event.stageId,
                           event.levelSessionId, status, event.levelTime.value_or(0));
}

std::optional<Engine::Owner> listener;

}  // namespace

void TallybirdEventHelper::Initialize() {
  if (listener) return;
  listener.emplace();
  listener->Listen<ItemDiff>([](const DiffEventPayload& diff) { SendDiffEvent(diff); });
  listener->Listen<ClickAnalyticsSignal>(
      [](UI::ScreenId screen, const std::string& button) { SendClickEventWithButtonName(screen, button); });
}

void TallybirdEventHelper::Dispose() { listener.reset(); }

bool TallybirdEventHelper::IsSignedUp() { return Engine::Preferences::GetInt(SignUpPrefKey) == 1; }
void TallybirdEventHelper::SetSignedUp(bool to) { Engine::Preferences::SetInt(SignUpPrefKey, to); }

bool TallybirdEventHelper::IsGdprCountry() {
  const auto* consent = SDK::MarketingSDK::DataCollectionManager();
  return consent && consent->GDPRApplies();
}
bool TallybirdEventHelper::IsDataSharable() {
  const auto* consent = SDK::MarketingSDK::DataCollectionManager();
  return consent && consent->IsDataSharable();
}
SDK::CMPConsentResult TallybirdEventHelper::CMPConsentResult() {
  const auto* consent = SDK::MarketingSDK::DataCollectionManager();
  return consent ? consent->CMPConsentResult() : SDK::CMPConsentResult();
}

// Levels

void TallybirdEventHelper::SendLevelEvent(const LevelEvent& event) {
  std::string seatings;
  for (const SeatedCharacterInfo& seated : event.seatings)
    seatings +=
        Engine::Format("{0}{1}:{2}:{3}", seatings.empty() ? "" : ",", seated.id, seated.reason, seated.time);
  Fields()
      .Add("old_level", event.oldLevel)
      .Add("new_level", event.newLevel)
      .Add("progress_type", ToSnakeCaseString(event.progressType))
      .Add("progress_detail", event.detail)
      .Require("level_id", event.levelId)
      .Require("level_session_id", event.levelSessionId)
      .Add("level_time", event.levelTime)
      .Add("waiting_characters", Join(event.waitingCharacters))
      .Add("remaining_try", event.remainingTry)
      .Add("started_from", event.startedFrom)
      .Require("level_type", event.levelType)
      .Add("serie_id", event.serieId)
      .Add("serie_level_index", event.serieLevelIndex)
      .Add("remaining_time_amount", event.remainingTimeAmount)
      .Add("daily_challenge_index", event.dailyChallengeIndex)
      .Add("seating_order", seatings)
      .Add("stage_id", event.stageId)
      .Add("stage_index", event.stageIndex)
      .Add("stage_time", event.stageTime)
      .Send("level");
  CopyLevelEvent(event);
}

void TallybirdEventHelper::SendWrongSeatEvent(std::string_view levelId, std::string_view sessionId,
                                              std::optional<float> levelTime,
                                              const std::vector<int>& waitingCharacters, int remainingTry,
                                              int characterId, int seatId) {
  Fields()
      .Add("level_id", levelId)
      .Add("level_session_id", sessionId)
      .Add("level_time", levelTime)
      .Add("waiting_characters", Join(waitingCharacters))
      .Add("remaining_try", remainingTry)
      .Add("character_id", characterId)
      .Add("seat_id", seatId)
      .Send("wrong_seat");
  Copy("WrongSeat", {{"LevelID", std::string(levelId)},
                     {"LevelSessionID", std::string(sessionId)},
                     {"LevelTime", static_cast<std::int64_t>(levelTime.value_or(0))},
                     {"RemainingTry", remainingTry},
                     {"CharacterID", characterId},
                     {"SeatID", seatId}});
}

void TallybirdEventHelper::SendEmptySeatHintEvent(std::string_view levelId, std::string_view sessionId,
                                                  std::optional<float> levelTime, int seatId) {
  Fields()
      .Add("level_id", levelId)
      .Add("level_session_id", sessionId)
      .Add("level_time", levelTime)
      .Add("seat_id", seatId)
      .Send("empty_seat_hint");
  Copy("EmptySeatHint", {{"level_id", std::string(levelId)},
                         {"level_session_id", std::string(sessionId)},
                         {"level_time", static_cast<std::int64_t>(levelTime.value_or(0))},
                         {"seat_id", std::to_string(seatId)}});
}

void TallybirdEventHelper::SendCharacterHighlightEvent(std::string_view levelId, std::string_view sessionId,
                                                       int highlightCount) {
  Fields()
      .Add("level_id", levelId)
      .Add("level_session_id", sessionId)
      .Add("highlight_count", highlightCount)
      .Send("character_highlight");
}

void TallybirdEventHelper::SendZoomSlideEvent(std::string_view levelId) {
  Fields().Add("level_id", levelId).Send("zoom_slider");
}

void TallybirdEventHelper::SendPinchTutorialStateEvent() {
  Fields().Add("tutorial_completed", true).Send("pinch_tutorial");
}

void TallybirdEventHelper::SendTutorialEvent(std::int64_t step, std::string_view stepName) {
  constexpr const char* Name = "story_based";
  Fields().Add("step", step).Require("step_name", stepName).Add("tutorial_name", Name).Send("tutorial");
  Copy("TutorialStoryBased", {{"step", step}, {"step_name", std::string(stepName)}, {"tutorial_name", Name}});
}

// Live events

void TallybirdEventHelper::SendGameEventEvent(const GameEvent& event) { FieldsOf(event).Send("event"); }

void TallybirdEventHelper::SendMissionEventEvent(const MissionEventEventData& event) {
  Fields()
      .Add("challenge_type", "missions")
      .Add("mission_start_ts", event.missionStartTimestamp)
      .Add("mission_model", event.missionModel)
      .Add("challenge_set_id", event.challengeSetId)
      .Add("current_challenge", event.currentChallenge)
      .Add("completed_challenge", event.completedChallenge)
      .Add("total_challenge", event.totalChallenge)
      .Add("challenge_specs", event.missionSpecs)
      .Send("daily_challenge");
}

void TallybirdEventHelper::SendGameEventJoinEvent(std::int64_t eventId, EventJoinType joinType,
                                                  std::string_view eventType) {
  Fields()
      .Add("event_id", eventId)
      .Add("event_type", eventType)
      .Add("join_type", ToSnakeCaseString(joinType))
      .Send("event_join");
}

void TallybirdEventHelper::SendCauldronTutorialEvent(int step, std::string_view stepName,
                                                     std::string_view tutorialName) {
  Fields().Add("step", step).Require("step_name", stepName).Add("tutorial_name", tutorialName).Send("tutorial");
}

void TallybirdEventHelper::SendBrickBreakerGameEventEvent(const GameEvent& event, int canonMultiplier,
                                                          int currentCanonCount, int usedCanonCount,
                                                          std::string_view stageId) {
  FieldsOf(event)
      .Add("canon_multiplier", canonMultiplier)
      .Add("current_canon_count", currentCanonCount)
      .Add("used_canon_count", usedCanonCount)
      .Require("stage_id", stageId)
      .Send("event");
}

void TallybirdEventHelper::SendCarnivalCatchGameEventEvent(const GameEvent& event, int canonMultiplier,
                                                           int currentCanonCount, int usedCanonCount,
                                                           std::string_view stageId,
                                                           std::string_view usedItemDetails, int botScore) {
  FieldsOf(event)
      .Add("canon_multiplier", canonMultiplier)
      .Add("current_canon_count", currentCanonCount)
      .Add("used_canon_count", usedCanonCount)
      .Require("stage_id", stageId)
      .Add("used_item_detail", usedItemDetails)
      .Add("bot_score", botScore)
      .Send("event");
}

void TallybirdEventHelper::SendClueHuntGameEventEvent(const GameEvent& event, std::string_view stageId,
                                                      int currentTicketCount, int usedTicketCount,
                                                      std::string_view clueOrder, std::string_view usedClueOrder) {
  FieldsOf(event)
      .Require("stage_id", stageId)
      .Add("current_ticket_count", currentTicketCount)
      .Add("used_ticket_count", usedTicketCount)
      .Add("clue_order", clueOrder)
      .Add("used_clue_order", usedClueOrder)
      .Send("event");
}

// Money, and what it buys

void TallybirdEventHelper::SendDiffEvent(const DiffEventPayload& diff, std::string_view reasonEventUuid,
                                         std::string_view transactionId) {
  Fields()
      .Add("diff_type", ToSnakeCaseString(diff.DiffType))
      .Add("item_id", Engine::NameOf(diff.DiffItemId))
      .Add("item_type", Engine::NameOf(diff.DiffItemType))
      .Add("item_amount", diff.ItemAmount)
      .Add("reason", Engine::NameOf(diff.DiffInfo.diffReason))
      .Add("reason_action", Engine::NameOf(diff.DiffInfo.diffReasonAction))
      .Add("reason_id", diff.DiffInfo.reasonId)
      .Add("reason_step", diff.DiffInfo.reasonStep)
      .Add("reason_event_uuid", reasonEventUuid)
      .Add("transaction_id", transactionId)
      .Add("last_value", diff.LastValue)
      .Send("diff");
}

void TallybirdEventHelper::SendIAPEvent(const IAPEvent& event) {
  Fields()
      .Add("product_name", event.productName)
      .Add("product_id", event.productId)
      .Add("product_type", event.productType)
      .Add("price", event.price)
      .Add("local_price", event.localPrice)
      .Add("local_currency", event.localCurrency)
      .Require("receipt_info", event.receiptInfo)
      .Add("duplicate_receipt", event.duplicateReceipt)
      .Add("screen_name", event.screenName)
      .Send("iap");
}

void TallybirdEventHelper::SendBundleJoinEvent(std::string_view bundleId, std::string_view bundleType,
                                               std::string_view bundleName, std::string_view screen,
                                               const std::vector<IAPItemData>& items) {
  std::string contents;
  for (const IAPItemData& item : items)
    contents +=
        Engine::Format("{0}{1}:{2}:{3}", contents.empty() ? "" : ",", item.itemType, item.itemId, item.itemAmount);
  Fields()
      .Require("bundle_id", bundleId)
      .Add("bundle_type", Snake(bundleType))
      .Add("bundle_name", bundleName)
      .Add("screen_name", screen)
      .Add("items", contents)
      .Send("bundle_join");
}

void TallybirdEventHelper::SendOfferBannerSeqEvent(std::string_view previous, std::string_view current,
                                                   int totalIapUsd) {
  SendSequence("fail_banner_offers_seq", previous, current, totalIapUsd);
}
void TallybirdEventHelper::SendMoreOffersSequenceMessageData(std::string_view previous, std::string_view current,
                                                             int totalIapUsd) {
  SendSequence("store_more_offers_seq", previous, current, totalIapUsd);
}
void TallybirdEventHelper::SendMainMenuMediumOfferMessageData(std::string_view previous, std::string_view current,
                                                              int totalIapUsd) {
  SendSequence("main_menu_medium_offer", previous, current, totalIapUsd);
}
void TallybirdEventHelper::SendFirstConversionOfferEvent(std::string_view offerType, std::string_view productId,
                                                         std::string_view offerStatus, int totalIap) {
  SendFavorOffer("first_conversion_banner_offer", offerType, productId, offerStatus, totalIap);
}
void TallybirdEventHelper::SendPayerReactivationOfferEvent(std::string_view offerType, std::string_view productId,
                                                           std::string_view offerStatus, int totalIap) {
  SendFavorOffer("payer_reactivation_banner_offer", offerType, productId, offerStatus, totalIap);
}

void TallybirdEventHelper::SendRedeemPromoEvent(bool result) {
  Fields().Add("result", result).Send("redeem_promo");
  Copy("RedeemPromo", {{"result", result}});
}

// Screens and settings

void TallybirdEventHelper::SendClickEventWithButtonName(UI::ScreenId screen, std::string_view buttonName) {
  SendClickEventWithButtonNameAndScreenName(Engine::NameOf(screen), buttonName);
}

void TallybirdEventHelper::SendClickEventWithButtonNameAndScreenName(std::string_view screenName,
                                                                     std::string_view buttonName) {
  Fields().Add("screen_name", Snake(screenName)).Add("button_name", Snake(buttonName)).Send("click");
}

void TallybirdEventHelper::SendScreenEvent(std::string_view screenId, ScreenActionType action) {
  Fields().Add("screen_id", screenId).Add("action_type", ToSnakeCaseString(action)).Send("screen");
}

void TallybirdEventHelper::SendToggleEvent(std::string_view eventName, bool enabled) {
  Fields().Add("enabled", enabled).Send(eventName);
}

void TallybirdEventHelper::SendLocalizationEvent(std::string_view languageCode, std::string_view screenName) {
  Fields().Add("language_code", languageCode).Add("screen_name", screenName).Send("game_language");
}

void TallybirdEventHelper::SendNotificationConsentEvent(ConsentResult result, UI::ScreenId screen) {
  SendConsent("notification", result, screen);
}
void TallybirdEventHelper::SendATTEvent(ConsentResult result, UI::ScreenId screen) {
  SendConsent("att_status", result, screen);
}

// The player

void TallybirdEventHelper::SendProfileUpdateEvent(bool nameChanged, int avatarId, int frameId) {
  Fields()
      .Add("profile_name_changed", nameChanged)
      .Add("avatar_id", avatarId)
      .Add("frame_id", frameId)
      .Send("profile_updated");
}

void TallybirdEventHelper::SendUserTagEvent(std::string_view tag) { Fields().Add("tag", tag).Send("user_tag"); }

void TallybirdEventHelper::SendIgasSegmentationEvent(std::string_view previous, std::string_view current) {
  Fields().Add("previous_igas_type", previous).Add("current_igas_type", current).Send("igas_change");
}

void TallybirdEventHelper::SendWelcomeBackShownEvent(int daysAbsent, int tier) {
  Fields().Add("days_absent", daysAbsent).Add("tier", tier).Send("welcome_back_shown");
  Copy("welcome_back_shown", {{"days_absent", std::int64_t{daysAbsent}}, {"tier", std::int64_t{tier}}});
}

void TallybirdEventHelper::SendSocialEvent(std::string_view type, std::string_view action, std::string_view reason,
                                           std::string_view detail) {
  Fields().Add("type", type).Add("action", action).Add("reason", reason).Add("detail", detail).Send("social");
}

void TallybirdEventHelper::SendUpgradeEvent(ProgressionType type, std::int64_t progressionId,
                                            std::int64_t progressionLevel, UpgradeType upgradeType) {
  Fields()
      .Add("progression_type", Engine::NameOf(type))
      .Add("progression_id", progressionId)
      .Add("progression_level", progressionLevel)
      .Add("upgrade_type", ToSnakeCaseString(upgradeType))
      .Send("upgrade");
}

// Anything else

void TallybirdEventHelper::SendErrorEvent(std::string_view logType, const ErrorMessageData& message) {
  Fields()
      .Add("error_type", message.errorType)
      .Add("error_subtype", message.errorSubtype)
      .Add("error_code", message.errorCode)
      .Add("error_detail", message.errorDetail)
      .Add("screen_name", message.screenName)
      .Send(logType);
}

void TallybirdEventHelper::SendLogEvent(std::string_view eventName) {
  Fields().Send(Snake(eventName));
  Copy(eventName);
}

void TallybirdEventHelper::SendEvent(std::string_view eventName, std::string_view value) {
  if (value.empty()) return AppLog::Error("Error sending log event : value cannot be null or empty", "SendEvent");
  Fields().Add("value", value).Send(Snake(eventName));
  Copy(eventName, {{"value", std::string(value)}});
}

void TallybirdEventHelper::SendAddressableCatalogFetchedEvent() {
  Fields().Send("addressable_catalog_fetched");
  Copy("AddressableCatalogFetched");
}

}  // namespace Game
