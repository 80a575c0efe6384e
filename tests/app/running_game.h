#pragma once

#include "app/app_manager.h"
#include "app/game_reloader.h"
#include "engine/core/clock.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "events/framework/base_event_manager.h"
#include "sdk/core/marketing_sdk_save.h"
#include "sdk/core/save_manager.h"
#include "support/own_folder.h"

namespace Game {

/// The game's scene with its own data, without the start before it. The clock stands at 2 March 2026, 12:00 UTC.
/// There are no live events but those that the test begins.
struct RunningGame {
  Engine::OwnFolder folder;
  Engine::World world;

  RunningGame() {
    Engine::Clock::Set(Engine::DateTime(2026, 3, 2, 12, 0, 0, Engine::DateTime::Kind::Utc));
    Engine::Clock::SetZone("UTC");
    SDK::SaveManager::Load();
    SDK::MarketingSDKSave::FirstSessionDateTime = Engine::Clock::UtcNow();
    GameReloader::BuildGameScene();
    for (BaseEventManager* event : AppManager::GetManagers<BaseEventManager>()) event->Self().DestroyNow();
  }
  ~RunningGame() {
    world.RunFrame(0);  // writes what is still marked
    Engine::Clock::UseDeviceTime();
  }
  /// A manager of assets/ui/managers as a start of the game makes it, with what was saved. Nothing is called yet.
  template <class Manager>
  static Manager* Begin(const std::string& name, Engine::DateTime when = Engine::Clock::UtcNow()) {
    if (auto* before = AppManager::GetManager<Manager>()) before->Self().DestroyNow();
    SDK::SaveManager::Load();
    Engine::Clock::Set(when);
    return Engine::Template::Load("managers/" + name).Build<Manager>(&AppManager::Instance()->Self());
  }
};

}  // namespace Game
