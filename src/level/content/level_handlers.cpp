/*
 * Works out which story and league levels should be on the device soon. Each LevelHandler object
 * registers a maker during static initialization, and MakeAll later turns the makers into
 * handlers. After SubscribeToGameEvents a handler raises LevelDownloadRequested on matching
 * progress, and its listener then reads GetLevelIds. Both handlers go by the same remote limit,
 * and until a league runs the league gets only what the story leaves of it.
 */
#include "level/content/level_handlers.h"

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/reward_data.h"
#include "app/signals.h"
#include "level/content/level_download_service.h"
#include "level/core/gameplay_controller.h"
#include "level/league/seat_league_manager.h"
#include "level/modes/story_based_level_manager.h"

namespace Game {

namespace {

// A static inside the function is built at its first use. LevelHandler objects in different files
// may therefore register in whatever order their files are initialized.
std::vector<LevelHandlers::Make>& Makers() {
  static std::vector<LevelHandlers::Make> makers;
  return makers;
}

class StoryBasedLevelHandler : public ALevelHandler {
 public:
  Game::GameBaseType GameBaseType() const override { return Game::GameBaseType::StoryBased; }
  std::vector<std::string> GetLevelIds() const override;
  void SubscribeToGameEvents() override;

 private:
  void OnProgressEarned(const ProgressSignalMeta& progress);
};

/// Has the first levels of the league ready before the story is over.
class SeatLeagueLevelHandler : public ALevelHandler {
 public:
  Game::GameBaseType GameBaseType() const override { return Game::GameBaseType::SeatLeague; }
  std::vector<std::string> GetLevelIds() const override;
  void SubscribeToGameEvents() override;
};

const LevelHandler<StoryBasedLevelHandler> story;
const LevelHandler<SeatLeagueLevelHandler> league;

}  // namespace

void LevelHandlers::Add(Make make) { Makers().push_back(make); }

// Every call makes a new set of handlers, which belongs to the caller.
std::vector<std::unique_ptr<ALevelHandler>> LevelHandlers::MakeAll() {
  std::vector<std::unique_ptr<ALevelHandler>> handlers;
  for (const Make make : Makers()) handlers.push_back(make());
  return handlers;
}

std::vector<std::string> StoryBasedLevelHandler::GetLevelIds() const {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  // Without its manager the story names no ids, and a request then adds nothing to the downloads.
  if (!gameplay || !gameplay->GetStoryBasedLevelManager()) return {};
  using Remote = LevelAddressableRemoteData;
  const int level = static_cast<int>(GlobalSaveData::Level.Amount()), start = Remote::AddressableStartCachingLevel;
  // With a start of 10, level 3 asks for 10 - 3 + 1 = 8 levels and level 10 for one. From level 11
  // on the remote limit applies.
  const int count = level <= start ? start - level + 1 : Remote::AddressableMaxCachedStoryBasedLevelCount;
  return gameplay->GetStoryBasedLevelManager()->GetNextLevelIdsForAddressable(count);
}

void StoryBasedLevelHandler::SubscribeToGameEvents() {
  Listen<Common::ProgressEarned>(&StoryBasedLevelHandler::OnProgressEarned);
}

void StoryBasedLevelHandler::OnProgressEarned(const ProgressSignalMeta& progress) {
  if (progress.progressItemType == ProgressItemType::StoryLevel) LevelDownloadRequested();
}

std::vector<std::string> SeatLeagueLevelHandler::GetLevelIds() const {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  if (!gameplay || !gameplay->GetSeatLeagueManager()) return {};
  const auto& story = *gameplay->GetStoryBasedLevelManager();
  int count = LevelAddressableRemoteData::AddressableMaxCachedStoryBasedLevelCount;
  // Until the league has started, the story levels still to come use up the limit first. With a
  // limit of 10 and 7 story levels left, 3 league levels are fetched, and with 10 or more left
  // none are. Once it has started the whole limit is the league's.
  if (SeatLeagueSaveData::Status != LeagueStatus::Started) count -= story.RemainingLevelCount();
  return count > 0 ? gameplay->GetSeatLeagueManager()->GetNextLevelIdsForAddressable(count)
                   : std::vector<std::string>();
}

void SeatLeagueLevelHandler::SubscribeToGameEvents() {
  Listen<Common::ProgressEarned>([this](const ProgressSignalMeta& progress) {
    // Story progress matters here too, because fewer remaining story levels leave more room for
    // those of the league.
    if (progress.progressItemType == ProgressItemType::StoryLevel ||
        progress.progressItemType == ProgressItemType::SeatLeagueLevel)
      LevelDownloadRequested();
  });
}

}  // namespace Game
