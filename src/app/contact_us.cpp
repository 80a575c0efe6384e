/*
 * Brings the player to support: to the help desk's FAQs when the desk is open, otherwise to a mail
 * drafted through the browser. ShowContactUs first makes sure that one of the two ways exists,
 * then describes the player in custom fields on the desk. Letter reads such fields back from the
 * desk's platform for the mail, so the description has to come before the letter is written.
 */
#include "app/contact_us.h"

#include <string>
#include <vector>

#include "app/app_log.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/notifications/notification_manager.h"
#include "app/remote_config.h"
#include "app/signals.h"
#include "engine/core/log.h"
#include "engine/data/localisation.h"
#include "engine/net/browser.h"
#include "engine/net/http.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/analytics/app_tracking_manager.h"
#include "sdk/core/iap_save_data.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"
#include "sdk/core/user_utils.h"
#include "sdk/services/help_desk_manager.h"

namespace Game {
namespace {

// One line for each kind listed, such as "Gold: 120"; a kind that isn't in `shown` is left out.
std::string ConsumablesText() {
  constexpr ConsumableItemType shown[] = {ConsumableItemType::Gold, ConsumableItemType::SkipIt,
                                          ConsumableItemType::HintBooster, ConsumableItemType::EraserBooster};
  std::string text;
  for (const ConsumableItemType type : shown)
    text += Engine::Format("{0}: {1}\n", Engine::NameOf(type), GetConsumableItem(type)->Amount());
  return text;
}

// Stays empty without a remote config.
std::string TestsText() {
  std::string text;
  if (const auto* remote = SDK::MarketingSDK::RemoteConfig())
    for (const auto& test : remote->UserAbConfigDataList()) text += test.testName + ": " + test.testVariant + "\n";
  return text;
}

/// The last faults that the game noticed.
std::string ErrorLog() {
  constexpr std::size_t most = 5;
  std::vector<std::string> errors;
  // Each error is cut to 200 bytes, which keeps a long one from swelling the report.
  for (const auto& line : Engine::Log::Recent())
    if (line.level >= Engine::LogLevel::Error) errors.push_back(line.text.substr(0, 200));
  std::string text;
  // With 8 errors it starts at index 3 and writes the last five; with 5 or fewer it starts at 0.
  // The sizes are compared before subtracting because an unsigned difference below zero would wrap
  // to a huge index.
  for (std::size_t i = errors.size() > most ? errors.size() - most : 0; i < errors.size(); ++i)
    text += errors[i] + "\n";
  return text;
}

/// Whether the player came by an advertisement, and for whom that was made.
std::string InstallSegment() {
  const auto* tracking = SDK::MarketingSDK::AppTracking();
  // Without conversion data the segment is unknown and stays empty, which differs from "Organic".
  if (!tracking || !tracking->AppTrackingConversionData) return {};
  const auto& install = *tracking->AppTrackingConversionData;
  return install.IsOrganic ? "Organic" : install.Segment;
}

// Gives an empty string when there is no analytics manager.
std::string UserProperty(std::string_view name) {
  std::string value;
  if (const auto* analytics = SDK::MarketingSDK::Analytics()) analytics->TryGetUserProperty(name, value);
  return value;
}

/// What helpers would have to ask for otherwise.
void DescribePlayer(SDK::HelpDeskManager& desk, std::string_view from) {
  const bool inLeague = GlobalSaveData::LastGameBaseType == GameBaseType::SeatLeague;
  desk.AddCustomIssueField("user_id", "singleline", SDK::UserUtils::UserId());
  desk.AddCustomIssueField("constant_user_id", "singleline", SDK::UserUtils::ConstantUserId());
  desk.AddCustomIssueField("opened_from", "singleline", std::string(from));
  desk.AddCustomIssueField("error_log", "multiline", ErrorLog());
  // The prefix tells the two modes apart: level 42 reads "SL42" when the last game was of the seat
  // league, otherwise "L42".
  desk.AddCustomIssueField("level", "singleline",
                           Engine::Format(inLeague ? "SL{0}" : "L{0}", GlobalSaveData::Level.Amount()));
  desk.AddCustomIssueField("game_lang", "singleline", Engine::Language().code);
  // The desk takes field values as text, so even the checkbox gets a word.
  desk.AddCustomIssueField("noads_purch", "checkbox", SDK::LumoPremium::IsPremium() ? "true" : "false");
  desk.AddCustomIssueField("pre_segment", "singleline", InstallSegment());
  desk.AddCustomIssueField("igas", "singleline", UserProperty("igas"));
  desk.AddCustomIssueField("player_spend", "number",
                           Engine::Format("{0:F2}", SDK::IAPManagerSave::GetTotalPayment()));
  desk.AddCustomIssueField("consumables", "multiline", ConsumablesText());
  desk.AddCustomIssueField("ab_tests", "multiline", TestsText());
}

// The conditions are independent, so a player may carry several tags or none.
SDK::HelpDeskPlatformBase::Tags PlayerTags() {
  SDK::HelpDeskPlatformBase::Tags tags;
  if (GlobalSaveData::LastGameBaseType == GameBaseType::SeatLeague) tags.push_back("in_league");
  if (SDK::IAPSaveData::Purchaser) tags.push_back("vip");
  if (!NotificationManager::PermissionAuthorized()) tags.push_back("notif_off");
  return tags;
}

/// A desk that can be asked; one that lacks its keys never starts.
bool IsOpen(const SDK::HelpDeskManager* desk) { return desk && !desk->IsDummy && desk->Platform().IsInitialized; }

/// Below the room for the player's own words.
std::string Letter(SDK::HelpDeskManager* desk, const SDK::HelpDeskPlatformBase::Tags& tags) {
  std::string text = "\n\n\n----\n";
  // Without a desk there are no fields to read, so the user id alone has to identify the player,
  // and the tags are left out.
  if (!desk) return text + SDK::UserUtils::UserId();
  // Fields without a value, such as the segment of an unknown install, are skipped to keep the
  // mail short.
  for (const auto& [key, field] : desk->Platform().CustomIssueFields)
    if (!field.value.empty()) text += key + ": " + field.value + "\n";
  for (const std::string& tag : tags) text += tag + " ";
  return text;
}

}  // namespace

// One way is enough: an address for mail or an open desk.
bool CanContactUs() { return !RemoteConfig::SupportMailAddress.empty() || IsOpen(SDK::MarketingSDK::HelpDesk()); }

void ShowContactUs(std::string_view from) {
  if (!CanContactUs()) {
    AppLog::Warning("There is no support address", "ShowContactUs");
    // The player gets a dialog instead of a mail without a recipient.
    return Engine::Dispatch<RequestInfoDialog>(Engine::Localise("Settings/NoSupport"));
  }
  auto* desk = SDK::MarketingSDK::HelpDesk();
  // Filled in even when the desk isn't open, because the mail below uses the same fields.
  if (desk) DescribePlayer(*desk, from);
  // An open desk goes before mail, even when an address is set.
  if (IsOpen(desk)) {
    desk->Platform().SetLanguage(Engine::Language().code);
    return desk->Platform().ShowFAQs(PlayerTags());
  }
  // Reached with the desk closed, so the check at the top has ensured an address. Subject and body
  // are escaped because line breaks, spaces or "&" in them would break up the mailto link.
  Engine::OpenInBrowser(Engine::Format("mailto:{0}?subject={1}&body={2}", RemoteConfig::SupportMailAddress,
                                       Engine::Http::Escape(Engine::Format("Help [{0}]", from)),
                                       Engine::Http::Escape(Letter(desk, PlayerTags()))));
}

}  // namespace Game
