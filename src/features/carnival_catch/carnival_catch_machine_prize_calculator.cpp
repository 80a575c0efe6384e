/*
 * Draws eggs by weight once the forced cases are dealt with. The first golden and the first silver
 * egg are given for certain and remembered in the save; beyond that, the caller can rule kinds out
 * or make one certain before it asks. CalculatePrizeBonusSpin uses weights of its own, so the
 * changes made for a usual press don't touch it.
 */
#include "features/carnival_catch/carnival_catch_machine_prize_calculator.h"

#include "app/extensions.h"
#include "engine/core/random.h"
#include "features/carnival_catch/carnival_catch_event_data.h"

namespace Game {

using Engine::Random;
using Save = CarnivalCatchEventSaveData;
using SDK::SaveManager;

namespace {

// Free presses, a super press, two green eggs, two others, the golden one. Without a weight: the silver one.
const std::vector<float> Usual{10, 10, 30, 20, 10, 10, 10};
/// Beside the great egg of a super press.
const std::vector<float> Beside{0, 0, 25, 25, 25, 25, 0};

ToyTypes Draw(const std::vector<float>& weights) {
  const int drawn = Random::Shared().Weighted(weights);
  return drawn < 0 ? ToyTypes::Bonus : static_cast<ToyTypes>(drawn);
}

// Has to be given the saved field itself, as SaveField goes by its address.
void Set(bool& flag) {
  flag = true;
  SaveManager::SaveField(&flag);
}

}  // namespace

CarnivalCatchMachinePrizeCalculator::CarnivalCatchMachinePrizeCalculator() : possibilities(Usual) {
  SetNormalizedPercentages(possibilities);
}

void CarnivalCatchMachinePrizeCalculator::ManipulateGreenPossibility() {
  // The other eggs share what the green ones leave: the golden one goes from 10 in 100 to 10 in
  // 50.
  for (const ToyTypes low : {ToyTypes::Low1, ToyTypes::Low2}) possibilities[static_cast<std::size_t>(low)] = 0;
  SetNormalizedPercentages(possibilities);
}

void CarnivalCatchMachinePrizeCalculator::ManipulateFreePossibility(float weight) {
  possibilities[static_cast<std::size_t>(ToyTypes::Free)] = weight;
  SetNormalizedPercentages(possibilities);
}

ToyTypes CarnivalCatchMachinePrizeCalculator::CalculatePrize() {
  // Goes before limits and weights. The tutorial draws from toy 2 upwards, so neither Free nor
  // Bonus comes, and the golden egg waits for the first usual press after it.
  if (!Save::IsGoldenEggGiven) {
    if (!Save::IsTutorialCompleted) return static_cast<ToyTypes>(Random::Shared().Range(2, 6));
    Set(Save::IsGoldenEggGiven);
    return ToyTypes::High1;
  }
  return isCertainGold ? ToyTypes::High1 : Draw(possibilities);
}

std::vector<ToyTypes> CarnivalCatchMachinePrizeCalculator::CalculatePrizeBonusSpin(bool isPlatinumCertain) {
  if (!Save::IsPlatinumEggGiven) {
    Set(Save::IsPlatinumEggGiven);
    isPlatinumCertain = true;
  }
  const std::vector<int> greatWeights = CarnivalCatchEventRemoteConfig::ToyPossibilityBonus();
  const std::vector<float> great(greatWeights.begin(), greatWeights.end());
  // Index 1 is the silver egg; another result gives the golden one.
  const bool isPlatinum = isPlatinumCertain || Random::Shared().Weighted(great) == 1;
  return {isPlatinum ? ToyTypes::High2 : ToyTypes::High1, Draw(Beside), Draw(Beside)};
}

}  // namespace Game
