/*
 * Puts the fields of the SDK's own log messages under the keys that the service reads. A writer
 * comes in, positioned inside the object to fill, and each Write adds its keys to it and keeps
 * nothing itself. No length or lower bound is passed here, unlike for the events proper, so what
 * is refused rests on the writer's defaults. A refusal is an exception, and the keys added before
 * it stay in the half-filled object.
 */
#include "sdk/analytics/tallybird/event_messages.h"

namespace SDK {
namespace {

/// Of every advertisement, whatever came of it.
void WriteAd(RecordWriter& to, const OptionalText& network, AdType type, std::string_view name,
             const OptionalText& instanceId, const OptionalText& instanceName) {
  // These five keys belong to both success and error messages, so a change here changes both. A
  // key added again later under the same name would replace the value written here.
  to.Add("network", network).Add("ad_type", type).Add("ad_name", name);
  to.Add("instance_id", instanceId).Add("instance_name", instanceName);
}

}  // namespace

void AdSuccessMessageData::Write(RecordWriter& to) const {
  WriteAd(to, Network, AdType, AdName, InstanceId, InstanceName);
  to.Add("screen_name", ScreenName).Add("ad_success_name", AdSuccessName);
  // A Cpm that is NaN or infinite makes the writer throw, so it has to be a real number before it
  // gets here.
  to.Add("cpm", Cpm).Add("cpm_currency", CpmCurrency);
}

void AdErrorMessageData::Write(RecordWriter& to) const {
  WriteAd(to, Network, AdType, AdName, InstanceId, InstanceName);
  to.Add("ad_error_name", AdErrorName).Add("ad_error_code", AdErrorCode);
}

void AudioAdMediationProfitData::Write(RecordWriter& to) const {
  to.Add("network_winner", NetworkWinner).Add("network_secondary", NetworkSecondary).Add("ad_type", AdType);
  to.Add("audio_ad_type", AudioAdType).Add("audio_ad_format", AudioAdFormat).Add("profit", Profit);
  to.Add("winner", Winner).Add("secondary", Secondary).Add("audio_ad_show_failed", ShowFailed);
}

void AudioAdMissedOpportunityMessageData::Write(RecordWriter& to) const {
  // The cast keeps the number and changes only the table that names it: a format with number 3
  // goes out as "rewarded", the fourth name of AdType. A number without a name there makes the
  // writer throw.
  to.AddOrNull("ad_name", AdName).Add("ad_type", static_cast<AdType>(AdFormat)).AddOrNull("network", Network);
  to.AddOrNull("placement_id", PlacementId).AddOrNull("screen_name", ScreenName).AddOrNull("reason", Reason);
}

void ErrorMessageData::Write(RecordWriter& to) const {
  to.Add("error_type", ErrorType).Add("error_subtype", ErrorSubtype).Add("error_code", ErrorCode);
  to.Add("error_detail", ErrorDetail).Add("screen_name", ScreenName);
}

void FirstEcpmMessageData::Write(RecordWriter& to) const {
  to.Add("inter_first_ecpm", InterFirstEcpm);
  to.Add("rewared_first_ecpm", RewardedFirstEcpm);  // the service spells it so
}

void ReinstallMessageData::Write(RecordWriter& to) const {
  to.Add("play_before_reclaim", PlayBeforeReclaim).Add("redundant_user_id", RedundantUserId);
}

void RemoteConditionSetMessageData::Write(RecordWriter& to) const { to.Add("condition", Condition); }

void RemoteFetchMessageData::Write(RecordWriter& to) const {
  to.Add("in_loading", IsInLoading).Add("fetch_time", FetchTime);
  to.Add("fetch_time_since_app_open", FetchTimeSinceAppOpen);
  to.AddOrNull("firebase_segment_info", FirebaseSegmentInfo);
}

void RemoteRefetchMessageData::Write(RecordWriter& to) const {
  to.Add("is_success", IsSuccess).Add("refetch_time", RefetchTime);
}

void RemoteStartFetchMessageData::Write(RecordWriter& to) const {
  // Gives the map a Write of its own, so that it can go through the writer as a nested object. It
  // holds only a reference, which is enough because it is used up within the one call below.
  struct Properties {
    const std::map<std::string, std::string>& all;
    void Write(RecordWriter& to) const {
      // The names of the properties become the keys themselves, in the sorted order of the map.
      for (const auto& [name, value] : all) to.Add(name, value);
    }
  };
  to.Add("start_fetch_time", StartFetchTime).Add("user_properties", Properties{UserProperties});
}

}  // namespace SDK
