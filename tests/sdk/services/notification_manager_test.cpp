#include "sdk/services/notification_manager.h"

#include <gtest/gtest.h>

#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/world.h"
#include "engine/net/device_notices.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/services/notification_rest_configs.h"
#include "support/own_folder.h"

namespace SDK {
namespace {

using Engine::DateTime;
using Engine::DeviceNotices;
using Engine::NoticePermission;

/// The SDK alone, with permission to ring, on 2 March 2026.
struct Notifications {
  Engine::OwnFolder folder;
  Engine::World world;

  explicit Notifications(int hour = 12, int minute = 0) {
    Engine::Clock::SetZone("Europe/Berlin");
    Engine::Clock::Set(At(2, hour, minute).ToUtc());
    DeviceNotices::SetPermission(NoticePermission::Allowed);
    Engine::Object::Make("SDK").Add<MarketingSDK>();
    world.Run(1);
  }
  ~Notifications() {
    Engine::Clock::UseDeviceTime();
    Engine::Clock::SetZone("UTC");
  }

  static DateTime At(int day, int hour, int minute = 0) {
    return DateTime(2026, 3, day, hour, minute, 0, DateTime::Kind::Local);
  }
  static int Send(std::string title, DateTime time, int priority = 10) {
    return MarketingSDK::NotificationManager()->SendNotification({title, "Text", "Data", priority}, time);
  }
  static void Focus(bool to) {
    Engine::Dispatch<Engine::ApplicationPreFocus>(to);
    Engine::Dispatch<Engine::ApplicationFocus>(to);
  }
};

TEST(Notifications, RestAtNight) {
  const Notifications run;
  struct {
    const char *ends, *begins;
    int hour, minute;
    bool rests;
    double delay;  // in minutes
  } const table[] = {
      {"0100", "0800", 0, 30, false, 450}, {"0100", "0800", 1, 0, true, 420}, {"0100", "0800", 7, 59, true, 1},
      {"0100", "0800", 8, 0, true, 0},     {"0100", "0800", 8, 1, false, -1}, {"2200", "0800", 23, 0, true, 540},
      {"2200", "0800", 2, 0, true, 360},   {"late", "0800", 3, 0, false, 0},
  };
  for (const auto& row : table) {
    NotificationRestConfigs::NotificationEndTime = row.ends;
    NotificationRestConfigs::NotificationStartTime = row.begins;
    Engine::TimeSpan delay;
    EXPECT_EQ(NotificationRestConfigs::IsInsideRestrictTime(run.At(3, row.hour, row.minute), delay), row.rests)
        << row.ends << " " << row.hour << ":" << row.minute;
    EXPECT_EQ(delay.TotalMinutes(), row.delay) << row.ends << " " << row.hour << ":" << row.minute;
  }
}

TEST(Notifications, ReachTheDeviceWhileThePlayerIsAway) {
  const Notifications run;
  const int third = run.Send("third", run.At(4, 12)), first = run.Send("first", run.At(2, 19));
  run.Send("too late", run.At(2, 12));
  const int second = run.Send("second", run.At(3, 19));
  EXPECT_TRUE(DeviceNotices::Scheduled().empty());
  run.Focus(false);
  std::vector<std::pair<int, int>> sent;
  for (const auto& notice : DeviceNotices::Scheduled()) sent.emplace_back(notice.id, notice.badge);
  EXPECT_EQ(sent, (std::vector<std::pair<int, int>>{{first, 1}, {second, 2}, {third, 3}}));

  // What is due rings, and opening the game from it is remembered; all others are taken back.
  Engine::Clock::Advance(8 * 3600);
  DeviceNotices::ShowDue();
  ASSERT_EQ(DeviceNotices::Shown().size(), 1u);
  EXPECT_TRUE(DeviceNotices::Open(0));
  run.Focus(true);
  EXPECT_TRUE(DeviceNotices::Scheduled().empty());
  EXPECT_TRUE(DeviceNotices::Shown().empty());
  const auto* notifications = MarketingSDK::NotificationManager();
  EXPECT_EQ(notifications->GetOpenedNotificationData(), "Data");
  run.Focus(false);
  run.Focus(true);
  EXPECT_FALSE(notifications->IsAppOpenedUsingNotification());
  EXPECT_EQ(notifications->GetLastNotificationInfo()->Title, "first");
}

TEST(Notifications, OfTheNightAFewMostImportantWaitForTheMorning) {
  const Notifications run;
  const int least = run.Send("a", run.At(3, 2), 5);
  run.Send("b", run.At(3, 3), 6);
  run.Send("c", run.At(3, 4), 5);
  EXPECT_EQ(run.Send("no more important", run.At(3, 5), 5), -1);
  EXPECT_EQ(run.Send("never put off", run.At(3, 5), -1), -1);
  EXPECT_GE(run.Send("more important", run.At(3, 5), 7), 0);
  run.Focus(false);
  EXPECT_EQ(DeviceNotices::Scheduled().size(), 3u);
  for (const auto& notice : DeviceNotices::Scheduled()) {
    EXPECT_NE(notice.id, least);
    EXPECT_GE(notice.time, run.At(3, 8)) << notice.title;
    EXPECT_LE(notice.time, run.At(3, 10)) << notice.title;
  }
}

TEST(Notifications, ThatRepeatComeAgainAfterALongSleep) {
  const Notifications run;
  auto* notifications = MarketingSDK::NotificationManager();
  notifications->SendNotification({.Title = "daily", .Priority = 1, .IsRepeated = true}, run.At(2, 19));
  run.Send("slept through", run.At(3, 19));
  Engine::Owner listener;
  std::string told;
  listener.Listen(notifications->OnLocalNotificationDelivered,
                  [&](const NotificationInfo& info) { told += info.Title + " "; });
  run.Focus(false);
  Engine::Clock::Advance(3 * 24 * 3600);
  Engine::World::Current().Run(3);
  EXPECT_EQ(told, "daily ");
  ASSERT_EQ(DeviceNotices::Scheduled().size(), 1u);
  EXPECT_EQ(DeviceNotices::Scheduled()[0].time, run.At(5, 19));
}

TEST(Notifications, NeedThePlayersPermission) {
  const Notifications run;
  DeviceNotices::SetPermission(NoticePermission::NotAsked);
  auto* notifications = MarketingSDK::NotificationManager();
  Engine::Owner listener;
  std::vector<PermissionStatus> told;
  listener.Listen(notifications->OnPermissionChanged, [&](PermissionStatus to) { told.push_back(to); });
  bool answer = false;
  DeviceNotices::AskPlayer = [&](Engine::Completion<std::optional<bool>> answered) { answered(answer); };

  notifications->RequestPermission();
  run.Send("unwanted", run.At(2, 19));
  run.Focus(false);
  EXPECT_TRUE(DeviceNotices::Scheduled().empty());
  run.Focus(true);
  notifications->RequestPermission();  // the settings, where nothing is changed
  EXPECT_EQ(told, std::vector{PermissionStatus::Denied});
  answer = true;
  notifications->RequestPermission();
  EXPECT_EQ(told.back(), PermissionStatus::Authorized);
  DeviceNotices::AskPlayer = nullptr;

  notifications->SetEnabled(false);
  run.Send("switched off", run.At(2, 19));
  run.Focus(false);
  EXPECT_TRUE(DeviceNotices::Scheduled().empty());
  run.Focus(true);
  notifications->SetEnabled(true);
}

}  // namespace
}  // namespace SDK
