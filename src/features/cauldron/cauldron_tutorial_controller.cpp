#include "features/cauldron/cauldron_tutorial_controller.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/haptic_helper.h"
#include "app/screen_id.h"
#include "engine/core/world.h"
#include "engine/data/register.h"
#include "features/cauldron/cauldron_level.h"
#include "features/cauldron/cauldron_row_controller.h"
#include "features/cauldron/cauldron_signals.h"
#include "features/mini_games/mini_game_scene.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/frame/ui_frame.h"

namespace Game {

COMPONENT(CauldronTutorialController)

using Engine::Dispatch;
using Save = CauldronEventSaveData;
using SDK::SaveManager;
using Step = CauldronTutorialStep;

namespace {

bool IsUnstick(Step step) { return step >= Step::unstick_tutorial_started && step < Step::tutorial_completed; }

/// As analytics count them.
int ToStepNumber(Step step) {
  return static_cast<int>(step) - (IsUnstick(step) ? static_cast<int>(Step::unstick_tutorial_started) : -1);
}

}  // namespace

void CauldronTutorialController::OnCreate() {
  Listen<MiniGameTapForNextStep>([this] {
    if (IsRunning()) OnTapForNextStep();
  });
  Listen<MiniGameRewardPopupClicked>([this] {
    if (IsRunning() && step == Step::rewardbar_indication) ChangeStep(Step::rewards_popup), Activate();
  });
  Listen<MiniGameRewardInfoPopupClosed>([this] {
    if (IsRunning() && step == Step::rewards_popup) ChangeStep(Step::indicate_ticket_collection), Activate();
  });
}

CauldronLevel& CauldronTutorialController::Level() const { return *Self().GetInParents<CauldronLevel>(); }

UI::MiniGameTutorialView& CauldronTutorialController::View() const {
  return UI::MiniGameTutorialView::Of(UI::ScreenId::CauldronGameplayPopup);
}

const TutorialStepData& CauldronTutorialController::Data() const {
  static const TutorialStepData none;
  const auto* data = tutorialData->stepDataTable.Find(step);
  return data ? *data : none;
}

// From step to step

void CauldronTutorialController::StartLevel() {
  step = Step::tutorial_completed;
  if (Save::IsTutorialCompleted) return;
  step = Save::CurrentTutorialStep;
  // The list of prizes isn't open any more, and what isn't known begins anew.
  if (step == Step::rewards_popup) step = Step::rewardbar_indication;
  if (step < Step::introduction_started || step > Step::indicate_ticket_collection)
    step = Step::introduction_started;
  // Only a judged row can be explained.
  const bool isJudged = Level().Manager().Stage().LastRow() > 0;
  if (!isJudged && step > Step::first_description) step = Step::introduction_started;
  if (isJudged && step <= Step::first_description) step = Step::correct_place_indication;
  Begin();
  if (step == Step::introduction_started) ChangeStep(Step::first_description);
  Activate();
}

void CauldronTutorialController::Begin() {
  Level().Scene().ShowTutorialCamera(true);
  Dispatch<MiniGameTutorialStarted>();
  View().Darken(true);
}

void CauldronTutorialController::ChangeStep(Step to, bool isSaved) {
  HapticHelper::Play(HapticType::LightImpact);
  TallybirdEventHelper::SendCauldronTutorialEvent(ToStepNumber(step), NameOf(step),
                                                  IsUnstick(step) ? "cauldron_unstick" : "cauldron");
  step = to;
  if (!isSaved) return;
  Save::CurrentTutorialStep = to;
  SaveManager::SaveField(&Save::CurrentTutorialStep);
}

void CauldronTutorialController::Activate() {
  ClearIndicators();
  Level().Scene().PutDownAll();
  PlaceRewardButton();
  switch (step) {
    case Step::first_description:
      return ShowFirstRow();
    case Step::correct_place_indication:
      return ShowJudged({0});
    case Step::wrong_place_indication:
      return ShowJudged({1, 2});
    case Step::rewardbar_indication:
      return ShowRewardBar();
    case Step::rewards_popup:
      View().HideDescription();
      return View().Darken(false);
    case Step::indicate_ticket_collection:
      return ShowTickets();
    default:
      return;
  }
}

void CauldronTutorialController::OnTapForNextStep() {
  switch (step) {
    case Step::correct_place_indication:
      ChangeStep(Step::wrong_place_indication);
      return Activate();
    case Step::wrong_place_indication:
      ChangeStep(Step::rewardbar_indication);
      return Activate();
    case Step::indicate_ticket_collection:
      return Complete();
    case Step::unstick_tutorial_first_step:
      return ChangeStep(Step::unstick_tutorial_second_step, false);
    default:
      return;
  }
}

void CauldronTutorialController::Complete() {
  SaveManager::SaveTogether([&] {
    Save::IsTutorialCompleted = true;
    SaveManager::SaveField(&Save::IsTutorialCompleted);
    ChangeStep(Step::tutorial_completed);
  });
  CleanUp();
}

void CauldronTutorialController::CleanUp() {
  ClearIndicators();
  View().HideDescription();
  View().Darken(false);
  Level().Scene().PutDownAll();
  Level().Scene().ShowTutorialCamera(false);
  Dispatch<MiniGameTutorialCompleted>();
  PlaceRewardButton();
}

void CauldronTutorialController::Halt() {
  ClearIndicators();
  View().HideAll();
  Level().Scene().PutDownAll();
  Level().Scene().ShowTutorialCamera(false);
  if (step != Step::tutorial_completed) Dispatch<MiniGameTutorialCompleted>();
  step = Step::tutorial_completed;
}

void CauldronTutorialController::PlaceRewardButton() const {
  Dispatch<CauldronRewardButtonChanged>(Save::IsTutorialCompleted || step == Step::rewardbar_indication,
                                        Level().Scene().ToView(Level().RewardBar().Position()).y);
}

// What the steps show

void CauldronTutorialController::PointAt(Engine::Vec2 place, bool pointsDown) {
  auto* indicator = indicatorTemplate.Build<UI::MiniGameTutorialIndicator>(&Self());
  indicator->Show({place.x, place.y + Data().indicationYOffset}, pointsDown);
  indicators.emplace_back(indicator);
}

void CauldronTutorialController::ClearIndicators() {
  for (const auto& indicator : std::exchange(indicators, {}))
    if (indicator) indicator->Self().Destroy();
}

void CauldronTutorialController::Describe(Engine::Vec2 place, bool centred) {
  Engine::Vec2 view = Level().Scene().ToView({place.x, place.y + Data().descriptionYOffset});
  if (centred) view.x = 0.5f;
  const bool isTooLate = step == Step::indicate_ticket_collection && Level().Manager().IsInFinalPlay();
  View().Describe(isTooLate ? "TicketsLeft/StillValid" : Data().description, view, Data().size);
}

void CauldronTutorialController::ShowFirstRow() {
  CauldronRow& stools = Level().InputRow();
  // Slot by slot: what comes later into these rows isn't a part of the explanation.
  for (const CauldronRow* row : {&stools, &Level().Rows().LastRow()})
    for (int slot = 0; slot < row->Count(); ++slot) Level().Scene().Lift(row->SlotAt(slot));
  for (int slot = 0; slot < stools.Count(); ++slot)
    if (stools.ItemAt(slot)) PointAt(stools.SlotAt(slot).Position(), true);
  // Three tickets go there.
  Level().Scene().Lift(Level().TicketCounter());
  Describe(stools.Self().Position(), true);
}

void CauldronTutorialController::ShowJudged(const std::vector<int>& slots) {
  CauldronRow& row = Level().Rows().Row(0);
  Engine::Vec2 middle;
  for (const int slot : slots) {
    Level().Scene().Lift(row.SlotAt(slot));
    const Engine::Vec2 place = row.SlotAt(slot).Position();
    PointAt(place, false);
    middle += place / static_cast<float>(slots.size());
  }
  Describe(middle);
  View().WaitForTap();
}

void CauldronTutorialController::ShowRewardBar() {
  Engine::Object& bar = Level().RewardBar();
  Level().Scene().Lift(bar);
  PointAt({0, bar.Position().y}, false);
  Describe(bar.Position(), true);
}

void CauldronTutorialController::ShowTickets() {
  Engine::Object& counter = Level().TicketCounter();
  View().Darken(true);
  Level().Scene().Lift(counter);
  PointAt(counter.Position(), false);
  Describe(counter.Position());
  View().WaitForTap();
}

// The board

bool CauldronTutorialController::CanSelect() const { return step != Step::unstick_tutorial_second_step; }

bool CauldronTutorialController::CanUnselect(const CauldronRowItem& item) const {
  return step != Step::unstick_tutorial_second_step || itemToUnselect == &item;
}

bool CauldronTutorialController::ShouldManipulateForFirstTutorial() const {
  return step == Step::first_description;
}

void CauldronTutorialController::OnItemSelected() {
  if (step != Step::first_description) return;
  View().HideDescription();
  for (const auto& indicator : indicators)
    if (indicator) indicator->Hide();
  // Judged by now: it is shown when the next row stands.
  if (Level().Manager().Stage().LastRow() > 0) ChangeStep(Step::correct_place_indication);
}

void CauldronTutorialController::OnRowCreated() {
  if (step == Step::correct_place_indication) Activate();
}

bool CauldronTutorialController::CanShowUnstickTutorial() const {
  return CauldronEventRemoteConfig::CauldronUnstickTutorialEnabled && !Save::HasShownUnstickTutorial &&
         Save::IsTutorialCompleted && step == Step::tutorial_completed;
}

Engine::Task<> CauldronTutorialController::ShowUnstickTutorial(Engine::Ref<CauldronRowItem> item, int slot,
                                                               int triedRow) {
  CauldronRowController& rows = Level().Rows();
  itemToUnselect = item;
  step = Step::unstick_tutorial_started;
  ChangeStep(Step::unstick_tutorial_first_step, false);
  rows.SetCanDrag(false);
  Begin();
  co_await rows.ShowRow(triedRow);
  const auto show = [&](Engine::Object& thing) {
    ClearIndicators();
    Level().Scene().PutDownAll();
    Level().Scene().Lift(thing);
    PointAt(thing.Position(), true);
    Describe(thing.Position());
  };
  show(rows.Row(triedRow).SlotAt(slot));
  View().WaitForTap();
  co_await Engine::Until([this] { return step != Step::unstick_tutorial_first_step; });
  View().HideDescription();
  co_await rows.ShowLastRow(0.4f);
  show(rows.LastRow().SlotAt(slot));
  Level().AllowInput(true);
}

void CauldronTutorialController::OnItemUnselected() {
  if (step != Step::unstick_tutorial_second_step) return;
  Save::HasShownUnstickTutorial = true;
  SaveManager::SaveField(&Save::HasShownUnstickTutorial);
  ChangeStep(Step::tutorial_completed, false);
  Level().Rows().SetCanDrag(true);
  CleanUp();
}

}  // namespace Game
