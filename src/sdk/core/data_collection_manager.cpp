/*
 * Keeps the player's consent answers in saved statics and tells listeners when they change.
 * `Initialize` finishes the check at once or starts a task that asks until there is an answer.
 * `SetGDPRConsentStatus` finishes the check too, so an answer from elsewhere also ends the asking.
 * A new answer is stored and announced before `OnConsentCheckFinished`, whose listeners therefore
 * see the final state.
 */
#include "sdk/core/data_collection_manager.h"

#include "engine/data/register.h"
#include "engine/net/browser.h"
#include "sdk/analytics/tallybird/transport.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/settings.h"

namespace SDK {
namespace {

const ManagerOf<DataCollectionManager> manager(ManagerSlot::DataCollection);

/// The player's answers.
struct DataCollectionSaveData {
  static inline GDPRConsentStatus gdprConsentStatus = GDPRConsentStatus::None;
  static inline bool isCmpApplicable = false, isCmpConsentGiven = false;
  BOOST_DESCRIBE_CLASS(DataCollectionSaveData, (), (gdprConsentStatus, isCmpApplicable, isCmpConsentGiven), (), ())
};
SAVED_CLASS(DataCollectionSaveData, Local)

using Saved = DataCollectionSaveData;

}  // namespace

DataCollectionManager* MarketingSDK::DataCollectionManager() { return Find<SDK::DataCollectionManager>(); }

DataCollectionManager::DataCollectionManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings),
      applies(settings.GDPRApplies.value_or(ServiceSettings::NameAnybody() ||
                                            !AnalyticsService::Find().ConfigUrl.empty())) {}

void DataCollectionManager::Initialize(const UnifiedConsentStatus&, bool, Engine::DateTime) {
  if (GDPRApplies() && Saved::gdprConsentStatus == GDPRConsentStatus::None)
    MonoHandler.StartTask(AskUntilAnswered());
  else
    FinishCheck();
}

Engine::Task<> DataCollectionManager::AskUntilAnswered() {
  while (!isConsentCheckFinished) {
    // Nobody may have set `AskPlayer` yet, so this waits for it, or for an answer that comes by
    // another way.
    co_await Engine::Until([this] { return AskPlayer || isConsentCheckFinished; });
    if (isConsentCheckFinished) co_return;
    auto [answer, answered] = Engine::Pending<std::optional<bool>>();
    AskPlayer(std::move(answered));
    // Without an answer the loop asks again. With one, `SetGDPRConsentStatus` sets the flag that
    // ends it.
    if (const std::optional<bool> allowed = co_await answer)
      SetGDPRConsentStatus(*allowed ? GDPRConsentStatus::Accepted : GDPRConsentStatus::Rejected);
  }
}

void DataCollectionManager::FinishCheck() {
  // The flag is set before the event is raised, so the event comes once at most, even if a
  // listener leads back here.
  if (std::exchange(isConsentCheckFinished, true)) return;
  OnConsentCheckFinished();
}

SDK::GDPRComplianceResult DataCollectionManager::GDPRComplianceResult() const {
  return applies ? SDK::GDPRComplianceResult::Applies : SDK::GDPRComplianceResult::DoesNotApply;
}

SDK::GDPRConsentStatus DataCollectionManager::GDPRConsentStatus() const {
  return GDPRApplies() ? Saved::gdprConsentStatus : SDK::GDPRConsentStatus::NotRequired;
}

// Only a rejection forbids sharing. `None` gives true as well, so whoever needs a real answer must
// also wait until the check is finished.
bool DataCollectionManager::IsDataSharable() const {
  return GDPRConsentStatus() != SDK::GDPRConsentStatus::Rejected;
}

SDK::CMPConsentResult DataCollectionManager::CMPConsentResult() const {
  return {Saved::isCmpApplicable, Saved::isCmpConsentGiven};
}

UnifiedConsentStatus DataCollectionManager::CurrentConsent() const {
  return {IsDataSharable(), attStatus, CMPConsentResult()};
}

void DataCollectionManager::SetGDPRConsentStatus(SDK::GDPRConsentStatus to) {
  if (Saved::gdprConsentStatus != to) {
    Saved::gdprConsentStatus = to;
    SaveManager::SaveClass<Saved>();
    OnConsentStatusChanged(to);
  }
  // Runs for an unchanged status too, as the check may still be open.
  FinishCheck();
}

void DataCollectionManager::SetCMPConsentResult(SDK::CMPConsentResult to, const std::string& gameScreen) {
  // The same result again is neither saved nor announced.
  if (CMPConsentResult() == to) return;
  Saved::isCmpApplicable = to.isApplicable;
  Saved::isCmpConsentGiven = to.isConsentGiven;
  SaveManager::SaveClass<Saved>();
  OnCMPConsentResultChanged(to, gameScreen);
}

// Held in memory only, unlike the other answers, so it has to be set again after each start.
void DataCollectionManager::SetATTStatus(ATTStatus to) {
  if (std::exchange(attStatus, to) != to) OnATTDialogResult(to);
}

void DataCollectionManager::OpenTermsOfUsePage() const { Engine::OpenInBrowser(Settings.TermsOfUseUrl); }
void DataCollectionManager::OpenPrivacyPolicyPage() const { Engine::OpenInBrowser(Settings.PrivacyPolicyUrl); }

}  // namespace SDK
