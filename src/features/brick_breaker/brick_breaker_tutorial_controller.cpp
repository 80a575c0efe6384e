/*
 * Leads a new player through the lessons, with the current step kept in the save data. Events on
 * the beach and closing popups both end in GoTo, which saves the step, lets the screen follow and
 * shows what belongs to it. Halt takes the explanation away but keeps the step, so OnInputEnabled
 * can go on from there. Once the tutorial is completed, these events change nothing.
 */
#include "features/brick_breaker/brick_breaker_tutorial_controller.h"

#include "app/screen_id.h"
#include "engine/canvas/canvas.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/brick_breaker/brick_breaker_gameplay_popup.h"
#include "features/brick_breaker/brick_breaker_level.h"
#include "features/brick_breaker/brick_breaker_signals.h"
#include "features/mini_games/mini_game_scene.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/frame/tutorial_popup_properties.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace Game {

COMPONENT(BrickBreakerTutorialController)

using Engine::Dispatch;
using Save = BrickBreakerEventSaveData;

namespace {

// Relies on the steps having consecutive values in the order of the lessons.
BrickBreakerTutorialStep Next(BrickBreakerTutorialStep step) {
  return static_cast<BrickBreakerTutorialStep>(static_cast<int>(step) + 1);
}

UI::BrickBreakerGameplayPopup& Screen() {
  return *UI::UIFrame::Instance()->GetScreen<UI::BrickBreakerGameplayPopup>(
      UI::ScreenId::BrickBreakerGameplayPopup);
}

}  // namespace

BrickBreakerLevel& BrickBreakerTutorialController::Level() const {
  return *Self().GetInParents<BrickBreakerLevel>();
}

// Until the tutorial is completed, aiming is open in the Aim step alone, so a throw can't disturb
// a later lesson.
bool BrickBreakerTutorialController::CanAim() const {
  return Save::IsTutorialCompleted || Save::CurrentTutorialStep == Step::Aim;
}

// From step to step

void BrickBreakerTutorialController::OnInputEnabled() {
  if (Save::IsTutorialCompleted) return;
  const Step step = Save::CurrentTutorialStep;
  // A saved step of Completed without the completed flag also begins again at Aim.
  if (step <= Step::Aim || step >= Step::Completed) return GoTo(Step::Aim);
  // What was explained isn't explained again, but the chest waits for its tap.
  GoTo(step == Step::ShowRewards ? step : Next(step));
}

void BrickBreakerTutorialController::OnBallThrown() {
  if (!Save::IsTutorialCompleted) GoTo(Step::AfterAim);
}

void BrickBreakerTutorialController::OnAllBallsStopped() {
  // Who cleared everything at once learns the rest on the next stage.
  if (Save::IsTutorialCompleted || Level().Field().IsCleared()) return;
  // Balls also come to rest during other steps; those stay as they are.
  if (Save::CurrentTutorialStep == Step::AfterAim) GoTo(Step::DestroyAllEnemies);
}

void BrickBreakerTutorialController::GoTo(Step step) {
  // Every step starts with the enemies down; DestroyAllEnemies lifts them again when it is shown.
  LiftEnemies(false);
  Save::CurrentTutorialStep = step;
  // Saved before it is shown, so a player who leaves during an explanation finds this step stored.
  // OnInputEnabled then takes the one after it, except for ShowRewards.
  SDK::SaveManager::SaveField(&Save::CurrentTutorialStep);
  Screen().FollowTutorial();
  ShowCurrentStep();
}

void BrickBreakerTutorialController::ShowCurrentStep() {
  switch (Save::CurrentTutorialStep) {
    case Step::Aim:
      return Dispatch<RequestBrickBreakerAimTutorial>(true);
    case Step::DestroyAllEnemies:
      LiftEnemies(true);
      return ShowPopup("BrickBreaker/TutorialClear", nullptr);
    case Step::CollectCannonBall:
      return ShowPopup(Level().Manager().IsInFinalPlay() ? "BrickBreaker/InfoAim" : "BrickBreaker/TutorialTickets",
                       &Screen().TicketCounter());
    case Step::ShowRewards:
      return ShowPopup("BrickBreaker/TutorialChest", &Screen().ChestButton());
    case Step::Completed:
      return Complete();
    // AfterAim shows nothing; it waits until the balls have stopped.
    default:
      return;
  }
}

void BrickBreakerTutorialController::ShowPopup(std::string_view term, Engine::Object* highlight) {
  // Each popup keeps its own number. If popup 1 is open and Halt raises the count to 2, its late
  // closing finds 2 instead of 1 and moves nothing on.
  const int mine = ++shown;
  auto popup = UI::TutorialPopupProperties::Create();
  popup.WithOnClose([self = Engine::Ref(*this), mine] {
    const auto goOn = [self, mine] {
      if (self->shown == mine) self->GoTo(Next(Save::CurrentTutorialStep));
    };
    // Not at once: who closes the game meanwhile hasn't read it.
    if (self) Engine::CallLater(0, goOn, {.owner = self});
  });
  float height = 330;
  if (highlight) {
    const Engine::Vec2 place = Engine::ScreenCanvas::Get().MiddleOf(*highlight);
    // Measured from the upper edge of the highlight: a middle at 100 and a height of 60 give 130,
    // so the arrow runs between 260 and 210 and the text stands at 460.
    const float above = place.y + highlight->Size().y / 2;
    popup.WithTransformData(*highlight).WithArrow(0, place.x, place.x, above + 130, above + 80);
    height = above + 330;
  }
  popup.WithDescription(Engine::Localise(term), height);
  // The chest waits for its tap.
  if (Save::CurrentTutorialStep != Step::ShowRewards) popup.WithCancelable(true, 1);
  Dispatch<RequestShowTutorial>(popup.Build());
}

void BrickBreakerTutorialController::Complete() {
  Save::IsTutorialCompleted = true;
  SDK::SaveManager::SaveField(&Save::IsTutorialCompleted);
  // GoTo has already made the screen follow, but before the completed flag was set.
  Screen().FollowTutorial();
  Dispatch<MiniGameTutorialCompleted>();
}

void BrickBreakerTutorialController::LiftEnemies(bool to) {
  Level().Scene().ShowTutorialCamera(to);
  if (to)
    Level().Scene().Lift(Level().Stage().Self());
  else
    Level().Scene().PutDownAll();
}

void BrickBreakerTutorialController::Halt() {
  if (Save::IsTutorialCompleted) return;
  // Counted up before the popup is hidden, so its closing can't start the next step.
  ++shown;
  LiftEnemies(false);
  Dispatch<RequestHideTutorial>();
}

}  // namespace Game
