/*
 * Adds a countdown to a question-based level. Preparing the level appends a decreasing time
 * condition to those its data brings; after the start animations a routine takes single seconds
 * off that condition and finishes the level when the checkers say so. A pause only sets a flag
 * that the routine reads, while finishing or halting stops the routine. Going on after an ending
 * sets time and hearts anew and starts a fresh routine.
 */
#include "features/daily_challenge/daily_challenge_level.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/audio_manager.h"
#include "app/remote_config.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_config.h"
#include "features/daily_challenge/daily_challenge_level_properties.h"
#include "features/daily_challenge/daily_challenge_save_data.h"
#include "level/core/board_parts.h"
#include "level/core/gameplay_signals.h"
#include "level/core/play_on_offer.h"

namespace Game {

COMPONENT(DailyChallengeLevel)

using Condition = LevelEndingCondition;

void DailyChallengeLevel::OnCreate() {
  QuestionBasedLevel::OnCreate();
  Listen<LevelStartAnimationsFinished>(&DailyChallengeLevel::OnStartAnimationsFinished);
}

void DailyChallengeLevel::OnLevelPrepared() {
  DailyChallengeSaveData::ResetSessionData();
  const auto& daily = static_cast<const DailyChallengeLevelProperties&>(Properties());
  auto conditions = Data().EndingConditions();
  conditions.push_back(
      {Condition::Time, ReachResultType::Fail, ProgressType::Decreasing, daily.levelInfo.levelTime, {}});
  // Built from the extended list; with the level data's conditions alone, time could not end the
  // level.
  endConditions = std::make_unique<LevelEndConditionCheckerController>(conditions);
  // The countdown passes 1 to take a second away, so a negative amount gives: one extra life is
  // passed as -1.
  if (const int extra = GetLevelStartAdditionalLifeCount(); extra > 0)
    endConditions->UpdateChecker(Condition::Life, {}, -extra);
  QuestionBasedLevel::OnLevelPrepared();
  MusicController::SetCurrentInGameAudioData(FindAudioData("DailyMusic"));
}

// The clock

int DailyChallengeLevel::GetRemainingTime() const { return endConditions->GetCurrent(Condition::Time); }

void DailyChallengeLevel::OnStartAnimationsFinished() {
  // Wanted once only: a later signal would restart the routine and lose the part of a second it
  // had gathered.
  StopListening<LevelStartAnimationsFinished>(&DailyChallengeLevel::OnStartAnimationsFinished);
  if (endConditions && !IsFinished()) StartCountdown();
}

void DailyChallengeLevel::StartCountdown() {
  // Two routines at once would each take their seconds off the same condition, and the clock would
  // run at double speed.
  countdown.Stop();
  countdown = StartRoutine(CountDown());
}

Engine::Task<> DailyChallengeLevel::CountDown() {
  float waited = 0;
  while (!IsFinished()) {
    // Read before the wait, so a frame counts by the state in which it began. The frame during
    // which a pause ends adds nothing.
    const bool counts = !isTimePaused;
    co_await Engine::NextFrame();
    if (IsFinished()) co_return;
    if (counts) waited += Engine::Time::Delta();
    // A long frame takes one second; the others follow, one a frame.
    if (waited < 1) continue;
    // Subtracting, not zeroing, keeps the rest: three frames of 0.4 seconds make 1.2, one second
    // goes off the clock and 0.2 is carried over.
    waited -= 1;
    endConditions->UpdateChecker(Condition::Time, {}, 1);
    if (const auto end = endConditions->IsCheckersFinishesGame()) FinishLevel(end->success, Condition::Time, false);
  }
}

void DailyChallengeLevel::SetRemainingTime_SR(int seconds) {
  if (seconds < 1)
    return AppLog::Error("Trying to set remaining time with invalid value: " + std::to_string(seconds),
                         "SetRemainingTime_SR");
  // A value equal to or above the time left is ignored without a message.
  if (seconds < GetRemainingTime()) endConditions->SetCheckerCurrent(Condition::Time, {}, seconds);
}

void DailyChallengeLevel::OnLevelFinished(bool success, bool immediate) {
  countdown.Stop();
  QuestionBasedLevel::OnLevelFinished(success, immediate);
}

void DailyChallengeLevel::OnLevelHalted(const std::string& reason) {
  countdown.Stop();
  QuestionBasedLevel::OnLevelHalted(reason);
}

// Going on

void DailyChallengeLevel::OnLevelResumed(const Context& context) {
  isTimePaused = false;
  QuestionBasedLevel::OnLevelResumed(context);
  // Without one the level was only paused before its start: the clock still waits for the opening.
  if (context) StartCountdown();
}

void DailyChallengeLevel::SetResumeEndCondition(const Context& context) {
  if (!context) return;
  // Going on takes nothing away, and a new heart has the time that it needs.
  int time = DailyChallengeRemoteConfig::DailyChallengePlayOnTime, lives = context->Offer.HeartAmount;
  // When the clock ended the level, the offer sets the time and the lives are refilled from the
  // config. After another ending the offer sets the hearts and the config the time. The larger
  // value wins below: with 90 seconds left and 60 configured, 90 stay.
  if (LevelEndCondition() == Condition::Time) {
    time = context->Offer.Duration;
    lives = RemoteConfig::CoinReviveRefreshLivesCount + GetLevelStartAdditionalLifeCount();
  }
  time = std::max(time, GetRemainingTime());
  lives = std::max(lives, GetRemainingHealth());
  endConditions->UpdateStartValue(Condition::Life, {}, lives, true);
  endConditions->SetCheckerCurrent(Condition::Time, {}, time);
  endConditions->SetCheckerCurrent(Condition::Life, {}, lives);
}

}  // namespace Game
