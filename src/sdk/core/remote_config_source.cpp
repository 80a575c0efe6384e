/*
 * Plays the remote service from local data. Values are layered: the shipped asset, then a file,
 * then the options of this run. The constructor fills the active values from the file of the last
 * activation, Fetch reads the player's file into fetched, and Activate makes these active and
 * writes them down. Find and All see active values only, so a fetch changes nothing before
 * Activate.
 */
#include "sdk/core/remote_config_source.h"

#include <boost/json.hpp>

#include "engine/core/log.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/shell/session.h"
#include "engine/storage/files.h"
#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {

using Values = Engine::OrderedMap<std::string, std::string>;

/// The values that the game ships over the defaults in its code.
struct ShippedRemoteConfig {
  Values values;
  BOOST_DESCRIBE_CLASS(ShippedRemoteConfig, (), (values), (), ())
};
DATA_ASSET(ShippedRemoteConfig)

constexpr std::string_view ActiveFile = "remote_config_active.json", FetchMode = "RemoteConfigFetchMode";

/// False for a file that is no list of values.
bool AddFile(Values& values, std::string_view file) {
  const auto text = Engine::Files::Read(file);
  // A missing file counts as good and adds nothing, so the layer below stands as it is.
  if (!text) return true;
  std::string error;
  const auto json = Engine::ParseJson(*text, &error);
  if (!json || !json->is_object()) {
    SDKLog::Error(Engine::Format("{0} is not used: {1}", file, error), "Fetch");
    return false;
  }
  // Null leaves the value of the layer below in place. Other kinds than strings are kept as their
  // JSON text, so the number 5 becomes the text 5.
  for (const auto& [key, value] : json->get_object())
    if (!value.is_null())
      values.Set(key, value.is_string() ? std::string(value.get_string()) : Engine::WriteJson(value));
  return true;
}

/// The shipped values, those of a file over them, and what this run was started with over all.
bool ReadOver(std::string_view file, Values& values) {
  if (const auto* shipped = Engine::FindAsset<ShippedRemoteConfig>("remote_config")) values = shipped->values;
  const bool isGood = AddFile(values, file);
  for (const auto& [key, text] : Engine::Session::Options().remote) values.Set(key, text);
  return isGood;
}

}  // namespace

RemoteConfigSource::RemoteConfigSource() { ReadOver(ActiveFile, active); }

Engine::Task<RemoteConfigSource::Outcome> RemoteConfigSource::Fetch() {
  Values now;
  const bool isAnswer = ReadOver(FileName, now);
  const std::string mode = now.Get(FetchMode, "success");
  // Taken out so that it isn't fetched as a value.
  now.Erase(FetchMode);
  // Waits on a condition that never holds, so this fetch doesn't end.
  if (mode == "never") co_await Engine::Until([] { return false; });
  if (mode == "failure" || !isAnswer) co_return Outcome::Failure;
  if (mode == "throttled") co_return Outcome::Throttled;
  // A failed or throttled fetch has returned before this and leaves what was fetched earlier as it
  // was.
  fetched = std::move(now);
  co_return Outcome::Success;
}

// Expects a Fetch that ended in Success, as fetched starts empty.
void RemoteConfigSource::Activate() {
  if (active == fetched) return;
  active = fetched;
  if (!Engine::Files::Write(ActiveFile, Engine::ToJsonText(active)))
    SDKLog::Warning("The next start will begin with older values.", "Activate");
}

bool RemoteConfigSource::Override(std::string_view key, const std::optional<std::string>& text) {
  const auto old = Engine::Files::Read(FileName);
  auto json = old ? Engine::ParseJson(*old) : std::nullopt;
  // A missing or unreadable file gives way to a new object; in a readable one the other keys stay.
  boost::json::object values = json && json->is_object() ? std::move(json->get_object()) : boost::json::object();
  if (text)
    values[key] = *text;
  else
    values.erase(key);
  return Engine::Files::Write(FileName, Engine::WriteJson(values, 2));
}

}  // namespace SDK
