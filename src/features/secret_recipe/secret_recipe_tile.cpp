/*
 * Shows one cushion of the board and hands taps on it to the stage controller found among its
 * parents. Initialize gives it shadows toward its neighbours, and Open and OnNeighbourOpened take
 * them away again.
 */
#include "features/secret_recipe/secret_recipe_tile.h"

#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "features/secret_recipe/secret_recipe_stage_controller.h"

namespace Game {

COMPONENT(SecretRecipeTile)

void SecretRecipeTile::Initialize(BoardCell at, const SecretRecipeStageData& stage) {
  cell = at;
  // A shadow needs a cell of the board on that side, so a tile at the left rim has no left one.
  shadowUp->SetActive(stage.Contains({at.x, at.y + 1}));
  shadowDown->SetActive(stage.Contains({at.x, at.y - 1}));
  shadowLeft->SetActive(stage.Contains({at.x - 1, at.y}));
  shadowRight->SetActive(stage.Contains({at.x + 1, at.y}));
}

void SecretRecipeTile::OnTapped() {
  // Until Open is called, each tap goes on to the controller.
  if (!isOpen) Self().GetInParents<SecretRecipeStageController>()->OnTileTapped(*this);
}

void SecretRecipeTile::Open() {
  isOpen = true;
  for (const auto& part : {cover, shadowUp, shadowDown, shadowLeft, shadowRight}) part->SetActive(false);
}

void SecretRecipeTile::Flinch() { Engine::PunchScale(*cover, {-0.08f, -0.08f, 0}, 0.28f, 6, 0.6f); }

void SecretRecipeTile::Burst() {
  for (auto* emitter : burst->AllInChildren<Engine::ParticleEmitter>()) emitter->Play();
}

void SecretRecipeTile::OnNeighbourOpened(BoardCell direction) {
  // The sideways part decides first: {-1, 0} hides the left shadow, {0, 1} the upper one.
  const auto& shadow = direction.x > 0   ? shadowRight
                       : direction.x < 0 ? shadowLeft
                       : direction.y > 0 ? shadowUp
                                         : shadowDown;
  shadow->SetActive(false);
}

}  // namespace Game
