#pragma once

#include <optional>
#include <vector>

#include "engine/core/component.h"
#include "engine/data/template.h"
#include "features/secret_recipe/secret_recipe_event_data.h"

namespace UI {
class MiniGameTutorialView;
}

namespace Game {

class SecretRecipeLevel;

/// Teaches the player by doing: the two cushions over an ingredient of two cells, then the tickets and the pan.
/// Which of the cushions comes next is seen on the board itself, so it goes on rightly whenever it was left.
class SecretRecipeTutorialController : public Engine::Component {
 public:
  void StartLevel();
  void Halt();

 protected:
  void OnCreate() override;

 private:
  using Step = SecretRecipeTutorialStep;

  /// The cells of the first ingredient that has two, the upper one first; empty when there is none.
  std::vector<BoardCell> FindCells() const;
  /// None when it can't be shown now: nothing to show it with, or nothing to pay with.
  std::optional<Step> FirstStep() const;
  void Show(Step to);
  void ShowTap(BoardCell cell);
  void ShowTickets();
  void ShowPan();
  void OnTileTapped();
  void OnTapForNextStep();
  void Complete();
  void CleanUp();
  void RemoveHand();

  SecretRecipeLevel& Level() const;
  UI::MiniGameTutorialView& View() const;

  Engine::Template handTemplate, arrowTemplate;

  Step step = Step::None;
  std::vector<BoardCell> cells;
  Engine::Ref<Engine::Object> hand;
  BOOST_DESCRIBE_CLASS(SecretRecipeTutorialController, (), (), (), (handTemplate, arrowTemplate))
};

}  // namespace Game
