/*
 * Runs the help popup, where the player can write to support or ask for a promised gift. Each
 * opening shows what is available and sizes the body to fit. A tap on the redeem button starts a
 * one-minute wait, opens a waiting popup and asks PromotionCodeService; the answer comes back to
 * OnPromotionResult, which shows it in a dialog. After a success the popup also tells its opener,
 * closes itself and, on the menu, goes to the home panel.
 */
#include "menu/support/support_popup.h"

#include "app/app_manager.h"
#include "app/contact_us.h"
#include "app/global_save_data.h"
#include "app/remote_config.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "menu/menu_signals.h"
#include "menu/support/promotion_code_service.h"
#include "menu/ui_manager.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(SupportPopup)

using Engine::Dispatch;
using Game::PromotionCodeService;
using Game::PromotionServiceStatusCode;

bool SupportPopup::CanRedeem() {
  return Game::RemoteConfig::IsPromoButtonEnabled && PromotionCodeService::IsAvailable();
}

bool SupportPopup::CanHelp() { return Game::CanContactUs() || CanRedeem(); }

void SupportPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(contactUsButton->Clicked, &SupportPopup::Contact);
  Listen(redeemPromoButton->Clicked, &SupportPopup::Redeem);
  Listen(redeemTimerWidget->OnTimerEnd, &SupportPopup::WaitForRedeem);
}

void SupportPopup::On_UIOpen() {
  contactUsButton->Self().SetActive(Game::CanContactUs());
  redeemPromoButton->Self().SetActive(CanRedeem());
  redeemWords->SetActive(CanRedeem());
  constexpr float idRoom = 376, contactRoom = 196, redeemRoom = 408;
  // The parts add up: 376 for the id alone, 572 with contact, 784 with redeeming, and 980 with
  // both. A change to the layout of a part needs its number changed here.
  const float height = idRoom + (Game::CanContactUs() ? contactRoom : 0) + (CanRedeem() ? redeemRoom : 0);
  body->SetSize({body->Size().x, height});
  WaitForRedeem();
}

// Brings button and timer in line with redeemAvailableTime. It is called on opening, after a tap
// and when the timer ends, so a wait that is still running carries on when this popup is opened
// again.
void SupportPopup::WaitForRedeem() {
  const bool isReady = redeemAvailableTime <= Game::TimeManager::GetSystemTime();
  redeemPromoButton->SetInteractable(isReady);
  redeemTimerWidget->Self().SetActive(!isReady && CanRedeem());
  if (!isReady) redeemTimerWidget->SetWaitUntil(redeemAvailableTime);
}

void SupportPopup::Redeem() {
  // The wait begins with the tap and not with the answer, and it holds after a failure too.
  // Setting it before the request keeps a second tap from sending another one.
  redeemAvailableTime = Game::TimeManager::GetSystemTime() + Engine::TimeSpan::Minutes(1);
  WaitForRedeem();
  OpenScreen(ScreenId::WaitingForPurchasePopup);
  Dispatch<Common::ClickAnalyticsSignal>(GetScreenId(), "redeem_promo");
  Game::AppManager::GetManager<PromotionCodeService>()->TryUsePromotion(
      [self = Engine::Ref<SupportPopup>(*this)](bool success, PromotionServiceStatusCode status) {
        // The answer can come after the popup is gone, so the reference is checked before use.
        if (self) self->OnPromotionResult(success, status);
      });
}

void SupportPopup::OnPromotionResult(bool success, PromotionServiceStatusCode status) {
  Dispatch<RequestCloseStoreWaitingForPurchase>();
  // The status name picks the text, as in "Promotion/NoPromotionDefined". A status without a name
  // or without a text of its own gets the one for UnknownError.
  const std::string term = "Promotion/" + std::string(Engine::NameOf(status));
  Dispatch<Common::RequestInfoDialog>(
      Engine::Localise(Engine::HasTerm(term) ? term : std::string("Promotion/UnknownError")));
  if (!success) return;
  if (Properties().onResultSuccess) Properties().onResultSuccess();
  UI_Close();
  if (Game::AppManager::CurrentAppState() == Game::AppState::Menu)
    Dispatch<UI::NavigateInstant>(UIManager::HomePanelIndex);
}

void SupportPopup::Contact() {
  // Indexed by the value of LastGameBaseType, so the order must match that enum: 2 gives
  // "gameplay_story". Values from 5 up give "gameplay_unknown", and so do negative ones, which
  // become huge as a size_t.
  constexpr const char* places[] = {"level", "tutorial", "story", "seat_league", "daily_challenge"};
  const auto place = static_cast<std::size_t>(Game::GlobalSaveData::LastGameBaseType);
  const std::string from = !Game::AppManager::IsInGameplay() ? "menu"
                           : place < std::size(places)       ? std::string("gameplay_") + places[place]
                                                             : "gameplay_unknown";
  Game::ShowContactUs(from);
  Dispatch<Common::ClickAnalyticsSignal>(GetScreenId(), "contact_us_button");
}

}  // namespace UI
