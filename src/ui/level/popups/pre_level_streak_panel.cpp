#include "ui/level/popups/pre_level_streak_panel.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "app/signals.h"
#include "bindings/analytics/tallybird_event_helper.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "ui/frame/ui_signals.h"
#include "ui/level/popups/pre_level_popup_remote_configs.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/fill_bar.h"
#include "ui/widgets/locked_animation.h"

namespace UI {

COMPONENT(PreLevelWinStreakGiftUIController)

using Gift = Game::PreLevelPopupRemoteConfigs;
using Save = Game::GlobalSaveData;

void PreLevelStreakPanel::OnCreate() { Listen(infoButton->Clicked, &PreLevelStreakPanel::OnInfoButtonClicked); }

void PreLevelStreakPanel::SetVisibility(const std::string& unlocksAtTerm) {
  lockedContainer->SetActive(!IsUnlocked());
  unlockedContainer->SetActive(IsUnlocked());
  if (!IsUnlocked()) lockedText->SetTerm(unlocksAtTerm, {{"UNLOCK_LEVEL", std::to_string(UnlockLevel())}});
}

void PreLevelStreakPanel::SetFillBar() {
  const int target = std::max(1, Target());
  fillBar->Init(target);
  if (!IsResetRequested()) return fillBar->InstantFillBar(std::min(Wins(), target));
  fillBar->AnimateFillBarFromTo(std::clamp(LostWins(), 0, target), 0, 0, Engine::Ease::InOutSine);
  ForgetReset();
}

void PreLevelStreakPanel::OnInfoButtonClicked() {
  if (IsUnlocked()) return OpenInfo();
  PlayLockedAnimation(*lockIcon, lockAnimation);
  Engine::Dispatch<Common::RequestInfoDialog>(
      Engine::Localise(LockedMessageTerm(), {{"0", std::to_string(UnlockLevel())}}));
}

// The gift for a row of wins

bool PreLevelWinStreakGiftUIController::IsUnlocked() const {
  return Save::Level.Amount() >= Gift::WinStreakGiftUnlockLevel;
}
int PreLevelWinStreakGiftUIController::UnlockLevel() const { return Gift::WinStreakGiftUnlockLevel; }
int PreLevelWinStreakGiftUIController::Target() const { return Gift::TargetWinStreakCountForGift; }
int PreLevelWinStreakGiftUIController::Wins() const { return Save::WinStreakCountForGift; }
int PreLevelWinStreakGiftUIController::LostWins() const { return Save::WinStreakLastCountForGift; }
bool PreLevelWinStreakGiftUIController::IsResetRequested() const { return Save::WinStreakGiftRequestResetAnimation; }
void PreLevelWinStreakGiftUIController::ForgetReset() { Save::Set(Save::WinStreakGiftRequestResetAnimation, false); }

void PreLevelWinStreakGiftUIController::OpenInfo() {
  Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::PreLevelPopup, "winstreak_gift_preLevelPopup");
  Engine::Dispatch<ShowPopup>(ScreenId::MultiplierBoosterWinStreakGiftInfoPopup, nullptr);
}

}  // namespace UI
