#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/analytics/tallybird_event_helper.h"
#include "app/level_result.h"
#include "app/stop_watch.h"
#include "engine/core/component.h"
#include "engine/data/template.h"
#include "level/core/level_base.h"
#include "level/core/level_data.h"
#include "level/level_signals.h"

namespace UI {
enum class ScreenId;
struct PreLevelPopupProperties;
struct WindowProperties;
}  // namespace UI

namespace Game {

class GameplayStartConfig;
class IPlayOnConfigProvider;
class LevelItemPoolManager;

/// What a won level brings.
struct LevelPay {
  int gold = 0;
  /// In the league.
  int crowns = 0;
  /// None for a win that counts for nothing.
  std::optional<ProgressItemType> progress;
};

/// A screen and what it is opened with; none is allowed.
struct LevelScreen {
  UI::ScreenId id{};
  std::shared_ptr<UI::WindowProperties> properties;
};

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

  // What follows the level in play, or the last one
  virtual LevelPay WinPay() const { return {}; }
  /// Asked when the win has been counted. Without a screen the next level begins at once.
  virtual LevelScreen WonScreen() const { return {}; }
  virtual UI::ScreenId LostScreen() const;
  /// Offers another attempt to who gave up, where no popup comes before a level. None: the way leads home.
  virtual UI::ScreenId RetryScreen() const;
  /// For the popup before a level, which else offers that attempt. None: the way leads home.
  virtual std::shared_ptr<UI::PreLevelPopupProperties> MakeRetryProperties() const;
  /// It can be played again, but no event counts it a second time.
  virtual bool WasWonBefore() const { return false; }
  /// Losing it costs a life and ends what counts wins in a row.
  virtual bool IsAtStake() const { return !WasWonBefore(); }
  /// What is opened over the menu for who comes from there, see `ReturnToMenuData`.
  virtual std::vector<std::string> WayHome() const { return {}; }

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
