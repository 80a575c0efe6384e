/*
 * Checks what the analytics, revenue, attribution and crash managers pass on to fake services,
 * which note each message as a line of text. TakeTold hands out the lines gathered so far and
 * empties the list, so every comparison covers only what happened since the last one. Services
 * start when the test says so, which lets it see what is held back until then. Several tests build
 * further managers on the same folder to stand for a later run of the game, which finds what the
 * earlier one saved.
 */
#include "sdk/analytics/analytics_manager.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/core/guard.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/storage/files.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/analytics/app_tracking_manager.h"
#include "sdk/analytics/crash_monitoring_manager.h"
#include "sdk/analytics/file_crash_monitoring_platform.h"
#include "sdk/analytics/revenue_tracking_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/service_module.h"
#include "support/own_folder.h"
#include "support/told_services.h"

namespace SDK {
namespace {

using Lines = std::vector<std::string>;

// A running SDK on its own folder. The first second and the lines it produced are over before a
// test begins, so expectations need not mention them.
struct Running {
  Engine::OwnFolder folder;
  Engine::World world;
  MarketingSDK& sdk = Engine::Object::Make("SDK").Add<MarketingSDK>();

  Running() {
    world.Run(1);
    TakeTold();
  }
};

TEST(Analytics, EveryServiceHearsFirstWhatWasToldBeforeItsStart) {
  const Running on;
  AnalyticsManager& analytics = *MarketingSDK::Analytics();
  analytics.LogGenericEvent("one");
  analytics.LogGenericEventWithParams("two", {{"gold", std::int64_t{5}}, {"is_new", true}});
  analytics.LogLevelEvent(3, "L3", "session", LevelStatus::Start);
  EXPECT_EQ(TakeTold(), Lines());

  // Starting releases the events held for this service in the order they were logged; its session
  // event comes after them.
  FirstService::current->Start();
  EXPECT_EQ(TakeTold(), (Lines{"Firebase one", "Firebase two gold:5 is_new:True", "Firebase level L3",
                               "Firebase level=3", "Firebase FirstSession"}));
  analytics.LogGenericEvent("four");
  // Addressed to one platform, so Firebase, although already running, must not hear it.
  analytics.LogGenericEvent("five", AnalyticPlatform::Dummy);
  EXPECT_EQ(TakeTold(), (Lines{"Firebase four"}));

  // Each service has its own backlog: this one also gets "four", which Firebase heard live, and
  // "five", which was meant for it alone.
  SecondService::current->Start();
  EXPECT_EQ(TakeTold(), (Lines{"Dummy one", "Dummy two gold:5 is_new:True", "Dummy level L3", "Dummy level=3",
                               "Dummy four", "Dummy five", "Dummy FirstSession"}));
}

TEST(Analytics, PropertiesAreKeptForLaterStarts) {
  const Running on;
  MarketingSDK::Analytics()->SetUserProperty("igas", "payer");
  TakeTold();
  // A second manager stands for the next start. Nothing is set on it but consent, so the property
  // can only come from what the first one kept.
  AnalyticsManager later(on.sdk, MarketingSDK::Settings());
  later.ConsentStatus.dataSharable = true;
  later.Initialize(later.ConsentStatus, false, {});
  FirstService::current->Start();
  EXPECT_EQ(TakeTold(), (Lines{"Firebase igas=payer"}));
}

TEST(Analytics, ServicesHearWhoPlaysOnAfterAnotherDevicesProgressCame) {
  const Running on;
  FirstService::current->Start();
  const std::string other = "11111111-1111-4111-8111-111111111111";
  // Shows that the ids differ beforehand, so the equality below must come from the restore. The
  // service is already running and is told without a new start.
  EXPECT_NE(FirstService::current->userId, other);
  ASSERT_TRUE(SaveManager::Restore(R"({"UserUtilsSave":{"ConstantUserId":")" + other + R"("}})"));
  EXPECT_EQ(FirstService::current->userId, other);
}

TEST(Analytics, NothingStartsAndNothingIsToldWithoutConsent) {
  const Running on;
  AnalyticsManager analytics(on.sdk, MarketingSDK::Settings());
  analytics.LogGenericEvent("before the answer");
  analytics.Initialize(analytics.ConsentStatus, true, {});
  analytics.LogGenericEvent("declined");
  EXPECT_FALSE(FirstService::current->isAsked);

  analytics.ConsentStatus.dataSharable = true;
  // Consent given later starts the services, but what was logged before it is lost for good:
  // neither "before the answer" nor "declined" appears below.
  analytics.OnDataSharableChanged(analytics.ConsentStatus);
  EXPECT_TRUE(FirstService::current->isAsked);
  FirstService::current->Start();
  analytics.LogGenericEvent("agreed");
  EXPECT_EQ(TakeTold(), (Lines{"Firebase FirstSession", "Firebase agreed"}));

  analytics.ConsentStatus.dataSharable = false;
  analytics.OnDataSharableChanged(analytics.ConsentStatus);
  analytics.LogGenericEvent("taken back");
  EXPECT_EQ(TakeTold(), Lines());
}

TEST(Revenue, MilestonesAreToldOnceInTheLifeOfAnInstallation) {
  Running on;
  FirstService::current->Start();
  TakeTold();
  // 0.6 passes the steps 0.25 and 0.50, both in the total and in the advertising revenue, before
  // the amount itself is told.
  RevenueTrackingManager::AddRevenue(RevenueSource::Interstitial, 0.6);
  EXPECT_EQ(TakeTold(), (Lines{"Firebase is_totalrevenue_0.25", "Attribution is_totalrevenue_0.25",
                               "Firebase is_totalrevenue_0.50", "Attribution is_totalrevenue_0.50",
                               "Firebase is_adrevenue_0.25", "Firebase is_adrevenue_0.50",
                               "Attribution total_revenue af_currency:USD af_revenue:0.60000",
                               "Firebase total_revenue currency:USD value:0.60000"}));
  // Zero, negative, endless and absurdly large amounts and NaN must be dropped whole: no message,
  // and the total stays at 0.6.
  for (const double wrong : {0.0, -1.0, double(NAN), double(INFINITY), 1e9})
    RevenueTrackingManager::AddRevenue(RevenueSource::IAP, wrong);
  RevenueTrackingManager::AddRevenue(RevenueSource::AudioAdRewarded, 5);
  EXPECT_EQ(TakeTold(), Lines());
  EXPECT_EQ(RevenueTrackingManager::TotalRevenue(), 0.6);

  // Ends the first run and begins another on the same folder, so the milestones already told must
  // be known from the save.
  on.sdk.Self().DestroyNow();
  Engine::Object::Make("SDK").Add<MarketingSDK>();
  on.world.Run(1);
  FirstService::current->Start();
  TakeTold();
  // The milestones count the full price, 0.6 + 10 = 10.6, and so reach 10.00, while the revenue
  // event reports 7.00000. The 0.25 and 0.50 of the first run aren't repeated.
  RevenueTrackingManager::AddRevenue(RevenueSource::IAP, 10);
  const Lines lines = TakeTold();
  const auto count = [&](std::string_view prefix) {
    return std::count_if(lines.begin(), lines.end(),
                         [&](const std::string& line) { return line.starts_with(prefix); });
  };
  EXPECT_EQ(count("Firebase is_totalrevenue_"), 6 + 6 + 5);  // 0.75 … 2.00, 2.50 … 5.00, 6.00 … 10.00
  EXPECT_EQ(count("Firebase is_iaprevenue_"), 10);
  EXPECT_EQ(count("Firebase is_adrevenue_"), 0);
  EXPECT_EQ(lines.back(), "Firebase total_revenue currency:USD value:7.00000");
  // Not even a saved number that no player can have paid keeps the game counting.
  ASSERT_TRUE(SaveManager::Restore(R"({"RevenueTrackingSave":{"LifetimeIAPRevenue":9223372036854775807}})"));
  // Starts from the largest 64-bit number: the walk through the milestones must end, and with
  // fewer than 10000 lines.
  RevenueTrackingManager::AddRevenue(RevenueSource::IAP, 10);
  EXPECT_LT(TakeTold().size(), 10000u);
}

TEST(Attribution, KeepsAPaidWayWhateverComesAfterIt) {
  const AppTrackingConversionData organic{.Id = "1", .Name = "test"};
  const AppTrackingConversionData paid{.Id = "2", .Name = "test", .CampaignName = "spring", .IsOrganic = false};
  AppTrackingConversionData other = paid, samePhone = paid;
  other.Id = "3";
  other.CampaignName = "autumn";
  // The paid answer under the organic one's Id: the same installation, whose campaign became known
  // only later.
  samePhone.Id = "1";
  const struct {
    const char* what;
    std::vector<AppTrackingConversionData> answers;  // one in each run
    // The change names what was kept, what came and what is kept now: "paid_organic_paid" is an
    // organic answer that leaves the paid one in place. A first or an unchanged answer gives no
    // text.
    std::string current, change;
  } cases[] = {
      {"the first one", {organic}, "", ""},
      {"paid after organic", {organic, paid}, "spring", "organic_paid-new_paid-new"},
      {"found out later", {organic, samePhone}, "spring", "organic_paid-new_paid-new"},
      {"another campaign", {paid, other}, "autumn", "paid_paid-new_paid-new"},
      {"organic after paid", {paid, organic}, "spring", "paid_organic_paid"},
      {"nothing new", {paid, paid}, "spring", ""},
  };
  for (const auto& c : cases) {
    const Running on;
    std::string change;
    Engine::Owner listener;
    for (const auto& answer : c.answers) {
      // A new manager for each answer plays the part of a new run; the shared folder carries the
      // kept answer from one to the next.
      AppTrackingManager tracking(on.sdk, MarketingSDK::Settings());
      listener.Listen(tracking.OnConversionDataChanged,
                      [&](const auto&, const std::string& how) { change += how; });
      Attribution::current->OnConversionDataReceived(true, answer);
      Attribution::current->OnConversionDataReceived(true, organic);  // only the first of a run counts
    }
    // Reads the outcome through one more manager, which shows that it was saved and not just held
    // in memory.
    const AppTrackingManager next(on.sdk, MarketingSDK::Settings());
    EXPECT_EQ(next.AppTrackingConversionData->CampaignName, c.current) << c.what;
    EXPECT_EQ(change, c.change) << c.what;
  }
}

TEST(CrashReports, SayWhatTheGameWasDoing) {
  Running on;
  auto& crashes = *MarketingSDK::CrashMonitoring();
  crashes.SetCustomKey("Level", "12");
  crashes.SetCustomKey("ScreenId", "MainMenu");
  crashes.SetCustomLog("the shop was open");
  // The same fault in three frames; the last check wants a single line in the report for all of
  // them.
  for (int i = 0; i < 3; ++i) {
    Engine::Guarded("here", [] { throw std::runtime_error("lost a seat"); });
    on.world.Run(0.1);
  }
  const std::string report = Engine::Files::Read(FileCrashMonitoringPlatform::FileName).value_or("");
  for (const char* part : {"here: lost a seat", "\"Level\":\"12\"", "\"ScreenId\":\"MainMenu\"",
                           "the shop was open", "\"NetworkReachability\":\"Wifi\""})
    EXPECT_NE(report.find(part), std::string::npos) << part << " in " << report;
  EXPECT_EQ(std::count(report.begin(), report.end(), '\n'), 1);  // a fault in every frame fills no disk
}

TEST(Services, AnAdvertisementIsToldToAllWhoCount) {
  Running on;
  FirstService::current->Start();
  TakeTold();
  // One rewarded ad must reach three places: the attribution service, Firebase with both revenue
  // and count, and the saved revenue by source, each time with the same 0.001.
  MarketingSDK::Ads()->ShowRewarded([](bool) {}, "store", "StorePopup");
  on.world.Run(1);
  EXPECT_EQ(TakeTold(), (Lines{"Attribution total_revenue af_currency:USD af_revenue:0.00100",
                               "Firebase total_revenue currency:USD value:0.00100", "Firebase rewarded_count_1"}));
  EXPECT_EQ(RevenueTrackingManager::GetRevenueBySource(RevenueSource::Rewarded), 0.001);
}

}  // namespace
}  // namespace SDK
