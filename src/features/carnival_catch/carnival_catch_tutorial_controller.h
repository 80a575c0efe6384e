#pragma once

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/data_asset.h"
#include "features/carnival_catch/carnival_catch_event_data.h"

namespace UI {
class MiniGameTutorialView;
}

namespace Game {

class CarnivalCatchLevel;

/// What a step says, and how far above the thing that it means.
struct CarnivalCatchTutorialStepPayload {
  std::string description;
  float descriptionYOffset = 0;
  BOOST_DESCRIBE_CLASS(CarnivalCatchTutorialStepPayload, (), (description, descriptionYOffset), (), ())
};

struct CarnivalCatchTutorialSteps {
  Engine::OrderedMap<CarnivalCatchTutorialStep, CarnivalCatchTutorialStepPayload> tutorialStepPayloadTable;
  BOOST_DESCRIBE_CLASS(CarnivalCatchTutorialSteps, (), (tutorialStepPayloadTable), (), ())
};

/// Teaches the player by doing: a partner, a press, more tickets at once. It goes on where it was left, and never
/// comes again once it was seen to its end.
class CarnivalCatchTutorialController : public Engine::Component {
 public:
  void StartLevel();
  void Halt();
  /// The words stand beside the machine where there is room, else across the middle.
  void FitScreen();

  // What the player does
  void OnInviting();
  void OnPartnerCame();
  void OnMachineOpened();
  void OnMachineReady();
  void OnMachineClosed();
  void OnPressed();
  void OnCatchOver();
  void OnMultiplierChanged();

 private:
  using Step = CarnivalCatchTutorialStep;

  CarnivalCatchLevel& Level() const;
  UI::MiniGameTutorialView& View() const;
  bool IsAt(Step step) const;
  void GoTo(Step step);
  /// The veil, the words, and what shines above them.
  void Explain(Engine::Object& thing);
  void PointAt(const Engine::Object& thing, Engine::Vec2 offset, bool isLifted);
  void ShowInvite();
  void ShowPartner();
  void ShowMachine();
  void Clear();

  const CarnivalCatchTutorialSteps* steps = nullptr;
  Engine::Ref<Engine::Object> hand;
  /// What the words are about.
  Engine::Ref<Engine::Object> explained;
  BOOST_DESCRIBE_CLASS(CarnivalCatchTutorialController, (), (), (), (steps, hand))
};

}  // namespace Game
