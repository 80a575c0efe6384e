/*
 * Runs one episode of a series as a level, from its start config to the screens and analytics that
 * follow. SetProperties stores the ids and the progress from before this play;
 * SetLevelPreparationData completes the properties and gives them to the active level. After a
 * win, the reward and the screen depend on that earlier progress. The static episode save holds
 * what is needed to rebuild an interrupted episode.
 */
#include "features/series/serie_based_level_controller.h"

#include <utility>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/screen_id.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "features/series/episode_based_level.h"
#include "features/series/episode_card.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_save_data.h"
#include "features/series/series_start_config.h"
#include "level/content/level_addressable_manager.h"
#include "level/core/play_on_config.h"
#include "level/level_popup_properties.h"

namespace Game {

COMPONENT(SerieBasedLevelController)

using Config = MultipleSeriesConfigHelper;
using Save = EpisodeBasedLevelSaveData;
using Progress = MultipleSeriesSaveHelper;

std::string SerieBasedLevelController::GetNextLevelId(const GameplayStartConfig& config) const {
  // The pointer cast yields null for a config of another kind, which ends in a logged error and an
  // empty id.
  if (const auto* episode = dynamic_cast<const SeriesBasedGameplayStartConfig*>(&config)) return episode->episodeId;
  Engine::Log::Error("Gameplay start config is not SerieBasedGameplayStartConfig");
  return {};
}

void SerieBasedLevelController::SetProperties(GameplayStartConfig& config, LevelItemPoolManager* pools) {
  LevelControllerBase::SetProperties(config, pools);
  EpisodeLevelSave::Get().isRetry = isRetry;
  // Unlike the pointer cast in GetNextLevelId, this reference cast throws std::bad_cast for a
  // config of another kind.
  const auto& episode = dynamic_cast<const SeriesBasedGameplayStartConfig&>(config);
  properties.serieId = episode.serieId;
  properties.levelId = episode.episodeId;
  // The count and the two flags below are snapshots from before this play. With 3 episodes
  // completed at the start, the count stays 3 for the won screen even when the saved progress has
  // moved on to 4.
  completedEpisodeCount = Progress::GetCompletedEpisodeCount(episode.serieId);
  isSerieAlreadyCompleted = Progress::GetSerieUnlockStatus(episode.serieId) == UnlockableStatus::Completed;
  isEpisodeAlreadyCompleted =
      Progress::GetEpisodeUnlockStatus(episode.serieId, episode.episodeId) == UnlockableStatus::Completed;
  EpisodeLevelSave::Get().Set(Save::IsLastPlayedEpisodeAlreadyCompleted, isEpisodeAlreadyCompleted);
}

// Rebuilds the start config from the saved ids, or returns null. A negative saved index, a series
// no longer active in the queue or a moved episode rules it out: saved at index 2 but now found at
// 3 gives null.
std::shared_ptr<GameplayStartConfig> SerieBasedLevelController::MakeResumeConfig(std::string startedFrom) {
  // The episode must still stand where it stood.
  const bool isThere =
      Save::_episodeIndex >= 0 && Config::IsSerieActiveInQueue(Save::_savedSerieID) &&
      Config::GetEpisodeIndexInSerie(Save::_savedSerieID, Save::_savedEpisodeID) == Save::_episodeIndex;
  if (!isThere) return nullptr;
  return MakeStartConfig<SeriesBasedGameplayStartConfig>(
      GameplayStartConfig::Options{.startedFrom = std::move(startedFrom),
                                   .isRetry = Save::IsRetry,
                                   .withBonusLifeBooster = Save::_isGameStartedWithBonusLifeBooster},
      Save::_savedSerieID, Save::_savedEpisodeID);
}

void SerieBasedLevelController::SetLevelPreparationData() {
  const std::string& id = properties.levelId;
  // The asset has to be loaded by now; nothing here loads it, and a missing one throws.
  properties.levelData = LevelAddressableManager::Instance()->GetLoadedLevelAsset(id);
  if (!properties.levelData) throw std::runtime_error("Level data not found for level id: " + id);
  properties.itemPoolManager = itemPool;
  properties.episodeIndex = Config::GetEpisodeIndexInSerie(properties.serieId, id);
  properties.levelProgressIndex = GlobalSaveData::Level.Amount();
  // The time is looked up at each call rather than fixed here. The lambda holds this controller's
  // pointer, so it must not be called after the controller is gone.
  properties.levelTime = [this] { return GetLevelTime(); };
  LevelSave& save = EpisodeLevelSave::Get();
  const bool isResuming = GlobalSaveData::GameTypeBeforeCrash == static_cast<int>(levelTypeId);
  // A resumed level keeps its session id, so its events stay in one session. A fresh start, or a
  // resume with no id stored, gets a new one.
  if (!isResuming || save.levelSessionId.empty()) save.Set(save.levelSessionId, Engine::NewGuid());
  properties.levelSessionId = save.levelSessionId;
  // Comes last, when the properties are filled. The cast throws if the active level is of another
  // type.
  dynamic_cast<EpisodeBasedLevel&>(*activeLevel).SetProperties(properties);
}

void SerieBasedLevelController::SetLevelResultDataContainer(bool success) {
  // The index given here is the player's general level progress, not the episode's place in its
  // series. The last value tells whether the episode was completed before this play.
  result = {GameBaseType::SeriesBased,
            success,
            LevelDifficulty::Normal,
            properties.levelId,
            static_cast<int>(properties.levelProgressIndex),
            isEpisodeAlreadyCompleted};
}

void SerieBasedLevelController::ReleaseLevel(const std::string& levelId) {
  if (auto* content = LevelAddressableManager::Instance()) content->ReleaseLevel(levelId, levelTypeId);
}

std::unique_ptr<IPlayOnConfigProvider> SerieBasedLevelController::MakePlayOnConfigProvider() const {
  // Hands over the address of the saved fail count, not its present value.
  return MakeDefaultPlayOnConfigProvider(*activeLevel, &Save::FailCount);
}

int& SerieBasedLevelController::LevelTime() { return Save::LevelTime; }
void SerieBasedLevelController::SaveTimes() { EpisodeLevelSave::Get().SaveTimes(); }

// What follows it

LevelPay SerieBasedLevelController::WinPay() const {
  // Replaying an episode that was already completed gives an empty pay.
  if (isEpisodeAlreadyCompleted) return {};
  return {MultipleSeriesRemoteConfig::MultipleSerieInBetweenReward, 0, ProgressItemType::SerieLevel};
}

LevelScreen SerieBasedLevelController::WonScreen() const {
  const auto won = std::make_shared<UI::LevelSuccessSerieProperties>();
  won->serieId = properties.serieId;
  won->episodeId = properties.levelId;
  won->completedEpisodeCountOnCurrentSerie = completedEpisodeCount;
  won->isEpisodeAlreadyCompleted = isEpisodeAlreadyCompleted;
  // Compares the snapshot with the save as it is now, so the win must be recorded before this is
  // called. Purchased at the start and Completed now gives the end screen; Completed at both times
  // gives the ordinary one.
  const bool isCompletedNow =
      !isSerieAlreadyCompleted && Progress::GetSerieUnlockStatus(properties.serieId) == UnlockableStatus::Completed;
  return {isCompletedNow ? UI::ScreenId::LevelSuccessSerieEnd : UI::ScreenId::LevelSuccessSerie, won};
}

std::shared_ptr<UI::PreLevelPopupProperties> SerieBasedLevelController::MakeRetryProperties() const {
  auto config = std::dynamic_pointer_cast<SeriesBasedGameplayStartConfig>(AppManager::CurrentGameplayStartConfig());
  // Null when the current config is absent or belongs to another kind of level.
  return config ? UI::MakeEpisodeProperties(std::move(config)) : nullptr;
}

std::vector<std::string> SerieBasedLevelController::WayHome() const {
  std::vector<std::string> way{"MultipleSeriesPopup"};
  // A completed series is left out, so the way then stops at the list; otherwise its id follows as
  // the second step.
  if (Progress::GetSerieUnlockStatus(properties.serieId) != UnlockableStatus::Completed)
    way.push_back(properties.serieId);
  return way;
}

// What happens, told to analytics

void SerieBasedLevelController::Level_OnStarted() {
  SendLevelEvent(isRetry ? LevelAnalyticsProgressType::Retry : LevelAnalyticsProgressType::Start, "start");
  LevelControllerBase::Level_OnStarted();
}

void SerieBasedLevelController::Level_OnResumed(const Context& context) {
  // A resume is also sent as Start; the reason's name in the detail tells it apart, and "start"
  // stands in when there is no context.
  SendLevelEvent(LevelAnalyticsProgressType::Start, std::string(context ? NameOf(context->Reason) : "start"));
  LevelControllerBase::Level_OnResumed(context);
}

void SerieBasedLevelController::Level_OnFinished(bool success) {
  SendLevelEvent(success ? LevelAnalyticsProgressType::Finish : LevelAnalyticsProgressType::Fail,
                 success ? "success" : "fail_life");
  SendCharacterHighlightEvent();
  LevelControllerBase::Level_OnFinished(success);
  if (!success) return;
  // Replays of completed episodes count here too, as only the success of this play is tested.
  EpisodeLevelSave::Get().Set(Save::CompletedLevelCount, Save::CompletedLevelCount + 1);
  // The next episode's level is loaded ahead; an empty id skips this.
  const std::string next = Config::GetNextAfterGivenId(properties.serieId, properties.levelId);
  if (auto* content = LevelAddressableManager::Instance(); content && !next.empty())
    content->TryLoadDownloadedLevel(next);
}

void SerieBasedLevelController::SendLevelEvent(LevelAnalyticsProgressType type, const std::string& detail) {
  const bool approved = detail == "fail";
  // Lets "fail" through once per session: the exchange stores the current session id and returns
  // the former one, so equal ids mean it was sent already. Other details, such as "fail_life",
  // neither pass through this test nor change the stored id.
  if (approved && std::exchange(failSentForSession, properties.levelSessionId) == properties.levelSessionId) return;
  if (!ActiveLevel()) return;
  LevelEvent event = MakeLevelEvent(type, detail);
  event.serieId = properties.serieId;
  event.serieLevelIndex = properties.episodeIndex;
  TallybirdEventHelper::SendLevelEvent(event);
}

}  // namespace Game
