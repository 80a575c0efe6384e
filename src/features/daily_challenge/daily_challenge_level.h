#pragma once

#include "level/core/question_based_level.h"

namespace Game {

/// A level that also ends when its time is over. The clock begins when the level's opening was shown, and stands
/// while anything has paused the level.
class DailyChallengeLevel : public QuestionBasedLevel {
 public:
  int GetRemainingTime() const;
  /// For testers: only less.
  void SetRemainingTime_SR(int seconds);

 protected:
  void OnCreate() override;
  void OnLevelPrepared() override;
  void OnLevelStarted() override { isTimePaused = false; }
  void OnLevelPaused() override { isTimePaused = true; }
  void OnLevelUnPaused() override { isTimePaused = false; }
  void OnLevelResumed(const Context& context) override;
  void OnLevelFinished(bool success, bool immediate) override;
  void OnLevelHalted(const std::string& reason) override;
  void SetResumeEndCondition(const Context& context) override;

 private:
  void OnStartAnimationsFinished();
  void StartCountdown();
  Engine::Task<> CountDown();

  Engine::Routine countdown;
  bool isTimePaused = false;
  BOOST_DESCRIBE_CLASS(DailyChallengeLevel, (QuestionBasedLevel), (), (), ())
};

}  // namespace Game
