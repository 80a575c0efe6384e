/*
 * Runs the start of the game with small scenes and two managers written for the test, and checks
 * the order of its steps, its time limits, a restored save and a sudden end. Managers and
 * listeners add a word to one shared story as they are called, and the tests compare it with the
 * expected order. Start must be built inside an OwnFolder, so that its save begins empty.
 */
#include "start/startup_scene.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>

#include "app/analytics/event_log.h"
#include "app/app_manager.h"
#include "app/diff_info.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/i_manager.h"
#include "app/signals.h"
#include "engine/core/application.h"
#include "engine/core/guard.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/data/asset_folder.h"
#include "engine/data/register.h"
#include "sdk/core/remote_config_source.h"
#include "sdk/core/save_manager.h"
#include "support/own_folder.h"

namespace Game {
namespace {

// Shared by the managers, which the scene creates by name and which therefore can't be handed a
// place to write. Each Start empties it.
std::vector<std::string> story;

struct EarlyManager : Engine::Component, IManager {
  // Comes before LateManager, although its file b.json stands after a.json: the priority decides,
  // not the name.
  int Priority() const override { return -1; }
  void OnRemoteConfigLoaded() override { story.push_back("early remote"); }
  // One manager's failure must not stop the start: LateManager is still expected to initialise
  // after it.
  void Initialize() override { throw std::runtime_error("this one is broken"); }
  BOOST_DESCRIBE_CLASS(EarlyManager, (), (), (), ())
};
COMPONENT(EarlyManager)

struct LateManager : Engine::Component, IManager, IPreMenuReadinessProvider {
  void OnRemoteConfigLoaded() override { story.push_back("late remote"); }
  void Initialize() override { story.push_back("late initialise"); }
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason) override { story.push_back("late refetch"); }
  // Ready too late
  Engine::Task<> WaitForReadinessAsync() override {
    story.push_back("late gate");
    return Engine::UnscaledSeconds(3);
  }
  // Less than the 3 seconds the gate takes, so the start has to go on without it.
  float ReadinessTimeoutSeconds() const override { return 2; }
  BOOST_DESCRIBE_CLASS(LateManager, (), (), (), ())
};
COMPONENT(LateManager)

/// The whole start of the game, on a clock of its own.
struct Start {
  Engine::AssetFolder assets;
  Engine::World world;
  Engine::Owner listener;

  // Files, the fetch mode and listeners are all set before the startup scene is built, so that its
  // first steps are already heard.
  explicit Start(std::string_view fetchMode = "success") {
    story.clear();
    assets.Write("ui/scenes/startup.json", R"({"name": "Startup", "components": {"StartupScene": {}}})");
    assets.Write("ui/scenes/sdk.json", R"({"name": "SDK", "components": {"MarketingSDK": {}}})");
    assets.Write("ui/scenes/game.json",
                 R"({"name": "Game", "components": {"AppManager": {}, "Wallet": {}, "Session": {}}})");
    assets.Write("ui/managers/a.json", R"({"name": "Late", "components": {"LateManager": {}}})");
    assets.Write("ui/managers/b.json", R"({"name": "Early", "components": {"EarlyManager": {}}})");
    SDK::RemoteConfigSource::Override("RemoteConfigFetchMode", std::string(fetchMode));
    Tell<LoadingFinished>("loading finished");
    Tell<AllManagersInitialized>("initialised");
    Tell<RemoteConfigFetched>("remote fetched");
    Tell<Common::AppStartDelayCompleted>("first menu");
    listener.Listen<AppStateChanged>([](AppState, AppState to) { story.emplace_back(Engine::NameOf(to)); });
    Engine::Template::Load("scenes/startup").Build(nullptr);
  }
  template <class S>
  void Tell(const char* what) {
    listener.Listen<S>([what] { story.emplace_back(what); });
  }
  /// Seconds until the loading screen is over.
  float Loading() {
    // Looks before each step of 0.1 seconds. After 20 seconds it gives -1, which lies outside the
    // range that the tests allow.
    for (float seconds = 0; seconds < 20; seconds += 0.1f, world.Run(0.1f))
      if (std::ranges::count(story, "loading finished")) return seconds;
    return -1;
  }
};

TEST(Startup, GoesThroughItsGatesInOrder) {
  const Engine::OwnFolder folder;
  Start start;
  EXPECT_NEAR(start.Loading(), 3, 0.3f);
  start.world.Run(1);
  // One second after loading the gate is still closed. The next 1.5 make 2.5, past the limit of 2
  // but short of the 3 that the gate needs, so it is the limit that opens the menu.
  EXPECT_EQ(AppManager::CurrentAppState(), AppState::Loading);
  start.world.Run(1.5f);
  const std::vector<std::string> expected{
      "Loading",     "loading finished", "early remote",   "late remote", "late initialise",
      "initialised", "late gate",        "remote fetched", "Menu",        "first menu"};
  EXPECT_EQ(story, expected);
  EXPECT_EQ(start.world.Find("Startup"), nullptr);
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), 200);

  // After the start, a new fetch reaches the manager within the signal.
  Engine::Dispatch<RemoteConfigRefetchedAfterInitialize>(RemoteFetchReason::Segment);
  EXPECT_EQ(story.back(), "late refetch");
  start.world.Run(1);
}

