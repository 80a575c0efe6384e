#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/data/container_types.h"
#include "engine/data/record.h"
#include "engine/storage/files.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/marketing_sdk_remote_configs.h"
#include "sdk/core/service_module.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/settings.h"
#include "sdk/vendors/applovin_max_ad_platform.h"
#include "sdk/vendors/appsflyer_app_tracking_platform.h"
#include "sdk/vendors/audiomob_audio_ad_platform.h"
#include "sdk/vendors/facebook_analytics_platform.h"
#include "sdk/vendors/firebase_analytics_platform.h"
#include "sdk/vendors/firebase_crash_monitoring_platform.h"
#include "sdk/vendors/firebase_remote_notification_platform.h"
#include "sdk/vendors/game_analytics_platform.h"
#include "sdk/vendors/google_play_games_platform.h"
#include "sdk/vendors/helpshift_help_desk_platform.h"
#include "sdk/vendors/odeeo_audio_ad_platform.h"
#include "support/own_folder.h"
#include "support/web_server.h"

// Every vendor's library is a recorder here: it notes what is called, and answers as the real one would.

namespace SDK {
namespace {

using Engine::Format;
using Lines = std::vector<std::string>;
using Values = std::map<std::string, std::string>;

Lines calls;
Lines TakeCalls() { return std::exchange(calls, {}); }
template <class... Args>
void Note(std::string_view form, const Args&... args) {
  calls.push_back(Format(form, args...));
}
std::string Text(const AnalyticsParameters& parameters) {
  std::string text;
  for (const auto& [name, value] : parameters) text += " " + name + ":" + ToText(value);
  return text;
}
std::string Text(const Values& values) {
  std::string text;
  for (const auto& [name, value] : values) text += " " + name + ":" + value;
  return text;
}

struct Facebook : FacebookPort {
  bool isInitialized = false;
  void Init(const std::string& id, const std::string&, std::function<void()> done) override {
    Note("init {0}", id);
    isInitialized = true;
    done();
  }
  bool IsInitialized() const override { return isInitialized; }
  void ActivateApp() override { Note("activate"); }
  void LogAppEvent(const std::string& name, std::optional<float>, const AnalyticsParameters& all) override {
    Note("{0}{1}", name, Text(all));
  }
  void SetAutoLogAppEventsEnabled(bool to) override { Note("auto log {0}", to); }
  void SetAdvertiserIDCollectionEnabled(bool to) override { Note("advertiser id {0}", to); }
  void SetAdvertiserTrackingEnabled(bool to) override { Note("tracking {0}", to); }
};

struct GameAnalytics : GameAnalyticsPort {
  void SetEnabledEventSubmission(bool to) override { Note("submission {0}", to); }
  void Initialize(const std::string& game, const std::string&, const std::string& build) override {
    Note("init {0} {1}", game, build);
  }
  void SetCustomId(const std::string&) override {}
  void NewDesignEvent(const std::string& id, std::optional<float>, const AnalyticsParameters& all) override {
    Note("design {0}{1}", id, Text(all));
  }
  void NewProgressionEvent(GAProgressionStatus status, const std::string& progression) override {
    Note("progression {0} {1}", Engine::NameOf(status), progression);
  }
  void NewAdEvent(GAAdAction action, AdType, const std::string& sdk, const std::string& placement) override {
    Note("ad {0} {1} {2}", Engine::NameOf(action), sdk, placement);
  }
};

struct FirebaseCore : FirebaseCorePort {
  std::function<void(const std::string&)> answer;
  void SetLogLevel(FirebaseLogLevel to) override { Note("log level {0}", Engine::NameOf(to)); }
  void CheckAndFixDependenciesAsync(std::function<void(const std::string&)> done) override {
    Note("check");
    answer = std::move(done);
  }
  std::string CreateApp(const FirebaseConfig& config) override {
    Note("create {0}", config.ProjectId);
    return "app";
  }
  void SetAnalyticsCollectionEnabled(bool to) override { Note("collection {0}", to); }
  void GetInstallationId(std::function<void(const std::string&)> done) override { done("installation"); }
};
struct FirebaseAnalytics : FirebaseAnalyticsPort {
  void LogEvent(const std::string& name, const AnalyticsParameters& all) override {
    Note("{0}{1}", name, Text(all));
  }
  void SetUserId(const std::string& id) override { Note("user {0}", id); }
  void SetUserProperty(const std::string& name, const std::string& value) override { Note("{0}={1}", name, value); }
};
struct Crashlytics : CrashlyticsPort {
  void SetUserId(const std::string& id) override { Note("user {0}", id); }
  void SetCustomKey(const std::string& key, const std::string& value) override { Note("{0}={1}", key, value); }
  void Log(const std::string& message) override { Note("line {0}", message); }
  void LogException(const std::string& exception) override { Note("exception {0}", exception); }
};
struct Messaging : FirebaseMessagingPort {
  void SetTokenRegistrationOnInitEnabled(bool) override {}
  void GetTokenAsync(std::function<void(const std::optional<std::string>&)> done) override { done("token"); }
  void SubscribeAsync(const std::string& topic, Done done) override { Note("subscribe {0}", topic), done(""); }
  void UnsubscribeAsync(const std::string& topic, Done done) override { Note("unsubscribe {0}", topic), done(""); }
};

struct Appsflyer : AppsflyerPort {
  void InitSDK(const std::string& key, const std::string& id, bool) override { Note("init {0} {1}", key, id); }
  void StartObservingTransactions(bool) override { Note("observe"); }
  void StartSDK() override { Note("start"); }
  std::string GetAppsFlyerId() const override { return "af-1"; }
  void SetCustomerUserId(const std::string&) override {}
  void SetConsentData(bool gdpr, bool usage, bool ads) override { Note("consent {0} {1} {2}", gdpr, usage, ads); }
  void SendEvent(const std::string& name, const Values& values) override { Note("{0}{1}", name, Text(values)); }
  void LogAdRevenue(const std::string&, const std::string& mediation, const std::string&, double revenue,
                    const Values&) override {
    Note("revenue {0} {1}", mediation, revenue);
  }
};

struct Max : ApplovinMaxPort {
  void InitializeSdk(const std::string& key) override {
    Note("init {0}", key);
    OnSdkInitialized();
  }
  void SetHasUserConsent(bool to) override { Note("consent {0}", to); }
  void SetUserId(const std::string&) override {}
  void TrackEvent(const std::string& name, const Values& all) override { Note("track {0}{1}", name, Text(all)); }
  void CreateBanner(const std::string& unit, int position, const Engine::Color&) override {
    Note("banner {0} {1}", unit, position);
  }
  void ShowBanner(const std::string& unit) override { Note("show {0}", unit); }
  void HideBanner(const std::string& unit) override { Note("hide {0}", unit); }
  bool IsTablet() const override { return false; }
  float GetScreenDensity() const override { return 2; }
  float GetLowerInset() const override { return 34; }
  void Load(AdType, const std::string& unit) override { Note("load {0}", unit); }
  bool IsReady(AdType, const std::string&) const override { return true; }
  void Show(AdType, const std::string& unit) override { Note("show {0}", unit); }
  void SetLocalExtraParameter(AdType, const std::string& unit, const std::string& key,
                              const std::string&) override {
    Note("{0} for {1}", key, unit);
  }
};
struct Amazon : AmazonPort {
  void Initialize(const std::string&) override { Note("amazon"); }
  void LoadAd(AdType, const std::string& slot, std::function<void(bool, const std::string&)> done) override {
    Note("bid {0}", slot);
    done(true, "bid");
  }
};
struct Quality : AdQualityPort {
  void Initialize(const std::string& key, const std::string&) override { Note("quality {0}", key); }
};

struct AudioMob : AudioMobPort {
  std::map<AudioMobUnit, float> ecpms;
  static std::string Name(AudioMobUnit unit) {
    return Format("{0} {1}", Engine::NameOf(unit.first), Engine::NameOf(unit.second));
  }
  void Initialize(const std::string& key, std::function<void(bool)> done) override {
    Note("init {0}", key);
    done(true);
  }
  bool IsAvailable(AudioMobUnit unit) const override { return ecpms.count(unit); }
  float GetEcpm(AudioMobUnit unit) const override { return ecpms.count(unit) ? ecpms.at(unit) : 0; }
  void Play(AudioMobUnit unit) override { Note("play {0}", Name(unit)); }
  void Stop(AudioMobUnit unit) override { Note("stop {0}", Name(unit)); }
};
struct Odeeo : OdeeoPort {
  std::function<void(bool)> answer;
  void Initialize(const std::string& app, std::function<void(bool)> done) override {
    Note("init {0}", app);
    answer = std::move(done);
  }
  void SetIsChildDirected(bool) override {}
  void SetDoNotSell(bool to) override { Note("do not sell {0}", to); }
  void SetPublisherUserId(const std::string& id) override { Note("user {0}", id); }
  void OnApplicationPause(bool) override {}
  void CreateAd(AudioAdFormat, AudioAdType, const std::string& placement) override {
    Note("create {0}", placement);
  }
  bool IsAvailable(const std::string& placement) const override { return placement == "icon"; }
  void Show(const std::string& placement) override { Note("show {0}", placement); }
  void Remove(const std::string& placement) override { Note("remove {0}", placement); }
};
struct Helpshift : HelpshiftPort {
  static std::string Name(const Config& config) {
    std::string text;
    for (const auto& tag : config.tags) text += " " + tag;
    for (const auto& [key, field] : config.customIssueFields) text += " " + key + ":" + field.value;
    return text;
  }
  void Install(const std::string& app, const std::string& domain, bool) override { Note("{0} {1}", app, domain); }
  void ShowConversation(const Config& config) override { Note("conversation{0}", Name(config)); }
  void ShowFAQs(const Config& config) override { Note("questions{0}", Name(config)); }
  void ShowFAQSection(const std::string& section, const Config&) override { Note("section {0}", section); }
  void ShowSingleFAQ(const std::string& question, const Config&) override { Note("question {0}", question); }
  void SetLanguage(const std::string& code) override { Note("language {0}", code); }
  void Login(const Texts&) override {}
  void Logout() override {}
  void ClearAnonymousUserOnLogin() override {}
  void RequestUnreadMessageCount() override {}
  void RegisterPushToken(const std::string& token) override { Note("token {0}", token); }
  void HandlePushNotification(const Texts& data) override { Note("push{0}", Text(data)); }
};
struct PlayGames : GooglePlayGamesPort {
  static inline bool answers = false;
  std::string user;
  void Activate(bool) override {}
  const std::string& GetUserId() const override { return user; }
  void AuthenticateSilently(const Done& done) override {
    Note("sign in");
    if (answers) user = "player";
    done(answers);
  }
  void ReportProgress(const std::string& id, double progress, const Done& done) override {
    Note("{0} at {1}", id, progress), done(true);
  }
  void ReportScore(const std::string& id, std::int64_t score, const Done& done) override {
    Note("{0}: {1}", id, score), done(true);
  }
  void IncrementAchievement(const std::string& id, int steps, const Done& done) override {
    Note("{0} +{1}", id, steps), done(true);
  }
  void ShowAchievementsUI() override { Note("achievements"); }
  void ShowLeaderboardUI() override { Note("leaderboard"); }
};
/// Notes what a platform tells of its spots.
void Hear(Engine::Owner& listener, AudioAdPlatformBase& platform) {
  listener.Listen(platform.AvailabilityChanged, [](AudioAdFormat format, AudioAdType size, float ecpm) {
    Note("- {0} {1} {2}", Engine::NameOf(format), Engine::NameOf(size), ecpm);
  });
  listener.Listen(platform.AdRequestCompleted, [](auto result) { Note("- request {0}", Engine::NameOf(result)); });
  listener.Listen(platform.AdPlaybackStarted, [] { Note("- started"); });
  listener.Listen(platform.AdPlaybackCompleted, [](auto result) { Note("- played {0}", Engine::NameOf(result)); });
  listener.Listen(platform.Impression, [] { Note("- paid"); });
  listener.Listen(platform.CleanProcess, [] { Note("- clean"); });
}

/// With the services' settings that the test names.
struct Vendors {
  Engine::OwnFolder folder;
  Engine::World world;
  MarketingSDK& sdk = Engine::Object::Make("SDK").Add<MarketingSDK>();
  const SDK::Settings& settings = MarketingSDK::Settings();
  UnifiedConsentStatus agreed{.dataSharable = true};
  FirebaseCore* core = new FirebaseCore;
  std::shared_ptr<FirebaseSDKController> firebase =
      std::make_shared<FirebaseSDKController>(std::unique_ptr<FirebaseCorePort>(core));

