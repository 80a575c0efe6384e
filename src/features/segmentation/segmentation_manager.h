#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "app/game_types.h"
#include "app/i_manager.h"
#include "engine/core/component.h"

namespace Game {

/// Where an install came from, as the attribution service calls it.
NAMED_ENUM(SegmentType, Undefined = 0, Organic = 1, Low = 2, Mid = 3, High = 4, PPE = 5, iap = 6, Rtg = 7)

struct SegmentationRemoteConfig {
  static inline bool IgasActivated = false;
  static inline bool IgasActiveForHigh = false, IgasActiveForMid = false, IgasActiveForLow = false,
                     IgasActiveForOrganic = false, IgasActiveForIap = false, IgasActiveForRtg = false;
  /// Whoever has paid within so many days has done so lately; after twice as many it was long ago.
  static inline int IgasIapFrequencyDays = 7;
  /// Dollars, in all.
  static inline float IgasIapLowerSpend = 2, IgasIapUpperSpend = 9;
  /// Levels of players who have never paid.
  static inline int IgasIapConvertLevelLowerThreshold = 50, IgasIapConvertLevelUpperThreshold = 120;
  /// The type of each case, from 1 on.
  static inline std::string IgasCasesByType =
      "Igas_Payer,Igas_Payer,Igas_Rv_One,Igas_Payer,Igas_Rv_One,Igas_Payer,Igas_Undefined,Igas_Rv_One,Igas_Rv_Inf,"
      "Igas_Rv_Inf,Igas_Rv_One,Igas_Rv_Four,Igas_Rv_Inf,Igas_Rv_Inf,Igas_Rv_Four,Igas_Undefined,Igas_Rv_One,"
      "Igas_Rv_One,Igas_Rv_Four";
  /// The remote values that differ from type to type.
  static inline std::string IgasAffectingRemotes =
      "CoinEcoPlayOnDailyRvLimit,BoosterSystemConfigJson,InterstitialCooldownByLevel,ShowInterstitialAtResult,"
      "InterstitialCooldown,DailyChallengePlayOnRV,DailyChallengeReplayLevelRvDailyLimit,"
      "PreventFailInterstitialActive,PreventFailInterstitialCancelLevel,NewDayFirstInterstitialCooldownActive,"
      "PreventFailInterstitialHardTagsActive,PreventFailInterstitialHardTagsCancelLevel,"
      "FailInterstitialCooldownActive,FailInterstitialCooldown,IsInGameBannerAdsActive,FetchedRemoteCondition";
  BOOST_DESCRIBE_CLASS(SegmentationRemoteConfig, (),
                       (IgasActivated, IgasActiveForHigh, IgasActiveForMid, IgasActiveForLow, IgasActiveForOrganic,
                        IgasActiveForIap, IgasActiveForRtg, IgasIapFrequencyDays, IgasIapLowerSpend,
                        IgasIapUpperSpend, IgasIapConvertLevelLowerThreshold, IgasIapConvertLevelUpperThreshold,
                        IgasCasesByType, IgasAffectingRemotes),
                       (), ())
};

struct SegmentationSaveData {
  static inline IgasType igasType = IgasType::Igas_Undefined;
  BOOST_DESCRIBE_CLASS(SegmentationSaveData, (), (igasType), (), ())
};

/// Sorts players by where they came from, what they have paid and how far they are, so that the remote
/// configuration can suit them. Values for another type are fetched at once, and count after the level in play.
class SegmentationManager : public Engine::Component, public IManager {
 public:
  /// What decides.
  struct Player {
    SegmentType segment = SegmentType::Undefined;
    bool isPayer = false;
    double daysSincePurchase = 0, totalPayment = 0;
    std::int64_t level = 1;
  };
  /// From 1 to 19; -1: players like this one aren't sorted.
  static int DetermineIgasCase(const Player& player);
  static IgasType TypeOfCase(int number);

  /// Counts until something about the player changes.
  void ChangeIgasType(IgasType to);

  void Initialize() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason reason) override;

 private:
  static Player CurrentPlayer();
  void DetermineAndSetIgasType();
  /// False when the services knew it already.
  static bool SetUserProperties(IgasType type);
  Engine::Task<> Refetch();
  void OnLevelHaltedOrFinished();

  Engine::Routine refetching;
  bool igasRemoteFetched = false, isApplying = false;
  IgasType previousIgasType = IgasType::Igas_Undefined;
  BOOST_DESCRIBE_CLASS(SegmentationManager, (), (), (), ())
};

}  // namespace Game
