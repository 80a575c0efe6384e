// A whole ticket game but for the game itself. Whoever writes the next one may begin here.

#include <gtest/gtest.h>

#include "app/chest_type.h"
#include "app/diff_reason.h"
#include "app/game_event_types.h"
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "events/framework/event_queue_manager.h"
#include "events/framework/mini_game_event_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/ui_signals.h"

namespace Game {
namespace {

// The cast makes a ticket type out of a plain number, so a test event needs no enumerator of its
// own. The same constant joins the item below to the manager's Identity.
constexpr auto JugglingTicket = static_cast<ConsumableItemType>(99);

// The fields are static, so they outlive a destroyed manager and hold their values in memory until
// SaveManager::Load puts back what was written. A new field must also be named in the describe
// list, or code that walks the description won't see it.
struct JugglingSaveData : MiniGameEventSaveData<JugglingSaveData> {
  static inline ConsumableItem Ticket;
  static inline int BallsInTheAir = 0;
  BOOST_DESCRIBE_CLASS(JugglingSaveData, (MiniGameEventSaveData<JugglingSaveData>), (Ticket, BallsInTheAir), (), ())
};
SAVED_CLASS(JugglingSaveData)
const KnownItem tickets({JugglingTicket, &JugglingSaveData::Ticket});

using Save = JugglingSaveData;
using Status = MiniGameEventStatus;

/// Each Monday balls are juggled, in two stages.
class JugglingManager : public MiniGameEventManager<Save> {
 public:
  // It isn't const because a test changes it between two starts. Being static it also outlives
  // that test, which therefore has to set it back to 2.
  static inline int stages = 2;
  const MiniGameIdentity& Identity() const override {
    // Static, because Identity returns a reference that must stay valid after the call. Two of the
    // strings are matched elsewhere: the fixture picks its menu processes by MenuProcessKey, and
    // the exchange test expects EventName in the signal.
    static constexpr MiniGameIdentity juggling{.GameEventID = static_cast<Game::GameEventID>(78),
                                               .MiniGameType = Game::MiniGameType::ClueHunt,
                                               .EventName = "juggling",
                                               .TicketType = JugglingTicket,
                                               .MenuProcessKey = "JugglingLastChanceEntry",
                                               .MenuProcessPriority = UI::MenuProcessPriority::ClueHuntEvent,
                                               .EventDiffReason = DiffReason::clue_hunt_event,
                                               .EventStartAction = DiffReasonAction::clue_hunt_event_started,
                                               .EventCompletedAction = DiffReasonAction::clue_hunt_event_completed,
                                               .EventTimeEndAction = DiffReasonAction::clue_hunt_event_time_end,
                                               .AnalyticsEventType = GameEventType::clue_hunt};
    return juggling;
  }
  // The tests count on these values: day 1 is Monday, a new event begins with 5 tickets, and the
  // fixture sets the level to 5 so that the manager is unlocked.
  MiniGameSettings Settings() const override {
    return {.Available = true,
            .UnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":5}]}]})",
            .ActiveDays = "1",
            .InitialTicketCount = 5,
            .IsTicketLeftOverCheckActive = true};
  }
  int StageCount() const override { return stages; }
  // The index is ignored and each stage pays 10 gold, so the gold a test expects is ten times the
  // stages it has completed.
  std::vector<RewardData> StageRewards(int) const override {
    return {ConsumableRewardData(ConsumableItemType::Gold, 10)};
  }
  // Both are needed for a last chance. With an unfinished tutorial or without a ticket the event
  // ends at once when its time is up.
  bool CheckCanStartLastChance() const override { return IsTutorialCompleted() && GetTicketCount() > 0; }

  ChestData FinalChest() const override {
    return {{{ConsumableRewardData(ConsumableItemType::Gold, 100)}, ""}, ChestType::Gold};
  }

 protected:
  void ResetCurrentStageData() override { Save::BallsInTheAir = 0; }
  // A reset leaves 0 here, so a 3 that is still there after a reload proves two things: this
  // change was written together with the stage, and no reset came after it.
  void OnStageCompletedInternal() override { Save::BallsInTheAir = 3; }
};

// The least a game has to be for the manager: it can be started, halted and asked whether it runs.
// Setting isBroken makes the start fail.
struct Juggling : Engine::Component, IMiniGameGameplay {
  void StartLevel() override {
    // It throws before isActive is set, so a failed start leaves the game inactive.
    if (isBroken) throw std::runtime_error("a ball is missing");
    isActive = true;
  }
  void HaltLevel() override { isActive = false; }
  void Dispose() override { isActive = false; }
  bool IsGameplayActive() const override { return isActive; }
  bool isActive = false, isBroken = false;
};

// The 2nd is a Monday.
Engine::DateTime March(int day, int hour, int minute = 0, int second = 0) {
  return Engine::DateTime(2026, 3, day, hour, minute, second, Engine::DateTime::Kind::Utc);
}

// Holds a running game and plays the part of the player who closes and opens it. Start may be
// called many times in one test; each call replaces juggling and balls, so a pointer kept from
// before it is no longer valid.
struct MiniGameEvent : testing::Test, Engine::Owner {
  RunningGame game;
  JugglingManager* juggling = nullptr;
  Juggling* balls = nullptr;
  std::vector<std::shared_ptr<UI::MenuProcessData>> processes;

