#pragma once

#include "level/gameplay/level_based_gameplay_window.h"

namespace UI {

/// The episodes of series.
class SeriesBasedGameplayWindow : public LevelBasedGameplayWindow {
 protected:
  void SetLevelText() override;
  BOOST_DESCRIBE_CLASS(SeriesBasedGameplayWindow, (LevelBasedGameplayWindow), (), (), ())
};

}  // namespace UI
