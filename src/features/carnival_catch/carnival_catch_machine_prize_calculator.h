#pragma once

#include <vector>

#include "features/carnival_catch/carnival_catch_stage_data.h"

namespace Game {

/// Draws what a press catches. Made anew for each press: what is said to it holds for that one alone.
class CarnivalCatchMachinePrizeCalculator {
 public:
  CarnivalCatchMachinePrizeCalculator();

  /// No green egg.
  void ManipulateGreenPossibility();
  /// How often new free presses come, beside the others' 10 to 30.
  void ManipulateFreePossibility(float weight);
  /// A golden egg for certain.
  void ManipulateGoldPossibility() { isCertainGold = true; }

  ToyTypes CalculatePrize();
  /// Three eggs; the first is a golden or a silver one.
  std::vector<ToyTypes> CalculatePrizeBonusSpin(bool isPlatinumCertain);

 private:
  /// By `ToyTypes`.
  std::vector<float> possibilities;
  bool isCertainGold = false;
};

}  // namespace Game
