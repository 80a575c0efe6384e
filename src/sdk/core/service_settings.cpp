/*
 * Looks up service settings in a JSON file and lets an address through only when it passes a check
 * of scheme, host and login. Each lookup reads the file again but parses it only when its text has
 * changed, so an edit takes effect at the next call.
 */
#include "sdk/core/service_settings.h"

#include <algorithm>
#include <boost/json.hpp>

#include "engine/core/log.h"
#include "engine/data/container_types.h"
#include "engine/data/record.h"
#include "engine/net/http.h"
#include "engine/shell/scenario.h"
#include "engine/storage/files.h"
#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {

using Settings = Engine::OrderedMap<std::string, std::string>;

/// They are asked for all the time, and hardly ever change.
const Settings& ReadSettings() {
  // Neither object is ever deleted, so lookups still work while other statics are destroyed at
  // exit.
  static auto* settings = new Settings;
  static auto* lastText = new std::string;
  std::string text = Engine::Files::Read(ServiceSettings::FileName).value_or(std::string());
  // A file that can't be read counts as empty text, which equals the first lastText: no parsing,
  // no warning, no settings.
  if (text == *lastText) return *settings;
  *settings = {};
  if (!text.empty() && !Engine::FromJsonText(text, *settings)) {
    std::string error = "each name needs a text";  // nothing that stands there
    // Parsed a second time only to learn the error; the text set above is for valid JSON of the
    // wrong shape, such as {"a": 1}.
    Engine::ParseJson(text, &error);
    SDKLog::Warning(Engine::Format("{0} can't be read: {1}", ServiceSettings::FileName, error), "Get");
  }
  *lastText = std::move(text);
  return *settings;
}

SCENARIO_WORD(service, "NAME VALUE",
              "Writes a setting of an outside service, as a developer does in services.json.") {
  // A copy, as the cache itself is const here; it catches up when the next lookup finds the
  // changed file.
  Settings settings = ReadSettings();
  settings[line[1]] = line[2];
  if (!Engine::Files::Write(ServiceSettings::FileName, Engine::ToJsonText(settings)))
    throw Engine::ScenarioFailure("the settings can't be written");
}

}  // namespace

std::string ServiceSettings::Get(std::string_view name) {
  const std::string* value = ReadSettings().Find(name);
  return value ? *value : std::string();
}

bool ServiceSettings::NameAnybody() {
  const Settings& all = ReadSettings();
  return std::any_of(all.begin(), all.end(), [](const auto& setting) {
    return setting.first != "GameServiceFolder" && !setting.second.empty();
  });
}

std::string ServiceSettings::GetAddress(std::string_view name) { return SafeAddress(name, Get(name)); }

std::string ServiceSettings::SafeAddress(std::string_view name, const std::string& address) {
  const auto parts = Engine::Http::TakeApart(address);
  const bool isHere = parts && (parts->host == "127.0.0.1" || parts->host == "localhost");
  const bool isSecret = parts && (parts->scheme == "https" || (parts->scheme == "http" && isHere));
  if (isSecret && !parts->hasLogin) return address;
  // An empty address is merely a setting that isn't there, so it gives no warning. The warning
  // names the setting and leaves out the address, which may hold a password.
  if (!address.empty())
    SDKLog::Warning(Engine::Format("\"{0}\" is no safe address: it begins with https://, or leads to this very "
                                   "machine, and has no name or password in it.",
                                   name),
                    "GetAddress");
  return {};
}

}  // namespace SDK
