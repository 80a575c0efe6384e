#pragma once

#include <functional>

#include "engine/core/geometry.h"

namespace UI {

/// How clues are written: the size of their letters, and how much of the usual air lies between them.
struct CluesLook {
  float letters = 38, air = 1;
  constexpr bool operator==(const CluesLook&) const = default;
};

/// What a level wants to show beside its board.
struct LevelNeeds {
  /// Of all clues together with what lies around them, in a panel so wide.
  std::function<float(const CluesLook&, float panelWidth)> cluesHeight;
  /// The strip on which everybody waits, and the helpers; nothing where there are none.
  Engine::Vec2 people, helpers;
};

/// How a level shares the screen. All clues are seen at once: for their sake rows move together first, then letters
/// get smaller, then the board. What is left over goes to the people and to the scene.
///
/// The panel with clues and people hangs at the lower edge; in wide windows it stands to the right of the board.
struct LevelLayout {
  /// No clue is written smaller.
  static constexpr float LeastLetters = 28;

  static LevelLayout For(Engine::Vec2 canvas, const LevelNeeds& needs);

  /// In canvas units from the lower left. The whole board fits into its room, and the scene goes on around it.
  Engine::Rect boardRoom, panel;
  CluesLook clues;
  /// Of the deck with people and helpers.
  float deckScale = 1;
  bool isPanelBeside = false;
  /// Beside the people instead of below them, where height is dear.
  bool areHelpersBeside = false;
};

}  // namespace UI
