/*
 * Decides when the chain opens by itself and when its button shows in the menu. The enforcer asks
 * whether the popup is due in IsDue and counts an opening in OnPopupEnforced; both have to tell
 * starts of the game from levels in the same way, or the wrong limit is used up. The counts for
 * starts are saved, the one for levels lasts for this run. The floating button depends on the same
 * IsOffered and shows the time left and a badge.
 */
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "app/time_manager.h"
#include "economy/offers/offer_openings.h"
#include "economy/offers/offer_popup_enforcer.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "engine/shell/debug_options.h"
#include "features/chain_rewards/chain_rewards_manager.h"
#include "features/chain_rewards/chain_rewards_signals.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/time_helper.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"

namespace UI {

using Config = Game::ChainRewardsRemoteConfig;
using Game::ChainRewardsEventState;
using Manager = Game::ChainRewardsManager;
using Save = Game::ChainRewardsSaveData;

namespace {

// Nothing refers to these two by name; they are here for what their constructors do.
const MenuTurn turn(ScreenId::ChainRewardsPopup, MenuProcessPriority::ChainRewards);
const OpensByButton button(CustomButtonType::ChainRewardsButton, ScreenId::ChainRewardsPopup);

/// The chain runs, and the store knows what it costs.
bool IsOffered() { return Save::state == ChainRewardsEventState::OnGoing && Game::IAPSDKBinding::IsReady(); }

}  // namespace

/// Opens the chain when it is new to the player, at some starts of the game, and after some levels.
class ChainRewardsPopupEnforcer : public OfferPopupEnforcer, public Game::IManager {
 public:
  // The day's count has to be reset before HasStartsLeftToday is asked, or yesterday's openings
  // would use up today's.
  void OnRemoteConfigLoaded() override {
    if (Game::TimeManager::GetSystemTime().Date() > SDK::TimeHelper::GetGameLastLeaveTime().Date())
      Save::DailySessionStartEnforcedAmount = 0;
    // Remembered before counting, because CountStart may bring the count back to 0 in this very
    // run, and IsDueAtStart would then take a skipped start for a due one.
    isSkippedStart = Save::SessionStartEnforceAmount != 0;
    if (isSkippedStart && HasStartsLeftToday()) CountStart();
    if (Chain().Available()) RegisterForcePopup();
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::ChainRewards; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::ChainRewardsPopup; }

 protected:
  bool IsDue() const override {
    if (Chain().Locked() || !Chain().Available() || !IsOffered()) return false;
    // A newly unlocked chain opens whatever the limits say, and OnPopupEnforced doesn't count it
    // either.
    if (Save::NotifyForUnlock) return true;
    if (!Game::OfferOpenings::IsFirstMenu()) return IsDueAtLevel();
    // A negative setting turns off opening at the first menu, by the level rule too; later menus
    // still follow that rule.
    if (Config::ChainRewardsSessionStartEnforce < 0) return false;
    return HasStartsLeftToday() ? IsDueAtStart() : IsDueAtLevel();
  }
  void OnPopupEnforced() override {
    if (Save::NotifyForUnlock) return;
    // The same split as in IsDue: once the day's starts are used up, even the first menu counts as
    // an opening after a level.
    if (!Game::OfferOpenings::IsFirstMenu() || !HasStartsLeftToday()) {
      ++popupEnforceCount;
      return;
    }
    // Raised before CountStart, whose save then includes it.
    ++Save::DailySessionStartEnforcedAmount;
    CountStart();
  }

 private:
  static const Manager& Chain() { return *Game::AppManager::GetManager<Manager>(); }
  static bool HasStartsLeftToday() {
    return Save::DailySessionStartEnforcedAmount < Config::ChainRewardsDailyMaxSessionStartEnforce;
  }
  // Goes round from 0 to the configured number, and only a start that finds 0 opens the popup.
  // With 2, an opening makes it 1, the next start 2, and the one after goes past 2 and back to 0;
  // so two starts are skipped between openings. With 0 none is skipped.
  static void CountStart() {
    if (++Save::SessionStartEnforceAmount > Config::ChainRewardsSessionStartEnforce)
      Save::SessionStartEnforceAmount = 0;
    SDK::SaveManager::SaveClass<Save>();
  }
  bool IsDueAtStart() const { return !isSkippedStart && Save::SessionStartEnforceAmount == 0; }
  bool IsDueAtLevel() const {
    using Data = Game::GlobalSaveData;
    if (popupEnforceCount >= Config::ChainRewardsMaximumPopupForcedForSession ||
        Data::Level.Amount() < Chain().UnlockLevel() ||
        (Data::LastGameBaseType != Game::GameBaseType::StoryBased &&
         Data::LastGameBaseType != Game::GameBaseType::SeatLeague))
      return false;
    // With unlock level 20 and a step of 3 it is due at 20, 23 and 26 levels played. A negative
    // step makes it due after each level, and 0 only at exactly 20; the check for step > 0 also
    // keeps the remainder from dividing by zero.
    const auto since = Data::TotalPlayedStoryBasedLevelCount - Chain().UnlockLevel();
    const int step = Config::ChainRewardsOfferAutoPopLevelCount;
    return step < 0 || since == 0 || (step > 0 && since % step == 0);
  }

  /// After levels, in this run.
  int popupEnforceCount = 0;
  bool isSkippedStart = false;
  BOOST_DESCRIBE_CLASS(ChainRewardsPopupEnforcer, (OfferPopupEnforcer), (), (), ())
};

class ChainRewardsDataProvider : public FloatingButtonDataProviderBaseWithManager<Manager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::ChainRewards; }
  bool CheckCanShow() const override { return IsOpen() && IsOffered(); }
  FloatingButtonData EvaluateFloatingData() const override {
    if (!CheckCanShow()) return {};
    return {true, FooterData::WithTimer(Save::endDate, false),
            Save::NotifyFloatingButton ? NotifierData::Badge() : NotifierData()};
  }
  void Subscribe() override {
    FloatingButtonDataProviderBaseWithManager::Subscribe();
    // IsOffered depends on the state of the chain and on the store being ready, so a change in
    // either has to refresh the button.
    NotifyOn<Game::ChainRewardsEventStateChanged>();
    NotifyOn<Common::IAPSDKInitialized>();
  }
  void OnButtonClicked(const std::function<void()>& click) override {
    click();
    // The badge goes with the first click. The flag is cleared before the data is announced as
    // changed, since EvaluateFloatingData reads it.
    Save::NotifyFloatingButton = false;
    SDK::SaveManager::SaveField(&Save::NotifyFloatingButton);
    NotifyDataChanged();
  }
};

class ChainRewardsFloatingButton : public SimpleFloatingButton<ChainRewardsDataProvider> {
  BOOST_DESCRIBE_CLASS(ChainRewardsFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(ChainRewardsPopupEnforcer)
COMPONENT(ChainRewardsFloatingButton)

namespace {

// Functions rather than values, so each is worked out when it is asked for and not when these
// objects are built.
const Engine::DebugValue step("Offers", "ChainRewardsStep", [] { return Save::GetCurrentStepIndex(); });
const Engine::DebugValue seen("Offers", "ChainRewardsSeen",
                              [] { return Game::AppManager::GetManager<Manager>()->TotalOfferCurrentSession; });

}  // namespace
}  // namespace UI
