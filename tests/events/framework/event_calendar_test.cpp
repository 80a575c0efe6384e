/*
 * Checks which event runs when, both for queues that repeat by a number of days and for events
 * tied to days of the week. The queue texts are parsed by EventQueueConfigHelper, and the result
 * is copied to EventQueueSaveData, from which the lookups by date are answered. These are static,
 * so the fixture empties them after each test. Days change at 8:00 UTC, which is why so many times
 * here lie one second before it.
 */
#include "events/framework/event_calendar.h"

#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "events/framework/game_event_id.h"

namespace Game {
namespace {

using Engine::DateTime;
using Id = GameEventID;

// Defaults to 8:00 UTC, the moment when a day of the calendar begins.
DateTime September(int day, int hour = 8, int minute = 0, int second = 0) {
  return DateTime(2025, 9, day, hour, minute, second, DateTime::Kind::Utc);
}

struct EventCalendar : testing::Test {
  ~EventCalendar() override {
    EventQueueSaveData::EventGroupInfos.Clear();
    EventQueueRemoteConfig::EventGroupJson.clear();
    EventQueueRemoteConfig::EventGroupsOverrideJson.clear();
  }
  static void Play(const EventGroupExporterDictionary& groups) {
    EventQueueConfigHelper::InitializeConfigHelper(groups);
    // The lookups use the saved groups, so they see a new configuration only after this copy.
    EventQueueSaveData::EventGroupInfos = EventQueueConfigHelper::OverriddenEventGroupInfos;
  }
  // Each entry ends in its length in days. 7 + 3 + 4 give a period of 14, and the backup covers
  // the first 7 of them.
  const EventGroupExporterDictionary games{
      {"games", {"Cauldron_0|7,NoEvent_0|3,ClueHunt_0|4", "BrickBreaker_0|7"}}};
};

TEST_F(EventCalendar, SaysWhoseDayItIs) {
  // The period that starts on 15 September gives Cauldron until the 22nd, nothing until the 25th,
  // ClueHunt until the 29th, then Cauldron again. Before 1 September, 8:00, there is nothing,
  // although counting backwards would give ClueHunt.
  Play(games);
  const struct {
    DateTime time;
    Id main, backup;
  } cases[] = {{September(1), Id::Cauldron, Id::BrickBreaker},
               {September(20, 9, 30), Id::Cauldron, Id::BrickBreaker},
               {September(22, 7, 59, 59), Id::Cauldron, Id::BrickBreaker},
               {September(22), Id::NoEvent, Id::NoEvent},
               {September(25, 7, 59, 59), Id::NoEvent, Id::NoEvent},
               {September(25), Id::ClueHunt, Id::NoEvent},
               {September(29), Id::Cauldron, Id::BrickBreaker},
               {September(1, 7), Id::NoEvent, Id::NoEvent}};
  for (const auto& [time, main, backup] : cases) {
    const ActiveEvents today = EventQueueSaveData::EventGroupInfos.Find("games")->GetActiveEventToday(time);
    EXPECT_EQ(today.main, main) << time.ToIso();
    EXPECT_EQ(today.backup, backup) << time.ToIso();
    EXPECT_EQ(today.mainHash.empty(), main == Id::NoEvent);
  }
  using Utils = EventQueueUtilsHelper;
  EXPECT_EQ(Utils::CalculateEventStartDate(Id::Cauldron, {}, September(20, 9, 30)), September(15));
  EXPECT_EQ(Utils::CalculateEventFinishDate(Id::Cauldron, September(20, 9, 30)), September(22, 7, 59, 59));
  // On the 22nd Cauldron's slot is over, and DateTime::Min stands for no date.
  EXPECT_EQ(Utils::CalculateEventFinishDate(Id::Cauldron, September(22)), DateTime::Min);
  // The same slot has the same name on all its days, and another one as a backup.
  const auto nameOf = [](Id event, bool isBackup, int day) {
    return EventQueueSaveHelper::GetEventHashIdInGivenDay(event, isBackup, September(day));
  };
  EXPECT_EQ(nameOf(Id::Cauldron, false, 15), nameOf(Id::Cauldron, false, 21));
  EXPECT_NE(nameOf(Id::Cauldron, false, 15), nameOf(Id::BrickBreaker, true, 15));
  // BrickBreaker is a backup that day, so as a main event it has no name.
  EXPECT_EQ(nameOf(Id::BrickBreaker, false, 15), "");
  // The search for the closest start takes no time as an argument and goes by the clock.
  Engine::Clock::Set(September(23));
  EXPECT_EQ(Utils::CalculateClosestEventStartDate(Id::ClueHunt), September(25));
  EXPECT_EQ(Utils::CalculateClosestEventStartDate(Id::Cauldron), September(29));
  // The fixture doesn't reset the clock, so it must happen here.
  Engine::Clock::UseDeviceTime();
}

TEST_F(EventCalendar, ReadsWhatIsConfiguredAndLeavesOutWhatIsBroken) {
  EventQueueRemoteConfig::EventGroupsOverrideJson =
      R"({"games": {"eventIDList": ""}, "more": {"eventIDList": "Cauldron_0|7,Cauldrom_0|9,,SeatRace_x|2,5_1|7", "backupList": "ClueHunt_0|5,BadgeRace_0|4"}})";
  Play(games);
  const EventGroupInfos& groups = EventQueueSaveData::EventGroupInfos;
  // An empty list removes "games", which leaves "more".
  ASSERT_EQ(groups.Size(), 1u);
  const EventGroupInfo& more = *groups.Find("more");
  // Only two entries count, "Cauldron_0|7" and "5_1|7", which names the same event by number: 7 +
  // 7 = 14. The broken ones take up no days either, so the second slot starts on day 7.
  EXPECT_EQ(more.PeriodInDays, 14);
  ASSERT_EQ(more.EventInfos.Size(), 1u);
  const EventInfo& cauldron = *more.EventInfos.Find(Id::Cauldron);
  ASSERT_EQ(cauldron.ActiveDays.size(), 2u);
  EXPECT_EQ(cauldron.ActiveDays[1].StartDay, 7);
  // ClueHunt covers days 0 to 4, inside Cauldron's first slot of 0 to 6. BadgeRace follows on days
  // 5 to 8 and crosses into the second.
  EXPECT_EQ(more.BackUpEventInfos.Find(Id::ClueHunt)->ActiveDays[0].MainEventID, Id::Cauldron);
  // It lies in no single slot of another event.
  EXPECT_EQ(more.BackUpEventInfos.Find(Id::BadgeRace)->ActiveDays[0].MainEventID, Id::None);

  // A text that can't be read is as good as none; an empty list is a list.
  EventQueueRemoteConfig::EventGroupsOverrideJson.clear();
  // The first two texts fall back to the groups passed to Play, which is one group. The override
  // had to go first, or it would still change the result.
  for (const auto& [text, count] : {std::pair{"{\"games\": [", 1u}, {"null", 1u}, {"{}", 0u}}) {
    EventQueueRemoteConfig::EventGroupJson = text;
    Play(games);
    EXPECT_EQ(groups.Size(), count) << text;
  }
}

TEST_F(EventCalendar, KnowsDaysOfTheWeek) {
  // 15 September 2025 is a Monday.
  const struct {
    const char* days;
    DateTime time, start, end;
  } cases[] = {{"5,6,7", September(20, 10), September(19), September(22, 7, 59, 59)},
               {"5,6,7", September(20, 7), September(19), September(22, 7, 59, 59)},
               {"1,2,3,4,5,6,7", September(17), September(15), September(22, 7, 59, 59)},
               {"5,6,7,1,2,3,4", September(16), September(15), September(19, 7, 59, 59)},
               {"5,6,7,1,2,3,4", September(20), September(19), September(22, 7, 59, 59)},
               {"6,0,1", September(15), September(13), September(16, 7, 59, 59)},
               {"3", September(17), September(17), September(18, 7, 59, 59)},
               {"1,2,Friday", September(17), September(15), September(22, 7, 59, 59)}};
  for (const auto& [text, time, start, end] : cases) {
    const AllowedDays days = EventUtils::SplitAllowedDays(text);
    const DaySuitability today = EventUtils::CheckForDaySuitabilityForEvent(days, time);
    // Stops the test here, since the next line reads through `finish`.
    ASSERT_TRUE(today.isActive && today.finish) << text;
    EXPECT_EQ(*today.finish, end) << text;
    // A run is the stretch of listed days around the given time. Sunday can be 7 or 0: "6,0,1"
    // goes on from Saturday to Monday, while "5,6,7,1,2,3,4" falls into two runs, from Friday and
    // from Monday. At 7:00 on Saturday it is still Friday's day. A list with an unreadable entry
    // acts like the whole week.
    EXPECT_EQ(EventUtils::GetEventStartDate(days, time), start) << text;
  }
  EXPECT_FALSE(EventUtils::CheckForDaySuitabilityForEvent(EventUtils::SplitAllowedDays("5,6,7"), September(22)));
  EXPECT_FALSE(EventUtils::CheckForDaySuitabilityForEvent({}, September(22)));
}

}  // namespace
}  // namespace Game
