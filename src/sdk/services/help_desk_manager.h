#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/data/ordered_map.h"
#include "sdk/core/manager_base.h"

namespace SDK {

/// The service through which players reach the support. This one does nothing, and is used where none is built in.
class HelpDeskPlatformBase : public Engine::Owner {
 public:
  using Tags = std::vector<std::string>;
  using Texts = std::map<std::string, std::string>;
  struct IssueField {
    std::string type, value;
  };

  HelpDeskPlatformBase(MarketingSDK& monoHandler, const SDK::Settings& settings)
      : MonoHandler(monoHandler), Settings(settings) {}
  virtual ~HelpDeskPlatformBase() = default;

  bool IsInitialized = false;
  /// What the helpers see of the player with each question.
  Engine::OrderedMap<std::string, IssueField> CustomIssueFields;
  Engine::Event<std::string, Texts> OnHandleHelpshiftEvent;
  Engine::Event<std::string> OnAuthenticationFailed;

  virtual std::string PlatformID() const { return "Dummy"; }
  virtual void Initialize(const UnifiedConsentStatus& /*consent*/) { IsInitialized = true; }
  virtual void DataSharableChanged(const UnifiedConsentStatus& /*consent*/) {}
  virtual void ShowConversation(const Tags& /*tags*/) {}
  virtual void ShowFAQs(const Tags& /*tags*/) {}
  virtual void ShowFAQSection(const std::string& /*section*/, const Tags& /*tags*/) {}
  virtual void ShowSingleFAQ(const std::string& /*question*/, const Tags& /*tags*/) {}
  virtual void ClearAnonymousUserOnLogin() {}
  virtual void RequestUnreadCount() {}
  virtual void Login(const Texts& /*user*/) {}
  virtual void Logout() {}
  virtual void SetLanguage(const std::string& /*code*/) {}
  virtual void OnTokenReceived(const std::string& /*token*/) {}
  virtual void OnMessageReceived(const Texts& /*data*/) {}

 protected:
  MarketingSDK& MonoHandler;
  const SDK::Settings& Settings;
};

/// What the support knows of the player, and the ways to it.
class HelpDeskManager : public ManagerBase {
 public:
  HelpDeskManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  HelpDeskPlatformBase& Platform() const { return *platform; }
  /// The type is "singleline", "multiline", "number", "checkbox", "dropdown" or "date", or its short form "sl",
  /// "ml", "n", "b", "dd", "dt".
  void AddCustomIssueField(const std::string& key, std::string_view type, std::string value);

  Engine::Event<std::string, HelpDeskPlatformBase::Texts> OnHandleHelpshiftEvent;
  Engine::Event<std::string> OnAuthenticationFailed;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;
  void OnDataSharableChanged(const UnifiedConsentStatus& consent) override {
    platform->DataSharableChanged(consent);
  }

 private:
  std::unique_ptr<HelpDeskPlatformBase> platform;
};

}  // namespace SDK
