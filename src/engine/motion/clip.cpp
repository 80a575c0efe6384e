/*
 * Registers the clip types as data and works out how long a clip lasts.
 */
#include "engine/motion/clip.h"

#include <algorithm>

#include "engine/data/register.h"

namespace Engine {

RECORD(ClipKey)
RECORD(ClipEvent)
RECORD(Clip)
DATA_ASSET(ClipSet)

float Clip::Length() const {
  // A given length wins even over later keys: with 1 given, a key at 2 doesn't lengthen the clip.
  if (length) return *length;
  float last = 0;
  for (const auto& [name, keys] : tracks)
    for (const ClipKey& key : keys) last = std::max(last, key.time);
  for (const ClipEvent& event : events) last = std::max(last, event.time);
  return last;
}

}  // namespace Engine
