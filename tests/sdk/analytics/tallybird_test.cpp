#include "sdk/analytics/tallybird/tallybird.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>

#include <algorithm>
#include <boost/json.hpp>
#include <chrono>
#include <mutex>
#include <set>
#include <thread>

#include "engine/core/clock.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "engine/net/opened_link.h"
#include "engine/storage/preferences.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"
#include "sdk/core/service_module.h"
#include "support/own_folder.h"
#include "support/sent_events.h"
#include "support/web_server.h"

namespace SDK {
namespace {

using Engine::Files;
using Engine::Preferences;

/// Stores what it is sent, but refuses each third event.
struct MoodyService {
  std::mutex lock;
  // A set, because an event whose answer was lost in a kill may come again and must count once.
  std::set<std::int64_t> stored;
  // Counts records, not requests, and includes the refused ones.
  int asked = 0;
  Engine::WebServer server{[this](const std::string& request) { return Answer(request); }};

  MoodyService() {
    const_cast<Settings&>(MarketingSDK::Settings()).GDPRApplies = false;  // else players would be asked first
    const std::string host = server.url.substr(7);
    config = R"({"regions":[{"cloudPing":")" + host +
             R"(","region":"south","streamName":"events"}],)"
             R"("requestIp":"10.1.2.3","config":{"batchSize":4,"batchTimeoutMs":100}})";
    // The region's name takes the place of {0}, which is why Answer() looks for posts to /south.
    EXPECT_TRUE(Files::Write("analytics_service.json", R"({"ConfigUrl":")" + server.url +
                                                           R"(/config","StreamUrl":")" + server.url + R"(/{0}"})"));
  }

  // The settings outlive this service, so the answer goes back to its empty value for later tests.
  ~MoodyService() { const_cast<Settings&>(MarketingSDK::Settings()).GDPRApplies = {}; }

  std::string Answer(const std::string& request) {
    const std::lock_guard guard(lock);
    std::string body = request.starts_with("GET /config") ? config : "";
    if (request.starts_with("POST /south ")) {
      // The body begins after the blank line; the 4 skips its "\r\n\r\n".
      const auto json = Engine::ParseJson(request.substr(request.find("\r\n\r\n") + 4)).value();
      boost::json::array results;
      for (const auto& record : json.at("records").as_array()) {
        // The count runs on across batches: of the first four records the third is refused, of the
        // next four the second (the sixth in all). So an event sent again isn't bound to be
        // refused again.
        results.emplace_back(++asked % 3 != 0);
        const auto* step = record.at("data").at("event_data").as_object().if_contains("step");
        // Events without a step are counted and answered too, but not noted, so they can't disturb
        // the count of told steps.
        if (step && results.back() == true) stored.insert(step->as_int64());
      }
      body = Engine::WriteJson({{"stored", results}});
    }
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\nConnection: close\r\n\r\n" +
           body;
  }
  std::string config;
};

