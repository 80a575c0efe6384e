#pragma once

#include <string>

#include "engine/core/component.h"
#include "engine/data/ordered_map.h"
#include "features/clue_hunt/clue_hunt_event_data.h"
#include "ui/frame/tutorial_popup_properties.h"

namespace Game {

class ClueHuntLevel;

/// Terms.
struct ClueHuntTutorialStepPayload {
  std::string Description, Header;
  BOOST_DESCRIBE_CLASS(ClueHuntTutorialStepPayload, (), (Description, Header), (), ())
};

struct ClueHuntTutorialSteps {
  Engine::OrderedMap<ClueHuntTutorialStep, ClueHuntTutorialStepPayload> tutorialStepPayloadTable;
  BOOST_DESCRIBE_CLASS(ClueHuntTutorialSteps, (), (tutorialStepPayloadTable), (), ())
};

}  // namespace Game

namespace UI {

class ClueHuntAvatarAreaController;
class ClueHuntClueAreaController;
class ClueHuntTutorialHeaderPanel;
class ClueItem;
class UIAnchoredPositionYoyoAnimation;

/// Explains the first search: two clues and what their answers mean, the prizes, the tickets; then the player goes
/// on alone. Each step is saved, a clue's together with the clue, so that it goes on after any end of the game.
class ClueHuntTutorialController : public Engine::Component {
 public:
  void StartTutorial(Game::ClueHuntLevel& level);
  /// It speaks of the last answer now, and shows itself who leaves.
  bool IsExplainingAnswer() const;
  void Halt();

 protected:
  void OnCreate() override;

 private:
  using Step = Game::ClueHuntTutorialStep;

  Engine::Task<> Run();
  Engine::Task<> PointAtClue(int clue);
  Engine::Task<> ExplainAnswer();
  Engine::Task<> PointAtRewards();
  Engine::Task<> PointAtTickets();
  Engine::Task<> WaitForClue();
  /// Until it has gone.
  Engine::Task<> Show(TutorialPopupProperties::Builder tip);

  TutorialPopupProperties::Builder Tip(float y) const;
  const Game::ClueHuntTutorialStepPayload& Payload() const;
  void SetStep(Step to) const;
  /// Between the questions and the screen's lower edge.
  float PlaceBelowClues() const;

  const Game::ClueHuntTutorialSteps* steps = nullptr;
  Engine::Ref<ClueHuntAvatarAreaController> avatarAreaController;
  Engine::Ref<ClueHuntClueAreaController> clueAreaController;
  Engine::Ref<ClueHuntTutorialHeaderPanel> tutorialHeaderPanel;
  Engine::Ref<UIAnchoredPositionYoyoAnimation> tutorialIndicator;
  /// What shines while it is spoken of.
  Engine::Ref<Engine::Object> avatarLight, rewardsButton, ticketCounter;

  Engine::Ref<Game::ClueHuntLevel> level;
  Engine::Routine running;
  bool isTipShown = false;
  BOOST_DESCRIBE_CLASS(ClueHuntTutorialController, (), (), (),
                       (steps, avatarAreaController, clueAreaController, tutorialHeaderPanel, tutorialIndicator,
                        avatarLight, rewardsButton, ticketCounter))
};

}  // namespace UI
