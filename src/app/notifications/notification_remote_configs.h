/*
 * Holds the settings of the notices as static values with built-in defaults, which the providers
 * read directly whenever they generate. BOOST_DESCRIBE_CLASS lists the fields so that generic code
 * can reach them by name; a new setting has to be added there too, or such code won't see it.
 * IN_RANGE stands after a count and names its smallest and largest value.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/data/in_range.h"

namespace Game {

/// Which notices the game sends, and when. Times of day are "HH:mm" on the player's clock.
struct NotificationRemoteConfigs {
  // The question whether they may come at all
  static inline int NotificationPermissionRequestSession = 2;
  // 96 hours are four days.
  static inline int NotificationPermissionRequestIntervalHours = 96;

  static inline bool IsHealthNotificationActive = true;
  static inline int MinLifeLocalNotification = 2;

  // Off: the reminder provider returns before it reads its other values.
  static inline bool IsReminderNotificationActive = true;
  // Must have a colon, or GetDateTimeFromTimeOfDay throws and no reminder is sent. "19:00" becomes
  // 1140 minutes after midnight.
  static inline std::string ReminderNotificationTime = "19:00";
  // Counts evenings from today on. 14 gives 14 reminders when today's is still far enough away,
  // else 13 from tomorrow; 1 always gives one, and 0 none.
  static inline int ReminderNotificationDayCount = 14;
  IN_RANGE(ReminderNotificationDayCount, 0, 60)
  /// Minutes: who has played just before isn't reminded.
  static inline int ReminderNotificationMinIdleDuration = 180;

  static inline bool IsStoryNotificationActive = true;
  static inline std::string StoryNotificationTime = "12:00";
  static inline int StoryNotificationDayCount = 14;
  IN_RANGE(StoryNotificationDayCount, 0, 60)
  static inline int StoryNotificationUnlockRemainingLevel = 5;

  // Off: the returning provider sends nothing and doesn't parse the intervals.
  static inline bool IsReturningNotificationActive = true;
  // When this time has passed today, the whole series starts from tomorrow, so each of its notices
  // comes a day later.
  static inline std::string ReturningNotificationTime = "19:00";
  /// The days between them; the last number goes on.
  static inline std::string ReturningNotificationDayInterval = "0,3,7,14,30";
  // How many are sent in all, not how many intervals there are: with 24 and five intervals, the
  // last interval serves for 20 notices.
  static inline int ReturningNotificationMaxCount = 24;
  // The lower bound matters: the provider casts the count to an unsigned type, in which -1 would
  // be a huge number of notices.
  IN_RANGE(ReturningNotificationMaxCount, 0, 60)

  static inline bool IsWinStreakEventNotificationActive = true;
  static inline std::string WinStreakEventNotificationTime = "15:30";
  static inline int WinStreakEventNotificationDayCount = 7;
  IN_RANGE(WinStreakEventNotificationDayCount, 0, 60)

  static inline bool DailyRewardsNotificationActive = false;
  static inline std::string DailyRewardsNotificationTime = "10:00";
  static inline int DailyRewardsNotificationDayCount = 14;
  IN_RANGE(DailyRewardsNotificationDayCount, 0, 60)

  static inline bool IsSeatLeagueEventNotificationActive = true;

  // Live events: the first one is for all of them
  static inline bool IsLiveOpsEventNotificationsActive = false;
  static inline bool IsHatRaceEventNotificationActive = false;
  static inline int HatRaceEndingSoonThresholdHours = 24, HatRaceNotificationWeekCount = 1;
  // Weeks begin at 1, while the day counts above may be 0.
  IN_RANGE(HatRaceNotificationWeekCount, 1, 8)
  static inline bool IsMiniGameEventNotificationActive = false;
  static inline int MiniGameNotificationWeekCount = 1;
  IN_RANGE(MiniGameNotificationWeekCount, 1, 8)
  static inline bool IsRisingSeatEventNotificationActive = false;
  static inline int RisingSeatNotificationWeekCount = 1, RisingSeatCooldownHours = 3;
  IN_RANGE(RisingSeatNotificationWeekCount, 1, 8)
  static inline bool IsMissionEventNotificationActive = false;
  static inline int MissionNotificationWeekCount = 1, MissionCooldownHours = 3;
  IN_RANGE(MissionNotificationWeekCount, 1, 8)

  BOOST_DESCRIBE_CLASS(
      NotificationRemoteConfigs, (),
      (NotificationPermissionRequestSession, NotificationPermissionRequestIntervalHours, IsHealthNotificationActive,
       MinLifeLocalNotification, IsReminderNotificationActive, ReminderNotificationTime,
       ReminderNotificationDayCount, ReminderNotificationMinIdleDuration, IsStoryNotificationActive,
       StoryNotificationTime, StoryNotificationDayCount, StoryNotificationUnlockRemainingLevel,
       IsReturningNotificationActive, ReturningNotificationTime, ReturningNotificationDayInterval,
       ReturningNotificationMaxCount, IsWinStreakEventNotificationActive, WinStreakEventNotificationTime,
       WinStreakEventNotificationDayCount, DailyRewardsNotificationActive, DailyRewardsNotificationTime,
       DailyRewardsNotificationDayCount, IsSeatLeagueEventNotificationActive, IsLiveOpsEventNotificationsActive,
       IsHatRaceEventNotificationActive, HatRaceEndingSoonThresholdHours, HatRaceNotificationWeekCount,
       IsMiniGameEventNotificationActive, MiniGameNotificationWeekCount, IsRisingSeatEventNotificationActive,
       RisingSeatNotificationWeekCount, RisingSeatCooldownHours, IsMissionEventNotificationActive,
       MissionNotificationWeekCount, MissionCooldownHours),
      (), ())
};

}  // namespace Game
