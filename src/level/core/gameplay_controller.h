#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "app/game_types.h"
#include "app/i_manager.h"
#include "engine/core/component.h"
#include "engine/data/template.h"
#include "level/core/multiple_level_manager.h"
#include "level/level_signals.h"

namespace Game {

class BoosterManager;
class DailyChallengeManager;
class GameplayStartConfig;
class MultipleSeriesManager;
class SeatLeagueManager;
class StoryBasedLevelManager;
class StoryBasedManager;

enum class GameplayState { Creating, UserControl, Fail, Success };
enum class LevelStartFailReason { None, AlreadyInGameplay, LevelLoadFailed };

struct GameStateChangeContainer {
  GameplayState OldState, NewState;
  /// For `Fail` what failed; for `Success` what failed in the same moment, if anything.
  Game::LevelEndingCondition LevelEndingCondition;
};

/// The one way into a level and out of it.
class GameplayController : public Engine::Component, public IManager {
 public:
  struct Start {
    bool started = false;
    LevelStartFailReason reason = LevelStartFailReason::None;
  };
  /// Between a lost level and what follows it.
  static constexpr float FailFinishDelay = 1;

  /// Whatever goes wrong on the way, no half-made level remains and the next start is free. What `remember` saves
  /// is written together with the level and the boosters that it took.
  Engine::Task<Start> StartGameplay(std::shared_ptr<GameplayStartConfig> config, std::function<void()> remember);
  Engine::Task<Start> CanStartLevel(std::shared_ptr<GameplayStartConfig> config, bool showLoading);
  void ChangeCurrentGameplayState(GameplayState to);
  void FinishGameplay(bool success);
  /// The player accepted to go on. Only a failed level listens.
  void ReturnFromFail(const PlayOnResumeContext& context, bool fromSave);

  GameplayState CurrentGameplayState() const { return state; }
  GameBaseType CurrentGameBaseType() const { return gameBaseType; }
  bool IsActive() const { return active; }
  /// Seconds that the last level took, pauses included.
  float LevelTime() const { return levelTime; }
  int CurrentFailAttemptCount() const { return failAttempts; }
  LevelDifficulty GetStoryLevelDifficulty() const;
  LevelDifficulty GetStoryLevelDifficultyForWinStreak() const { return GetStoryLevelDifficulty(); }

  MultipleLevelManager* GetMultipleLevelManager() const { return levels.Get(); }
  StoryBasedLevelManager* GetStoryBasedLevelManager() const { return story.Get(); }
  SeatLeagueManager* GetSeatLeagueManager() const { return league.Get(); }
  BoosterManager* GetBoosterManager() const { return boosters.Get(); }

  int Priority() const override { return 1; }
  void OnRemoteConfigLoaded() override;
  void Initialize() override;

 protected:
  void OnCreate() override;

 private:
  void StartLevel(GameplayStartConfig& config);
  void PreparePreLevelBooster(BoosterType type);
  void OnLevelStatusChanged(LevelStatus status);
  void OnLevelCreated(const Engine::Ref<LevelBase>& level);
  void OnNewStage(GameBaseType type, const Engine::Ref<LevelBase>& level);
  void OnKeepPlaying(const PlayOnResumeContext& context);
  void OnRequestNextDifficulties(int count, const std::function<void(std::vector<LevelDifficulty>)>& answer);
  void OnRequestPreviousDifficulty(const std::function<void(LevelDifficulty)>& answer);
  void OnMagicLevelUp(int level);
  /// Who wins the whole story goes on in leagues, until there are new levels.
  void CheckSeatLeagueActivity();
  void OnSeatLeagueCompleted();
  /// The run whose levels come next.
  StoryBasedManager& CurrentRun() const;

  Engine::Ref<MultipleLevelManager> levels;
  Engine::Ref<StoryBasedLevelManager> story;
  Engine::Ref<SeatLeagueManager> league;
  Engine::Ref<BoosterManager> boosters;
  GameplayState state = GameplayState::Creating;
  GameBaseType gameBaseType = GameBaseType::StoryBased;
  double levelStart = 0;
  float levelTime = 0;
  int failAttempts = 0;
  bool active = false;

  BOOST_DESCRIBE_CLASS(GameplayController, (), (), (), (levels, story, league, boosters))
};

}  // namespace Game
