/*
 * Connects the help desk interface to Helpshift. The constructor listens to the port, and
 * Initialize installs it once app id and domain are known. Screens and player calls made before
 * that are dropped, while a push token and a message are kept and delivered at the end of
 * Initialize.
 */
#include "sdk/vendors/helpshift_help_desk_platform.h"

#include "engine/core/log.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/settings.h"

namespace SDK {

HelpshiftHelpDeskPlatform::HelpshiftHelpDeskPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                                                     std::unique_ptr<HelpshiftPort> to)
    : HelpDeskPlatformBase(monoHandler, settings), port(std::move(to)) {
  // Listening begins with construction, so nothing the port tells during Install is missed.
  Listen(port->Event, [this](const std::string& name, const Texts& data) {
    OnHandleHelpshiftEvent(name, data);
    SDKLog::Info("Helpshift, Handle " + name + " event.");
  });
  Listen(port->AuthenticationFailed, [this](const std::string& reason) {
    OnAuthenticationFailed(reason);
    SDKLog::Warning("Helpshift, Authentication failed! Reason: " + reason + ".");
  });
}

void HelpshiftHelpDeskPlatform::Initialize(const UnifiedConsentStatus&) {
  const SDK::SDKConfigs& keys = Settings.SDKConfigs;
  if (keys.HelpshiftAndroidAppId.empty() || keys.HelpshiftDomainName.empty())
    return SDKLog::Error("Helpshift, app id or domain name not set canceling initialization.");
  SDKLog::Info("Helpshift, help desk initializing.");
  // Logging in the library is on from Info upwards, Info included.
  port->Install(keys.HelpshiftAndroidAppId, keys.HelpshiftDomainName,
                Settings.LogLevel >= static_cast<int>(LogLevel::Info));
  // Must come before the two lines below: both methods look at this flag and would otherwise put
  // the token and the message back to wait.
  IsInitialized = true;
  // The exchange empties the member and hands on what was in it. With no token waiting, an empty
  // text arrives and is ignored.
  OnTokenReceived(std::exchange(notificationToken, {}));
  if (const auto data = std::exchange(notificationData, {})) OnMessageReceived(*data);
}

// Guards the screen and player calls and logs those that go through. A call before the start
// leaves no log line and isn't repeated later.
bool HelpshiftHelpDeskPlatform::IsCalled(std::string_view operation) const {
  if (IsInitialized) SDKLog::Info(Engine::Format("Helpshift, {0} called.", operation));
  return IsInitialized;
}

// Screens

void HelpshiftHelpDeskPlatform::ShowConversation(const Tags& tags) {
  // The config holds references to the tags and the issue fields. The tags belong to the caller,
  // so the port must take what it needs before it returns.
  if (IsCalled("ShowConversation")) port->ShowConversation({tags, CustomIssueFields});
}
void HelpshiftHelpDeskPlatform::ShowFAQs(const Tags& tags) {
  if (IsCalled("ShowFAQs")) port->ShowFAQs({tags, CustomIssueFields});
}
void HelpshiftHelpDeskPlatform::ShowFAQSection(const std::string& section, const Tags& tags) {
  if (IsCalled("ShowFAQSection")) port->ShowFAQSection(section, {tags, CustomIssueFields});
}
void HelpshiftHelpDeskPlatform::ShowSingleFAQ(const std::string& question, const Tags& tags) {
  if (IsCalled("ShowSingleFAQ")) port->ShowSingleFAQ(question, {tags, CustomIssueFields});
}

// The player

void HelpshiftHelpDeskPlatform::SetLanguage(const std::string& code) {
  if (IsCalled("SetLanguage")) port->SetLanguage(code);
}
void HelpshiftHelpDeskPlatform::Login(const Texts& user) {
  if (IsCalled("Login")) port->Login(user);
}
void HelpshiftHelpDeskPlatform::Logout() {
  if (IsCalled("Logout")) port->Logout();
}
void HelpshiftHelpDeskPlatform::ClearAnonymousUserOnLogin() {
  if (IsCalled("ClearAnonymousUserOnLogin")) port->ClearAnonymousUserOnLogin();
}
void HelpshiftHelpDeskPlatform::RequestUnreadCount() {
  if (IsCalled("RequestUnreadCount")) port->RequestUnreadMessageCount();
}

// Messages from outside

void HelpshiftHelpDeskPlatform::OnTokenReceived(const std::string& token) {
  // An empty token must not wipe out one that is waiting.
  if (token.empty()) return;
  if (IsInitialized)
    port->RegisterPushToken(token);
  else
    notificationToken = token;
}

void HelpshiftHelpDeskPlatform::OnMessageReceived(const Texts& data) {
  if (!IsInitialized) {
    // There is room for one message: a later one replaces it.
    notificationData = data;
    return;
  }
  // Push messages of other senders can arrive here too. One without an origin, or with a different
  // one, is left alone.
  const auto origin = data.find("origin");
  if (origin != data.end() && origin->second == "helpshift") port->HandlePushNotification(data);
}

}  // namespace SDK
