/*
 * Connects the help desk platform with the rest of the SDK. The constructor creates the platform,
 * passes its events on through the manager's own, and hands it push tokens and messages if there
 * is a notification manager. The issue fields for the player's ids are set there, before
 * Initialize starts the platform; those for server and spending follow after it.
 */
#include "sdk/services/help_desk_manager.h"

#include "engine/core/log.h"
#include "sdk/core/iap_save_data.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"
#include "sdk/core/settings.h"
#include "sdk/core/user_utils.h"
#include "sdk/services/notification_manager.h"

namespace SDK {
namespace {

const ManagerOf<HelpDeskManager> manager(ManagerSlot::HelpDesk);

constexpr std::pair<std::string_view, std::string_view> ShortTypes[] = {{"sl", "singleline"}, {"ml", "multiline"},
                                                                        {"n", "number"},      {"b", "checkbox"},
                                                                        {"dd", "dropdown"},   {"dt", "date"}};

}  // namespace

HelpDeskManager* MarketingSDK::HelpDesk() { return Find<HelpDeskManager>(); }

HelpDeskManager::HelpDeskManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  platform = CreatePlatform<HelpDeskPlatformBase, HelpDeskPlatformBase>(monoHandler, settings, IsDummy);
  SDKLog::Info("Help Desk Manager created.");
  Listen(platform->OnHandleHelpshiftEvent,
         [this](const std::string& name, const auto& data) { OnHandleHelpshiftEvent(name, data); });
  Listen(platform->OnAuthenticationFailed, [this](const std::string& reason) { OnAuthenticationFailed(reason); });
  if (auto* notifications = MarketingSDK::NotificationManager()) {
    Listen(notifications->OnTokenReceived, [this](const std::string& token) { platform->OnTokenReceived(token); });
    Listen(notifications->OnMessageReceived, [this](const auto& data) { platform->OnMessageReceived(data); });
  }
  AddCustomIssueField("user_id", "sl", UserUtils::UserId());
  AddCustomIssueField("constant_user_id", "sl", UserUtils::ConstantUserId());
}

void HelpDeskManager::Initialize(const UnifiedConsentStatus& consent, bool, Engine::DateTime) {
  SDKLog::Info("Initializing Help Desk Manager.");
  platform->Initialize(consent);
  AddCustomIssueField("environment", "sl", Settings.SelectedOrvelleBackendServerName);
  // Sent as text with two decimals, so 12.5 becomes "12.50".
  AddCustomIssueField("player_spend", "n", Engine::Format("{0:F2}", IAPManagerSave::GetTotalPayment()));
}

void HelpDeskManager::AddCustomIssueField(const std::string& key, std::string_view type, std::string value) {
  // Turns a short form into the full name, "dd" into "dropdown"; any other type goes through
  // unchanged. No full name equals a short one, so going on after a match changes nothing more.
  // Setting a key again replaces its field.
  for (const auto& [shortName, name] : ShortTypes)
    if (type == shortName) type = name;
  platform->CustomIssueFields[key] = {std::string(type), std::move(value)};
}

}  // namespace SDK
