/*
 * Downloads content from a small local web server and checks what is kept on the device, what is
 * refused and what is loaded from it. ContentServer offers one entry, and its fields let a test
 * change the offer or make the server slow, silent or broken. Most tests wait with Wait or
 * HappensWithin, which run frames of the world, since tasks finish while the world runs.
 * ContentTest works with the content system and its downloads alone, ServedGame with a whole game
 * on top of them. A second ContentSystem on the same folder stands for the next start of the game.
 */
#include <gtest/gtest.h>

#include <atomic>

#include "app/played_game.h"
#include "content/addressable_asset_reference.h"
#include "content/addressable_manager.h"
#include "content/addressable_utils.h"
#include "content/content_signals.h"
#include "content/mini_game_addressable_handler.h"
#include "engine/data/assets.h"
#include "engine/data/template.h"
#include "engine/net/network.h"
#include "engine/storage/cipher.h"
#include "level/content/level_download_service.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_data.h"
#include "support/own_folder.h"
#include "support/web_server.h"

namespace Game {
namespace {

using Engine::Files;
using Engine::Network;
using Engine::NetworkReachability;
using Engine::World;

// The stated length is what lets the receiver tell a reply that was cut off from a whole one.
std::string Ok(const std::string& body) {
  return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

/// Offers one level that doesn't ship with the game.
struct ContentServer {
  // The space keeps the level readable but gives it another size and hash than the one that ships,
  // so the two versions can be told apart.
  std::string level = *Engine::ReadAsset("levels/s1-002.json") + " ";
  // Has to be computed again whenever a test changes the level, or the download is refused.
  std::string promised = Engine::Sha256(level);
  std::string key = "new", type = "level";
  std::atomic<bool> dies = false, slow = false, hangs = false;
  // Counts whole replies for the level; one that is cut off returns before it is counted.
  std::atomic<int> served = 0;
  std::atomic<bool> isOver = false;
  // Lets go a handler that hangs in its wait. This runs before the members are destroyed, so the
  // server isn't left with a request that can't end.
  ~ContentServer() {
    isOver = true;
    isOver.notify_all();
  }
  // Stands last, so that what its handler reads is there before the first request and still there
  // when the server stops.
  Engine::WebServer server{[this](const std::string& request) -> std::string {
    if (request.starts_with("GET /catalogue.json "))
      return Ok(R"({"entries": {")" + key + R"(": {"type": ")" + type +
                R"(", "labels": ["season2"], "files": [{"path": "levels/new.json",
        "size": )" +
                std::to_string(level.size()) + R"(, "sha256": ")" + promised + R"("}]},
        "bad": {"type": "level", "files": [{"path": "../../secret", "size": 1, "sha256": ")" +
                promised + R"("}]}}})");
    if (!request.starts_with("GET /levels/new.json ")) return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
    // The header states the full length, but the whole reply is cut to half the level's size, so
    // the body ends too early.
    if (dies) return Ok(level).substr(0, level.size() / 2);
    if (slow) std::this_thread::sleep_for(std::chrono::milliseconds(400));
    // Waits for the end of the server, not for `hangs` to change: a request caught here stays
    // unanswered even when later ones are served.
    if (hangs) isOver.wait(false);
    ++served;
    return Ok(level);
  }};
};

// Runs up to so many frames of 0.01 s and stops as soon as the condition holds. The pause of a
// millisecond gives the server real time to answer. The condition is asked once more at the end,
// so a change in the last frame counts too.
bool HappensWithin(int frames, const std::function<bool()>& condition) {
  for (int i = 0; i < frames && !condition(); ++i) {
    World::Current().RunFrame(0.01f);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return condition();
}

// Runs the world until the task is done, for at most 2000 frames or 20 s of game time. A task that
// doesn't finish fails the test and gives an empty T, which is false or null for the callers here.
template <class T>
T Wait(const Engine::Task<T>& task) {
  EXPECT_TRUE(HappensWithin(2000, [&] { return task.IsDone(); }));
  return task.Result().value_or(T{});
}

// The order matters: the folder is there before anything is stored and goes last, and the
// downloads refer to the system and the tracker above them.
struct ContentTest : testing::Test {
  const Engine::OwnFolder folder;
  World world;
  ContentServer server;
  ContentSystem system;
  OperationTracker tracker;
  DownloadManager downloads{system, tracker};

  bool Start() { return Wait(system.Initialize(server.server.url)) && Wait(system.CheckForCatalogUpdates()); }
};

TEST_F(ContentTest, StaysOnTheDevice) {
  ASSERT_TRUE(Start());
  EXPECT_EQ(system.KeysOf("season2"), std::vector<std::string>{"new"});
  // The size is what still has to be fetched, so it is 0 for a level that is already there.
  EXPECT_EQ(downloads.GetDownloadSize("new"), static_cast<std::int64_t>(server.level.size()));
  EXPECT_EQ(downloads.GetDownloadSize("s1-001"), 0);
  // Two that want it at once share one download.
  const auto first = downloads.DownloadAssetAsync("new"), second = downloads.DownloadAssetAsync("new");
  EXPECT_TRUE(Wait(first));
  EXPECT_TRUE(Wait(second));
  EXPECT_EQ(server.served, 1);

  // From here on there is no network, so the next system has just what the first one left on the
  // disk.
  Network::SetReachability(NetworkReachability::NotReachable);
  ContentSystem later;
  ASSERT_TRUE(Wait(later.Initialize(server.server.url)));
  EXPECT_EQ(later.Read("new"), server.level);
  later.Clear("new");
  // Clear has removed the file, and without a network it can't be replaced.
  EXPECT_FALSE(Wait(DownloadManager(later, tracker).DownloadAssetAsync("new")));
  // Reachability is static and would otherwise stay off for the tests that follow.
  Network::SetReachability(NetworkReachability::LocalNetwork);
}

TEST_F(ContentTest, FindsWhatWasPublishedSinceTheStart) {
  ASSERT_TRUE(Start());
  server.key = "later";
  World::Current().Run(11);  // nobody is asked again and again
  // The catalogue fetched by Start doesn't have this key, so a newer one is needed before the
  // download can begin.
  EXPECT_TRUE(Wait(downloads.DownloadAssetAsync("later")));
  EXPECT_EQ(system.Read("later"), server.level);
  EXPECT_TRUE(Wait(downloads.DownloadAssetAsync("new")));  // still known
  // A bit that flips on the device
  std::string damaged = server.level;
  // The level ends with a space, so this keeps its length and leaves it readable. Just the hash
  // can show the damage.
  damaged.back() = '\n';
  // Stored files bear the hash of their content as their name.
  ASSERT_TRUE(Files::Write("content/" + server.promised, damaged));
  EXPECT_FALSE(system.Read("later"));
  // The damaged file must not pass for a finished download, or it would never be replaced.
  EXPECT_TRUE(Wait(downloads.DownloadAssetAsync("later")));
  EXPECT_EQ(system.Read("later"), server.level);
}

/// Someone plays on while the server has a newer version of what ships with the game.
TEST_F(ContentTest, ANewerVersionComesWhenItIsWhole) {
  // The server now offers another version under the key of a level that ships with the game.
  server.key = "s1-002";
  server.dies = true;
  const std::string shipped = *Engine::ReadAsset("levels/s1-002.json");
  const auto isNew = [&] { return system.Read("s1-002") == server.level; };
  ASSERT_TRUE(Start());
  // Nobody asks for the download: the check for updates starts it by itself. Its replies are cut
  // off, so the shipped level stays.
  EXPECT_FALSE(HappensWithin(100, isNew));
  // There is a level that can be played, so nothing has to be fetched first.
  EXPECT_EQ(downloads.GetDownloadSize("s1-002"), 0);
  EXPECT_EQ(system.Read("s1-002"), shipped);
  server.dies = false;
  // Another check starts the fetch that failed before.
  ASSERT_TRUE(Wait(system.CheckForCatalogUpdates()));
  EXPECT_TRUE(HappensWithin(2000, isNew));
  // Unlike a level that came from the server alone, this one isn't given up by Clear; ClearAll
  // below does go back to the shipped one.
  system.Clear("s1-002");
  EXPECT_EQ(system.Read("s1-002"), server.level);

  // The next run makes room: of an older version, and of the beginning of one.
  const std::string old(64, 'a');
  // 64 letters are as long as a SHA-256 in hex, so the two names look like a stored file and an
  // unfinished one.
  for (const std::string& name : {old, old + ".new.part"}) ASSERT_TRUE(Files::Write("content/" + name, "old"));
  ContentSystem later;
  ASSERT_TRUE(Wait(later.Initialize(server.server.url)));
  EXPECT_EQ(later.Read("s1-002"), server.level);
  // Left are the catalogue and the version in use; both files written above are gone.
  EXPECT_EQ(Files::List("content").size(), 2u);  // with the catalogue
  // What an updated game ships is newer still.
  ContentSystem updated;
  // One more space makes the game's own catalogue another one, as after an update, and the shipped
  // level wins over the stored one.
  ASSERT_TRUE(Wait(updated.Initialize(server.server.url, ContentSystem::OwnCatalogue() + " ")));
  EXPECT_EQ(updated.Read("s1-002"), shipped);
  later.ClearAll();
  EXPECT_EQ(later.Read("s1-002"), shipped);

  // What the game can't use never takes its place.
  for (const auto& [type, text] : std::map<std::string, std::string>{
           {"level", "{"}, {"picture", "<svg width=\"9\" height=\"9\" xmlns=\"http://www.w3.org/2000/svg\"/>"}}) {
    server.type = type;
    server.level = text;
    // The hash fits the text both times, so a refusal can come from nothing but the content or its
    // type.
    server.promised = Engine::Sha256(text);
    ASSERT_TRUE(Wait(later.CheckForCatalogUpdates()));
    EXPECT_FALSE(HappensWithin(100, [&] { return later.Read("s1-002") != shipped; })) << type;
    // Nor is it fetched again at each start.
    const int served = server.served;
    // A new system, as after a restart, has to know from the disk what was refused. Otherwise the
    // count of replies would rise.
    ContentSystem next;
    ASSERT_TRUE(Wait(next.Initialize(server.server.url)) && Wait(next.CheckForCatalogUpdates()));
    EXPECT_FALSE(HappensWithin(100, [&] { return server.served != served; })) << type;
  }
}

/// Nothing that could be played is lost to a restart without a network.
TEST_F(ContentTest, AnOlderVersionStaysUntilTheNewerOneIsWhole) {
  ASSERT_TRUE(Start());
  ASSERT_TRUE(Wait(downloads.DownloadAssetAsync("new")));
  const std::string old = server.level;
  // The same key with one more byte, and so with another hash.
  server.level += " ";
  server.promised = Engine::Sha256(server.level);
  server.dies = true;
  ASSERT_TRUE(Wait(system.CheckForCatalogUpdates()));
  // The catalogue promises the new version already, but its download is cut off, so the old one
  // has to stay readable.
  EXPECT_EQ(system.Read("new"), old);

  // The same after a restart: the old file must not be cleared away as outdated while its
  // successor is missing.
  ContentSystem later;
  ASSERT_TRUE(Wait(later.Initialize(server.server.url)));
  EXPECT_EQ(later.Read("new"), old);
  server.dies = false;
  ASSERT_TRUE(Wait(later.CheckForCatalogUpdates()));
  EXPECT_TRUE(HappensWithin(2000, [&] { return later.Read("new") == server.level; }));
}

TEST_F(ContentTest, TakesOnlyWhatTheCataloguePromises) {
  // The file arrives whole, but its hash isn't the promised one, so it isn't kept.
  server.promised = Engine::Sha256("something else");
  ASSERT_TRUE(Start());
  EXPECT_FALSE(Wait(downloads.DownloadAssetAsync("new")));
  // A path that leaves the folder, a key nobody knows, a path used as a key, and no key at all:
  // each has to fail without a file being read.
  for (const char* key : {"bad", "unknown", "../../secret", ""}) {
    EXPECT_FALSE(Wait(downloads.DownloadAssetAsync(key))) << key;
    EXPECT_FALSE(system.Read(key)) << key;
  }
  EXPECT_FALSE(system.Read("new"));
}

TEST_F(ContentTest, SucceedsAfterTheServerDied) {
  ASSERT_TRUE(Start());
  server.dies = true;
  std::string failed;
  Engine::Owner listener;
  listener.Listen(downloads.OnDownloadFailed, [&](const std::string& key, const std::string&) { failed = key; });
  EXPECT_FALSE(Wait(downloads.DownloadAssetAsync("new")));
  EXPECT_EQ(failed, "new");
  EXPECT_FALSE(system.Read("new"));
  server.dies = false;
  EXPECT_TRUE(Wait(downloads.DownloadAssetAsync("new")));
  // The failed attempt stays in the statistics; the second one is counted beside it, not in its
  // place.
  EXPECT_EQ(tracker.GetOperationStats().TotalFailedOperations, 1);
  EXPECT_EQ(tracker.GetOperationStats().TotalCompletedOperations, 1);
}

TEST(Content, AServerInTroubleIsLeftInPeace) {
  const Engine::OwnFolder folder;
  World world;
  std::atomic<int> asked = 0;
  const Engine::WebServer server{[&](const std::string&) {
    // Counts every request, whatever it asks for, and answers each with an error.
    ++asked;
    return std::string("HTTP/1.1 500 No\r\nContent-Length: 0\r\n\r\n");
  }};
  ContentSystem system;
  OperationTracker tracker;
  DownloadManager downloads{system, tracker};
  ASSERT_TRUE(Wait(system.Initialize(server.url)));
  for (const char* unknown : {"s9-001", "s9-002", "s9-003"})
    EXPECT_FALSE(Wait(downloads.DownloadAssetAsync(unknown)));
  // One request in all: after an error the next unknown keys are refused without asking the server
  // again.
  EXPECT_EQ(asked, 1);
}

TEST(Content, HasTextsForPeople) {
  using namespace AddressableUtils;
  // Units go by 1024, so 1023 stays in bytes and 1536 is 1.5 KB. Negative sizes are written in
  // bytes, and GB is the largest unit: 5 * 2^40 bytes are 5120 GB.
  for (const auto& [bytes, text] :
       std::vector<std::pair<std::int64_t, std::string>>{{-5, "-5 B"},
                                                         {1023, "1023 B"},
                                                         {1536, "1.5 KB"},
                                                         {1 << 20, "1.0 MB"},
                                                         {std::int64_t{5} << 40, "5120.0 GB"}})
    EXPECT_EQ(FormatBytes(bytes), text);
  // The ending goes only when a folder stands before the name. A dot at the start of a name isn't
  // an ending, a path without a name comes back as it was, and a backslash separates folders too.
  for (const auto& [path, name] :
       std::vector<std::pair<std::string, std::string>>{{"Levels/Level_12.asset", "Level_12"},
                                                        {"Level_12.asset", "Level_12.asset"},
                                                        {"Levels/", "Levels/"},
                                                        {"Levels/.hidden", ".hidden"},
                                                        {"C:\\Data\\map.bin", "map"}})
    EXPECT_EQ(ExtractAssetName(path), name);
}

TEST(Content, IsKeptAsLongAsSomebodyHoldsIt) {
  const Engine::OwnFolder folder;
  const PlayedGame game;
  // The manager belongs to the game, so the game has to be created first.
  auto& content = *AddressableManager::Instance();
  int released = 0;
  Engine::Owner listener;
  listener.Listen(content.Cache().OnAssetReleased, [&](const std::string& key) { released += key == "s1-050"; });
  for (int i = 0; i < 2; ++i) EXPECT_TRUE(content.Loader().LoadAsset<QuestionBasedLevelData>("s1-050"));
  // It is loaded, but as another type, so the answer is null and not a wrong cast.
  EXPECT_FALSE(content.Loader().LoadAsset<ContentEntry>("s1-050"));
  // The results don't follow the keys here: the level comes first, and the unknown key leaves a
  // null behind it.
  EXPECT_EQ(Wait(content.Loader().LoadAssetsAsync<QuestionBasedLevelData>({"unknown", "s1-050"})),
            (std::vector<std::shared_ptr<const QuestionBasedLevelData>>{
                content.Loader().GetLoadedAsset<QuestionBasedLevelData>("s1-050"), nullptr}));
  content.Cache().ReleaseAsset("s1-050");
  const auto preloaded = content.Loader().PreloadAssetsAsync({"s1-051"});
  content.Cache().ReleaseAsset("s1-050");
  // Giving references back hasn't let the level go yet; the cleanup that follows does, and
  // announces it once.
  EXPECT_EQ(released, 0);
  content.Cache().ForceCleanup();
  EXPECT_EQ(released, 1);
  // What was preloaded outlasts the cleanup that took the other level.
  EXPECT_TRUE(content.Loader().IsAssetLoaded("s1-051"));
}

TEST(Content, AFieldHoldsItWithOneReference) {
  const Engine::OwnFolder folder;
  const PlayedGame game;
  AssetCache& cache = AddressableManager::Instance()->Cache();
  AddressableAssetReference<QuestionBasedLevelData> level("s1-050"), other("s1-050"), none;
  // The game may hold references of its own, so the test counts from here.
  const int before = cache.GetMemoryStats().TotalReferencedAssets;
  const auto loaded = Wait(level.LoadAsync());
  ASSERT_TRUE(loaded);
  // The field has its reference already. Loading again gives the same level and takes no second
  // one.
  EXPECT_EQ(Wait(level.LoadAsync()), loaded);
  EXPECT_EQ(Wait(other.LoadAsync()), loaded);
  // Three loads, but two fields, so two references.
  EXPECT_EQ(cache.GetMemoryStats().TotalReferencedAssets, before + 2);
  // The second Release must do nothing, or it would take away the reference that `other` holds.
  for (int i = 0; i < 2; ++i) level.Release();
  EXPECT_FALSE(level.IsLoaded());
  EXPECT_EQ(cache.GetMemoryStats().TotalReferencedAssets, before + 1);
  EXPECT_TRUE(Wait(level.LoadAsync()));
  // A field without a key gives null.
  EXPECT_FALSE(Wait(none.LoadAsync()));
}

/// Someone plays whose game gets its content from a server.
struct ServedGame : testing::Test {
  // Runs when the members below are complete, so both the manager and the server's address are
  // there.
  void SetUp() override { ASSERT_TRUE(Wait(content.System().Initialize(server.server.url))); }

  const Engine::OwnFolder folder;
  ContentServer server;
  const PlayedGame game;
  // Has to stand after the game, which creates the manager it refers to.
  AddressableManager& content = *AddressableManager::Instance();
};

TEST_F(ServedGame, RefusesASlowLevelAndStartsItTheNextTime) {
  // In seconds, and shared by every service, so it is set back below.
  LevelAddressableRemoteData::AddressableLoadingLevelTimeout = 1;
  server.slow = true;
  std::string popup;
  Engine::Owner listener;
  listener.Listen<RequestAddressableLoadingPopup>([&] { popup += "open "; });
  listener.Listen<DisposeAddressableLoadingPopup>([&] { popup += "close "; });
  LevelDownloadService levels;
  const auto impatient = levels.TryDownloadAndLoadLevelAsync("new", GameBaseType::StoryBased, true);
  // Passes the limit of 1 s in game time, while the server holds its reply back by the real clock.
  World::Current().Run(1.1f);
  // The wait was given up, so the task is done with false although the download hasn't failed.
  ASSERT_TRUE(impatient.IsDone());
  EXPECT_FALSE(*impatient.Result());
  EXPECT_EQ(popup, "open close ");
  LevelAddressableRemoteData::AddressableLoadingLevelTimeout = 15;
  server.slow = false;
  EXPECT_TRUE(content.Downloads().IsDownloadInProgress("new"));  // goes on, should the player do something else
  EXPECT_TRUE(Wait(levels.TryDownloadAndLoadLevelAsync("new", GameBaseType::StoryBased, true)));
  // The disk has spoilt it: it comes anew.
  content.Cache().ReleaseAsset("new");
  // The right size with the wrong bytes, so that a look at the size alone wouldn't find it. The
  // loaded level was released before, or it would hide the file.
  ASSERT_TRUE(Files::Write("content/" + server.promised, std::string(server.level.size(), '\0')));
  EXPECT_TRUE(Wait(levels.TryDownloadAndLoadLevelAsync("new", GameBaseType::StoryBased, true)));
  // Once nobody wants it any more it goes.
  levels.Tracking().AddLevel("new", GameBaseType::SeatLeague);
  // Two kinds of game want the level. The first release leaves it loaded; the second removes it
  // from memory and from the device.
  levels.ReleaseLevel("new", GameBaseType::StoryBased);
  EXPECT_TRUE(levels.GetLoadedLevelAsset("new"));
  levels.ReleaseLevel("new", GameBaseType::SeatLeague);
  EXPECT_FALSE(levels.GetLoadedLevelAsset("new"));
  EXPECT_FALSE(levels.IsLevelDownloaded("new"));
}

/// A phone that has changed over to another network: what was asked for before is never answered.
TEST_F(ServedGame, DoesNotWaitForAConnectionThatIsGone) {
  // Five seconds of game time are well within the 20 s that isPlayed waits, so the service gives
  // up first.
  LevelAddressableRemoteData::AddressableLoadingLevelTimeout = 5;
  server.hangs = true;
  LevelDownloadService levels;
  // False both for a level that was refused and for a task that didn't finish.
  const auto isPlayed = [&] {
    const auto level = levels.TryDownloadAndLoadLevelAsync("new", GameBaseType::StoryBased, true);
    HappensWithin(2000, [&] { return level.IsDone(); });
    return level.Result().value_or(false);
  };
  EXPECT_FALSE(isPlayed());
  // These frames let that request reach the server while it still hangs, so it is caught as well.
  HappensWithin(50, [] { return false; });  // the next one was asked for at once
  // Frees new requests, not the ones already caught. The level can be played just because it is
  // asked for anew.
  server.hangs = false;
  LevelAddressableRemoteData::AddressableLoadingLevelTimeout = 15;
  EXPECT_TRUE(isPlayed());
}

TEST_F(ServedGame, GetsAndRemovesALabelWhole) {
  const auto size = static_cast<std::int64_t>(server.level.size());
  // True because something has to be fetched, with its size.
  EXPECT_EQ(Wait(content.CheckDownloadRequirementsAsync("new")), std::pair(true, size));
  // No entry bears the second label; it must not keep the first from being removed.
  const std::vector<std::string> keys{"new", "s1-050"}, labels{"season2", "nobody's"};
  const auto levels = Wait(content.DownloadAndLoadAssetsAsync<QuestionBasedLevelData>(keys));
  ASSERT_EQ(levels.size(), 2u);
  EXPECT_TRUE(levels[0] && levels[1]);
  EXPECT_TRUE(content.Downloads().AreAssetsDownloadedSync(keys));
  // Just one of the two keys came from the server.
  EXPECT_EQ(content.GetComprehensiveStats().DownloadCacheCount, 1);
  EXPECT_EQ(Wait(content.RemoveAddressableAsync(labels)), 1);
  // Removing takes the level from memory and from the device, so it is missing again and has its
  // full size to fetch.
  EXPECT_FALSE(content.Loader().IsAssetLoaded("new"));
  EXPECT_EQ(content.Downloads().GetMissingDownloads(keys), std::vector<std::string>{"new"});
  EXPECT_EQ(content.Downloads().GetDownloadSize(keys), size);
  // It was loaded together with the other one but doesn't bear the label, so it stays.
  EXPECT_TRUE(content.Loader().IsAssetLoaded("s1-050"));
}

TEST_F(ServedGame, PutsUpWhatCameFromTheServer) {
  server.type = "template";
  // The template has a place of its own, so the test can see that the place given by the caller
  // wins.
  server.level = R"({"name": "Lamp", "position": [5, 5], "children": [{"name": "Bulb"}]})";
  server.promised = Engine::Sha256(server.level);
  ASSERT_TRUE(Wait(content.Downloads().DownloadAssetAsync("new")));
  const std::vector<std::string> keys{"new", "s1-050"};
  // Being on the device isn't the same as being loaded.
  EXPECT_FALSE(content.Loader().AreAssetsLoaded(keys));
  Engine::Object& room = Engine::Object::Make("Room");
  const auto lamp = Wait(content.Loader().LoadAndInstantiateAsync("new", room, Engine::Vec3(1, 2, 3), 90));
  ASSERT_TRUE(lamp && lamp->Find("Bulb"));
  EXPECT_EQ(lamp->Parent(), &room);
  EXPECT_EQ(lamp->Position(), Engine::Vec3(1, 2, 3));
  // A level isn't a template, so there is nothing to put up.
  EXPECT_FALSE(Wait(content.Loader().LoadAndInstantiateAsync("s1-050", room)));
  // Both keys are asked for, but one of them is a template.
  EXPECT_EQ(content.Loader().GetLoadedAssets<Engine::Template>(keys).size(), 1u);
}

TEST(Content, TheGameEndsInTheMiddleOfADownload) {
  const Engine::OwnFolder folder;
  ContentServer server;
  server.slow = true;
  LevelDownloadService levels;  // the manager of content may go before it
  const PlayedGame game;
  ASSERT_TRUE(Wait(AddressableManager::Instance()->System().Initialize(server.server.url)));
  levels.TryDownloadLevels({"another", "new", "s1-003"});
  // One frame sets the downloads going, then everything is torn down while the slow server still
  // has its reply. Getting to the end is the whole test.
  World::Current().RunFrame(0.01f);
}

/// A package whose data is a board.
struct BoardGame : AMiniGameAddressableHandler<QuestionBasedLevelData> {
  // The key of the entry does for a label here.
  std::string Label() const override { return "new"; }
};

TEST_F(ServedGame, GetsAMiniGameWithItsPackage) {
  BoardGame board;
  Network::SetReachability(NetworkReachability::NotReachable);
  // Without a network the attempt ends with false, and it must not spoil the ones that follow.
  EXPECT_FALSE(Wait(board.DownloadContent(false)));
  Network::SetReachability(NetworkReachability::LocalNetwork);
  board.TryDownloadContent(false);
  board.TryDownloadContent(false);
  EXPECT_TRUE(Wait(board.DownloadContent(true)));
  EXPECT_TRUE(board.MiniGameAddressableData());
  // Two attempts that nobody waited for and one that was waited for share a single download.
  EXPECT_EQ(server.served, 1);
}

}  // namespace
}  // namespace Game
