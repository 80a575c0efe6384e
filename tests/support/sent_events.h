/*
 * Reads the cached analytics events back from the device as JSON, file by file, for tests to
 * inspect.
 */
#pragma once

#include <boost/json.hpp>
#include <string>
#include <vector>

#include "engine/core/work_line.h"
#include "engine/data/json.h"
#include "engine/storage/preferences.h"
#include "sdk/analytics/tallybird/event_cache.h"

namespace SDK {

/// The envelopes that wait on the device, in their order.
inline std::vector<Engine::Json> SentEvents() {
  // Events may still be waiting to be written; without this they would be missing from the files.
  Engine::WorkLine::Writes().Finish();
  FileSystemEventCacher cache(Engine::Preferences::GetString("Tallybird_CachePassword"));
  std::vector<Engine::Json> events;
  for (const std::string& file : cache.GetFiles())
    for (const CachedEvent& event : cache.GetEvents(file)) events.push_back(Engine::ParseJson(event.json).value());
  return events;
}

}  // namespace SDK
