/*
 * Feeds the streak panel with the gift's values: the unlock level and target come from the remote
 * config, the counts and flags from the saved data. The base class decides when each is read, and
 * calls back here to forget a reset, to mark the tutorial as shown or to open the explanation.
 */
#include "level/before/pre_level_win_streak_gift_ui_controller.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/global_save_data.h"
#include "app/introductions.h"
#include "app/screen_id.h"
#include "economy/multiplier_booster_manager.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/animated_info_popup.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/fill_bar.h"

namespace UI {

COMPONENT(PreLevelWinStreakGiftUIController)

using Gift = Game::PreLevelPopupRemoteConfigs;
using GiftSave = Game::MultiplierBoosterSaveData;
using Save = Game::GlobalSaveData;

const Game::Introduction introduction(GiftSave::IsPreLevelTutorialShow);

bool PreLevelWinStreakGiftUIController::IsUnlocked() const {
  // The unlock level itself counts: with 12 configured, level 12 is already unlocked.
  return Save::Level.Amount() >= Gift::WinStreakGiftUnlockLevel;
}
int PreLevelWinStreakGiftUIController::UnlockLevel() const { return Gift::WinStreakGiftUnlockLevel; }
int PreLevelWinStreakGiftUIController::Target() const { return Gift::TargetWinStreakCountForGift; }
int PreLevelWinStreakGiftUIController::Wins() const { return Save::WinStreakCountForGift; }
// The bar empties from here: a last count of 3 with a target of 5 runs from 3 to 0.
int PreLevelWinStreakGiftUIController::LostWins() const { return Save::WinStreakLastCountForGift; }
bool PreLevelWinStreakGiftUIController::IsResetRequested() const {
  return Save::WinStreakGiftRequestResetAnimation;
}
// Also called whenever the panel is disabled, so a reset that was never seen isn't played later.
void PreLevelWinStreakGiftUIController::ForgetReset() {
  Save::Set(Save::WinStreakGiftRequestResetAnimation, false);
}

bool PreLevelWinStreakGiftUIController::IsTutorialShown() const { return GiftSave::IsPreLevelTutorialShow; }

void PreLevelWinStreakGiftUIController::SetTutorialShown() {
  // The value is set first, because SaveField gets only the field's address.
  GiftSave::IsPreLevelTutorialShow = true;
  SDK::SaveManager::SaveField(&GiftSave::IsPreLevelTutorialShow);
}

void PreLevelWinStreakGiftUIController::OpenInfo(const Engine::Completion<>& closed) {
  Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::PreLevelPopup, "winstreak_gift_preLevelPopup");
  const auto properties = std::make_shared<AnimatedInfoPopupProperties>();
  // Must be set before the screen opens. In a tutorial it asks for the next one; otherwise it is
  // empty.
  properties->OnClosed = closed;
  OpenScreen(ScreenId::MultiplierBoosterWinStreakGiftInfoPopup, properties);
}

}  // namespace UI
