/*
 * Opens the daily rewards when clicked and shows either the mark of a free gift or the time until
 * the next. Every signal that may change this, and the end of the timer, leads to ShowState, which
 * works out the whole look anew from the manager and the saved data.
 */
#include "app/app_manager.h"
#include "app/i_manager.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "features/daily_chain/daily_chain_reward_manager.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

using Game::DailyChainRewardManager;

/// Leads from the menu to the rewards of the day, and says whether the free gift is there.
class DailyChainRewardButton : public CustomButton {
 protected:
  void OnCreate() override {
    Listen(Clicked, [] { Engine::Dispatch<Common::ShowUpDailyChainRewardPopup>(); });
    Listen(timer->OnComplete, &DailyChainRewardButton::ShowState);
    Listen<Common::LockChanged>(&DailyChainRewardButton::ShowState);
    Listen<Common::DailyChainRewardRefreshed>(&DailyChainRewardButton::ShowState);
    Listen<Common::DailyChainFreeRewardRefreshed>(&DailyChainRewardButton::ShowState);
    Listen<Common::DailyChainFreeRewardClaimed>(&DailyChainRewardButton::ShowState);
    // Sets the first look, as the signals tell only of later changes.
    ShowState();
  }

 private:
  void ShowState() {
    const auto* manager = Game::AppManager::GetManager<DailyChainRewardManager>();
    // Without a manager the button is hidden. The lines below still work, since they ask static
    // methods.
    Self().SetActive(manager && manager->Available() && !manager->Locked());
    const bool isThere = DailyChainRewardManager::IsFreeRewardAvailable();
    freeWords->SetActive(isThere);
    newMark->SetActive(isThere);
    timer->Self().SetActive(!isThere);
    // Words and timer exclude each other, so the timer gets a date only while there is something
    // to wait for.
    if (!isThere) timer->SetWaitUntil(DailyChainRewardManager::GetNextAvailableFreeRewardVisualDate());
  }

  Engine::Ref<Engine::Object> freeWords, newMark;
  Engine::Ref<TimerText> timer;
  BOOST_DESCRIBE_CLASS(DailyChainRewardButton, (CustomButton), (), (), (freeWords, newMark, timer))
};

COMPONENT(DailyChainRewardButton)

}  // namespace UI
