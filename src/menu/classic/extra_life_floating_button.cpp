/*
 * Decides when the extra life button shows and what stands on it. The remote switch for the popup
 * before the level comes first: while it is on, the button isn't shown and its unlock level is 0.
 * Otherwise the progress comes from the saved streak and the configured number of wins.
 */
#include "app/screen_id.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/extra_life/extra_life_event_manager.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"

namespace UI {

using Game::ExtraLifeEventManager;
using Save = Game::ExtraLifeEventSaveData;

/// The way to the extra heart. Where there is a popup before the level, that one shows it.
class ExtraLifeDataProvider : public FloatingButtonDataProviderBaseWithManager<ExtraLifeEventManager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::ExtraLife; }
  bool CheckCanShow() const override { return !IsShownBeforeLevel() && IsOpen(); }
  int GetUnlockLevel() const override {
    return IsShownBeforeLevel() ? 0 : FloatingButtonDataProviderBaseWithManager::GetUnlockLevel();
  }
  std::string LockedMessage() const override { return "ExtraLifeEvent/LockedMessage"; }

  FloatingButtonData EvaluateFloatingData() const override {
    FloatingButtonData data{true, FooterData::Of(FooterState::Hidden)};
    // A configured requirement of 0 or less counts as 1, so the total is never empty.
    const int needed = std::max(1, Game::ExtraLifeEventRemoteConfig::ExtraLifeEventWinRequirement);
    // A longer streak is cut to the requirement: 5 wins where 3 are needed show as 3 of 3.
    data.Progress = ProgressData{std::min(Save::currentStreak, needed), needed};
    // The gift needs both: the event is activated, and the save still marks it as just activated.
    if (ExtraLifeEventManager::IsActivated() && Save::isEventJustActivated) data.Notifier = NotifierData::Gift();
    return data;
  }
  void Subscribe() override {
    // The override replaces the base's method, so the base's own subscriptions have to be made
    // here.
    FloatingButtonDataProviderBaseWithManager::Subscribe();
    NotifyOn<Game::ExtraLifeActivationPanelClosed>();
  }
  void OnButtonClicked(const std::function<void()>& click) override {
    // The usual click runs first; listeners of the signal hear of it afterwards.
    click();
    Engine::Dispatch<Game::ExtraLifeFloatingButtonClicked>();
  }

 private:
  static bool IsShownBeforeLevel() { return Game::PreLevelPopupRemoteConfigs::PreLevelPopupIsActive; }
};

class ExtraLifeFloatingButton : public SimpleFloatingButton<ExtraLifeDataProvider> {
  BOOST_DESCRIBE_CLASS(ExtraLifeFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(ExtraLifeFloatingButton)

}  // namespace UI
