// A whole event, with nothing in it but what is new about it. Whoever writes the next one may begin here.

#include <gtest/gtest.h>

#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "engine/shell/debug_options.h"
#include "events/framework/base_event_manager.h"
#include "events/framework/counted_levels.h"
#include "events/framework/deadline.h"
#include "events/framework/event_analytics.h"
#include "events/framework/event_calendar.h"
#include "events/framework/event_claims.h"
#include "events/framework/event_queue_manager.h"

namespace Game {
namespace {

// The values are static and a test switches HarvestAvailable, so it has to leave it true for the
// others. Days 6 and 7 are Saturday and Sunday.
struct HarvestRemoteConfig {
  static inline std::string HarvestUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":5}]}]})";
  static inline std::string HarvestDays = "6,7";
  static inline bool HarvestAvailable = true;
  BOOST_DESCRIBE_CLASS(HarvestRemoteConfig, (), (HarvestUnlockConditionsJson, HarvestDays, HarvestAvailable), (),
                       ())
};

struct HarvestSaveData {
  static inline bool Unlocked = false, IsOnGoing = false;
  static inline int Apples = 0;
  static inline std::vector<bool> Claimed;
  static inline Engine::DateTime EndDate = Engine::DateTime::Min;
  BOOST_DESCRIBE_CLASS(HarvestSaveData, (), (Unlocked, IsOnGoing, Apples, Claimed, EndDate), (), ())
};

REMOTE_CLASS(HarvestRemoteConfig)
SAVED_CLASS(HarvestSaveData)

using Save = HarvestSaveData;
using Config = HarvestRemoteConfig;

constexpr EventAnalytics Analytics{"harvest", "apples"};
constexpr int Baskets = 3;

/// At the weekend every won level is an apple, and every apple fills a basket with coins.
class HarvestManager : public BaseEventManager {
 public:
  Game::GameEventID GameEventID() const override { return static_cast<Game::GameEventID>(77); }
  bool IsEventOnGoing() const override { return Save::IsOnGoing; }
  Engine::DateTime CurrentEventEndTime() const override { return Save::EndDate; }
  // Apples aren't capped when levels are won, hence the comparison with >= and not with ==.
  bool IsCurrentEventCompleted() const override { return Save::Apples >= Baskets; }

  // Baskets count from 0, so basket 1 takes two apples. With 2 apples, baskets 0 and 1 can be
  // claimed and 2 can't. The apples are checked first; the reward is handed to EventClaims as a
  // function, so that a basket that was already claimed pays nothing.
  bool Claim(int basket) {
    return basket < Save::Apples && EventClaims::Claim(Save::Claimed, basket, Baskets, [] {
             GiveReward(ConsumableRewardData(ConsumableItemType::Gold, 10),
                        {DiffReason::level_end, DiffReasonAction::none});
           });
  }

  void OnAllEventManagersInitialized(bool checkingBackup) override { Begin(checkingBackup); }
  void OnLiveOpsReset(bool checkingBackup) override { Begin(checkingBackup); }
  void OnGameplayFinishedCompletely(const LevelResultDataContainer& result) override {
    if (!IsEventOnGoing() || !result.isSuccess || !CountedLevels::StoryAndLeague.Contain(result)) return;
    ++Save::Apples;
    // Written with every apple, so that a game that is killed after a level doesn't lose it.
    SDK::SaveManager::SaveField(&Save::Apples);
  }

 protected:
  FeatureUnlock Unlocking() const override {
    return {Save::Unlocked, Config::HarvestAvailable, Config::HarvestUnlockConditionsJson};
  }
  // Whoever unlocks the event in the middle of a weekend needn't wait for the next reset or start.
  void OnUnlocked() override { Begin(false); }

 private:
  // Called at every start, at every reset and on unlocking, so it must do no harm when it is
  // repeated. A running event only gets its deadline watched again; apples and claims are cleared
  // only for a new one.
  void Begin(bool checkingBackup) {
    if (!ShouldCheckEvent(checkingBackup) || Locked() || !Available()) return;
    if (IsEventOnGoing()) return end.Watch();
    const auto today = EventUtils::CheckForDaySuitabilityFromGroups(
        GameEventID(), EventUtils::SplitAllowedDays(Config::HarvestDays));
    // Both must hold: today is one of the event's days, and the queue has made it active.
    if (!today || !IsEventActiveInQueue()) return;
    // All fields are set before the one save, so a new event can't be found half written. The end
    // must also be known before the deadline is watched.
    Save::EndDate = *today.finish;
    Save::IsOnGoing = true;
    Save::Apples = 0;
    Save::Claimed.clear();
    SDK::SaveManager::SaveClass<Save>();
    Analytics.SendJoin(Save::EndDate.UnixSeconds());
    end.Watch();
  }
  // The end is saved before it is announced, so a kill during the announcement doesn't leave the
  // event running. EndDate stays as it was, since the analytics still send it.
  void Finish() {
    Save::IsOnGoing = false;
    SDK::SaveManager::SaveClass<Save>();
    Analytics.Send(Save::EndDate.UnixSeconds(), {.claimed = Save::Apples, .total = Baskets, .status = "finished"});
    FireEventFinishedCompletely();
  }

