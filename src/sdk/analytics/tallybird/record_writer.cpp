/*
 * Builds the JSON of an event and checks every limit on the way, so that a record is either
 * finished or ends in an exception that names the field. ToJObject makes the record, writes the
 * head and lets the event's own Write add the rest through a RecordWriter. The writer only refers
 * to an object inside the record and carries the path to it for error messages. Nested objects and
 * lists get writers of their own over the same memory. Enums go through tables of names, picked by
 * number.
 */
#include "sdk/analytics/tallybird/record_writer.h"

#include <arpa/inet.h>

#include <algorithm>
#include <boost/json.hpp>
#include <cctype>
#include <cmath>
#include <stdexcept>

#include "sdk/analytics/tallybird/analytic_data.h"
#include "sdk/core/utils.h"

namespace SDK {
namespace {

// The position in the list is the number of the enum value, so names must keep the order of the
// enum. A number outside the list, also a negative one, which turns huge in the cast, gives an
// empty text that AddName refuses. DiffType has two names, so 1 gives "source" and 2 gives
// nothing.
template <class E, std::size_t Size>
WireName Named(std::string_view type, const std::string_view (&names)[Size], E value) {
  const auto index = static_cast<std::size_t>(value);
  return {type, index < Size ? names[index] : std::string_view()};
}

/// As services count them: two for each character beyond the first plane.
std::size_t CharactersOf(std::string_view text) {
  std::size_t count = 0;
  for (const char c : text) {
    const auto byte = static_cast<unsigned char>(c);
    // In UTF-8 every byte of a character after its first looks like 10xxxxxx, so only first bytes
    // count. A first byte from 0xF0 up opens a character of four bytes, which counts once more
    // below: "é" has two bytes and counts 1, an emoji of four bytes counts 2.
    count += (byte & 0xC0) != 0x80;
    count += byte >= 0xF0;
  }
  return count;
}

// The form is 8-4-4-4-12 hex digits, with dashes at 8, 13, 18 and 23. `random` asks for version 4
// as well: a '4' at position 14 and the variant digit 8, 9, a or b at 19.
bool IsGuid(std::string_view text, bool random) {
  if (text.size() != 36) return false;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const bool isDash = i == 8 || i == 13 || i == 18 || i == 23;
    // The cast matters: isxdigit is undefined for a negative char, which bytes beyond ASCII can
    // be.
    if (isDash ? text[i] != '-' : !std::isxdigit(static_cast<unsigned char>(text[i]))) return false;
  }
  return !random || (text[14] == '4' && std::string_view("89ABab").find(text[19]) != std::string_view::npos);
}

}  // namespace

WireName WireNameOf(AdType value) {
  return Named("AdType", {"banner", "interstitial", "offerwall", "rewarded", "appopen", "audio"}, value);
}
WireName WireNameOf(ATTStatus value) {
  return Named("AttStatus", {"not_determined", "restricted", "denied", "authorized"}, value);
}
WireName WireNameOf(DiffType value) { return Named("DiffType", {"sink", "source"}, value); }
WireName WireNameOf(GameType value) { return Named("GameType", {"hyper_casual", "casual"}, value); }
WireName WireNameOf(MarketName value) {
  return Named("MarketName",
               {"app_store", "test_flight", "google_play", "huawei_app_gallery", "amazon_app_store",
                "samsung_galaxy_app_store", "unknown"},
               value);
}
// Retry is 4 and so takes the fifth name, "retry". A new value needs its name at the same place
// here.
WireName WireNameOf(ProgressType value) {
  return Named("ProgressType", {"start", "finish", "fail", "skip", "retry", "halt"}, value);
}
WireName WireNameOf(UpgradeType value) {
  return Named("UpgradeType", {"bundle", "career", "collection", "currency", "detected_from_data", "iap"}, value);
}
WireName WireNameOf(Engine::NetworkReachability value) {
  return Named("NetworkReachability", {"not_reachable", "carrier", "wifi"}, value);
}

// With the path "identifications." and the name "facebook_id", a text that is too long gives
// "Cannot marshal type string - path: identifications.facebook_id".
void RecordWriter::Require(bool fits, std::string_view type, std::string_view name) const {
  if (fits) return;
  throw std::runtime_error("Cannot marshal type " + std::string(type) + " - path: " + path + std::string(name));
}

RecordWriter& RecordWriter::Add(std::string_view name, std::string_view text, Length length) {
  // Well-formed text never has more characters than bytes, so one without a lower limit whose
  // bytes fit needs no counting. Only the rest pays for the walk through the text.
  if (length.min > 0 || text.size() > length.max) {
    const std::size_t size = CharactersOf(text);
    Require(size >= length.min && size <= length.max, "string", name);
  }
  // A key that is already there gets the new value, so no key occurs twice.
  to.insert_or_assign(name, text);
  return *this;
}

