#pragma once

#include <string>

#include "engine/graphics/post_process_settings.h"

namespace Game {

/// The light in which a board is shown; see assets/data/looks.
struct PostProcessDataSO : Engine::PostProcessSettings {
  /// Which kinds of effects it has, in words.
  std::string GetEnabledParams() const;
  BOOST_DESCRIBE_CLASS(PostProcessDataSO, (Engine::PostProcessSettings), (), (), ())
};

}  // namespace Game
