#pragma once

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "features/mini_games/mini_game_input.h"
#include "features/secret_recipe/secret_recipe_stage_data.h"

namespace Game {

/// A cushion of the bench. Between two that touch lies a shadow, which both of them have.
class SecretRecipeTile : public Engine::Component, public IMiniGameTappable {
 public:
  void Initialize(BoardCell at, const SecretRecipeStageData& stage);
  BoardCell Cell() const { return cell; }
  void OnTapped() override;

  /// It is gone; what lies below is seen.
  bool IsOpen() const { return isOpen; }
  void Open();
  /// Answers a touch at once, before the mallet comes down.
  void Flinch();
  void Burst();
  /// The cushion in that direction is gone.
  void OnNeighbourOpened(BoardCell direction);

 private:
  Engine::Ref<Engine::Object> cover, shadowUp, shadowDown, shadowLeft, shadowRight, burst;

  BoardCell cell;
  bool isOpen = false;
  BOOST_DESCRIBE_CLASS(SecretRecipeTile, (), (), (), (cover, shadowUp, shadowDown, shadowLeft, shadowRight, burst))
};

}  // namespace Game
