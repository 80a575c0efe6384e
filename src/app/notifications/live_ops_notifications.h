#pragma once

#include <boost/describe/class.hpp>

#include "app/notifications/notification_provider.h"

namespace Game {

NAMED_ENUM(LiveOpsNotificationKind, Started = 0, EndingSoon = 1, Custom = 2)
NAMED_ENUM(LiveOpsEventType, HatRace = 0, MiniGame = 1, RisingSeat = 2, Mission = 3)

/// A moment of an event's calendar that is worth a notice.
struct ScheduledNotificationSlot {
  LiveOpsNotificationKind Kind;
  Engine::DateTime DeliveryTimeUtc;
  /// When what it tells of is over.
  Engine::DateTime EndTimeUtc;
  /// The event's name where the provider has none of its own.
  std::string DisplayNameOverride = {};
};

/// Which of several texts comes next, so that two notices in a row differ.
struct LiveOpsNotificationRotationSaveData {
  static inline int TitleIdx_HatRace_Started = 0, BodyIdx_HatRace_Started = 0;
  static inline int TitleIdx_HatRace_EndingSoon = 0, BodyIdx_HatRace_EndingSoon = 0;
  static inline int TitleIdx_HatRace_Custom = 0, BodyIdx_HatRace_Custom = 0;
  static inline int TitleIdx_MiniGame_Started = 0, BodyIdx_MiniGame_Started = 0;
  static inline int TitleIdx_MiniGame_EndingSoon = 0, BodyIdx_MiniGame_EndingSoon = 0;
  static inline int TitleIdx_RisingSeat_EndingSoon = 0, BodyIdx_RisingSeat_EndingSoon = 0;
  static inline int TitleIdx_Mission_Custom = 0, BodyIdx_Mission_Custom = 0;
  static inline int TitleIdx_Mission_EndingSoon = 0, BodyIdx_Mission_EndingSoon = 0;

  static int GetNextTitleIndex(LiveOpsEventType event, LiveOpsNotificationKind kind, int count) {
    return GetNext("TitleIdx_", event, kind, count);
  }
  static int GetNextBodyIndex(LiveOpsEventType event, LiveOpsNotificationKind kind, int count) {
    return GetNext("BodyIdx_", event, kind, count);
  }

  BOOST_DESCRIBE_CLASS(LiveOpsNotificationRotationSaveData, (),
                       (TitleIdx_HatRace_Started, BodyIdx_HatRace_Started, TitleIdx_HatRace_EndingSoon,
                        BodyIdx_HatRace_EndingSoon, TitleIdx_HatRace_Custom, BodyIdx_HatRace_Custom,
                        TitleIdx_MiniGame_Started, BodyIdx_MiniGame_Started, TitleIdx_MiniGame_EndingSoon,
                        BodyIdx_MiniGame_EndingSoon, TitleIdx_RisingSeat_EndingSoon, BodyIdx_RisingSeat_EndingSoon,
                        TitleIdx_Mission_Custom, BodyIdx_Mission_Custom, TitleIdx_Mission_EndingSoon,
                        BodyIdx_Mission_EndingSoon),
                       (), ())

 private:
  /// 0 for a pair that has no texts.
  static int GetNext(std::string_view what, LiveOpsEventType event, LiveOpsNotificationKind kind, int count);
};

/// Notices about a live event, by its calendar. A provider says when; the texts stand under its `TextPrefix`:
/// "Notification/Mission/Custom/Title1", "…/Body1".
class ALiveOpsEventNotificationProvider : public ANotificationProvider {
 public:
  int Priority() const override { return 12; }
  void Generate() final;

 protected:
  virtual LiveOpsEventType EventType() const = 0;
  virtual bool IsEventActiveAndUnlocked() const = 0;
  /// The provider's own switch; there is one for all of them besides.
  virtual bool PerEventToggle() const = 0;
  virtual std::string_view TextPrefix() const = 0;
  virtual std::vector<ScheduledNotificationSlot> GetUpcomingSlots() const = 0;
  /// What comes sooner than that is left out.
  virtual int CooldownHours() const { return 0; }

  /// Monday, 00:00 UTC, of this week and of so many that follow.
  static std::vector<Engine::DateTime> Mondays(int weeks);
  /// Keeps what lies within so many weeks from now.
  static std::vector<ScheduledNotificationSlot> Within(int weeks, std::vector<ScheduledNotificationSlot> slots);

 private:
  void TrySchedule(const ScheduledNotificationSlot& slot, Engine::DateTime now) const;
  /// It rings at night, and in the morning there would be nothing left to come back for.
  static bool IsOverByMorning(const ScheduledNotificationSlot& slot);
};

}  // namespace Game
