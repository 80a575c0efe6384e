/*
 * Feeds the floating button that opens the daily rewards. The provider turns the state of the free
 * gift into a footer: a claim label with a gift mark, or a timer. The signals named in Subscribe
 * make it evaluate that state again, and a click dispatches the signal that opens the popup.
 */
#include "app/screen_id.h"
#include "engine/data/register.h"
#include "features/daily_chain/daily_chain_reward_manager.h"
#include "features/daily_chain/daily_chain_signals.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"

namespace UI {

using Game::DailyChainRewardManager;

/// Leads to the rewards of the day, and says whether the free gift is there.
class DailyRewardDataProvider : public FloatingButtonDataProviderBaseWithManager<DailyChainRewardManager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::DailyReward; }
  bool CheckCanShow() const override { return IsOpen(); }

  FloatingButtonData EvaluateFloatingData() const override {
    if (DailyChainRewardManager::IsFreeRewardAvailable())
      return {true, FooterData::Of(FooterState::Claim), NotifierData::Gift()};
    // The timer runs to the next cooldown's end or to midnight, as midnight brings a gift too.
    return {true, FooterData::WithTimer(DailyChainRewardManager::GetNextAvailableFreeRewardVisualDate(), false)};
  }

  void Subscribe() override {
    FloatingButtonDataProviderBaseWithManager::Subscribe();
    // Claimed links aren't listened for, because the footer depends on the free gift alone.
    NotifyOn<Game::DailyChainRewardRefreshed>();
    NotifyOn<Game::DailyChainFreeRewardRefreshed>();
    NotifyOn<Game::DailyChainFreeRewardClaimed>();
  }
  void OnButtonClicked(const std::function<void()>& click) override {
    click();
    Engine::Dispatch<Game::ShowUpDailyChainRewardPopup>();
  }
};

class DailyRewardFloatingButton : public SimpleFloatingButton<DailyRewardDataProvider> {
  BOOST_DESCRIBE_CLASS(DailyRewardFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(DailyRewardFloatingButton)

}  // namespace UI
