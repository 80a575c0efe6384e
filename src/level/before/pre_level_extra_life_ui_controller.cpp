/*
 * Supplies a streak panel with the state of the extra life event, and lets the panel drop into
 * place when the popup opens. Progress and the two flags live in the event's save data, not here,
 * and each flag is saved on its own as soon as it changes.
 */
#include "level/before/pre_level_extra_life_ui_controller.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/introductions.h"
#include "app/screen_id.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/extra_life/extra_life_event_manager.h"
#include "sdk/core/save_manager.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/fill_bar.h"

namespace UI {

COMPONENT(PreLevelExtraLifeUIController)

using Heart = Game::ExtraLifeEventRemoteConfig;
using HeartSave = Game::ExtraLifeEventSaveData;

const Game::Introduction introduction(HeartSave::IsPreLevelTutorialShow);

// Follows whether the event is collecting; the level from UnlockLevel is not compared here.
bool PreLevelExtraLifeUIController::IsUnlocked() const { return Game::ExtraLifeEventManager::IsCollecting(); }
int PreLevelExtraLifeUIController::UnlockLevel() const { return Heart::ExtraLifeEventActiveLevel; }
int PreLevelExtraLifeUIController::Target() const { return Heart::ExtraLifeEventWinRequirement; }
int PreLevelExtraLifeUIController::Wins() const { return HeartSave::currentStreak; }
bool PreLevelExtraLifeUIController::IsResetRequested() const { return HeartSave::requestResetAnimation; }

void PreLevelExtraLifeUIController::ForgetReset() {
  // Clears the request and saves only if there was one, so further calls write nothing.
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
  Engine::Dispatch<Game::ExtraLifePopupRequested>(true, closed);
}

void PreLevelExtraLifeUIController::OnCreate() {
  PreLevelStreakPanel::OnCreate();
  // Remembered before any animation moves the panel. Read during one, it would give a point on the
  // way, and the panel would come to rest there.
  place = Self().AnchoredPosition();
}

void PreLevelExtraLifeUIController::PlayPopupOpenAnimation() {
  constexpr float Above = 330, Seconds = 0.35f;
  infoButton->SetInteractable(false);
  // A second opening may come while the panel still moves; without this, two tweens would set its
  // position.
  coming.Kill();
  coming = Engine::AnchorTo(Self(), place, Seconds);
  // Starts 330 above its place and overshoots a little before it rests. The info button works
  // again only on completion, so a new tween that replaces a killed one has to run to its end.
  coming.SetEase(Engine::Ease::OutBack).From({place.x, place.y + Above, 0}).OnComplete([this] {
    infoButton->SetInteractable(true);
  });
}

}  // namespace UI
