#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "level/core/ending_conditions.h"
#include "level/core/play_on_offer.h"

namespace Game {

class LevelBase;

/// Price and gifts of one attempt to go on.
struct PlayOnConfigs {
  int cost = 0, hint = 0, erase = 0;
  BOOST_DESCRIBE_CLASS(PlayOnConfigs, (), (cost, hint, erase), (), ())
};

/// Who failed a level so often without going on gets more hearts for it.
struct PlayOnBoostRepeatFailRemoteData {
  int failCount = 0, additionalLife = 0;
  BOOST_DESCRIBE_CLASS(PlayOnBoostRepeatFailRemoteData, (), (failCount, additionalLife), (), ())
};

struct PlayOnRemoteConfig {
  static constexpr const char* DefaultPlayOnConfigJson =
      R"([{"cost":250,"hint":0,"erase":0},{"cost":500,"hint":1,"erase":0},{"cost":800,"hint":1,"erase":0},)"
      R"({"cost":1100,"hint":0,"erase":1},{"cost":1400,"hint":0,"erase":1}])";
  static constexpr const char* DefaultRepeatFailJson =
      R"([{"failCount":4,"additionalLife":2},{"failCount":5,"additionalLife":3},{"failCount":6,"additionalLife":4}])";
  static inline std::string PlayOnConfigJson = DefaultPlayOnConfigJson;
  static inline bool PlayOnBoostRepeatFailActive = true;
  /// One count for all levels.
  static inline bool PlayOnBoostRepeatFailOnAll = false;
  static inline bool PlayOnBoostRepeatActiveOnRewarded = false;
  static inline std::string PlayOnBoostRepeatFailConfigJson = DefaultRepeatFailJson;
  static inline bool PlayOnPremiumActive = true, AlternativePlayOnBadFailBoost = false;
  static inline int AlternativePlayOnPremiumIAPPrice = 10;
  static inline int PlayOnPremiumDefaultCost = 250, PlayOnPremiumDefaultLifeCount = 2,
                    PlayOnPremiumDailyChallengeDefaultTime = 60;
  static inline int PlayOnPremiumCost = 400, PlayOnPremiumLifeCount = 4, PlayOnPremiumDailyChallengeTime = 120;
  static inline BoosterType PlayOnPremiumBoosterType = BoosterType::None;
  static inline int PlayOnPremiumBoosterCount = 1;
  static inline bool PlayOnShowButtonRewardsOnInsist = false;

  /// Read from the texts above; what is no list counts as the default one.
  static std::vector<Game::PlayOnConfigs> PlayOnConfigs();
  /// By how many fails they need, one for each count.
  static std::vector<PlayOnBoostRepeatFailRemoteData> PlayOnBoostRepeatFailConfigs();

  BOOST_DESCRIBE_CLASS(PlayOnRemoteConfig, (),
                       (PlayOnConfigJson, PlayOnBoostRepeatFailActive, PlayOnBoostRepeatFailOnAll,
                        PlayOnBoostRepeatActiveOnRewarded, PlayOnBoostRepeatFailConfigJson, PlayOnPremiumActive,
                        AlternativePlayOnBadFailBoost, AlternativePlayOnPremiumIAPPrice, PlayOnPremiumDefaultCost,
                        PlayOnPremiumDefaultLifeCount, PlayOnPremiumDailyChallengeDefaultTime, PlayOnPremiumCost,
                        PlayOnPremiumLifeCount, PlayOnPremiumDailyChallengeTime, PlayOnPremiumBoosterType,
                        PlayOnPremiumBoosterCount, PlayOnShowButtonRewardsOnInsist),
                       (), ())
};

/// What the failed level can be taken up again for; made anew at each fail.
class IPlayOnConfigProvider {
 public:
  virtual ~IPlayOnConfigProvider() = default;

  // For an advertisement
  virtual int RvLimit() const = 0;
  virtual int TotalRvLimit() const = 0;
  virtual int RvDailyIntervalInMinute() const = 0;
  /// The minimum date: never.
  virtual Engine::DateTime LastRewardedUsageTime() const = 0;
  virtual void DecreaseRVLimitAfterUsed(bool dontUpdateLastUsageTime) = 0;

  /// 1 at the first fail.
  virtual int FailAttemptCount() const = 0;
  virtual bool IsPremiumActive() const = 0;
  virtual bool IsFirstPremiumFail() const = 0;
  virtual bool PremiumPlayOnClaimed() const = 0;
  virtual Game::LevelEndingCondition EndingCondition() const = 0;

  virtual PlayOnOfferDisplayData GetDefaultOffer() const = 0;
  virtual PlayOnOfferDisplayData GetRvOffer() const = 0;
  virtual PlayOnOfferDisplayData GetPremiumOffer() const = 0;
};

/// The offers that all kinds of levels have in common, and whose counts most of them share.
class PlayOnConfigProviderBase : public IPlayOnConfigProvider {
 public:
  explicit PlayOnConfigProviderBase(const LevelBase& level);

  int RvLimit() const override;
  int TotalRvLimit() const override;
  int RvDailyIntervalInMinute() const override;
  Engine::DateTime LastRewardedUsageTime() const override;
  void DecreaseRVLimitAfterUsed(bool dontUpdateLastUsageTime) override;

  bool IsPremiumActive() const override;
  bool IsFirstPremiumFail() const override;
  bool PremiumPlayOnClaimed() const override { return claimed; }
  Game::LevelEndingCondition EndingCondition() const override { return condition; }

  PlayOnOfferDisplayData GetDefaultOffer() const override;
  PlayOnOfferDisplayData GetRvOffer() const override;
  PlayOnOfferDisplayData GetPremiumOffer() const override;

 protected:
  /// Where no list says what an attempt costs.
  virtual int PlayOnCost() const;
  virtual std::vector<PlayOnConfigs> PlayOnConfigsArray() const;
  /// Who has paid the premium price gets its value again.
  bool IsBadFailBoosted() const;

 private:
  static int Hearts(int more);

  Game::LevelEndingCondition condition;
  int extra;
  bool claimed;
};

/// For levels that have nothing of their own. `failCount` is where the kind of level keeps how often this one has
/// failed; none: each fail counts as the first.
std::unique_ptr<IPlayOnConfigProvider> MakeDefaultPlayOnConfigProvider(const LevelBase& level,
                                                                       const int* failCount);

struct PlayOnConfigHelper {
  /// Most hearts of any offer.
  static constexpr int MaxHealthCount = 6;

  static void DispenseBoosterRewards(const std::vector<BoosterRewardInfo>& boosters);
  /// Gives what belongs to that attempt; the booster to prepare, if any.
  static BoosterType AdjustPlayOnRewards(bool active, const std::vector<PlayOnConfigs>& configs,
                                         int failAttemptCount);
  static int CalculateAdditionalPlayOnLifeAmount(int accepted, int levelStart,
                                                 const std::vector<PlayOnBoostRepeatFailRemoteData>& rules);
  static int CalculateResumeLifeCount(LevelProgress reason, int additional, int levelStart);
};

/// Counts the fails of each level that nobody went on from.
struct PlayOnAttemptTracker {
  static void OnLevelFailed();
  static void OnLevelWon();
  static void OnPlayOnAccepted(const std::optional<PlayOnResumeContext>& context);
  static int GetAttemptCount();
};

}  // namespace Game
