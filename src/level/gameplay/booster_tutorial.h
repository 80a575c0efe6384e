#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/object.h"
#include "engine/data/template.h"

namespace Game {
class LevelSeat;
class QuestionBasedLevel;
struct BoosterPreparationParameters;
}  // namespace Game

namespace UI {

class QuestionListView;

/// Teaches the first use of a booster: first its button, then its target, and at the end the light goes out from
/// who sat down to the whole board. It runs in the level that unlocks the booster, and in the next ones until it
/// was used once.
class BoosterTutorial : public Engine::Component {
 public:
  /// Also in the middle: nothing stays dark or lifted.
  void StopTutorialAndHide();

 protected:
  explicit BoosterTutorial(Game::BoosterType type) : type(type) {}
  void OnCreate() override;

  /// The player has one, and this is the level for it.
  bool CanStart() const;
  void GiveUp() const;
  void StartInitialTutorial(std::vector<Engine::Ref<Game::LevelSeat>> of);
  Engine::Object& Circle(std::size_t index) const { return *circles[index]; }
  /// What is to be touched.
  virtual Engine::Object& Target() const = 0;
  /// Lies over what it lights; that moves when the window changes or the banner goes.
  virtual void Cover();

  /// From the target up to the arrow.
  float arrowDistance = 260;
  /// Seconds from the use of the booster to the light.
  float revealDelay = 1;

 private:
  enum class Step { None, Button, Target, Used };

  void OnLateUpdate() override {
    if (step != Step::None) Cover();
  }
  /// Without anything highlighted the arrow counts from the booster's button, and goes along with it.
  void ShowStep(const std::string& term, Engine::Vec2 arrowAt, Engine::Object* highlighted);
  void OnPrepare(const Game::BoosterPreparationParameters& parameters);
  void OnStepClosed(Step closed);
  Engine::Task<> ShowTarget();
  void OnExecuted(Game::BoosterType used);
  void Reveal();
  void Finish();
  void ResetPanel();

  Game::BoosterType type;
  /// The booster's button.
  Engine::Ref<Engine::Object> boosterButton;
  /// The dark with round holes over the seats.
  Engine::Ref<Engine::Object> highlightPanel;
  Engine::Template circleUnmaskImage;
  std::string initialLocStr, finalLocStr;
  /// From the middle of the screen.
  float descriptionY = 0;

  /// One for each of these seats, or more.
  std::vector<Engine::Ref<Engine::Object>> circles;
  std::vector<Engine::Ref<Game::LevelSeat>> seats;
  Step step = Step::None;
  bool isPrepared = false;
  Engine::Routine pendingStep;
  BOOST_DESCRIBE_CLASS(BoosterTutorial, (), (), (arrowDistance, revealDelay),
                       (boosterButton, highlightPanel, circleUnmaskImage, initialLocStr, finalLocStr, descriptionY))
};

class HintBoosterTutorial : public BoosterTutorial {
 public:
  HintBoosterTutorial() : BoosterTutorial(Game::BoosterType::Hint) {}
  void TryStart(const Game::QuestionBasedLevel& level);

 protected:
  Engine::Object& Target() const override { return Circle(0); }
  BOOST_DESCRIBE_CLASS(HintBoosterTutorial, (BoosterTutorial), (), (), ())
};

class EraserBoosterTutorial : public BoosterTutorial {
 public:
  EraserBoosterTutorial() : BoosterTutorial(Game::BoosterType::Eraser) {}
  void TryStart(const Game::QuestionBasedLevel& level, const QuestionListView& questions);

 protected:
  Engine::Object& Target() const override { return *questionUnmaskImage; }
  void Cover() override;

 private:
  Engine::Ref<Engine::Object> question;
  /// Lies over the clue, from side to side.
  Engine::Ref<Engine::Object> questionUnmaskImage;
  BOOST_DESCRIBE_CLASS(EraserBoosterTutorial, (BoosterTutorial), (), (), (questionUnmaskImage))
};

}  // namespace UI
