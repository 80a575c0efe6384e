#pragma once

#include <array>
#include <functional>
#include <memory>
#include <optional>

#include "app/audio_data.h"
#include "app/game_types.h"
#include "level/core/ending_conditions.h"
#include "level/core/level_export.h"

namespace Game {

class LevelItemPoolManager;
struct PostProcessDataSO;

/// What can end the level, as its file says it: `Life` and, for timed levels, `Time`.
struct EndingConditionData {
  LevelEndingCondition condition = LevelEndingCondition::None;
  int value = 0;
  BOOST_DESCRIBE_CLASS(EndingConditionData, (), (condition, value), (), ())
};

/// One clue.
struct LevelQuestionData {
  /// The number of its text.
  int questionIndex = 0;
  /// The i-th name fills `{i}` of the text.
  std::vector<int> relatedCharacterIds;
  /// Who is placed by it: it is answered when all of them sit, and the eraser seats exactly these.
  std::vector<int> correctCharacterIds;
  BOOST_DESCRIBE_CLASS(LevelQuestionData, (), (questionIndex, relatedCharacterIds, correctCharacterIds), (), ())
};

/// A level as it is delivered. Shared and read-only.
struct QuestionBasedLevelData {
  std::string id;
  std::vector<EndingConditionData> endingConditions;
  /// Characters whose data names them keep that name.
  bool useCustomNames = false;
  /// Whether the board is shown in a light of its own, and whether that falls on people, too.
  bool usePostProcessing = false, usePostProcessingForCharacters = false;
  const PostProcessDataSO* postProcessDataSO = nullptr;
  /// By character: played when they sit down; played from the start until they do.
  Engine::OrderedMap<std::string, AudioData> characterPlaceSFX, characterPlaceToStopSFX;
  std::vector<LevelQuestionData> questions;
  LevelExport levelExport;
  LevelAddressableData levelAddressableData;

  float LevelScaleRatio() const { return 30.f / static_cast<float>(levelExport.width); }
  /// The counters of this level. A heart's number comes from the remote values, not from the file. Worked out once.
  const std::vector<LevelEndingConditionData>& EndingConditions() const;
  /// Why this level can't be played: nothing when it can.
  std::optional<std::string> FindFault() const;

  BOOST_DESCRIBE_CLASS(QuestionBasedLevelData, (),
                       (id, endingConditions, useCustomNames, usePostProcessing, usePostProcessingForCharacters,
                        postProcessDataSO, characterPlaceSFX, characterPlaceToStopSFX, questions, levelExport,
                        levelAddressableData),
                       (), ())

 private:
  mutable std::vector<LevelEndingConditionData> conditions;
};

/// None when the text is no level.
std::shared_ptr<const QuestionBasedLevelData> ReadLevelData(std::string_view json);

/// How somebody came to their seat: "drop", "hint", "eraser", "auto_seat", "cheat" or "save".
struct SeatingInfo {
  std::string charId, reason;
  /// In seconds of the level.
  int time = 0;
  bool operator==(const SeatingInfo&) const = default;
  BOOST_DESCRIBE_CLASS(SeatingInfo, (), (charId, reason, time), (), ())
};

/// What a level is told about itself before it is prepared.
struct QuestionBasedLevelProperties {
  virtual ~QuestionBasedLevelProperties() = default;
  virtual GameBaseType GetGameBaseType() const = 0;

  std::shared_ptr<const QuestionBasedLevelData> levelData;
  Engine::Ref<LevelItemPoolManager> itemPoolManager;
  std::string levelSessionId, levelId;
  std::int64_t levelProgressIndex = 0;
  /// Seconds played.
  std::function<int()> levelTime;
  Engine::OrderedMap<int, std::string> characterNames;
};

}  // namespace Game
