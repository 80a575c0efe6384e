/*
 * Takes a daily level from the manager's current day to its result. Preparing a level gathers its
 * info, loaded data, coins and day in one properties object, which the won screen, the retry, the
 * result and the analytics events read later. The handlers for start, resume, finish and halt
 * report to analytics and hand control to the base class. Initialize has to fetch the manager
 * before a level can be prepared.
 */
#include "features/daily_challenge/daily_challenge_level_controller.h"

#include <stdexcept>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/screen_id.h"
#include "app/time_manager.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_card.h"
#include "features/daily_challenge/daily_challenge_level.h"
#include "features/daily_challenge/daily_challenge_manager.h"
#include "features/daily_challenge/daily_challenge_start_config.h"
#include "features/daily_challenge/daily_play_on.h"
#include "level/content/level_addressable_manager.h"
#include "level/core/gameplay_signals.h"
#include "level/level_popup_properties.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(DailyChallengeLevelController)

using Condition = LevelEndingCondition;
using Progress = LevelAnalyticsProgressType;
using SaveHelper = DailyChallengeSaveHelper;

void DailyChallengeLevelController::Initialize() { manager = AppManager::GetManager<DailyChallengeManager>(); }

std::string DailyChallengeLevelController::GetNextLevelId(const GameplayStartConfig& config) const {
  // The day comes from the start config, not from the manager's current day. A config of another
  // kind, or no manager, gives an empty id.
  const auto* daily = dynamic_cast<const DailyChallengeGameplayStartConfig*>(&config);
  return daily && manager ? manager->GetNextLevelInfo(daily->selectedDate).levelId : std::string();
}

void DailyChallengeLevelController::ReleaseLevel(const std::string& levelId) {
  LevelAddressableManager::Instance()->ReleaseLevel(levelId, levelTypeId);
}

std::unique_ptr<IPlayOnConfigProvider> DailyChallengeLevelController::MakePlayOnConfigProvider() const {
  // Dereferences the active level, so this may be called only while there is one.
  return MakeDailyPlayOnConfigProvider(*activeLevel);
}

void DailyChallengeLevelController::SetLevelPreparationData() {
  // Uses the manager's current day, which must be set by now; the manager does so before it
  // dispatches StartGameplay.
  properties.levelInfo = manager->GetNextLevelInfo();
  const std::string& id = properties.levelInfo.levelId;
  // Only an asset that is already loaded is taken. Nothing is fetched here, so without it the
  // preparation ends in an exception.
  const auto data = LevelAddressableManager::Instance()->GetLoadedLevelAsset(id);
  if (!data) throw std::runtime_error("Level data not found for level id: " + id);
  properties.levelData = data;
  properties.itemPoolManager = itemPool;
  properties.levelId = data->id;
  // A new id for every preparation, so a retry of the same day is a session of its own.
  // SendLevelEvent relies on this to tell repeated events apart.
  properties.levelSessionId = Engine::NewGuid();
  properties.levelProgressIndex = 1;
  // A function, not a number, so each call asks for the time anew. It captures this, so it must
  // not be called after the controller is gone.
  properties.levelTime = [this] { return GetLevelTime(); };
  properties.coinRewardAmount = DailyChallengeRemoteConfig::DailyChallengeCoinRewardAmount;
  properties.coinRewardAmountMultiplier = DailyChallengeRemoteConfig::DailyChallengeCoinRewardMultipler;
  properties.currentLevelDate = manager->CurrentLevelDate();
  // The cast to a reference throws when the active level is not a daily one.
  dynamic_cast<DailyChallengeLevel&>(*activeLevel).SetProperties(properties);
}

void DailyChallengeLevelController::SetLevelResultDataContainer(bool success) {
  // The last value is the day of the month: 14 for 14 May and for 14 June alike.
  result = {levelTypeId, success, LevelDifficulty::Normal, properties.levelId, properties.currentLevelDate.Day()};
}

// What follows it

LevelScreen DailyChallengeLevelController::WonScreen() const {
  const auto won = std::make_shared<UI::LevelSuccessStoryProperties>();
  won->levelId = properties.levelId;
  won->levelIndex = static_cast<int>(properties.levelProgressIndex);
  won->rewardedGoldMultiplier = properties.coinRewardAmountMultiplier;
  return {UI::ScreenId::LevelSuccessDailyChallenge, won};
}

