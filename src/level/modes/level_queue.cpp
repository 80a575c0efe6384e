/*
 * Splits a queue entry into variants once, at construction, and a variant into its stages anew on
 * each request.
 */
#include "level/modes/level_queue.h"

#include "engine/core/log.h"

namespace Game {
namespace {

// Keeps empty parts and gives one empty part for empty text, so an entry has at least one variant.
std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  while (true) {
    const std::size_t end = text.find(separator);
    parts.emplace_back(text.substr(0, end));
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}

std::string Trim(std::string_view text) {
  const std::size_t first = text.find_first_not_of(" \t\r\n"), last = text.find_last_not_of(" \t\r\n");
  return first == std::string_view::npos ? "" : std::string(text.substr(first, last - first + 1));
}

}  // namespace

LevelQueueEntry::LevelQueueEntry(std::string_view entry) : variants(Split(entry, '_')) {}

// Adding the count keeps a negative cycle in range: with 3 variants, -1 gives (-1 + 3) % 3 = 2,
// the last.
const std::string& LevelQueueEntry::Variant(int cycle) const {
  const int count = static_cast<int>(variants.size());
  return variants[(cycle % count + count) % count];
}

bool LevelQueueEntry::IsStaged(std::string_view variant) {
  return variant.find('(') != std::string_view::npos && variant.ends_with(')');
}

std::vector<std::string> LevelQueueEntry::Stages(const std::string& variant) {
  if (!IsStaged(variant)) return {variant};
  const std::size_t open = variant.find('(');
  // For "a(b, c)" open is 1 and the size 7, so the 4 characters "b, c" are split, and Trim drops
  // the blank before "c".
  std::vector<std::string> stages =
      Split(std::string_view(variant).substr(open + 1, variant.size() - open - 2), ',');
  for (std::string& stage : stages) {
    stage = Trim(stage);
    if (!stage.empty()) continue;
    // One empty stage gives up the whole list; the variant itself is then the single stage.
    Engine::Log::Error("Level has an empty stageId : " + Trim(std::string_view(variant).substr(0, open)));
    return {variant};
  }
  return stages;
}

}  // namespace Game
