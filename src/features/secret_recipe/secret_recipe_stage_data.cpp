/*
 * Keeps the rules of a stage: where ingredients hide, which cells are broken and what has been
 * found. HideIngredients gives each a random place without overlap, and CellsOf turns that place
 * into cells. Break tests those cells to set isPlaced, from which IsCompleted follows, so the
 * hiding must have succeeded before play.
 */
#include "features/secret_recipe/secret_recipe_stage_data.h"

#include <algorithm>

#include "engine/data/register.h"

namespace Game {

RECORD(BoardCell)
RECORD(PlacedIngredient)
RECORD(IngredientSettings)
DATA_ASSET(IngredientSettingsSO)
RECORD(SecretRecipeStageData)

// The ingredients

const std::string& IngredientSettingsSO::SpriteOf(IngredientType type) const {
  // Static, because a reference is returned and has to outlive the call.
  static const std::string none;
  const auto* settings = ingredientSettingsPairs.Find(type);
  return settings ? settings->ingredientSpriteName : none;
}

BoardCell IngredientSettingsSO::SizeOf(const PlacedIngredient& ingredient) const {
  const auto* settings = ingredientSettingsPairs.Find(ingredient.ingredientType);
  const Engine::Vec2 size = settings ? settings->gridSize : Engine::Vec2{1, 1};
  const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
  // A turn swaps the sides: 1 by 3 becomes 3 by 1. An unknown type counts as a single cell.
  return ingredient.isRotated ? BoardCell{height, width} : BoardCell{width, height};
}

std::vector<BoardCell> IngredientSettingsSO::CellsOf(const PlacedIngredient& ingredient) const {
  std::vector<BoardCell> cells;
  const BoardCell size = SizeOf(ingredient);
  // The place is the lowest corner: 2 by 1 at (2, 1) covers (2, 1) and (3, 1).
  for (int x = 0; x < size.x; ++x)
    for (int y = 0; y < size.y; ++y) cells.push_back({ingredient.mapXPos + x, ingredient.mapYPos + y});
  return cells;
}

// Hiding them

bool SecretRecipeStageData::HideIngredients(const IngredientSettingsSO& settings, Engine::Random& chance) {
  // Sorting pointers leaves the order of ingredientData alone, while the places are still written
  // into it.
  std::vector<PlacedIngredient*> ingredients;
  for (PlacedIngredient& one : ingredientData) ingredients.push_back(&one);
  // The largest first: the others find room between them.
  const auto area = [&](const PlacedIngredient* one) {
    const BoardCell size = settings.SizeOf(*one);
    return size.x * size.y;
  };
  std::stable_sort(ingredients.begin(), ingredients.end(),
                   [&](const auto* a, const auto* b) { return area(a) > area(b); });
  constexpr int Passes = 5;
  // Each pass starts with an empty board. After a failure the places of the last pass remain and
  // may overlap, so the result has to be checked.
  for (int pass = 0; pass < Passes; ++pass)
    if (TryToHide(ingredients, settings, chance)) return true;
  return false;
}

bool SecretRecipeStageData::TryToHide(const std::vector<PlacedIngredient*>& ingredients,
                                      const IngredientSettingsSO& settings, Engine::Random& chance) const {
  std::vector<BoardCell> taken;
  const auto isFree = [&](const BoardCell& cell) {
    return std::find(taken.begin(), taken.end(), cell) == taken.end();
  };
  for (PlacedIngredient* one : ingredients) {
    const BoardCell size = settings.SizeOf(*one);
    if (size.x > gameGridSizeX || size.y > gameGridSizeY) return false;
    std::vector<BoardCell> cells;
    // On 4 by 5 cells each ingredient gets 40 tries; then the whole pass is given up, since larger
    // ones may block the room.
    int attempts = 2 * gameGridSizeX * gameGridSizeY;
    do {
      if (attempts-- == 0) return false;
      one->mapXPos = chance.Range(0, gameGridSizeX - size.x + 1);
      one->mapYPos = chance.Range(0, gameGridSizeY - size.y + 1);
      cells = settings.CellsOf(*one);
    } while (!std::all_of(cells.begin(), cells.end(), isFree));
    taken.insert(taken.end(), cells.begin(), cells.end());
  }
  return true;
}

// Finding them

bool SecretRecipeStageData::Contains(BoardCell cell) const {
  return cell.x >= 0 && cell.y >= 0 && cell.x < gameGridSizeX && cell.y < gameGridSizeY;
}

bool SecretRecipeStageData::IsBroken(BoardCell cell) const {
  return std::find(brokenTiles.begin(), brokenTiles.end(), cell) != brokenTiles.end();
}

void SecretRecipeStageData::Break(BoardCell cell, const IngredientSettingsSO& settings) {
  // Keeps brokenTiles free of duplicates and of cells outside the board.
  if (!Contains(cell) || IsBroken(cell)) return;
  brokenTiles.push_back(cell);
  for (PlacedIngredient& one : ingredientData) {
    const auto cells = settings.CellsOf(one);
    // With two cells, the first break leaves it false and the second makes it true.
    one.isPlaced = std::all_of(cells.begin(), cells.end(), [this](BoardCell at) { return IsBroken(at); });
  }
}

bool SecretRecipeStageData::IsCompleted() const {
  // Also true for a stage without ingredients.
  return std::all_of(ingredientData.begin(), ingredientData.end(), [](const auto& one) { return one.isPlaced; });
}

int SecretRecipeStageData::HidingCellCount(const IngredientSettingsSO& settings) const {
  int count = 0;
  // Found ones count, too: 2 by 2 and 1 by 3 give 7. Since hidden ingredients don't overlap, no
  // cell is counted twice.
  for (const PlacedIngredient& one : ingredientData) count += static_cast<int>(settings.CellsOf(one).size());
  return count;
}

}  // namespace Game
