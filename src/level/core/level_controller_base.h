#pragma once

#include <memory>
#include <string>

#include "app/stop_watch.h"
#include "app/analytics/tallybird_event_helper.h"
#include "engine/core/component.h"
#include "engine/data/template.h"
#include "level/core/level_base.h"
#include "level/core/level_data.h"
#include "app/level_result.h"

namespace Game {

class GameplayStartConfig;
class IPlayOnConfigProvider;
class LevelItemPoolManager;

/// Makes and runs the levels of one game type: finds the next one, sees to its content, creates a fresh level
/// object for each start, counts the playing time into the saved data, keeps the result and reports to analytics.
class LevelControllerBase : public Engine::Component {
 public:
  using Context = LevelBase::Context;

  // A start, in this order
  /// Once the remote values are there.
  virtual void Initialize() {}
  virtual std::string GetNextLevelId(const GameplayStartConfig& config) const = 0;
  /// Brings the level's content, with the loading popup before the player when it takes time.
  virtual Engine::Task<bool> CanStartLevel(std::shared_ptr<GameplayStartConfig> config, bool showLoading);
  virtual void SetProperties(GameplayStartConfig& config, LevelItemPoolManager* pools);
  LevelBase& CreateLevel();
  virtual void PrepareAndStartLevel();
  /// Destroys the level at once.
  virtual void ClearActiveLevel();
  /// Lets go of the content of a level that was played.
  virtual void ReleaseLevel(const std::string& levelId) = 0;

  LevelBase* ActiveLevel() const { return activeLevel.Get(); }
  GameBaseType LevelTypeId() const { return levelTypeId; }
  const std::string& StartedFrom() const { return levelStartedFrom; }
  const LevelResultDataContainer& GetLevelResultData() const { return result; }
  /// Seconds played, in the saved data of the mode.
  virtual int& LevelTime() = 0;
  int GetLevelTime() { return LevelTime(); }
  /// What the failed level may be taken up again for.
  virtual std::unique_ptr<IPlayOnConfigProvider> MakePlayOnConfigProvider() const = 0;

  Engine::Event<> LevelPreprepared, LevelPrepared, LevelStarted, LevelPaused, LevelUnPaused, LevelFailApproved;
  Engine::Event<Context> LevelResumed;
  Engine::Event<std::string> LevelHalted;
  Engine::Event<bool> LevelFinished;

 protected:
  void OnCreate() override;

  /// Fills the level's properties.
  virtual void SetLevelPreparationData() = 0;
  virtual void SetLevelResultDataContainer(bool success) = 0;
  virtual void SendLevelEvent(LevelAnalyticsProgressType type, const std::string& detail) = 0;
  /// What all modes tell of the level in play.
  LevelEvent MakeLevelEvent(LevelAnalyticsProgressType type, const std::string& detail);
  void SendCharacterHighlightEvent() const;
  /// Called every few seconds: no more of the played time is lost by a kill.
  virtual void SaveTimes() {}

  virtual void StartStopWatch() { stopWatch.Start(LevelTime()); }
  virtual void PauseStopWatch() { stopWatch.Pause(); }
  virtual void ResumeStopWatch() { stopWatch.Resume(); }
  virtual void StopStopWatch() { stopWatch.Stop(); }
  virtual void ResetStopWatch() { stopWatch.Reset(); }
  /// A stopped one starts from the saved time.
  virtual void ResumeOrStartStopWatch();

  virtual void Level_OnPrepared();
  virtual void Level_OnStarted();
  virtual void Level_OnPaused();
  virtual void Level_OnUnPaused();
  virtual void Level_OnResumed(const Context& context);
  virtual void Level_OnFinished(bool success);
  virtual void Level_OnHalted(const std::string& reason);
  /// The player gave up after a fail, or left.
  virtual void OnLevelFailApproved();

  Engine::Ref<LevelBase> activeLevel;
  Engine::Ref<LevelItemPoolManager> itemPool;
  LevelResultDataContainer result;
  std::string levelStartedFrom;
  bool isRetry = false;
  GameBaseType levelTypeId = GameBaseType::StoryBased;
  Engine::Template levelTemplate;

 private:
  void StopWatch_OnTimeTick(int seconds);
  void ListenToLevel(LevelBase& level);

  StopWatch stopWatch;

  BOOST_DESCRIBE_CLASS(LevelControllerBase, (), (), (levelTypeId, levelTemplate), ())
};

}  // namespace Game