RecordWriter& RecordWriter::Add(std::string_view name, double value, AtLeast least) {
  // NaN fails the comparison and infinity fails isfinite; JSON has no number for either.
  Require(value >= least.value && std::isfinite(value), "double", name);
  to.insert_or_assign(name, value);
  return *this;
}

RecordWriter& RecordWriter::Add(std::string_view name, float value, AtLeast least) {
  return Add(name, Utils::ToDouble(value), least);
}

RecordWriter& RecordWriter::AddWhole(std::string_view name, std::int64_t value, AtLeast least) {
  // Only the comparison is made in floating point. The value itself is stored as a whole number,
  // so large ones stay exact.
  Require(static_cast<double>(value) >= least.value, "long", name);
  to.insert_or_assign(name, value);
  return *this;
}

RecordWriter& RecordWriter::AddFlag(std::string_view name, bool value) {
  to.insert_or_assign(name, value);
  return *this;
}

// The key stays in the record with null as its value, which differs from leaving it out.
RecordWriter& RecordWriter::AddNull(std::string_view name) {
  to.insert_or_assign(name, nullptr);
  return *this;
}

RecordWriter& RecordWriter::AddName(std::string_view name, const WireName& value) {
  // Empty means that the enum number had no name. The error then gives the enum's own type, such
  // as "AdType".
  Require(!value.text.empty(), value.type, name);
  to.insert_or_assign(name, value.text);
  return *this;
}

RecordWriter& RecordWriter::AddGuid(std::string_view name, std::string_view text, bool random) {
  Require(IsGuid(text, random), "string", name);
  return Add(name, text);
}

RecordWriter& RecordWriter::AddIP(std::string_view name, std::string_view text) {
  unsigned char address[sizeof(in6_addr)];
  // inet_pton needs a terminating zero, which a string_view doesn't promise. The parsed address is
  // dropped; the text is stored as it came.
  const std::string whole(text);
  Require(::inet_pton(AF_INET, whole.c_str(), address) == 1 || ::inet_pton(AF_INET6, whole.c_str(), address) == 1,
          "ipv4 or ipv6", name);
  return Add(name, text);
}

RecordWriter& RecordWriter::AddCode(std::string_view name, std::string_view text) {
  // Length is taken in bytes here. "U" becomes "zz", and "USA" is cut to "US" and then lowered to
  // "us".
  if (text.size() < 2) return Add(name, "zz");
  std::string code(text.substr(0, 2));
  for (char& c : code) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
  return Add(name, code);
}

RecordWriter RecordWriter::Inside(std::string_view name) {
  // The new object uses the memory of its parent. The writer returned refers to it where it lies,
  // so finish with it before adding keys to the parent, which may move its members when it grows.
  auto& object = to.insert_or_assign(name, boost::json::object(to.storage())).first->value().get_object();
  return RecordWriter(object, path + std::string(name) + ".");
}

void RecordWriter::BeginList(std::string_view name, std::size_t size) {
  // Has to come before InsideList and AddToList, which look the list up by name. Reserving for the
  // known size spares the list from moving while it is filled; with size 0 an empty list remains.
  to.insert_or_assign(name, boost::json::array(to.storage())).first->value().get_array().reserve(size);
}

RecordWriter RecordWriter::InsideList(std::string_view name) {
  boost::json::array& list = to.at(name).get_array();
  auto& object = list.emplace_back(boost::json::object(to.storage())).get_object();
  // The element is already in the list, so its index is the size less one: the first is "[0]".
  return RecordWriter(object, path + std::string(name) + "[" + std::to_string(list.size() - 1) + "].");
}

void RecordWriter::AddToList(std::string_view name, std::int64_t value) {
  to.at(name).get_array().emplace_back(value);
}

/// All its small parts lie in one piece of memory: written in the frame, read and freed beside it.
Engine::Json NewRecord() {
  // Neither number is a limit: a larger record takes further memory. Room for the members is
  // reserved at once because this kind of memory gives nothing back until all of it is freed, so
  // each outgrown table would stay behind.
  constexpr std::size_t usualBytes = 3000, members = 32;
  Engine::Json record(boost::json::make_shared_resource<boost::json::monotonic_resource>(usualBytes));
  record.emplace_object().reserve(members);
  return record;
}

Engine::Json IAnalyticData::ToJObject() const {
  Engine::Json json = NewRecord();
  RecordWriter to(json.get_object());
  to.Add("event_name", head.name).Add("event_schema_version", head.version);
  // Comes after the head, so the event's fields follow it. When a limit is broken the exception
  // passes through here and the unfinished record is freed.
  write(record, to);
  return json;
}

// Builds the record anew at each call, and throws whatever ToJObject throws.
std::string IAnalyticData::ToJson() const { return Engine::WriteJson(ToJObject()); }

}  // namespace SDK
