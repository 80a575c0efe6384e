/*
 * Checks a player against an offer's limits and works out when an offer ends and may return.
 * Start, preview and repeat all rest on the daily reset hour, which TimesFrom applies.
 */
#include "economy/offers/favor_offer_data.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "app/time_manager.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace Game {

RECORD(FavorOfferSettings)
RECORD(FavorOfferCountDownData)
DATA_ASSET(FailFavorOffersDefaultSettingsSO)
DATA_ASSET(TicketFavorOffersDefaultSettingSO)

using Engine::DateTime;
using Engine::TimeSpan;

namespace {

// Caps configured lengths, so that a huge value can't push the dates out of range.
constexpr int LongestDays = 366, MinutesADay = 24 * 60;

struct Times {
  DateTime finish, nextReset;
};

Times TimesFrom(DateTime now, int minutes) {
  constexpr int Hour = TimeManagerHelper::LiveOpsEventResetHour;
  const DateTime end = now + TimeSpan::Minutes(std::min(minutes, LongestDays * MinutesADay));
  const auto lastReset = [](DateTime at) { return TimeManagerHelper::LiveOpsDay(at) + TimeSpan::Hours(Hour); };
  // With a reset at 08:00, 120 minutes from 07:00 end at 07:59:59, while 60 minutes from 10:00 end
  // at 11:00. A two-day offer from 10:00 is cut at the last reset before its end.
  const DateTime reset = std::max(lastReset(now).AddDays(1), lastReset(end));
  return {end < reset ? end : reset - TimeSpan::Seconds(1), reset};
}

}  // namespace

std::string FavorOfferSettings::WhyNot(int totalUsd) const {
  if (!AdmitsPayment(totalUsd)) return "Payment Threshold Not Met";
  if (GlobalSaveData::Level.Amount() < minLevel) return "Level Threshold Not Met";
  // Having exactly maxUserCoin still passes.
  if (maxUserCoin >= 0 && GlobalSaveData::Gold.Amount() > maxUserCoin) return "Coin Threshold Not Met";
  return {};
}

void FavorOfferCountDownData::StartCountDown(int countdownMin, int repeatDays) {
  shouldCountDown = countdownMin > 0;
  if (!shouldCountDown) return;
  offerFirstShownTime = TimeManager::GetUtcTime();
  const Times times = TimesFrom(offerFirstShownTime, countdownMin);
  offerFinishTime = times.finish;
  // Counted from the reset, not the finish: a next reset on Tuesday plus 2 days gives Thursday.
  nextEligibleTime = times.nextReset.AddDays(std::clamp(repeatDays, 0, LongestDays));
}

double FavorOfferCountDownData::GetRemainingTimeToFinishInSeconds(int countdownMin) {
  const DateTime now = TimeManager::GetUtcTime();
  // At 07:59:50, a 30-minute offer would have 9 seconds.
  return (TimesFrom(now, std::max(countdownMin, 0)).finish - now).TotalSeconds();
}

bool FavorOfferCountDownData::CheckCanOfferRepeat() const {
  return !shouldCountDown || TimeManager::GetUtcTime() >= nextEligibleTime;
}

void FavorOfferCountDownData::ResetData() { offerFirstShownTime = offerFinishTime = DateTime::Min; }

bool FavorOfferCountDownData::LimitFromNow(const FavorOfferSettings& settings) {
  const TimeSpan longest = TimeSpan::Minutes(std::clamp(settings.countdownMins, 0, LongestDays * MinutesADay));
  // The extra day covers the gap between the finish and the next reset.
  const TimeSpan wait = TimeSpan::Days(std::clamp(settings.countdownRepeatDays, 0, LongestDays) + 1);
  // Kept in a variable so that both dates are limited; a plain || could skip the second call.
  const bool isFinishMended = TimeManager::LimitFromNow(offerFinishTime, longest);
  return TimeManager::LimitFromNow(nextEligibleTime, longest + wait) || isFinishMended;
}

}  // namespace Game
