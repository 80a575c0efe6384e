/*
 * Decides which size of the pass a player is offered, and works out when a weekend begins and
 * ends. After a long enough pause in paying a smaller size is looked for, else the total paid
 * picks one; both searches skip sizes that are switched off or sold out. The window functions
 * depend only on the UTC time they are given.
 */
#include "features/adventure_offer/adventure_offer_helper.h"

#include "app/app_log.h"
#include "app/time_manager.h"
#include "economy/store/iap_sdk_binding.h"
#include "events/framework/event_times.h"

namespace Game {

using Engine::DateTime;
using Remote = AdventureOfferRemoteConfig;
using Type = AdventureOfferType;

namespace {

constexpr int Friday = 5, Saturday = 6, Monday = 1, Sunday = 0;
constexpr int Hour = TimeManagerHelper::LiveOpsEventResetHour;

// The time of day is cut off first, so the result is on the reset hour whatever the hour of utc.
DateTime At(DateTime utc, int daysLater) { return utc.Date().AddDays(daysLater).AddSeconds(Hour * 3600); }

}  // namespace

// Which size

Type AdventureOfferHelper::DecideAdventureOfferType(const AdventureOfferSettingsDictionary& settings,
                                                    Type current) {
  const auto payments = IAPSDKBinding::GetPayments();
  const AdventureOfferSettings* known = settings.Find(current);
  if (known && known->upSellRound != -1) {
    // A weekend lasts three days, from Friday to Monday at the same hour, so this is its start.
    // EndDate has to be set before the size is chosen.
    const DateTime start = AdventureOfferSaveData::EndDate.AddDays(-3);
    // Only full weeks count: 20 days give 2. At least one is needed even if upSellRound is 0.
    const int weeks = static_cast<int>((start - payments.lastDate).TotalDays()) / 7;
    if (weeks >= 1 && weeks >= known->upSellRound) return GetAvailableBelowOfferType(settings, current);
  }
  return GetAdventureOfferTypeForTotalPayment(settings, payments.totalUsd);
}

Type AdventureOfferHelper::GetAdventureOfferTypeForTotalPayment(const AdventureOfferSettingsDictionary& settings,
                                                                int totalPayment) {
  // Both bounds are inclusive, and the first size that fits wins, so the order of the settings
  // matters where ranges overlap.
  for (const auto& [type, size] : settings)
    if (IsAdventureOfferTypeAvailable(type) && size.minTotalIapAmount <= totalPayment &&
        (size.maxTotalIapAmount == -1 || size.maxTotalIapAmount >= totalPayment) && HasAvailableStock(size))
      return type;
  return Type::AdventureOfferType1;
}

Type AdventureOfferHelper::GetAvailableBelowOfferType(const AdventureOfferSettingsDictionary& settings,
                                                      Type current) {
  // Goes down one size at a time: from type 3 it tries 2, 1, 0.
  for (int below = static_cast<int>(current) - 1; below >= 0; --below) {
    const auto type = static_cast<Type>(below);
    const AdventureOfferSettings* size = settings.Find(type);
    if (size && IsAdventureOfferTypeAvailable(type) && HasAvailableStock(*size)) return type;
  }
  return Type::AdventureOfferType1;
}

bool AdventureOfferHelper::IsAdventureOfferTypeAvailable(Type type) {
  switch (type) {
    case Type::AdventureOfferType0:
      return Remote::AdventureOfferType0Active;
    case Type::AdventureOfferType1:
      return Remote::AdventureOfferType1Active;
    case Type::AdventureOfferType2:
      return Remote::AdventureOfferType2Active;
    case Type::AdventureOfferType3:
      return Remote::AdventureOfferType3Active;
  }
  AppLog::Error("Unhandled case at IsAdventureOfferTypeAvailable for : " + std::string(Engine::NameOf(type)),
                "IsAdventureOfferTypeAvailable");
  return false;
}

bool AdventureOfferHelper::HasAvailableStock(const AdventureOfferSettings& settings) {
  return settings.stockCount == -1 || IAPSDKBinding::HasStock(settings.productId);
}

// When

bool AdventureOfferWindow::IsInActiveWindow(DateTime utc) {
  const int day = static_cast<int>(utc.DayOfWeek());
  // The start belongs to the window and the end doesn't.
  if (day == Friday) return utc >= At(utc, 0);
  if (day == Monday) return utc < At(utc, 0);
  return day == Saturday || day == Sunday;
}

DateTime AdventureOfferWindow::GetCurrentWindowEndTime(DateTime utc) {
  // Days until Monday: Friday (5) gives 3, Saturday (6) 2, Sunday (0) 8 % 7 = 1, and Monday (1) 7
  // % 7 = 0, which is the same day even when its reset hour has passed.
  return At(utc, (8 - static_cast<int>(utc.DayOfWeek())) % 7);
}

DateTime AdventureOfferWindow::GetNextStartDateTime(DateTime utc) { return EventTimes::NextWeekday(Friday, utc); }

}  // namespace Game