UI::ScreenId DailyChallengeLevelController::LostScreen() const {
  // Without an active level the cause is unknown, and the plain popup is chosen.
  const bool isOutOfTime = activeLevel && activeLevel->LevelEndCondition() == Condition::Time;
  return isOutOfTime ? UI::ScreenId::FinishFailDailyChallengeOutOfTimePopup
                     : UI::ScreenId::FinishFailDailyChallengePopup;
}

std::shared_ptr<UI::PreLevelPopupProperties> DailyChallengeLevelController::MakeRetryProperties() const {
  // Days of another month are over.
  if (properties.currentLevelDate.Month() != TimeManager::GetSystemTime().Month()) return nullptr;
  return UI::DailyChallengeCard::MakeProperties(properties.currentLevelDate);
}

// What happens, told to analytics

void DailyChallengeLevelController::Level_OnStarted() {
  SendLevelEvent(isRetry ? Progress::Retry : Progress::Start, "start");
  // Becomes 1 if the day is saved as failed, otherwise 0. It has to be set before the event below,
  // which sends it, and the event after a win uses it again, whatever the saved state is by then.
  joinCount = DailyChallengeSaveData::GetDailyChallengeLevelState(properties.currentLevelDate) ==
              DailyChallengeLevelState::Failed;
  SendGameEvent("start");
  LevelControllerBase::Level_OnStarted();
}

void DailyChallengeLevelController::Level_OnResumed(const Context& context) {
  // With a context the reason for going on becomes the detail. Without one the level was only
  // paused before its start, so it is told as a plain start.
  SendLevelEvent(Progress::Start, std::string(context ? NameOf(context->Reason) : "start"));
  LevelControllerBase::Level_OnResumed(context);
}

void DailyChallengeLevelController::Level_OnFinished(bool success) {
  const Condition condition = activeLevel->LevelEndCondition();
  // Time can run out in the middle of a drag, which must not outlast the level.
  if (condition == Condition::Time) Engine::Dispatch<RequestDragReset>();
  // Conditions other than Time and None all go out as "fail_life", so a newly added one would be
  // told as a lost life until it gets its own case.
  if (success)
    SendLevelEvent(Progress::Finish, "success");
  else
    SendLevelEvent(Progress::Fail, condition == Condition::Time   ? "fail_time"
                                   : condition == Condition::None ? "fail"
                                                                  : "fail_life");
  SendCharacterHighlightEvent();
  // The day is won in the same write in which its coins are kept.
  SDK::SaveManager::SaveTogether([&] { LevelControllerBase::Level_OnFinished(success); });
  // Sent after the shared write, so that the totals in the event are read once the win has been
  // handled. A loss sends no such event.
  if (success) SendGameEvent("finished");
}

void DailyChallengeLevelController::Level_OnHalted(const std::string& reason) {
  // A halt goes out as a Finish; only the detail sets it apart from a win.
  SendLevelEvent(Progress::Finish, "fail_gameplay");
  LevelControllerBase::Level_OnHalted(reason);
}

void DailyChallengeLevelController::SendGameEvent(const char* missionStatus) const {
  // The month serves as the event and the day as the mission: 14 May is sent as event 5, mission
  // 14.
  TallybirdEventHelper::SendGameEventEvent({.eventId = properties.currentLevelDate.Month(),
                                            .eventType = "daily_challenge",
                                            .joinType = EventJoinType::click,
                                            .missionId = properties.currentLevelDate.Day(),
                                            .missionType = "daily_challenge",
                                            .claimedMissions = SaveHelper::GetTotalCompletedLevels(),
                                            .totalMissions = SaveHelper::GetTotalPlayedLevels(),
                                            .missionStatus = missionStatus,
                                            .joinCount = joinCount});
}

void DailyChallengeLevelController::SendLevelEvent(Progress type, const std::string& detail) {
  // The remaining time is known only to a daily level, so without an active one nothing is sent.
  const auto* level = dynamic_cast<const DailyChallengeLevel*>(ActiveLevel());
  if (!level) return;
  const bool approved = type == Progress::Finish && detail == "fail";
  // The exchange stores the present session and returns the one stored before. The first such
  // event of a session finds a different id and goes out; a second finds its own and stops here.
  // Other events never reach the exchange.
  if (approved && std::exchange(failSentForSession, properties.levelSessionId) == properties.levelSessionId) return;
  LevelEvent event = MakeLevelEvent(type, detail);
  event.oldLevel = event.newLevel = properties.levelProgressIndex;
  event.remainingTimeAmount = level->GetRemainingTime();
  event.dailyChallengeIndex = properties.currentLevelDate.Day();
  TallybirdEventHelper::SendLevelEvent(event);
}

}  // namespace Game
