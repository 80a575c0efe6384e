/*
 * Connects the screen with the level by signals: OnCreate subscribes once, and the handlers hand
 * the news to the ball counter, the chest button, the tutorial hints and the farewell. On_UIOpen
 * sets the same widgets from what is saved, without animation, so the signals only have to carry
 * what changes afterwards. A chest button change takes two signals: one fills its bar when a stage
 * is won, a later one swaps the chest.
 */
#include "features/brick_breaker/brick_breaker_gameplay_popup.h"

#include <algorithm>

#include "app/game_event_types.h"
#include "economy/rewards/reward_show.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "features/brick_breaker/brick_breaker_event_data.h"
#include "features/brick_breaker/brick_breaker_reward_button.h"
#include "features/brick_breaker/brick_breaker_signals.h"
#include "features/mini_games/mini_game_screens.h"
#include "features/mini_games/mini_game_signals.h"
#include "features/mini_games/mini_game_widgets.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(BrickBreakerAimTutorialWidget)
COMPONENT(BrickBreakerGameplayPopup)

using Save = Game::BrickBreakerEventSaveData;

// How to aim

void BrickBreakerAimTutorialWidget::Show() {
  // A second call would start the fade from 0 again and let the background flash.
  if (Self().IsActive()) return;
  Self().SetActive(true);
  bgFadeTween = Engine::FadeTo(*fadeBGImage, 0.5f, 0.6f).From(0);
}

void BrickBreakerAimTutorialWidget::Hide() {
  // A fade left running would go on with a hidden image and meet the one that the next Show
  // starts.
  bgFadeTween.Kill();
  Self().SetActive(false);
}

// The screen

Engine::Object& BrickBreakerGameplayPopup::ChestButton() const { return nextChest->Self(); }

void BrickBreakerGameplayPopup::OnCreate() {
  MiniGameGameplayPopup::OnCreate();
  Listen<Game::RequestBrickBreakerAimTutorial>([this](bool isOn) {
    if (isOn)
      aimTutorial->Show();
    else
      aimTutorial->Hide();
  });
  Listen<Game::BrickBreakerChestTapAnimation>([this](bool isOn) { tutorialTapWidget->SetActive(isOn); });
  Listen<Game::BrickBreakerMidChestItemEarnAnimation>([this](const std::vector<Game::RewardData>& rewards) {
    ShowRewardsFrom(*chestPlace, Self(), rewards, {.place = Engine::Vec2(0, 190), .scale = 1.1f, .gap = 230});
  });
  // The signal carries the new total, not what was added, so the text can simply be replaced.
  Listen<Game::BrickBreakerThrowAmountUpdated>([this](int balls) {
    ballCollectedParticle->Play();
    ShowThrowAmount(balls);
    Engine::PunchScale(*ballImageTransform, {0.3f, 0.3f, 0}, 0.35f, 2);
  });
  Listen<Game::BrickBreakerStageCompleted>([this] {
    nextChest->UpdateProgressWithAnimation();
    ShowStage();
  });
  // Comes when the wave has covered the opened chest. Until then the button keeps the old chest
  // with its full bar.
  Listen<Game::RewardWaveAnimationCompleted>([this] { nextChest->UpdateButtonWithAnimation(); });
  Listen<Game::BrickBreakerEventCompleted>([this](bool isFromLevelStart) {
    farewell->ShowCongratulation();
    farewell->ShowWayOut(isFromLevelStart ? 0.5f : 1.5f);
    eventCompletedParticles->Play();
  });
}

void BrickBreakerGameplayPopup::On_UIOpen() {
  // A screen that is seen again keeps its farewell, as no signal would bring it back.
  if (!IsSeenAgain()) farewell->Hide();
  aimTutorial->Hide();
  tutorialTapWidget->SetActive(false);
  ShowStage();
  ShowThrowAmount(Save::CannonThrowAmount);
  nextChest->InitializeButton();
  FollowTutorial();
  MiniGameGameplayPopup::On_UIOpen();
}

void BrickBreakerGameplayPopup::FollowTutorial() {
  using Step = Game::BrickBreakerTutorialStep;
  const bool isCompleted = Save::IsTutorialCompleted;
  // True from the first step after AfterAim on. Before that, neither tickets nor the chest are
  // there to distract from aiming.
  const bool hasShot = isCompleted || Save::CurrentTutorialStep > Step::AfterAim;
  ticketCounter->SetActive(hasShot);
  nextChest->Self().SetActive(hasShot);
  showRewardsButton->SetInteractable(isCompleted || Save::CurrentTutorialStep == Step::ShowRewards);
  infoButton->Self().SetActive(isCompleted);
  // Who can't even begin isn't kept.
  const auto* game = FindMiniGame(GetScreenId());
  // Without a ticket the player can't make the throw that the tutorial waits for, so the close
  // button has to be there. With one ticket at Aim it stays away until the tutorial is completed.
  const bool isStuck = game && game->GetTicketCount() == 0 && Save::CurrentTutorialStep <= Step::Aim;
  SetCloseButtonActivity(isCompleted || isStuck);
}

void BrickBreakerGameplayPopup::ShowStage() {
  const auto* game = FindMiniGame(Game::MiniGameType::DuneRampart);
  if (!game) return;
  // The index counts from 0 and moves past the last stage when that is won: of 10 stages, index 10
  // would read as 11 without the limit.
  const int stage = std::min(game->CurrentStageIndex() + 1, game->StageCount());
  waveInfoText->SetParameter("CURRENT_STAGE", std::to_string(stage));
  waveInfoText->SetParameter("TOTAL_STAGE", std::to_string(game->StageCount()));
}

void BrickBreakerGameplayPopup::ShowThrowAmount(int balls) { throwCountText->SetText("x" + std::to_string(balls)); }

void BrickBreakerGameplayPopup::OnLevelHalt() {
  farewell->Hide();
  aimTutorial->Hide();
  nextChest->Halt();
}

}  // namespace UI