TEST(Startup, WaitsForRemoteValuesOnlySoLong) {
  const Engine::OwnFolder folder;
  Start start("never");
  // Without an answer the loading screen lasts 6 seconds instead of 3, then the game goes on with
  // what it has.
  EXPECT_NEAR(start.Loading(), 6, 0.3f);
  start.world.Run(4);
}

TEST(Startup, ARestoredSaveStartsTheGameAnew) {
  const Engine::OwnFolder folder;
  Start start;
  start.Loading();
  start.world.Run(4);
  GlobalSaveData::Gold.SetAmount(30);
  const std::string save = SDK::SaveManager::Export();
  // Differs from the exported 30, so the check at the end can tell the restored amount from the
  // one in memory.
  GlobalSaveData::Gold.SetAmount(1);
  // A Ref turns false when its object is destroyed, which shows that the old scene is really gone.
  const Engine::Ref<AppManager> before = AppManager::Instance();
  SDK::SaveManager::Restore(save);
  start.world.Run(0.1f);
  EXPECT_FALSE(before);
  start.world.Run(8);
  EXPECT_EQ(AppManager::CurrentAppState(), AppState::Menu);
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), 30);
  // The new start after a restore doesn't count as another session.
  EXPECT_EQ(GlobalSaveData::AppSessionCount, 1);
  EXPECT_EQ(EventLog::Count("save_restored_game"), 1);
}

/// Runs the game in a process of its own, which ends without a word.
void RunAndKill(const std::function<void()>& play) {
  // The child works in the same folder as the test, so its files can be read afterwards, while its
  // changes to static data are lost with it.
  const pid_t child = ::fork();
  if (child == 0) {
    // Keeps an exception from climbing into the child's copy of the test runner. SIGKILL then ends
    // it without destructors or exit handlers, so what isn't on disk is lost.
    Engine::Guarded("the killed game", play);
    ::kill(::getpid(), SIGKILL);
  }
  int status = 0;
  ::waitpid(child, &status, 0);
  // True only if a signal ended the child, not if it left by itself.
  EXPECT_TRUE(WIFSIGNALED(status));
}

TEST(Startup, AKillTakesNothingAndPaysNothingTwice) {
  const Engine::OwnFolder folder;
  for (int run = 0; run < 3; ++run)
    RunAndKill([&] {
      Start start;
      start.Loading();
      start.world.Run(3);
      GlobalSaveData::Gold.Add(7, DiffInfo{DiffReason::store, DiffReasonAction::buy});
      // The frame after the payment is the last chance to write it before the kill.
      start.world.RunFrame(0);
    });
  Start start;
  start.Loading();
  start.world.Run(4);
  // 200 to begin with and 7 from each killed run make 221. Starting gold paid again, or a lost
  // payment, would change the sum.
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), 200 + 3 * 7);
  // Three events from the store and one other: the runs must neither lose an event nor send it
  // again.
  EXPECT_EQ(EventLog::Count("diff"), 4);
  EXPECT_EQ(EventLog::Count("diff/reason=store"), 3);
}

}  // namespace
}  // namespace Game
