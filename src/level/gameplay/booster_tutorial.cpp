/*
 * Leads the player through a booster's first use as a small state machine: None, Button, Target,
 * Used and back to None. A TryStart finds the free seats and starts with the button. Preparing the
 * booster hides that explanation, and its close callback moves on to the target. Using the booster
 * then starts a delayed reveal, which hides the second explanation and so finishes. Steps advance
 * through these callbacks, so the state has to be set before a hide is requested.
 */
#include "level/gameplay/booster_tutorial.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/layout.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "engine/motion/tween.h"
#include "level/core/booster_manager.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_character.h"
#include "level/core/level_seat.h"
#include "level/core/question_based_level.h"
#include "level/gameplay/gameplay_helper.h"
#include "level/gameplay/question_list_view.h"
#include "ui/frame/tutorial_popup_properties.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(HintBoosterTutorial)
COMPONENT(EraserBoosterTutorial)

using Engine::Dispatch;
using Engine::Vec2;
using Game::BoosterType;
using Remote = Game::BoosterSystemRemoteConfig;
using Saved = Game::BoosterSystemSaveData;

namespace {

/// From the middle of the screen, in canvas units.
Vec2 PlaceOf(const Engine::Object& object) {
  // Moves the origin from the corner to the middle: on a canvas of 1000 by 2000, the point (700,
  // 1200) becomes (200, 200).
  const Engine::ScreenCanvas& canvas = Engine::ScreenCanvas::Get();
  return canvas.WorldToCanvas(Vec2(object.Position())) - canvas.Size() / 2;
}

/// Who still waits for that seat.
Game::LevelSeat* FreeSeatOf(const Game::QuestionBasedLevel& level, int characterId) {
  const std::string id = std::to_string(characterId);
  const Game::LevelCharacter* character = level.GetCharacterFromId(id);
  Game::LevelSeat* seat = level.GetSeatForCharacter(id);
  // Null when the character or the seat is missing, the character is pinned, or somebody sits
  // there already.
  return character && !character->IsPinned() && seat && !seat->IsFilled() ? seat : nullptr;
}

}  // namespace

void BoosterTutorial::OnCreate() {
  Listen<Game::PrepareBooster>(&BoosterTutorial::OnPrepare);
  Listen<Game::BoosterExecutedWithNoDelay>(&BoosterTutorial::OnExecuted);
}

bool BoosterTutorial::CanStart() const {
  const auto* boosters = Game::AppManager::GetManager<Game::BoosterManager>();
  return boosters && boosters->IsBoosterUnlockLevel(type) &&
         Game::GetConsumableItem(Game::ToConsumableItemType(type))->CanUse(1);
}

void BoosterTutorial::GiveUp() const { Saved::SetIsTutorialStartedAndNotCompleted(type, false); }

// The button

void BoosterTutorial::StartInitialTutorial(std::vector<Engine::Ref<Game::LevelSeat>> of) {
  // Ends an earlier run while its seats and step are still in place.
  StopTutorialAndHide();
  // Circles are kept between runs and just added to: with 2 there and 3 seats, one more is built.
  // Those beyond the seats stay off, as ResetPanel left them.
  seats = std::move(of);
  while (circles.size() < seats.size()) circles.emplace_back(circleUnmaskImage.Build(highlightPanel.Get(), false));
  Cover();
  step = Step::Button;
  isPrepared = false;
  Dispatch<Game::BoosterTutorialStatusChanged>(true);
  Dispatch<Game::BoosterPrepareTutorialStarted>(type);
  ShowStep(initialLocStr, {0, 170}, nullptr);
}

void BoosterTutorial::Cover() {
  // A seat that is gone is skipped, but keeps its index, so the other circles still match their
  // seats.
  for (std::size_t i = 0; i < seats.size(); ++i)
    if (seats[i]) Circle(i).SetPosition(LevelToScreen(Vec2(seats[i]->Position())));
}

void BoosterTutorial::ShowStep(const std::string& term, Vec2 arrowAt, Engine::Object* highlighted) {
  constexpr float Way = 60;
  auto builder = TutorialPopupProperties::Create();
  if (highlighted) builder.WithTransformData(*highlighted);
  // The arrow gets two heights, Way apart: for the button's 170 these are 230 and 170.
  builder.WithDescription(Engine::Localise(term), descriptionY)
      .WithArrow(0, arrowAt.x, arrowAt.x, arrowAt.y + Way, arrowAt.y, highlighted ? nullptr : boosterButton.Get())
      .WithOnClose([self = Engine::Ref<BoosterTutorial>(*this), shown = step] {
        if (self) self->OnStepClosed(shown);
      });
  Dispatch<Game::RequestShowTutorial>(builder.Build());
}

void BoosterTutorial::OnPrepare(const Game::BoosterPreparationParameters& parameters) {
  if (parameters.BoosterType != type || step != Step::Button) return;
  // Set before the hide, because OnStepClosed reads it to tell this closing from a foreign one.
  isPrepared = true;
  Dispatch<Game::RequestHideTutorial>();
}

