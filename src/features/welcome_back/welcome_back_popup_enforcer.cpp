/*
 * Forces the welcome-back gift popup on a returning player. It starts to matter once the remote
 * config has arrived: the manager is then looked up and the popup registered, and later a regained
 * focus in the menu can force it as well. The manager decides on eligibility, supplies the rewards
 * to show and is told when the popup was enforced.
 */
#include "app/app_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/rewards/reward_popup.h"
#include "engine/core/application.h"
#include "engine/data/register.h"
#include "features/welcome_back/welcome_back_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_enforcer.h"
#include "ui/frame/screen_requests.h"

namespace UI {

/// Shows the gift of somebody who came back, before anything else.
class WelcomeBackPopupEnforcer : public APopUpEnforcer {
 public:
  // Without a manager, that is before the remote config came, the answer is no.
  bool CanEnforcePopup() const override { return manager && manager->IsEligibleThisSession(); }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::WelcomeBack; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::WelcomeBackPopup; }

 protected:
  void OnCreate() override {
    Listen<Common::RemoteConfigFetched>([this] {
      // Set before registering, because CanEnforcePopup and MakeWindowProperties both read it.
      manager = Game::AppManager::GetManager<Game::WelcomeBackManager>();
      RegisterForcePopup();
    });
    // The game may have stayed open for days.
    Listen<Engine::ApplicationFocus>([this](bool gained) {
      // ForcePopup is called directly here, so the state and the eligibility are checked first: a
      // player who returns in the middle of a level isn't interrupted.
      if (gained && Game::AppManager::CurrentAppState() == Game::AppState::Menu && CanEnforcePopup()) ForcePopup();
    });
  }

  WindowPropertiesPtr MakeWindowProperties() const override {
    Game::RewardSignalMetas rewards;
    for (const Game::RewardData& reward : manager->CurrentTierRewards()) rewards.emplace_back(reward);
    return std::make_shared<RewardPopupProperties>("Common/WelcomeBack", std::move(rewards),
                                                   Game::WelcomeBackManager::Why());
  }

  void OnPopupEnforced() override { manager->OnRewardsClaimed(); }

 private:
  Engine::Ref<Game::WelcomeBackManager> manager;
  BOOST_DESCRIBE_CLASS(WelcomeBackPopupEnforcer, (APopUpEnforcer), (), (), ())
};

COMPONENT(WelcomeBackPopupEnforcer)

namespace {

const MenuTurn turn(ScreenId::WelcomeBackPopup, MenuProcessPriority::WelcomeBack);

}  // namespace

}  // namespace UI
