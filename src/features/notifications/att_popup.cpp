/*
 * Reminds a player who hasn't authorised tracking by leading them to the device's settings, and
 * decides when that reminder is due. The enforcer registers the popup once the remote config
 * arrives and tests the conditions again when asked whether it may come. On opening, the popup
 * saves the level and date that this test reads next time. The popup takes no answer itself: the
 * consent status is read when the application regains focus.
 */
#include "features/notifications/att_popup.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/global_save_data.h"
#include "app/repeated_question.h"
#include "app/signals.h"
#include "engine/core/application.h"
#include "engine/data/register.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/services/notification_manager.h"
#include "ui/widgets/custom_button.h"

namespace Game {

REMOTE_CLASS(ATTPopupRemoteConfig)
SAVED_CLASS(ATTPopupSaveData)

}  // namespace Game

namespace UI {

COMPONENT(ATTPopup)
COMPONENT(ATTPopupEnforcer)

using Config = Game::ATTPopupRemoteConfig;
using Save = Game::ATTPopupSaveData;
using Game::RepeatedQuestion;

namespace {

bool IsTrackingAllowed() {
  return SDK::MarketingSDK::DataCollectionManager()->ATTConsentStatus() == SDK::ATTStatus::Authorized;
}

bool IsReminderWanted() {
  return Config::ATTPopupFirstAskSession != 0 && SDK::MarketingSDK::DataCollectionManager()->ATTConsentRequired() &&
         !IsTrackingAllowed();
}

}  // namespace

void ATTPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(goToSettingsButton->Clicked, [this] {
    // Must be set before the player leaves, since OnFocus ignores a return without it.
    checkResult = true;
    Engine::Dispatch<Common::ClickAnalyticsSignal>(GetScreenId(), "go_to_settings");
    SDK::MarketingSDK::NotificationManager()->OpenNotificationSettings();
  });
  Listen(noThanksButton->Clicked, &ATTPopup::OnCloseClicked);
  Listen<Engine::ApplicationFocus>(&ATTPopup::OnFocus);
}

void ATTPopup::On_UIOpen() {
  // Seeing the same popup again mustn't move the saved level and date, from which the next
  // reminder is reckoned.
  if (IsSeenAgain()) return;
  Save::Shown = Save::ShownInSession = true;
  Save::LastAskLevel = RepeatedQuestion::PlayedLevels();
  Save::LastAskDate = RepeatedQuestion::Today();
  SDK::SaveManager::SaveClass<Save>();
  Game::TallybirdEventHelper::SendScreenEvent(Engine::NameOf(GetScreenId()), Game::ScreenActionType::open);
}

void ATTPopup::OnFocus(bool focused) {
  // A player who comes back without authorising finds the popup still open, and checkResult stays
  // set, so a later return is tested again.
  if (!focused || !checkResult || !IsTrackingAllowed()) return;
  UI_Close();
  Game::TallybirdEventHelper::SendATTEvent(Game::ConsentResult::accept, GetScreenId());
}

void ATTPopupEnforcer::OnCreate() {
  // The count to beat: with 40 levels here, CanEnforcePopup refuses until 41 have been played.
  playedBefore = RepeatedQuestion::PlayedLevels();
  Listen<Common::RemoteConfigFetched>(&ATTPopupEnforcer::OnRemoteConfigFetched);
}

void ATTPopupEnforcer::OnRemoteConfigFetched() {
  // The flag is saved, so one left over from the last run would block the reminder; it is cleared
  // before registering.
  Save::ShownInSession = false;
  SDK::SaveManager::SaveField(&Save::ShownInSession);
  if (IsReminderWanted()) RegisterForcePopup();
}

bool ATTPopupEnforcer::CanEnforcePopup() const {
  if (!IsReminderWanted() || (Save::ShownInSession && !Config::ATTPopupRepeatAskInSession)) return false;
  if (RepeatedQuestion::PlayedLevels() <= playedBefore) return false;
  if (Game::GlobalSaveData::AppSessionCount < Config::ATTPopupFirstAskSession) return false;
  return RepeatedQuestion{Config::ATTPopupRepeatAskLevels, Config::ATTPopupRepeatCycleDays, Save::LastAskLevel,
                          Save::LastAskDate}
      .IsDue(true);
}

}  // namespace UI
