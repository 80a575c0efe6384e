/*
 * Shows how far a row of wins has come in the popup before a level. PreLevelStreakPanel holds the
 * flow of lock, bar, tutorial and info button, and asks its subclasses for the numbers and flags,
 * which they take from remote configs and save data: one for the gift, one for the extra heart. A
 * pending reset is played once as a bar running empty and then forgotten. The tutorial and the
 * info button share isInTutorial, which decides whether closing the info asks for the next
 * tutorial.
 */
#include "ui/level/popups/pre_level_streak_panel.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "app/signals.h"
#include "bindings/analytics/tallybird_event_helper.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "events/progress/extra_life_event_manager.h"
#include "level/core/gameplay_signals.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/animated_info_popup.h"
#include "ui/frame/ui_signals.h"
#include "ui/level/popups/pre_level_popup_remote_configs.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/fill_bar.h"
#include "ui/widgets/locked_animation.h"

namespace UI {

COMPONENT(PreLevelWinStreakGiftUIController)
COMPONENT(PreLevelExtraLifeUIController)

using Gift = Game::PreLevelPopupRemoteConfigs;
using GiftSave = Game::MultiplierBoosterSaveData;
using Heart = Game::ExtraLifeEventRemoteConfig;
using HeartSave = Game::ExtraLifeEventSaveData;
using Save = Game::GlobalSaveData;

void PreLevelStreakPanel::OnCreate() { Listen(infoButton->Clicked, &PreLevelStreakPanel::OnInfoButtonClicked); }

void PreLevelStreakPanel::SetVisibility(const std::string& unlocksAtTerm) {
  lockedContainer->SetActive(!IsUnlocked());
  unlockedContainer->SetActive(IsUnlocked());
  if (!IsUnlocked()) lockedText->SetTerm(unlocksAtTerm, {{"UNLOCK_LEVEL", std::to_string(UnlockLevel())}});
}

void PreLevelStreakPanel::SetFillBar(std::function<void()> completed) {
  // A target of 0 or less from the config is raised to 1, so the bar has a length.
  const int target = std::max(1, Target());
  fillBar->Init(target);
  if (!IsResetRequested()) {
    // More wins than needed just fill the bar: 5 wins with a target of 3 show as 3.
    fillBar->InstantFillBar(std::min(Wins(), target));
    // Without a reset, completed runs before this method returns; with one, it is handed to the
    // animation.
    if (completed) completed();
    return;
  }
  // Starts at the lost wins, held between 0 and the target, and runs down to empty: 7 lost with a
  // target of 5 start at 5.
  fillBar->AnimateFillBarFromTo(std::clamp(LostWins(), 0, target), 0, 0, Engine::Ease::InOutSine, std::move(completed));
  // Forgotten as soon as the animation has been started, so the next opening shows the bar as it
  // stands.
  ForgetReset();
}

// A hidden panel has no tutorial due, and keeps it for a time when it is shown.
bool PreLevelStreakPanel::IsTutorialDue() const {
  return Self().IsActiveInTree() && IsUnlocked() && !IsTutorialShown();
}

void PreLevelStreakPanel::EndTutorial() {
  SetTutorialShown();
  // If the player has already pressed the info button, isInTutorial is false by now and the info
  // doesn't open a second time. Otherwise the press is made here on the player's behalf.
  if (isInTutorial && Self().IsActiveInTree()) OnInfoButtonClicked();
  // For a panel that isn't active, where no info was opened and the flag would remain set.
  isInTutorial = false;
}

void PreLevelStreakPanel::OnInfoButtonClicked() {
  if (IsUnlocked()) {
    // The explanation belongs to the tutorial, and what else is new comes after it.
    const bool isPartOfTutorial = std::exchange(isInTutorial, false);
    return OpenInfo(isPartOfTutorial ? Engine::Completion<>([] { Engine::Dispatch<Common::TryRequestNextPreLevelPopupTutorial>(); })
                                     : Engine::Completion<>());
  }
  // While locked, the press opens no info: the lock moves and a message names the unlock level.
  PlayLockedAnimation(*lockIcon, lockAnimation);
  Engine::Dispatch<Common::RequestInfoDialog>(
      Engine::Localise(LockedMessageTerm(), {{"0", std::to_string(UnlockLevel())}}));
}

// The gift for a row of wins

bool PreLevelWinStreakGiftUIController::IsUnlocked() const {
  // The unlock level itself is enough: with 20 configured, 19 is locked and 20 is open.
  return Save::Level.Amount() >= Gift::WinStreakGiftUnlockLevel;
}
int PreLevelWinStreakGiftUIController::UnlockLevel() const { return Gift::WinStreakGiftUnlockLevel; }
int PreLevelWinStreakGiftUIController::Target() const { return Gift::TargetWinStreakCountForGift; }
int PreLevelWinStreakGiftUIController::Wins() const { return Save::WinStreakCountForGift; }
int PreLevelWinStreakGiftUIController::LostWins() const { return Save::WinStreakLastCountForGift; }
bool PreLevelWinStreakGiftUIController::IsResetRequested() const { return Save::WinStreakGiftRequestResetAnimation; }
void PreLevelWinStreakGiftUIController::ForgetReset() { Save::Set(Save::WinStreakGiftRequestResetAnimation, false); }

bool PreLevelWinStreakGiftUIController::IsTutorialShown() const { return GiftSave::IsPreLevelTutorialShow; }

void PreLevelWinStreakGiftUIController::SetTutorialShown() {
  // SaveField gets the field's address and not a value, so the new value has to be in place first.
  GiftSave::IsPreLevelTutorialShow = true;
  SDK::SaveManager::SaveField(&GiftSave::IsPreLevelTutorialShow);
}

void PreLevelWinStreakGiftUIController::OpenInfo(const Engine::Completion<>& closed) {
  Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::PreLevelPopup, "winstreak_gift_preLevelPopup");
  const auto properties = std::make_shared<AnimatedInfoPopupProperties>();
  // In a tutorial this completion asks for the next one, so it has to travel with the popup until
  // that closes.
  properties->OnClosed = closed;
  Engine::Dispatch<ShowPopup>(ScreenId::MultiplierBoosterWinStreakGiftInfoPopup, properties);
}

