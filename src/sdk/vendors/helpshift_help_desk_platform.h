#pragma once

#include <memory>
#include <optional>

#include "sdk/services/help_desk_manager.h"

namespace SDK {

/// What is called of Helpshift's library. It answers on the main thread.
class HelpshiftPort {
 public:
  using Texts = HelpDeskPlatformBase::Texts;
  /// What goes with each screen: tags, and what the helpers see of the player.
  struct Config {
    const HelpDeskPlatformBase::Tags& tags;
    const Engine::OrderedMap<std::string, HelpDeskPlatformBase::IssueField>& customIssueFields;
  };

  virtual ~HelpshiftPort() = default;
  Engine::Event<std::string, Texts> Event;
  Engine::Event<std::string> AuthenticationFailed;

  virtual void Install(const std::string& appId, const std::string& domain, bool enableLogging) = 0;
  virtual void ShowConversation(const Config& config) = 0;
  virtual void ShowFAQs(const Config& config) = 0;
  virtual void ShowFAQSection(const std::string& section, const Config& config) = 0;
  virtual void ShowSingleFAQ(const std::string& question, const Config& config) = 0;
  virtual void SetLanguage(const std::string& code) = 0;
  virtual void Login(const Texts& user) = 0;
  virtual void Logout() = 0;
  virtual void ClearAnonymousUserOnLogin() = 0;
  /// Asks the service, not what is known here.
  virtual void RequestUnreadMessageCount() = 0;
  virtual void RegisterPushToken(const std::string& token) = 0;
  virtual void HandlePushNotification(const Texts& data) = 0;
};

/// The help desk of Helpshift. Its name and domain stand in the settings of the build; without them it never
/// starts.
class HelpshiftHelpDeskPlatform : public HelpDeskPlatformBase {
 public:
  HelpshiftHelpDeskPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                            std::unique_ptr<HelpshiftPort> port);

  std::string PlatformID() const override { return "Helpshift"; }
  void Initialize(const UnifiedConsentStatus& consent) override;
  void ShowConversation(const Tags& tags) override;
  void ShowFAQs(const Tags& tags) override;
  void ShowFAQSection(const std::string& section, const Tags& tags) override;
  void ShowSingleFAQ(const std::string& question, const Tags& tags) override;
  void ClearAnonymousUserOnLogin() override;
  void RequestUnreadCount() override;
  void Login(const Texts& user) override;
  void Logout() override;
  void SetLanguage(const std::string& code) override;
  void OnTokenReceived(const std::string& token) override;
  void OnMessageReceived(const Texts& data) override;

 private:
  /// False before the start, when there is nobody to ask.
  bool IsCalled(std::string_view operation) const;

  std::unique_ptr<HelpshiftPort> port;
  // What came before the start
  std::string notificationToken;
  std::optional<Texts> notificationData;
};

}  // namespace SDK
