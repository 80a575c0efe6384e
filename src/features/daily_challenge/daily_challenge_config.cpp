/*
 * Builds the lists of levels, rewards and continues for the daily challenge from shipped texts and
 * the remote ones that replace them. Initialize reads everything, applies the queue overrides and
 * lastly chooses the queue of the current month. All of it is static state, so the references and
 * pointers handed out refer to lists that a later Initialize or Dispose changes.
 */
#include "features/daily_challenge/daily_challenge_config.h"

#include <algorithm>
#include <charconv>

#include "app/app_log.h"
#include "app/chest_type.h"
#include "app/nullable_json_parser.h"
#include "app/time_manager.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_save_data.h"

namespace Game {

RECORD(DailyLevelInfo)
RECORD(DailyChallengeRewardData)
DATA_ASSET(DailyChallengeDataSO)
REMOTE_CLASS(DailyChallengeRemoteConfig)

using Remote = DailyChallengeRemoteConfig;

namespace {

// A remote value can also be the text "null", which counts as not set, just as an empty one does.
const std::string& Choose(const std::string& shipped, const std::string& remote) {
  return remote.empty() || remote == "null" ? shipped : remote;
}

/// An empty or broken remote list counts as none.
template <class T>
std::vector<T> ReadList(const std::string& shipped, const std::string& remote = {}) {
  using Parser = NullableJsonParser<std::vector<T>>;
  const auto list = Parser::Parse(Choose(shipped, remote));
  if (list && !list->empty()) return *list;
  // The shipped text is the second try. If that can't be read either the list is empty, so callers
  // must cope with one.
  return Parser::Parse(shipped).value_or(std::vector<T>());
}

void LogOutOfRange(int index, const char* tag) {
  AppLog::Error("Queue order index " + std::to_string(index) + " is out of range", tag);
}

}  // namespace

// A target of 31 becomes 30 in a month of 30 days, and a target of 0 becomes 1. The number of days
// must be at least 1.
int DailyChallengeRewardData::TargetIn(int daysOfMonth) const { return std::clamp(targetLevel, 1, daysOfMonth); }

void DailyChallengeConfigHelper::Initialize(const DailyChallengeDataSO& defaults) {
  landingLevels =
      ReadList<DailyLevelInfo>(defaults.landingLevelOrderJson, Remote::DailyChallengeLandingLevelOrderJson);
  // The copy is taken before the overrides, so ChangeLevelQueueFromSR still finds the queues as
  // they were shipped.
  queues = shippedQueues = ReadList<Levels>(defaults.levelOrderQueueJson);
  OverrideQueues();
  monthLevels.clear();
  ReadQueueOrder(Choose(defaults.queueOrderArrStr, Remote::DailyChallengeQueueOrder));
  playOnConfigs = ReadList<PlayOnConfigs>(defaults.playOnConfigsJson, Remote::DailyChallengePlayOnConfigs);
  rewards = ReadList<DailyChallengeRewardData>(defaults.rewardsJson, Remote::DailyChallengeRewardsJson);
  specialRewards = ReadList<DailyChallengeRewardData>(defaults.firstSpecialRewardJson,
                                                      Remote::DailyChallengeFirstSpecialRewardJson);
  // Must be set before the next call, which returns at once while it is false.
  isInitialized = true;
  UpdateLevelOrderList();
}

void DailyChallengeConfigHelper::OverrideQueues() {
  using Parser = NullableJsonParser<Engine::OrderedMap<int, Levels>>;
  const auto overrides = Parser::Parse(Remote::DailyChallengeLevelQueueOverrideJson);
  if (!overrides) return;
  std::vector<std::pair<int, Levels>> sorted(overrides->begin(), overrides->end());
  // In ascending order new queues can be appended one after the other. With 3 queues, overrides
  // for 4 and 3 add 3 first and then 4; an override for 4 alone would leave a gap and is logged
  // and skipped.
  std::sort(sorted.begin(), sorted.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
  for (auto& [index, levels] : sorted) {
    const int count = static_cast<int>(queues.size());
    if (index < 0 || index > count || levels.empty())
      LogOutOfRange(index, "Initialize");
    else if (index == count)
      queues.push_back(std::move(levels));
    else
      queues[static_cast<std::size_t>(index)] = std::move(levels);
  }
}

void DailyChallengeConfigHelper::ReadQueueOrder(const std::string& text) {
  queueOrder.clear();
  for (std::size_t from = 0; from < text.size();) {
    // The last number has no comma after it, so the search ends at the text's size instead.
    const std::size_t end = std::min(text.find(',', from), text.size());
    while (from < end && text[from] == ' ') ++from;
    int index = 0;
    if (std::from_chars(text.data() + from, text.data() + end, index).ec != std::errc()) {
      AppLog::Error("No order of queues: " + text, "Initialize");
      // One unreadable entry drops the whole order, as a shorter list would shift the months after
      // it. The months then take the queues in turn.
      return queueOrder.clear();
    }
    queueOrder.push_back(index);
    from = end + 1;
  }
}

void DailyChallengeConfigHelper::UpdateLevelOrderList() {
  if (!isInitialized || queues.empty()) return;
  const int month = TimeManager::GetSystemTime().Month();
  // Levels of the former month are dropped here, because the last line of this method keeps
  // whatever is already chosen.
  if (std::exchange(currentMonth, month) != month) monthLevels.clear();
  const auto slot = static_cast<std::size_t>(month - 1);
  if (!queueOrder.empty()) {
    // A short order repeats: with 5 entries December is slot 11 and takes entry 11 % 5 = 1.
    const int index = queueOrder[slot % queueOrder.size()];
    if (index >= 0 && index < static_cast<int>(queues.size())) {
      monthLevels = queues[static_cast<std::size_t>(index)];
      return;
    }
    LogOutOfRange(index, "UpdateLevelOrderList");
  }
  if (monthLevels.empty()) monthLevels = queues[slot % queues.size()];
}

void DailyChallengeConfigHelper::ChangeLevelQueueFromSR(int index) {
  if (shippedQueues.empty()) return;
  const int count = static_cast<int>(shippedQueues.size());
  if (index < 0 || index >= count) {
    AppLog::Warning("Level queue index is out of range, fallback to month based queue", "ChangeLevelQueueFromSR");
    // The month picks among the shipped queues without regard to the queue order: with 3 queues
    // April has index 3 % 3 = 0.
    index = (TimeManager::GetSystemTime().Month() - 1) % count;
  }
  monthLevels = shippedQueues[static_cast<std::size_t>(index)];
}

void DailyChallengeConfigHelper::Dispose() {
  rewards.clear();
  specialRewards.clear();
  landingLevels.clear();
  playOnConfigs.clear();
  // FindSpecialRewards and UpdateLevelOrderList do nothing from here on until Initialize has run
  // again.
  isInitialized = false;
}

const DailyChallengeRewardData* DailyChallengeConfigHelper::FindSpecialRewards(int completed, int days) {
  if (!isInitialized) return nullptr;
  const int given = DailyChallengeSaveData::FirstSessionGivenRewardCount;
  const auto isDue = [&](const DailyChallengeRewardData& reward) {
    if (reward.targetLevel == completed) return given < completed;
    // A target beyond the month is due on its last day: target 31 with 30 of 30 days won counts
    // while fewer than 31 were given.
    return reward.targetLevel > days && completed == days && given < reward.targetLevel;
  };
  const auto found = std::find_if(specialRewards.begin(), specialRewards.end(), isDue);
  // Only the first due entry is looked at. If it isn't a chest the result is null, even if a chest
  // follows.
  return found != specialRewards.end() && found->IsChest() ? &*found : nullptr;
}

}  // namespace Game
