#pragma once

#include "features/carnival_catch/carnival_catch_event_manager.h"

namespace Game {

/// What a press has brought.
struct CarnivalCatchCatch {
  /// One egg; three after a super press, the great one first.
  std::vector<ToyTypes> toys;
  int points = 0;
  /// Once it was paid, and before the prizes that it wins.
  int ticketsLeft = 0;
  bool wasFree = false;

  bool IsSuper() const { return toys.size() > 1; }
};

/// The rules of a partner's machine. Whatever it does is whole, paid and saved when the call returns; the screen
/// only shows it.
class CarnivalCatchMachine {
 public:
  CarnivalCatchMachine(CarnivalCatchEventManager& event, int index) : event(event), index(index) {}

  CarnivalCatchSingleStageData& Piggy() const { return event.Piggy(index); }
  int Multiplier() const;
  bool IsComplete() const { return event.IsComplete(Piggy()); }

  /// The player looks: what the partner has brought goes into the piggy. Gives how much.
  int TakeBotPoints() const;
  /// The multiplier that was chosen last, or the next lower one that the player can pay.
  void ChooseAffordableMultiplier() const;
  /// The next one, also when it can't be paid. False while free presses or a super press wait.
  bool NextMultiplier() const;

  /// The next press costs nothing, or can be paid.
  bool CanPress() const;
  CarnivalCatchCatch Press() const;

 private:
  CarnivalCatchCatch PressOnce() const;
  CarnivalCatchCatch SuperPress() const;
  void CountEgg(ToyTypes toy, bool isPaid) const;
  int PointsOf(ToyTypes toy) const;

  CarnivalCatchEventManager& event;
  int index;
};

}  // namespace Game