  MiniGameEvent() {
    // Other features may put their processes in the menu too. Only those with the key from
    // Identity are kept, so the size of the list is the number of last chances offered.
    Listen<UI::EnqueueMenuProcess>([this](const std::shared_ptr<UI::MenuProcessData>& process, bool) {
      if (process->id == "JugglingLastChanceEntry") processes.push_back(process);
    });
    GlobalSaveData::Level.SetAmount(5);
    game.world.RunFrame(0);
  }
  /// A start of the game, with what was saved before.
  void Start(Engine::DateTime when) {
    // The old manager has to go first. Otherwise two of them would work on the same static save
    // data and both would hear the signals.
    if (juggling) juggling->Self().DestroyNow();
    game.world.RunFrame(0);
    // Drops what was changed in memory but not written, as a closed game would. A test that sets a
    // field by hand must save it if it is to be there after the next Start.
    SDK::SaveManager::Load();
    // The clock is set before the manager exists, so that whatever it reads while it is
    // initialized is already the new time.
    Engine::Clock::Set(when);
    Engine::Object& object = Engine::Object::Make("Juggling", &AppManager::Instance()->Self());
    juggling = &object.Add<JugglingManager>();
    // The game sits on the same object as its manager, and both are made before the queue is
    // initialized.
    balls = &object.Add<Juggling>();
    auto& queue = *AppManager::GetManager<EventQueueManager>();
    queue.OnRemoteConfigLoaded();
    queue.Initialize();
  }
  // Goes through the signal and not through a call to the manager, so the tests also cover that it
  // listens. Without further arguments it is a won story level.
  static void Finish(LevelDifficulty difficulty, bool won = true, GameBaseType type = GameBaseType::StoryBased) {
    Engine::Dispatch<GameplayFinishedCompletely>(LevelResultDataContainer{type, won, difficulty});
  }
  static void CompleteTutorial() {
    Save::IsTutorialCompleted = true;
    // Written at once, because the next Start loads the save and would otherwise undo it.
    SDK::SaveManager::SaveField(&Save::IsTutorialCompleted);
  }
  // Leaves an event running since Monday noon with 5 tickets and a finished tutorial, which is all
  // that a last chance asks for.
  void StartAndLearn() {
    Start(March(2, 12));
    CompleteTutorial();
  }
  // Counts how often the callback comes within the given frames. A result of 1 rules out both a
  // request that is left without an answer and one that is answered twice.
  int Answers(int frames = 3) {
    int answers = 0;
    juggling->RequestGameplay([&answers] { ++answers; });
    for (int i = 0; i < frames; ++i) game.world.RunFrame(0);
    return answers;
  }
};

TEST_F(MiniGameEvent, EarnsTicketsOnItsDay) {
  Start(March(1, 12));
  EXPECT_EQ(juggling->CurrentStatus(), Status::NotStarted);
  Finish(LevelDifficulty::Hard);
  EXPECT_EQ(juggling->GetTicketCount(), 0);

  Start(March(2, 12));
  EXPECT_EQ(juggling->CurrentStatus(), Status::OnGoing);
  // The day of an event goes on to one second before 8:00 UTC of the next morning, not to
  // midnight.
  EXPECT_EQ(juggling->CurrentEventEndDateUTC(), March(3, 7, 59, 59));
  EXPECT_EQ(juggling->GetTicketCount(), 5);
  // A won Hard level gives 2 tickets: 5 become 7. With the multiplier it gives 4, and 7 become 11.
  Finish(LevelDifficulty::Hard);
  EXPECT_EQ(juggling->GetTicketCount(), 7);
  GlobalSaveData::MultiplierBooster.AddInfiniteMinutes(30, {});
  GlobalSaveData::MultiplierBooster.SetGameplayStartedWithMultiplier(true);
  Finish(LevelDifficulty::Hard);
  EXPECT_EQ(juggling->GetTicketCount(), 11);
  GlobalSaveData::MultiplierBooster.SetGameplayStartedWithMultiplier(false);
  // Neither a lost level nor a daily challenge gives a ticket, so it stays at 11. The series level
  // below gives 1 although it is VeryHard.
  Finish(LevelDifficulty::Hard, false);
  Finish(LevelDifficulty::Hard, true, GameBaseType::DailyChallenge);
  EXPECT_EQ(juggling->GetTicketCount(), 11);
  Finish(LevelDifficulty::VeryHard, true, GameBaseType::SeriesBased);
  EXPECT_EQ(juggling->GetTicketCount(), 12);

  Start(March(2, 20));  // no second beginning
  EXPECT_EQ(juggling->GetTicketCount(), 12);
}

TEST_F(MiniGameEvent, GivesOneLastChance) {
  StartAndLearn();
  // The event ended at 7:59:59 this morning. Its 5 tickets are kept for the last chance instead of
  // being cleared.
  Start(March(3, 9));
  ASSERT_EQ(juggling->CurrentStatus(), Status::WaitingForLastChance);
  EXPECT_EQ(juggling->GetTicketCount(), 5);
  Finish(LevelDifficulty::Normal);
  // Sent twice on purpose: the second return to the menu must not add a second process.
  Engine::Dispatch<GetReadyBeforeReturnToMenu>();
  Engine::Dispatch<GetReadyBeforeReturnToMenu>();
  ASSERT_EQ(processes.size(), 1u);
  // Running the process is what turns the waiting into the last chance and starts the game. It
  // costs no ticket, and the level won while waiting gave none, hence still 5.
  processes[0]->execute({});
  game.world.RunFrame(0);
  EXPECT_TRUE(balls->isActive);
  EXPECT_EQ(juggling->CurrentStatus(), Status::LastChance);
  EXPECT_EQ(juggling->GetTicketCount(), 5);

  // Closed in the middle of it, it waits again, as long as its own time runs.
  Start(March(3, 10));
  EXPECT_EQ(juggling->CurrentStatus(), Status::WaitingForLastChance);
  EXPECT_EQ(juggling->GetTicketCount(), 5);
  // Only 23 hours after the first start of the 3rd, but past the next 8:00, so the chance is gone
  // and the tickets with it.
  Start(March(4, 8));
  EXPECT_EQ(juggling->CurrentStatus(), Status::NotStarted);
  EXPECT_EQ(juggling->GetTicketCount(), 0);
}

TEST_F(MiniGameEvent, GivesWhoComesDaysLaterAsLong) {
  StartAndLearn();
  // The event was over on the 3rd, yet the time for the last chance counts from the first start
  // after it, here the 5th at 9:00. The second start at 20:00 doesn't lengthen it: on the 6th at
  // 9:00 it is over.
  for (const int hour : {9, 20}) {
    Start(March(5, hour));
    EXPECT_EQ(juggling->CurrentStatus(), Status::WaitingForLastChance);
  }
  Start(March(6, 9));
  EXPECT_EQ(juggling->CurrentStatus(), Status::NotStarted);
}

TEST_F(MiniGameEvent, EndsBeforeTheEyesOfThePlayer) {
  StartAndLearn();
  Engine::Clock::Set(March(3, 8));
  // No restart and no frame comes after the clock is set, so the manager has to change its status
  // while it handles this signal.
  Engine::Dispatch<Common::LiveOpsReset>();
  EXPECT_EQ(juggling->CurrentStatus(), Status::WaitingForLastChance);
  EXPECT_EQ(juggling->GetTicketCount(), 5);
}

TEST_F(MiniGameEvent, GivesTheLastChestOnceWhenTheTimeIsUp) {
  StartAndLearn();
  // The time is up, but no signal has told the manager. Both stages are completed in that gap, so
  // the next start finds a finished event: no last chance despite the tickets, and one chest, not
  // two.
  Engine::Clock::Set(March(3, 9));
  juggling->OnStageCompleted();
  juggling->OnStageCompleted();
  Start(March(3, 10));
  EXPECT_EQ(juggling->CurrentStatus(), Status::NotStarted);
  EXPECT_EQ(ChestSaveData::SavedChests().size(), 1u);
}

TEST_F(MiniGameEvent, AListThatIsShorterForAWhileTakesNoStageAway) {
  // With 5 stages the player gets to index 3. With 2 the index is shown as 1, the last there is,
  // and with 5 again it is back at 3.
  for (const auto& [count, stage] : {std::pair(5, 3), {2, 1}, {5, 3}}) {
    JugglingManager::stages = count;
    Start(March(2, 12));
    while (count == 5 && juggling->CurrentStageIndex() < 3) juggling->OnStageCompleted();
    EXPECT_EQ(juggling->CurrentStageIndex(), stage);
  }
  // Three stages at 10 gold. Had the short list overwritten the saved index, the last round would
  // have completed two stages again and there would be 50.
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), 30);
  JugglingManager::stages = 2;
}

