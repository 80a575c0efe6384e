/*
 * Decides when the daily rewards open without being asked for. Once the remote values are fetched
 * it registers itself, provided that the feature is available, and from then on CanEnforcePopup
 * answers whether the popup may come now. A rewarded advertisement must be available and the
 * feature unlocked in either case.
 */
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "engine/data/register.h"
#include "features/daily_chain/daily_chain_reward_manager.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_enforcer.h"

namespace UI {

using Game::DailyChainRewardManager;

/// Shows the rewards when they are unlocked, and later on the first visit of a day.
class DailyChainRewardPopupEnforcer : public APopUpEnforcer {
 public:
  bool CanEnforcePopup() const override {
    const auto* ads = SDK::MarketingSDK::Ads();
    const auto* manager = Game::AppManager::GetManager<DailyChainRewardManager>();
    if (!ads || !ads->IsRewardedAvailable() || !manager || manager->Locked()) return false;
    // The introduction skips the daily conditions below, so it can come on the first day or in a
    // later session. Afterwards the free gift must be there and the popup not yet opened in this
    // run.
    if (!Game::DailyChainRewardSaveData::IsUnlockPopupShown) return true;
    return !Game::TimeManagerHelper::IsFirstDay() && Game::GlobalSaveData::NthSessionOfTheDay == 0 &&
           Game::DailyChainRewardRemoteConfig::IsDailyRewardFirstSessionPopup && manager->IsFreeRewardAvailable() &&
           !manager->IsPopupShownToday;
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::DailyChainReward; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::DailyChainRewardPopup; }
  /// Tomorrow these gifts are gone.
  PopupUrgency Urgency() const override { return PopupUrgency::News; }

 protected:
  void OnCreate() override {
    Listen<Common::RemoteConfigFetched>([this] {
      if (Game::DailyChainRewardRemoteConfig::DailyChainRewardAvailable) RegisterForcePopup();
    });
  }
  BOOST_DESCRIBE_CLASS(DailyChainRewardPopupEnforcer, (APopUpEnforcer), (), (), ())
};

COMPONENT(DailyChainRewardPopupEnforcer)

}  // namespace UI
