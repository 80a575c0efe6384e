#include "events/framework/event_queue_manager.h"

#include <gtest/gtest.h>

#include <optional>
#include <stdexcept>

#include "app/signals.h"
#include "engine/core/clock.h"
#include "engine/core/world.h"
#include "events/framework/event_calendar.h"
#include "events/framework/game_event_id.h"
#include "sdk/core/save_manager.h"
#include "support/own_folder.h"

namespace Game {
namespace {

using Engine::Clock;
using Engine::DateTime;
using Id = GameEventID;

DateTime September(int day, int hour = 8, int minute = 0, int second = 0) {
  return DateTime(2025, 9, day, hour, minute, second, DateTime::Kind::Utc);
}

/// Runs whenever the queue lets it, until somebody ends it.
class StandIn : public BaseEventManager {
 public:
  explicit StandIn(Id id) : id(id) {}
  Id GameEventID() const override { return id; }
  bool IsEventOnGoing() const override { return isOnGoing; }
  DateTime CurrentEventEndTime() const override { return end; }
  // All three calls lead to the same decision; the flag tells which of the two passes is being
  // made.
  void OnAllEventManagersInitialized(bool checkingBackup) override { Begin(checkingBackup); }
  void TryToStartEventAfterAnotherEventFinished(bool checkingBackup) override { Begin(checkingBackup); }
  void OnLiveOpsReset(bool checkingBackup) override { Begin(checkingBackup); }
  void ResetOnChangeInEventQueue() override { ++resets; }
  void OnNeedToCheckCanTerminateEventOnResetTime() override {
    // An event is still running in its last second and ends at the first reset after it.
    if (Clock::UtcNow() > end) isOnGoing = false;
  }
  void FinishEarly() {
    isOnGoing = false;
    // Must come before the signal: the queue may ask every event again while it is being sent, and
    // this mark keeps the finished one from starting anew.
    SetEventFinishedEarlyThisCycle(true);
    FireEventFinishedCompletely();
  }

  bool isOnGoing = false, isAvailable = true, fails = false;
  // `passes` counts the calls in which it was this event's turn, whether or not it started.
  int passes = 0, resets = 0;
  DateTime end = DateTime::Min;

 protected:
  FeatureUnlock Unlocking() const override { return {isUnlocked, isAvailable, ""}; }

 private:
  void Begin(bool checkingBackup) {
    // Thrown before anything changes, so a broken event never counts as running.
    if (fails) throw std::runtime_error("a broken event");
    // Lets the event act in one of the two passes, depending on whether it is the main event or a
    // backup at the time.
    if (!ShouldCheckEvent(checkingBackup)) return;
    ++passes;
    if (isOnGoing || !isAvailable || IsEventFinishedEarlyThisCycle() || !IsEventActiveInQueue()) return;
    isOnGoing = true;
    // The end comes from the calendar, not from the time of the start: begun on the 20th at 9:30,
    // Cauldron still ends on the 22nd at 7:59:59.
    end = EventQueueUtilsHelper::CalculateEventFinishDate(id);
  }
  const Id id;
  mutable bool isUnlocked = true;
  BOOST_DESCRIBE_CLASS(StandIn, (BaseEventManager), (), (), ())
};

struct EventQueue : testing::Test {
  EventQueue() {
    EventQueueRemoteConfig::EventGroupJson =
        R"({"games": {"eventIDList": "Cauldron_0|7,NoEvent_0|3,ClueHunt_0|4", "backupList": "BrickBreaker_0|7"}})";
  }
  ~EventQueue() override {
    EventQueueRemoteConfig::EventGroupJson.clear();
    Clock::UseDeviceTime();
  }
  /// A new run, with what was saved. `prepare` comes before the events hear anything.
  void Start(DateTime when, const std::function<void()>& prepare = nullptr) {
    // Set before anything is built, since the queue and the events go by this clock.
    Clock::Set(when);
    world.reset();
    world.emplace();
    SDK::SaveManager::Load();
    auto& app = Engine::Object::Make("App");
    app.Add<AppManager>();
    queue = &app.Add<EventQueueManager>();
    cauldron = &app.Add<StandIn>(Id::Cauldron);
    bricks = &app.Add<StandIn>(Id::BrickBreaker);
    clues = &app.Add<StandIn>(Id::ClueHunt);
    // StandIn saves nothing of its own, so a test restores the state of a running event here,
    // before the queue looks at it.
    if (prepare) prepare();
    // The groups must be known before Initialize asks the events whether they are active.
    queue->OnRemoteConfigLoaded();
    queue->Initialize();
  }
  void Reset(DateTime when) {
    Clock::Set(when);
    Engine::Dispatch<Common::LiveOpsReset>();
  }
  std::string Running() const {
    std::string running;
    // The order is fixed, and a space follows each name, so the expected texts end in one.
    for (const auto* event : {cauldron, bricks, clues})
      if (event->isOnGoing) running += std::string(Engine::NameOf(event->GameEventID())) + " ";
    return running;
  }

