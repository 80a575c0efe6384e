#include "ui/level/popups/pre_level_streak_panel.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "app/signals.h"
#include "bindings/analytics/tallybird_event_helper.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "events/progress/extra_life_event_manager.h"
#include "level/core/gameplay_signals.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/ui_signals.h"
#include "ui/level/popups/pre_level_popup_remote_configs.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/fill_bar.h"
#include "ui/widgets/locked_animation.h"

namespace UI {

COMPONENT(PreLevelWinStreakGiftUIController)
COMPONENT(PreLevelExtraLifeUIController)

using Gift = Game::PreLevelPopupRemoteConfigs;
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
  const int target = std::max(1, Target());
  fillBar->Init(target);
  if (!IsResetRequested()) {
    fillBar->InstantFillBar(std::min(Wins(), target));
    if (completed) completed();
    return;
  }
  fillBar->AnimateFillBarFromTo(std::clamp(LostWins(), 0, target), 0, 0, Engine::Ease::InOutSine, std::move(completed));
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

// The extra heart

bool PreLevelExtraLifeUIController::IsUnlocked() const { return Game::ExtraLifeEventManager::Available(); }
int PreLevelExtraLifeUIController::UnlockLevel() const { return Heart::ExtraLifeEventActiveLevel; }
int PreLevelExtraLifeUIController::Target() const { return Heart::ExtraLifeEventWinRequirement; }
int PreLevelExtraLifeUIController::Wins() const { return HeartSave::currentStreak; }
bool PreLevelExtraLifeUIController::IsResetRequested() const { return HeartSave::requestResetAnimation; }

void PreLevelExtraLifeUIController::ForgetReset() {
  if (!std::exchange(HeartSave::requestResetAnimation, false)) return;
  SDK::SaveManager::SaveField(&HeartSave::requestResetAnimation);
}

void PreLevelExtraLifeUIController::OpenInfo() {
  Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::PreLevelPopup, "extra_life_preLevelPopup");
  Engine::Dispatch<Game::ExtraLifePopupRequested>(true, Engine::Completion<>());
}

void PreLevelExtraLifeUIController::OnCreate() {
  PreLevelStreakPanel::OnCreate();
  place = Self().AnchoredPosition();
}

void PreLevelExtraLifeUIController::PlayPopupOpenAnimation() {
  constexpr float Above = 330, Seconds = 0.35f;
  infoButton->SetInteractable(false);
  coming.Kill();
  coming = Engine::AnchorTo(Self(), place, Seconds);
  coming.SetEase(Engine::Ease::OutBack).From({place.x, place.y + Above, 0}).OnComplete([this] {
    infoButton->SetInteractable(true);
  });
}

}  // namespace UI
