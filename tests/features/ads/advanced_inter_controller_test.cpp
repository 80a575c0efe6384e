/*
 * Checks when an interstitial ad is held back after a level. The first test turns the text of the
 * cooldowns into one number of seconds per day. The second sets remote config and save data, asks
 * the controller about an ad after a won and after a lost level, and undoes the setting. These
 * values are static, so what a row doesn't undo still holds in the next one.
 */
#include "features/ads/advanced_inter_controller.h"

#include <gtest/gtest.h>

#include "app/ads/ad_remote_config.h"
#include "app/ads/ad_requests.h"
#include "app/ads/ad_save_data.h"
#include "app/app_manager.h"
#include "app/running_game.h"
#include "app/screen_id.h"
#include "app/time_manager.h"

namespace Game {
namespace {

using Origin = InterstitialAdOrigin;
using Remote = AdRemoteConfig;
using Save = AdSaveData;

// Each part is seconds|days: 60|3 gives three entries of 60. With -1 the part gives one entry and
// closes the list, so 10|5 after it is ignored. A part that can't be read gives one entry of the
// fallback, here 7, and so does an empty text. The list stops at 1000 entries, whatever number of
// days is asked for.
TEST(AdvancedInterController, ReadsItsCooldownsDayByDay) {
  const struct {
    const char* text;
    std::vector<int> seconds;
  } cases[] = {
      {"90|1,60|3,45|4,30|-1", {90, 60, 60, 60, 45, 45, 45, 45, 30}},
      {"45|2,20|-1,10|5", {45, 45, 20}},
      {"45|2,soon", {45, 45, 7}},
      {"45", {7}},
      {"", {7}},
      {"1|2000000000", std::vector<int>(1000, 1)},
  };
  for (const auto& c : cases)
    EXPECT_EQ(AdvancedInterController::ParseCooldownByUserDay(c.text, 7), c.seconds) << c.text;
}

TEST(AdvancedInterController, HoldsBackOnlyWhereItIsTold) {
  const RunningGame game;
  auto& pacing = *AppManager::GetManager<AdvancedInterController>();
  pacing.Initialize();
  const auto holds = [&](Origin origin) {
    return pacing.CheckIfAdvancedInterPreventionsActive({origin, UI::ScreenId::HomePanel, {}});
  };
  const auto inAWhile = TimeManager::GetUtcTime() + Engine::TimeSpan::Days(1);
  // Rows run in order. The first one has nothing switched on and shows that no ad is held back by
  // default.
  const struct {
    const char* what;
    std::function<void()> begin, end;
    bool afterWin, afterFail;
  } cases[] = {
      {"nothing", [] {}, [] {}, false, false},
      {"lost levels", [] { Remote::PreventFailInterstitialActive = true; },
       [] { Remote::PreventFailInterstitialActive = false; }, false, true},
      {"soon after a lost level", [] { Remote::FailInterstitialCooldownActive = true; },
       [] { Remote::FailInterstitialCooldownActive = false; }, false, true},
      {"a day begins", [] { Remote::NewDayFirstInterstitialCooldownActive = true; },
       [] { Remote::NewDayFirstInterstitialCooldownActive = false; }, true, true},
      {"nothing won today", [] { Remote::PreventFailInterstitialNewDayLevelWin = 1; },
       [] { Remote::PreventFailInterstitialNewDayLevelWin = 0; }, true, true},
      {"the first day", [] { Remote::InterstitialCooldownByUserDayActive = true; },
       [] { Remote::InterstitialCooldownByUserDayActive = false; }, true, true},
      {"bought something, days left",
       [&] {
         // Not undone at the end of this row, because the next two build on it. With the condition
         // type set to 1 the days left are no longer enough, and only the 5 levels of the last row
         // hold the ad back again.
         Remote::PayerBoostInterstitialCooldownActive = true;
         Save::PayerBoostCooldownFinishDate = inAWhile;
       },
       [] {}, true, true},
      {"days and levels are asked for", [] { Remote::PayerBoostConditionType = 1; }, [] {}, false, false},
      {"days and levels are left", [] { Save::PayerBoostLevelRemaining = 5; },
       [] {
         // Cleans up for all three payer rows, not just for its own.
         Remote::PayerBoostConditionType = 0;
         Remote::PayerBoostInterstitialCooldownActive = false;
       },
       true, true},
  };
  for (const auto& c : cases) {
    // begin and end enclose both questions, so win and loss are judged under the same settings.
    c.begin();
    EXPECT_EQ(holds(Origin::finish_win_to_home), c.afterWin) << c.what;
    EXPECT_EQ(holds(Origin::finish_fail_to_home), c.afterFail) << c.what;
    c.end();
  }
}

}  // namespace
}  // namespace Game