  explicit Vendors(const Engine::OrderedMap<std::string, std::string>& keys = {}) {
    EXPECT_TRUE(Engine::Files::Write(ServiceSettings::FileName, Engine::ToJsonText(keys)));
    world.Run(0.2);
    TakeCalls();
  }
  ApplovinMaxAdPlatform::Ports AdPorts() {
    return {std::make_unique<Max>(), std::make_unique<Amazon>(), std::make_unique<Quality>()};
  }
};

const Engine::OrderedMap<std::string, std::string> AllKeys{
    {"FacebookAppId", "fb"},         {"FacebookClientToken", "t"},   {"GameAnalyticsGameKey", "ga"},
    {"GameAnalyticsSecretKey", "s"}, {"ABTestCohort", "b"},          {"FirebaseApiKey", "k"},
    {"FirebaseAppId", "a"},          {"FirebaseProjectId", "seats"}, {"AppsflyerDevKey", "dev"},
    {"AppsflyerAppID", "app"},       {"ApplovinMaxSdkKey", "max"},   {"ApplovinMaxRewardedUnits", "r1, r2,r1"},
    {"AmazonAppId", "am"},           {"AmazonRewardedSlot", "slot"}, {"AdQualityAppKey", "q"},
    {"AudioMobApiKey", "mob"},       {"OdeeoAppId", "od"},           {"OdeeoIconSkippablePlacement", "icon"}};

TEST(Vendors, NothingIsCalledWithoutItsSettings) {
  Vendors on;
  FacebookAnalyticsPlatform facebook(on.sdk, on.settings, std::make_unique<Facebook>());
  GameAnalyticsPlatform game(on.sdk, on.settings, std::make_unique<GameAnalytics>());
  FirebaseAnalyticsPlatform analytics(on.sdk, on.settings, on.firebase, std::make_unique<FirebaseAnalytics>());
  FirebaseCrashMonitoringPlatform crashes(on.sdk, on.settings, on.firebase, std::make_unique<Crashlytics>());
  FirebaseRemoteNotificationPlatform push(on.sdk, on.settings, on.firebase, std::make_unique<Messaging>());
  AppsflyerAppTrackingPlatform tracking(on.sdk, on.settings, std::make_unique<Appsflyer>());
  ApplovinMaxAdPlatform ads(on.sdk, on.settings, on.AdPorts());
  facebook.Initialize(on.agreed), game.Initialize(on.agreed), analytics.Initialize(on.agreed);
  crashes.Initialize(on.agreed), push.Initialize(on.agreed), tracking.Initialize(on.agreed),
      ads.Initialize(on.agreed);
  AudioMobAudioAdPlatform mob(on.sdk, on.settings, std::make_unique<AudioMob>());
  OdeeoAudioAdPlatform odeeo(on.sdk, on.settings, std::make_unique<Odeeo>());
  for (AudioAdPlatformBase* spots :
       {static_cast<AudioAdPlatformBase*>(&mob), static_cast<AudioAdPlatformBase*>(&odeeo)}) {
    spots->Initialize(on.agreed);
    spots->CheckAdAvailability();
    spots->RequestAndPlay(AudioAdFormat::Skippable, AudioAdType::Icon);
    spots->StopAd();
  }
  tracking.TrackEvent("event", {});
  crashes.LogCustomException("fault");
  ads.LoadRewarded();
  ads.SendEvent("event", "");
  on.world.Run(1);
  EXPECT_EQ(TakeCalls(), Lines());
}

/// A level is won, a video is loaded, seen, rewarded and closed; then there is none.
void PlayAVideo(AnalyticsPlatformBase& service) {
  service.LogLevelEvent({12, "L12", "session", LevelStatus::Success, 30.5f, {}});
  AdSuccessEvent ad;
  ad.AdType = AdType::Rewarded;
  ad.AdName = "store";
  ad.PlatformId = "MAX";
  ad.Network = "net";
  const auto step = [&](AdStep what, const char* name) {
    ad.AdEventName = name;
    service.LogAdEvent(what, ad);
  };
  service.LogAdLoadRequestedEvent(AdType::Rewarded);
  step(AdStep::Shown, "shown");
  step(AdStep::RewardEarned, "earned");
  step(AdStep::ClosedSuccess, "closed");
  AdErrorEvent missed;
  missed.AdEventName = "missed";
  missed.AdErrorCode = -2;
  missed.AdType = AdType::Rewarded;
  missed.PlatformId = "MAX";
  service.LogAdErrorEvent(AdStep::ShowFailed, missed);
  service.LogAdImpressionEvent(ad, {.AdPlatform = "MAX", .NetworkName = "net", .Revenue = 0.5});
}

const Lines AsEvents{
    "LevelEvent LevelProgressIndex:12 LevelID:L12 LevelStatus:Success LevelTime:30.5 LevelSessionID:session",
    "rewarded_ad_load_requested",
    "shown Network:net AdType:Rewarded AdOrigin:store InstanceId: InstanceName: Revenue:0 RevenueCurrency:usd "
    "Screen:",
    "earned Network:net AdType:Rewarded AdOrigin:store InstanceId: InstanceName: Revenue:0 RevenueCurrency:usd "
    "Screen:",
    "closed Network:net AdType:Rewarded AdOrigin:store InstanceId: InstanceName: Revenue:0 RevenueCurrency:usd "
    "Screen:",
    "missed AdErrorCode:-2 Network: AdType:Rewarded AdOrigin:default InstanceId: InstanceName: Screen:"};

TEST(Vendors, FacebookIsToldOfAVideo) {
  Vendors on(AllKeys);
  FacebookAnalyticsPlatform facebook(on.sdk, on.settings, std::make_unique<Facebook>());
  facebook.Initialize(on.agreed);
  EXPECT_TRUE(facebook.IsInitialized);
  EXPECT_EQ(TakeCalls(), (Lines{"init fb", "auto log True", "advertiser id True", "tracking True", "activate"}));
  PlayAVideo(facebook);
  EXPECT_EQ(TakeCalls(), AsEvents);
  facebook.DataSharableChanged({.attConsentStatus = ATTStatus::Denied});
  EXPECT_EQ(TakeCalls(), (Lines{"auto log False", "advertiser id False", "tracking False"}));
}

TEST(Vendors, GameAnalyticsIsToldOfAVideo) {
  Vendors on(AllKeys);
  GameAnalyticsPlatform game(on.sdk, on.settings, std::make_unique<GameAnalytics>());
  game.Initialize(on.agreed);
  EXPECT_FALSE(game.IsInitialized);
  on.world.Run(0.1);
  EXPECT_TRUE(game.IsInitialized);
  EXPECT_EQ(TakeCalls(), (Lines{"submission True", Format("init ga {0} b", on.settings.appVersion)}));
  PlayAVideo(game);
  EXPECT_EQ(TakeCalls(), (Lines{"progression Complete 12", "ad Request House ", "ad Show MAX Rewarded",
                                "ad RewardReceived MAX Rewarded", "ad FailedShow MAX Rewarded"}));
  game.LogLevelEvent({12, "L12", "session", LevelStatus::Retry, 30.5f, {{"more", true}}});
  EXPECT_EQ(TakeCalls(), (Lines{"progression Undefined 12", "design LevelEvent:12:L12:Undefined:30.5"}));
}

TEST(Vendors, FirebaseStartsOnceForAllThatStandOnIt) {
  Vendors on(AllKeys);
  FirebaseAnalyticsPlatform analytics(on.sdk, on.settings, on.firebase, std::make_unique<FirebaseAnalytics>());
  FirebaseCrashMonitoringPlatform crashes(on.sdk, on.settings, on.firebase, std::make_unique<Crashlytics>());
  analytics.Initialize({});
  EXPECT_EQ(TakeCalls(), Lines());  // the player has declined

  analytics.SetUserProperty("igas", "old");
  analytics.SetUserProperty("igas", "payer");
  crashes.SetCustomLog("line");
  crashes.LogCustomException("first");
  crashes.LogCustomException("second");
  crashes.SetCustomKey("Level", "3");
  crashes.SetUserId("me");
  analytics.Initialize(on.agreed);
  crashes.Initialize(on.agreed);
  EXPECT_EQ(TakeCalls(), (Lines{"log level Info", "check"}));
  on.core->answer("Available");
  EXPECT_EQ(TakeCalls(), (Lines{"create seats", "collection True", "igas=payer", "ABTestCohort=b", "user me",
                                "Level=3", "exception first", "exception second", "line line"}));
  EXPECT_EQ(analytics.UserId(), "installation");

  PlayAVideo(analytics);
  Lines lines = TakeCalls();
  const Lines impressions(lines.begin() + 6, lines.end());
  lines.resize(6);
  EXPECT_EQ(lines, AsEvents);
  ASSERT_EQ(impressions.size(), 7u);  // under six names, and that it succeeded
  EXPECT_EQ(impressions.back(),
            "ad_impression_success ad_platform:MAX ad_source:net ad_unit_name: ad_format: value:0.5 currency:USD "
            "precision:");
}

TEST(Vendors, PushedMessagesArriveOnceHoweverOftenThePlayerAgrees) {
  Vendors on(AllKeys);
  auto* port = new Messaging;
  FirebaseRemoteNotificationPlatform push(on.sdk, on.settings, on.firebase,
                                          std::unique_ptr<FirebaseMessagingPort>(port));
  push.Initialize(on.agreed);
  on.core->answer("Available");
  TakeCalls();
  Engine::Owner listener;
  listener.Listen(push.OnMessageReceived, [](const Values& data) { Note("message{0}", Text(data)); });
  push.Authorized();
  push.Authorized();
  EXPECT_EQ(push.RegistrationToken, "token");
  port->MessageReceived({.data = {{"offer", "7"}}, .title = {}, .body = {}});
  port->MessageReceived({.data = {}, .title = "only shown", .body = {}});
  push.Unauthorized();
  port->MessageReceived({.data = {{"offer", "8"}}, .title = {}, .body = {}});
  push.SubscribeNotificationChannels({{.Id = "game_channel0"}});
  EXPECT_EQ(TakeCalls(), (Lines{"message offer:7", "subscribe game_channel0"}));
}

TEST(Vendors, TheMediationShowsWhatPaysMost) {
  Vendors on(AllKeys);
  MarketingSDKRemoteConfigs::AmazonAdNetworkEnabled = true;
  Engine::Owner listener;
  auto ports = on.AdPorts();
  ApplovinMaxPort& max = *ports.max;
  ApplovinMaxAdPlatform ads(on.sdk, on.settings, std::move(ports));
  const auto hear = [&](auto& event) {
    listener.Listen(event, [](const auto& e) { Note("- {0}", e.AdEventName); });
  };
  hear(ads.Rewarded.Opened), hear(ads.Rewarded.Earned), hear(ads.Rewarded.ClosedSuccess);
  hear(ads.Rewarded.MissedOpportunity);

  ads.Initialize(on.agreed);
  EXPECT_EQ(TakeCalls(), (Lines{"consent True", "init max", "amazon", "quality q"}));
  ads.LoadRewarded();
  EXPECT_EQ(TakeCalls(), (Lines{"bid slot", "amazon_ad_response for r1", "load r1", "load r2"}));
  MaxAd ad{.AdUnitIdentifier = "r1", .Revenue = 0.002};
  max.Rewarded.Loaded(ad);
  ad = {.AdUnitIdentifier = "r2", .Revenue = 0.005};
  max.Rewarded.Loaded(ad);
  ads.ShowRewarded();
  max.Rewarded.Displayed(ad), max.Rewarded.ReceivedReward(ad), max.Rewarded.Hidden(ad);
  ads.LoadRewarded();
  ads.ShowRewarded();
  ads.ShowRewarded();
  EXPECT_EQ(TakeCalls(), (Lines{"show r2", "- rewarded_ad_opened", "- rewarded_ad_earned", "- rewarded_ad_closed",
                                "load r2", "show r1", "- rewarded_missed_opportunity"}));
  ads.SendEvent("level_start", "3");
  EXPECT_EQ(TakeCalls(), (Lines{"track level_start value:3"}));
  MarketingSDKRemoteConfigs::AmazonAdNetworkEnabled = false;
}

TEST(Vendors, AudiomobIsAskedWhatItsSpotsAreWorth) {
  Vendors on(AllKeys);
  auto* port = new AudioMob;
  AudioMobAudioAdPlatform spots(on.sdk, on.settings, std::unique_ptr<AudioMobPort>(port));
  Engine::Owner listener;
  Hear(listener, spots);
  spots.Initialize(on.agreed);
  const AudioMobUnit icon{AudioAdFormat::Skippable, AudioAdType::Icon};
  port->ecpms[icon] = 2.5f;
  spots.CheckAdAvailability();
  spots.CheckAdAvailability();
  EXPECT_EQ(TakeCalls(), (Lines{"init mob", "- Skippable Icon 2.5"}));

  using Status = AudioMobPort::PlaybackStatus;
  spots.RequestAndPlay(AudioAdFormat::Skippable, AudioAdType::Icon);
  port->PlaybackStatusChanged(Status::Started);
  port->Paid();
  spots.StopAd();
  port->PlaybackStatusChanged(Status::Stopped);
  spots.CheckAdAvailability();
  EXPECT_EQ(TakeCalls(), (Lines{"play Skippable Icon", "- started", "- request Finished", "- paid",
                                "stop Skippable Icon", "- played Stopped", "- clean", "- Skippable Icon 2.5"}));
  spots.RequestAndPlay(AudioAdFormat::Rewarded, AudioAdType::Icon);
  EXPECT_EQ(TakeCalls(), (Lines{"- request NoAdAvailable"}));
}

TEST(Vendors, OdeeoTellsWhenThereIsASpot) {
  Vendors on(AllKeys);
  auto* port = new Odeeo;
  OdeeoAudioAdPlatform spots(on.sdk, on.settings, std::unique_ptr<OdeeoPort>(port));
  Engine::Owner listener;
  Hear(listener, spots);
  UnifiedConsentStatus declined;
  declined.cmpConsentResult = {.isApplicable = true, .isConsentGiven = false};
  spots.Initialize(declined);
  spots.SetUserId("me");
  spots.RequestAndPlay(AudioAdFormat::Skippable, AudioAdType::Icon);
  port->answer(true);
  EXPECT_EQ(TakeCalls(), (Lines{"do not sell True", "init od", "- request Failed", "user me", "create icon"}));

  port->AvailabilityChanged("icon", 1.75);
  spots.RequestAndPlay(AudioAdFormat::Skippable, AudioAdType::Icon);
  port->Shown("icon"), port->Impression("icon");
  port->Closed("icon", OdeeoPort::CloseReason::UserCancel);
  spots.RequestAndPlay(AudioAdFormat::Rewarded, AudioAdType::Banner);
  EXPECT_EQ(TakeCalls(), (Lines{"- Skippable Icon 1.75", "show icon", "- request Finished", "- started", "- paid",
                                "- clean", "- played Canceled", "- request Failed"}));
}

TEST(Vendors, TheHelpDeskGetsWhatCameBeforeItsStart) {
  Vendors on;
  SDK::Settings settings = on.settings;
  HelpshiftHelpDeskPlatform desk(on.sdk, settings, std::make_unique<Helpshift>());
  desk.Initialize(on.agreed);
  EXPECT_FALSE(desk.IsInitialized);
  desk.CustomIssueFields["level"] = {"singleline", "L3"};
  desk.ShowFAQs({"vip"});
  desk.OnTokenReceived("token");
  desk.OnMessageReceived({{"origin", "helpshift"}, {"id", "1"}});
  EXPECT_EQ(TakeCalls(), Lines());
  settings.SDKConfigs.HelpshiftAndroidAppId = "app";
  settings.SDKConfigs.HelpshiftDomainName = "seats.example";
  desk.Initialize(on.agreed);
  desk.OnMessageReceived({{"origin", "another"}});
  desk.ShowFAQs({"vip"});
  EXPECT_EQ(TakeCalls(),
            (Lines{"app seats.example", "token token", "push id:1 origin:helpshift", "questions vip level:L3"}));
}

TEST(Vendors, AchievementsAreToldOnceThePlayerIsSignedIn) {
  Vendors on;
  const ServiceModule<SocialServicePlatformBase> module(
      ModuleType::SocialService, "PlayGames", "GooglePlayGamesPlatform",
      [](MarketingSDK& sdk, const SDK::Settings& settings) {
        return std::unique_ptr<SocialServicePlatformBase>(
            std::make_unique<GooglePlayGamesPlatform>(sdk, settings, std::make_unique<PlayGames>()));
      });
  SocialServiceManager games(on.sdk, on.settings);
  const auto tell = [&] {
    games.ReportAchievementProgress("first", 50, [](bool success) { Note("- {0}", success); });
    games.ReportLeaderboardScore("week", 12);
    games.IncrementAchievement("hundred", 3);
  };
  tell();
  games.ShowLeaderboardUI();
  EXPECT_EQ(TakeCalls(), (Lines{"- False", "sign in"}));
  PlayGames::answers = true;
  games.ShowLeaderboardUI();
  tell();
  EXPECT_EQ(games.PlatformUserId(), "player");
  EXPECT_EQ(TakeCalls(), (Lines{"sign in", "leaderboard", "first at 50", "- True", "week: 12", "hundred +3"}));
}

TEST(Vendors, AppsflyerKnowsTheWayAndTheWorth) {
  Vendors on(AllKeys);
  auto* port = new Appsflyer;
  AppsflyerAppTrackingPlatform tracking(on.sdk, on.settings, std::unique_ptr<AppsflyerPort>(port));
  Engine::Owner listener;
  listener.Listen(tracking.OnDeepLinkReceived, [](const Values& values) { Note("link{0}", Text(values)); });
  listener.Listen(tracking.OnConversionDataReceived, [](bool success, const AppTrackingConversionData& data) {
    Note("{0} {1} {2} {3}", success, data.IsOrganic, data.CampaignName, data.Segment);
  });
  tracking.Initialize(on.agreed);
  EXPECT_EQ(TakeCalls(), (Lines{"init dev app", "observe", "consent False True True", "start"}));

  port->OnConversionDataSuccess({{"campaign", "a|High|c"}, {"is_first_launch", "true"}, {"deep_link_value", "x"}});
  port->OnConversionDataFail("no line");
  port->OnDeepLink(AppsflyerPort::DeepLinkStatus::Found, true, {{"deep_link_sub10", "friend"}});
  port->OnDeepLink(AppsflyerPort::DeepLinkStatus::NotFound, false, {});
  EXPECT_EQ(TakeCalls(), (Lines{"link deep_link_value:x is_deferred:false", "True False a|High|c High",
                                "False True  ", "link deep_link_sub10:friend is_deferred:true"}));

  AdInfo info{.AdUnitID = "r1", .NetworkName = "Unity Ads", .Placement = "P", .Revenue = 0.0012345};
  info.AdType = AdType::Rewarded;
  tracking.TrackAdEvent(AdType::Rewarded, AdTrack::Impression);
  tracking.TrackAdEvent(AdType::Banner, AdTrack::Impression);
  tracking.TrackAdCountEvent(AdType::AppOpen, 5);
  tracking.TrackAudioAdEvent(AudioAdFormat::Skippable, AdTrack::MissedOpportunity);
  tracking.TrackAdRevenueEvent("Applovin MAX", info);
  tracking.TrackAdRevenueEvent("House", info);
  EXPECT_EQ(TakeCalls(),
            (Lines{"ov_rew_imp af_quantity:1", "appopen_count_5 af_quantity:1", "audio_skp_miss_opp af_quantity:1",
                   "ad_revenue ad_unit_id:r1 af_adrev_ad_type:rewarded "
                   "af_adrev_mediated_network_name:applovin_max_sdk af_adrev_network_name:unity_ads "
                   "af_adrev_placement_id:P af_currency:USD af_revenue:0.00123",
                   "revenue applovin_max_sdk 0.0012345"}));

  std::string token;
  const std::string link = tracking.GenerateInviteLink({{"a b", "c&d"}, {"deep_link_sub10", "other"}}, token);
  EXPECT_EQ(link, "https://?deep_link_sub10=" + token + "&a%20b=c%26d");
  const std::pair<const char*, const char*> segments[] = {
      {"a|b|c", "b"}, {"a__b", "b"}, {"a_b", ""}, {"a__x|b", "b"}};
  for (const auto& [campaign, segment] : segments)
    EXPECT_EQ(AppsflyerAppTrackingPlatform::SegmentOf(campaign), segment) << campaign;
}

TEST(Vendors, TheMakersOwnServiceKnowsMoreOfAnInstall) {
  std::string request, body = R"({"appsflyer_id":"af-1","campaign_type":"ua","campaign":"a|Mid"})";
  const Engine::WebServer server([&](const std::string& asked) {
    request = asked;
    return Format("HTTP/1.1 200 OK\r\nContent-Length: {0}\r\n\r\n{1}", body.size(), body);
  });
  Vendors on({{"SegmentFetchEndpoint", server.url + "/segment"}, {"SegmentFetchAuthSecret", "secret"}});
  AppsflyerAppTrackingPlatform tracking(on.sdk, on.settings, std::make_unique<Appsflyer>());
  const auto ask = [&] {
    std::optional<std::string> answer;
    tracking.CheckAndFetchConversionDataFromAPI([&](const std::optional<AppTrackingConversionData>& data) {
      answer = data ? data->Id + " " + data->Segment : "nothing";
    });
    for (int i = 0; i < 500 && !answer; ++i) {
      on.world.RunFrame(0.01f);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return answer.value_or("no answer");
  };
  EXPECT_EQ(ask(), "af-1 Mid");
  EXPECT_NE(request.find("af_id=af-1"), std::string::npos);
  EXPECT_NE(request.find("X-Auth: secret"), std::string::npos);
  body = R"({"appsflyer_id":"af-1"})";
  EXPECT_EQ(ask(), "af-1 ");
  body = "{}";
  EXPECT_EQ(ask(), "nothing");
}

}  // namespace
}  // namespace SDK
