/*
 * Runs the album's achievements from the config to the reward. OnRemoteConfigLoaded fills the
 * configs, then Initialize makes a controller for each kind that can be earned, catches up with
 * what the features already know and only then starts listening. Signals go to the controllers,
 * which report back through two callbacks: one saves progress, the other, OnTargetReached, records
 * the reward, queues the notice and pays where the album is the giver. The controllers keep
 * references into unlockConfigs, so that list has to stay as it is once they are made.
 */
#include "features/collection/collection_manager.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/nullable_json_parser.h"
#include "app/profile_creation_manager.h"
#include "app/profile_save_data.h"
#include "app/rewards.h"
#include "app/seasonal_event_manager.h"
#include "app/signals.h"
#include "economy/offers/seasonal_pack_offer_data.h"
#include "economy/store/iap_sdk_binding.h"
#include "engine/core/log.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "features/collection/collection_kinds.h"
#include "features/collection/collection_signals.h"
#include "features/series/series_signals.h"
#include "level/core/gameplay_signals.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/utils.h"

namespace Game {

COMPONENT(CollectionManager)

using Engine::Dispatch;
using Save = CollectionSaveData;
using SDK::SaveManager;

namespace {

bool IsEarned(CollectionElementUnlockType type) {
  const CollectionKind* kind = CollectionKind::Of(type);
  return kind && (kind->earned == CollectionKind::Earned::Always || ICollectionSource::Find(type));
}

// Without a source the round is 0, which the round controller takes as no round being played.
int RoundOf(CollectionElementUnlockType type) {
  const ICollectionSource* source = ICollectionSource::Find(type);
  return source ? source->Round(type) : 0;
}

// Frames and all other pictures are kept in separate dictionaries. A number without an entry
// counts as not owned.
bool IsOwned(const CollectionElementRewardConfig& reward) {
  using Profile = ProfileCreationSaveData;
  const auto& owned = reward.rewardType == NonConsumableItemType::Frame ? Profile::FrameUnlockStatusDict
                                                                        : Profile::AvatarUnlockStatusDict;
  const UnlockStatus* status = owned.Find(reward.RewardNumber());
  return status && status->unlocked;
}

/// A season has one pack a year; the next one is a goal for the next year.
bool IsPackOfThisYearBought(const std::string& season) {
  const auto* seasons = AppManager::GetManager<SeasonalEventManager>();
  const auto type = Engine::ValueIn(LargeEnumNames(SeasonType()), season, false);
  // The order of the tests matters: a season name that isn't known leaves type empty, and it must
  // not be read then. While InstantSeasonPackUpsell is on, no pack counts as bought this year.
  return seasons && type && !SeasonalPackOfferRemoteConfig::InstantSeasonPackUpsell &&
         SeasonalPackOfferSaveData::IsPackPurchasedAtYear(static_cast<SeasonType>(*type), seasons->CurrentYear());
}

}  // namespace

std::vector<CollectionManager::Reward> CollectionManager::KnownGoals(const CollectionElementUnlockConfig& config) {
  const UnlockType type = config.unlockType;
  const ICollectionSource* source = ICollectionSource::Find(type);
  std::vector<Reward> known = config.rewardConfigs;
  // Store goals are judged by the store's items alone, even if a source exists. Goals of other
  // kinds are dropped only when a source says that it doesn't know them, so without a source all
  // of them stay.
  std::erase_if(known, [&](const Reward& reward) {
    const std::string id = reward.targetProgress.id.value_or("");
    if (type == UnlockType::Store) return !IAPSDKBinding::TryGetStoreItem(id, true);
    return source && !source->KnowsGoal(type, id, reward.targetProgress.amount);
  });
  return known;
}

bool CollectionManager::IsTaskUnlocked() {
  return GlobalSaveData::Level.Amount() >= CollectionRemoteConfig::CollectionTaskUnlockLevel;
}

void CollectionManager::OnRemoteConfigLoaded() {
  using Configs = std::vector<CollectionElementUnlockConfig>;
  if (auto remote = NullableJsonParser<Configs>::Parse(CollectionRemoteConfig::CollectionConfigJSON))
    unlockConfigs = std::move(*remote);
  else if (collectionDefaults)
    unlockConfigs = collectionDefaults->collectionElementUnlockConfig;
  // Remembers the state at the start, so that CollectionTaskUnlocked goes out only when the level
  // is passed later, and not again at each start.
  wasTaskUnlocked = IsTaskUnlocked();
}

void CollectionManager::Initialize() {
  const CollectionElementItemController::Reports reports{
      [](UnlockType type, const CollectionElementProgress& progress) {
        Dispatch<CollectionElementProgressUpdated>(type, progress);
        SaveManager::SaveField(&Save::CollectionElementProgressDict);
      },
      [this](UnlockType type, const Reward& reward) { OnTargetReached(type, reward); }};
  // Targets reached while catching up lead to OnTargetReached, which opens a SaveTogether inside
  // this one, so such calls have to be able to nest.
  SaveManager::SaveTogether([&] {
    for (CollectionElementUnlockConfig& config : unlockConfigs) {
      // If two configs have the same type, the first one gets the controller. Kinds without one
      // are still asked about elsewhere, and GetProgress answers with 0 for them.
      if (controllers.Contains(config.unlockType) || !IsEarned(config.unlockType)) continue;
      if (auto made = CollectionElementItemController::Make(config, reports))
        controllers.Set(config.unlockType, std::move(made));
    }
    CatchUpWithFeatures();
    SaveManager::SaveClass<Save>();
  });
  ListenToFeatures();
}

template <class T>
T* CollectionManager::Controller(UnlockType type) const {
  // Null stands both for a missing controller and for one of another class. Asking for an
  // IdCollectionController also finds a RoundCollectionController, which is derived from it.
  const auto* found = controllers.Find(type);
  return found ? dynamic_cast<T*>(found->get()) : nullptr;
}

bool CollectionManager::IsSelfPaid(UnlockType type) const {
  const CollectionKind* kind = CollectionKind::Of(type);
  if (!kind || kind->given != CollectionKind::Given::ByAlbum) return false;
  // A kind counted by times can still have a named controller, when all its targets carry ids.
  // Then the feature gives the pictures, and paying here would give them twice.
  return kind->counted != CollectionKind::Counted::Times || !Controller<IdCollectionController>(type);
}

CollectionElementProgress CollectionManager::GetProgress(UnlockType type, const Reward& reward) const {
  const auto* controller = controllers.Find(type);
  const CollectionElementProgress& target = reward.targetProgress;
  if (!controller) return target.WithAmount(0);
  const CollectionElementProgress progress = (*controller)->GetProgress(reward);
  const bool hadItBefore = reward.rewardId == ProfileSaveData::SavedAvatarIdForCollection ||
                           reward.rewardId == ProfileSaveData::SavedFrameIdForCollection;
  // A picture from the starting profile is shown as complete even if its goal isn't: with a target
  // of 100 and a progress of 3 this returns the target's own 100.
  return hadItBefore && progress.amount < target.amount ? target : progress;
}

// What the player achieves

void CollectionManager::CatchUpWithFeatures() {
  OnStoryLevel();
  // Each controller is brought up to date in the way its class needs. For a counted kind the max
  // keeps progress from going back: with 3 saved, two goals named by the source leave it at 3, and
  // four raise it to 4.
  for (const auto& [type, controller] : controllers) {
    const ICollectionSource* source = ICollectionSource::Find(type);
    const std::vector<std::string> reached = source ? source->ReachedGoals(type) : std::vector<std::string>();
    if (auto* counted = dynamic_cast<CountCollectionController*>(controller.get()))
      counted->CheckAndProgress(std::max(counted->SavedProgress(), static_cast<int>(reached.size())));
    else if (auto* ranks = dynamic_cast<RankCollectionController*>(controller.get()))
      ranks->GiveReached();
    else if (auto* named = dynamic_cast<IdCollectionController*>(controller.get()))
      CatchUp(*named, type, reached);
  }
  if (auto* streak = Controller<IdCollectionController>(UnlockType::WinStreakCount); streak && IsTaskUnlocked())
    streak->CheckStreak(GlobalSaveData::WinStreakCount);
}

void CollectionManager::CatchUp(IdCollectionController& named, UnlockType type,
                                const std::vector<std::string>& reached) const {
  const bool isSold = type == UnlockType::Store || type == UnlockType::SeasonalPack;
  const auto isReached = [&](const Reward& reward) {
    // Where the feature gives the picture, having it is proof enough. For kinds that the album
    // pays, only the goals named by the source count.
    if (!IsSelfPaid(type) && IsOwned(reward)) return true;
    return std::find(reached.begin(), reached.end(), reward.targetProgress.id.value_or("")) != reached.end();
  };
  // Has to come before CatchUp: it resets what is neither owned nor named as reached. The album's
  // own rewards are left out, as owning them isn't looked at above.
  if (!IsSelfPaid(type)) named.GiveBack(isReached);
  // Sold pictures and series are also recorded and announced if they aren't unlocked yet. For the
  // other kinds only the progress is filled in.
  named.CatchUp(isReached, isSold || type == UnlockType::Serie);
}

void CollectionManager::OnFinished(UnlockType type, int rank) {
  if (!IsTaskUnlocked()) return;
  // There is one controller for each type, so at most one of these lines does anything. Kinds with
  // plain named targets aren't moved by a finish at all.
  SaveManager::SaveTogether([&] {
    if (auto* counted = Controller<CountCollectionController>(type)) counted->CountUp();
    if (auto* ranks = Controller<RankCollectionController>(type)) ranks->Finish(rank);
    if (auto* rounds = Controller<RoundCollectionController>(type)) rounds->Finish(RoundOf(type));
  });
}

bool CollectionManager::IsGoalShown(UnlockType type, const Reward& reward) {
  const CollectionElementProgress now = GetProgress(type, reward), &target = reward.targetProgress;
  // What was reached stays in view, whatever the rules below say about open goals.
  if (now.amount >= target.amount) return true;
  switch (type) {
    case UnlockType::CarnivalCatchFinish:  // this round's
      // Asking for the round's target may also choose and save it, which is why this method can't
      // be const.
      return reward.RewardNumber() == GetRewardIdByCollectionElementUnlockType(type);
    case UnlockType::SeasonalPack:  // the next pack's
      // The targets of one season share one number. After two packs only the target with amount 3
      // can be shown, and not before the next year if this year's pack is already bought.
      return target.amount == now.amount + 1 && !IsPackOfThisYearBought(target.Key());
    case UnlockType::Almedia:  // the offer opens only now and then, and nothing else leads to it
      return false;
    default:
      return true;
  }
}

int CollectionManager::GetRewardIdByCollectionElementUnlockType(UnlockType type) {
  auto* rounds = Controller<RoundCollectionController>(type);
  const Reward* next = rounds ? rounds->TargetOf(RoundOf(type)) : nullptr;
  return next ? next->RewardNumber() : -1;
}

void CollectionManager::ListenToFeatures() {
  Listen<CollectionElementFinished>(&CollectionManager::OnFinished);
  Listen<CollectionProgressEarnedFromSR>([this](MiniGameType game) { OnFinished(FinishOfMiniGame(game), 0); });
  Listen<Common::ProgressEarned>([this](const ProgressSignalMeta& progress) {
    if (progress.progressItemType == ProgressItemType::StoryLevel) OnStoryLevel();
  });
  Listen<Common::GameplayFinishedCompletely>([this](const LevelResultDataContainer& result) {
    // Playing a finished level again neither adds to the streak nor breaks it.
    if (!result.wasAlreadyCompleted) OnLevelOver(result.isSuccess);
  });
  // The kind can't be null here, as a type gets a controller only after IsEarned has found its
  // row. The type is captured by value, because the listener outlives the loop.
  for (const auto& [type, controller] : controllers)
    if (const auto& listen = CollectionKind::Of(type)->listen)
      listen(*this, [this, type](int rank) { OnFinished(type, rank); });
  Listen<NewSerieCompleted>([this](const std::string& id) {
    if (auto* serie = Controller<IdCollectionController>(UnlockType::Serie)) serie->Complete(id);
  });
  Listen<Common::NonConsumableRemoved>(&CollectionManager::OnRemoved);
  Listen<Common::NonConsumableEarned>([this](const RewardSignalMeta& reward) { OnGranted(reward.rewardData); });
}

void CollectionManager::OnStoryLevel() {
  // The level before the current one is the last that counts: at level 21 the progress is 20. The
  // max keeps a higher saved number if the level is ever lower.
  if (auto* levels = Controller<CountCollectionController>(UnlockType::Level))
    levels->CheckAndProgress(
        std::max(levels->SavedProgress(), static_cast<int>(GlobalSaveData::Level.Amount()) - 1));
  // The flag is set before the signal, so the signal goes out once, on the first call after the
  // level is passed.
  if (wasTaskUnlocked || !IsTaskUnlocked()) return;
  wasTaskUnlocked = true;
  Dispatch<CollectionTaskUnlocked>();
}

void CollectionManager::OnLevelOver(bool won) {
  if (GlobalSaveData::LastGameBaseType == GameBaseType::DailyChallenge || !IsTaskUnlocked()) return;
  // The streak is counted even when no controller exists for it. A win after 4 makes 5, a loss
  // makes 0.
  GlobalSaveData::Set(GlobalSaveData::WinStreakCount, won ? GlobalSaveData::WinStreakCount + 1 : 0);
  if (auto* streak = Controller<IdCollectionController>(UnlockType::WinStreakCount))
    streak->CheckStreak(GlobalSaveData::WinStreakCount);
  Dispatch<Common::WinStreakCountForTaskUpdated>();
}

void CollectionManager::OnGranted(const RewardData& reward) {
  // Kinds that the album pays are passed over, because their pictures must be earned by the goal
  // and not by getting the same picture some other way.
  for (const auto& [type, controller] : controllers)
    if (!IsSelfPaid(type))
      if (auto* named = dynamic_cast<IdCollectionController*>(controller.get())) named->OnGranted(reward);
}

void CollectionManager::OnRemoved(const RewardData& reward) {
  // Unlike in OnGranted, the album's own named kinds take part, so their pictures can be earned
  // again. The progress callback saves only the progress dictionary, so the whole class is saved
  // at the end for the earned rewards.
  SaveManager::SaveTogether([&] {
    for (const auto& [type, controller] : controllers)
      if (auto* named = dynamic_cast<IdCollectionController*>(controller.get())) named->OnRemoved(reward);
    SaveManager::SaveClass<Save>();
  });
}

// What it pays

void CollectionManager::OnTargetReached(UnlockType type, const Reward& reward) {
  SaveManager::SaveTogether([&] {
    // All that follows hangs on the reward being newly added, so a target told twice is neither
    // paid nor announced twice.
    if (Save::TryAddEarnedReward(type, reward)) {
      Save::WaitingToNotifyEarnedRewardDict[type].push_back(reward);
      SendEarned(type, reward);
      // The first target in a frame starts the task and the others join its notice: three targets
      // in one frame give one signal.
      if (!std::exchange(notifyEnabled, true)) StartTask(NotifyAtEndOfFrame());
      // A reward from its own feature is already with the player when it gets here, so only the
      // album's own are given.
      if (IsSelfPaid(type))
        GiveReward(RewardSignalMeta(NonConsumableRewardData(reward.rewardType, reward.rewardId), true),
                   {DiffReason::collection, DiffReasonAction::collection_unlock, {}, {}}, false);
    }
    SaveManager::SaveClass<Save>();
  });
}

void CollectionManager::SendEarned(UnlockType type, const Reward& reward) const {
  // Counts the rewards of all configs, also of kinds that have no controller at the moment.
  std::size_t total = 0;
  for (const auto& config : unlockConfigs) total += config.rewardConfigs.size();
  TallybirdEventHelper::SendGameEventEvent(
      {.eventId = reward.RewardNumber(),
       .eventType = "collection",
       .joinType = EventJoinType::auto_,
       .missionId = static_cast<int>(type),
       .missionType = SDK::Utils::ToSnakeCase(
           Engine::Format("{0}_{1}", Engine::NameOf(reward.rewardType), Engine::NameOf(type))),
       .claimedMissions = Save::GetTotalEarnedRewardCount(),
       .totalMissions = static_cast<int>(total),
       .missionStatus = "finish"});
}

Engine::Task<> CollectionManager::NotifyAtEndOfFrame() {
  co_await Engine::EndOfFrame();
  // Cleared before the signal, so a target that a receiver reaches while handling it starts a new
  // task. The waiting rewards stay in the save until ClearWaitingEarnedRewards is called, so later
  // signals carry them again.
  notifyEnabled = false;
  Dispatch<Common::CollectionElementItemsUnlocked>(Save::WaitingToNotifyEarnedRewardDict);
}

void CollectionManager::ClearWaitingEarnedRewards() {
  Save::WaitingToNotifyEarnedRewardDict.Clear();
  SaveManager::SaveField(&Save::WaitingToNotifyEarnedRewardDict);
}

}  // namespace Game
