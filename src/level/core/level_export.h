#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/data/named_enum.h"
#include "engine/data/ordered_map.h"

namespace Engine {
class Sprite;
}

namespace Game {

struct CharacterDataSO;
struct VfxDataSO;

// The board of a level as its file has it. Places go from 0, 0 at the lower left to 1, 1; the order of a list is
// the order in which it is drawn.

/// What somebody feels.
NAMED_ENUM(SpecialBehaviour, Empty = -1, Idle = 0, Happy = 1, Sad = 2, Smelly = 3, Cry = 4, Puke = 5, Disgust = 6,
           Fear = 7, Angry = 8, Lovely = 9)

struct LevelItemExport {
  float x = 0, y = 0;
  /// With the clock.
  float rotation = 0;
  BOOST_DESCRIBE_CLASS(LevelItemExport, (), (x, y, rotation), (), ())
};

struct CharacterExport : LevelItemExport {
  /// A decimal number; ids are compared as text.
  std::string characterId;
  float scaleFactorWidth = 1, scaleFactorHeight = 1;
  /// Sits there from the start and can't be moved.
  bool isPinnedLocation = false;
  bool isAnimated = false;
  /// `Idle`: nothing of their own.
  SpecialBehaviour specialBehaviour = SpecialBehaviour::Idle;
  BOOST_DESCRIBE_CLASS(CharacterExport, (LevelItemExport),
                       (characterId, scaleFactorWidth, scaleFactorHeight, isPinnedLocation, isAnimated,
                        specialBehaviour),
                       (), ())
};

struct PropExport : LevelItemExport {
  /// The key of its picture.
  std::string propId;
  bool ignorePP = false;
  float scaleFactorWidth = 1, scaleFactorHeight = 1;
  bool isFlippedHorizontal = false, isFlippedVertical = false;
  BOOST_DESCRIBE_CLASS(PropExport, (LevelItemExport),
                       (propId, ignorePP, scaleFactorWidth, scaleFactorHeight, isFlippedHorizontal,
                        isFlippedVertical),
                       (), ())
};

struct SeatExport : PropExport {
  /// Who belongs here; blank where nobody does.
  std::string relatedCharacterId;
  std::string seatId;
  BOOST_DESCRIBE_CLASS(SeatExport, (PropExport), (relatedCharacterId, seatId), (), ())
};

struct PropOnSeatExport : PropExport {
  BOOST_DESCRIBE_CLASS(PropOnSeatExport, (PropExport), (), (), ())
};

struct EnvironmentExport : LevelItemExport {
  std::string environmentId;
  float envWidthScaleFactor = 1, envHeightScaleFactor = 1;
  BOOST_DESCRIBE_CLASS(EnvironmentExport, (LevelItemExport),
                       (environmentId, envWidthScaleFactor, envHeightScaleFactor), (), ())
};

struct VfxExport : LevelItemExport {
  std::string vfxId;
  bool ignorePP = false;
  /// Ids between commas: plays once all of them sit, at once when blank; stops once all of these do.
  std::string triggeringCharacterId, disablingCharacterId;
  float scaleFactorWidth = 1, scaleFactorHeight = 1;
  BOOST_DESCRIBE_CLASS(VfxExport, (LevelItemExport),
                       (vfxId, ignorePP, triggeringCharacterId, disablingCharacterId, scaleFactorWidth,
                        scaleFactorHeight),
                       (), ())
};

struct LevelExport {
  std::string id;
  int height = 0, width = 0;
  std::vector<CharacterExport> characters;
  std::vector<SeatExport> seats;
  std::vector<PropExport> props;
  std::vector<PropOnSeatExport> propsOnSeat;
  std::vector<EnvironmentExport> environments;
  std::vector<VfxExport> vfxes;

  int GetUnPinnedCharacterCount() const;

  BOOST_DESCRIBE_CLASS(LevelExport, (),
                       (id, height, width, characters, seats, props, propsOnSeat, environments, vfxes), (), ())
};

/// The clues of a level: by the clue's number, and then by language.
struct LevelQuestionsLocalizedDataContainer {
  std::string levelId;
  Engine::OrderedMap<int, Engine::OrderedMap<std::string, std::string>> localizedLevelGroup;
  BOOST_DESCRIBE_CLASS(LevelQuestionsLocalizedDataContainer, (), (levelId, localizedLevelGroup), (), ())
};

/// What stands behind the ids of a board.
struct LevelAddressableData {
  Engine::OrderedMap<std::string, const Engine::Sprite*> props;
  Engine::OrderedMap<std::string, const CharacterDataSO*> characters;
  Engine::OrderedMap<std::string, const VfxDataSO*> vfxes;
  LevelQuestionsLocalizedDataContainer levelLocalizedQuestions;
  BOOST_DESCRIBE_CLASS(LevelAddressableData, (), (props, characters, vfxes, levelLocalizedQuestions), (), ())
};

}  // namespace Game
