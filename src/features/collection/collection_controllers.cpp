/*
 * Turns events and numbers from the features into saved progress and reached targets. Make picks
 * the class by how the kind is counted: one running number, one number for each rank limit, one
 * for each named target, or one target a round. They all share the rewards in the config and the
 * progress dictionary in the save, and they report through the two callbacks in Reports. Recording
 * a reached target as earned and paying for it is left to the receiver of targetReached, apart
 * from the pictures of the starting profile.
 */
#include "features/collection/collection_controllers.h"

#include <algorithm>

#include "app/profile_save_data.h"
#include "app/reward_data.h"
#include "features/collection/collection_kinds.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Save = CollectionSaveData;

// All

std::unique_ptr<CollectionElementItemController> CollectionElementItemController::Make(
    CollectionElementUnlockConfig& config, Reports reports) {
  const CollectionKind* kind = CollectionKind::Of(config.unlockType);
  if (!kind) return nullptr;
  switch (kind->counted) {
    case CollectionKind::Counted::Times:
      // An album may name the pictures that the feature gives by itself.
      if (!config.rewardConfigs.empty() &&
          std::all_of(config.rewardConfigs.begin(), config.rewardConfigs.end(),
                      [](const Reward& reward) { return reward.targetProgress.id.has_value(); }))
        return std::make_unique<IdCollectionController>(config, std::move(reports));
      // A kind without rewards ends up here too: all_of is true for an empty list, so emptiness
      // has to be tested before it.
      return std::make_unique<CountCollectionController>(config, std::move(reports));
    case CollectionKind::Counted::ByRank:
      return std::make_unique<RankCollectionController>(config, std::move(reports));
    case CollectionKind::Counted::ByName:
      return std::make_unique<IdCollectionController>(config, std::move(reports));
    case CollectionKind::Counted::OneARound:
      return std::make_unique<RoundCollectionController>(config, std::move(reports));
  }
  return nullptr;
}

CollectionElementItemController::CollectionElementItemController(CollectionElementUnlockConfig& config,
                                                                 Reports reports)
    : config(config), reports(std::move(reports)) {
  // Runs before a derived constructor sorts the rewards, which makes no difference, as it looks
  // them up by id.
  MarkStartingProfile();
}

void CollectionElementItemController::MarkStartingProfile() {
  using Profile = ProfileSaveData;
  // Writes only while the field is empty, so the first ids that were seen stay, whatever the
  // player wears later.
  const auto note = [](std::string& saved, int id) {
    if (!saved.empty()) return;
    saved = std::to_string(id);
    SDK::SaveManager::SaveField(&saved);
  };
  note(Profile::SavedAvatarIdForCollection, Profile::playerSpriteId);
  note(Profile::SavedFrameIdForCollection, Profile::playerFrameId);
  // These go straight into the save without TargetReached, so the player isn't told about a
  // picture that was there from the start.
  for (const Reward& reward : Rewards())
    if ((reward.rewardId == Profile::SavedAvatarIdForCollection ||
         reward.rewardId == Profile::SavedFrameIdForCollection) &&
        !Save::IsRewardUnlocked(reward))
      Save::TryAddEarnedReward(config.unlockType, reward);
}

int CollectionElementItemController::SavedAmount(const std::string& key) const {
  const auto* saved = Save::CollectionElementProgressDict.Find(config.unlockType);
  return saved ? saved->Get(key) : 0;
}

CollectionElementProgress CollectionElementItemController::GetProgress(const Reward& reward) const {
  return reward.targetProgress.WithAmount(SavedAmount(reward.targetProgress.Key()));
}

// The number is stored before the report, because the manager's receiver saves the dictionary as
// soon as it is called.
void CollectionElementItemController::UpdateProgress(const Progress& progress) {
  Save::CollectionElementProgressDict[config.unlockType].Set(progress.Key(), progress.amount);
  reports.progressUpdated(config.unlockType, progress);
}

// Doesn't stop at the first match. With targets 10, 50 and 100 an amount of 60 gives index 1,
// which is the highest one reached only because the rewards are sorted.
int CollectionElementItemController::GetTargetIndexForProgress(const Progress& progress) const {
  int found = -1;
  for (int i = 0; const Reward& reward : Rewards()) {
    if (progress.IsProgressReachedTo(reward.targetProgress)) found = i;
    ++i;
  }
  return found;
}

// One number

