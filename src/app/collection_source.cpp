/*
 * Connects mini-games and the album's goals with the managers that serve them. Both searches walk
 * the managers in the order AppManager gives them and stop at the first that answers, so the
 * earlier one wins.
 */
#include "app/collection_source.h"

#include "app/app_manager.h"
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
  // Reached by a game that has no case above.
  return T::None;
}

const ICollectionSource* ICollectionSource::Find(CollectionElementUnlockType type) {
  for (const ICollectionSource* source : AppManager::GetManagers<ICollectionSource>())
    if (source->Earns(type)) return source;
  return nullptr;
}

// Doesn't ask Earns, so a manager may offer a screen for a goal that it doesn't earn at the
// moment.
std::optional<UI::ScreenId> ICollectionSource::FindOffer(CollectionElementUnlockType type) {
  for (const ICollectionSource* source : AppManager::GetManagers<ICollectionSource>())
    if (const auto offer = source->OfferOf(type)) return offer;
  return {};
}

}  // namespace Game