// The extra heart

bool PreLevelExtraLifeUIController::IsUnlocked() const { return Game::ExtraLifeEventManager::Available(); }
// The event manager decides whether the heart is unlocked; this number merely fills the texts of
// the locked panel.
int PreLevelExtraLifeUIController::UnlockLevel() const { return Heart::ExtraLifeEventActiveLevel; }
int PreLevelExtraLifeUIController::Target() const { return Heart::ExtraLifeEventWinRequirement; }
int PreLevelExtraLifeUIController::Wins() const { return HeartSave::currentStreak; }
bool PreLevelExtraLifeUIController::IsResetRequested() const { return HeartSave::requestResetAnimation; }

void PreLevelExtraLifeUIController::ForgetReset() {
  // Clears the flag and learns its old value in one step; if it wasn't set, nothing is written.
  if (!std::exchange(HeartSave::requestResetAnimation, false)) return;
  SDK::SaveManager::SaveField(&HeartSave::requestResetAnimation);
}

bool PreLevelExtraLifeUIController::IsTutorialShown() const { return HeartSave::IsPreLevelTutorialShow; }

void PreLevelExtraLifeUIController::SetTutorialShown() {
  HeartSave::IsPreLevelTutorialShow = true;
  SDK::SaveManager::SaveField(&HeartSave::IsPreLevelTutorialShow);
}

void PreLevelExtraLifeUIController::OpenInfo(const Engine::Completion<>& closed) {
  Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::PreLevelPopup, "extra_life_preLevelPopup");
  // Unlike the gift, the heart's popup is asked for by a signal of its own, which takes the
  // completion directly.
  Engine::Dispatch<Game::ExtraLifePopupRequested>(true, closed);
}

void PreLevelExtraLifeUIController::OnCreate() {
  PreLevelStreakPanel::OnCreate();
  // The resting place is noted once, before the opening animation has moved the panel. Read at
  // each opening, it could catch the panel halfway and let it drift.
  place = Self().AnchoredPosition();
}

void PreLevelExtraLifeUIController::PlayPopupOpenAnimation() {
  constexpr float Above = 330, Seconds = 0.35f;
  // Presses are held off while the panel moves; the end of the new run allows them again.
  infoButton->SetInteractable(false);
  coming.Kill();
  coming = Engine::AnchorTo(Self(), place, Seconds);
  // Drops in from 330 above its place; OutBack carries it slightly past before it settles.
  coming.SetEase(Engine::Ease::OutBack).From({place.x, place.y + Above, 0}).OnComplete([this] {
    infoButton->SetInteractable(true);
  });
}

}  // namespace UI
