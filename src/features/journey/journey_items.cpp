/*
 * Turns a list of places with their unlock levels into level ranges and looks places up by id,
 * level or distance. A build replaces the former list, and a failed one leaves it empty.
 */
#include "features/journey/journey_items.h"

#include <algorithm>

namespace Game {

bool JourneyItems::Build(const std::vector<JourneyItemInfoData>& infos, int storyLevelCount) {
  items.clear();
  levelCount = storyLevelCount;
  for (std::size_t i = 0; i < infos.size(); ++i) {
    if (infos[i].id.empty() || Find(infos[i].id)) return items.clear(), false;
    // Neighbours share a level: unlock levels 1, 20 and 45 with a count of 61 give 1 to 20, 20 to
    // 45 and 45 to 61. `At` takes the first match, so level 20 is still in the first place.
    const int last = i + 1 < infos.size() ? infos[i + 1].unlockLevel : storyLevelCount;
    items.push_back({static_cast<int>(i), infos[i].id, infos[i].unlockLevel, last});
  }
  return !items.empty();
}

const JourneyItemData* JourneyItems::Find(const std::string& id) const {
  const auto found = std::find_if(items.begin(), items.end(), [&](const auto& item) { return item.id == id; });
  return found == items.end() ? nullptr : &*found;
}

const JourneyItemData* JourneyItems::At(int level) const {
  if (level >= levelCount) return nullptr;
  const auto found = std::find_if(items.begin(), items.end(), [level](const auto& item) {
    return item.firstLevel <= level && level <= item.lastLevel;
  });
  return found == items.end() ? nullptr : &*found;
}

int JourneyItems::IndexAt(int level) const {
  if (level >= levelCount) return -1;
  const JourneyItemData* item = At(level);
  return item ? item->index : 0;
}

// With four places, index 1 gives the order 1, 0, 2, 3; an index out of range, such as -1 after
// the story, starts from the last place.
std::vector<std::string> JourneyItems::Nearest(int index) const {
  std::vector<std::string> ids;
  const int from = index >= 0 && index < Count() ? index : Count() - 1;
  for (int distance = 0; distance < Count(); ++distance)
    for (const int at : {from - distance, from + distance})
      if (at >= 0 && at < Count() && (distance > 0 || ids.empty()))
        ids.push_back(items[static_cast<std::size_t>(at)].id);
  return ids;
}

}  // namespace Game
