#pragma once

#include <memory>

namespace Game {

class IPlayOnConfigProvider;
class LevelBase;

/// What a lost day can be taken up again for: time when it ran out, hearts otherwise.
std::unique_ptr<IPlayOnConfigProvider> MakeDailyPlayOnConfigProvider(const LevelBase& level);

}  // namespace Game
