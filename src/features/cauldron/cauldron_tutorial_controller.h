#pragma once

#include <vector>

#include "engine/data/data_asset.h"
#include "features/cauldron/cauldron_event_data.h"
#include "features/mini_games/mini_game_tutorial.h"

namespace Game {

class CauldronLevel;
class CauldronRowItem;

/// Teaches the player by doing: the first row, what its colours mean, the prizes and the tickets. Later once more,
/// when an ingredient is put where it was wrong before. The first explanation goes on where it was left.
class CauldronTutorialController : public Engine::Component {
 public:
  void StartLevel();
  void Halt();

  // What the player may do now
  bool CanSelect() const;
  bool CanUnselect(const CauldronRowItem& item) const;
  /// The first row comes out as the explanation needs it.
  bool ShouldManipulateForFirstTutorial() const;
  bool CanShowUnstickTutorial() const;
  /// Over the bar of prizes. The first explanation has its own time for it.
  void PlaceRewardButton() const;

  // What happened on the board
  void OnItemSelected();
  void OnItemUnselected();
  void OnRowCreated();
  Engine::Task<> ShowUnstickTutorial(Engine::Ref<CauldronRowItem> item, int slot, int triedRow);

 protected:
  void OnCreate() override;

 private:
  using Step = CauldronTutorialStep;

  void Begin();
  void ChangeStep(Step to, bool isSaved = true);
  void Activate();
  void OnTapForNextStep();
  void Complete();
  void CleanUp();

  void ShowFirstRow();
  void ShowJudged(const std::vector<int>& slots);
  void ShowRewardBar();
  void ShowTickets();
  void PointAt(Engine::Vec2 place, bool pointsDown);
  void Describe(Engine::Vec2 place, bool centred = false);
  void ClearIndicators();

  CauldronLevel& Level() const;
  UI::MiniGameTutorialView& View() const;
  const TutorialStepData& Data() const;

  const CauldronTutorialData* tutorialData = nullptr;
  Engine::Template indicatorTemplate;

  Step step = Step::tutorial_completed;
  std::vector<Engine::Ref<UI::MiniGameTutorialIndicator>> indicators;
  Engine::Ref<CauldronRowItem> itemToUnselect;
  BOOST_DESCRIBE_CLASS(CauldronTutorialController, (), (), (), (tutorialData, indicatorTemplate))
};

}  // namespace Game
