/*
 * Works out what a failed level can be taken up again for, and at what price. A provider takes a
 * snapshot of the level's ending condition, extra hearts and premium claim, then builds the coin,
 * ad and premium offers from the remote settings and the fail count. The helper hands out boosters
 * and computes hearts. The tracker keeps the fails without a continue in GlobalSaveData:
 * OnLevelFailed raises the count, an accepted continue clears it, and
 * CalculateAdditionalPlayOnLifeAmount turns it into extra hearts by the sorted rules.
 */
#include "level/core/play_on_config.h"

#include <algorithm>

#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/remote_config.h"
#include "app/signals.h"
#include "economy/booster_config.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "level/core/level_base.h"
#include "level/core/question_based_level.h"

namespace Game {

RECORD(PlayOnConfigs)
RECORD(PlayOnBoostRepeatFailRemoteData)
REMOTE_CLASS(PlayOnRemoteConfig)

using Remote = PlayOnRemoteConfig;

namespace {

/// A text that is no list counts as the one that the game ships with.
template <class T>
std::vector<T> ReadList(const std::string& json, const std::string& shipped) {
  std::vector<T> list;
  // An empty text is not parsed and yields an empty list, not the shipped one. Callers test for
  // that before they pick an entry.
  if (!json.empty() && !Engine::FromJsonText(json, list)) Engine::FromJsonText(shipped, list);
  return list;
}

/// Nobody pays for a helper that is still locked, or switched off.
std::vector<BoosterRewardInfo> WithoutUnusable(std::vector<BoosterRewardInfo> boosters) {
  std::erase_if(boosters, [](const BoosterRewardInfo& booster) {
    return booster.Amount <= 0 || !BoosterSystemRemoteConfig::IsEnabled(booster.Type) ||
           !BoosterSystemSaveData::IsBoosterUnlocked(booster.Type);
  });
  return boosters;
}

// The hint comes before the eraser, and readers lean on that order: PrimaryBoosterType takes the
// first entry, AdjustPlayOnRewards the last.
std::vector<BoosterRewardInfo> BoostersOf(const PlayOnConfigs& config) {
  return WithoutUnusable({{BoosterType::Hint, config.hint}, {BoosterType::Eraser, config.erase}});
}

/// The last entry serves every later attempt.
const PlayOnConfigs& EntryOf(const std::vector<PlayOnConfigs>& configs, int attempt) {
  // Attempts count from 1, and 0 falls back to the first entry. With the five shipped entries
  // attempt 2 reads index 1 and costs 500, while attempt 9 stays at index 4 and costs 1400. The
  // list must not be empty, or the upper bound would be -1.
  return configs[std::clamp(attempt - 1, 0, static_cast<int>(configs.size()) - 1)];
}

class DefaultPlayOnConfigProvider : public PlayOnConfigProviderBase {
 public:
  DefaultPlayOnConfigProvider(const LevelBase& level, const int* failCount)
      : PlayOnConfigProviderBase(level), failCount(failCount) {}
  // Read through the pointer at each call, so the counter has to outlive the provider. Without one
  // the count is 0, which EntryOf lifts to the first entry.
  int FailAttemptCount() const override { return failCount ? *failCount : 0; }