// The world is a member so that it exists before the constructor's body builds the scene in it.
struct RunningSDK {
  Engine::World world;
  RunningSDK() { Engine::Template::Load("scenes/sdk").Build(nullptr); }
  // The seconds are game time, in frames of 0.01. Each frame also sleeps 2 ms of real time so that
  // other threads and the server can get on: 30 seconds are about 3000 frames and take at least 6
  // real seconds.
  template <class F>
  bool RunUntil(float seconds, F condition) {
    for (float passed = 0; passed < seconds; passed += 0.01f) {
      if (condition()) return true;
      world.RunFrame(0.01f);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    // The last frame may have been the one that met the condition.
    return condition();
  }
};

/// A process that tells twenty steps, notes each as told, and is killed some frames later.
void TellAndDie(MoodyService& service, int firstStep, int frames) {
  // Only the calling thread lives on in a forked child, so the server is kept at rest across the
  // fork. The rest ends as this lambda returns, in parent and child alike.
  const pid_t child = [&service] {
    const auto resting = service.server.Rest();
    return ::fork();
  }();
  if (child == 0) {
    RunningSDK sdk;
    for (int step = firstStep; step < firstStep + 20; ++step) {
      // Sent before it is noted, so "told" never names a step that wasn't handed over.
      Tallybird::SendEvent(TutorialData{step, "step", "test"});
      Preferences::SetInt("told", step);
    }
    // The condition never holds, so each call runs one frame. SIGKILL then lets no destructor run:
    // what isn't on disk by now is lost.
    for (int i = 0; i < frames; ++i) sdk.RunUntil(0.01f, [] { return false; });
    ::kill(::getpid(), SIGKILL);
  }
  ::waitpid(child, nullptr, 0);
}

TEST(Tallybird, BringsEveryEventToAMoodyServiceOverKills) {
  const Engine::OwnFolder folder;
  MoodyService service;
  int told = 0;
  // Different numbers of frames let the kill strike at different stages of caching and sending.
  for (const int frames : {1, 15, 40, 80}) {
    TellAndDie(service, told + 1, frames);
    // The store is opened afresh to read what the child wrote, and closed again so that the next
    // child doesn't inherit it open.
    Engine::DocumentStore::CloseMain();
    told = Preferences::GetInt("told");
    Engine::DocumentStore::CloseMain();
  }
  EXPECT_EQ(told, 80);

  RunningSDK sdk;
  // An empty folder means that no cached event waits to be sent any more.
  EXPECT_TRUE(sdk.RunUntil(30, [] { return Files::List(FileSystemEventCacher::Folder).empty(); }));
  const std::lock_guard guard(service.lock);
  EXPECT_EQ(service.stored.size(), 80u);
  // A loose bound of 106. With each third record refused, storing 80 takes at least 119, of which
  // 39 are refused.
  EXPECT_GT(service.asked, 80 + 80 / 3);
  EXPECT_EQ(DeviceUtils::IPAddress, "10.1.2.3");
}

TEST(Tallybird, KeepsTheFirstEventAndNothingOfWhoDeclines) {
  const Engine::OwnFolder folder;
  // Left before the SDK starts; the value of invited_by is looked for below as reference token and
  // as notification id.
  Engine::OpenedLink::Leave("https://seats.example/?invited_by=friend");
  {
    RunningSDK sdk;
    // Accepted though nobody has consented yet: it has to wait and still come out first.
    EXPECT_TRUE(Tallybird::SendEvent(ClickData{"start", "play"}));
    sdk.world.Run(1);
    MarketingSDK::RemoteConfig()->SetLoadingCompleted();
    MarketingSDK::DataCollectionManager()->SetCMPConsentResult({true, false}, "");
    EXPECT_FALSE(Tallybird::SendEvent(ClickData{"start", "declined"}));
    MarketingSDK::DataCollectionManager()->SetCMPConsentResult({true, true}, "");
  }
  const auto events = SentEvents();
  ASSERT_GE(events.size(), 3u);  // there may be some about advertisements, by chance
  EXPECT_EQ(events[0].at("event_name"), "click");
  EXPECT_EQ(events[0].at("session_id"), 1);
  EXPECT_EQ(events[0].at("event_data"), Engine::Json({{"screen_name", "start"}, {"button_name", "play"}}));
  EXPECT_EQ(events.back().at("event_data").at("action"), "accept");
  std::string all;
  for (const Engine::Json& event : events) all += Engine::WriteJson(event);
  EXPECT_NE(all.find(R"("is_referred":true,"reference_token":"friend")"), std::string::npos) << all;
  EXPECT_NE(all.find(R"("is_notification_login":true,"notification_id":"friend")"), std::string::npos) << all;
  // The refused event must be gone for good, not held back until the later yes.
  EXPECT_EQ(all.find("declined"), std::string::npos);

  // Whom a friend has invited comes back by themselves.
  {
    RunningSDK sdk;
    sdk.world.Run(1);
    MarketingSDK::RemoteConfig()->SetLoadingCompleted();
  }
  std::vector<bool> invited;
  for (const Engine::Json& event : SentEvents())
    if (event.at("event_name") == "session")
      invited.push_back(event.at("event_data").at("is_notification_login").as_bool());
  EXPECT_EQ(invited, (std::vector{true, false}));
}

TEST(Tallybird, ForgetsWhatHappenedBeforeANo) {
  const Engine::OwnFolder folder;
  auto& settings = const_cast<Settings&>(MarketingSDK::Settings());
  settings.GDPRApplies = true;
  {
    RunningSDK sdk;
    sdk.world.Run(1);
    EXPECT_TRUE(Tallybird::SendEvent(ClickData{"start", "play"}));
    // The event above was accepted while the answer was open; the no has to delete it as well as
    // stop new ones.
    MarketingSDK::DataCollectionManager()->SetGDPRConsentStatus(GDPRConsentStatus::Rejected);
    EXPECT_FALSE(Tallybird::SendEvent(ClickData{"start", "play"}));
  }
  settings.GDPRApplies = {};
  EXPECT_TRUE(SentEvents().empty());
}

/// Can't be reached at first, as a vendor's library would say it.
struct LateStream : DataStream {
  // Static because the transport owns the stream and the test keeps no handle to it. The values
  // outlive a test, which therefore sets them itself.
  static inline bool isUp;
  static inline int asked;
  static inline std::set<std::string> stored;
  void Connect(const Region&) override {}
  Engine::Task<std::optional<std::vector<bool>>> PutRecords(std::vector<CachedEvent> events) override {
    // Counts attempts, not events, and does so before the failure.
    ++asked;
    if (!isUp) throw std::runtime_error("no route");
    for (const CachedEvent& event : events) stored.insert(event.uuid);
    co_return std::vector<bool>(events.size(), true);
  }
};

/// There is room for so many files: a service that is down for an hour mustn't fill it with single events.
TEST(Tallybird, GathersEventsInFullFilesWhileTheServiceIsDown) {
  const Engine::OwnFolder folder;
  RunningSDK sdk;
  sdk.world.Run(1);
  LateStream::isUp = false;
  LateStream::asked = 0;
  LateStream::stored.clear();
  const auto cacher = std::make_shared<FileSystemEventCacher>("password");
  Transport transport({}, std::make_unique<LateStream>());
  // Nothing calls it below; while it lives it sends what the cacher holds as frames pass.
  const AmazonEventTracker tracker(cacher, transport, 0.01f);
  for (int i = 1; i <= 30; ++i) {
    cacher->CacheEvent(R"({"event_uuid":")" + std::to_string(i) + "\"}");
    sdk.RunUntil(0.05f, [] { return false; });
  }
  // Thirty events in at most five files: six or more to a file on average.
  EXPECT_LE(Files::List(FileSystemEventCacher::Folder).size(), 5u);
  // The loop lasts about 1.5 seconds of game time, so trying every 0.01 seconds would make some
  // 150 attempts.
  EXPECT_LE(LateStream::asked, 20);  // less and less often
  LateStream::isUp = true;
  EXPECT_TRUE(sdk.RunUntil(10, [] { return LateStream::stored.size() == 30; })) << LateStream::stored.size();
}

