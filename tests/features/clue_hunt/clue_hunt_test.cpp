/*
 * Checks the search for a person by clues on two levels: the shipped puzzles are solved as plain
 * data, and the running event is driven through its manager with signals in place of a screen. The
 * fixture opens the event, starts a cycle and hands out tickets, so a test need only call Play and
 * ask for clues. Progress lies in static save data, which is why a search can outlast a halted
 * level or a changed queue. Refused starts are counted by way of the popup signal.
 */
#include <gtest/gtest.h>

#include "app/game_event_types.h"
#include "app/item_types.h"
#include "app/played_game.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "content/addressable_manager.h"
#include "content/content_signals.h"
#include "engine/core/random.h"
#include "engine/data/assets.h"
#include "engine/net/network.h"
#include "engine/storage/cipher.h"
#include "features/clue_hunt/clue_hunt_addressable_manager.h"
#include "features/clue_hunt/clue_hunt_level.h"
#include "features/clue_hunt/clue_hunt_signals.h"
#include "features/mini_games/mini_game_signals.h"
#include "support/own_folder.h"
#include "support/web_server.h"

namespace Game {
namespace {

using Config = ClueHuntEventRemoteConfig;
using Save = ClueHuntEventSaveData;

struct ClueHunt : testing::Test, Engine::Owner {
  // The order of the members matters: the folder is made before the game and removed after it, and
  // manager is looked up in a game that must already exist.
  const Engine::OwnFolder folder;
  PlayedGame game;
  ClueHuntEventManager& manager = *AppManager::GetManager<ClueHuntEventManager>();
  int refusals = 0;

  ClueHunt() {
    Listen<RequestAddressableNoConnectionPopup>([this] { ++refusals; });
    // The event is made available before it is unlocked, and the cycle is started last.
    Config::IsClueHuntEventAvailable = true;
    manager.Unlock();
    manager.StartCycleNow(100000);
    Save::IsTutorialCompleted = true;
    GiveReward(RewardSignalMeta(ConsumableRewardData(ConsumableItemType::ClueHuntTicket, 50), true), {});
  }
  ~ClueHunt() override {
    Config::ClueHuntLevelQueue.clear();
    Engine::Network::SetReachability(Engine::NetworkReachability::LocalNetwork);
  }