 private:
  const int* failCount;
};

void GiveBooster(BoosterType type, int amount) {
  // Whatever is not a hint turns into an eraser here, so DispenseBoosterRewards lets no other type
  // through.
  const auto item = type == BoosterType::Hint ? ConsumableItemType::HintBooster : ConsumableItemType::EraserBooster;
  const RewardSignalMeta meta{ConsumableRewardData(item, amount)};
  const DiffInfo why{DiffReason::level_fail, DiffReasonAction::keep_playing, {}, {}};
  Engine::Dispatch<Common::ConsumableEarned>(meta, why, Engine::Completion<bool>());
  Engine::Dispatch<Common::ConsumableEarnedGiven>(meta, why);
}

/// Under which the fails are counted.
std::string AttemptKey() { return Remote::PlayOnBoostRepeatFailOnAll ? "All" : GlobalSaveData::LastGameId; }

bool CountsFails() {
  return Remote::PlayOnBoostRepeatFailActive && GlobalSaveData::LastGameBaseType != GameBaseType::DailyChallenge;
}

}  // namespace

std::vector<PlayOnConfigs> PlayOnRemoteConfig::PlayOnConfigs() {
  return ReadList<Game::PlayOnConfigs>(PlayOnConfigJson, DefaultPlayOnConfigJson);
}

std::vector<PlayOnBoostRepeatFailRemoteData> PlayOnRemoteConfig::PlayOnBoostRepeatFailConfigs() {
  auto rules = ReadList<PlayOnBoostRepeatFailRemoteData>(PlayOnBoostRepeatFailConfigJson, DefaultRepeatFailJson);
  std::erase_if(rules, [](const auto& rule) { return rule.failCount < 0; });
  if (rules.empty()) return rules;
  // Before the first rule is reached, hearts that were accepted earlier stay.
  rules.push_back({});
  // The sort is stable and the added zero rule stands last, so a zero rule from the list comes
  // before it and survives the removal of doubles. The shipped rules end up as 0, 4, 5 and 6 fails
  // for 0, 2, 3 and 4 hearts.
  std::ranges::stable_sort(rules, {}, &PlayOnBoostRepeatFailRemoteData::failCount);
  const auto doubles = std::ranges::unique(rules, {}, &PlayOnBoostRepeatFailRemoteData::failCount);
  rules.erase(doubles.begin(), doubles.end());
  return rules;
}

// What is offered

PlayOnConfigProviderBase::PlayOnConfigProviderBase(const LevelBase& level)
    : condition(level.LevelEndCondition()),
      extra(level.AdditionalPlayOnLifeAmount()),
      claimed(level.PremiumPlayOnClaimed()) {}

int PlayOnConfigProviderBase::RvLimit() const { return GlobalSaveData::GetRemainingCoinEcoPlayOnDailyRvLimit(); }
int PlayOnConfigProviderBase::TotalRvLimit() const { return RemoteConfig::CoinEcoPlayOnDailyRvLimit; }
int PlayOnConfigProviderBase::RvDailyIntervalInMinute() const { return RemoteConfig::PlayOnRvDailyLimitMinutes; }
Engine::DateTime PlayOnConfigProviderBase::LastRewardedUsageTime() const {
  return GlobalSaveData::LastTimeUsedPlayOnRv;
}
void PlayOnConfigProviderBase::DecreaseRVLimitAfterUsed(bool keepTime) {
  GlobalSaveData::DecreaseCoinEcoPlayOnDailyRvLimit(keepTime);
}
bool PlayOnConfigProviderBase::IsPremiumActive() const { return Remote::PlayOnPremiumActive; }
bool PlayOnConfigProviderBase::IsFirstPremiumFail() const {
  return IsPremiumActive() && FailAttemptCount() == 1 && extra < 1;
}
int PlayOnConfigProviderBase::PlayOnCost() const { return RemoteConfig::PlayOnCoinCost; }
std::vector<PlayOnConfigs> PlayOnConfigProviderBase::PlayOnConfigsArray() const { return Remote::PlayOnConfigs(); }

int PlayOnConfigProviderBase::Hearts(int more) {
  // Hearts from the level start are added before the clamp: with 2 of them and 5 more, the sum of
  // 7 is cut to 6. The lower bound keeps an offer from bringing a level back without a heart.
  return std::clamp(QuestionBasedLevel::GetLevelStartAdditionalLifeCount() + more, 1,
                    PlayOnConfigHelper::MaxHealthCount);
}

PlayOnOfferDisplayData PlayOnConfigProviderBase::GetDefaultOffer() const {
  const bool first = IsFirstPremiumFail();
  const auto configs = PlayOnConfigsArray();
  // The first premium fail and a boosted bad fail each replace this sum with a fixed amount, and
  // the first fail is tested before the boost.
  int hearts = RemoteConfig::CoinReviveRefreshLivesCount + extra;
  if (first)
    hearts = Remote::PlayOnPremiumDefaultLifeCount;
  else if (IsBadFailBoosted())
    hearts = Remote::PlayOnPremiumLifeCount;
  PlayOnOfferDisplayData offer;
  offer.HeartAmount = Hearts(hearts);
  offer.Cost = PlayOnCost();
  if (first) {
    offer.Cost = Remote::PlayOnPremiumDefaultCost;
  } else if (!configs.empty()) {
    offer.Cost = EntryOf(configs, FailAttemptCount()).cost;
    offer.Boosters = BoostersOf(EntryOf(configs, FailAttemptCount()));
  }
  offer.IsGoldenHeart = extra > 0 && !first;
  return offer;
}

PlayOnOfferDisplayData PlayOnConfigProviderBase::GetRvOffer() const {
  const auto configs = PlayOnConfigsArray();
  // The cost stays 0 in this offer. Extra hearts need the switch for rewarded continues, and the
  // golden mark follows the same number.
  const int more = Remote::PlayOnBoostRepeatActiveOnRewarded ? extra : 0;
  PlayOnOfferDisplayData offer;
  offer.HeartAmount = Hearts(RemoteConfig::RvReviveRefreshLivesCount + more);
  if (!configs.empty()) offer.Boosters = BoostersOf(EntryOf(configs, FailAttemptCount()));
  offer.IsGoldenHeart = more > 0;
  return offer;
}

PlayOnOfferDisplayData PlayOnConfigProviderBase::GetPremiumOffer() const {
  PlayOnOfferDisplayData offer;
  offer.Cost = Remote::PlayOnPremiumCost;
  offer.HeartAmount = Hearts(extra + Remote::PlayOnPremiumLifeCount);
  offer.IsGoldenHeart = extra > 0;
  offer.IsPremium = true;
  if (Remote::PlayOnPremiumBoosterType != BoosterType::None)
    offer.Boosters = WithoutUnusable({{Remote::PlayOnPremiumBoosterType, Remote::PlayOnPremiumBoosterCount}});
  return offer;
}

bool PlayOnConfigProviderBase::IsBadFailBoosted() const { return claimed && Remote::AlternativePlayOnBadFailBoost; }

std::unique_ptr<IPlayOnConfigProvider> MakeDefaultPlayOnConfigProvider(const LevelBase& level,
                                                                       const int* failCount) {
  return std::make_unique<DefaultPlayOnConfigProvider>(level, failCount);
}

void PlayOnConfigHelper::DispenseBoosterRewards(const std::vector<BoosterRewardInfo>& boosters) {
  for (const BoosterRewardInfo& booster : boosters)
    if (booster.Amount > 0 && (booster.Type == BoosterType::Hint || booster.Type == BoosterType::Eraser))
      GiveBooster(booster.Type, booster.Amount);
}

BoosterType PlayOnConfigHelper::AdjustPlayOnRewards(bool active, const std::vector<PlayOnConfigs>& configs,
                                                    int failAttemptCount) {
  if (!active || configs.empty()) return BoosterType::None;
  // Filtered before anything is handed out, so a locked booster is neither given nor returned for
  // preparation. With both kinds left, the eraser is returned.
  const std::vector<BoosterRewardInfo> boosters = BoostersOf(EntryOf(configs, failAttemptCount));
  DispenseBoosterRewards(boosters);
  return boosters.empty() ? BoosterType::None : boosters.back().Type;
}

// Needs the rules sorted by failCount, as PlayOnBoostRepeatFailConfigs leaves them: the search
// from the back then meets the highest rule reached. After 5 fails the shipped rules give 3, which
// beats 2 accepted earlier. If PlayerHealthCount were 3 and levelStart 1, the room of 6 - 3 - 1
// would cut that to 2.
int PlayOnConfigHelper::CalculateAdditionalPlayOnLifeAmount(
    int accepted, int levelStart, const std::vector<PlayOnBoostRepeatFailRemoteData>& rules) {
  if (!Remote::PlayOnBoostRepeatFailActive) return 0;
  const int attempts = PlayOnAttemptTracker::GetAttemptCount();
  const auto rule =
      std::find_if(rules.rbegin(), rules.rend(), [&](const auto& r) { return r.failCount <= attempts; });
  if (rule == rules.rend()) return 0;
  const int room = std::max(MaxHealthCount - RemoteConfig::PlayerHealthCount, 0);
  return std::min(std::max(accepted, rule->additionalLife), std::max(room - levelStart, 0));
}

int PlayOnConfigHelper::CalculateResumeLifeCount(LevelProgress reason, int additional, int levelStart) {
  switch (reason) {
    case LevelProgress::continue_with_ad:
    case LevelProgress::continue_with_skip_it:
      // Follows the same switch as GetRvOffer; a change to one needs the other, or the offer and
      // the resumed level would count different extras.
      return levelStart + RemoteConfig::RvReviveRefreshLivesCount +
             (Remote::PlayOnBoostRepeatActiveOnRewarded ? additional : 0);
    case LevelProgress::continue_with_coin:
    case LevelProgress::continue_with_iap:
      return levelStart + additional + RemoteConfig::CoinReviveRefreshLivesCount;
    default:
      return levelStart + RemoteConfig::PlayerHealthCount;
  }
}

void PlayOnAttemptTracker::OnLevelFailed() {
  if (CountsFails()) GlobalSaveData::IncreaseLevelAttemptCountsWithoutPlayOn(AttemptKey());
}

void PlayOnAttemptTracker::OnLevelWon() {
  // A shared count outlasts a win; here it takes an accepted continue to clear it.
  if (!Remote::PlayOnBoostRepeatFailOnAll)
    GlobalSaveData::RemoveIdFromLevelAttemptCountsWithoutPlayOn(GlobalSaveData::LastGameId);
}

void PlayOnAttemptTracker::OnPlayOnAccepted(const std::optional<PlayOnResumeContext>& context) {
  // A rewarded continue that brings no extra hearts does not use up the count either. Without a
  // context the count is cleared.
  if (!CountsFails() || (context && context->IsRewarded() && !Remote::PlayOnBoostRepeatActiveOnRewarded)) return;
  GlobalSaveData::RemoveIdFromLevelAttemptCountsWithoutPlayOn(AttemptKey());
}

int PlayOnAttemptTracker::GetAttemptCount() {
  const int* count = GlobalSaveData::LevelAttemptCountsWithoutPlayOn.Find(AttemptKey());
  return count ? *count : 0;
}

}  // namespace Game
