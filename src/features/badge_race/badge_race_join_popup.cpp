/*
 * Invites to the running race and, after the first win, shows a gift that leads on to the
 * standings. The join popup chooses its texts and buttons from the saved state whenever it opens.
 * Its main button always calls the manager's Joined, which joins or does nothing, depending on
 * that state.
 */
#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/rewards/reward_popup.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/badge_race/badge_race_event_manager.h"
#include "features/badge_race/badge_race_signals.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

using Save = Game::BadgeRaceSaveData;

/// Invites the player to the race that runs. Who has joined it is told how it begins.
class BadgeRaceJoinPopup : public PopupBase<> {
 protected:
  void OnCreate() override {
    PopupBase::OnCreate();
    timerWidget->UseUTC();
    Listen(joinButton->Clicked, [this] {
      auto& race = *Game::AppManager::GetManager<Game::BadgeRaceEventManager>();
      // Nothing else changes before the first win.
      if (race.IsEventJoinable()) Engine::Dispatch<Common::RequestInfoDialog>(Engine::Localise("HatRace/Joined"));
      // Comes after the check above, because joining changes the state that it asks for.
      race.Joined();
      UI_Close();
    });
    Listen(noThanksButton->Clicked, &BadgeRaceJoinPopup::UI_Close);
  }

  void On_UIOpen() override {
    timerWidget->SetWaitUntil(Save::EndDateUTCTime);
    // Who has joined but not won yet can come here too, from the floating button, and then gets
    // Continue without a way to decline.
    const bool isOpen = Save::CurrentState == Game::BadgeRaceEventState::AvailableForJoining;
    infoText->SetTerm(isOpen ? "HatRace/Invitation" : "HatRace/Joined");
    joinButton->SetTerm(isOpen ? "WinStreak/Join" : "WinStreak/Continue");
    noThanksButton->Self().SetActive(isOpen);
    // The exchange returns the old flag, so the save and the sound belong to the very first
    // opening.
    if (std::exchange(Save::IsJoinPopupShown, true)) return;
    Save::Save();
    Game::PlaySound(Game::AudioEnum::FeatureUnlock);
  }

 private:
  Engine::Ref<CustomButtonWithText> joinButton, noThanksButton;
  Engine::Ref<Engine::Text> infoText;
  Engine::Ref<TimerWidget> timerWidget;
  BOOST_DESCRIBE_CLASS(BadgeRaceJoinPopup, (PopupScreen), (), (),
                       (joinButton, noThanksButton, infoText, timerWidget))
};

/// What the first win of a race brings; after it comes the race itself.
class BadgeRaceRewardPopup : public GenericRewardPopup {
 protected:
  void OnCloseClicked() override {
    // A start with a gift opens this popup instead of the standings, so they are asked for here.
    Engine::Dispatch<ShowBadgeRacePopup>();
    GenericRewardPopup::OnCloseClicked();
  }
  BOOST_DESCRIBE_CLASS(BadgeRaceRewardPopup, (GenericRewardPopup), (), (), ())
};

COMPONENT(BadgeRaceJoinPopup)
COMPONENT(BadgeRaceRewardPopup)

}  // namespace UI
