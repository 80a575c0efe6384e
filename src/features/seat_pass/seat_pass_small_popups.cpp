/*
 * Runs three small popups of the pass: one opens or ends a season, one sells the golden pass, one
 * shows that it was bought. They wire their buttons in OnCreate and fill in what they show in
 * On_UIOpen, from the saved data and the manager. They keep nothing of the season themselves:
 * joining goes to the manager, buying to the offer manager, and the way on to the main popup is a
 * dispatched signal.
 */
#include "features/seat_pass/seat_pass_small_popups.h"

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/player_health_remote_configs.h"
#include "app/signals.h"
#include "economy/store/iap_price_button.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store_signals.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "events/framework/event_times.h"
#include "features/seat_pass/seat_pass_iap_offer_manager.h"
#include "features/seat_pass/seat_pass_manager.h"
#include "features/seat_pass/seat_pass_signals.h"
#include "features/seat_pass/seat_pass_visuals.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(SeatPassJoinPopup)
COMPONENT(SeatPassIAPOfferPopup)
COMPONENT(SeatPassRewardPopup)

using Engine::Dispatch;
using Game::SeatPassEventStatus;
using Sale = Game::SeatPassIAPOfferManager;
using Save = Game::SeatPassSaveData;
using Store = Game::IAPPurchaseHandlerController;

namespace {

Game::SeatPassManager& Manager() { return *Game::AppManager::GetManager<Game::SeatPassManager>(); }

}  // namespace

// A season begins

void SeatPassJoinPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(continueButton->Clicked, &SeatPassJoinPopup::OnContinueClicked);
}

void SeatPassJoinPopup::On_UIOpen() {
  // Gifts left from the last season turn this popup into an ending: the button collects instead of
  // joining, and the timer is hidden.
  const bool isEnd = Manager().HasGiftsOfLastSeason();
  // OnContinueClicked turns the button off, so a popup that is opened again has to turn it on.
  continueButton->SetInteractable(true);
  continueButton->SetTerm(isEnd ? "Rewards/Collect" : "SeatPass/Join");
  titleText->SetText(SeatPassName());
  infoText->SetTerm(isEnd ? "SeatPass/EndInfo" : "SeatPass/JoinOfferInfo", {{"SEAT_PASS", SeatPassName()}});
  timerWidget->Self().SetActive(!isEnd);
  timerWidget->SetWaitUntil(Game::EventTimes::EndOfMonth());
}

void SeatPassJoinPopup::OnContinueClicked() {
  // Off at once, so that a second tap while the popup closes can't end and join once more.
  continueButton->SetInteractable(false);
  // What waited is shown first.
  const bool hadRewards = Manager().HasGiftsOfLastSeason();
  // The gifts were asked about above because ending and joining can change the answer. The old
  // season has to end before the new one is joined.
  Manager().EndEvent();
  Manager().JoinEvent();
  UI_Close();
  if (!hadRewards) Dispatch<RequestSeatPassPopup>();
}

// The gifts are the player's on either way out.
void SeatPassJoinPopup::OnCloseClicked() {
  Manager().HasGiftsOfLastSeason() ? OnContinueClicked() : PopupBase::OnCloseClicked();
}

// The golden pass

void SeatPassIAPOfferPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(goldPassButton->Clicked, [this] { Buy(Sale::OfferGoldProductId); });
  Listen(ultimateGoldPassButton->Clicked, [this] { Buy(Sale::OfferUltimateGoldProductId); });
  // Prices can change while the popup is open, so the signal fills the buttons again.
  Listen<Common::SeatPassIAPUpdated>(&SeatPassIAPOfferPopup::ShowPrices);
}

void SeatPassIAPOfferPopup::On_UIOpen() {
  HideBanner();
  ShowPrices();
  timerWidget->SetWaitUntil(Save::endDate);
  ShowPlayerInGold(*profile, *playerName);
  for (const auto& ticket : ticketParents)
    ticket->SetActive(Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled);
  // One of the two parents is shown: the stages while two more can be completed, else the gold.
  // Both texts are set either way.
  const bool hasStages = Manager().CanCompleteNextTwoSteps();
  stageParent->SetActive(hasStages);
  goldParent->SetActive(!hasStages);
  goldAmountText->SetText("x" + std::to_string(Game::SeatPassRemoteConfig::UltimateSeatPassGoldAmount));
  // Steps count from 0 and currentStepIndex is the last one reached: at 4 the offer names stages 5
  // and 6.
  stagesText->SetTerm("SeatPass/OfferStages", {{"0", std::to_string(Save::currentStepIndex + 1)},
                                               {"1", std::to_string(Save::currentStepIndex + 2)}});
}

void SeatPassIAPOfferPopup::ShowPrices() {
  const bool isAvailable = Sale::Purchasable();
  const auto show = [isAvailable](IAPPriceButton& button, const char* product) {
    button.SetButtonPrice(Store::GetPrice(product), Store::GetCurrencyCode(product), isAvailable);
    button.SetInteractable(isAvailable);
  };
  show(*goldPassButton, Sale::OfferGoldProductId);
  show(*ultimateGoldPassButton, Sale::OfferUltimateGoldProductId);
}

void SeatPassIAPOfferPopup::Buy(const std::string& productId) {
  // A copy taken before closing, since the purchase still needs the placement and the banner flag
  // afterwards.
  const SeatPassIAPOfferPopupProperties from = Properties();
  UI_Close();
  Game::AppManager::GetManager<Sale>()->Purchase(productId, from.placement, from.isActivatedFromBannerOffer);
}

// It was bought

void SeatPassRewardPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(tapToContinueButton->Clicked, [this] {
    UI_Close();
    Dispatch<RequestSeatPassPopup>();
  });
}

void SeatPassRewardPopup::On_UIOpen() {
  // When this holds, the sound isn't played and the contents stay as they were set before.
  if (IsSeenAgain()) return;
  Game::PlaySound(Game::AudioEnum::SeatPassPremium);
  ShowPlayerInGold(*profileFrame, *profileName);
  ticketParent->SetActive(Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled);
  const int coins = Manager().CoinsWithPass();
  // Without coins the reward is hidden rather than shown as nothing.
  goldReward->SetActive(coins > 0);
  goldAmountText->SetText("x" + std::to_string(coins));
}

}  // namespace UI