CountCollectionController::CountCollectionController(CollectionElementUnlockConfig& config, Reports reports)
    : CollectionElementItemController(config, std::move(reports)) {
  std::stable_sort(config.rewardConfigs.begin(), config.rewardConfigs.end(), [](const Reward& a, const Reward& b) {
    return a.targetProgress.amount < b.targetProgress.amount;
  });
}

void CountCollectionController::CheckAndProgress(int current) {
  // Both indexes are taken before anything is written, as reach changes the saved number. With
  // targets 10, 20 and 50, a saved 15 and a current 22, saved is 0 and reached is 1, so target 20
  // is told, and target 10 only if it isn't unlocked yet.
  const int saved = GetTargetIndexForProgress({SavedProgress()}), reached = GetTargetIndexForProgress({current});
  // Nothing is reached, nothing was reached before and the number is the same, so there is nothing
  // to write or report.
  if (reached < 0 && currentTargetIndex < 0 && SavedProgress() == current) return;
  currentTargetIndex = reached;
  const auto reach = [this](int index) {
    const Reward reward = Rewards()[static_cast<std::size_t>(index)];
    UpdateProgress(reward.targetProgress);
    TargetReached(reward);
  };
  // Also a goal that the album got later, below what was reached by then.
  for (int i = 0; i <= reached; ++i)
    if (i > saved || !Save::IsRewardUnlocked(Rewards()[static_cast<std::size_t>(i)])) reach(i);
  // The steps above leave the amount of the last told target in the save. A goal of 30 that came
  // late sets a saved 60 back to 30, and this line restores the 60.
  if (SavedProgress() != current) UpdateProgress({current});
}

void CountCollectionController::CountUp() { CheckAndProgress(SavedProgress() + 1); }

// Ranks

RankCollectionController::RankCollectionController(CollectionElementUnlockConfig& config, Reports reports)
    : CollectionElementItemController(config, std::move(reports)) {
  // Sorting by rank first puts equal ranks next to each other, so the loop below finds repeated
  // ones by looking at the last entry alone.
  std::stable_sort(config.rewardConfigs.begin(), config.rewardConfigs.end(), [](const Reward& a, const Reward& b) {
    const auto key = [](const Reward& r) { return std::pair(r.targetProgress.rank, r.targetProgress.amount); };
    return key(a) < key(b);
  });
  auto& saved = Save::CollectionElementProgressDict[config.unlockType];
  // A limit that has no number yet takes over that of the nearest better limit. With limits 1, 3
  // and 10 and only a 4 saved for rank 1, both 3 and 10 start at 4. Before the first known number
  // they start at 0.
  int nearest = 0;
  for (const Reward& reward : Rewards()) {
    const int rank = reward.targetProgress.rank.value_or(0);
    if (!uniqueRanksAscending.empty() && uniqueRanksAscending.back() == rank) continue;
    uniqueRanksAscending.push_back(rank);
    // Whoever was first was also among the first three.
    int* known = saved.Find(std::to_string(rank));
    nearest = known ? *known : saved.Set(std::to_string(rank), nearest);
  }
}

// A finish counts for its own limit and each wider one: with limits 1, 3 and 10, rank 2 adds one
// to 3 and to 10. The targets are tested only after all the numbers are up to date.
void RankCollectionController::Finish(int rank) {
  for (const int limit : uniqueRanksAscending)
    if (limit >= rank) UpdateProgress({SavedAmount(std::to_string(limit)) + 1, limit, {}});
  GiveReached();
}

void RankCollectionController::GiveReached() {
  // Goes through a copy, because TargetReached runs code outside this class.
  for (const Reward& reward : std::vector<Reward>(Rewards()))
    if (!Save::IsRewardUnlocked(reward) && GetProgress(reward).IsProgressReachedTo(reward.targetProgress))
      TargetReached(reward);
}

// Named things

void IdCollectionController::CheckStreak(int streak) {
  for (const Reward& reward : Rewards()) {
    const Progress& target = reward.targetProgress;
    // Reached targets are skipped, so a lost streak can't take them back. With targets 5 and 10, a
    // streak of 5 followed by 0 leaves the first at 5 and sets the second to 0.
    if (SavedAmount(target.Key()) >= target.amount) continue;
    UpdateProgress(target.WithAmount(streak));
    if (streak >= target.amount) TargetReached(reward);
  }
}