TEST_F(MiniGameEvent, EndsWithItsTimeWhereNoChanceIsLeft) {
  Start(March(2, 12));
  Start(March(3, 7, 59, 58));
  EXPECT_EQ(juggling->CurrentStatus(), Status::NotStarted);  // the tutorial was never finished
  EXPECT_EQ(juggling->GetTicketCount(), 0);

  CompleteTutorial();
  Start(March(9, 12));
  Save::Ticket.SetAmount(5);
  // The event of the 9th ended on the 10th at 7:59:59, over seven days ago. Tickets and a finished
  // tutorial don't help any more.
  Start(March(17, 12));  // more than a week later
  EXPECT_EQ(juggling->CurrentStatus(), Status::NotStarted);
  EXPECT_EQ(juggling->GetTicketCount(), 0);

  // The 1st of March 2027 is a Monday, so an event begins and an end in 2027 is saved with it.
  Start(Engine::DateTime(2027, 3, 1, 12, 0, 0, Engine::DateTime::Kind::Utc));
  Save::Ticket.SetAmount(5);
  SDK::SaveManager::SaveClass<Save>();
  Start(March(18, 12));  // the clock was a year ahead, or it is a year behind now
  EXPECT_EQ(juggling->CurrentStatus(), Status::OnGoing);
  // Had the end from 2027 been kept, the event would go on for almost a year. Two days and an hour
  // after the clock was put right it is over, and a day later so is the last chance.
  Start(March(20, 13));
  EXPECT_EQ(juggling->CurrentStatus(), Status::WaitingForLastChance);
  Start(March(21, 14));
  EXPECT_EQ(juggling->CurrentStatus(), Status::NotStarted);
}

