/*
 * Works out, weeks ahead, when players are told that a mini-game event starts or is about to end.
 * `OpenGames` picks and sorts the games, `OccurrencesOf` reads their dates from the event
 * calendar, and `SlotsOf` turns those into slots. `GetUpcomingSlots` then joins the slots and lets
 * the games of order 0 push out others that would arrive at the same moment.
 */
#include <algorithm>
#include <cmath>

#include "app/app_manager.h"
#include "app/notifications/live_ops_notifications.h"
#include "app/time_manager.h"
#include "events/framework/base_mini_game_event_manager.h"

namespace Game {
namespace {

using Engine::DateTime;
using Slots = std::vector<ScheduledNotificationSlot>;

struct Occurrence {
  DateTime start, end;
};

/// When the event runs between two moments, by the calendar of its group.
std::vector<Occurrence> OccurrencesOf(GameEventID event, DateTime from, DateTime to) {
  const EventGroupInfo* group = EventQueueSaveHelper::FindGroup(event);
  // A period of zero would divide by zero below and keep the loop from ever moving on.
  if (!group || group->PeriodInDays <= 0) return {};
  const EventInfo* info = group->EventInfos.Find(event);
  if (!info) info = group->BackUpEventInfos.Find(event);
  const DateTime anchor = EventQueueSaveData::EventQueueStartWeekDate();
  // Starts one cycle early, to find an event that began in the previous cycle and still runs. With
  // a period of 14 days and `from` 30 days after the anchor, floor(30 / 14) - 1 = 1, so the search
  // begins at day 14. The maximum below keeps it from going back before the anchor.
  const double gone = std::floor((from - anchor).TotalDays() / group->PeriodInDays) - 1;
  std::vector<Occurrence> all;
  for (double cycle = std::max(gone, 0.); anchor.AddDays(cycle * group->PeriodInDays) <= to; ++cycle)
    for (const ActiveDaysPair& days : info->ActiveDays) {
      const DateTime first = anchor.AddDays(cycle * group->PeriodInDays);
      const Occurrence found{first.AddDays(days.StartDay), first.AddDays(days.EndDay)};
      // Any overlap counts, edges included. An event that is already running is returned with its
      // real start, which then lies before `from`.
      if (found.end >= from && found.start <= to) all.push_back(found);
    }
  return all;
}

/// Only beginnings and ends on Mondays and Fridays are told: the others lie too close to them.
bool IsTold(DateTime time) { return time.DayOfWeek() == 1 || time.DayOfWeek() == 5; }

class MiniGameEventNotificationProvider : public ALiveOpsEventNotificationProvider {
 public:
  Game::NotificationType NotificationType() const override { return Game::NotificationType::minigame_event; }
  std::string_view Data() const override { return "MiniGameEventNotification"; }

 protected:
  LiveOpsEventType EventType() const override { return LiveOpsEventType::MiniGame; }
  std::string_view TextPrefix() const override { return "Common"; }
  bool PerEventToggle() const override { return NotificationRemoteConfigs::IsMiniGameEventNotificationActive; }
  bool IsEventActiveAndUnlocked() const override { return !OpenGames().empty(); }

  Slots GetUpcomingSlots() const override {
    Slots all;
    // Delivery times of the games of order 0 only. `OpenGames` sorts those to the front, so the
    // list is complete before another game is compared with it. If order 0 has a slot on Monday at
    // 10:00, a game of order 1 loses its own slot for that moment, while games of order 1 and 2
    // that meet on a free moment both keep theirs.
    std::vector<DateTime> taken;
    for (const BaseMiniGameEventManager* game : OpenGames()) {
      const bool isFirst = game->Identity().NotificationOrder == 0;
      for (const ScheduledNotificationSlot& slot : SlotsOf(*game)) {
        if (isFirst) taken.push_back(slot.DeliveryTimeUtc);
        const bool isTaken = std::find(taken.begin(), taken.end(), slot.DeliveryTimeUtc) != taken.end();
        if (isFirst || !isTaken) all.push_back(slot);
      }
    }
    return all;
  }

 private:
  static std::vector<BaseMiniGameEventManager*> OpenGames() {
    auto games = AppManager::GetManagers<BaseMiniGameEventManager>();
    std::erase_if(games, [](const auto* game) { return game->Locked() || !game->Available(); });
    // The sort is stable, so games of equal order stay as the app manager gave them.
    std::ranges::stable_sort(games, {}, [](const auto* game) { return game->Identity().NotificationOrder; });
    return games;
  }

  static Slots SlotsOf(const BaseMiniGameEventManager& game) {
    const std::string name = game.EventLocalizedName();
    // The name goes into each slot, so a game without one isn't told at all.
    if (name.empty()) return {};
    const DateTime now = TimeManager::GetUtcTime();
    Slots slots;
    for (const auto& [start, end] : OccurrencesOf(
             game.GameEventID(), now, now.AddDays(7 * NotificationRemoteConfigs::MiniGameNotificationWeekCount))) {
      if (IsTold(start)) slots.push_back({LiveOpsNotificationKind::Started, start, end, name});
      // The day is checked on the end itself, not on the delivery: an event that ends on a Friday
      // is announced on Thursday, 24 hours before.
      if (IsTold(end)) slots.push_back({LiveOpsNotificationKind::EndingSoon, end.AddDays(-1), end, name});
    }
    return slots;
  }
};
const ProvidesNotifications<MiniGameEventNotificationProvider> miniGames(NotificationTurn::MiniGame);

}  // namespace
}  // namespace Game
