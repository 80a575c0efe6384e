/*
 * Stands between a level on the board and the rest of the game: checks that its content is there,
 * builds it from a template, and turns its events into stopwatch changes, saved times and hooks
 * for the subclass. CreateLevel has to come before PrepareAndStartLevel, which sets off the chain
 * from prepared to started through the events. `activeLevel` is shared by nearly everything here
 * and is null between ClearActiveLevel and the next creation. A failed level is reported once its
 * failure is approved, a halted one immediately.
 */
#include "level/core/level_controller_base.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "engine/core/log.h"
#include "level/content/level_addressable_manager.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/level_item.h"
#include "level/core/play_on_offer.h"
#include "level/core/question_based_level.h"
#include "level/level_popup_properties.h"
#include "level/level_signals.h"
#include "sdk/core/utils.h"

namespace Game {

using Engine::Format;
using Engine::Log;

void LevelControllerBase::OnCreate() { Listen(stopWatch.Ticked, &LevelControllerBase::StopWatch_OnTimeTick); }

// The config is taken by value because this is a coroutine: the shared pointer keeps it alive
// across the download.
Engine::Task<bool> LevelControllerBase::CanStartLevel(std::shared_ptr<GameplayStartConfig> config,
                                                      bool showLoading) {
  const std::string id = GetNextLevelId(*config);
  if (id.empty()) co_return false;
  const bool stillThere = activeLevel && activeLevel->LevelId() == id;
  // A retry of the level that still stands needs no content check. A start from a save doesn't
  // take this way, even for the same id.
  if (config->isRetry && !config->IsGameStartedFromSave() && stillThere) co_return true;
  auto* content = LevelAddressableManager::Instance();
  if (!content) co_return false;
  Log::Info("Loading level " + id);
  if (content->IsLevelLoaded(id)) {
    Log::Info("Level already loaded : " + id);
    co_return true;
  }
  Log::Info("Level " + id + " is not loaded. Trying to download and load...");
  const bool loaded = co_await content->TryDownloadAndLoadLevel(id, config->GetGameBaseType(), showLoading);
  Log::Info(Format("Download and Load completed -> success : {0} - level : {1}", loaded, id));
  co_return loaded;
}

void LevelControllerBase::SetProperties(GameplayStartConfig& config, LevelItemPoolManager* pools) {
  itemPool = pools;
  levelStartedFrom = config.StartedFrom();
  isRetry = config.isRetry;
}

UI::ScreenId LevelControllerBase::LostScreen() const { return UI::ScreenId::FinishFailPopup; }
UI::ScreenId LevelControllerBase::RetryScreen() const { return UI::ScreenId::FinishFailRedirectPopup; }
std::shared_ptr<UI::PreLevelPopupProperties> LevelControllerBase::MakeRetryProperties() const {
  return std::make_shared<UI::PreLevelPopupProperties>();
}

LevelBase& LevelControllerBase::CreateLevel() {
  // The old level goes first, so two never stand side by side. If the template then yields
  // nothing, the throw leaves no active level.
  ClearActiveLevel();
  LevelBase* level = levelTemplate.Build<LevelBase>(&Self());
  if (!level) throw std::runtime_error("the level template holds no level");
  activeLevel = level;
  // Must be done before the level is prepared, since its events fire during PrepareLevel and would
  // be missed.
  ListenToLevel(*level);
  return *level;
}

void LevelControllerBase::ListenToLevel(LevelBase& level) {
  Listen(level.LevelPrepared, &LevelControllerBase::Level_OnPrepared);
  Listen(level.LevelStarted, &LevelControllerBase::Level_OnStarted);
  Listen(level.LevelPaused, &LevelControllerBase::Level_OnPaused);
  Listen(level.LevelUnPaused, &LevelControllerBase::Level_OnUnPaused);
  Listen(level.LevelResumed, &LevelControllerBase::Level_OnResumed);
  Listen(level.LevelFinished, &LevelControllerBase::Level_OnFinished);
  Listen(level.LevelHalted, &LevelControllerBase::Level_OnHalted);
  Listen<Game::LevelFailApproved>(&LevelControllerBase::OnLevelFailApproved);
}

void LevelControllerBase::PrepareAndStartLevel() {
  SetLevelPreparationData();
  LevelPreprepared();
  // Level_OnPrepared answers within this call and starts the level, so the data and the hook above
  // have to come first.
  activeLevel->PrepareLevel();
}

void LevelControllerBase::ClearActiveLevel() {
  if (!activeLevel) return;
  ResetStopWatch();
  // This signal doesn't belong to the level object, so destroying the level wouldn't end the
  // listening. Left in place, each new level would add a listener and one failure would be
  // reported several times.
  StopListening<Game::LevelFailApproved>(&LevelControllerBase::OnLevelFailApproved);
  activeLevel->Self().DestroyNow();
  activeLevel = nullptr;
}

void LevelControllerBase::StopWatch_OnTimeTick(int seconds) {
  constexpr int SaveSeconds = 5;
  LevelTime() = seconds;
  // Saves at 5, 10, 15 seconds and so on; a kill at 13 loses the last 3 seconds.
  if (seconds % SaveSeconds == 0) SaveTimes();
}

void LevelControllerBase::ResumeOrStartStopWatch() {
  // A continue comes after Level_OnFinished has stopped the watch and needs a start; a level that
  // was merely paused goes on from its time.
  if (stopWatch.IsPaused())
    stopWatch.Resume();
  else
    StartStopWatch();
}

void LevelControllerBase::Level_OnPrepared() {
  // The subclass hook runs before the start, so what it sets up is ready when the level begins.
  LevelPrepared();
  activeLevel->StartLevel();
}

void LevelControllerBase::Level_OnStarted() {
  StartStopWatch();
  LevelStarted();
}

void LevelControllerBase::Level_OnPaused() {
  PauseStopWatch();
  LevelPaused();
}

void LevelControllerBase::Level_OnUnPaused() {
  ResumeStopWatch();
  LevelUnPaused();
}

void LevelControllerBase::Level_OnResumed(const Context& context) {
  ResumeOrStartStopWatch();
  LevelResumed(context);
}

void LevelControllerBase::Level_OnFinished(bool success) {
  // Runs inside the SaveTogether of FinishLevel, so what is saved here and in the hook goes out
  // with the level's own changes.
  SetLevelResultDataContainer(success);
  StopStopWatch();
  LevelFinished(success);
}

void LevelControllerBase::Level_OnHalted(const std::string& reason) {
  SetLevelResultDataContainer(false);
  StopStopWatch();
  LevelHalted(reason);
  // A halted level doesn't wait for the LevelFailApproved signal, as a lost one does; it counts as
  // failed right away.
  OnLevelFailApproved();
}

void LevelControllerBase::OnLevelFailApproved() {
  // Sent before the hook, which may clear the level that the event is made from.
  SendLevelEvent(LevelAnalyticsProgressType::Finish, "fail");
  LevelFailApproved();
}

// Analytics

LevelEvent LevelControllerBase::MakeLevelEvent(LevelAnalyticsProgressType type, const std::string& detail) {
  // Needs an active level that is a QuestionBasedLevel; the cast to a reference throws
  // std::bad_cast for another kind. SendCharacterHighlightEvent uses the pointer form and just
  // sends nothing.
  const auto& level = dynamic_cast<const QuestionBasedLevel&>(*activeLevel);
  const int number = static_cast<int>(GlobalSaveData::Level.Amount());
  LevelEvent event;
  // At level 8 the old level is 7; at level 1 it stays 1 instead of becoming 0.
  event.oldLevel = std::max(number - 1, 1);
  event.newLevel = number;
  event.levelType = SDK::Utils::ToSnakeCase(NameOf(levelTypeId));
  event.levelId = level.LevelId();
  event.levelSessionId = level.Properties().levelSessionId;
  event.levelTime = LevelTime();
  event.waitingCharacters = level.GetWaitingCharacters();
  for (const SeatingInfo& info : level.GetSeatingInfos())
    event.seatings.push_back({info.charId, info.reason, info.time});
  event.remainingTry = level.GetRemainingHealth();
  event.progressType = type;
  event.detail = detail;
  // Other types leave the origin at its default, as it describes a start and not what follows.
  if (type == LevelAnalyticsProgressType::Start || type == LevelAnalyticsProgressType::Retry)
    event.startedFrom = levelStartedFrom;
  return event;
}

void LevelControllerBase::SendCharacterHighlightEvent() const {
  const auto* level = dynamic_cast<const QuestionBasedLevel*>(ActiveLevel());
  if (level && level->CharacterHighlightCount() > 0)
    TallybirdEventHelper::SendCharacterHighlightEvent(level->LevelId(), level->Properties().levelSessionId,
                                                      level->CharacterHighlightCount());
}

}  // namespace Game
