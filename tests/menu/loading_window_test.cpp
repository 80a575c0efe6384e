/*
 * Runs the loading window in a simulated world and measures when it says that loading has
 * finished: about three seconds with the fetch mode "success", about six with "never".
 */
#include "menu/loading_window.h"

#include <gtest/gtest.h>

#include "app/signals.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "sdk/core/remote_config_source.h"
#include "support/own_folder.h"

namespace UI {
namespace {

/// Seconds until the game may begin.
float Wait(const char* fetchMode) {
  const Engine::OwnFolder folder;
  Engine::World world;
  SDK::RemoteConfigSource::Override("RemoteConfigFetchMode", fetchMode);
  Engine::Template::Load("scenes/sdk").Build(nullptr);
  bool finished = false;
  Engine::Owner listener;
  listener.Listen<LoadingFinished>([&] { finished = true; });
  Engine::Object::Make("Loading", nullptr, false).Add<LoadingWindow>().Show(nullptr);
  float seconds = 0;
  // A window that never reports ends the loop near 20, outside both tolerances, so the test fails
  // instead of hanging.
  for (; !finished && seconds < 20; seconds += 0.1f) world.Run(0.1f);
  return seconds;
}

TEST(LoadingWindow, WaitsForRemoteValuesOnlySoLong) {
  EXPECT_NEAR(Wait("success"), 3, 0.2f);
  EXPECT_NEAR(Wait("never"), 6, 0.2f);
}

}  // namespace
}  // namespace UI
