/*
 * Runs the settings popup: switches for sound, music and vibration, buttons to other popups, and
 * the way out of a level. OnCreate wires the controls once, and each opening then decides anew
 * which buttons show and how tall the body is. The game is paused under this screen's name from
 * opening to closing. Leaving a level goes through the quit popup, which gets its callbacks from
 * OnHomeButtonClicked: one ends the attempt, the other leads back to the menu, with an ad on the
 * way if the popup doesn't show it itself.
 */
#include "menu/settings_popup.h"

#include "app/ads/ad_remote_config.h"
#include "app/ads/ad_requests.h"
#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/toggle.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/level_flow.h"
#include "level/level_signals.h"
#include "level/lost/quit_level_popup.h"
#include "level/modes/story_level_save_data.h"
#include "menu/support/support_popup.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(SettingsPopup)

namespace {

const OpensByButton button(CustomButtonType::Settings, ScreenId::SettingsPopup);

}  // namespace

using Engine::Dispatch;
using Save = Game::GlobalSaveData;

void SettingsPopup::OnCreate() {
  PopupBase::OnCreate();
  // A toggle that is on means muted, hence the negation here and in the handlers: with sound
  // enabled the toggle is off, and switching it on sends ChangeSoundState with false.
  soundToggle->SetOnSilently(!Save::IsSoundEnabled);
  musicToggle->SetOnSilently(!Save::IsMusicEnabled);
  hapticToggle->SetOnSilently(!Save::IsHapticEnabled);
  Listen(soundToggle->Changed, [](bool muted) { Dispatch<ChangeSoundState>(!muted, true); });
  Listen(musicToggle->Changed, [](bool muted) { Dispatch<ChangeMusicState>(!muted, true); });
  Listen(hapticToggle->Changed, [](bool off) { Dispatch<ChangeHapticState>(!off); });

  for (const auto& toggle : {soundToggle, musicToggle, hapticToggle})
    Listen(toggle->Changed, [](bool) { Game::PlaySound(Game::AudioData{"toggle"}); });

  Listen(supportButton->Clicked, [this] {
    OpenScreen(ScreenId::SupportPopup,
               std::make_shared<SupportPopupProperties>([self = Engine::Ref<SettingsPopup>(*this)] {
                 // The support popup calls this later, when a gift was given. This popup may be
                 // gone by then, so the reference is checked first.
                 if (self) self->UI_Close();
               }));
  });
  Listen(policiesButton->Clicked, [] { OpenScreen(ScreenId::PoliciesPopup); });
  Listen(languagesButton->Clicked, [] { OpenScreen(ScreenId::LanguagesPopup); });
  Listen(homeButton->Clicked, &SettingsPopup::OnHomeButtonClicked);
}

void SettingsPopup::On_UIOpen() {
  supportButton->Self().SetActive(SupportPopup::CanHelp());
  Engine::RebuildLayout(*supportButton->Self().Parent());
  Dispatch<PauseReasonOccur>(std::string(Engine::NameOf(GetScreenId())));
  const bool canLeave = Game::StoryBasedLevelSaveData::IsTutorialCompleted && AppManager::IsInGameplay();
  // The size is changed relative to what it is, so it may change only when the button's state
  // does. With room for 160, a body of 600 grows to 760 at the first opening in a level, stays at
  // 760 at the next one there, and shrinks to 600 on the menu. Nothing else may switch the button
  // without the size.
  if (canLeave != homeButton->Self().IsActive())
    body->SetSize(body->Size() + Engine::Vec2{0, canLeave ? homeButtonRoom : -homeButtonRoom});
  homeButton->Self().SetActive(canLeave);
}

// The name must be the one that On_UIOpen gave as the reason for the pause.
void SettingsPopup::On_UIClose() { Dispatch<UnPause>(std::string(Engine::NameOf(GetScreenId()))); }

void SettingsPopup::OnHomeButtonClicked() {
  UI_Close();
  if (!AppManager::IsInGameplay()) return;
  const InterstitialAdRequest request{InterstitialAdOrigin::in_game_settings_quit, GetScreenId(), {}};
  // Either the quit popup gets the ad request or OnClose sends it, never both. The popup gets it
  // only when both settings are on.
  const bool shownByPopup =
      AdRemoteConfig::ShowInterstitialAtResult && AdRemoteConfig::ShowInterstitialAtResultFail;

  const auto quit = std::make_shared<QuitLevelPopupProperties>();
  quit->From = GetScreenId();
  if (shownByPopup) quit->InterRequest = request;
  quit->OnQuitConfirmed = [] {
    // The attempt ends in the same write in which it costs a life.
    SDK::SaveManager::SaveTogether([] {
      Dispatch<LevelQuit>();
      Dispatch<GameFailed>(DiffInfo{DiffReason::level_fail, DiffReasonAction::level_failed, {}, {}});
    });
  };
  // Captures by value, because it runs after this method has returned. The request is copied once
  // more, since the captured one is const and the way to the menu must be added as its completion.
  quit->OnClose = [request, shownByPopup] {
    const auto leave = [] { Game::LevelFlow::ReturnMenu(ReturnToMenuState::Settings); };
    if (shownByPopup) return leave();
    InterstitialAdRequest before = request;
    before.OnComplete = Engine::Completion<>(leave);
    Dispatch<RequestPotentialInterstitialAd>(before);
  };
  OpenScreen(ScreenId::QuitLevelPopup, quit);
}

}  // namespace UI
