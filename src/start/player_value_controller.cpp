/*
 * Turns progress, loyalty and purchases into named events for the tracking service and for
 * Firebase. Initialize checks the retained day and the started levels once, then listens to
 * signals; fixed milestone sets decide which numbers are worth an event, and SendEvent delivers
 * it. Only the retained days are kept in the save, so nothing here stops the other events from
 * going out again in a later session.
 */
#include "start/player_value_controller.h"

#include <algorithm>
#include <set>

#include "app/global_save_data.h"
#include "app/level_result.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/store_signals.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "features/series/multiple_series_save_data.h"
#include "features/series/series_signals.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/analytics/app_tracking_manager.h"
#include "sdk/core/iap_save_data.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Engine::Format;
using Engine::ToText;
using Save = PlayerValueSaveData;
using SDK::AnalyticPlatform;
using SDK::MarketingSDK;

SAVED_CLASS(PlayerValueSaveData)
COMPONENT(PlayerValueController)

namespace {

constexpr std::int64_t SecondsOfDay = 24 * 60 * 60;
const std::set<int> RetainedEventDays{7};
// The largest entry also marks where UpdateLevelCount goes over to every 50th level: a new entry
// of 275 would silence 250.
const std::set<std::int64_t> LevelMilestones{1,  3,  5,  7,   10,  15,  20,  25,  30,  35,  40,  45,  50,  60,
                                             70, 80, 90, 100, 110, 120, 130, 140, 150, 160, 170, 180, 190, 200};
const std::set<std::int64_t> StartedLevelMilestones{50, 55, 60, 70, 80};
const std::set<std::string> ToldProducts{"rwk_noads",          "rwk_coin_2",        "rwk_coin_8",
                                         "rwk_starter_pack_2", "rwk_secret_pack_3", "rwk_pack_5",
                                         "rwk_pack_10",        "seat_pass_golden",  "seat_pass_ultimate"};

// Either service may be absent, and then the other is still told.
void SendEvent(const std::string& key) {
  if (auto* tracking = MarketingSDK::AppTracking()) tracking->TrackEvent(key);
  if (auto* analytics = MarketingSDK::Analytics()) analytics->LogGenericEvent(key, AnalyticPlatform::Firebase);
}

void SendEvent(const std::string& key, int count) {
  if (auto* tracking = MarketingSDK::AppTracking()) tracking->TrackEvent(key, {{"count", ToText(count)}});
  if (auto* analytics = MarketingSDK::Analytics())
    analytics->LogGenericEventWithValue(key, static_cast<float>(count), AnalyticPlatform::Firebase);
}

}  // namespace

void PlayerValueController::Initialize() {
  CheckRetained();
  // Forced, this repeats the milestone last reached; the listener below speaks only when the count
  // hits one exactly.
  UpdateStartedLevelCount(GlobalSaveData::TotalStartedLevelCount, true);
  Listen<Common::AppStateChanged>([](AppState, AppState to) {
    if (to == AppState::Gameplay) UpdateStartedLevelCount(GlobalSaveData::TotalStartedLevelCount, false);
  });
  Listen<Common::GameplayFinishedCompletely>([](const LevelResultDataContainer& result) {
    const GameBaseType type = result.gameBaseType;
    if (result.isSuccess && (type == GameBaseType::StoryBased || type == GameBaseType::StoryBasedTutorial))
      UpdateLevelCount(GlobalSaveData::Level.Amount());
  });
  Listen<NewSerieCompleted>([] {
    if (const int count = MultipleSeriesSaveHelper::GetCompletedSerieCount(); count > 0)
      SendEvent(Format("StoryCompleted_{0}", count));
  });
  Listen<SeatLeagueStarted>([] { SendEvent("SeatLeagueStarted", SeatLeagueSaveData::PlayedSeatLeagueCount); });
  Listen<PurchaseIAPProductSucceededWithParams>([](const PurchaseIAPProductSucceededWithParams& purchase) {
    if (ToldProducts.contains(purchase.productId)) SendEvent("iap_" + purchase.productId);
  });
}

void PlayerValueController::CheckRetained() {
  // Whole spans of 24 hours since the first opening, not calendar days: 7 covers 604800 to 691199
  // seconds. If Initialize doesn't run in that span, the event is not sent.
  const auto day = static_cast<int>(
      (TimeManager::GetUtcNowUnixSeconds() - TimeManager::FirstOpenUtcTimeUnixSeconds()) / SecondsOfDay);
  auto& days = Save::RetainedDays;
  if (!RetainedEventDays.contains(day) || std::find(days.begin(), days.end(), day) != days.end()) return;
  days.push_back(day);
  // Saved before sending, so that another start on the same day finds the day in the list and
  // stays silent.
  SDK::SaveManager::SaveClass<Save>();
  SendEvent(Format("d{0}_retained_player", day));
}

void PlayerValueController::UpdateLevelCount(std::int64_t count) {
  // Past 200 the set has no entries: 250 and 300 count, 225 doesn't.
  const bool isLater = count > *LevelMilestones.rbegin() && count % 50 == 0;
  if (isLater || LevelMilestones.contains(count)) SendEvent(Format("level_{0}", count));
  if (count == 50 && SDK::IAPManagerSave::GetTotalPayment() >= 1) SendEvent("first_50_payer");
  SendEvent("level_up");
}

void PlayerValueController::UpdateStartedLevelCount(std::int64_t count, bool force) {
  const auto& all = StartedLevelMilestones;
  // Below 50 there is no milestone to step back to: upper_bound would give begin, which std::prev
  // must not get. Above 80 even a forced call sends nothing.
  if (count < *all.begin() || count > *all.rbegin()) return;
  // For 57 upper_bound finds 60 and the step back gives 55: forced, that sends game_start_55,
  // otherwise nothing, as 55 is not 57.
  const std::int64_t last = *std::prev(all.upper_bound(count));
  if (force || last == count) SendEvent(Format("game_start_{0}", last));
}

}  // namespace Game
