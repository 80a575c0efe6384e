#pragma once

#include "features/journey/journey_config.h"

namespace Game {

/// A place of the journey.
struct JourneyItemData {
  int index = 0;
  std::string id;
  /// The story levels from its first one to the next place's.
  int firstLevel = 0, lastLevel = 0;
};

/// The places in the order in which the story leads to them. The league's isn't one of them.
class JourneyItems {
 public:
  /// False, and empty, when nothing is given or an id comes twice.
  bool Build(const std::vector<JourneyItemInfoData>& infos, int storyLevelCount);

  const std::vector<JourneyItemData>& All() const { return items; }
  int Count() const { return static_cast<int>(items.size()); }
  const JourneyItemData* Find(const std::string& id) const;
  /// Of the place that a story level belongs to; below 0 when the story is over.
  int IndexAt(int level) const;
  /// None when the story is over, or hasn't reached the first one.
  const JourneyItemData* At(int level) const;
  /// From that one on, always the nearest; of two that are as near, the earlier one.
  std::vector<std::string> Nearest(int index) const;

 private:
  std::vector<JourneyItemData> items;
  int levelCount = 0;
};

}  // namespace Game
