/*
 * Plays one partner's machine on the saved piggy: it takes the price, draws the eggs, counts them
 * and saves the outcome before the caller shows anything. Press is the way in; it sends a waiting
 * super press to SuperPress and anything else to PressOnce, and both leave it to Press to add
 * their points. Counters in the piggy carry over from press to press and force or rule out a kind
 * of egg once they come to a limit. CanPress has to hold before Press, or a press that can't be
 * paid throws.
 */
#include "features/carnival_catch/carnival_catch_machine.h"

#include <algorithm>
#include <stdexcept>

#include "app/diff_reason.h"
#include "app/rewards.h"
#include "features/carnival_catch/carnival_catch_machine_prize_calculator.h"

namespace Game {

using Config = CarnivalCatchEventRemoteConfig;
using Save = CarnivalCatchEventSaveData;
using SDK::SaveManager;

// An index outside the list is pulled back into it: with three multipliers, 5 reads the last one.
int CarnivalCatchMachine::Multiplier() const {
  const std::vector<int> multipliers = Save::Multipliers();
  const int last = static_cast<int>(multipliers.size()) - 1;
  return multipliers[static_cast<std::size_t>(std::clamp(Piggy().currentMultiplierIndex, 0, last))];
}

// The toys 0 and 1 have no entry in ToyPoints, so toy 4 reads entry 2. HasPoints has to be asked
// before the list is read.
int CarnivalCatchMachine::PointsOf(ToyTypes toy) const {
  return HasPoints(toy) ? Save::ToyPoints()[static_cast<std::size_t>(toy) - 2] * Multiplier() : 0;
}

int CarnivalCatchMachine::TakeBotPoints() const {
  // Emptied at once, so a second call finds 0 and adds nothing twice.
  const int brought = std::exchange(Piggy().botPointsToAdd, 0);
  if (brought == 0) return 0;
  SaveManager::SaveTogether([&] {
    Piggy().botPoints += brought;
    event.CheckPrizeWon(index);
    event.SavePiggies();
  });
  return brought;
}

// The multiplier

void CarnivalCatchMachine::ChooseAffordableMultiplier() const {
  if (!Piggy().IsPaid()) return;
  const std::vector<int> multipliers = Save::Multipliers();
  // Starts from the sticky index and goes down while the tickets don't suffice: with multipliers
  // 1, 2 and 5 and three tickets, index 2 ends at 1. Index 0 stays even when it can't be paid.
  int chosen = std::clamp(Save::StickyMultiplierIndex, 0, static_cast<int>(multipliers.size()) - 1);
  while (chosen > 0 && event.GetTicketCount() < multipliers[static_cast<std::size_t>(chosen)]) --chosen;
  if (chosen == Piggy().currentMultiplierIndex && chosen == Save::StickyMultiplierIndex) return;
  // The lower choice becomes the sticky one, too, so tickets won later don't raise it again by
  // themselves.
  Piggy().currentMultiplierIndex = Save::StickyMultiplierIndex = chosen;
  SaveManager::SaveField<Save>({"StickyMultiplierIndex", "CurrentStageData"});
}

bool CarnivalCatchMachine::NextMultiplier() const {
  CarnivalCatchSingleStageData& piggy = Piggy();
  if (!piggy.IsPaid()) return false;
  const int count = static_cast<int>(Save::Multipliers().size());
  piggy.currentMultiplierIndex = Save::StickyMultiplierIndex = (piggy.currentMultiplierIndex + 1) % count;
  // Both runs start over, so what was gathered at one multiplier can't force an egg at the one the
  // player turns to.
  piggy.goldCounter = piggy.greenCounter = 0;
  SaveManager::SaveField<Save>({"StickyMultiplierIndex", "CurrentStageData"});
  return true;
}

// A press

bool CarnivalCatchMachine::CanPress() const { return !Piggy().IsPaid() || event.GetTicketCount() >= Multiplier(); }

CarnivalCatchCatch CarnivalCatchMachine::Press() const {
  CarnivalCatchCatch caught;
  SaveManager::SaveTogether([&] {
    // The partner hears of it before the points are in, and so brings as many.
    caught = Piggy().isBonusActive ? SuperPress() : PressOnce();
    caught.ticketsLeft = event.GetTicketCount();
    Piggy().playerPoints += caught.points;
    event.CheckPrizeWon(index);
    event.SavePiggies();
  });
  return caught;
}

CarnivalCatchCatch CarnivalCatchMachine::PressOnce() const {
  CarnivalCatchSingleStageData& piggy = Piggy();
  // Read before a free press is used up below, so the last free one still leaves goldCounter
  // alone.
  const bool isPaid = piggy.freeAmount < 1;
  const int cost = isPaid ? Multiplier() : 0;
  const auto place = static_cast<std::size_t>(piggy.currentMultiplierIndex);
  CarnivalCatchMachinePrizeCalculator calculator;
  if (piggy.greenCounter + 1 == Config::CarnivalCatchGreenMaxLimit) calculator.ManipulateGreenPossibility();
  if (isPaid) {
    if (!Pay(event.TicketType(), cost,
             {DiffReason::carnival_catch_event, DiffReasonAction::carnival_catch_ticket_used}))
      throw std::runtime_error("a press that can't be paid");
    // Each multiplier has its own limit; the last limit serves for places beyond the list.
    const std::vector<int> limits = Config::GoldMaxLimit();
    // The counter may stand above it: with fewer tickets the machine goes back to a smaller number by itself.
    if (piggy.goldCounter + 1 >= limits[std::min(place, limits.size() - 1)]) calculator.ManipulateGoldPossibility();
  } else {
    // While enough free presses are left the weight is 0, so the draw brings no new ones on top.
    const bool isNearlyOver = piggy.freeAmount < Config::CarnivalCatchFreeManipulationLimit;
    calculator.ManipulateFreePossibility(
        isNearlyOver ? static_cast<float>(Config::CarnivalCatchToyPossibilityFreeSpin) : 0);
    // Taken off before CountEgg adds new ones: with 1 left and 5 extra, the piggy ends at 5.
    --piggy.freeAmount;
  }
  const ToyTypes toy = calculator.CalculatePrize();
  CountEgg(toy, isPaid);
  piggy.singleStageEventData.AddCatch(piggy.collectedPrizeCount, Multiplier(), toy, 1, cost);
  return {{toy}, PointsOf(toy), !isPaid};
}

// Only a paid press moves goldCounter, while green eggs count in free presses, too. A Bonus is
// just marked here; the next Press plays it.
void CarnivalCatchMachine::CountEgg(ToyTypes toy, bool isPaid) const {
  CarnivalCatchSingleStageData& piggy = Piggy();
  piggy.greenCounter = IsLow(toy) ? piggy.greenCounter + 1 : 0;
  if (isPaid) piggy.goldCounter = toy == ToyTypes::High1 ? 0 : piggy.goldCounter + 1;
  if (toy == ToyTypes::Free) piggy.freeAmount += Config::CarnivalCatchFreeExtraSpins;
  if (toy == ToyTypes::Bonus) piggy.isBonusActive = true;
  if (HasPoints(toy)) event.Points().RequestBotScoreUpdate(index);
}

// Leaves freeAmount, greenCounter and goldCounter as they are, so free presses that were waiting
// go on afterwards.
CarnivalCatchCatch CarnivalCatchMachine::SuperPress() const {
  CarnivalCatchSingleStageData& piggy = Piggy();
  event.Points().RequestBotScoreUpdate(index);
  CarnivalCatchCatch caught;
  caught.wasFree = true;
  caught.toys = CarnivalCatchMachinePrizeCalculator().CalculatePrizeBonusSpin(
      piggy.platinumCounter + 1 == Config::CarnivalCatchPlatinumMaxLimit);
  // The first egg alone decides, since the calculator puts the great one in front.
  piggy.platinumCounter = caught.toys.front() == ToyTypes::High2 ? 0 : piggy.platinumCounter + 1;
  piggy.isBonusActive = false;
  for (const ToyTypes toy : caught.toys) {
    caught.points += PointsOf(toy);
    const bool isGreat = toy == ToyTypes::High1 || toy == ToyTypes::High2;
    piggy.singleStageEventData.AddCatch(piggy.collectedPrizeCount, Multiplier(), toy, isGreat, 0);
  }
  return caught;
}

}  // namespace Game
