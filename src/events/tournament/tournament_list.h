#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/canvas/scroll_rect.h"
#include "engine/core/component.h"
#include "engine/data/template.h"

namespace Game {
class TournamentManagerBase;
}

namespace UI {

class TournamentListItem;

/// The standings of a tournament. The player's own row stays in view: while it is scrolled out, a copy of it stands at
/// the edge beyond which it lies.
class TournamentList : public Engine::Component {
 public:
  void Show(const Game::TournamentManagerBase& tournament);
  /// Jumps there.
  void ScrollToPlayer();
  /// Only the rows that can be seen.
  std::vector<TournamentListItem*> VisibleItems() const;

 protected:
  void OnCreate() override;

 private:
  void PlaceOwnRow();

  Engine::Template row;
  Engine::Ref<Engine::ScrollRect> scrollRect;
  Engine::Ref<TournamentListItem> ownRow;

  std::vector<Engine::Ref<TournamentListItem>> items;
  std::size_t playerPlace = 0;
  BOOST_DESCRIBE_CLASS(TournamentList, (), (), (), (row, scrollRect, ownRow))
};

}  // namespace UI
