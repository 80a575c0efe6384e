/*
 * Starts the SDK object in a world of its own and follows it over frames and restarts: the start
 * of its managers, consent, remote values, the store and advertisements. Recorder, a manager, and
 * Game, a component, write what they are told into one shared story, whose order the first test
 * compares. Leaving a Running's scope ends the SDK, and another Running in the same folder plays
 * the next start of the game, which shows what was kept. Handlers such as AskPlayer and
 * PlaceholderPanel are static and may refer to a test's locals, so they are set back at the end.
 */
#include "sdk/core/marketing_sdk.h"

#include <gtest/gtest.h>

#include <boost/describe/class.hpp>

#include "engine/core/application.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/data/register.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk_save.h"
#include "sdk/core/remote_config_manager.h"
#include "sdk/core/remote_config_manager_save_data.h"
#include "sdk/core/remote_config_source.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/settings.h"
#include "sdk/core/time_helper.h"
#include "sdk/core/user_utils.h"
#include "support/own_folder.h"

namespace SDK {
namespace {

using Engine::Dispatch;
using Engine::DocumentStore;
using Engine::Format;
using Engine::OwnFolder;
using Engine::World;
using Lines = std::vector<std::string>;

// Shared by Recorder and Game, so that it shows the order between them and not only within each.
Lines story;

/// Notes what the SDK object tells its managers.
struct Recorder : ManagerBase {
  Recorder(MarketingSDK& sdk, const SDK::Settings& settings) : ManagerBase(sdk, settings) {
    // Makes it wait for the consent result, so its first line shows which consent the managers
    // were started with.
    InitializeTime = ManagerInitializeTime::ConsentResult;
    InitializeDelay = -2;
  }
  void Initialize(const UnifiedConsentStatus& consent, bool first, Engine::DateTime) override {
    story.push_back(Format("initialize {0} {1}", consent.dataSharable, first));
  }
  void OnDataSharableChanged(const UnifiedConsentStatus& consent) override {
    story.push_back(Format("consent {0}", consent.dataSharable));
  }
  void OnRemoteConfigLoaded() override { story.push_back("remote"); }
  void ApplicationPauseChanged(bool on, bool fromSdk) override {
    story.push_back(Format("pause {0} {1}", on, fromSdk));
  }
  void ApplicationFocusChanged(bool on, bool fromSdk) override {
    story.push_back(Format("focus {0} {1}", on, fromSdk));
  }
  void OnTeardown() override { story.push_back("teardown"); }
};
// Registered before any test runs, so the SDK object of every test here has a Recorder among its
// managers.
const ManagerOf<Recorder> recorder(ManagerSlot::OfflineAds);

struct GameSaveData {
  static inline int level = 1;
  // Describing the static field gives the store its name: it is kept under "GameSaveData" as
  // "level".
  BOOST_DESCRIBE_CLASS(GameSaveData, (), (level), (), ())
};
SAVED_CLASS(GameSaveData)

struct Game : Engine::Component {
  void OnCreate() override {
    Listen(MarketingSDK::OnApplicationPreFocus, [](bool on) { story.push_back(Format("pre-focus {0}", on)); });
    Listen<Engine::ApplicationFocus>([](bool on) {
      story.push_back(Format("game {0}", on));
      // Changed without telling the save manager; the first test checks that leaving the
      // application stores it all the same.
      GameSaveData::level = 9;
    });
  }
};

struct Running {
  World world;
  Running() {
    // Cleared before the object is made, so that the teardown of an earlier run doesn't stay in
    // the story.
    story.clear();
    Engine::Object::Make("SDK").Add<MarketingSDK>();
  }
};

TEST(MarketingSDK, StartsItsManagersAndTellsThemOfTheApplication) {
  const OwnFolder folder;
  {
    Running run;
    EXPECT_TRUE(MarketingSDK::AreSyncManagersCreated());
    EXPECT_FALSE(MarketingSDK::AreAsyncManagersCreated());
    EXPECT_TRUE(MarketingSDK::IsFirstSession());
    EXPECT_EQ(UserUtils::UserId().size(), 36u);
    // A second SDK object has to go at once and leave the first one in place.
    Engine::Object::Make("second").Add<MarketingSDK>();
    EXPECT_EQ(run.world.Find("second"), nullptr);
    Engine::Object::Make("game").Add<Game>();
    run.world.RunFrame(0.1f);
    // Managers that wait for consent aren't initialized in the first frame but in the second, and
    // the asynchronous ones are there after the third.
    EXPECT_EQ(story, Lines());
    run.world.RunFrame(0.1f);
    EXPECT_EQ(story, Lines{"initialize True True"});
    run.world.RunFrame(0.1f);
    EXPECT_TRUE(MarketingSDK::AreAsyncManagersCreated());
    MarketingSDK::RemoteConfig()->SetLoadingCompleted();
    EXPECT_EQ(story.back(), "remote");

    story.clear();
    // Marks the coming loss of focus as the SDK's own doing: the focus line below ends in True. By
    // the time of the pause the mark has gone, so that line ends in False.
    MarketingSDK::Find<Recorder>()->SendPauseReason();
    // All four lines expected below must come in spite of this, so neither the SDK object nor the
    // game's component may lose its listeners here.
    Engine::SignalHub::ForgetAll();  // the game's scene reloads
    Dispatch<Engine::ApplicationPreFocus>(false);
    Dispatch<Engine::ApplicationFocus>(false);
    run.world.Run(6);
    Dispatch<Engine::ApplicationPause>(true);
    // The pre-focus signal comes ahead of the managers, and the managers are told before the
    // game's own listener.
    EXPECT_EQ(story, (Lines{"pre-focus False", "focus False True", "game False", "pause True False"}));
    // The game set 9 only after the managers had heard of the focus, so a save made at that moment
    // would be too early to hold it.
    EXPECT_EQ(DocumentStore::Main().Read("GameSaveData", "level"), "9");
  }
  // Closing the scope destroyed the world, and the SDK object with it.
  EXPECT_EQ(story.back(), "teardown");
  EXPECT_EQ(MarketingSDK::RemoteConfig(), nullptr);
  const std::string user = UserUtils::UserId();
  Running again;
  EXPECT_FALSE(MarketingSDK::IsFirstSession());
  EXPECT_EQ(UserUtils::UserId(), user);
  EXPECT_EQ(GameSaveData::level, 9);
  EXPECT_LT((TimeManager::GetSystemTime() - TimeHelper::GetGameLastLeaveTime()).TotalMinutes(), 1);
}

TEST(Consent, IsAskedForWhereALawWantsItUntilThereIsAnAnswer) {
  const OwnFolder folder;
  Running run;
  // A copy, so that the shared settings stay as they are. It is declared before the managers that
  // are given it and so outlives them.
  Settings settings = MarketingSDK::Settings();
  settings.GDPRApplies = true;
  int asked = 0;
  Engine::Completion<std::optional<bool>> answer;
  // Only keeps the completion; the test decides below whether and when it is answered.
  DataCollectionManager::AskPlayer = [&](Engine::Completion<std::optional<bool>> wanted) {
    ++asked;
    answer = std::move(wanted);
  };
  DataCollectionManager consent(*MarketingSDK::Instance(), settings);
  consent.Initialize({}, true, {});
  run.world.Run(1);
  // Dropping a completion uncalled counts as no answer, neither yes nor no, so the player is asked
  // a second time.
  answer = {};  // the scene with the question went
  run.world.Run(1);
  EXPECT_EQ(asked, 2);
  EXPECT_FALSE(consent.IsConsentCheckFinished());
  // The completion is taken out before it is called, so a new question put during the call could
  // store its own without touching the one that is running.
  std::exchange(answer, {})(false);
  run.world.Run(1);
  EXPECT_TRUE(consent.IsConsentCheckFinished());
  EXPECT_FALSE(consent.IsDataSharable());

  // Plays the next start: the stored no is enough, and the count of questions stays at two.
  DataCollectionManager next(*MarketingSDK::Instance(), settings);
  next.Initialize({}, false, {});
  run.world.Run(1);
  EXPECT_TRUE(next.IsConsentCheckFinished());
  EXPECT_EQ(asked, 2);

  // Who forgets to say whether it is wanted has players asked once somebody else may hear of them.
  settings.GDPRApplies = {};
  EXPECT_FALSE(DataCollectionManager(*MarketingSDK::Instance(), settings).GDPRApplies());
  // Each round replaces the whole settings file. A game service in a folder doesn't bring the
  // question up; an address for promotion does.
  for (const auto& [service, isAnother] : {std::pair("GameServiceFolder", false), {"PromotionAddress", true}}) {
    ASSERT_TRUE(Engine::Files::Write(ServiceSettings::FileName, Format(R"({"{0}":"https://a.example"})", service)));
    EXPECT_EQ(DataCollectionManager(*MarketingSDK::Instance(), settings).GDPRApplies(), isAnother) << service;
  }
  // The handler refers to this test's locals and mustn't be called after they are gone.
  DataCollectionManager::AskPlayer = nullptr;
}

// Remote configuration

struct TestRemoteConfig {
  // The values written here are the ones that hold while no remote value applies.
  static inline int RemoteCount = 3;
  static inline float RemoteShare = 0.5f;
  static inline std::vector<int> RemoteSteps = {1};
  static inline std::string RemoteText = "own";
  BOOST_DESCRIBE_CLASS(TestRemoteConfig, (), (RemoteCount, RemoteShare, RemoteSteps, RemoteText), (), ())
};
REMOTE_CLASS(TestRemoteConfig)
using Remote = TestRemoteConfig;

void SetRemote(std::initializer_list<std::pair<const char*, const char*>> values) {
  // In a helper ASSERT_TRUE leaves only the helper: a key that fails stops the remaining ones, but
  // the calling test goes on.
  for (const auto& [key, text] : values) ASSERT_TRUE(RemoteConfigSource::Override(key, text));
}

TEST(RemoteConfig, SetsFieldsBeforeTheGameStarts) {
  const OwnFolder folder;
  // "much" is no number, so the share keeps its 0.5; "5_6" is a list split at the underscore; the
  // key without a field is passed over.
  SetRemote({{"RemoteCount", "7"}, {"RemoteShare", "much"}, {"RemoteSteps", "5_6"}, {"Unknown", "1"}});
  {
    Running run;
    // Nothing is fetched before frames run.
    EXPECT_EQ(Remote::RemoteCount, 3);
    run.world.Run(1);
    EXPECT_TRUE(MarketingSDK::RemoteConfig()->IsRemoteFetched());
    EXPECT_EQ(Remote::RemoteCount, 7);
    EXPECT_EQ(Remote::RemoteShare, 0.5f);
    EXPECT_EQ(Remote::RemoteSteps, (std::vector<int>{5, 6}));

    // Once the game runs, values change only by name.
    MarketingSDK::RemoteConfig()->SetLoadingCompleted();
    SetRemote({{"RemoteCount", "8"}, {"RemoteText", "new"}});
    std::vector<bool> answers;
    const auto note = [&](bool success) { answers.push_back(success); };
    MarketingSDK::RemoteConfig()->StartFetch(RemoteConfigFetchType::Refetch, note);
    MarketingSDK::RemoteConfig()->StartFetch(RemoteConfigFetchType::SaveRestore, note);
    run.world.Run(2);
    // Both requests are answered, one with success and one without.
    EXPECT_EQ(answers, (std::vector<bool>{true, false}));
    // The new 8 has been fetched but isn't applied until its name is asked for. Asking for one
    // name leaves the others alone, so the text is still "own".
    EXPECT_EQ(Remote::RemoteCount, 7);
    EXPECT_TRUE(MarketingSDK::RemoteConfig()->TrySetValueFromRemote("RemoteCount"));
    EXPECT_FALSE(MarketingSDK::RemoteConfig()->TrySetValueFromRemote("Unknown"));
    EXPECT_EQ(Remote::RemoteCount, 8);
    EXPECT_EQ(Remote::RemoteText, "own");
    EXPECT_TRUE(MarketingSDK::RemoteConfig()->TrySetValueFromRemote(std::string("RemoteText")));  // gone at the end
    MarketingSDK::RemoteConfig()->SetUserProperty("igas", "High");
  }
  {
    // A start with an unreadable file must not wipe out the values that were active before it.
    ASSERT_TRUE(Engine::Files::Write(RemoteConfigSource::FileName, "<html>"));
    Running run;
    run.world.Run(1);
  }
  // With the fetch made to fail, the text can only come from what an earlier run kept. No frame
  // has run yet either, so it must be in place as soon as the SDK object is made.
  SetRemote({{"RemoteConfigFetchMode", "failure"}});
  Running again;
  EXPECT_EQ(Remote::RemoteText, "new");  // as it was active last
  std::string igas;
  EXPECT_TRUE(MarketingSDK::RemoteConfig()->TryGetUserProperty("igas", igas));
  EXPECT_EQ(igas, "High");
}

TEST(RemoteConfig, EndsEveryFetchInItsMode) {
  // The flag says whether a fetch in this mode ends at all within the three seconds below.
  const std::pair<const char*, bool> cases[] = {
      {"success", true}, {"failure", true}, {"throttled", true}, {"never", false}};
  for (const auto& [mode, ends] : cases) {
    // A fresh folder for each mode, or the values kept after "success" would show up in the next
    // one.
    const OwnFolder folder;
    SetRemote({{"RemoteConfigFetchMode", mode}, {"RemoteCount", "7"}});
    Running run;
    int fetched = 0;
    // Listening starts before the first frame, so the signal of the first fetch can't be missed.
    MarketingSDK::Instance()->Listen(MarketingSDK::RemoteConfig()->OnRemoteFetched, [&] { ++fetched; });
    run.world.Run(3);
    // The flag compares as 0 or 1, so a second signal would fail too.
    EXPECT_EQ(fetched, ends) << mode;
    // Failing and throttled fetches are reported as ended but leave the default. The 7 of an
    // earlier mode must not linger in the static field when the SDK starts again.
    EXPECT_EQ(Remote::RemoteCount, std::string_view(mode) == "success" ? 7 : 3) << mode;
  }
}

TEST(RemoteConfig, KeepsThePlayerInTests) {
  const OwnFolder folder;
  const char* const slot = R"({"is_for_new_user":true,"enroll_after_loading":false,"test_id":7,
    "test_name":"colour","test_variant":"b"})";
  // Values stand in the order of the variants: "b" is the second, so it sets RemoteCount to 6.
  const char* const longTerm = R"({"configs":[{"id":7,"variants":["a","b"],"variables":{"RemoteCount":[5,6]}}]})";
  // Of the others one is cut short, and with the other no event could be sent.
  const char* const negative = R"({"is_for_new_user":false,"test_id":-7,"test_name":"size","test_variant":"b"})";
  // Neither the test with nothing but an id nor the one with a negative id may appear in the
  // results below.
  SetRemote({{"ABTestConfig1", R"({"test_id":1})"},
             {"ABTestConfig2", negative},
             {"ABTestConfig3", slot},
             {"RemoteCount", "9"}});
  // Gives the player's tests and the resulting count in one text, such as "colour_b 9", or " 9"
  // for somebody in no test.
  const auto run = [] {
    Running one;
    one.world.Run(1);
    // Who is in a test stays in it when values are fetched again.
    MarketingSDK::RemoteConfig()->SetLoadingCompleted();
    MarketingSDK::RemoteConfig()->StartFetch(RemoteConfigFetchType::Refetch);
    one.world.Run(1);
    std::string tests;
    for (const auto& test : MarketingSDK::RemoteConfig()->UserAbConfigDataList())
      tests += test.testName + "_" + test.testVariant;
    return tests + " " + std::to_string(Remote::RemoteCount);
  };
  EXPECT_EQ(run(), "colour_b 9");
  // The slots are emptied, but the player stays in variant "b" through the long-term list, whose 6
  // now wins over the remote 9.
  SetRemote({{"ABTestConfig1", ""}, {"ABTestConfig3", ""}, {"LongTermABTestConfigs", longTerm}});
  EXPECT_EQ(run(), "colour_b 6");
  // Once more, as the membership must last over another start.
  EXPECT_EQ(run(), "colour_b 6");
  // With the long-term list gone too the test is over: the count falls back to 9 and the saved
  // tests are cleared.
  SetRemote({{"LongTermABTestConfigs", ""}});
  EXPECT_EQ(run(), " 9");
  EXPECT_TRUE(RemoteConfigManagerSaveData::activeAbTests.IsEmpty());
}

// The store

PurchaseResult Buy(const char* id, PurchaseOutcome answer) {
  // Answers within the call, so the purchase has ended by the time its result is read below. The
  // answer is captured by value because the handler stays set after this function returns.
  IAPManager::AskPlayer = [=](const ProductInfo&, const Engine::Completion<PurchaseOutcome>& give) {
    give(answer);
  };
  return MarketingSDK::IAP()->Purchase(id).Result().value();
}

TEST(Store, KeepsAPurchaseOpenUntilItIsHandedOut) {
  const OwnFolder folder;
  std::string transaction;
  {
    Running run;
    EXPECT_EQ(Buy("rwk_pack_10", PurchaseOutcome::ConnectionLost).outcome, PurchaseOutcome::ConnectionLost);
    // The handler would say yes, but an unknown product must not get as far as a purchase.
    EXPECT_EQ(Buy("no such thing", PurchaseOutcome::Bought).outcome, PurchaseOutcome::NotAvailable);
    EXPECT_FALSE(IAPSaveData::Purchaser);
    transaction = Buy("rwk_pack_10", PurchaseOutcome::Bought).transactionId;
    // The first purchase hasn't been handed out yet, so the same product can't be bought again.
    EXPECT_EQ(Buy("rwk_pack_10", PurchaseOutcome::Bought).outcome, PurchaseOutcome::Duplicate);
  }
  Running run;
  ASSERT_EQ(MarketingSDK::IAP()->OpenPurchases().size(), 1u);
  EXPECT_EQ(MarketingSDK::IAP()->OpenPurchases()[0].TransactionId, transaction);
  // Succeeds once for each transaction, so a caller that goes by the answer can't hand the goods
  // out twice.
  EXPECT_TRUE(IAPManager::FinishPurchase(transaction));
  EXPECT_FALSE(IAPManager::FinishPurchase(transaction));
  // Only the completed purchase is counted, not the lost connection or the duplicate.
  EXPECT_NEAR(IAPManagerSave::GetTotalPayment(), 9.99, 1e-5);

  EXPECT_FALSE(LumoPremium::IsPremium());
  EXPECT_EQ(Buy("rwk_noads", PurchaseOutcome::Bought).outcome, PurchaseOutcome::Bought);
  // Holds at once, with no call to FinishPurchase.
  EXPECT_TRUE(LumoPremium::IsPremium());
  EXPECT_FALSE(MarketingSDK::IAP()->HasStock("rwk_noads"));
  // Out of stock rather than a duplicate: this product can be owned only once.
  EXPECT_EQ(Buy("rwk_noads", PurchaseOutcome::Bought).outcome, PurchaseOutcome::OutOfStock);
  IAPManager::AskPlayer = nullptr;
}

TEST(Store, GoesBackToWhatShipsWhenACatalogueIsWithdrawn) {
  const OwnFolder folder;
  // Starts the SDK anew each time and gives it a second to fetch. The item asked for is in the
  // catalogue that ships but not in the remote one below.
  const auto isShipped = [] {
    Running run;
    run.world.Run(1);
    return MarketingSDK::IAP()->TryGetStoreItem("rwk_coin_5") != nullptr;
  };
  SetRemote({{"StoreInfoConfig", R"({"storeItemLists":[{"placement":"store_coins","storeItems":[
    {"key":"rwk_coin_2","itemType":0,"isActive":true,"iapConfig":{"androidKey":"rwk_coin_2","usdPrice":0.99}}]}]})"}});
  EXPECT_FALSE(isShipped());
  // No value at all, unlike an empty text, takes the override away.
  RemoteConfigSource::Override("StoreInfoConfig", std::nullopt);
  EXPECT_TRUE(isShipped());
}

TEST(Ads, AnswerEveryRequestOnce) {
  const OwnFolder folder;
  Running run;
  run.world.RunFrame(0.1f);
  Lines answers;
  const auto note = [&](bool earned) { answers.push_back(earned ? "earned" : "nothing"); };
  // No interstitial is due, yet the callback still has to run so that the caller can go on.
  MarketingSDK::Ads()->ShowInterstitial([&] { answers.push_back("none due"); }, "origin", "screen");
  // Without a placeholder panel the reward is given straight away.
  MarketingSDK::Ads()->ShowRewarded(note, "origin", "screen");
  Engine::Completion<bool> panel;
  // Keeps the completion, so the next advertisement stays open until the test lets it go.
  AdManager::PlaceholderPanel = [&](AdType, Engine::Completion<bool> watched) { panel = std::move(watched); };
  MarketingSDK::Ads()->ShowRewarded(note, "origin", "screen");
  // Refused with "nothing" while the one before is still open; that one has no answer yet, hence
  // three answers below.
  MarketingSDK::Ads()->ShowRewarded(note, "origin", "screen");
  EXPECT_EQ(answers, (Lines{"none due", "earned", "nothing"}));
  panel = {};  // closed without an answer
  AdManager::PlaceholderPanel = nullptr;
  // Dropping the completion answered the waiting request: four requests, four answers.
  EXPECT_EQ(answers.size(), 4u);
  EXPECT_TRUE(MarketingSDK::Ads()->IsRewardedAvailable());
}

}  // namespace
}  // namespace SDK
