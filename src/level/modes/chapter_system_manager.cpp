/*
 * Counts won levels towards chapters and gives the rewards when one is full. Decide runs whenever
 * remote configs arrive: below level 5 it closes the system or copies the chapter list into the
 * save, and from level 5 on it works with what was saved. Each counted win raises the progress,
 * and a completed chapter moves CurrentChapter on.
 */
#include "level/modes/chapter_system_manager.h"

#include <algorithm>

#include "app/chest_type.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "level/level_signals.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/analytics/app_tracking_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(ChapterSystemRewardsConfigData)
DATA_ASSET(ChapterSystemDefaults)
REMOTE_CLASS(ChapterSystemRemoteConfigs)
SAVED_CLASS(ChapterSystemSaveData)
COMPONENT(ChapterSystemManager)

using Engine::Dispatch;
using Save = ChapterSystemSaveData;

namespace {

/// From this level on a player's chapters stay as they are.
constexpr int DecidedFromLevel = 5;

/// After the last chapter it comes again.
template <class T>
const T* OfCurrentChapter(const std::vector<T>& chapters) {
  if (chapters.empty()) return nullptr;
  // With three chapters, a saved index of 5 gives the third. A negative index is raised to 0
  // before the cast, which would otherwise turn it into a huge number.
  return &chapters[std::min(static_cast<std::size_t>(std::max(Save::CurrentChapter, 0)), chapters.size() - 1)];
}

}  // namespace

int ChapterSystemManager::ChapterLevelLimit() const {
  const int* limit = OfCurrentChapter(Save::ChapterLevels);
  // 0 stands for no chapters, and CheckLevelForReward then completes nothing.
  return limit ? *limit : 0;
}

void ChapterSystemManager::OnRemoteConfigLoaded() { Decide(); }
void ChapterSystemManager::OnRemoteRefetchedAfterInitialize(RemoteFetchReason) { Decide(); }

void ChapterSystemManager::Initialize() {
  Listen<ProgressEarnedGiven>([this](const ProgressSignalMeta& progress) {
    const bool counts = progress.progressItemType == ProgressItemType::StoryLevel ||
                        progress.progressItemType == ProgressItemType::SeatLeagueLevel;
    if (!counts || !ChapterSystemActive()) return;
    SDK::SaveManager::SaveTogether([this] {
      ++Save::ChapterProgress;
      CheckLevelForReward();
      SDK::SaveManager::SaveClass<Save>();
    });
  });
}

void ChapterSystemManager::Decide() {
  SDK::SaveManager::SaveTogether([this] {
    if (GlobalSaveData::Level.Amount() >= DecidedFromLevel) {
      // Progress that already reaches the limit is rewarded here, without waiting for another win.
      if (ChapterSystemActive()) CheckLevelForReward();
    } else if (!Available()) {
      Save::ClosedForever = true;
    } else if (!isInitialized) {
      InitializeLevels();
    }
    SDK::SaveManager::SaveClass<Save>();
  });
}

void ChapterSystemManager::InitializeLevels() {
  // Set before anything is read, so this manager takes the list once, even if it turns out empty.
  isInitialized = true;
  std::vector<ChapterSystemRewardsConfigData> chapters;
  const std::string& remote = ChapterSystemRemoteConfigs::ChapterSystemRewardsJson;
  // The bundled list steps in when the remote text is empty or can't be parsed. A remote list that
  // parses but has no chapters doesn't bring it in, and the save stays as it was.
  if ((remote.empty() || !Engine::FromJsonText(remote, chapters)) && chapterSystemDefaults)
    Engine::FromJsonText(chapterSystemDefaults->configJson, chapters);
  if (chapters.empty()) return;
  // Both lists are filled in step, so one index finds a chapter's limit and its rewards.
  Save::ChapterLevels.clear();
  Save::ChapterRewardData.clear();
  for (const auto& chapter : chapters) {
    Save::ChapterLevels.push_back(chapter.level);
    Save::ChapterRewardData.push_back(chapter.rewards);
  }
  Save::ClosedForever = false;
}

void ChapterSystemManager::CheckLevelForReward() {
  // More than enough when chapters were shortened in the middle of one.
  const int limit = ChapterLevelLimit();
  if (limit > 0 && Save::ChapterProgress >= limit) CompleteChapter();
}

void ChapterSystemManager::CompleteChapter() {
  // Wins above the limit aren't carried over: 12 against a limit of 10 still starts the next
  // chapter at 0.
  Save::ChapterProgress = 0;
  const std::vector<RewardData>* rewards = OfCurrentChapter(Save::ChapterRewardData);
  if (!rewards || rewards->empty()) return;
  DiffInfo why{DiffReason::chapter, DiffReasonAction::chapter_reward_claim, {}, {}};
  const RewardSignalMetas metas(rewards->begin(), rewards->end());
  // The step is there for GiveRewards only and is cleared before the signal below reuses the same
  // info.
  why.reasonStep = CurrentChapter();
  GiveRewards(metas, why, false);  // they fly when the player collects them
  why.reasonStep.reset();
  Dispatch<ChapterRewardGiven>("Chapter/CompleteTitle", metas, why);
  const std::string event = "chapter_completed_" + std::to_string(CurrentChapter());
  if (auto* tracking = SDK::MarketingSDK::AppTracking()) tracking->TrackEvent(event);
  if (auto* analytics = SDK::MarketingSDK::Analytics()) analytics->LogGenericEvent(event);
  // Raised only after the reward and the events, which name the chapter just completed: a saved 0
  // logs "chapter_completed_1" and then becomes 1. The UI signal follows, so its listeners find
  // the new chapter.
  ++Save::CurrentChapter;
  Dispatch<UpdateChapterUI>();
}

}  // namespace Game
