#pragma once

#include "economy/offers/medium_pack_offer_manager.h"

namespace Game {

/// Which of the packs this player is offered. It follows what they have paid so far, or goes one further with each
/// purchase, and comes down by one whenever they haven't bought for some days. `StoreSaveData` keeps the last
/// choice.
class MediumPackChoice {
 public:
  /// Decides anew where it is time for that, and remembers it.
  static MediumPackType Now();
  /// From now on; in the past when no change lies ahead.
  static Engine::TimeSpan UntilNext();
  static void OnBought(MediumPackType pack);
};

}  // namespace Game
