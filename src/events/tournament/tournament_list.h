#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"

namespace Game {
class TournamentManagerBase;
}

namespace UI {

class OptimizedScrollRect;
class TournamentListItem;

/// The standings of a tournament. The player's own row stays in view, and leads to where the player stands.
class TournamentList : public Engine::Component {
 public:
  void Show(const Game::TournamentManagerBase& tournament);
  /// Jumps there.
  void ScrollToPlayer();
  /// Only the rows that can be seen.
  std::vector<TournamentListItem*> VisibleItems() const;

 private:
  Engine::Ref<OptimizedScrollRect> scrollRect;

  int playerPlace = -1;
  BOOST_DESCRIBE_CLASS(TournamentList, (), (), (), (scrollRect))
};

}  // namespace UI
