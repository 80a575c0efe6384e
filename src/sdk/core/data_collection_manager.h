#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/task.h"
#include "sdk/core/manager_base.h"

namespace SDK {

/// What the player allows. Managers that need an answer start when the check is over.
///
/// Where no consent law applies, the check is over at once. Otherwise the player is asked at the first start, and
/// the answer is kept.
class DataCollectionManager : public ManagerBase {
 public:
  DataCollectionManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  bool IsConsentCheckFinished() const { return isConsentCheckFinished; }
  /// As the settings say. Where they don't, it applies as soon as they name a service that may hear of the player.
  SDK::GDPRComplianceResult GDPRComplianceResult() const;
  bool GDPRApplies() const { return GDPRComplianceResult() == SDK::GDPRComplianceResult::Applies; }
  SDK::GDPRConsentStatus GDPRConsentStatus() const;
  bool IsDataSharable() const;
  SDK::CMPConsentResult CMPConsentResult() const;
  /// Asking for tracking is a matter of one family of phones.
  bool ATTConsentRequired() const { return attStatus != ATTStatus::NotAvailable; }
  ATTStatus ATTConsentStatus() const { return attStatus; }
  UnifiedConsentStatus CurrentConsent() const;

  /// The question to the player. Who draws it sets this. There is no answer when the game ends meanwhile.
  static inline std::function<void(Engine::Completion<std::optional<bool>>)> AskPlayer;

  void SetGDPRConsentStatus(SDK::GDPRConsentStatus to);
  void SetCMPConsentResult(SDK::CMPConsentResult to, const std::string& gameScreen);
  void SetATTStatus(ATTStatus to);

  /// In the device's browser; nothing when the settings have no address.
  void OpenTermsOfUsePage() const;
  void OpenPrivacyPolicyPage() const;

  Engine::Event<> OnConsentCheckFinished;
  Engine::Event<ATTStatus> OnATTDialogResult;
  Engine::Event<SDK::GDPRConsentStatus> OnConsentStatusChanged;
  Engine::Event<SDK::CMPConsentResult, std::string> OnCMPConsentResultChanged;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;

 private:
  Engine::Task<> AskUntilAnswered();
  void FinishCheck();

  const bool applies;
  bool isConsentCheckFinished = false;
  ATTStatus attStatus = ATTStatus::NotAvailable;
};

}  // namespace SDK
