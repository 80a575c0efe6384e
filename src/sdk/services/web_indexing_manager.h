/*
 * Declares the platform that holds the web indexing state and the manager that owns it. The
 * manager keeps no state of its own: questions and answers are forwarded to the platform, and the
 * platform's events come back through events of the same names.
 */
#pragma once

#include <memory>
#include <string>

#include "sdk/core/manager_base.h"

namespace SDK {

/// Lets players share their connection for a reward. No such service is built in: this one shares nothing, and only
/// remembers what the player has chosen.
class WebIndexingPlatformBase : public Engine::Owner {
 public:
  virtual ~WebIndexingPlatformBase() = default;

  bool IsInitialized = false, IsWebIndexingActive = false;
  Engine::Event<> OnInitializeFinished;
  // OnRewardEarned carries false when a choice earned nothing, so its being raised is no proof of
  // a reward.
  Engine::Event<bool> OnWebIndexingChoiceChanged, OnRewardEarned;

  virtual std::string PlatformID() const { return "Dummy"; }
  // Finishes within the call, so listeners have to be added before it.
  virtual void Initialize(const UnifiedConsentStatus& /*consent*/) { InitializeFinished(); }
  virtual void AcceptWebIndexing() { Choose(true); }
  virtual void DeclineWebIndexing() { Choose(false); }
  virtual void ForceDisableWebIndexing() {}
  /// The player sees the question now.
  virtual void ConsentPopupShown(bool isRewardOffered) { IsRewardOffered = isRewardOffered; }

 protected:
  // Set when the question is shown and read when it is answered. Initialization clears it, and a
  // choice does not, so it holds until the question is shown again.
  bool IsRewardOffered = false;

  void InitializeFinished();
  void WebIndexingChoiceChanged(bool active);

 private:
  void Choose(bool active);
};

class WebIndexingManager : public ManagerBase {
 public:
  WebIndexingManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  std::string PlatformId() const { return platform->PlatformID(); }
  bool IsInitialized() const { return platform->IsInitialized; }
  bool IsWebIndexingActive() const { return platform->IsWebIndexingActive; }
  void ConsentPopupShown(bool isRewardOffered) { platform->ConsentPopupShown(isRewardOffered); }
  void AcceptWebIndexing() { platform->AcceptWebIndexing(); }
  void DeclineWebIndexing() { platform->DeclineWebIndexing(); }

  Engine::Event<> OnInitializeFinished;
  Engine::Event<bool> OnWebIndexingChoiceChanged, OnRewardEarned;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;

 private:
  // Made in the constructor and never replaced, which is why the functions above use it without a
  // check.
  std::unique_ptr<WebIndexingPlatformBase> platform;
};

}  // namespace SDK
