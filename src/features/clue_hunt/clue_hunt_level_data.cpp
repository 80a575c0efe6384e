/*
 * Holds the rules of a search, apart from screen and save. Begin makes a fresh stage from a level,
 * IsOf tells whether a saved one still fits that level, and Open rules people out by comparing
 * their answers from ClueHuntAnswers with those of the person searched for, until IsSolved holds.
 */
#include "features/clue_hunt/clue_hunt_level_data.h"

#include <algorithm>

#include "content/content_type.h"
#include "engine/data/register.h"
#include "level/core/character_data.h"

namespace Game {

RECORD(AvatarTagInfo)
DATA_ASSET(ClueHuntAvatarDatabase)
RECORD(TagCategory)
DATA_ASSET(ClueHuntTagDefinitions)
RECORD(ClueHuntLevelInfo)
RECORD(ClueHuntLevelData)
RECORD(ClueHuntStageData)

namespace {

const ContentData<ClueHuntLevelData> levels("clues");

}  // namespace

const AvatarTagInfo* ClueHuntAvatarDatabase::FindAvatarById(std::string_view id) const {
  const auto found =
      std::find_if(avatars.begin(), avatars.end(), [&](const auto& one) { return one.avatarId == id; });
  return found == avatars.end() ? nullptr : &*found;
}

bool ClueHuntAnswers::IsYes(std::string_view avatarId, int clue) const {
  const std::string* tag = tags.ClueMappings.Find(clue);
  const AvatarTagInfo* person = people.FindAvatarById(avatarId);
  // An unknown clue or person counts as a no, not as an error.
  return tag && person && std::find(person->tags.begin(), person->tags.end(), *tag) != person->tags.end();
}

// A stage

ClueHuntStageData ClueHuntStageData::Begin(const ClueHuntLevelData& level) {
  ClueHuntStageData stage;
  for (const auto& [id, person] : level.characterDataDict) stage.characterIdsStatus[id] = false;
  for (const int clue : level.levelInfo.clueIds) stage.clueIdsStatus[clue] = false;
  stage.targetAvatarId = level.levelInfo.targetAvatarId;
  return stage;
}

bool ClueHuntStageData::IsOf(const ClueHuntLevelData& level) const {
  const auto sameKeys = [](const auto& mine, const auto& theirs) {
    // Equal sizes and every key found mean the same keys in whatever order; how far the search has
    // come doesn't matter.
    return mine.size() == theirs.size() &&
           std::all_of(theirs.begin(), theirs.end(), [&](const auto& one) { return mine.Contains(one.first); });
  };
  const ClueHuntStageData fresh = Begin(level);
  return targetAvatarId == fresh.targetAvatarId && sameKeys(characterIdsStatus, fresh.characterIdsStatus) &&
         sameKeys(clueIdsStatus, fresh.clueIdsStatus);
}

bool ClueHuntStageData::IsClosed(int clue) const {
  const bool* isOpen = clueIdsStatus.Find(clue);
  return isOpen && !*isOpen;
}

int ClueHuntStageData::ClosedClueCount() const {
  return static_cast<int>(
      std::count_if(clueIdsStatus.begin(), clueIdsStatus.end(), [](const auto& clue) { return !clue.second; }));
}

void ClueHuntStageData::Open(int clue, const ClueHuntAnswers& answers) {
  // Marked before the closed clues are counted below, so that the last clue finds 0 of them.
  clueIdsStatus[clue] = true;
  selectedClueOrders.push_back(clue);
  const bool isRight = answers.IsYes(targetAvatarId, clue);
  // Clues that leave several would leave a stage without an end.
  const bool isLast = ClosedClueCount() == 0;
  for (auto& [id, isOut] : characterIdsStatus) {
    const std::string name = std::to_string(id);
    // Whoever is out stays out. If the person searched for has the tag, isRight is true and
    // everybody without it goes; if not, everybody with it goes. Ids are compared as text, so
    // person 7 is found under "7" but not under "07".
    isOut = isOut || answers.IsYes(name, clue) != isRight || (isLast && name != targetAvatarId);
  }
}

bool ClueHuntStageData::IsSolved() const {
  // None left counts as solved too, and so does a stage without people.
  return std::count_if(characterIdsStatus.begin(), characterIdsStatus.end(),
                       [](const auto& person) { return !person.second; }) <= 1;
}

std::string JoinClues(const std::vector<int>& clues) {
  std::string joined;
  for (const int clue : clues) joined += (joined.empty() ? "" : ",") + std::to_string(clue);
  return joined;
}

}  // namespace Game
