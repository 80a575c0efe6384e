#pragma once

#include <string>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/template.h"
#include "features/mini_games/mini_game_input.h"

namespace Engine {
class ClipPlayer;
}

namespace Game {

struct CauldronVisualSettings;

/// What is drawn over what on the board.
enum class CauldronSortingOrder { SlotArea = 0, InputArea = 1, WorldCanvas = 2, FrontPage = 3, Flying = 4 };

/// Ends at the latest with that component, and can be waited for.
inline Engine::Task<> Owned(Engine::Component& by, Engine::Task<> task) {
  by.StartRoutine(task);
  return task;
}

/// An ingredient: a sticker that sits in a slot, which is its parent.
class CauldronRowItem : public Engine::Component, public IMiniGameTappable {
 public:
  /// It can't be taken from where it is any more.
  bool isEvaluated = false;

  void Initialize(const std::string& ingredient);
  const std::string& Id() const { return id; }
  bool IsMoving() const { return isMoving; }
  void OnTapped() override;
  void SetSortingOrder(CauldronSortingOrder order);

  /// The sticker peels off, flies there and presses on.
  Engine::Task<> MoveToSlot(Engine::Object& slot, CauldronSortingOrder arrived, float seconds) {
    return Owned(*this, Move(slot, arrived, seconds));
  }
  /// On its place in the book.
  Engine::Task<> FlyToBook(Engine::Object& place, CauldronSortingOrder arrived, bool bendsLeft) {
    return Owned(*this, Fly(place, arrived, bendsLeft));
  }
  Engine::Task<> PlayCorrectAnimation();
  Engine::Task<> PlayIncorrectAnimation();
  void SetIncorrectVisualImmediate();

 private:
  Engine::Task<> PlayClip(const char* clip, float speed);
  Engine::Task<> Move(Engine::Ref<Engine::Object> slot, CauldronSortingOrder arrived, float seconds);
  Engine::Task<> Fly(Engine::Ref<Engine::Object> place, CauldronSortingOrder arrived, bool bendsLeft);
  /// Its paper's.
  Engine::Color Color() const;
  void Tear();

  const CauldronVisualSettings* visualSettings = nullptr;
  Engine::Ref<Engine::ClipPlayer> whole, torn;
  /// Bits of paper, and what follows it into the book.
  Engine::Template tornEffect, trail;
  float inCauldronScale = 0.95f;

  std::string id;
  bool isMoving = false;
  BOOST_DESCRIBE_CLASS(CauldronRowItem, (), (), (),
                       (visualSettings, whole, torn, tornEffect, trail, inCauldronScale))
};

}  // namespace Game
