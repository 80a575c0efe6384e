/*
 * Follows the places shown behind the menu from unlocking through download to choice, with a real
 * local server for some of the pictures. The save data and the stored pictures outlast a call of
 * Start, so a test can close and reopen the game, with or without a network. Downloads need both
 * frames and real time, which is why the tests wait through Run with a condition. What the player
 * chose and what is shown are kept apart, since the chosen picture may still be missing.
 */
#include "features/journey/journey_manager.h"

#include <gtest/gtest.h>

#include <atomic>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "content/addressable_manager.h"
#include "engine/data/template.h"
#include "engine/net/network.h"
#include "engine/storage/cipher.h"
#include "features/journey/journey_signals.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "level/modes/story_based_level_manager.h"
#include "support/web_server.h"

namespace Game {
namespace {

using Engine::Dispatch;
using Engine::Network;
using Save = JourneySaveData;
using Status = JourneyItemStatus;

/// The sixth to the eighth place and the tenth come from a server that is slow, or breaks off.
struct PlaceServer {
  static constexpr const char* Places[] = {"lighthouse", "autumn", "desert", "snow"};

  static std::string Picture(const std::string& place) {
    // The name inside the comment gives each place a body, and so a hash, of its own.
    return "<svg width=\"20\" height=\"20\" xmlns=\"http://www.w3.org/2000/svg\"><!--" + place + "--></svg>";
  }
  static std::string Ok(const std::string& body) {
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
  }
  static std::string Catalogue() {
    std::string entries;
    for (const std::string place : Places)
      entries += (entries.empty() ? "" : ",") + ("\"JRNY_BG_" + place) +
                 R"(": {"type": "picture", "labels": [], "files": [{"path": "new/)" + place + R"(", "sha256": ")" +
                 Engine::Sha256(Picture(place)) + R"(", "size": )" + std::to_string(Picture(place).size()) + "}]}";
    return "{\"entries\": {" + entries + "}}";
  }

  // While set, an answer lacks its last five bytes, though its header still promises the full
  // length.
  std::atomic<bool> dies = false;
  // The number of picture answers still to be held back by 300 milliseconds. The catalogue is
  // answered before this is looked at and uses none up.
  std::atomic<int> slowOnes = 0;
  // Declared after the two flags, so the server is gone before the values its handler reads.
  Engine::WebServer server{[this](const std::string& request) -> std::string {
    if (request.starts_with("GET /catalogue.json ")) return Ok(Catalogue());
    // Skips the five characters of "/new/". The name then ends at the space before the protocol
    // version.
    const std::size_t from = request.find("/new/") + 5;
    const std::string answer = Ok(Picture(request.substr(from, request.find(' ', from) - from)));
    if (slowOnes > 0 && slowOnes--) std::this_thread::sleep_for(std::chrono::milliseconds(300));
    return dies ? answer.substr(0, answer.size() - 5) : answer;
  }};
};

struct Journey : testing::Test {
  // Stands before the game, so that the server outlives whatever the game still fetches from it.
  PlaceServer server;
  RunningGame game;
  Engine::Owner listener;
  JourneyManager* journey = nullptr;
  std::string told;

  Journey() {
    JourneyRemoteConfig::JourneyAvailable = true;
    // Short pauses and two attempts let a failing download come to its end within a plain Run.
    JourneyRemoteConfig::JourneyDownloadRetryIntervalSeconds = 0.2f;
    JourneyRemoteConfig::JourneyDownloadRetryMaxAttempts = 2;
    JourneyRemoteConfig::SelectLoadTimeoutSeconds = 60;  // the machine may be busy while the game's clock runs
    AppManager::GetManager<StoryBasedLevelManager>()->OnRemoteConfigLoaded();
    listener.Listen<JourneyItemUnlockedAndCached>([this](const std::string& id) { told += id + " "; });
  }
  ~Journey() override {
    Network::SetReachability(Engine::NetworkReachability::LocalNetwork);
    Engine::RecordOf<JourneyRemoteConfig>().ResetStatics();
  }

