#pragma once

#include <vector>

#include "app/game_types.h"

namespace Game {

struct BoosterRewardInfo {
  BoosterType Type = BoosterType::None;
  int Amount = 0;
};

/// What a failed level can be taken up again for.
struct PlayOnOfferDisplayData {
  /// In coins.
  int Cost = 0;
  /// Hearts that the level goes on with.
  int HeartAmount = 0;
  /// Some of them are for somebody who failed here again and again.
  bool IsGoldenHeart = false;
  std::vector<BoosterRewardInfo> Boosters;
  bool IsPremium = false;
  /// Seconds that a timed level gets back.
  int Duration = 0;

  BoosterType PrimaryBoosterType() const { return Boosters.empty() ? BoosterType::None : Boosters[0].Type; }
  int PrimaryBoosterAmount() const { return Boosters.empty() ? 0 : Boosters[0].Amount; }
};

/// The accepted offer, and how it was paid.
struct PlayOnResumeContext {
  LevelProgress Reason = LevelProgress::continue_with_coin;
  PlayOnOfferDisplayData Offer;

  bool IsRewarded() const {
    return Reason == LevelProgress::continue_with_ad || Reason == LevelProgress::continue_with_skip_it;
  }
  bool IsCoinBased() const {
    return Reason == LevelProgress::continue_with_coin || Reason == LevelProgress::continue_with_premium_coin;
  }
  bool IsIAPBased() const { return Reason == LevelProgress::continue_with_iap; }
};

}  // namespace Game
