#pragma once

#include "app/item_types.h"
#include "level/modes/story_based_level.h"

namespace Game {

/// The first level that somebody plays. It tells the screen whom to point at, and is never taken up again.
class StoryBasedTutorialLevel : public QuestionBasedLevel {
 protected:
  void OnLevelPrepared() override;
  void OnLevelStarted() override;
  void OnLevelFinished(bool success, bool immediate) override;

 private:
  /// The character's id, and the middle of its seat as a view point.
  using Answer = std::function<void(int, Engine::Vec2)>;
  void OnRequestFirstCharacter(const Answer& answer);
  BOOST_DESCRIBE_CLASS(StoryBasedTutorialLevel, (QuestionBasedLevel), (), (), ())
};

class StoryBasedTutorialLevelController : public LevelControllerBase {
 public:
  std::string GetNextLevelId(const GameplayStartConfig&) const override { return storyBasedLevelId; }
  int& LevelTime() override { return StoryBasedLevelSaveData::LevelTime; }
  void ReleaseLevel(const std::string& levelId) override;
  std::unique_ptr<IPlayOnConfigProvider> MakePlayOnConfigProvider() const override;
  LevelPay WinPay() const override { return {properties.rewardAmount, 0, ProgressItemType::StoryLevel}; }
  LevelScreen WonScreen() const override;
  const StoryBasedLevelProperties& Properties() const { return properties; }

 protected:
  void SetLevelPreparationData() override;
  void SetLevelResultDataContainer(bool success) override;
  void SendLevelEvent(LevelAnalyticsProgressType type, const std::string& detail) override;
  void Level_OnStarted() override;
  void Level_OnFinished(bool success) override;

 private:
  std::string storyBasedLevelId;
  StoryBasedLevelProperties properties;
  BOOST_DESCRIBE_CLASS(StoryBasedTutorialLevelController, (LevelControllerBase), (), (), (storyBasedLevelId))
};

}  // namespace Game
