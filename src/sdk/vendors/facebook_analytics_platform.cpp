/*
 * Starts Facebook's library, passes the player's consent on to it and sends it events. Initialize
 * stores the consent and asks the port to start; the answer comes later in OnStarted, which
 * applies whatever consent is stored by then. Events of every kind end in Send, the one place that
 * calls LogAppEvent.
 */
#include "sdk/vendors/facebook_analytics_platform.h"

#include "engine/core/log.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_settings.h"

namespace SDK {

void FacebookAnalyticsPlatform::Initialize(const UnifiedConsentStatus& to) {
  consent = to;
  const std::string appId = ServiceSettings::Get("FacebookAppId"),
                    token = ServiceSettings::Get("FacebookClientToken");
  // Both settings are needed. Without them the port is never asked to start, and
  // InitializeFinished is not reached.
  if (appId.empty() || token.empty())
    return SDKLog::Warning("Facebook, Facebook app id not set canceling initialization.", "Initialize");
  SDKLog::Info("Facebook, starting SDK initialize.", "Initialize");
  port->Init(appId, token, [self = Engine::Ref<FacebookAnalyticsPlatform>(*this)] {
    if (self) self->OnStarted();
  });
}

void FacebookAnalyticsPlatform::OnStarted() {
  if (!port->IsInitialized()) return SDKLog::Error("Facebook, failed to initialize SDK.", "Initialize");
  // The consent flags are set before ActivateApp, so that the activation already falls under them.
  ApplyTracking();
  port->ActivateApp();
  SDKLog::Info("Facebook, SDK initialized.", "Initialize");
  InitializeFinished();
}

void FacebookAnalyticsPlatform::ApplyTracking() {
  const ATTStatus asked = consent.attConsentStatus;
  port->SetAutoLogAppEventsEnabled(consent.dataSharable);
  port->SetAdvertiserIDCollectionEnabled(consent.dataSharable);
  // This follows the ATT answer alone, not dataSharable. NotAvailable counts as permission just as
  // Authorized does; any other answer gives false.
  port->SetAdvertiserTrackingEnabled(asked == ATTStatus::NotAvailable || asked == ATTStatus::Authorized);
}

void FacebookAnalyticsPlatform::DataSharableChanged(const UnifiedConsentStatus& to) {
  consent = to;
  // Before the start it is enough to store the consent, as OnStarted applies it.
  if (port->IsInitialized()) ApplyTracking();
}

void FacebookAnalyticsPlatform::ApplicationPauseChanged(bool paused) {
  if (!paused && port->IsInitialized() && consent.dataSharable) port->ActivateApp();
}

void FacebookAnalyticsPlatform::LogGenericEventWithParams(const std::string& key,
                                                          const AnalyticsParameters& parameters) {
  if (parameters.empty())
    return SDKLog::Error("Facebook, no parameters found to send with event, use LogGenericEvent instead.",
                         "LogGenericEventWithParams");
  Send(key, {}, parameters);
}

void FacebookAnalyticsPlatform::Send(const std::string& key, std::optional<float> value,
                                     const AnalyticsParameters& parameters) {
  try {
    // A standard exception from the port is logged and stops here, so a lost event does not
    // disturb the caller.
    port->LogAppEvent(key, value, parameters);
  } catch (const std::exception& e) {
    SDKLog::Error(
        Engine::Format("Facebook, error while sending log event with key '{0}' : {1}", key, std::string(e.what())),
        "Send");
  }
}

}  // namespace SDK
