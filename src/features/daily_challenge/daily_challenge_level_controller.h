/*
 * Declares the daily challenge's answers to what the shared level controller asks: which level to
 * play, what a win pays, which screen follows and what analytics hear. One properties object feeds
 * the pay, the screens and the events. Until a level has been prepared it holds its defaults, so a
 * win would pay 10 coins.
 */
#pragma once

#include "app/screen_id.h"
#include "features/daily_challenge/daily_challenge_level_properties.h"
#include "features/daily_challenge/daily_challenge_save_data.h"
#include "level/core/level_controller_base.h"

namespace Game {

class DailyChallengeManager;

/// Plays the level of a day.
class DailyChallengeLevelController : public LevelControllerBase {
 public:
  void Initialize() override;
  std::string GetNextLevelId(const GameplayStartConfig& config) const override;
  void ReleaseLevel(const std::string& levelId) override;
  // The reference leads to a static field of the save data, so assigning through it changes that
  // field for everyone who reads it.
  int& LevelTime() override { return DailyChallengeSaveData::LevelTime; }
  std::unique_ptr<IPlayOnConfigProvider> MakePlayOnConfigProvider() const override;
  // The multiplier is left out of the pay; the won screen receives it separately.
  LevelPay WinPay() const override { return {properties.coinRewardAmount, 0, {}}; }
  LevelScreen WonScreen() const override;
  UI::ScreenId LostScreen() const override;
  UI::ScreenId RetryScreen() const override { return UI::ScreenId::None; }
  std::shared_ptr<UI::PreLevelPopupProperties> MakeRetryProperties() const override;
  bool IsAtStake() const override { return false; }
  std::vector<std::string> WayHome() const override { return {"DailyChallengePanel"}; }
  const DailyChallengeLevelProperties& Properties() const { return properties; }

 protected:
  void SetLevelPreparationData() override;
  void SetLevelResultDataContainer(bool success) override;
  void SendLevelEvent(LevelAnalyticsProgressType type, const std::string& detail) override;

  void Level_OnStarted() override;
  void Level_OnResumed(const Context& context) override;
  void Level_OnFinished(bool success) override;
  void Level_OnHalted(const std::string& reason) override;

 private:
  void SendGameEvent(const char* missionStatus) const;

  DailyChallengeLevelProperties properties;
  Engine::Ref<DailyChallengeManager> manager;
  // Session whose finish with the detail "fail" was sent last. A new preparation brings a new id,
  // so this needs no reset.
  std::string failSentForSession;
  /// The day was lost before.
  int joinCount = 0;
  BOOST_DESCRIBE_CLASS(DailyChallengeLevelController, (LevelControllerBase), (), (), ())
};

}  // namespace Game
