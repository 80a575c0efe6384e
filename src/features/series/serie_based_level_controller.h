/*
 * Declares the controller that plays series episodes and can resume an interrupted one. The level
 * flow calls its overrides, which share the properties and the progress snapshots kept here.
 * SetProperties must come before the getters and the methods for the won level, since it fills
 * what they read.
 */
#pragma once

#include "app/i_manager.h"
#include "app/screen_id.h"
#include "features/series/episode_based_level_properties.h"
#include "level/core/level_controller_base.h"

namespace Game {

class SeriesBasedGameplayStartConfig;

/// Plays the episodes of series. After a level it still knows which one that was.
class SerieBasedLevelController : public LevelControllerBase, public IInterruptedLevel {
 public:
  std::string GetNextLevelId(const GameplayStartConfig& config) const override;
  void SetProperties(GameplayStartConfig& config, LevelItemPoolManager* pools) override;
  void ReleaseLevel(const std::string& levelId) override;
  std::unique_ptr<IPlayOnConfigProvider> MakePlayOnConfigProvider() const override;
  // Refers to the static episode save itself, so a write through it changes the saved value in
  // memory.
  int& LevelTime() override;

  GameBaseType InterruptedType() const override { return GameBaseType::SeriesBased; }
  std::shared_ptr<GameplayStartConfig> MakeResumeConfig(std::string startedFrom) override;

  LevelPay WinPay() const override;
  LevelScreen WonScreen() const override;
  UI::ScreenId LostScreen() const override { return UI::ScreenId::FinishFailSeriePopup; }
  UI::ScreenId RetryScreen() const override { return UI::ScreenId::FinishFailRedirectSeriePopup; }
  std::shared_ptr<UI::PreLevelPopupProperties> MakeRetryProperties() const override;
  bool WasWonBefore() const override { return isEpisodeAlreadyCompleted; }
  std::vector<std::string> WayHome() const override;

  // Keeps the id of the last episode's series until SetProperties runs again.
  const std::string& CurrentSelectedSerieId() const { return properties.serieId; }
  const std::string& CurrentSelectedEpisodeId() const { return properties.levelId; }
  // Before this play
  int CompletedEpisodeCountOnCurrentSerie() const { return completedEpisodeCount; }

 protected:
  void SetLevelPreparationData() override;
  void SetLevelResultDataContainer(bool success) override;
  void SendLevelEvent(LevelAnalyticsProgressType type, const std::string& detail) override;
  void SaveTimes() override;

  void Level_OnStarted() override;
  void Level_OnResumed(const Context& context) override;
  void Level_OnFinished(bool success) override;

 private:
  // Filled in two steps: the ids in SetProperties, the rest in SetLevelPreparationData.
  EpisodeBasedLevelProperties properties;
  int completedEpisodeCount = 0;
  // Taken before the level is played, so that a first completion can be told from a replay.
  bool isEpisodeAlreadyCompleted = false, isSerieAlreadyCompleted = false;
  // Session id of the latest "fail" event, empty before the first one.
  std::string failSentForSession;
  BOOST_DESCRIBE_CLASS(SerieBasedLevelController, (LevelControllerBase), (), (), ())
};

}  // namespace Game
