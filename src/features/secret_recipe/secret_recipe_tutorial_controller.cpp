/*
 * Runs the tutorial as a chain of steps: StartLevel picks the first one from the save and the
 * board, Show saves and draws a step, and signals from the board or a tap on the view lead to the
 * next. The handlers share `step`; while it is None, they leave the signals unanswered. Complete
 * and Halt both end in CleanUp, but only Complete marks the tutorial as done.
 */
#include "features/secret_recipe/secret_recipe_tutorial_controller.h"

#include "app/screen_id.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "features/mini_games/mini_game_scene.h"
#include "features/mini_games/mini_game_signals.h"
#include "features/mini_games/mini_game_tutorial.h"
#include "features/secret_recipe/secret_recipe_kitchen_visual_controller.h"
#include "features/secret_recipe/secret_recipe_level.h"
#include "features/secret_recipe/secret_recipe_pan_map_controller.h"
#include "features/secret_recipe/secret_recipe_signals.h"
#include "features/secret_recipe/secret_recipe_stage_controller.h"
#include "features/secret_recipe/secret_recipe_tile.h"
#include "ui/frame/ui_frame.h"

namespace Game {

COMPONENT(SecretRecipeTutorialController)

using Engine::Dispatch;
using Engine::Vec2;
using Save = SecretRecipeEventSaveData;

namespace {

constexpr Vec2 WordsSize{760, 180};

}  // namespace

SecretRecipeLevel& SecretRecipeTutorialController::Level() const {
  return *Self().GetInParents<SecretRecipeLevel>();
}

UI::MiniGameTutorialView& SecretRecipeTutorialController::View() const {
  return UI::MiniGameTutorialView::Of(UI::ScreenId::SecretRecipeGameplayPopup);
}

void SecretRecipeTutorialController::OnCreate() {
  SecretRecipeStageController& board = Level().Board();
  Listen(board.TileTapped, [this](BoardCell) { OnTileTapped(); });
  // The second cushion is shown when the mallet has come down on the first.
  Listen(board.TileBroken, [this](BoardCell) {
    if (step == Step::SecondTap) Show(step);
  });
  // After the second cushion the step rests at AfterSecondTap, which is never saved, until this
  // signal comes. Only then are the tickets explained.
  Listen(board.IngredientCollected, [this] {
    if (step == Step::AfterSecondTap) Show(Step::CollectHammer);
  });
  Listen<MiniGameTapForNextStep>([this] {
    if (IsRunning()) OnTapForNextStep();
  });
}

// Where it begins

std::vector<BoardCell> SecretRecipeTutorialController::FindCells() const {
  const IngredientSettingsSO& settings = Level().Manager().Ingredients();
  // The first match is taken even if it is uncovered already, so a level left halfway leads to the
  // same two cells again.
  for (const PlacedIngredient& one : Level().Board().Stage().ingredientData) {
    std::vector<BoardCell> found = settings.CellsOf(one);
    if (found.size() != 2) continue;
    // Rows count from below: (3, 1) and (3, 2) are swapped so that (3, 2) comes first. Two cells
    // side by side keep their order.
    if (found[1].y > found[0].y) std::swap(found[0], found[1]);
    return found;
  }
  return {};
}

std::optional<SecretRecipeTutorialStep> SecretRecipeTutorialController::FirstStep() const {
  const SecretRecipeStageData& stage = Level().Board().Stage();
  if (cells.empty()) return {};
  const int tickets = Level().Manager().GetTicketCount();
  const bool isFirstBroken = stage.IsBroken(cells[0]), isSecondBroken = stage.IsBroken(cells[1]);
  // With both cushions gone only the explanations are left. A saved CollectHammer means that the
  // tickets were shown before, so it goes on with the pan.
  if (isFirstBroken && isSecondBroken)
    return Save::CurrentTutorialStep == Step::CollectHammer ? Step::FindAllGems : Step::CollectHammer;
  // One ticket is needed for each of the two cushions still there: with one broken, 2 - 1 = 1 is
  // enough.
  if (tickets < 2 - isFirstBroken - isSecondBroken) return {};
  // If only the second is broken, it still begins with FirstTap; OnTileTapped then finds the
  // second gone and skips its step.
  return isFirstBroken ? Step::SecondTap : Step::FirstTap;
}

void SecretRecipeTutorialController::StartLevel() {
  // A step left from the level before would let signals of the new board move a tutorial that
  // isn't shown.
  step = Step::None;
  SecretRecipeEventManager& manager = Level().Manager();
  if (manager.IsTutorialCompleted()) return;
  // Left at its last words, it is over.
  if (Save::CurrentTutorialStep == Step::FindAllGems) return Complete();
  // FirstStep reads these cells, so they must be found before it is asked.
  cells = FindCells();
  const auto first = FirstStep();
  // Nothing has been saved or shown yet, so the next StartLevel simply tries again.
  if (!first) return;
  manager.SendTutorialStarted();
  Level().Scene().ShowTutorialCamera(true);
  Dispatch<MiniGameTutorialStarted>();
  View().Darken(true);
  Show(*first);
}

// From step to step

void SecretRecipeTutorialController::Show(Step to) {
  // Set before anything is drawn, because ShowTap chooses its words by it.
  step = to;
  if (Save::CurrentTutorialStep != to) {
    Save::CurrentTutorialStep = to;
    SDK::SaveManager::SaveField(&Save::CurrentTutorialStep);
  }
  switch (step) {
    case Step::FirstTap:
    case Step::SecondTap:
      return ShowTap(cells[step == Step::FirstTap ? 0 : 1]);
    case Step::CollectHammer:
      return ShowTickets();
    case Step::FindAllGems:
      return ShowPan();
    default:
      return;
  }
}

void SecretRecipeTutorialController::OnTileTapped() {
  if (step != Step::FirstTap && step != Step::SecondTap) return;
  RemoveHand();
  View().HideDescription();
  // The stage must already count the tapped cell as broken when TileTapped arrives; otherwise the
  // second tap would leave the step at SecondTap, and TileBroken would show it again.
  const bool isSecondLeft = !Level().Board().Stage().IsBroken(cells[1]);
  step = isSecondLeft ? Step::SecondTap : Step::AfterSecondTap;
}

void SecretRecipeTutorialController::OnTapForNextStep() {
  if (step == Step::CollectHammer) return Show(Step::FindAllGems);
  if (step == Step::FindAllGems) Complete();
}

// StartLevel also comes here before anything was shown, so the cleaning up has to work without a
// hand.
void SecretRecipeTutorialController::Complete() {
  Level().Manager().CompleteTutorial();
  CleanUp();
  View().HideDescription();
  View().Darken(false);
}

// The saved step stays as it is, so a later StartLevel can go on from there. Without the check,
// CleanUp would announce the end of a tutorial that never ran.
void SecretRecipeTutorialController::Halt() {
  if (step == Step::None) return;
  CleanUp();
  View().HideAll();
}

void SecretRecipeTutorialController::CleanUp() {
  // Cleared first, so that whatever the signals below set off finds no step running.
  step = Step::None;
  RemoveHand();
  Dispatch<SecretRecipeTicketsExplained>(false);
  Level().Scene().PutDownAll();
  Level().Scene().ShowTutorialCamera(false);
  // Answers MiniGameTutorialStarted, and is sent after Halt too: it tells that the tutorial has
  // left the screen, not that it was finished.
  Dispatch<MiniGameTutorialCompleted>();
}

// What the steps show

void SecretRecipeTutorialController::RemoveHand() {
  if (hand) hand->Destroy();
  hand = nullptr;
}

void SecretRecipeTutorialController::ShowTap(BoardCell cell) {
  MiniGameScene& scene = Level().Scene();
  SecretRecipeStageController& board = Level().Board();
  // What is lifted here stays up through both taps, until ShowTickets or CleanUp puts everything
  // down.
  scene.Lift(Level().Kitchen().Pan().Self());
  Engine::Object& tile = board.TileAt(cell)->Self();
  scene.Lift(tile);
  // By the second tap the ingredient may be partly bare, so it is lifted along with the cushion if
  // the board has one there.
  if (step == Step::SecondTap)
    if (auto* ingredient = board.IngredientAt(cell)) scene.Lift(*ingredient);
  RemoveHand();
  hand = handTemplate.Build(&Self());
  hand->SetPosition(tile.Position());
  scene.Lift(*hand);
  hand->GetInChildren<Engine::ClipPlayer>()->Play("tap", {.loop = true});

  // The pan shines over the words: for the upper cushions they stand below the hand.
  constexpr float Above = 2.7f, Below = -4.1f, PanEdge = 0.6f;
  // For a cushion at y = -1, -1 + 2.7 = 1.7 is over the edge of 0.6, so the words go to -5.1. At y
  // = -3 they stay above it, at -0.3.
  const float place = tile.Position().y;
  const bool isFirst = step == Step::FirstTap;
  View().Describe(isFirst ? "SecretRecipe/TutorialFirst" : "SecretRecipe/TutorialSecond",
                  scene.ToView({0, place + (place + Above > PanEdge ? Below : Above)}), WordsSize);
}

void SecretRecipeTutorialController::ShowTickets() {
  constexpr Vec2 Counter{-2, 10.1f}, Words{0, 7.6f};
  Level().Scene().PutDownAll();
  Dispatch<SecretRecipeTicketsExplained>(true);
  RemoveHand();
  auto* arrow = arrowTemplate.Build<UI::MiniGameTutorialIndicator>(&Self());
  arrow->Show(Counter, false);
  // The arrow takes the place of the hand, so RemoveHand clears either of them.
  hand = arrow->Self();
  View().Describe(Level().Manager().IsInFinalPlay() ? "SecretRecipe/InfoBeat" : "SecretRecipe/TutorialTickets",
                  Level().Scene().ToView(Words), WordsSize);
  View().WaitForTap();
}

void SecretRecipeTutorialController::ShowPan() {
  constexpr Vec2 Words{0, 0.2f};
  RemoveHand();
  Dispatch<SecretRecipeTicketsExplained>(false);
  Level().Scene().Lift(Level().Kitchen().Pan().Self());
  View().Describe("SecretRecipe/TutorialFindAll", Level().Scene().ToView(Words), WordsSize);
  View().WaitForTap();
}

}  // namespace Game
