#pragma once

#include "app/game_reloader.h"
#include "engine/core/clock.h"
#include "engine/core/world.h"
#include "sdk/core/marketing_sdk_save.h"
#include "sdk/core/save_manager.h"
#include "support/own_folder.h"

namespace Game {

/// The game's scene with its own data, without the start before it. The clock stands at 2 March 2026, 12:00 UTC.
struct RunningGame {
  Engine::OwnFolder folder;
  Engine::World world;

  RunningGame() {
    Engine::Clock::Set(Engine::DateTime(2026, 3, 2, 12, 0, 0, Engine::DateTime::Kind::Utc));
    Engine::Clock::SetZone("UTC");
    SDK::SaveManager::Load();
    SDK::MarketingSDKSave::FirstSessionDateTime = Engine::Clock::UtcNow();
    GameReloader::BuildGameScene();
  }
  ~RunningGame() {
    world.RunFrame(0);  // writes what is still marked
    Engine::Clock::UseDeviceTime();
  }
};

}  // namespace Game