  void Configure(const char* levels) {
    // Expects the text of a JSON array: ["111", "112"] becomes one entry with the id "test" and
    // that array as its queue.
    Config::ClueHuntLevelQueue = std::string(R"([{"id": "test", "queue": )") + levels + "}]";
    manager.SetConfigInitializations();
  }
  /// Without its screen.
  void Play() {
    manager.RequestGameplay();
    game.world.Run(0.1f);
    // Stands in for the screen's answer. The request needs some frames first, and play begins with
    // this signal, not with the request.
    Engine::Dispatch<MiniGameUIProvided>(MiniGameType::ClueHunt);
  }
  ClueHuntLevel& Level() const { return *manager.Self().GetInChildren<ClueHuntLevel>(); }
  const std::string& LevelId() const { return manager.Level()->levelInfo.id; }
  static void Ask(int clue) { Engine::Dispatch<ClueHuntClueUnlockRequested>(clue); }
};

/// Who is left is worked out anew here: whoever answers every clue as the one who is searched for.
TEST_F(ClueHunt, EveryShippedLevelLeavesExactlyTheOneWhoIsSearchedFor) {
  const auto& tags = *Engine::FindAsset<ClueHuntTagDefinitions>("clues/tags");
  const auto& people = *Engine::FindAsset<ClueHuntAvatarDatabase>("clues/avatars");
  const ClueHuntAnswers answers{tags, people};
  int levels = 0;
  // Ids are counted up from 100 until one can't be loaded, so a gap in the numbering would end the
  // loop early. The lower bound after the loop notices that.
  for (int id = 100; const auto level = ClueHuntAddressableManager::LoadLevel(std::to_string(id)); ++id, ++levels) {
    ClueHuntStageData stage = ClueHuntStageData::Begin(*level);
    std::vector<int> clues = level->levelInfo.clueIds;
    // Who is left must not depend on the order in which the clues are asked.
    Engine::Random::Shared().Shuffle(clues);
    for (std::size_t asked = 0; asked < clues.size(); ++asked) {
      stage.Open(clues[asked], answers);
      for (const auto& [person, isRuledOut] : stage.characterIdsStatus) {
        // Compares the clues opened so far: with asked at 0 that is the first one, at 2 the first
        // three. A person fits while giving the same answer as the target to each of them.
        const bool fits = std::all_of(clues.begin(), clues.begin() + static_cast<int>(asked) + 1, [&](int clue) {
          return answers.IsYes(std::to_string(person), clue) == answers.IsYes(stage.targetAvatarId, clue);
        });
        EXPECT_EQ(isRuledOut, !fits) << "level " << id << ", person " << person;
      }
    }
    EXPECT_TRUE(stage.IsSolved()) << id;
    EXPECT_FALSE(stage.characterIdsStatus.Get(std::stoi(stage.targetAvatarId), true)) << id;
  }
  EXPECT_GE(levels, 40);
}

TEST_F(ClueHunt, TakesTicketsOnlyForClosedCluesOfTheLevel) {
  Play();
  const int clue = manager.Level()->levelInfo.clueIds[0], tickets = manager.GetTicketCount();
  Ask(clue);
  Ask(clue);
  // A clue that the level doesn't have costs nothing, just as the second request for an open one.
  // Three requests take one ticket.
  Ask(999);
  EXPECT_EQ(manager.GetTicketCount(), tickets - 1);
  EXPECT_EQ(Save::CurrentStageData->selectedClueOrders, std::vector{clue});
}

TEST_F(ClueHunt, BeginsOnItsOwnScreenAndCanBeAskedForAgainUntilThen) {
  manager.RequestGameplay();
  game.world.Run(0.1f);
  // The screen of another mini game must not start this one. The request stays unanswered, and
  // Play can ask again.
  Engine::Dispatch<MiniGameUIProvided>(MiniGameType::Quillfen);
  EXPECT_FALSE(manager.IsGameplayActive());
  Play();
  EXPECT_TRUE(manager.IsGameplayActive());
}

TEST_F(ClueHunt, KeepsASearchThatHasBegunWhateverIsConfigured) {
  Play();
  const std::string begun = LevelId();
  Ask(manager.Level()->levelInfo.clueIds[0]);
  // Halting ends the play but not the saved stage, so the new queue below must not replace the
  // level or close the opened clue.
  manager.Self().GetInChildren<IMiniGameGameplay>()->HaltLevel();
  game.world.Run(1);
  Configure(R"(["111", "112"])");
  Play();
  EXPECT_EQ(LevelId(), begun);
  EXPECT_EQ(Save::CurrentStageData->selectedClueOrders.size(), 1u);
}

TEST_F(ClueHunt, PaysOnceWhenTheNextLevelIsMissing) {
  Play();
  Configure(R"(["101", "missing"])");
  const auto gold = [] { return GlobalSaveData::Gold.Amount(); };
  const auto before = gold();
  // Iterates over a copy, because the clue that solves the stage moves the manager on while the
  // loop still runs. The check of the index stops further requests from reaching the next stage.
  for (const int clue : std::vector(manager.Level()->levelInfo.clueIds))
    if (manager.CurrentStageIndex() == 0) Ask(clue);
  EXPECT_EQ(manager.CurrentStageIndex(), 1);
  const auto paid = gold();
  EXPECT_GT(paid, before);
  // The second level of the queue can't be loaded, so the play ends with a refusal instead of a
  // stage. The gold was paid when the index moved and must not be paid again by later attempts.
  Level().PrepareNewStage();
  EXPECT_FALSE(manager.IsGameplayActive());
  EXPECT_EQ(refusals, 1);

  Engine::Network::SetReachability(Engine::NetworkReachability::NotReachable);
  Play();
  EXPECT_FALSE(manager.IsGameplayActive());
  EXPECT_EQ(refusals, 2);
  EXPECT_TRUE(manager.CheckCanStartLastChance());
  // What is there can be played without a network.
  Configure(R"(["101", "103"])");
  Play();
  EXPECT_TRUE(manager.IsGameplayActive());
  EXPECT_EQ(LevelId(), "103");
  EXPECT_EQ(gold(), paid);
}

/// So that whoever has no network on the first day can play all the same.
TEST_F(ClueHunt, FetchesItsLevelsTenLevelsBeforeItUnlocks) {
  // Atomic, since the server's handler may count on another thread than the one that reads it
  // here.
  std::atomic<int> asked = 0;
  // Size and hash describe the body "published", nine bytes long, which the server sends for
  // whatever isn't the catalogue.
  const std::string entries = R"({"entries": {"ClueHunt_new": {"type": "clues", "files": [{"path": "clues/new.json",
        "size": 9, "sha256": ")" +
                              Engine::Sha256("published") + R"("}]}}})";
  const Engine::WebServer server([&](const std::string& request) {
    const bool isCatalogue = request.starts_with("GET /catalogue.json ");
    asked += !isCatalogue;
    const std::string body = isCatalogue ? entries : "published";
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
  });
  const auto wait = [this](const auto& until) {
    // Gives up after 500 rounds without failing, so the caller has to check the outcome. The sleep
    // gives the server real time between the frames.
    for (int i = 0; i < 500 && !until(); ++i, std::this_thread::sleep_for(std::chrono::milliseconds(1)))
      game.world.RunFrame(0.01f);
  };
  ContentSystem& content = AddressableManager::Instance()->System();
  // Both calls are made while the list is built, before the first wait begins.
  for (const auto& step : {content.Initialize(server.url), content.CheckForCatalogUpdates()})
    wait([&] { return step.IsDone(); });
  // The fixture has already opened the event, so it is ended and locked again to stand before its
  // unlocking.
  manager.QuitGameplayAndTerminateEvent();
  manager.Lock();
  Configure(R"(["new"])");
  for (const int level : {17, 18}) {
    GlobalSaveData::Level.SetAmount(level);
    Engine::Dispatch<Common::ProgressEarnedGiven>(ProgressSignalMeta{ProgressItemType::StoryLevel, 1}, DiffInfo{});
    // At level 17 this waits through all its rounds, which gives a request that comes too early
    // the time to show itself.
    wait([&] { return asked > 0; });
    EXPECT_EQ(asked > 0, level == 18);
  }
}

}  // namespace
}  // namespace Game
