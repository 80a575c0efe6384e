#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace UI {

/// Hangs at the lower edge of the screen and reaches up to the board. On low screens its deck, with the waiting
/// characters and the boosters, gets smaller, so that clues can be read above it.
class LowerPanel : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  void Fit();

  Engine::Ref<Engine::Object> deck, aboveDeck;
  /// Over the edge of the board.
  float overlap = 0;
  float roomForClues = 300, leastDeckScale = 0.65f;
  BOOST_DESCRIBE_CLASS(LowerPanel, (), (), (), (deck, aboveDeck, overlap, roomForClues, leastDeckScale))
};

}  // namespace UI
