#pragma once

#include "engine/core/component.h"
#include "features/brick_breaker/brick_breaker_event_data.h"

namespace Game {

class BrickBreakerLevel;

/// Teaches the player: the first shot, then what the sand, the tickets and the chest are about. Left in the middle,
/// it goes on with the next step.
class BrickBreakerTutorialController : public Engine::Component {
 public:
  // What happened on the beach
  void OnInputEnabled();
  void OnBallThrown();
  void OnAllBallsStopped();
  void Halt();

  bool CanAim() const;

 private:
  using Step = BrickBreakerTutorialStep;

  void GoTo(Step step);
  void ShowCurrentStep();
  void ShowPopup(std::string_view term, Engine::Object* highlight);
  void Complete();
  void LiftEnemies(bool to);
  BrickBreakerLevel& Level() const;

  /// The explanation that is seen now; older ones that close late mean nothing.
  int shown = 0;
  BOOST_DESCRIBE_CLASS(BrickBreakerTutorialController, (), (), (), ())
};

}  // namespace Game
