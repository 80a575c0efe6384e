/*
 * Fills the popup from its properties, with one look before a level and another after a loss. The
 * title and name come from the level managers, while the play buttons receive the properties
 * themselves. Closing it before a level is left to the base class; after a loss it leads back to
 * the menu, with an ad requested in between if the config wants it.
 */
#include "ui/level/popups/pre_level_popup.h"

#include "app/app_manager.h"
#include "app/signals.h"
#include "bindings/ads/ad_remote_config.h"
#include "bindings/ads/ad_requests.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/number_format.h"
#include "engine/data/register.h"
#include "level/core/gameplay_controller.h"
#include "level/modes/story_based_level_manager.h"
#include "ui/frame/ui_manager.h"
#include "ui/level/popups/pre_level_play_buttons_ui_controller.h"

namespace UI {

COMPONENT(PreLevelPopup)

void PreLevelPopup::On_UIOpen() {
  const PreLevelPopupProperties& opened = Properties();
  levelFailedContainer->SetActive(opened.isOnFail);
  levelName->Self().SetActive(!opened.isOnFail);
  playButtons->SetPreLevelPopupProperties(opened);
  playButtons->SetButtonVisibility(replayStr, playStr);
  SetThemeByGameBaseType();
  PlayOpenAnimation();
}

void PreLevelPopup::SetThemeByGameBaseType() {
  const auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
  const int level = gameplay->GetMultipleLevelManager()->GetStoryBasedCompletedLevelsCount();
  title->SetTerm(levelStr, {{"LVL", std::to_string(level)}});
  const std::string name = "Level/" + gameplay->GetStoryBasedLevelManager()->GetNextLevelId();
  // A level id without a term of its own gets an empty name.
  levelName->SetTerm(Engine::HasTerm(name) ? name : "");
}

void PreLevelPopup::PlayOpenAnimation() {
  // A run still going is stopped, else two would pull at the same scale. It starts at 1.01,
  // shrinks to 0.99 and settles at 1 after 0.2 seconds.
  opening.Kill();
  Self().SetLocalScale({1.01f, 1.01f, 1});
  Engine::Sequence sequence;
  sequence.Append(Engine::ScaleTo(Self(), 0.99f, 0.1f)).Append(Engine::ScaleTo(Self(), 1, 0.1f));
  opening = sequence;
}

void PreLevelPopup::OnCloseClicked() {
  if (!Properties().isOnFail) return PopupScreen::OnCloseClicked();
  // The ad may outlast the popup, so leave holds a reference that can be checked, and does nothing
  // once the popup is gone or hidden.
  const Engine::Ref<PreLevelPopup> self = this;
  const auto leave = [self] {
    if (!self || !self->IsShown()) return;
    self->UI_Close();
    UIManager::ReturnMenu(Game::ReturnToMenuState::Fail);
  };
  if (!Game::AdRemoteConfig::ShowInterstitialAtResultMissed) return leave();
  // From here the way to the menu hangs on the receiver calling leave.
  Engine::Dispatch<Common::RequestPotentialInterstitialAd>(
      Game::InterstitialAdRequest{Game::InterstitialAdOrigin::finish_fail_to_home, GetScreenId(), leave});
}

}  // namespace UI