  /// The game begins anew at this level, with what was saved.
  void Start(int level) {
    // The level is set before the manager is built, since what is unlocked at the start depends on
    // it.
    GlobalSaveData::Level.SetAmount(level);
    if (auto* before = AppManager::GetManager<JourneyManager>()) before->Self().DestroyNow();
    journey = Engine::Template::Load("managers/journey").Build<JourneyManager>(&AppManager::Instance()->Self());
    journey->Initialize();
    Run();
  }
  void UseServer() {
    // A game that ships without those places.
    std::string own = ContentSystem::OwnCatalogue();
    // Renames the entries in the game's own catalogue, four letters for four, so the text stays
    // valid JSON and the places can come from the server alone. A name that isn't found would make
    // replace throw.
    for (const std::string place : server.Places) own.replace(own.find("JRNY_BG_" + place), 4, "NONE");
    const auto known = AddressableManager::Instance()->System().Initialize(server.server.url, own);
    const auto updated = AddressableManager::Instance()->System().CheckForCatalogUpdates();
    Run([&] { return updated.IsDone(); });
  }
  void Run(std::function<bool()> until = nullptr) {
    // Without a condition this runs 60 frames, or 1.2 seconds of game time. With one it runs up to
    // 3000 frames and fails the test if the condition still doesn't hold.
    for (int i = 0; i < (until ? 3000 : 60) && !(until && until()); ++i) {
      game.world.RunFrame(0.02f);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(!until || until());
  }
  bool Select(const std::string& id) {
    const auto selecting = journey->TrySelectItemAsync(id);
    Run([&] { return selecting.IsDone(); });
    // A selection that ends without a result counts as refused.
    return selecting.Result().value_or(false);
  }
  const std::string& Shown() const { return journey->Content().PrimaryItemId(); }
  static void SetReachable(bool reachable) {
    Network::SetReachability(reachable ? Engine::NetworkReachability::LocalNetwork
                                       : Engine::NetworkReachability::NotReachable);
  }
};

TEST_F(Journey, ShowsTheNearestPlaceUntilTheChosenOneHasCome) {
  UseServer();
  SetReachable(false);
  Start(100);
  // The choice is saved as J_8 although its picture can't be fetched. J_9 ships with the game and
  // stands in for it.
  EXPECT_EQ(Save::_currentSelectedItemId, "J_8");
  Run([&] { return Shown() == "J_9"; });  // the seventh isn't here either
  SetReachable(true);
  server.dies = true;
  // Coming back to the menu starts another attempt. This one gets a broken picture, which must not
  // be shown.
  Dispatch<Common::DisplayMenu>(ReturnToMenuData());
  Run();
  EXPECT_EQ(Shown(), "J_9");
  server.dies = false;
  Dispatch<Common::DisplayMenu>(ReturnToMenuData());
  Run([&] { return Shown() == "J_8"; });
  // It stays on the device.
  SetReachable(false);
  Start(100);
  EXPECT_EQ(Shown(), "J_8");
}

TEST_F(Journey, ChoosesWhatWasTappedLastAndNothingThatCannotBeHad) {
  UseServer();
  SetReachable(false);
  Start(100);
  // J_7 is reached but its picture isn't here, while J_2 ships with the game and needs no network.
  EXPECT_FALSE(Select("J_7"));
  EXPECT_TRUE(Select("J_2"));
  EXPECT_FALSE(Select("J_12"));  // not reached
  SetReachable(true);
  // Holds back the answer for J_6, so that the selection is still open when it is stopped. Until
  // then J_2 stays in view.
  server.slowOnes = 1;
  auto given = journey->TrySelectItemAsync("J_6");
  EXPECT_EQ(Shown(), "J_2");
  given.Stop();  // the player taps another one
  EXPECT_TRUE(Select("J_3"));
  Run();
  EXPECT_EQ(Shown(), "J_3");
  EXPECT_EQ(Save::_currentSelectedItemId, "J_3");
  // A place that was chosen before falls back to Unlocked, so one choice replaces the other.
  EXPECT_EQ(Save::GetItemStatus("J_2"), Status::Unlocked);
}

TEST_F(Journey, KeepsWhatIsChosenWhileOthersAreFetched) {
  UseServer();
  Start(50);  // fetches the next two as well
  for (const std::string id : {"J_1", "J_2", "J_3", "J_4"}) EXPECT_TRUE(Select(id));
  // Slows the next picture down, so that J_7 is chosen while the download for the new level is
  // still under way.
  server.slowOnes = 1;
  GlobalSaveData::Level.SetAmount(151);
  Dispatch<Common::ProgressEarnedGiven>(ProgressSignalMeta{ProgressItemType::StoryLevel, 1}, DiffInfo());
  EXPECT_TRUE(Select("J_7"));
  EXPECT_FALSE(journey->Content().Storage().IsBgAvailable("J_10"));
  SetReachable(false);
  // The storage drops J_8 to make room. The restart without a network then proves that the chosen
  // J_7 was spared.
  Run([&] { return !journey->Content().Storage().IsBgAvailable("J_8"); });  // room was made
  Start(151);
  EXPECT_EQ(Shown(), "J_7");
}

TEST_F(Journey, TellsOfEachNewPlaceOnce) {
  Start(1);
  Run([&] { return Shown() == "J_1"; });
  GlobalSaveData::Level.SetAmount(12);  // over two at once: the later one is shown
  // Level 12 passes the thresholds of J_2 and J_3 together, and just J_3 is announced.
  Dispatch<Common::ProgressEarnedGiven>(ProgressSignalMeta{ProgressItemType::StoryLevel, 1}, DiffInfo());
  Run([&] { return told == "J_3 "; });
  Dispatch<Common::DisplayMenu>(ReturnToMenuData());
  Run();
  EXPECT_EQ(told, "J_3 ");
  Start(12);
  Run([&] { return told == "J_3 J_3 "; });  // the player hadn't seen it
  // Marks the new place as seen. From here on neither a restart nor the menu may announce it
  // again.
  journey->ConsumeAnimatableUnlock();
  Run();
  EXPECT_EQ(Shown(), "J_3");
  Start(12);
  Dispatch<Common::DisplayMenu>(ReturnToMenuData());
  Run();
  EXPECT_EQ(told, "J_3 J_3 ");
}

TEST_F(Journey, GivesTheOldPlaceBackAfterTheLeague) {
  Start(40);
  journey->ConsumeAnimatableUnlock();
  EXPECT_TRUE(Select("J_2"));
  told.clear();
  // The first round ends the league by signal, the second by a changed status that the manager
  // finds when it starts.
  for (const bool isOpen : {true, false}) {
    SeatLeagueSaveData::Status = LeagueStatus::Started;
    Dispatch<SeatLeagueStarted>();
    Run([&] { return told == "J_League "; });
    journey->ConsumeAnimatableUnlock();
    Run([&] { return Shown() == "J_League"; });
    // It ends before the player's eyes, or while the game is closed.
    SeatLeagueSaveData::Status = LeagueStatus::Ended;
    if (isOpen)
      Dispatch<SeatLeagueEnded>();
    else
      Start(40);
    Run();
    EXPECT_EQ(Shown(), "J_2");
    // The league's place is locked again, which lets the second round announce it anew.
    EXPECT_EQ(Save::GetItemStatus("J_League"), Status::Locked);
    told.clear();
  }
}

TEST_F(Journey, KeepsTheChosenPlaceWhileTheListLacksIt) {
  Start(40);
  journey->ConsumeAnimatableUnlock();
  // The order matters: J_2 is the current choice and J_3 the one before it, which takes over when
  // the list lacks J_2.
  EXPECT_TRUE(Select("J_3"));
  EXPECT_TRUE(Select("J_2"));
  told.clear();
  JourneyRemoteConfig::JourneyItemsJson = R"([{"id": "J_1", "uL": 1}, {"id": "J_3", "uL": 3}])";
  Start(40);
  EXPECT_EQ(Shown(), "J_3");
  JourneyRemoteConfig::JourneyItemsJson = R"([{"id": "J_5", "uL": 1}])";  // nothing that was ever chosen
  Start(40);
  EXPECT_EQ(Shown(), "J_5");
  JourneyRemoteConfig::JourneyItemsJson = "";
  Start(40);
  // J_2 is back once the list has it again, so the replacements shown meanwhile didn't overwrite
  // the player's choice.
  EXPECT_EQ(Shown(), "J_2");
  EXPECT_EQ(told, "");
}

TEST_F(Journey, RefusesPlacesThatCannotBeToldApart) {
  JourneyRemoteConfig::JourneyItemsJson = R"([{"id": "J_1", "uL": 1}, {"id": "J_1", "uL": 9}])";
  Start(1);
  // Two entries share the id J_1, so the whole list is refused and the game's own 13 places stay.
  EXPECT_EQ(journey->Items().Count(), 13);
  JourneyRemoteConfig::JourneyItemsJson = R"([{"id": "J_1", "uL": 1}, {"id": "J_2", "uL": 3}])";
  Start(5);
  EXPECT_EQ(journey->Items().Count(), 2);
  // Level 5 is past the 3 that J_2 asks for, so the second entry, with index 1, is current.
  EXPECT_EQ(journey->CurrentItem()->index, 1);
}

}  // namespace
}  // namespace Game
