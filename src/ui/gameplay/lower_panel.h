#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace UI {

/// Hangs at the lower edge of the screen and reaches up to the board. Its deck, with the waiting characters and the
/// boosters, is larger on high screens, and smaller on low ones, where clues must still be read above it.
class LowerPanel : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  void Fit();

  Engine::Ref<Engine::Object> deck, aboveDeck;
  /// Over the edge of the board.
  float overlap = 0;
  float roomForClues = 300, generousRoomForClues = 560, leastDeckScale = 0.65f, mostDeckScale = 1.2f;
  BOOST_DESCRIBE_CLASS(LowerPanel, (), (), (), (deck, aboveDeck, overlap, roomForClues, generousRoomForClues, leastDeckScale,
                        mostDeckScale))
};

}  // namespace UI
