/*
 * Checks how ingredients are hidden on a recipe board, uncovered by taps and kept through a save.
 * The fixture turns placements into cells with the ingredient settings, and those cells are then
 * held against the board's limits and each other. Recipes come from the assets, so one that cannot
 * be laid out fails here.
 */
#include "features/secret_recipe/secret_recipe_stage_data.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/data/data_asset.h"

namespace Game {
namespace {

struct SecretRecipeStage : testing::Test {
  const IngredientSettingsSO& settings = *Engine::FindAsset<IngredientSettingsSO>("recipe/ingredients");
  Engine::Random chance{7};

  std::vector<BoardCell> HiddenCells(const SecretRecipeStageData& stage) const {
    std::vector<BoardCell> all;
    for (const PlacedIngredient& one : stage.ingredientData)
      for (const BoardCell cell : settings.CellsOf(one)) all.push_back(cell);
    return all;
  }
  void ExpectFair(const SecretRecipeStageData& stage) const {
    const auto cells = HiddenCells(stage);
    // Each cell is looked for among those before it, and a search that ends at cell i has found no
    // twin. For the first cell that range is empty.
    for (std::size_t i = 0; i < cells.size(); ++i) {
      EXPECT_TRUE(stage.Contains(cells[i])) << stage.stageId;
      EXPECT_EQ(std::find(cells.begin(), cells.begin() + static_cast<std::ptrdiff_t>(i), cells[i]),
                cells.begin() + static_cast<std::ptrdiff_t>(i))
          << stage.stageId;
    }
  }
};

SecretRecipeStageData Read(const std::string& name) {
  SecretRecipeStageData stage;
  Engine::FromJsonText(Engine::ReadAsset(name + ".json").value(), stage);
  return stage;
}

TEST_F(SecretRecipeStage, HidesEverythingOfEveryRecipeSomewhereElse) {
  const auto names = Engine::AssetNames("recipes", ".json");
  ASSERT_FALSE(names.empty());
  for (const std::string& name : names) {
    SecretRecipeStageData stage = Read(name);
    // These are judged with the placements they have in the file, so nothing is hidden anew.
    if (name.ends_with("_safe")) {
      ExpectFair(stage);
      continue;
    }
    const int taps = stage.HidingCellCount(settings);
    ASSERT_TRUE(stage.HideIngredients(settings, chance)) << name;
    ExpectFair(stage);
    EXPECT_EQ(HiddenCells(stage).size(), static_cast<std::size_t>(taps));
  }
}

TEST_F(SecretRecipeStage, FindsNoRoomOnABoardThatIsTooSmall) {
  SecretRecipeStageData stage = Read("recipes/a4");
  stage.gameGridSizeX = stage.gameGridSizeY = 3;
  EXPECT_FALSE(stage.HideIngredients(settings, chance));
}

TEST_F(SecretRecipeStage, FindsWhatNothingCovers) {
  SecretRecipeStageData stage;
  stage.gameGridSizeX = 4, stage.gameGridSizeY = 5;
  PlacedIngredient bacon;
  bacon.ingredientType = IngredientType::Bacon;  // three long, and it stands
  bacon.isRotated = true;
  bacon.mapXPos = 2, bacon.mapYPos = 1;
  stage.ingredientData = {bacon};

  // Of five taps three count: {2, 2} comes twice and {9, 9} lies outside the board of 4 by 5. The
  // bacon covers {2, 1}, {2, 2} and {2, 3}, so its last cell is still hidden.
  for (const BoardCell cell : {BoardCell{2, 1}, {2, 2}, {0, 0}, {2, 2}, {9, 9}}) stage.Break(cell, settings);
  EXPECT_EQ(stage.brokenTiles.size(), 3u);
  EXPECT_FALSE(stage.IsCompleted());

  // As it is saved and comes back.
  SecretRecipeStageData later;
  Engine::FromJsonText(Engine::ToJsonText(stage), later);
  EXPECT_TRUE(later.IsBroken({0, 0}));
  // The last covered cell, which completes the board only if taps and placements both came back.
  later.Break({2, 3}, settings);
  EXPECT_TRUE(later.IsCompleted());
}

}  // namespace
}  // namespace Game
