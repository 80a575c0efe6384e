#pragma once

#include <vector>

#include "menu/saga_map_item.h"

namespace UI {

/// The path of the next levels on the home panel: the one to play now in front, those that follow further away.
/// After a won level everything moves on by one place.
class SagaMap : public Engine::Component {
 public:
  struct Arrival {
    /// Of the level to play now and those after it.
    std::vector<Game::LevelDifficulty> nextLevels;
    int currentLevelNumber = 0, previousLevelNumber = 0;
    bool isLeagueStatusChanged = false;
    Game::ReturnToMenuState returnState = Game::ReturnToMenuState::Loading;
  };
  /// Stands still, or moves when the player comes from a won level.
  void AdjustSagaMap(const Arrival& arrival);
  int GetSagaMapItemCount() const { return static_cast<int>(sagaMapItems.size()); }

 protected:
  void OnDisable() override;

 private:
  using Difficulties = std::vector<Game::LevelDifficulty>;

  static bool IsMovingOn(const Arrival& arrival);
  SagaMapItemData DataFor(int index, const Difficulties& difficulties, int firstLevelNumber) const;
  void UpdateSagaMap(const Difficulties& next, int currentLevel);
  void UpdateSagaMapWithAnimation(Game::LevelDifficulty previous, const Difficulties& next, int currentLevel);
  void SetMoving(bool to);
  void MoveFigure();

  /// The first one is the level to play now.
  std::vector<Engine::Ref<SagaMapItem>> sagaMapItems;
  /// Swallows touches while everything moves.
  Engine::Ref<Engine::Object> raycastBlockerImage;
  /// Who sits on the first seat.
  Engine::Ref<Engine::Object> figure;
  Engine::Vec2 figurePlace;
  Engine::Tween figureMovement;
  BOOST_DESCRIBE_CLASS(SagaMap, (), (), (), (sagaMapItems, raycastBlockerImage, figure, figurePlace))
};

}  // namespace UI
