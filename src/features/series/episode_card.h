#pragma once

#include <memory>

namespace Game {
class SeriesBasedGameplayStartConfig;
}

namespace UI {

struct PreLevelPopupProperties;

/// Opens the popup before a level for an episode; `isNext` when the one before it was just won.
std::shared_ptr<PreLevelPopupProperties> MakeEpisodeProperties(
    std::shared_ptr<Game::SeriesBasedGameplayStartConfig> config, bool isNext = false);

}  // namespace UI
