/*
 * Turns the calendar slots of live events into notices. Generate checks the common switch, the
 * provider's own and the event's state, then gives each slot to TrySchedule, which drops
 * unsuitable ones, picks a title and a body and sends them. The rotation's indexes are saved, so
 * the choice of texts goes on from where it stopped. Mondays and Within help providers to build
 * their slots.
 */
#include "app/notifications/live_ops_notifications.h"

#include "app/localization_helper.h"
#include "app/time_manager.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"
#include "sdk/services/notification_rest_configs.h"

namespace Game {

using Engine::DateTime;
using Engine::TimeSpan;
using Rotation = LiveOpsNotificationRotationSaveData;

SAVED_CLASS(LiveOpsNotificationRotationSaveData, Local)

int Rotation::GetNext(std::string_view what, LiveOpsEventType event, LiveOpsNotificationKind kind, int count) {
  // Has to match a described member letter for letter: HatRace and Started give
  // "TitleIdx_HatRace_Started". A new pair of event and kind therefore needs fields of its own to
  // rotate.
  const std::string name =
      std::string(what) + std::string(Engine::NameOf(event)) + "_" + std::string(Engine::NameOf(kind));
  const Engine::Field* field = Engine::RecordOf<Rotation>().Find(name);
  if (!field || count < 1) return 0;
  // The cast relies on the index fields all being static ints.
  int& index = *static_cast<int*>(field->fixed);
  // The saved index may not fit the present number of texts: a saved 5 with 3 texts gives 2, and 0
  // is stored for the next time.
  const int now = std::max(index, 0) % count;
  index = (now + 1) % count;
  SDK::SaveManager::MarkChanged<Rotation>();
  return now;
}

void ALiveOpsEventNotificationProvider::Generate() {
  if (!NotificationRemoteConfigs::IsLiveOpsEventNotificationsActive) return;
  if (!PerEventToggle() || !IsEventActiveAndUnlocked()) return;
  const DateTime now = TimeManager::GetUtcTime();
  for (const ScheduledNotificationSlot& slot : GetUpcomingSlots()) TrySchedule(slot, now);
}

void ALiveOpsEventNotificationProvider::TrySchedule(const ScheduledNotificationSlot& slot, DateTime now) const {
  // The first test also drops a slot that is due right now, which the second would let through
  // with a cooldown of 0. A slot exactly at the end of a longer cooldown is kept.
  if (slot.DeliveryTimeUtc <= now || slot.DeliveryTimeUtc < now + TimeSpan::Hours(CooldownHours())) return;
  if (IsOverByMorning(slot)) return;
  const std::string name = slot.DisplayNameOverride.empty()
                               ? LocalizationHelper::GetNotificationTranslation(
                                     "EventDisplayName/" + std::string(Engine::NameOf(EventType())))
                               : slot.DisplayNameOverride;
  const std::string terms = std::string(TextPrefix()) + "/" + std::string(Engine::NameOf(slot.Kind)) + "/";
  const auto titles = Voices(terms + "Title", {{"EVENT_NAME", name}});
  const auto bodies = Voices(terms + "Body", {{"EVENT_NAME", name}});
  // Title and body advance separately, so 2 titles and 3 bodies give 6 different pairs before one
  // repeats.
  const int title = Rotation::GetNextTitleIndex(EventType(), slot.Kind, static_cast<int>(titles.size()));
  const int body = Rotation::GetNextBodyIndex(EventType(), slot.Kind, static_cast<int>(bodies.size()));
  SendNotification(titles[static_cast<std::size_t>(title)], bodies[static_cast<std::size_t>(body)],
                   slot.DeliveryTimeUtc.ToLocal());
}

bool ALiveOpsEventNotificationProvider::IsOverByMorning(const ScheduledNotificationSlot& slot) {
  using Rest = SDK::NotificationRestConfigs;
  TimeSpan untilMorning;
  // The call comes first because it fills `untilMorning`, which the second half adds. An event
  // that ends at exactly the resulting time counts as over.
  return Rest::IsInsideRestrictTime(slot.DeliveryTimeUtc.ToLocal(), untilMorning) &&
         slot.DeliveryTimeUtc + untilMorning + TimeSpan::Hours(Rest::NotificationAddTime) >= slot.EndTimeUtc;
}

std::vector<DateTime> ALiveOpsEventNotificationProvider::Mondays(int weeks) {
  const DateTime today = TimeManager::GetUtcTime().Date();
  // Days count from Sunday as 0, so this goes back 0 days on a Monday (1 + 6 = 7) and 6 on a
  // Sunday.
  const DateTime monday = today.AddDays(-((today.DayOfWeek() + 6) % 7));
  std::vector<DateTime> mondays;
  // Includes the current week: 2 gives three dates, the first of which may have passed.
  for (int week = 0; week <= weeks; ++week) mondays.push_back(monday.AddDays(7 * week));
  return mondays;
}

std::vector<ScheduledNotificationSlot> ALiveOpsEventNotificationProvider::Within(
    int weeks, std::vector<ScheduledNotificationSlot> slots) {
  const DateTime end = TimeManager::GetUtcTime().AddDays(7 * weeks);
  // Drops only what is too late; slots in the past stay in and are left to TrySchedule.
  std::erase_if(slots, [&](const ScheduledNotificationSlot& slot) { return slot.DeliveryTimeUtc > end; });
  return slots;
}

}  // namespace Game
