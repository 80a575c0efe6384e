#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/random.h"
#include "engine/data/named_enum.h"
#include "engine/data/ordered_map.h"
#include "engine/data/record.h"

namespace Game {

NAMED_ENUM(IngredientType, None = 0, Tomato = 1, Carrot = 2, Onion = 3, ChiliPepper = 4, Mushroom = 5,
           MeatSmall = 6, MeatBig = 7, Cheese = 8, CherryTomato = 9, Bacon = 10, Potato = 11, Garlic = 12,
           Cucumber = 13, Corn = 14, Eggplant = 15, Sausage = 16, Parsley = 17, Chicken = 18, Egg = 19,
           FishSmall = 20, FishBig = 21, Broccoli = 22, Cabbage = 23, Spinach = 24, Zucchini = 25, Beet = 26,
           FreshOnion = 27, Asparagus = 28, Lemon = 29, PepperYellow = 30, PepperGreen = 31, PepperRed = 32,
           PumpkinSmall = 33, PumpkinBig = 34, Cauliflower = 35, Noodle = 36)

/// Columns count from the left, rows from below.
struct BoardCell {
  int x = 0, y = 0;
  bool operator==(const BoardCell&) const = default;
  BOOST_DESCRIBE_CLASS(BoardCell, (), (x, y), (), ())
};
JSON_NAMES(BoardCell, "Item1", "Item2")

/// One ingredient of a recipe: where it belongs in the pan, and where it hides on the board.
struct PlacedIngredient {
  IngredientType ingredientType = IngredientType::None;
  int gridXPos = 0, gridYPos = 0;
  /// Nothing covers it any more: it is in the pan, or on its way.
  bool isPlaced = false;
  /// Its lower left cell; -1 before it was hidden.
  int mapXPos = -1, mapYPos = -1;
  bool isRotated = false;
  /// Half a cell further in the pan.
  bool hasOffsetX = false, hasOffsetY = false;
  bool isFlipped = false;

  BOOST_DESCRIBE_CLASS(PlacedIngredient, (),
                       (ingredientType, gridXPos, gridYPos, isPlaced, mapXPos, mapYPos, isRotated, hasOffsetX,
                        hasOffsetY, isFlipped),
                       (), ())
};
JSON_NAMES(PlacedIngredient, "iT", "x", "y", "p", "mx", "my", "r", "oX", "oY", "f")

struct IngredientSettings {
  std::string ingredientSpriteName;
  /// In cells, as it is drawn.
  Engine::Vec2 gridSize{1, 1};
  BOOST_DESCRIBE_CLASS(IngredientSettings, (), (ingredientSpriteName, gridSize), (), ())
};

/// How all ingredients look, and how much room they take.
struct IngredientSettingsSO {
  Engine::OrderedMap<IngredientType, IngredientSettings> ingredientSettingsPairs;

  const std::string& SpriteOf(IngredientType type) const;
  /// As it lies, in cells.
  BoardCell SizeOf(const PlacedIngredient& ingredient) const;
  /// The cells that it hides below.
  std::vector<BoardCell> CellsOf(const PlacedIngredient& ingredient) const;

  BOOST_DESCRIBE_CLASS(IngredientSettingsSO, (), (ingredientSettingsPairs), (), ())
};

/// A stage: its recipe and its board, as a file of the game has them and as they are saved while it is played.
struct SecretRecipeStageData {
  std::string stageId;
  /// The pan has so many cells each way, the board so many columns and rows.
  int gridSize = 0, gameGridSizeX = 0, gameGridSizeY = 0;
  /// The dish that comes out of it.
  int lunchId = 0;
  std::vector<PlacedIngredient> ingredientData;
  /// In the order in which they broke.
  std::vector<BoardCell> brokenTiles;

  /// Hides every ingredient somewhere, none over another. False when no room was found for one of them.
  bool HideIngredients(const IngredientSettingsSO& settings, Engine::Random& chance);
  bool Contains(BoardCell cell) const;
  bool IsBroken(BoardCell cell) const;
  /// What lies there uncovered then is found.
  void Break(BoardCell cell, const IngredientSettingsSO& settings);
  bool IsCompleted() const;
  /// Those that something hides below: so many taps it takes at least.
  int HidingCellCount(const IngredientSettingsSO& settings) const;

  BOOST_DESCRIBE_CLASS(SecretRecipeStageData, (),
                       (stageId, gridSize, gameGridSizeX, gameGridSizeY, lunchId, ingredientData, brokenTiles), (),
                       ())

 private:
  bool TryToHide(const std::vector<PlacedIngredient*>& ingredients, const IngredientSettingsSO& settings,
                 Engine::Random& chance) const;
};
JSON_NAMES(SecretRecipeStageData, "sId", "gS", "gSX", "gSY", "lId", "iIds", "bL")

}  // namespace Game
