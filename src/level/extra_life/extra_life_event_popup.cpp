/*
 * Shows one of three faces of the extra-heart popup: the message about a newly earned heart, the
 * rules alone, or the count of wins with a bar. OnPropertiesSet picks the face from two saved
 * flags and from where the popup was opened. The message closes by a signal that the popup listens
 * for, while the rules close through a callback that marks them as seen. Until they are marked,
 * closing the count may lead to the rules first.
 */
#include "level/extra_life/extra_life_event_popup.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/audio_manager.h"
#include "app/localization_helper.h"
#include "app/screen_id.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/extra_life/extra_life_event_manager.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/event_tutorial_panel.h"
#include "ui/widgets/fill_bar.h"

namespace UI {

COMPONENT(ExtraLifeRewardActivationPanel)
COMPONENT(ExtraLifeEventPopup)

using Engine::Dispatch;
using Game::PreLevelPopupRemoteConfigs;
using Heart = Game::ExtraLifeEventRemoteConfig;
using Save = Game::ExtraLifeEventSaveData;

namespace {

bool AnyLossEndsTheRow() { return Heart::ExtraLifeEventMode != 0; }

// Writes the save just when the value changes: setting true over true costs nothing.
void Set(bool& flag, bool to) {
  if (std::exchange(flag, to) != to) Save::Save();
}

}  // namespace

// A new heart

void ExtraLifeRewardActivationPanel::OnCreate() {
  Listen(activationButton->Clicked, [this] {
    // The flag is cleared before the signal goes out, so whatever runs on closing no longer finds
    // a new heart waiting.
    Self().SetActive(false);
    Set(Save::isEventJustActivated, false);
    Dispatch<Game::ExtraLifeActivationPanelClosed>();
  });
}

// The popup

void ExtraLifeEventPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(continueButton->Clicked, &ExtraLifeEventPopup::OnCloseClicked);
  Listen(infoButton->Clicked, &ExtraLifeEventPopup::OnInfoButtonClicked);
  Listen<Game::ExtraLifeActivationPanelClosed>(&ExtraLifeEventPopup::UI_Close);
}

void ExtraLifeEventPopup::OnPropertiesSet() {
  const bool isNewHeart = Save::isEventJustActivated;
  // A new heart comes before everything else. The rules stand alone just for a player who has seen
  // them and comes from the popup before the level; the first visit from there still gets the
  // count.
  const bool isAboutRules = !isNewHeart && Save::isInfoPopupOpenedBefore && Properties().isOpenedFromPreLevelPopup;
  extraLifePopupContainer->SetActive(!isNewHeart && !isAboutRules);
  extraLifeEventTutorialPanel->Self().SetActive(false);
  activationPanel->Self().SetActive(isNewHeart);
  if (isNewHeart) HideBanner();
  if (isAboutRules) ForceInfoPopup();
  SetCloseButtonActivity(!isNewHeart && !isAboutRules);
  ShowCount();
}

void ExtraLifeEventPopup::On_UIOpen() {
  if (Save::isEventJustActivated || Save::isInfoPopupOpenedBefore) return;
  // Before a level they are explained anyway.
  if (PreLevelPopupRemoteConfigs::PreLevelPopupIsActive) Set(Save::isInfoPopupOpenedBefore, true);
  Game::PlaySound(Game::AudioEnum::FeatureUnlock);
}

void ExtraLifeEventPopup::On_UIClose() { Properties().onClosed(); }

void ExtraLifeEventPopup::ShowCount() {
  const int needed = Heart::ExtraLifeEventWinRequirement;
  if (Save::currentStreak >= needed)
    infoText->SetTerm("ExtraLife/Active");
  else
    Game::ShowWinsToGo(*infoText, AnyLossEndsTheRow() ? "ExtraLife/CollectInARow" : "ExtraLife/Collect", "count",
                       needed);
  // A streak can be longer than needed: with 3 needed and 5 won, the bar is filled to 3 of 3.
  fillBar->Init(needed);
  fillBar->InstantFillBar(std::min(Save::currentStreak, needed));
}

void ExtraLifeEventPopup::OnCloseClicked() {
  // A first close is turned into the rules. Their own closing calls UI_Close directly and doesn't
  // come back through here.
  if (Save::isInfoPopupOpenedBefore || PreLevelPopupRemoteConfigs::PreLevelPopupIsActive)
    PopupBase::OnCloseClicked();
  else
    ForceInfoPopup();
}

void ExtraLifeEventPopup::ShowRules(std::function<void()> onClose) {
  Game::ShowWinsToGo(*beatLevelsText, AnyLossEndsTheRow() ? "ExtraLife/WinInARow" : "ExtraLife/Win", "count",
                     Heart::ExtraLifeEventWinRequirement);
  lossText->SetTerm(AnyLossEndsTheRow() ? "ExtraLife/LossEndsRow" : "ExtraLife/LossEndsHeart");
  HideBanner();
  // An empty onClose, as from the info button, leaves the popup open behind the panel; the one
  // from ForceInfoPopup closes it.
  extraLifeEventTutorialPanel->Show([this, onClose = std::move(onClose)] {
    Set(Save::isInfoPopupOpenedBefore, true);
    if (onClose) onClose();
    HideBanner(false);
  });
}

void ExtraLifeEventPopup::ForceInfoPopup() {
  if (Properties().isOpenedFromPreLevelPopup)
    Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::PreLevelPopup, "extra_life_prelevel_info");
  extraLifePopupContainer->SetActive(false);
  SetCloseButtonActivity(false);
  ShowRules([this] { UI_Close(); });
}

void ExtraLifeEventPopup::OnInfoButtonClicked() {
  Game::TallybirdEventHelper::SendClickEventWithButtonName(GetScreenId(), "extra_life_info");
  ShowRules(nullptr);
}

}  // namespace UI
