#pragma once

#include "app/app_manager.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "sdk/core/remote_config_source.h"

namespace Game {

/// The real game from its start to its first menu or level. The test keeps the data folder. The journey is off, and
/// nobody asks whether the game may ring: both would stand in front of what is looked for.
struct PlayedGame {
  Engine::World world;

  PlayedGame() {
    SDK::RemoteConfigSource::Override("InitialStartingCoin", "500");
    SDK::RemoteConfigSource::Override("JourneyAvailable", "false");
    SDK::RemoteConfigSource::Override("NotificationPermissionRequestSession", "1000");
    Engine::Template::Load("scenes/startup").Build(nullptr);
    for (float seconds = 0; seconds < 20 && AppManager::CurrentAppState() <= AppState::Loading; seconds += 0.1f)
      world.Run(0.1f);
  }
  ~PlayedGame() { world.RunFrame(0); }
};

}  // namespace Game
