/*
 * Shows the remaining time as a clock and ticks audibly during the last seconds. SetProperties
 * writes the starting value itself, and ChangeProgress rewrites the text on later changes.
 */
#include "level/gameplay/time_condition_controller.h"

#include <algorithm>
#include <cstdio>

#include "app/audio_manager.h"
#include "app/localization_helper.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(TimeConditionController)

void TimeConditionController::SetProperties(Game::LevelEndConditionChecker& checker, bool isExtraLifeActive,
                                            bool dontShowStartProcess) {
  EndingConditionUIController::SetProperties(checker, isExtraLifeActive, dontShowStartProcess);
  countdownClockText->SetText(GetTimeText(Current()));
}

void TimeConditionController::ChangeProgress(int to, int, int previous) {
  countdownClockText->SetText(GetTimeText(to));
  // Ticks only while the time falls, so added time stays silent. With heardSeconds at 10 it sounds
  // from 10 down to 1, and not at 0.
  if (to > 0 && to <= heardSeconds && to < previous) Game::PlaySound(Game::AudioData{"countdown"});
}

std::string TimeConditionController::GetTimeText(int seconds) {
  seconds = std::max(seconds, 0);
  if (seconds >= 24 * 3600) return Game::LocalizationHelper::GetTimeAsString(Engine::TimeSpan::Seconds(seconds), 2);
  // 4530 seconds give 1 hour, 75 % 60 = 15 minutes and 30 seconds: "01:15:30".
  char text[32];
  if (seconds < 3600)
    std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60, seconds % 60);
  else
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
  return text;
}

}  // namespace UI
