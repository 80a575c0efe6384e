#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/core/task.h"
#include "engine/data/ordered_map.h"

namespace SDK {

/// The service behind the remote configuration. It is a file, "remote_config.json" beside the saved data, that
/// gives keys their texts; what it doesn't name is taken from the values that the game ships. So a fetch works
/// without a network too. What was activated last is there at once at the next start.
///
/// The key "RemoteConfigFetchMode" says how fetches end: "success", "failure", "throttled" or "never".
class RemoteConfigSource {
 public:
  enum class Outcome { Success, Failure, Throttled };

  RemoteConfigSource();
  /// What the service has now waits to be activated.
  Engine::Task<Outcome> Fetch();
  void Activate();
  /// An active value.
  const std::string* Find(std::string_view key) const { return active.Find(key); }
  const Engine::OrderedMap<std::string, std::string>& All() const { return active; }

  /// Puts a value into the player's file; nothing takes the key out.
  static bool Override(std::string_view key, const std::optional<std::string>& text);
  static constexpr std::string_view FileName = "remote_config.json";

 private:
  Engine::OrderedMap<std::string, std::string> active, fetched;
};

}  // namespace SDK
