#pragma once

#include "app/game_types.h"

namespace Game {

/// A manager whose event pays more for a won level while the multiplier runs. Whoever multiplies by
/// `GetCurrentMultiplierBoosterAmount` says so here, and the multiplier's explanation shows it.
class IMultipliedEvent {
 public:
  virtual ~IMultipliedEvent() = default;
  virtual GameEventType MultipliedEvent() const = 0;
  /// There is something to earn now.
  virtual bool IsMultiplied() const = 0;
};

}  // namespace Game
