/*
 * Checks the level files and the code that reads them. One test goes through every file and asks
 * for what a player needs to win: seats, clues, texts and effects. The others start from one good
 * level, spoil or replace a part of it, and look at the fault reported or the conditions derived.
 */
#include "level/core/level_data.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>

#include "app/remote_config.h"
#include "engine/data/assets.h"
#include "level/core/character_data.h"

namespace Game {
namespace {

// Meant for levels known to exist: neither step is checked for failure.
QuestionBasedLevelData Read(const std::string& id) {
  return *ReadLevelData(*Engine::ReadAsset("levels/" + id + ".json"));
}

TEST(LevelData, EveryLevelCanBeWon) {
  int levels = 0;
  for (const std::string& file : Engine::AssetNames("levels", ".json")) {
    SCOPED_TRACE(file);
    const auto level = ReadLevelData(*Engine::ReadAsset(file + ".json"));
    ASSERT_TRUE(level);
    ++levels;
    EXPECT_EQ(level->FindFault().value_or(""), "");
    // True for somebody who is in the level and not seated from the start.
    const auto waits = [&](const std::string& id) {
      return std::ranges::any_of(level->levelExport.characters, [&](const CharacterExport& character) {
        return character.characterId == id && !character.isPinnedLocation;
      });
    };
    // Exactly one seat each, for those pinned in advance too.
    for (const CharacterExport& character : level->levelExport.characters)
      EXPECT_EQ(std::count_if(level->levelExport.seats.begin(), level->levelExport.seats.end(),
                              [&](const SeatExport& s) { return s.relatedCharacterId == character.characterId; }),
                1);
    for (const LevelQuestionData& clue : level->questions) {
      EXPECT_FALSE(clue.correctCharacterIds.empty());
      for (const int id : clue.correctCharacterIds) EXPECT_TRUE(waits(std::to_string(id)));
      // Texts are found by the clue's own index, not by its place in the list.
      const auto* texts =
          level->levelAddressableData.levelLocalizedQuestions.localizedLevelGroup.Find(clue.questionIndex);
      ASSERT_TRUE(texts);
      EXPECT_TRUE(texts->Contains("en") && texts->Contains("de"));
    }
    for (const VfxExport& effect : level->levelExport.vfxes)
      EXPECT_TRUE(level->levelAddressableData.vfxes.Contains(effect.vfxId));
  }
  // With no files the loop would check nothing and pass, so their number is checked too.
  EXPECT_GT(levels, 200);
}

TEST(LevelData, RefusesWhatCannotBePlayed) {
  const std::pair<const char*, std::function<void(QuestionBasedLevelData&)>> faults[] = {
      {"the board has no size", [](auto& l) { l.levelExport.width = 0; }},
      {"there are no clues", [](auto& l) { l.questions.clear(); }},
      {"Unknown ending condition type - 3",
       [](auto& l) { l.endingConditions[0].condition = LevelEndingCondition::SeatedCharacter; }},
      {"a character's id is no number: x", [](auto& l) { l.levelExport.characters[0].characterId = "x"; }},
      {"nothing is known of character 999", [](auto& l) { l.levelExport.characters[0].characterId = "999"; }},
      {"a seat's id is no number: ", [](auto& l) { l.levelExport.seats[0].seatId = ""; }},
      {"nobody is to be seated",
       [](auto& l) {
         for (auto& c : l.levelExport.characters) c.isPinnedLocation = true;
       }},
  };
  for (const auto& [fault, spoil] : faults) {
    // Read anew for each row, so that the faults don't add up.
    QuestionBasedLevelData level = Read("s1-008");
    spoil(level);
    // No row expects "none", so a fault that goes unnoticed fails here.
    EXPECT_EQ(level.FindFault().value_or("none"), fault);
  }
}

TEST(LevelData, TakesHeartsFromTheSettingsAndSeatsFromTheBoard) {
  QuestionBasedLevelData level = Read("s1-008");
  // Two conditions go in and three come out: the 9 hearts give way to the remote setting, the time
  // of 120 stays, and a goal of 4 for this board is added.
  level.endingConditions = {{LevelEndingCondition::Life, 9}, {LevelEndingCondition::Time, 120}};
  const auto& conditions = level.EndingConditions();
  ASSERT_EQ(conditions.size(), 3u);
  EXPECT_EQ(conditions[0].value, RemoteConfig::PlayerHealthCount);
  EXPECT_EQ(conditions[1].value, 120);
  EXPECT_EQ(conditions[2].value, 4);
  EXPECT_EQ(conditions[2].resultReachType, ReachResultType::Success);
}

}  // namespace
}  // namespace Game