void IdCollectionController::OnGranted(const RewardData& reward) {
  const auto found = std::find_if(Rewards().begin(), Rewards().end(), [&](const Reward& r) {
    return reward.Is(r.rewardType) && reward.itemID == r.rewardId;
  });
  if (found == Rewards().end()) return;
  // Having the picture is the whole achievement, so the progress jumps to the full target whatever
  // it was.
  UpdateProgress(found->targetProgress);
  TargetReached(*found);
}

void IdCollectionController::OnRemoved(const RewardData& removed) {
  for (const Reward& reward : std::vector<Reward>(Rewards())) {
    if (!removed.Is(reward.rewardType) || removed.itemID != reward.rewardId) continue;
    // Both steps are needed: the entry among the earned rewards would block another unlock, and a
    // full amount would make CatchUp and CheckStreak pass the target over.
    Save::RemoveEarnedReward(config.unlockType, reward);
    UpdateProgress(reward.targetProgress.WithAmount(0));
  }
}

void IdCollectionController::GiveBack(const std::function<bool(const Reward&)>& isOwned) {
  for (const Reward& reward : std::vector<Reward>(Rewards()))
    if (Save::IsRewardUnlocked(reward) && !isOwned(reward))
      OnRemoved(NonConsumableRewardData(reward.rewardType, reward.rewardId));
}

void IdCollectionController::CatchUp(const std::function<bool(const Reward&)>& isReached, bool isTold) {
  for (const Reward& reward : std::vector<Reward>(Rewards())) {
    if (!isReached(reward)) continue;
    if (SavedAmount(reward.targetProgress.Key()) < reward.targetProgress.amount)
      UpdateProgress(reward.targetProgress);
    // Without isTold only the numbers are brought up to date, and the reward isn't reported as
    // reached.
    if (isTold && !Save::IsRewardUnlocked(reward)) TargetReached(reward);
  }
}

// An id that no target is named after gives -1 and changes nothing. TargetReached isn't called
// here, as the granted reward comes in through OnGranted.
void IdCollectionController::Complete(const std::string& id) {
  const int reached = GetTargetIndexForProgress({1, {}, id});
  if (reached >= 0) UpdateProgress(Rewards()[static_cast<std::size_t>(reached)].targetProgress);
}

// One a round

int RoundCollectionController::ChosenIndex() const {
  const auto chosen = std::find_if(Rewards().begin(), Rewards().end(), [](const Reward& reward) {
    return reward.targetProgress.id == Save::currentCarnivalCatchTargetId;
  });
  return chosen == Rewards().end() ? -1 : static_cast<int>(chosen - Rewards().begin());
}

void RoundCollectionController::ChooseNext(int round) {
  // Keeps the target for the rest of the round, also after it was reached, so a second Finish in
  // that round finds nothing to do.
  if (round == Save::carnivalCatchLastUpdatedJoinCount && !Save::currentCarnivalCatchTargetId.empty()) return;
  // Without a chosen target ChosenIndex is -1 and the search starts at 0. With four targets and
  // index 2 chosen last, it tries 3, 0, 1 and 2. An empty list never gets to the remainder by
  // zero.
  const std::size_t count = Rewards().size(), first = static_cast<std::size_t>(ChosenIndex() + 1);
  for (std::size_t i = 0; i < count; ++i) {
    const Progress& target = Rewards()[(first + i) % count].targetProgress;
    if (SavedAmount(target.Key()) >= target.amount) continue;
    Save::currentCarnivalCatchTargetId = target.Key();
    Save::carnivalCatchLastUpdatedJoinCount = round;
    return SDK::SaveManager::SaveClass<Save>();
  }
}

const CollectionElementRewardConfig* RoundCollectionController::TargetOf(int round) {
  if (round <= 0) return nullptr;
  ChooseNext(round);
  // ChooseNext stores the round only when it finds an open target, so a different number here
  // means that all of them are reached.
  if (round != Save::carnivalCatchLastUpdatedJoinCount) return nullptr;
  const int chosen = ChosenIndex();
  return chosen < 0 ? nullptr : &Rewards()[static_cast<std::size_t>(chosen)];
}

void RoundCollectionController::Finish(int round) {
  const Reward* target = TargetOf(round);
  if (!target || SavedAmount(target->targetProgress.Key()) >= target->targetProgress.amount) return;
  // The pointer leads into the config's list, so a copy is taken before the reports run.
  const Reward reached = *target;
  UpdateProgress(reached.targetProgress);
  TargetReached(reached);
}

}  // namespace Game
