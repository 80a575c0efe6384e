#pragma once

#include "engine/core/event.h"
#include "engine/data/data_asset.h"
#include "engine/data/template.h"
#include "features/secret_recipe/secret_recipe_event_data.h"

namespace Engine {
class SpriteRenderer;
}

namespace Game {

class SecretRecipeEventManager;
class SecretRecipePanMapController;
class SecretRecipeTile;

/// The bench with its cushions. It shows its own copy of the stage: as soon as everything is found, the saved one
/// is the next already, while this one's ingredients still fly into the pan.
class SecretRecipeStageController : public Engine::Component {
 public:
  /// A ticket was paid for this cushion; the mallet is on its way.
  Engine::Event<BoardCell> TileTapped;
  Engine::Event<BoardCell> TileBroken;
  /// It lies in the pan now.
  Engine::Event<> IngredientCollected;
  /// The last one of the recipe does.
  Engine::Event<> AllIngredientsCollected;

  void GenerateMap(const SecretRecipeStageData& toShow);
  void Clear();
  void OnTileTapped(SecretRecipeTile& tile);

  const SecretRecipeStageData& Stage() const { return stage; }
  /// None beside the board.
  SecretRecipeTile* TileAt(BoardCell cell) const;
  /// What lies below that cell; none when it is found.
  Engine::Object* IngredientAt(BoardCell cell) const;

 private:
  /// An ingredient that still lies on the board.
  struct Hidden {
    Engine::Ref<Engine::Object> object;
    PlacedIngredient data;
  };

  SecretRecipeEventManager& Manager() const;
  Engine::Vec2 PlaceOf(Engine::Vec2 cell) const;
  void AddTile(BoardCell cell);
  void AddIngredient(const PlacedIngredient& data);
  void Open(SecretRecipeTile& tile);
  void Strike(SecretRecipeTile& tile);
  void OnHit(SecretRecipeTile& tile);
  void CollectUncovered();
  Engine::Task<> Collect(Hidden found);

  const SecretRecipeMappingScriptableObjectScript* mappingScriptableObject = nullptr;
  Engine::Template tileTemplate, ingredientTemplate, hammerTemplate;
  Engine::Ref<Engine::Object> mapContainer;
  Engine::Ref<Engine::SpriteRenderer> mapFrame;
  Engine::Ref<SecretRecipePanMapController> panMapController;

  SecretRecipeStageData stage;
  std::vector<Engine::Ref<SecretRecipeTile>> tiles;
  std::vector<Hidden> hidden;
  /// On their way into the pan.
  int flyingCount = 0;
  BOOST_DESCRIBE_CLASS(SecretRecipeStageController, (), (), (),
                       (mappingScriptableObject, tileTemplate, ingredientTemplate, hammerTemplate, mapContainer,
                        mapFrame, panMapController))
};

}  // namespace Game
