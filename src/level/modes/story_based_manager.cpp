/*
 * Builds a run of levels from the shipped defaults and the remote values, then tells which board,
 * name and difficulty come next. Loading picks the queue, spreads the difficulty tags over its
 * length and finally replaces single entries. What comes next is worked out from the completed
 * count, which the derived class supplies together with the cycle and the stage. Positions count
 * from 0 and have to be turned into level numbers before a tag can be looked up.
 */
#include "level/modes/story_based_manager.h"

#include <algorithm>
#include <charconv>

#include "engine/core/log.h"
#include "engine/data/register.h"
#include "level/modes/level_queue.h"

namespace Game {

DATA_ASSET(LevelDefaultsSO)

namespace {

/// The numbers of a list between commas; what is none is passed over.
std::vector<int> ReadNumbers(std::string_view text) {
  std::vector<int> numbers;
  while (!text.empty()) {
    const std::string_view part = text.substr(0, text.find(','));
    // The last part has no comma behind it, so its size plus one would reach past the end.
    text.remove_prefix(std::min(part.size() + 1, text.size()));
    const std::size_t first = part.find_first_not_of(' ');
    int number = 0;
    if (first != std::string_view::npos &&
        std::from_chars(part.data() + first, part.data() + part.size(), number).ec == std::errc())
      numbers.push_back(number);
    else
      Engine::Log::Warning("no level number: " + std::string(part));
  }
  return numbers;
}

}  // namespace

// Loading

void StoryBasedManager::OnRemoteConfigLoaded() {
  const RemoteQueue remote = Remote();
  const LevelDefaultsSO shipped = levelQueueDefaults ? *levelQueueDefaults : LevelDefaultsSO{};
  // The remote queue is read into an object of its own and replaces the own queue only if both
  // have the same id; otherwise the own one stays as it is.
  DefaultQueueWithId own, other;
  Engine::FromJsonText(OwnQueueJson(), own);
  // A queue without levels would leave the player with nothing to play.
  if (!remote.queueJson.empty() && Engine::FromJsonText(remote.queueJson, other) && !other.id.empty() &&
      other.id == own.id && !other.queue.empty())
    own = other;
  queue = own.queue;
  queueId = own.id;
  if (queue.empty()) Engine::Log::Error("the queue of levels is empty");

  // The first tag entered for a number is kept, so a number in both lists stays Hard.
  difficulties.clear();
  AddLevelTags(shipped.hardTagsList, remote.hardTags, LevelDifficulty::Hard);
  AddLevelTags(shipped.veryHardTagsList, remote.veryHardTags, LevelDifficulty::VeryHard);
  ReplaceEntries(remote.overridesJson);
}

void StoryBasedManager::AddLevelTags(const std::string& shipped, const std::string& remote,
                                     LevelDifficulty difficulty) {
  // A remote list replaces the shipped one as a whole; the two are not merged.
  const std::vector<int> numbers = ReadNumbers(remote.empty() ? shipped : remote);
  for (const int number : numbers) difficulties.emplace(number, difficulty);
  if (numbers.size() < 2) return;
  // The last two numbers tell how the list goes on.
  const int last = numbers.back(), step = last - numbers[numbers.size() - 2];
  // Without a rising step the loop below would not move towards its limit.
  if (step <= 0) return;
  // With 20 levels the last number is 21: the list 5, 9, 14 has the step 5, so 19 is added and 24
  // is not.
  for (int number = last + step; number <= TotalLevelCount() + 1; number += step)
    difficulties.emplace(number, difficulty);
}

void StoryBasedManager::ReplaceEntries(const std::string& overridesJson) {
  Engine::OrderedMap<int, std::string> overrides;
  if (overridesJson.empty() || !Engine::FromJsonText(overridesJson, overrides)) return;
  // Number 2 replaces the entry at index 0; the tutorial's number 1 and numbers behind the end are
  // passed over.
  for (const auto& [number, entry] : overrides)
    if (number >= 2 && number - 2 < TotalLevelCount()) queue[number - 2] = entry;
}

// What comes next

bool StoryBasedManager::HasLevelId(std::string_view id) const {
  return std::find(queue.begin(), queue.end(), id) != queue.end();
}

std::string StoryBasedManager::VariantAt(int position) const {
  // The remainder needs a queue with entries, so callers check for an empty one first.
  return LevelQueueEntry(queue[position % queue.size()]).Variant(Cycle());
}

std::string StoryBasedManager::GetNextLevelId(std::string* variant) const {
  if (queue.empty()) return {};
  const std::string chosen = VariantAt(CompletedLevelCount());
  if (variant) *variant = chosen;
  const std::vector<std::string> stages = LevelQueueEntry::Stages(chosen);
  // A stage beyond the last board wraps round: stage 4 of three boards takes index 1. A negative
  // one counts as 0.
  return stages[static_cast<std::size_t>(std::max(Stage(), 0)) % stages.size()];
}

std::string StoryBasedManager::GetNextLevelName() const {
  return queue.empty() ? "" : LevelQueueEntry(queue[CompletedLevelCount() % queue.size()]).Name();
}

bool StoryBasedManager::TryGetStagedLevelId(std::string& variant) const {
  if (queue.empty()) return false;
  variant = VariantAt(CompletedLevelCount());
  return LevelQueueEntry::IsStaged(variant);
}

std::vector<std::string> StoryBasedManager::GetNextLevelIdsForAddressable(int count) const {
  std::vector<std::string> ids;
  const int first = CompletedLevelCount(), total = TotalLevelCount();
  // With 10 levels, 8 completed and a count of 5, an endless run goes on to positions 10 to 12,
  // which are entries 0 to 2; any other run stops after position 9.
  const int end = IsEndless() && total > 0 ? first + count : std::min(first + count, total);
  for (int position = first; position < end; ++position) {
    const LevelQueueEntry entry(queue[position % total]);
    for (const std::string& variant : entry.Variants())
      for (std::string& stage : LevelQueueEntry::Stages(variant)) ids.push_back(std::move(stage));
  }
  return ids;
}

LevelDifficulty StoryBasedManager::DifficultyAt(int position) const {
  const int levelNumber = LevelNumberAt(position);
  const auto found = difficulties.find(levelNumber);
  return levelNumber > TotalLevelCount() + 1 || found == difficulties.end() ? LevelDifficulty::Normal
                                                                            : found->second;
}

std::vector<LevelDifficulty> StoryBasedManager::GetNextLevelsDifficulties(int count) const {
  std::vector<LevelDifficulty> next;
  // Unlike the list of boards this does not stop at the queue's end, so callers get as many values
  // as they asked for.
  for (int i = 0; i < count; ++i) next.push_back(DifficultyAt(CompletedLevelCount() + i));
  return next;
}

}  // namespace Game
