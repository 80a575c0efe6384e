/*
 * Leads the player through the first search as one routine that acts on the saved tutorial step.
 * StartTutorial first moves a half-finished step on and then starts Run, which calls the coroutine
 * for the current step, lets it finish and reads the step again. Popups go through Show, which
 * returns once the popup is closed. This class never saves a result step itself: while it points
 * at a clue, it waits for the saved step to be changed from outside. Halt must be able to end all
 * this at any moment.
 */
#include "features/clue_hunt/clue_hunt_tutorial_controller.h"

#include "app/screen_id.h"
#include "engine/canvas/canvas.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/clue_hunt/clue_hunt_avatar_area_controller.h"
#include "features/clue_hunt/clue_hunt_clue_area_controller.h"
#include "features/clue_hunt/clue_hunt_level.h"
#include "features/clue_hunt/clue_hunt_tutorial_header_panel.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/ui_anchored_position_yoyo_animation.h"

namespace Game {

RECORD(ClueHuntTutorialStepPayload)
DATA_ASSET(ClueHuntTutorialSteps)

}  // namespace Game

namespace UI {

COMPONENT(ClueHuntTutorialController)

using Engine::Task;
using Engine::Vec2;
using Game::ClueHuntTutorialStepPayload;
using Save = Game::ClueHuntEventSaveData;
using Builder = TutorialPopupProperties::Builder;

namespace {

/// The level of the explanation asks these.
constexpr int FirstClue = 21, SecondClue = 24, LastClue = 9;

/// From the middle of the screen.
Vec2 PlaceOf(const Engine::Object& object) { return Engine::ScreenCanvas::Get().MiddleOf(object); }

/// The middle of its lower edge.
Vec2 LowerEdgeOf(const Engine::Object& object) {
  // The lower edge is taken in the object's own space and then converted, so scale and parents are
  // accounted for. Taking off half the screen size moves the origin from the corner to the middle,
  // as in PlaceOf.
  const auto& screen = Engine::ScreenCanvas::Get();
  const Engine::Rect own = object.LocalRect();
  return screen.WorldToCanvas(object.ToWorld().Apply({own.Center().x, own.y})) - screen.Size() / 2;
}

/// Where words stand below an arrow that points at it.
float PlaceBelow(const Engine::Object& object) { return LowerEdgeOf(object).y - 330; }

/// From below.
void PointAt(Builder& tip, const Engine::Object& object) {
  // The arrow's tip moves between 80 and 120 below the object's lower edge.
  const Vec2 place = LowerEdgeOf(object) - Vec2{0, 80};
  tip.WithArrow(180, place.x, place.x, place.y - 40, place.y);
}

}  // namespace

void ClueHuntTutorialController::OnCreate() { tutorialIndicator->Self().SetActive(false); }

// A step without an entry in the table gets an empty payload. It is static because a reference to
// it is returned.
const ClueHuntTutorialStepPayload& ClueHuntTutorialController::Payload() const {
  static const ClueHuntTutorialStepPayload none;
  const auto* payload = steps->tutorialStepPayloadTable.Find(Save::CurrentTutorialStep);
  return payload ? *payload : none;
}

void ClueHuntTutorialController::SetStep(Step to) const {
  Save::CurrentTutorialStep = to;
  SDK::SaveManager::SaveField(&Save::CurrentTutorialStep);
}

bool ClueHuntTutorialController::IsExplainingAnswer() const {
  const Step step = Save::CurrentTutorialStep;
  return !Save::IsTutorialCompleted && (step == Step::first_clue_result || step == Step::second_clue_result);
}

// From step to step

void ClueHuntTutorialController::StartTutorial(Game::ClueHuntLevel& of) {
  // Stops an earlier run first, so that two routines never work on the same step and the same
  // popup.
  Halt();
  if (Save::IsTutorialCompleted) return;
  level = of;
  // Whoever comes back sees what the last answer did.
  if (Save::CurrentTutorialStep < Step::first_clue_investigation) SetStep(Step::first_clue_investigation);
  // A result step is skipped on return, because its explanation belongs to the moment the answer
  // appears. Who left during second_clue_result, for example, goes on at rewards_popup.
  if (Save::CurrentTutorialStep == Step::first_clue_result) SetStep(Step::second_clue_investigation);
  if (Save::CurrentTutorialStep == Step::second_clue_result) SetStep(Step::rewards_popup);
  running = StartRoutine(Run());
}

// Also runs at the start of each StartTutorial, so it has to work when nothing is running. The
// hide request is sent only if a popup of this class is open, and the flag is cleared in the same
// step so that it isn't sent twice.
void ClueHuntTutorialController::Halt() {
  running.Stop();
  tutorialIndicator->Self().SetActive(false);
  tutorialHeaderPanel->CloseAtOnce();
  if (std::exchange(isTipShown, false)) Engine::Dispatch<Game::RequestHideTutorial>();
}

Task<> ClueHuntTutorialController::Run() {
  co_await Engine::EndOfFrame();  // everything has its place
  while (!Save::IsTutorialCompleted) {
    switch (Save::CurrentTutorialStep) {
      case Step::first_clue_investigation:
        co_await PointAtClue(FirstClue);
        break;
      case Step::second_clue_investigation:
        co_await PointAtClue(SecondClue);
        break;
      case Step::first_clue_result:
      case Step::second_clue_result:
        co_await ExplainAnswer();
        break;
      case Step::rewards_popup:
        co_await PointAtRewards();
        break;
      case Step::collect_clues:
        co_await PointAtTickets();
        break;
      // Takes in final_header_description and any step not named above. WaitForClue returns only
      // when the tutorial is completed, so the loop ends after it.
      default:
        SetStep(Step::final_header_description);
        co_await WaitForClue();
    }
  }
  tutorialIndicator->Self().SetActive(false);
  tutorialHeaderPanel->HandleHeaderDispose();
}

// The text belongs to the step saved at the time of the call, so a tip has to be built before
// SetStep moves on.
Builder ClueHuntTutorialController::Tip(float y) const {
  return TutorialPopupProperties::Create()
      .WithDescription(Engine::Localise(Payload().Description), y)
      .WithOpenAnimationDisabled(true);
}

Task<> ClueHuntTutorialController::Show(Builder tip) {
  // Who has opened the rules meanwhile, or is asked whether to leave, isn't disturbed.
  co_await Engine::Until(
      [] { return UIFrame::Instance()->GetCurrentWindowId() == ScreenId::ClueHuntGameplayPopup; });
  // The popup's close callback completes what is awaited below. The flag is set before the request
  // goes out, so that Halt can take the popup away from then on.
  auto [closed, completion] = Engine::Pending<bool>();
  tip.WithOnClose([answer = completion] { answer(true); });
  isTipShown = true;
  Engine::Dispatch<Game::RequestShowTutorial>(tip.Build());
  co_await closed;
  co_await Engine::NextFrame{};  // who closes the game meanwhile hasn't read it
  isTipShown = false;
}

float ClueHuntTutorialController::PlaceBelowClues() const {
  const Engine::Object& panel = clueAreaController->Self();
  // The panel's upper edge less the height of the clues gives their lower end, and the words stand
  // 190 below it. The maximum keeps them at least 130 above the screen's lower edge: on a canvas
  // 1920 high they never go below -830.
  const float lowest = PlaceOf(panel).y + panel.Size().y / 2 - clueAreaController->Height();
  return std::max(lowest - 190, 130 - Engine::ScreenCanvas::Get().Size().y / 2);
}

// The steps

Task<> ClueHuntTutorialController::PointAtClue(int clue) {
  // Remembered before the first wait, so that a change during the tip is noticed as well.
  const Step step = Save::CurrentTutorialStep;
  // What can't be paid isn't asked for: nothing else could be touched then.
  co_await Engine::Until([this] { return level && level->CanPay(); });
  tutorialHeaderPanel->HandlePrepareHeader(Payload().Header, false);
  // Without the item, or with the clue already open, there is nothing to point at, and only the
  // wait for the next step remains.
  if (const ClueItem* item = clueAreaController->Find(clue); item && level->Stage().IsClosed(clue)) {
    Builder tip = Tip(PlaceBelowClues());
    tip.WithTransformData(item->Self()).WithTransformData(*avatarLight);
    PointAt(tip, item->Self());
    co_await Show(tip);
  }
  co_await Engine::Until([step] { return Save::CurrentTutorialStep != step; });
  tutorialHeaderPanel->HandleHeaderDispose();
}

Task<> ClueHuntTutorialController::ExplainAnswer() {
  // No other clue may be opened while this answer is explained, since the tip and the avatars are
  // about the last one asked. The clues are released again just before the next step is saved.
  clueAreaController->SetInteractables(false);
  co_await Engine::Seconds(0.9f);  // the answer comes
  Builder tip = Tip(PlaceBelowClues());
  tip.WithTransformData(*avatarLight).WithAutoClose(4).WithCancelable(true, 1.5f);
  // Needs at least one opened clue, because back() on an empty list is undefined. A result step
  // implies one.
  if (const ClueItem* asked = clueAreaController->Find(level->Stage().selectedClueOrders.back()))
    tip.WithTransformData(asked->Self());
  avatarAreaController->PlayAvatarFadeAnimations(*level);
  // The tip is started on its own so that the avatars can be updated 0.4 seconds later while it is
  // still open. The same task is awaited afterwards, and the step moves on only once the tip has
  // been closed.
  const Task<> shown = Show(tip);
  StartRoutine(shown);  // nobody reads it once this screen is gone
  co_await Engine::Seconds(0.4f);
  avatarAreaController->UpdateAvatarItems(*level);
  co_await shown;
  clueAreaController->SetInteractables(true);
  SetStep(Save::CurrentTutorialStep == Step::first_clue_result ? Step::second_clue_investigation
                                                               : Step::rewards_popup);
}

Task<> ClueHuntTutorialController::PointAtRewards() {
  Builder tip = Tip(PlaceBelow(*rewardsButton));
  tip.WithTransformData(*rewardsButton);
  PointAt(tip, *rewardsButton);
  auto [seen, completion] = Engine::Pending<bool>();
  // Listens before the tip is shown, so that the rewards popup may close before or after the tip
  // without being missed. Both must have happened before the step is saved.
  Engine::Connection closed = Listen<Game::MiniGameRewardInfoPopupClosed>([answer = completion] { answer(true); });
  co_await Show(tip);
  co_await seen;
  closed.Disconnect();
  SetStep(Step::collect_clues);
}

Task<> ClueHuntTutorialController::PointAtTickets() {
  const float place = PlaceBelow(*ticketCounter);
  Builder tip = Tip(place);
  // In the final play another text replaces the step's own, at the same height.
  if (level->Manager().IsInFinalPlay()) tip.WithDescription(Engine::Localise("ClueHunt/InfoAsk"), place);
  tip.WithTransformData(*ticketCounter).WithCancelable(true);
  PointAt(tip, *ticketCounter);
  co_await Show(tip);
  SetStep(Step::final_header_description);
}

Task<> ClueHuntTutorialController::WaitForClue() {
  tutorialHeaderPanel->HandlePrepareHeader(Payload().Header, true);
  const ClueItem* item = clueAreaController->Find(LastClue);
  // Decided once, on entry. It also guards the item used in the loop, which is read only when this
  // is true.
  const bool isClosed = item && level->Stage().IsClosed(LastClue);
  tutorialIndicator->Self().SetActive(isClosed);
  while (!Save::IsTutorialCompleted) {
    const Vec2 place = isClosed ? LowerEdgeOf(item->Self()) - Vec2{0, 80} : Vec2{};
    // The ends are set anew in each frame so that the indicator stays below the clue when the
    // layout moves.
    tutorialIndicator->SetEnds(place - Vec2{0, 40}, place);
    co_await Engine::NextFrame{};  // the window may change
  }
}

}  // namespace UI
