/*
 * Writes player and session data as records and builds the envelope of an event from them.
 * `EventBuilder::ToJObject` puts the global members outside, joins the player's record into the
 * event, lifts four members out to the envelope and leaves the rest under "event_data".
 */
#include "sdk/analytics/tallybird/user_data.h"

#include <boost/json.hpp>

#include "engine/core/log.h"
#include "sdk/core/utils.h"

namespace SDK {
namespace {

/// What is known of the player joins what the event tells. Where both have a member the player's counts, unless it
/// says nothing.
void Join(boost::json::object& event, boost::json::object&& user) {
  for (auto& member : user) {
    Engine::Json* told = event.if_contains(member.key());
    // A null or empty text is still added where the event has no such member; it just can't
    // replace one.
    const bool saysNothing = member.value().is_null() || member.value() == "";
    if (!told)
      event.emplace(member.key(), std::move(member.value()));
    else if (!saysNothing)
      Engine::MergeJson(*told, member.value());
  }
}

/// From what happened to the envelope.
void Lift(std::string_view name, boost::json::object& from, boost::json::object& to) {
  const auto member = from.find(name);
  if (member == from.end()) return;
  // `emplace` doesn't overwrite, so a member that the envelope already has stays as it is.
  to.emplace(name, std::move(member->value()));
  // Keeps the remaining members in their order, which a plain `erase` wouldn't.
  from.stable_erase(member);
}

}  // namespace

void UserProperties::Write(RecordWriter& to) const {
  to.Add("property_name", PropertyName).Add("property_amount", PropertyAmount);
}

void Currency::Write(RecordWriter& to) const {
  to.Add("currency_name", CurrencyName).Add("currency_amount", CurrencyAmount);
}

void ABTestData::Write(RecordWriter& to) const {
  to.Add("is_for_new_user", IsForNewUser).Add("test_id", TestId, AtLeast{0});
  to.Add("test_name", TestName).Add("test_variant", TestVariant);
}

void GlobalData::Write(RecordWriter& to) const {
  struct Tests {
    const std::vector<ABTestData>& all;
    void Write(RecordWriter& to) const {
      // The number is the place in the list, not the `TestId`.
      for (std::size_t i = 0; i < all.size(); ++i) to.Add("ab_test_" + std::to_string(i + 1), all[i]);
    }
  };
  // Every call makes a new event_uuid, so writing the same data twice gives two different ones.
  to.AddGuid("user_id", UserId, true)
      .Add("session_id", SessionId)
      .AddGuid("event_uuid", Utils::GenerateUUID(), true);
  to.Add("app_name", AppName, Length{1}).Add("app_id", AppId, Length{1}).Add("market_name", MarketName);
  // Filled with zeros to the ten digits asked for: 1234567 becomes "0001234567".
  to.Add("event_ts", Engine::Format("{0:D10}", EventTs), Length{10, 10});
  to.Add("global_schema_version", 1).Add("is_admin", IsAdmin).Add("os_name", OSName, Length{1, 10});
  to.AddCode("device_language", DeviceLanguage).AddGuid("idfa_gps_adid", IdfaGpsAdid, false).Add("idfv", IDFV);
  to.Add("app_version", AppVersion).Add("game_type", GameType).Add("server_region", ServerRegion);
  to.Add("session_time", SessionTime, AtLeast{0}).Add("ab_test_obj", Tests{AbTestObj});
}

Engine::Json UserData::ToJObject() const {
  Engine::Json json = NewRecord();
  RecordWriter to(json.get_object());
  to.Add("user_data_app_name", UserDataAppName()).Add("user_data_version", UserDataVersion);
  to.Add("network_reachability", Engine::Network::Reachability());
  Write(to);
  return json;
}

Engine::Json EventBuilder::ToJObject(Engine::Json event, Engine::Json user, const GlobalData& global) {
  Engine::Json envelope;
  boost::json::object& outside = envelope.emplace_object();
  RecordWriter to(outside);
  global.Write(to);

  boost::json::object& inside = event.get_object();
  // Joining has to come before lifting, because user_data_app_name and user_data_version arrive
  // with the player's record.
  if (user.is_object()) Join(inside, std::move(user.get_object()));
  for (const auto name : {"user_data_app_name", "user_data_version", "event_name", "event_schema_version"})
    Lift(name, inside, outside);
  outside.emplace("event_data", std::move(event));
  return envelope;
}

}  // namespace SDK