TEST(Tallybird, ASessionEndsInALongPauseAndKnowsNoOtherClock) {
  const Engine::OwnFolder folder;
  Engine::World world;
  Engine::Clock::Set(Engine::DateTime(2026, 3, 2, 9));
  SessionHelper session;
  int begun = 0;
  Engine::Owner listener;
  listener.Listen(session.OnNewSession, [&] { ++begun; });
  // The pause lasts the given seconds in all, 60 being 1 + 59. Asking for the length in between
  // mustn't count as activity that starts the pause anew.
  const auto pause = [&](double seconds) {
    session.PauseChanged(true);
    Engine::Clock::Advance(1);
    session.SessionLength();  // something is told on the way out
    Engine::Clock::Advance(seconds - 1);
    session.PauseChanged(false);
  };
  world.Run(10);
  pause(60);
  EXPECT_EQ(begun, 0);
  Engine::Clock::Advance(24 * 60 * 60);  // by the player, who wants new lives
  // Only the ten seconds run in frames count, neither the pause nor the day the clock jumped.
  EXPECT_NEAR(session.SessionLength(), 10, 0.1);
  pause(70);
  EXPECT_EQ(begun, 1);
  EXPECT_NEAR(session.SessionLength(), 0, 0.1);
  Engine::Clock::UseDeviceTime();
}

TEST(Tallybird, ASessionSaysWhoElseKnowsThePlayer) {
  const Engine::OwnFolder folder;
  // Added before the SDK starts. The type decides where a module is named: ad modules under
  // mediation_id, tracking ones under attribution_id, both in lower case.
  AddInstalledModule({"AppLovinMax", ModuleType::Ad});
  AddInstalledModule({"AppsFlyer", ModuleType::AppTracking});
  {
    RunningSDK sdk;
    sdk.world.Run(1);
    MarketingSDK::RemoteConfig()->SetLoadingCompleted();
  }
  std::string names;
  for (const Engine::Json& event : SentEvents())
    if (event.at("event_name") == "session")
      for (const char* who : {"attribution_id", "mediation_id"})
        names += event.at("event_data").at("identifications").at(who).at(0).at("name").as_string().c_str() +
                 std::string(" ");
  // A second session event would repeat the names, so this also checks that there is just one.
  EXPECT_EQ(names, "appsflyer applovinmax ");
}

/// What is slow about an event happens beside the game.
TEST(Tallybird, CostsTheFrameLittle) {
#ifdef __SANITIZE_ADDRESS__
  constexpr double most = 300;
#else
  constexpr double most = 20;
#endif
  const Engine::OwnFolder folder;
  RunningSDK sdk;
  std::vector<double> microseconds;
  for (int i = 0; i < 200; ++i) {
    const auto start = std::chrono::steady_clock::now();
    Tallybird::SendEvent(ClickData{"start", "play"});
    const std::chrono::duration<double, std::micro> taken = std::chrono::steady_clock::now() - start;
    microseconds.push_back(taken.count());
    // Outside the measured time; it lets the work left over from the event go on.
    sdk.RunUntil(0.01f, [] { return false; });
  }
  // Other programs may have the machine most of the time.
  std::nth_element(microseconds.begin(), microseconds.begin() + 10, microseconds.end());
  // Index 10 holds the eleventh smallest of 200 times, so eleven quick calls are enough to pass.
  EXPECT_LT(microseconds[10], most);
}

}  // namespace
}  // namespace SDK
