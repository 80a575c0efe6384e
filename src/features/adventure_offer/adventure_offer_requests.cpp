/*
 * Brings the offer into the menu, as a button and as a popup that opens by itself. Both read the
 * manager, the remote config and the save data. The enforcer weighs the reasons to open and notes
 * the reached step, so that the same one doesn't count twice; the provider turns the state into
 * timer and notifier data. A tap on the button sends the request that the handler at the top
 * answers by opening the screen.
 */
#include <algorithm>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "app/time_manager.h"
#include "economy/offers/offer_popup_enforcer.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "engine/shell/debug_options.h"
#include "features/adventure_offer/adventure_offer_helper.h"
#include "features/adventure_offer/adventure_offer_manager.h"
#include "features/adventure_offer/adventure_offer_popup.h"
#include "features/adventure_offer/adventure_offer_signals.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"

namespace UI {

using Config = Game::AdventureOfferRemoteConfig;
using Manager = Game::AdventureOfferManager;
using Save = Game::AdventureOfferSaveData;

namespace {

const Answers<RequestAdventureOfferPopup> open(
    [](const std::shared_ptr<AdventureOfferPopupProperties>& properties) {
      OpenScreen(ScreenId::AdventureOfferPopup, properties);
    });

}  // namespace

/// Opens the weekend when it is new to the player, when it begins, and when much was reached.
class AdventureOfferPopupEnforcer : public OfferPopupEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override {
    if (Config::AdventureOfferActive) RegisterForcePopup();
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::AdventureOfferPopup; }
  /// A pass that was bought elsewhere is no offer any more.
  PopupUrgency Urgency() const override {
    return Save::ShouldShowPopupAfterBundlePurchase ? PopupUrgency::AtOnce : OfferPopupEnforcer::Urgency();
  }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::AdventureOfferPopup; }

 protected:
  bool IsDue() const override {
    if (!Weekend().CanShowFloatingButton()) return false;
    // Below the unlock level these two reasons are skipped, but the ones further down still count.
    if (Game::GlobalSaveData::Level.Amount() >= Weekend().UnlockLevel()) {
      if (Save::ShouldShowPopupAfterBundlePurchase) return true;
      // Ends the question here even when the config says no: until the popup was seen or enforced,
      // the reasons below aren't reached from this level on.
      if (!isPopupEnforced && !Save::IsPopupEverShown) return Config::AdventureOfferFirstAutoPopActive;
    }
    if (Save::NotifyForUnlock && Config::AdventureOfferRefreshAutoPopActive && !isPopupEnforced) return true;
    // A saved id below 0 counts as 0, so the reached step must be at least 1. With 2 saved,
    // reaching 3 makes it due; OnPopupEnforced then saves 3, and 3 > 3 is false.
    return ReachedStep() > std::max(0, Save::PopupEnforcedStepId);
  }
  WindowPropertiesPtr MakeWindowProperties() const override {
    // By default it isn't the banner's offer, so a purchase unlocks the rows in place.
    return std::make_shared<AdventureOfferPopupProperties>();
  }
  void OnPopupEnforced() override {
    isPopupEnforced = true;
    // Saved, so it holds across runs, unlike the flag above.
    Save::PopupEnforcedStepId = ReachedStep();
    SDK::SaveManager::SaveField(&Save::PopupEnforcedStepId);
  }

 private:
  static const Manager& Weekend() { return *Game::AppManager::GetManager<Manager>(); }
  static int ReachedStep() { return Weekend().GetLastCompletedStepId(Config::AdventureOfferAutoPopMinLevelCount); }

  /// In this run.
  bool isPopupEnforced = false;
  BOOST_DESCRIBE_CLASS(AdventureOfferPopupEnforcer, (OfferPopupEnforcer), (), (), ())
};

class AdventureOfferFloatingProvider : public FloatingButtonDataProviderBaseWithManager<Manager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::AdventureOffer; }
  bool CheckCanShow() const override { return Manager() && Manager()->CanShowFloatingButton(); }
  // Asks about the time window without the manager or the store, so it can be true while
  // CheckCanShow is still false.
  bool WillBeThere() const override {
    return Game::AdventureOfferWindow::IsInActiveWindow(Game::TimeManager::GetUtcTime());
  }
  FloatingButtonData EvaluateFloatingData() const override {
    // CheckCanShow also covers a null manager, which the notifier below relies on. Until the store
    // is ready the data stays empty; IAPSDKInitialized then gives the cue to look again.
    if (!CheckCanShow() || !Game::IAPSDKBinding::IsReady()) return {};
    return {true, FooterData::WithTimer(Save::EndDate, true),
            Manager()->IsAnyRewardCollectable() ? NotifierData::Gift() : NotifierData()};
  }
  void Subscribe() override {
    FloatingButtonDataProviderBaseWithManager::Subscribe();
    // The three signals match what EvaluateFloatingData reads: the offer's state, the rewards left
    // to take and whether the store is ready.
    NotifyOn<Common::AdventureOfferStateChanged>();
    NotifyOn<Game::AdventureOfferStepCollected>();
    NotifyOn<Common::IAPSDKInitialized>();
  }
  void OnButtonClicked(const std::function<void()>& click) override {
    click();
    Engine::Dispatch<RequestAdventureOfferPopup>(std::make_shared<AdventureOfferPopupProperties>());
  }
};

class AdventureOfferFloatingButton : public SimpleFloatingButton<AdventureOfferFloatingProvider> {
  BOOST_DESCRIBE_CLASS(AdventureOfferFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(AdventureOfferPopupEnforcer)
COMPONENT(AdventureOfferFloatingButton)

namespace {

const Engine::DebugValue wins("Offers", "AdventureWins", [] { return Save::CompletedLevelAmount; });
// Goes through AddProgress instead of raising the saved amount itself.
const Engine::DebugAction win("Offers", "AddAdventureWin",
                              [] { Game::AppManager::GetManager<Manager>()->AddProgress(1); });

}  // namespace
}  // namespace UI
