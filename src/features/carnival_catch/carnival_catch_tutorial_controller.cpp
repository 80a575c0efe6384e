/*
 * Leads a new player from inviting a partner through the first press to changing the multiplier.
 * The current step lies in the save data, and the `On` methods move it forward only from the steps
 * they expect, so events at other times don't advance it. `GoTo` clears the screen and saves; what
 * the new step shows is drawn after that, because the texts are looked up by the saved step.
 */
#include "features/carnival_catch/carnival_catch_tutorial_controller.h"

#include <algorithm>

#include "app/screen_id.h"
#include "engine/canvas/canvas.h"
#include "engine/data/register.h"
#include "events/framework/mini_game_layers.h"
#include "features/carnival_catch/carnival_catch_level.h"
#include "features/mini_games/mini_game_scene.h"
#include "features/mini_games/mini_game_signals.h"
#include "features/mini_games/mini_game_tutorial.h"
#include "ui/frame/ui_frame.h"
#include "ui/widgets/custom_button.h"

namespace Game {

RECORD(CarnivalCatchTutorialStepPayload)
DATA_ASSET(CarnivalCatchTutorialSteps)
COMPONENT(CarnivalCatchTutorialController)

using Engine::Dispatch;
using Save = CarnivalCatchEventSaveData;
using SDK::SaveManager;

// Looked up at each call and used without a check, so the controller must sit below a level.
CarnivalCatchLevel& CarnivalCatchTutorialController::Level() const {
  return *Self().GetInParents<CarnivalCatchLevel>();
}

UI::MiniGameTutorialView& CarnivalCatchTutorialController::View() const {
  return UI::MiniGameTutorialView::Of(UI::ScreenId::CarnivalCatchGameplayPopup);
}

// From step to step

bool CarnivalCatchTutorialController::IsAt(Step step) const {
  return !Save::IsTutorialCompleted && Save::CurrentTutorialStep == step;
}

// Clears first, so a caller must show its hints after this call. Step and flag are saved together,
// and the end is announced only after that.
void CarnivalCatchTutorialController::GoTo(Step step) {
  Clear();
  SaveManager::SaveTogether([step] {
    Save::CurrentTutorialStep = step;
    Save::IsTutorialCompleted = step == Step::Completed;
    SaveManager::SaveField<Save>({"CurrentTutorialStep", "IsTutorialCompleted"});
  });
  if (step == Step::Completed) Dispatch<MiniGameTutorialCompleted>();
}

// Also resumes a tutorial that was left. A new player goes from `None` to `InviteForce` and sees
// the invitation; one saved at `InviteForce` who has a partner by now moves on to `AfterInvite`
// and is pointed to that partner.
void CarnivalCatchTutorialController::StartLevel() {
  Clear();
  if (Save::IsTutorialCompleted) return;
  Dispatch<MiniGameTutorialStarted>();
  const bool hasPartner = Save::CurrentStageData.MatchCount() > 0;
  if (IsAt(Step::None)) GoTo(Step::InviteForce);
  if (IsAt(Step::InviteForce) && hasPartner) GoTo(Step::AfterInvite);
  if (IsAt(Step::InviteForce))
    ShowInvite();
  else if (hasPartner)
    ShowPartner();
}

// Announces the end so that whoever heard the start is released, but leaves the saved step alone,
// so `StartLevel` can go on from there.
void CarnivalCatchTutorialController::Halt() {
  Clear();
  if (!Save::IsTutorialCompleted) Dispatch<MiniGameTutorialCompleted>();
}

void CarnivalCatchTutorialController::OnInviting() {
  if (!IsAt(Step::InviteForce)) return;
  GoTo(Step::AfterInvite);
  // Undoes the lock that `ShowInvite` put on the platform.
  Level().Platform().SetInteractable(true);
}

void CarnivalCatchTutorialController::OnPartnerCame() {
  if (!Save::IsTutorialCompleted) ShowPartner();
}

void CarnivalCatchTutorialController::OnMachineOpened() { Clear(); }

void CarnivalCatchTutorialController::OnMachineReady() {
  if (Save::IsTutorialCompleted) return;
  // `InviteForce` is accepted too, since an open machine means that there is a partner.
  if (IsAt(Step::AfterInvite) || IsAt(Step::InviteForce)) GoTo(Step::TapPress);
  // The player may have left after the press, before the catch was over; the tutorial then goes on
  // with the multiplier.
  if (IsAt(Step::AfterPress)) GoTo(Step::TapMultiplier);
  ShowMachine();
}

void CarnivalCatchTutorialController::OnMachineClosed() {
  Clear();
  if (!Save::IsTutorialCompleted) ShowPartner();
}

void CarnivalCatchTutorialController::OnPressed() {
  // `GoTo` takes the hints away while the claw works; `OnCatchOver` brings the next ones.
  if (IsAt(Step::TapPress)) GoTo(Step::AfterPress);
}

void CarnivalCatchTutorialController::OnCatchOver() {
  // Later catches end here, so the multiplier isn't explained anew after each.
  if (!IsAt(Step::AfterPress)) return;
  GoTo(Step::TapMultiplier);
  ShowMachine();
}

void CarnivalCatchTutorialController::OnMultiplierChanged() {
  if (IsAt(Step::TapMultiplier)) GoTo(Step::Completed);
}

// What the steps show

void CarnivalCatchTutorialController::Clear() {
  hand->SetActive(false);
  // Without this `FitScreen` would put the old text back.
  explained = nullptr;
  View().HideAll();
  Level().Scene().PutDownAll();
  Level().Scene().ShowTutorialCamera(false);
}

// Brings the thing before the darkened scene. `explained` must be set before `FitScreen`, which
// does nothing without it.
void CarnivalCatchTutorialController::Explain(Engine::Object& thing) {
  Level().Scene().ShowTutorialCamera(true);
  Level().Scene().Lift(thing);
  View().Darken(true);
  explained = thing;
  FitScreen();
}

// Places the text for the current step, and can be called again when the screen's size changes. A
// step without an entry in the table shows no text.
void CarnivalCatchTutorialController::FitScreen() {
  const auto* said = steps->tutorialStepPayloadTable.Find(Save::CurrentTutorialStep);
  if (!explained || !said) return;
  if (const float room = CarnivalCatchLevel::RoomBeside(); room > 0) {
    constexpr float Height = 0.46f, Margin = 20, Widest = 600;
    // The text stands in the middle of the free strip at the right. With room 400 on a screen 2000
    // wide, `fromEdge` is 0.1, so it is centred at 0.9 and is 400 - 40 = 360 wide.
    const float fromEdge = room / 2 / Engine::ScreenCanvas::Get().Size().x;
    return View().Describe(said->description, {1 - fromEdge, Height}, {std::min(room - 2 * Margin, Widest), 250});
  }
  // With no room beside, the text is centred across the screen, at a height that follows the
  // explained thing by the step's own offset.
  const float height = Level().Scene().ToView({0, explained->Position().y + said->descriptionYOffset}).y;
  View().Describe(said->description, {0.5f, height}, {720, 190});
}

void CarnivalCatchTutorialController::PointAt(const Engine::Object& thing, Engine::Vec2 offset, bool isLifted) {
  const Engine::Vec3 place = thing.Position();
  // The hand keeps its own depth and only changes its layer, to be drawn with a lifted thing or
  // with the usual controls.
  hand->SetPosition({place.x + offset.x, place.y + offset.y, hand->Position().z});
  hand->SetLayer(isLifted ? MiniGameLayers::MiniGameTutorialLayer : MiniGameLayers::MiniGameUI);
  hand->SetActive(true);
}

void CarnivalCatchTutorialController::ShowInvite() {
  auto& platform = Level().Platform();
  Engine::Object& add = platform.Partner(0).AddButton().Self();
  // The whole platform is locked first and its first partner opened after that, which leaves the
  // invitation as the way on.
  platform.SetInteractable(false);
  platform.Partner(0).SetInteractable(true);
  Explain(add);
  PointAt(add, {}, true);
}

// Only a hint: nothing is darkened or lifted, and no text appears.
void CarnivalCatchTutorialController::ShowPartner() {
  PointAt(Level().Platform().Partner(0).CardButton().Self(), {0.6f, -0.2f}, false);
}

void CarnivalCatchTutorialController::ShowMachine() {
  CarnivalCatchMachineController& machine = Level().Machine();
  // Any step but `TapPress` shows the multiplier's button, so the step must be set before this
  // call.
  const bool isPress = IsAt(Step::TapPress);
  Engine::Object& button = (isPress ? machine.PressButton() : machine.MultiplierButton()).Self();
  Explain(button);
  if (isPress) Level().Scene().Lift(machine.TicketCount());
  PointAt(button, {0, -0.1f}, true);
}

}  // namespace Game
