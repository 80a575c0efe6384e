#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Game {

/// One entry of a level queue: variants joined by "_", of which each is a level's id or a staged level
/// "name(first,second)".
class LevelQueueEntry {
 public:
  explicit LevelQueueEntry(std::string_view entry);

  const std::vector<std::string>& Variants() const { return variants; }
  /// Round and round.
  const std::string& Variant(int cycle) const;
  /// "s1-019": texts know a level by it, whichever of its boards is played.
  std::string Name() const { return variants[0].substr(0, variants[0].find('(')); }

  static bool IsStaged(std::string_view variant);
  /// The boards of a variant, itself when it has none of its own.
  static std::vector<std::string> Stages(const std::string& variant);

 private:
  std::vector<std::string> variants;
};

}  // namespace Game