void BoosterTutorial::OnStepClosed(Step closed) {
  // A closing that belongs to an earlier step matches no branch and is ignored, for instance
  // Button when the step is already Target.
  if (closed == Step::Button && step == Step::Button && isPrepared)
    pendingStep = StartTask(ShowTarget());
  else if (closed == Step::Target && step == Step::Used)
    Finish();
  else if (closed == step)
    StopTutorialAndHide();  // somebody else took the explanation away
}

// The target

Engine::Task<> BoosterTutorial::ShowTarget() {
  co_await Engine::EndOfFrame();
  // Has to come before ShowStep, which stores the current step in its close callback.
  step = Step::Target;
  ShowStep(finalLocStr, PlaceOf(Target()) + Vec2{0, arrowDistance}, &Target());
}

void BoosterTutorial::OnExecuted(BoosterType used) {
  if (used != type || step != Step::Target) return;
  // With Used set, the closing that Reveal brings about leads to Finish and not to the branch that
  // cancels.
  step = Step::Used;
  Saved::SetIsTutorialStartedAndNotCompleted(type, false);
  // The coroutine outlives the temporary lambda, so `this` is passed as a parameter, which is kept
  // in the coroutine's frame; a capture would dangle after the first wait.
  pendingStep = StartTask([](BoosterTutorial* self) -> Engine::Task<> {
    co_await Engine::UnscaledSeconds(self->revealDelay);
    self->Reveal();
  }(this));
}

void BoosterTutorial::Reveal() {
  highlightPanel->SetActive(true);
  Dispatch<Game::RequestHideTutorial>();
  for (std::size_t i = 0; i < seats.size(); ++i) {
    Circle(i).SetActive(true);
    const Engine::Tween growing = Engine::ScaleTo(Circle(i), 15, 0.6f);
    growing.SetEase(Engine::Ease::InSine).SetOwner(*this);
    // All circles grow for the same 0.6 seconds, so the last one alone clears the panel for all.
    if (i + 1 == seats.size()) growing.OnComplete([this] { ResetPanel(); });
  }
}

// The end

void BoosterTutorial::Finish() {
  step = Step::None;
  Dispatch<Game::BoosterPrepareTutorialFinished>(type);
  Dispatch<Game::BoosterTutorialStatusChanged>(false);
}

void BoosterTutorial::ResetPanel() {
  highlightPanel->SetActive(false);
  for (const auto& circle : circles) {
    // The tween goes first, or it would scale the circle again after the reset.
    Engine::KillTweens(*circle);
    circle->SetLocalScale({1, 1, 1});
    circle->SetActive(false);
  }
}

void BoosterTutorial::StopTutorialAndHide() {
  pendingStep.Stop();
  // Done even when the step is None: after Finish the circles may still be growing.
  ResetPanel();
  if (step == Step::None) return;
  // Finish sets the step to None first, so the closing caused by the hide matches nothing and
  // doesn't come back here.
  Finish();
  Dispatch<Game::RequestHideTutorial>();
}

// Hint and eraser

void HintBoosterTutorial::TryStart(const Game::QuestionBasedLevel& level) {
  Game::LevelSeat* seat = FreeSeatOf(level, Remote::HintTutorialCharacterId);
  if (!seat || !CanStart()) return GiveUp();
  StartInitialTutorial({*seat});
}

void EraserBoosterTutorial::TryStart(const Game::QuestionBasedLevel& level, const QuestionListView& list) {
  const int index = Remote::EraseTutorialQuestionIndex;
  const auto& questions = level.Data().questions;
  const auto asked = std::find_if(questions.begin(), questions.end(),
                                  [&](const Game::LevelQuestionData& q) { return q.questionIndex == index; });
  std::vector<Engine::Ref<Game::LevelSeat>> seats;
  // An unknown question leaves the list empty and is given up below. One free seat among the
  // correct characters is enough to start.
  if (asked != questions.end())
    for (const int id : asked->correctCharacterIds)
      if (Game::LevelSeat* seat = FreeSeatOf(level, id)) seats.emplace_back(seat);
  question = list.GetQuestionButtonRectTransform(index);
  if (seats.empty() || !question || !CanStart()) return GiveUp();
  StartInitialTutorial(std::move(seats));
}

void EraserBoosterTutorial::Cover() {
  BoosterTutorial::Cover();
  if (!question) return;
  // The centre of the rectangle is used and not the object's position, so the pivot of the clue
  // doesn't matter.
  questionUnmaskImage->SetPosition(question->ToWorld().Apply(question->LocalRect().Center()));
  // A clue 300 wide is covered by 324; the height stays the same.
  questionUnmaskImage->SetSize(question->Size() + Vec2{24, 0});
}

}  // namespace UI
