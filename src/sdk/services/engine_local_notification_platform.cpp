/*
 * Collects the game's notifications in a list and gives them to the device when the player leaves.
 * Send numbers a request, moves it out of the restricted hours or refuses it, and queues it;
 * losing focus calls HandOver, which drops what is due too soon, counts badges and schedules the
 * rest. ShowWhileAway then rings what falls due while the game keeps running. Gaining focus
 * cancels everything, list included, so the game has to send again what it still wants. Cancelling
 * works only after Initialize.
 */
#include "sdk/services/engine_local_notification_platform.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/storage/preferences.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"
#include "sdk/core/settings.h"
#include "sdk/services/notification_rest_configs.h"

namespace SDK {
namespace {

using Engine::DeviceNotices;
using Engine::Format;
using Save = EngineLocalNotificationPlatformSave;

// The shortest lead that HandOver accepts between leaving and ringing.
constexpr Engine::TimeSpan MinimumNotificationTime = Engine::TimeSpan::Seconds(2);

const ServiceModule<LocalNotificationPlatformBase> engine(
    ModuleType::LocalNotification, "Engine",
    "Orvelle.MarketingSDK.Production.Notification.EngineLocalNotificationPlatform",
    MakePlatform<LocalNotificationPlatformBase, EngineLocalNotificationPlatform>);
const FirstValues savedBefore([] {
  Save::LastNotification = Engine::Preferences::GetString("EngineLocalNotification_LastNotificationData");
});

// A badge of 0 means none and leaves Badge unset; HandOver does the reverse with value_or(0).
NotificationInfo InfoOf(const Engine::DeviceNotice& notice) {
  NotificationInfo info{notice.id, notice.title, notice.text, notice.data, {}, notice.time, 0, false};
  if (notice.badge > 0) info.Badge = notice.badge;
  return info;
}

}  // namespace

RECORD(NotificationInfo)
SAVED_CLASS(EngineLocalNotificationPlatformSave, Local)

EngineLocalNotificationPlatform::EngineLocalNotificationPlatform(MarketingSDK& monoHandler,
                                                                 const SDK::Settings& settings)
    : LocalNotificationPlatformBase(monoHandler, settings) {
  // Tells apart what this run sends from what an earlier one left on the device.
  lastId = static_cast<int>(Engine::Clock::UtcNow().Ticks() / 10 & 0x3FFFFFFF);
}

void EngineLocalNotificationPlatform::Initialize(const UnifiedConsentStatus&) {
  SDKLog::Info("Engine, local notification starting SDK initialize.");
  // Coming back to a running game can also be the work of a notification, so the check is repeated
  // on each gain of focus.
  Listen(MarketingSDK::OnApplicationPreFocus, [this](bool focused) {
    if (focused) CheckOpenedNotification();
  });
  InitializeFinished();
  // Comes after InitializeFinished, because the check ends in two CancelAll calls that do nothing
  // while IsInitialized is false.
  CheckOpenedNotification();
  SDKLog::Info("Engine, local notification initialized.");
}

void EngineLocalNotificationPlatform::CheckOpenedNotification() {
  const auto opened = DeviceNotices::TakeOpened();
  if (opened) {
    SDKLog::Info(Format("Opened using notification ID: {0}, Title: {1}, Text: {2}", opened->id, opened->title,
                        opened->text));
    // Saved at once, so that later runs can still read it through GetLastNotificationInfo.
    Save::LastNotification = Engine::ToJsonText(InfoOf(*opened));
    SaveManager::SaveClass<Save>();
    // Holds for this stay only: ApplicationFocusChanged clears it when the player leaves, while
    // the saved text remains.
    isOpenedUsingNotification = true;
  } else {
    SDKLog::Debug("App launched normally, not via notification");
  }
  // Done however the game was opened. The first call empties pendingNotifications too, so anything
  // queued before this point is gone.
  CancelAllScheduledNotifications();
  CancelAllDeliveredNotifications();
}

// Empty both when nothing was saved and when the saved JSON can't be read; only the second is
// logged as an error.
std::optional<NotificationInfo> EngineLocalNotificationPlatform::GetLastNotificationInfo() const {
  NotificationInfo info;
  std::string problem;
  if (Save::LastNotification.empty()) return {};
  if (Engine::FromJsonText(Save::LastNotification, info, &problem)) return info;
  SDKLog::Error(Format("Cannot deserialize saved notification info. Exception : {0}", problem));
  return {};
}

std::optional<std::string> EngineLocalNotificationPlatform::GetOpenedNotificationData() const {
  // The saved notification may come from an earlier run, so its data counts only if this stay
  // began with one.
  const auto info = isOpenedUsingNotification ? GetLastNotificationInfo() : std::nullopt;
  return info ? std::optional(info->Data) : std::nullopt;
}

// The player's permission

PermissionStatus EngineLocalNotificationPlatform::GetPermissionStatus() const {
  switch (DeviceNotices::Permission()) {
    case Engine::NoticePermission::Allowed:
      return PermissionStatus::Authorized;
    case Engine::NoticePermission::Denied:
      return PermissionStatus::Denied;
    default:
      return PermissionStatus::NotDetermined;
  }
}

Engine::Task<> EngineLocalNotificationPlatform::RequestPermission() {
  SDKLog::Info("Notification permission requesting...");
  // Without an AskPlayer hook there is no question and the permission stays as it is.
  if (DeviceNotices::AskPlayer) {
    auto [answer, answered] = Engine::Pending<std::optional<bool>>();
    DeviceNotices::AskPlayer(std::move(answered));
    // The coroutine rests here until the hook calls answered. An empty answer means no decision,
    // so the permission is left alone.
    const std::optional<bool> allowed = co_await answer;
    if (allowed)
      DeviceNotices::SetPermission(*allowed ? Engine::NoticePermission::Allowed : Engine::NoticePermission::Denied);
  }
  SDKLog::Info("Notification permission requested.");
}

// Sending

int EngineLocalNotificationPlatform::SendNotification(const NotificationRequest& request, double seconds) {
  // The delay doubles as the interval: a repeated request with 3600 rings in an hour and carries a
  // repeat of 3600 seconds.
  return Send(request, Engine::Clock::Now().AddSeconds(seconds), request.IsRepeated ? seconds : 0);
}

int EngineLocalNotificationPlatform::SendNotification(const NotificationRequest& request,
                                                      Engine::DateTime deliveryTime) {
  // A fixed time of day repeats daily, in seconds.
  constexpr double day = 86400;
  // Whichever kind of time comes in, it is local from here on.
  return Send(request, deliveryTime.ToUtc().ToLocal(), request.IsRepeated ? day : 0);
}

// Queues the notification without touching the device. The result is the id to cancel it with, or
// -1 if it was refused.
int EngineLocalNotificationPlatform::Send(const NotificationRequest& request, Engine::DateTime deliveryTime,
                                          double repeat) {
  // The mask keeps ids from going negative, so none can be mistaken for -1. The constructor starts
  // at 0x3FFFFFFF or below, which leaves at least 1073741824 ids before the upper limit. A refused
  // notification uses up its id as well.
  lastId = (lastId + 1) & 0x7FFFFFFF;
  NotificationInfo info;
  info.Identifier = lastId;
  info.Title = request.Title;
  info.Text = request.Body;
  info.Data = request.Data;
  info.DeliveryTime = deliveryTime;
  info.Priority = request.Priority;
  SDKLog::Info(Format("Created notification with \"{0}\" id. Delivery time: {1}", lastId, deliveryTime.ToIso()));
  if (!FitIntoDay(info)) return -1;
  pendingNotifications.push_back(
      {std::move(info), request.ChannelId.empty() ? Settings.defaultNotificationChannelId : request.ChannelId,
       repeat});
  return lastId;
}

// Rewrites DeliveryTime in place. If the delay came back as nine hours, 23:00 would become 08:00
// the next day plus the random extra.
bool EngineLocalNotificationPlatform::FitIntoDay(NotificationInfo& info) {
  Engine::TimeSpan delay;
  if (!NotificationRestConfigs::IsInsideRestrictTime(info.DeliveryTime, delay)) return true;
  // A negative priority means better not at all than late: -1 is dropped here, 0 may be put off.
  if (info.Priority < 0) {
    SDKLog::Info(Format("Skipped notification with \"{0}\" id because this notification is not deferrable.",
                        *info.Identifier));
    return false;
  }
  // Asked before info is marked as Delayed and queued, so the count inside covers only the others.
  if (!MakeRoomFor(info)) return false;
  info.DeliveryTime = info.DeliveryTime + delay + NotificationRestConfigs::GetAddRandomSeconds();
  info.Delayed = true;
  return true;
}

/// Only so many wait for a morning; a more important one takes the place of the least important of all.
bool EngineLocalNotificationPlatform::MakeRoomFor(const NotificationInfo& info) {
  // Only delayed notifications count towards the limit; those that ring at their own time are not
  // restricted in number.
  const auto delayed = std::count_if(pendingNotifications.begin(), pendingNotifications.end(),
                                     [](const auto& p) { return p.info.Delayed; });
  if (delayed < NotificationRestConfigs::MaxDelayedNotificationCount) return true;
  // Among equals min_element gives the first, so the one longest in the list goes.
  const auto least =
      std::min_element(pendingNotifications.begin(), pendingNotifications.end(),
                       [](const auto& a, const auto& b) { return a.info.Priority < b.info.Priority; });
  // A tie favours what is already queued. With a limit of 2 and delayed priorities 1 and 5, a new
  // 3 replaces the 1, while a new 1 is refused. The test for end() covers an empty list, which
  // gets this far when the limit is 0.
  if (least == pendingNotifications.end() || info.Priority <= least->info.Priority) {
    SDKLog::Info(
        Format("Skipped notification with \"{0}\" id because max queue count has been reached.", *info.Identifier));
    return false;
  }
  // Logged before the erase, after which least no longer points to anything valid.
  SDKLog::Info(
      Format("Removed notification with \"{0}\" id from PendingNotifications because higher priority "
             "notification with \"{1}\" id is sent.",
             *least->info.Identifier, *info.Identifier));
  pendingNotifications.erase(least);
  return true;
}

// The player leaves and comes back

void EngineLocalNotificationPlatform::ApplicationFocusChanged(bool focused) {
  if (!IsInitialized) return;
  // A repeated report must not hand the list over twice or start a second ShowWhileAway beside the
  // first.
  if (focused == isInForeground)
    return SDKLog::Warning(Format("The focus was already reported as {0}.", focused), "ApplicationFocusChanged");
  isInForeground = focused;
  if (!focused) {
    isOpenedUsingNotification = false;
    // Goes before ShowWhileAway, whose loop ends at once if nothing is scheduled.
    HandOver();
    MonoHandler.StartTask(ShowWhileAway());
    return;
  }
  SDKLog::Info(Format("OnForegrounding PendingNotification Count: {0}", pendingNotifications.size()));
  CancelAllScheduledNotifications();
  SDKLog::Info("Canceled all scheduled notifications.");
}

// Leaves the surviving entries in pendingNotifications; they are cleared on return.
void EngineLocalNotificationPlatform::HandOver() {
  const Engine::DateTime soon = Engine::Clock::Now() + MinimumNotificationTime;
  std::erase_if(pendingNotifications, [&](const PendingNotification& pending) {
    // Leaving at 12:00:00 drops what is due at 12:00:01 and keeps what is due at 12:00:02.
    const bool isPast = pending.info.DeliveryTime < soon;
    if (isPast)
      SDKLog::Info(
          Format("Removed notification with \"{0}\" id from PendingNotifications because it is in the past.",
                 *pending.info.Identifier));
    return isPast;
  });
  if (Settings.autoBadging) {
    // Badges follow the order of ringing, not of sending: with 18:00 sent first and 09:00 second,
    // the later one gets 2 and the earlier 1. The stable sort keeps the sending order for equal
    // times.
    std::stable_sort(pendingNotifications.begin(), pendingNotifications.end(),
                     [](const auto& a, const auto& b) { return a.info.DeliveryTime < b.info.DeliveryTime; });
    for (int badge = 0; auto& pending : pendingNotifications) pending.info.Badge = ++badge;
  }
  // When disabled, the list has been tidied but nothing goes to the device.
  if (!IsEnabled) return;
  std::vector<Engine::DeviceNotice> notices;
  for (const auto& [info, channel, repeat] : pendingNotifications)
    notices.push_back({*info.Identifier, info.DeliveryTime, info.Title, info.Text, info.Data, channel,
                       info.Badge.value_or(0), repeat});
  DeviceNotices::Schedule(notices);
}

/// Where the game goes on behind other windows, it rings by itself.
Engine::Task<> EngineLocalNotificationPlatform::ShowWhileAway() {
  // Looks once a second, until the player is back or nothing is left to ring.
  while (!isInForeground && !DeviceNotices::Scheduled().empty()) {
    co_await Engine::UnscaledSeconds(1);
    // The player may have returned during the wait, and then nothing should ring any more.
    if (isInForeground) co_return;
    // Remembers how many were shown so that only new ones are reported: with 2 before and 3 after,
    // the event fires for index 2 alone.
    const std::size_t before = DeviceNotices::Shown().size();
    DeviceNotices::ShowDue();
    const auto shown = DeviceNotices::Shown();
    for (std::size_t i = before; i < shown.size(); ++i) OnLocalNotificationDelivered(InfoOf(shown[i]));
  }
}

void EngineLocalNotificationPlatform::OnIsEnabledChanged(bool to) {
  // Kept even before Initialize, so that a later HandOver obeys it.
  IsEnabled = to;
  if (!IsInitialized) return;
  // The player is here, so there is nothing to hand over.
  CancelAllScheduledNotifications();
  // Switching on leaves displayed notifications alone; switching off takes them away too.
  if (!to) {
    CancelAllDeliveredNotifications();
    SDKLog::Info("Canceled scheduled and dismissed displayed notifications because notification is disabled.");
  }
  SDKLog::Info(Format("Changed notification IsEnabled to \"{0}\".", to));
}

// Taking them back

bool EngineLocalNotificationPlatform::CanCancel(std::string_view operation) const {
  // The operation's name goes along so the warning tells which call came too early.
  if (!IsInitialized) SDKLog::Warning("Must call Initialize() first.", operation);
  return IsInitialized;
}

// Clears both places, since after HandOver a notification is on the device and still in the list.
// An unknown id removes nothing from the list.
void EngineLocalNotificationPlatform::CancelScheduledNotification(int id) {
  if (!CanCancel("CancelScheduledNotification")) return;
  DeviceNotices::CancelScheduled(id);
  std::erase_if(pendingNotifications, [id](const auto& pending) { return pending.info.Identifier == id; });
  SDKLog::Debug(Format("Canceled notification with \"{0}\" id.", id));
}

void EngineLocalNotificationPlatform::CancelAllScheduledNotifications() {
  if (!CanCancel("CancelAllScheduledNotifications")) return;
  DeviceNotices::CancelScheduled();
  pendingNotifications.clear();
  SDKLog::Info("Canceled all notifications.");
}

// Concerns only what is already on display; an entry still waiting in the list stays.
void EngineLocalNotificationPlatform::CancelDeliveredNotification(int id) {
  if (!CanCancel("CancelDeliveredNotification")) return;
  DeviceNotices::Dismiss(id);
  SDKLog::Info(Format("Dismissed notification with \"{0}\" id.", id));
}

void EngineLocalNotificationPlatform::CancelAllDeliveredNotifications() {
  if (!CanCancel("CancelAllDeliveredNotifications")) return;
  DeviceNotices::Dismiss();
  SDKLog::Info("Dismissed all notifications.");
}

}  // namespace SDK
