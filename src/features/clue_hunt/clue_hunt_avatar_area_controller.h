#pragma once

#include <utility>
#include <vector>

#include "engine/data/template.h"
#include "features/clue_hunt/clue_hunt_avatar_slot.h"

namespace Game {
class ClueHuntLevel;
}

namespace UI {

/// Everybody who may be the one, in rows. Shows what the level says, and animates what has changed since.
class ClueHuntAvatarAreaController : public Engine::Component {
 public:
  /// New cards; before the next search all of them are out of sight.
  void InitializeAvatarItems(const Game::ClueHuntLevel& level, bool isNextLevel);
  /// Smaller where there is less room. Gives the height that they take.
  float Arrange(float room);
  void SetInteractables(bool to);

  /// Those who were ruled out since sink one after another, in any order.
  void UpdateAvatarItems(const Game::ClueHuntLevel& level);
  /// They only turn pale.
  void PlayAvatarFadeAnimations(const Game::ClueHuntLevel& level);
  /// Those of them that nobody has waited for.
  std::vector<Engine::Tween> TakeAvatarItemAnims() { return std::exchange(running, {}); }
  /// The one who is left.
  Engine::Tween PlayCorrectAvatarAnim();

  // Between two searches: down, and up again, row by row from the bottom.
  std::vector<Engine::Tween> PlayPreNextLevelAnim();
  std::vector<Engine::Tween> PlayNextLevelAnim();

 private:
  using Slot = Engine::Ref<ClueHuntAvatarSlot>;
  std::vector<Slot> Changed(const Game::ClueHuntLevel& level) const;
  int RowCount() const;
  /// Of all cards, before they are made to fit.
  Engine::Vec2 WholeSize() const;
  float ScaleFor(float room) const;

  Engine::Template avatarTemplate;
  Engine::Vec2 cellSize{224, 250}, spacing{18, 11};

  /// All that were ever needed; the first `shown` are seen.
  std::vector<Slot> slots;
  int shown = 0, levelColumns = 4, columns = 4;
  std::vector<Engine::Tween> running;
  BOOST_DESCRIBE_CLASS(ClueHuntAvatarAreaController, (), (), (), (avatarTemplate, cellSize, spacing))
};

}  // namespace UI
