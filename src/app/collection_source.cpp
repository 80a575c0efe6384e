#include "app/collection_source.h"

#include "app/game_event_types.h"

namespace Game {

CollectionElementUnlockType FinishOfMiniGame(MiniGameType game) {
  using T = CollectionElementUnlockType;
  switch (game) {
    case MiniGameType::Quillfen:
      return T::CauldronFinish;
    case MiniGameType::ClueHunt:
      return T::ClueHuntFinish;
    case MiniGameType::DuneRampart:
      return T::BrickBreakerFinish;
    case MiniGameType::SecretRecipe:
      return T::SecretRecipeFinish;
    case MiniGameType::CarnivalCatch:
      return T::CarnivalCatchFinish;
  }
  return T::None;
}

}  // namespace Game
