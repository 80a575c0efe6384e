/*
 * Turns analytics records into JSON and checks the exact text, or the exact message when a member
 * breaks its rule. Records are made valid first and then spoiled in one place, so that a message
 * can point to one member only. Success and refusal both come back as text, which lets one table
 * hold all the cases.
 */
#include "sdk/analytics/tallybird/event_records.h"

#include <gtest/gtest.h>

#include "sdk/analytics/tallybird/event_messages.h"

namespace SDK {
namespace {

/// The record as it is sent, or why it isn't.
std::string Written(const IAnalyticData& data) {
  // ToJson throws when a member is out of bounds; its message names the expected type and the path
  // of the member.
  try {
    return data.ToJson();
  } catch (const std::exception& error) {
    return error.what();
  }
}

TEST(EventRecords, AreRefusedWhenAMemberBreaksItsRule) {
  const AdImpressionData ad{"finish", AdType::AppOpen, "", 0.5, "usd", "house", ""};
  // Changes a copy, so the valid record stays as it is for the other rows.
  const auto impression = [&](auto change) {
    AdImpressionData other = ad;
    change(other);
    return Written(other);
  };
  // 50 characters are just allowed: this record is written, while the copy with one more is
  // refused.
  const EventData step{.EventId = 7, .MissionType = std::string(50, 'm')};
  EventData longer = step, less = step;
  longer.MissionType += 'm';
  less.JoinCount = -1;
  DiffData diff{.ItemId = "gold", .ItemType = "Consumable", .Reason = "store", .ReasonAction = "buy"};
  diff.TransactionId = "short";
  // 300 is more than a part of an IPv4 address can hold, which ends at 255.
  SessionData session{.ClientIp = "10.0.0.300", .OSVersion = "12"};

  // The left side is already written or refused while the table is built. An enum value without a
  // name, such as 9, is refused like a bad number, and an error within a list names the index:
  // items[1] is the second item.
  const std::pair<std::string, std::string> table[] = {
      {Written(ad),
       R"({"event_name":"ad_impression","event_schema_version":1,"ad_name":"finish","ad_type":"appopen",)"
       R"("placement_id":"","cpm":0.5,"cpm_currency":"usd","network":"house","screen_name":""})"},
      {impression([](auto& it) { it.CpmCurrency = "us"; }), "Cannot marshal type string - path: cpm_currency"},
      {impression([](auto& it) { it.Cpm = -0.1; }), "Cannot marshal type double - path: cpm"},
      {impression([](auto& it) { it.AdName.clear(); }), "Cannot marshal type string - path: ad_name"},
      {impression([](auto& it) { it.AdType = static_cast<AdType>(9); }),
       "Cannot marshal type AdType - path: ad_type"},
      {Written(LevelData{.NewLevel = 0}), "Cannot marshal type long - path: new_level"},
      {Written(LevelData{.OldLevel = -1}), "Cannot marshal type long - path: old_level"},
      {Written(ClickData{"shop", ""}), "Cannot marshal type string - path: button_name"},
      {Written(ConsentData{.AttStatus = ATTStatus::NotAvailable}),
       "Cannot marshal type AttStatus - path: att_status"},
      {Written(step).substr(0, 22), R"({"event_name":"event",)"},
      {Written(longer), "Cannot marshal type string - path: mission_type"},
      {Written(less), "Cannot marshal type long - path: join_count"},
      {Written(diff), "Cannot marshal type string - path: transaction_id"},
      {Written(session), "Cannot marshal type ipv4 or ipv6 - path: client_ip"},
      {Written(SocialData{.Detail = std::string(201, 'd')}), "Cannot marshal type string - path: detail"},
      {Written(BundleJoinData{"", "pack", "Pack", "", {{{1, 2, "gold"}, {1, 2, ""}}}}),
       "Cannot marshal type string - path: items[1].item_type"},
      {Written(
           LogData{"audio_ad_missed", AudioAdMissedOpportunityMessageData{.AdFormat = AudioAdFormat::Skippable}}),
       R"({"event_name":"log","event_schema_version":1,"log_type":"audio_ad_missed","message":{"ad_name":null,)"
       R"("ad_type":"interstitial","network":null,"placement_id":null,"screen_name":null,"reason":null}})"},
  };
  for (const auto& [written, expected] : table) EXPECT_EQ(written, expected);
}

/// Lengths count characters, not bytes.
TEST(EventRecords, CountCharacters) {
  std::string umlauts;
  // In UTF-8 each "ü" takes two bytes, so the text has 100 bytes but 50 characters and must pass.
  // One more letter makes 51 and is refused.
  for (int i = 0; i < 50; ++i) umlauts += "ü";
  EXPECT_NE(Written(EventData{.MissionType = umlauts}).find(umlauts), std::string::npos);
  EXPECT_EQ(Written(EventData{.MissionType = umlauts + "u"}), "Cannot marshal type string - path: mission_type");
}

}  // namespace
}  // namespace SDK
