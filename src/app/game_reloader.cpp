/*
 * Builds the tree of objects in which the game runs and tears it down for a new start. A reload
 * waits for a delayed call, destroys the roots except the one named SDK, clears signals and the
 * analytics helper, runs the caller's step and only then builds the startup scene.
 */
#include "app/game_reloader.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "engine/core/guard.h"
#include "engine/core/world.h"
#include "engine/data/assets.h"
#include "engine/data/template.h"
#include "engine/motion/delayed_call.h"

namespace Game {

Engine::Object& GameReloader::BuildGameScene() {
  Engine::Object& game = Engine::Template::Load("scenes/game").Build(nullptr);
  for (const std::string& manager : Engine::AssetNames("ui/managers", ".json"))
    Engine::Template::Load(manager).Build(&game);
  return game;
}

void GameReloader::ReloadGameScene(std::function<void()> between) {
  // Later: whoever asks for it is a part of what goes.
  Engine::CallLater(0,
                    [between = std::move(between)] {
                      // The references are gathered first, so the walk over the world's roots is
                      // finished before any of them is destroyed.
                      std::vector<Engine::Ref<Engine::Object>> roots;
                      for (const auto& root : Engine::World::Current().Roots())
                        if (root->Name() != "SDK") roots.emplace_back(*root);
                      // A root may already have gone with an earlier one, so each reference is
                      // tested before use.
                      for (const auto& root : roots)
                        if (root) root->DestroyNow();
                      Engine::SignalHub::ForgetAll();
                      TallybirdEventHelper::Dispose();
                      if (between) Engine::Guarded("between two scenes", between);
                      Engine::Template::Load("scenes/startup").Build(nullptr);
                    },
                    {.unscaled = true});
}

}  // namespace Game
