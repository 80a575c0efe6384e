/*
 * Joins the common mini-game screen to the cauldron's signals: the level tells what happened, and
 * the popup shows the notice, the farewell or the changed rewards button. When the event ends in
 * play, congratulation and way out come as two signals. When the level starts already completed
 * only the second one comes, so ShowWayOut then does both.
 */
#include "features/cauldron/cauldron_gameplay_popup.h"

#include "app/audio_manager.h"
#include "engine/canvas/canvas.h"
#include "engine/data/register.h"
#include "features/cauldron/cauldron_signals.h"
#include "features/mini_games/mini_game_widgets.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(CauldronGameplayPopup)

void CauldronGameplayPopup::OnCreate() {
  MiniGameGameplayPopup::OnCreate();
  Listen<Game::CauldronSameOrderAttempted>([this] { orderAlreadyTriedUIInfoAnimation->Show(); });
  Listen<Game::CauldronEventBeforeCloseAnimationPoint>([this] { farewell->ShowCongratulation(); });
  Listen<Game::CauldronEventCompletedAnimationPoint>(&CauldronGameplayPopup::ShowWayOut);
  Listen<Game::CauldronRewardButtonChanged>([this](bool isOn, float height) {
    showRewardsButton->SetInteractable(isOn);
    // The height is a share of the canvas: 0.25 on a canvas 2000 high puts the button at 500.
    showRewardsButton->Self().SetAnchoredPosition({0, height * Engine::ScreenCanvas::Get().Size().y});
  });
}

void CauldronGameplayPopup::On_UIOpen() {
  if (!IsSeenAgain()) farewell->Hide();
  orderAlreadyTriedUIInfoAnimation->Hide();
  MiniGameGameplayPopup::On_UIOpen();
}

// On low screens the middle belongs to the prize over the pot.
void CauldronGameplayPopup::OnRectChanged() {
  constexpr float LowScreen = 1700;
  const bool isLow = Engine::ScreenCanvas::Get().Size().y < LowScreen;
  Engine::Object& timer = timerWidget->Self();
  // The position counts from the anchor, so both have to change together.
  const Engine::Vec2 anchor{isLow ? 0.f : 0.5f, 1};
  timer.SetAnchors(anchor, anchor);
  timer.SetAnchoredPosition({isLow ? 330.f : 0.f, timer.AnchoredPosition().y});
}

void CauldronGameplayPopup::ShowWayOut(bool isFromLevelStart) {
  if (isFromLevelStart) farewell->ShowCongratulation();
  Game::PlaySound(Game::AudioEnum::CauldronEventFinished);
  farewell->ShowWayOut(isFromLevelStart ? 0.5f : 1.5f);
}

void CauldronGameplayPopup::OnLevelHalt() { farewell->Hide(); }

}  // namespace UI
