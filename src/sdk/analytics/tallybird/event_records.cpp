/*
 * Writes each kind of event as keys and values, and states the limits that the service sets for
 * them. The shared head, with the event's name and version, is already in the object when an
 * event's Write runs. Nested records such as Identifications and IAPItemData have a Write too and
 * are handed to the writer like any other value. A value outside its limits is not mended: the
 * writer throws, and the whole event is lost to the caller, not just the field.
 */
#include "sdk/analytics/tallybird/event_records.h"

namespace SDK {

void AdImpressionData::Write(RecordWriter& to) const {
  // Length counts characters, not bytes, and both ends are allowed. An AdName of 100 characters
  // passes; an empty one, which is the default, throws.
  to.Add("ad_name", AdName, Length{1, 100}).Add("ad_type", AdType).Add("placement_id", PlacementId);
  // Length{3, 3} demands exactly three characters: "USD" passes, "US" or an empty text throws.
  to.Add("cpm", Cpm, AtLeast{0}).Add("cpm_currency", CpmCurrency, Length{3, 3});
  to.Add("network", Network, Length{1, 256}).Add("screen_name", ScreenName);
}

void ClickData::Write(RecordWriter& to) const {
  to.Add("screen_name", ScreenName, Length{1}).Add("button_name", ButtonName, Length{1});
}

void ConsentData::Write(RecordWriter& to) const {
  to.Add("is_gdpr_country", IsGdprCountry).Add("gdpr", GDPR).Add("cmp", CMP);
  to.Add("notifications_enabled", NotificationsEnabled).Add("att_status", AttStatus);
  to.Add("action", Action, Length{0, 256}).Add("type", Type, Length{0, 256}).Add("screen", Screen, Length{0, 256});
}

void DiffData::Write(RecordWriter& to) const {
  // The lower bounds differ: one character is enough for an ItemId, but ItemType and the
  // ReasonAction below need two.
  to.Add("diff_type", DiffType).Add("item_id", ItemId, Length{1, 50}).Add("item_type", ItemType, Length{2, 50});
  to.Add("item_amount", ItemAmount).Add("reason", Reason, Length{1, 50});
  to.Add("reason_action", ReasonAction, Length{2, 50}).Add("reason_id", ReasonId, Length{1, 256});
  to.Add("reason_step", ReasonStep).Add("reason_event_uuid", ReasonEventUuid, Length{1, 50});
  // 36 is the length of a GUID with its dashes, but only the length is checked here, not the form.
  to.Add("transaction_id", TransactionId, Length{36, 256}).Add("last_value", LastValue);
}

void EventData::Write(RecordWriter& to, std::size_t longestMissionType) const {
  to.Add("event_id", EventId).Add("event_type", EventType).Add("join_type", JoinType, Length{0, 50});
  // The upper limit comes from the caller, since it isn't the same for every use; the other limits
  // are fixed.
  to.Add("mission_id", MissionId).Add("mission_type", MissionType, Length{0, longestMissionType});
  to.Add("claimed_missions", ClaimedMissions).Add("total_missions", TotalMissions);
  to.Add("mission_status", MissionStatus, Length{0, 50}).Add("join_count", JoinCount, AtLeast{0});
}

void EventJoinData::Write(RecordWriter& to) const {
  // The same three keys and limits as at the start of EventData, so a change to one probably
  // concerns the other.
  to.Add("event_id", EventId).Add("event_type", EventType).Add("join_type", JoinType, Length{0, 50});
}

void IAPItemData::Write(RecordWriter& to) const {
  // Runs once for each item in a list, so one item with an empty ItemType makes the whole bundle
  // or purchase fail.
  to.Add("item_amount", ItemAmount).Add("item_id", ItemId).Add("item_type", ItemType, Length{1, 50});
}

void BundleJoinData::Write(RecordWriter& to) const {
  // BundleId may be empty, but BundleType and BundleName may not.
  to.Add("bundle_id", BundleId, Length{0, 128}).Add("bundle_type", BundleType, Length{1, 50});
  to.Add("bundle_name", BundleName, Length{1, 200}).Add("screen_name", Screen).Add("items", Items);
  to.Add("bundle_backend_uuid", BundleBackendUuid);
}

void IAPData::Write(RecordWriter& to) const {
  to.Add("product_name", ProductName, Length{1, 128}).Add("product_id", ProductId, Length{1, 128});
  to.Add("product_type", ProductType, Length{1, 50}).Add("price", Price, AtLeast{0});
  to.Add("local_price", LocalPrice, AtLeast{0}).Add("local_currency", LocalCurrency, Length{3, 3});
  // A receipt of more than 2048 characters is not shortened but makes Write throw, so the caller
  // has to see to its length beforehand.
  to.Add("receipt_info", ReceiptInfo, Length{0, 2048}).Add("items", Items);
  to.Add("duplicate_receipt", DuplicateReceipt).Add("screen_name", ScreenName, Length{0, 128});
  to.Add("placement", Placement, Length{0, 128});
}

void LevelData::Write(RecordWriter& to) const {
  // The first level is 1, while 0 stands for having had none: old 0 and new 1 pass, new 0 throws.
  // That new is greater than old isn't checked.
  to.Add("old_level", OldLevel, AtLeast{0}).Add("new_level", NewLevel, AtLeast{1});
  to.Add("progress_type", ProgressType).Add("progress_detail", ProgressDetail, Length{1, 50});
  to.Add("level_id", LevelId).Add("level_session_id", LevelSessionId).Add("level_time", LevelTime);
}

void LogData::Write(RecordWriter& to) const {
  to.Add("log_type", LogType);
  // Without a message the key is left out altogether.
  if (Message) to.Add("message", Message);
}

void Identification::Write(RecordWriter& to) const { to.Add("name", Name).Add("id", Id); }

void TrackingIdentification::Write(RecordWriter& to) const {
  to.Add("name", Name).Add("id", Id).Add("network_name", NetworkName).Add("campaign_name", CampaignName);
  to.Add("ad_set_name", AdSetName).Add("ad_name", AdName).Add("is_organic", IsOrganic);
}

void Identifications::Write(RecordWriter& to) const {
  to.Add("attribution_id", AttributionId).Add("facebook_id", FacebookId, Length{0, 256});
  to.Add("firebase_installation_uuid", FirebaseInstallationUuid, Length{0, 256});
  to.Add("game_analyst_id", GameAnalyticsId, Length{0, 256}).Add("mediation_id", MediationId);
  to.Add("store_login_id", StoreLoginId, Length{0, 256});
  to.Add("firebase_messaging_uuid", FirebaseMessagingUuid, Length{0, 256});
}

void SessionData::Write(RecordWriter& to) const {
  // AddIP takes only a well-formed IPv4 or IPv6 address, so a session whose ClientIp is still
  // empty throws at its very first key.
  to.AddIP("client_ip", ClientIp).Add("identifications", Identifications);
  to.Add("is_notification_login", IsNotificationLogin).Add("notification_id", NotificationId, Length{0, 512});
  // AddCode mends where the other calls refuse: "USA" becomes "us" and an empty country "zz".
  // OSVersion gets no such help: "14" passes, "9" is too short and throws.
  to.AddCode("country", Country).Add("os_version", OSVersion, Length{2, 100});
  to.Add("notifications_enabled", NotificationsEnabled).Add("is_gdpr_country", IsGDPRCountry);
  // A Username that is there must not be empty; one that is unknown has to be absent, which
  // Given() sees to.
  to.Add("gdpr", GDPR).Add("cmp", CMP).Add("att_status", ATTStatus).Add("username", Username, Length{1, 256});
  to.Add("install_source", InstallSource, Length{0, 50}).Add("device_model", DeviceModel, Length{0, 256});
  to.Add("device_name", DeviceName, Length{0, 256}).Add("device_type", DeviceType, Length{0, 256});
  to.Add("graphics_device_name", GraphicsDeviceName, Length{0, 256});
  to.Add("processor_info", ProcessorInfo, Length{0, 256});
}

void SignUpData::Write(RecordWriter& to) const {
  to.Add("client_ip", ClientIp).Add("is_referred", IsReferred);
  // Empty is allowed, as for a player who came without a reference.
  to.Add("reference_token", ReferenceToken, Length{0, 512});
}

void SocialData::Write(RecordWriter& to) const {
  to.Add("type", Type, Length{0, 50}).Add("action", Action, Length{0, 50}).Add("reason", Reason, Length{0, 50});
  to.Add("detail", Detail, Length{0, 200});
}

void TutorialData::Write(RecordWriter& to) const {
  to.Add("step", Step).Add("step_name", StepName).Add("tutorial_name", TutorialName);
}

void UpgradeData::Write(RecordWriter& to) const {
  // ProgressionType must be given, and a level below 0 throws; ProgressionId has no bound of its
  // own here.
  to.Add("progression_type", ProgressionType, Length{1, 50}).Add("progression_id", ProgressionId);
  to.Add("progression_level", ProgressionLevel, AtLeast{0}).Add("upgrade_type", UpgradeType);
}

}  // namespace SDK
