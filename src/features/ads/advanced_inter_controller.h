#pragma once

#include <boost/describe/class.hpp>
#include <string_view>
#include <vector>

#include "app/ads/ad_pacing.h"
#include "app/i_manager.h"
#include "engine/core/component.h"

namespace Game {

struct LevelResultDataContainer;

/// Holds interstitials back where the player wants peace: after a purchase, after lost levels, early in a day, and
/// in the first days. All of it is off until remote values say otherwise.
class AdvancedInterController : public Engine::Component, public IManager, public IInterstitialPacing {
 public:
  bool IsLevelSkipped(const InterstitialAdRequest& request) const override;
  bool CheckIfAdvancedInterPreventionsActive(const InterstitialAdRequest& request) override;
  static bool IsFailRequest(const InterstitialAdRequest& request);

  /// "90|1,60|3,30|-1" as the seconds for the player's first day, the second …, the last for all that follow. Where
  /// the text is broken it ends with `otherwise`.
  static std::vector<int> ParseCooldownByUserDay(std::string_view text, int otherwise);

  void Initialize() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason) override { Refill(); }

 protected:
  void OnCreate() override;

 private:
  /// Counts from now on again.
  void Refill();
  bool IsOneLevelInSo(int many) const;
  bool HoldsForPayer(const InterstitialAdRequest& request) const;
  bool HoldsAfterFail() const;
  bool HoldsOnNewDay() const;
  void StartPayerBoost();
  void NoteLevelStart();
  void OnLevelEnded(const LevelResultDataContainer& result);

  // When each pause is over, in seconds of the game's time
  double payerBoostEnd = 0, failEnd = 0, userDayEnd = 0;
  int cooldownOfUserDay = 0;
  /// In this run.
  int createdLevelCount = 0;
  // As it was when the level began
  bool areInterstitialsLocked = false;
  int winCountSinceNewDay = 0, tryCountSinceNewDay = 0, userLevel = 0;
  BOOST_DESCRIBE_CLASS(AdvancedInterController, (), (), (), ())
};

}  // namespace Game