TEST_F(MiniGameEvent, PaysEachStageOnceOverAKill) {
  Start(March(2, 12));
  const auto gold = GlobalSaveData::Gold.Amount();
  juggling->OnStageCompleted();
  // Loading without a new manager shows just what OnStageCompleted has written by itself: index,
  // balls and gold must all be there.
  SDK::SaveManager::Load();  // killed at once: what isn't written is lost
  EXPECT_EQ(Save::CurrentStageIndex, 1);
  EXPECT_EQ(Save::BallsInTheAir, 3);
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 10);
  EXPECT_TRUE(ChestSaveData::SavedChests().empty());

  juggling->OnStageCompleted();
  SDK::SaveManager::Load();
  EXPECT_TRUE(juggling->IsCurrentEventCompleted());
  EXPECT_EQ(ChestSaveData::SavedChests().size(), 1u);
  // Two stages at 10. The 100 gold of the final chest isn't in it, because the chest is only saved
  // and not opened.
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 20);
  EXPECT_TRUE(juggling->IsEventFinishedEarlyThisCycle());

  juggling->QuitGameplayAndTerminateEvent();
  EXPECT_EQ(juggling->CurrentStatus(), Status::NotStarted);
  // The event was finished before its day was over, and that is remembered, so the same Monday
  // doesn't start it anew. The next one does.
  Start(March(2, 20));  // not again on the same day
  EXPECT_EQ(juggling->CurrentStatus(), Status::NotStarted);
  Start(March(9, 20));
  EXPECT_EQ(juggling->CurrentStatus(), Status::OnGoing);
}

TEST_F(MiniGameEvent, ExchangesTicketsThatAreLeft) {
  Start(March(2, 12));
  int announced = 0;
  // The listener checks what is announced and counts it: 12 tickets become 2 boosters, in one
  // signal.
  Listen<TicketToBoosterConversionGiven>([&](const TicketToBoosterConversionGiven& given) {
    EXPECT_EQ(given.eventName, "juggling");
    EXPECT_EQ(given.tickets, 12);
    EXPECT_EQ(given.reward.rewardData.amount, 2);
    ++announced;
  });
  const auto before = GlobalSaveData::AutoSeatBooster.Amount();
  Save::Ticket.SetAmount(12);
  juggling->CheckEventTicketLeftOver();
  EXPECT_EQ(GlobalSaveData::AutoSeatBooster.Amount(), before + 2);
  // Without tickets the check must stay silent, so announced is still 1 at the end.
  Save::Ticket.SetAmount(0);
  juggling->CheckEventTicketLeftOver();
  EXPECT_EQ(announced, 1);
}

TEST_F(MiniGameEvent, AnswersEveryRequest) {
  Start(March(1, 12));
  EXPECT_EQ(Answers(), 1);  // nothing runs
  Start(March(2, 12));
  // StartLevel throws now. The request must be answered all the same, or whoever waits for the
  // callback would wait forever.
  balls->isBroken = true;
  EXPECT_EQ(Answers(), 1);
  balls->isBroken = false;
  EXPECT_EQ(Answers(), 1);
  EXPECT_TRUE(balls->isActive);
  // A locked manager answers too, even though the game was started by the request before.
  juggling->Lock();
  EXPECT_EQ(Answers(), 1);
}

}  // namespace
}  // namespace Game
