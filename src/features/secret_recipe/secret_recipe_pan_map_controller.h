#pragma once

#include "engine/data/data_asset.h"
#include "engine/data/template.h"
#include "engine/motion/tween.h"
#include "features/secret_recipe/secret_recipe_event_data.h"

namespace Engine {
class SpriteRenderer;
}

namespace Game {

/// The pan shows the whole recipe: what is found already, and the shadows of what isn't. When it is full its lid
/// comes, and it is shaken over the flame.
class SecretRecipePanMapController : public Engine::Component {
 public:
  void GeneratePanMap(const SecretRecipeStageData& stage, const IngredientSettingsSO& settings, int stageIndex);
  void Clear();

  /// Where an ingredient belongs, in the world, and how large it lies there.
  struct Place {
    Engine::Vec2 position;
    float scale = 1;
  };
  Place PlaceOf(const PlacedIngredient& ingredient) const;
  Engine::Object& Pieces() const { return *panTransform; }
  /// It lies there now.
  void Colorize(const PlacedIngredient& ingredient);

  // Each gives how long it takes.
  float CloseLid(std::function<void()> onClosed);
  float OpenLid();
  float PlayPanCookingAnimation();
  /// Everything back to where it rests.
  void Halt();

 protected:
  void OnCreate() override;

 private:
  struct Piece {
    Engine::Ref<Engine::Object> object;
    BoardCell corner;
  };
  const Piece* Find(const PlacedIngredient& ingredient) const;
  Engine::Sequence Twirl() const;

  Engine::Template pieceTemplate;
  const SecretRecipePanIngredientsColorSettingsSO* panIngredientsColorSettingsSo = nullptr;
  Engine::Ref<Engine::Object> panTransform, panLid;

  std::vector<Piece> pieces;
  float scale = 1;
  Engine::Vec3 panRest, lidRest;
  Engine::Tween lidSequence, cookingSequence;
  BOOST_DESCRIBE_CLASS(SecretRecipePanMapController, (), (), (),
                       (pieceTemplate, panIngredientsColorSettingsSo, panTransform, panLid))
};

/// On the board and in the pan alike.
void ShowIngredient(Engine::SpriteRenderer& renderer, std::string_view sprite, const PlacedIngredient& ingredient);

}  // namespace Game