  // Declared before the world and thus destroyed after it, so the folder is still there while the
  // world shuts down.
  Engine::OwnFolder folder;
  std::optional<Engine::World> world;
  // These point into the world, and each Start replaces them.
  EventQueueManager* queue = nullptr;
  StandIn *cauldron = nullptr, *bricks = nullptr, *clues = nullptr;
};

TEST_F(EventQueue, RunsEachEventOnItsDays) {
  Start(September(20, 9, 30));
  EXPECT_EQ(Running(), "Cauldron ");
  EXPECT_EQ(cauldron->end, September(22, 7, 59, 59));
  // The first plan counts as a change, so the event is reset once.
  EXPECT_EQ(cauldron->resets, 1);
  const std::string slot = cauldron->GameEventHashIDInGroup();
  EXPECT_FALSE(slot.empty());
  Reset(September(22));
  EXPECT_EQ(Running(), "");
  Reset(September(25));
  EXPECT_EQ(Running(), "ClueHunt ");
  // Everybody acts in one of the two passes.
  for (const auto* event : {cauldron, bricks, clues}) EXPECT_EQ(event->passes, 3);
}

TEST_F(EventQueue, LetsABackupTakeOverWhenEnoughTimeIsLeft) {
  // Cauldron would end at 7:59:59. Finished at 6:58:59 it leaves 61 minutes and the backup starts;
  // at 6:59:59 exactly 60 are left, which is too few.
  for (const auto& [finished, expected] :
       {std::pair{September(22, 6, 58, 59), "BrickBreaker "}, {September(22, 6, 59, 59), ""}}) {
    Start(September(20, 9, 30));
    Clock::Set(finished);
    cauldron->FinishEarly();
    EXPECT_EQ(Running(), expected) << finished.ToIso();
    // The same after a kill.
    const DateTime end = cauldron->end;
    Start(finished, [&] {
      cauldron->end = end;
      cauldron->isOnGoing = true;
    });
    // The event that was running goes on, and the backup must not start beside it.
    EXPECT_EQ(Running(), "Cauldron ");
    cauldron->FinishEarly();
    EXPECT_EQ(Running(), expected) << finished.ToIso();
  }
  // A main event that isn't available gives way at once, without having to finish.
  Start(September(15), [this] { cauldron->isAvailable = false; });
  EXPECT_EQ(Running(), "BrickBreaker ");
}

TEST_F(EventQueue, ChangesAGroupOnlyWhileNoneOfItsEventsRuns) {
  Start(September(20, 9, 30));
  EventQueueRemoteConfig::EventGroupJson =
      R"({"games": {"eventIDList": "ClueHunt_0|14", "backupList": "BrickBreaker_0|14"}, "rare": {"eventIDList": "NoEvent_0|13,Cauldron_0|1"}})";
  // Cauldron is in the middle of its slot when the new plan arrives, so "games" keeps the old one.
  Start(September(21), [this] {
    cauldron->isOnGoing = true;
    cauldron->end = September(22, 7, 59, 59);
  });
  EXPECT_EQ(Running(), "Cauldron ");
  EXPECT_EQ(queue->GetActiveEventForGroup(Id::Cauldron, September(21)).main, Id::Cauldron);
  EXPECT_EQ(cauldron->resets, 0);
  Reset(September(22));
  // The reset ends Cauldron, which frees the group. In the new plan ClueHunt holds all 14 days,
  // the 22nd among them.
  EXPECT_EQ(Running(), "ClueHunt ");
  EXPECT_EQ(cauldron->resets, 1);
  EXPECT_EQ(EventQueueUtilsHelper::FindQueueGroupOfEvent(Id::Cauldron, true), "rare");
  // Now the period of "rare", 13 + 1. BalloonRise is in no group and gets 7.
  EXPECT_EQ(queue->GetPeriodOfTheGroup(Id::Cauldron), 14);
  EXPECT_EQ(queue->GetPeriodOfTheGroup(Id::BalloonRise), 7);
}

TEST_F(EventQueue, GoesOnWhenOneEventOrARemoteTextIsBroken) {
  Start(September(25), [this] { cauldron->fails = true; });
  // The exception from Cauldron must not keep the events after it from their turn.
  EXPECT_EQ(Running(), "ClueHunt ");
  EventQueueRemoteConfig::EventGroupJson = "{\"games\": 7";
  Start(September(25));
  // With a text that can't be read there are no groups to hold anybody back, so all three run,
  // whatever the day.
  EXPECT_EQ(Running(), "Cauldron BrickBreaker ClueHunt ");
}

}  // namespace
}  // namespace Game
