/*
 * Keeps the list of notice makers and does the work that all providers share: choosing a text,
 * reckoning a time and handing the notice to the SDK. A ProvidesNotifications object at namespace
 * scope enters its maker in Entries while the program starts, and MakeAll later builds one
 * provider from each entry, in turn order. SendDaily and SendSplit both end in SendNotification,
 * the one place that talks to the SDK.
 */
#include "app/notifications/notification_provider.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "app/app_log.h"
#include "app/localization_helper.h"
#include "app/time_manager.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/services/notification_manager.h"

namespace Game {

REMOTE_CLASS(NotificationRemoteConfigs)

namespace {

struct Entry {
  NotificationTurn turn;
  ProvidesNotificationsBase::Make make;
};
// A static inside the function, since those who register are globals of several .cpp files, whose
// order of construction isn't fixed. The first of them to call this builds the list.
std::vector<Entry>& Entries() {
  static std::vector<Entry> entries;
  return entries;
}

}  // namespace

ProvidesNotificationsBase::ProvidesNotificationsBase(NotificationTurn turn, Make make) {
  auto& all = Entries();
  // Goes in before the first later turn, so the list stays sorted however the globals come, and
  // equal turns keep the order in which they registered.
  all.insert(std::find_if(all.begin(), all.end(), [&](const Entry& e) { return e.turn > turn; }), {turn, make});
}

std::vector<std::unique_ptr<ANotificationProvider>> ProvidesNotificationsBase::MakeAll() {
  std::vector<std::unique_ptr<ANotificationProvider>> providers;
  for (const Entry& entry : Entries()) providers.push_back(entry.make());
  return providers;
}

std::string ANotificationProvider::TitleText() {
  return LocalizationHelper::GetNotificationTranslation("NotificationTitle");
}

std::vector<std::string> ANotificationProvider::Voices(std::string_view term,
                                                       const Engine::TextParameters& parameters) {
  const std::string known = "Notification/" + std::string(term);
  std::vector<std::string> texts;
  // Number 0 is the bare term, and 1 is tried even when 0 is missing. From 2 on the first gap ends
  // the search: with 1, 2 and 4 in the texts, 4 isn't found.
  for (int number = 0; number < 2 || Engine::HasTerm(known + std::to_string(number)); ++number) {
    const std::string name = number == 0 ? known : known + std::to_string(number);
    if (Engine::HasTerm(name)) texts.push_back(Engine::Localise(name, parameters));
  }
  // AnyVoice and VoiceOfDay index into the result without a check, so it must not be empty.
  if (texts.empty()) texts.push_back(Engine::Localise(known, parameters));
  return texts;
}

std::string ANotificationProvider::AnyVoice(std::string_view term, const Engine::TextParameters& parameters) {
  const auto texts = Voices(term, parameters);
  return texts[static_cast<std::size_t>(Engine::Random::Shared().Range(0, static_cast<int>(texts.size())))];
}

std::string ANotificationProvider::VoiceOfDay(Engine::DateTime day, std::string_view term,
                                              const Engine::TextParameters& parameters) {
  const auto texts = Voices(term, parameters);
  // Counts whole days from the default DateTime. With 3 texts, day 739000 gives index 1, the next
  // day 2, and the one after that 0.
  return texts[static_cast<std::size_t>((day - Engine::DateTime()).WholeDays()) % texts.size()];
}

void ANotificationProvider::SendNotification(const std::string& title, const std::string& body,
                                             Engine::DateTime deliveryTime) const {
  auto* notifications = SDK::MarketingSDK::NotificationManager();
  if (!notifications) return;
  notifications->SendNotification({title, body, std::string(Data()), Priority()}, deliveryTime);
  AppLog::Debug(Engine::Format("Notification is set at {0} with text ({1})", deliveryTime.ToIso(), body),
                "LogNotificationText");
}

void ANotificationProvider::SendDaily(std::string_view term, Engine::DateTime first, bool withFirst,
                                      int days) const {
  const int from = withFirst ? 0 : 1;
  // With 14 days this runs over 0 to 13, or over 1 to 13 without the first. A single day would
  // leave nothing from 1 on, so its end moves to `from + 1`. With 0 days nothing is sent.
  for (int day = from; day < (days == 1 ? from + 1 : days); ++day)
    SendNotification(TitleText(), VoiceOfDay(first.AddDays(day), term), first.AddDays(day));
}

void ANotificationProvider::SendSplit(std::string_view text, Engine::DateTime deliveryTime) const {
  const std::size_t end = text.find('~');
  if (end == std::string_view::npos) return SendNotification(TitleText(), std::string(text), deliveryTime);
  const std::string_view rest = text.substr(end + 1);
  // A second "~" ends the body: "A~B~C" has the title A and the body B.
  SendNotification(std::string(text.substr(0, end)), std::string(rest.substr(0, rest.find('~'))), deliveryTime);
}

Engine::DateTime NotificationUtils::GetDateTimeFromTimeOfDay(std::string_view timeOfDay) {
  const std::size_t colon = timeOfDay.find(':');
  if (colon == std::string_view::npos)
    throw std::invalid_argument("\"" + std::string(timeOfDay) + "\" is no time of day");
  const int hour = std::atoi(std::string(timeOfDay.substr(0, colon)).c_str());
  const int minute = std::atoi(std::string(timeOfDay.substr(colon + 1)).c_str());
  // Hours and minutes are added to midnight without a check of their range: "19:30" is 1170
  // minutes, and "25:00" would be 01:00 tomorrow.
  return TimeManager::GetSystemTime().Date() + Engine::TimeSpan::Minutes(hour * 60 + minute);
}

Engine::DateTime NotificationUtils::GetNextAvailableNotificationDate(std::string_view timeOfDay) {
  const Engine::DateTime today = GetDateTimeFromTimeOfDay(timeOfDay);
  // At exactly that time it is still today's.
  return TimeManager::GetSystemTime() > today ? today.AddDays(1) : today;
}

}  // namespace Game
