#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace UI {

/// Hangs at the lower edge of the screen and reaches up to the board. Its deck, with the waiting characters and the
/// boosters, is as large as the clues above it allow, and as long as all who wait are seen at once.
class LowerPanel : public Engine::Component {
 public:
  /// All clues are so high together, and the waiting characters so wide.
  void FitFor(float cluesHeight, float charactersWidth);

 protected:
  void OnCreate() override;

 private:
  void Fit();

  Engine::Ref<Engine::Object> deck, aboveDeck;
  /// Over the edge of the board.
  float overlap = 0;
  /// What clues get at least, and what they may ask for.
  float leastRoomForClues = 300, mostRoomForClues = 560;
  /// The deck gets smaller than usual only where the screen is too low for the least room.
  float leastDeckScale = 0.65f, usualDeckScale = 0.82f, mostDeckScale = 1.2f;

  float cluesHeight = 300, charactersWidth = 0;
  BOOST_DESCRIBE_CLASS(LowerPanel, (), (), (), (deck, aboveDeck, overlap, leastRoomForClues, mostRoomForClues, leastDeckScale,
                        usualDeckScale, mostDeckScale))
};

}  // namespace UI