  // From Saturday 8:00 to Monday 8:00 is exactly two days, so the longest time fits a whole
  // weekend.
  Deadline end{*this, Save::EndDate, {.longest = Engine::TimeSpan::Days(2), .onEnd = [this] { Finish(); }}};
  BOOST_DESCRIBE_CLASS(HarvestManager, (BaseEventManager), (), (), ())
};

// March 2026: the 7th is a Saturday.
Engine::DateTime March(int day, int hour, int second = 0) {
  return Engine::DateTime(2026, 3, day, hour, 0, second, Engine::DateTime::Kind::Utc);
}

struct SmallEvent : testing::Test {
  RunningGame game;
  HarvestManager* harvest = nullptr;

  // Plays a restart: the old manager goes, unsaved changes are dropped by Load, and the clock is
  // right before the new manager is made and the queue initialized.
  void Start(Engine::DateTime when) {
    if (harvest) harvest->Self().DestroyNow();
    SDK::SaveManager::Load();
    Engine::Clock::Set(when);
    harvest = &Engine::Object::Make("Harvest", &AppManager::Instance()->Self()).Add<HarvestManager>();
    auto& queue = *AppManager::GetManager<EventQueueManager>();
    queue.OnRemoteConfigLoaded();
    queue.Initialize();
  }
  static void Win(GameBaseType type) {
    Engine::Dispatch<GameplayFinishedCompletely>(LevelResultDataContainer{type, true});
  }
};

TEST_F(SmallEvent, RunsAtTheWeekendAndPaysOnceAlsoOverAKill) {
  Start(March(7, 7));
  GlobalSaveData::Level.SetAmount(5);
  // The level was raised after the start, and this signal makes the manager look at its unlock
  // conditions again. It is unlocked but not running, because its Saturday begins at 8:00.
  Engine::Dispatch<Common::Midnight>();
  ASSERT_FALSE(harvest->Locked());
  EXPECT_FALSE(harvest->IsEventOnGoing());
  Engine::Clock::Set(March(7, 8));
  Engine::Dispatch<Common::LiveOpsReset>();
  ASSERT_TRUE(harvest->IsEventOnGoing());

  // The daily challenge doesn't count, so these three wins make two apples: enough for basket 1,
  // not for basket 2.
  for (const auto type : {GameBaseType::StoryBased, GameBaseType::DailyChallenge, GameBaseType::SeatLeague})
    Win(type);
  const int before = GlobalSaveData::Gold.Amount();
  EXPECT_TRUE(harvest->Claim(1));
  Start(March(8, 20));
  EXPECT_TRUE(harvest->IsEventOnGoing());
  // The claim was saved, so it holds after the restart as well. Only one payment of 10 gold is
  // left in the sum.
  EXPECT_FALSE(harvest->Claim(1));
  EXPECT_FALSE(harvest->Claim(2));
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), before + 10);

  // Its end comes while the game is closed.
  Start(March(9, 8));
  EXPECT_FALSE(harvest->IsEventOnGoing());
}

TEST_F(SmallEvent, GoesOnWhereItWasWhenItWasSwitchedOffForAWhile) {
  GlobalSaveData::Level.SetAmount(5);
  // Start loads the save, so the level has to be written first or it would be lost and the event
  // stay locked.
  SDK::SaveManager::SaveClass<GlobalSaveData>();
  Start(March(7, 9));
  Win(GameBaseType::StoryBased);
  // Switched off, the event counts no win but keeps its apple. Switched on, it counts again: 1 + 0
  // + 1 = 2. The last round also leaves the config as it was.
  for (const bool isOn : {false, true}) {
    Config::HarvestAvailable = isOn;
    Start(March(7, 10));
    EXPECT_EQ(harvest->Locked(), !isOn);
    Win(GameBaseType::StoryBased);
  }
  EXPECT_EQ(Save::Apples, 2);
}

TEST_F(SmallEvent, StartsFromTheDebugPanelOnADayThatIsntItsOwn) {
  // The 3rd is a Tuesday and the level was not raised, so neither day nor unlocking would let the
  // event begin by itself.
  Start(March(3, 9));
  ASSERT_TRUE(harvest->Locked());
  Engine::SROptions::Find("Event")->write("77");
  Engine::SROptions::Find("StartEvent")->run();
  EXPECT_TRUE(harvest->IsEventOnGoing());
  // It is there until its time is over, and then goes by its own days again.
  Start(March(4, 9));
  EXPECT_TRUE(harvest->IsEventOnGoing());
  // Two days after it was started by hand its time is over. On Saturday the 7th it begins as
  // usual.
  Start(March(5, 9));
  EXPECT_FALSE(harvest->IsEventOnGoing());
  Start(March(7, 9));
  EXPECT_TRUE(harvest->IsEventOnGoing());
}

}  // namespace
}  // namespace Game
