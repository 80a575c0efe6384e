/*
 * Runs the tutorial as a level with a controller of its own, apart from the story's queue. The
 * controller fills the properties from the loaded asset and hands them to the level, then reports
 * start and outcome to analytics; a win also saves that the tutorial is completed. While the level
 * runs, it answers requests for the first waiting character, so that a pointer can be placed on
 * the right seat. Rewards, the fail counter and the level time are shared with the story's config
 * and save data.
 */
#include "level/modes/story_based_tutorial_level.h"

#include <algorithm>

#include "app/ads/ad_requests.h"
#include "app/analytics/tallybird_event_helper.h"
#include "app/audio_manager.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "level/content/level_addressable_manager.h"
#include "level/core/board_parts.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_seat.h"
#include "level/core/play_on_config.h"
#include "level/level_popup_properties.h"
#include "level/modes/story_based_level_controller.h"
#include "level/modes/story_based_level_manager.h"
#include "sdk/core/utils.h"

namespace Game {

COMPONENT(StoryBasedTutorialLevel)
COMPONENT(StoryBasedTutorialLevelController)

void StoryBasedTutorialLevel::OnLevelPrepared() {
  PrepareEndConditions();
  // Two additional lives go to the Life checker as -2; without any, no update is sent.
  if (const int extra = GetLevelStartAdditionalLifeCount(); extra > 0)
    endConditions->UpdateChecker(LevelEndingCondition::Life, {}, -extra);
  QuestionBasedLevel::OnLevelPrepared();
  MusicController::SetCurrentInGameAudioData(nullptr);
}

void StoryBasedTutorialLevel::OnLevelStarted() {
  // Listening begins only here, so a request made during preparation gets no answer from this
  // level.
  Listen<RequestFirstWaitingCharacterForTutorial>(&StoryBasedTutorialLevel::OnRequestFirstCharacter);
}

void StoryBasedTutorialLevel::OnLevelFinished(bool success, bool immediate) {
  QuestionBasedLevel::OnLevelFinished(success, immediate);
  // Who plays on after the last heart is shown it again.
  if (success) {
    StopListening<RequestFirstWaitingCharacterForTutorial>(&StoryBasedTutorialLevel::OnRequestFirstCharacter);
    Rejoice();
  }
  // This goes out after a loss too, carrying false, so listeners have to look at the value.
  Engine::Dispatch<StoryBasedTutorialLevelCompleted>(success);
}

void StoryBasedTutorialLevel::OnRequestFirstCharacter(const Answer& answer) {
  const std::vector<int> waiting = GetWaitingCharacters();
  // The asker gets no call at all when nobody waits or the camera is absent, and must not count on
  // an answer.
  if (waiting.empty() || !answer || !levelCamera) return;
  const LevelSeat* seat = GetSeatForCharacter(std::to_string(waiting.front()));
  if (seat) answer(waiting.front(), levelCamera->WorldToView(Engine::Vec2(seat->Position())));
}

// The controller

void StoryBasedTutorialLevelController::SetLevelPreparationData() {
  // The asset has to be loaded before preparation; without it the level cannot be set up, and the
  // exception ends the attempt here.
  const auto data = LevelAddressableManager::Instance()->GetLoadedLevelAsset(storyBasedLevelId);
  if (!data) throw std::runtime_error("Level data not found for level id: " + storyBasedLevelId);
  properties.gameBaseType = GameBaseType::StoryBasedTutorial;
  properties.levelData = data;
  properties.itemPoolManager = itemPool;
  properties.levelId = storyBasedLevelId;
  // Each preparation makes a new session id, so two runs of the same level can be told apart.
  properties.levelSessionId = Engine::NewGuid();
  properties.levelProgressIndex = GlobalSaveData::Level.Amount();
  properties.rewardAmount = StoryBasedRemoteConfig::GetRewardAmountByLevelDifficulty(LevelDifficulty::Normal);
  properties.rewardedGoldMultiplier = StoryBasedRemoteConfig::RewardedGoldMultiplier;
  // This reads the time whenever it is called, not the value of now. It holds a pointer to the
  // controller, which must outlive every copy of the properties that calls it.
  properties.levelTime = [this] { return GetLevelTime(); };
  LevelTime() = 0;
  // The properties are handed over last, when all fields are filled. A level of another kind makes
  // the cast throw std::bad_cast.
  dynamic_cast<QuestionBasedLevel&>(*activeLevel).SetProperties(properties);
}

void StoryBasedTutorialLevelController::SetLevelResultDataContainer(bool success) {
  result = {GameBaseType::StoryBasedTutorial, success, LevelDifficulty::Normal, properties.levelId,
            static_cast<int>(GlobalSaveData::Level.Amount())};
}

void StoryBasedTutorialLevelController::ReleaseLevel(const std::string& levelId) {
  if (auto* content = LevelAddressableManager::Instance()) content->ReleaseLevel(levelId, levelTypeId);
}

std::unique_ptr<IPlayOnConfigProvider> StoryBasedTutorialLevelController::MakePlayOnConfigProvider() const {
  return MakeDefaultPlayOnConfigProvider(*activeLevel, &StoryBasedLevelSaveData::FailCount);
}

LevelScreen StoryBasedTutorialLevelController::WonScreen() const {
  const auto won = MakeWonProperties(properties);
  won->leadsOn = true;
  return {UI::ScreenId::LevelSuccessStory, won};
}

void StoryBasedTutorialLevelController::Level_OnStarted() {
  SendLevelEvent(isRetry ? LevelAnalyticsProgressType::Retry : LevelAnalyticsProgressType::Start, "start");
  LevelControllerBase::Level_OnStarted();
}

void StoryBasedTutorialLevelController::Level_OnFinished(bool success) {
  if (success)
    SendLevelEvent(LevelAnalyticsProgressType::Finish, "success");
  else
    SendLevelEvent(LevelAnalyticsProgressType::Fail, "fail_life");
  // The event above goes out before the base class deals with the end, because SendLevelEvent
  // stays silent without an active level.
  LevelControllerBase::Level_OnFinished(success);
  if (!success) return;
  // Only a win gets this far. The flag is set before SaveField, which is given its address and not
  // a value.
  StoryBasedLevelSaveData::IsTutorialCompleted = true;
  SDK::SaveManager::SaveField(&StoryBasedLevelSaveData::IsTutorialCompleted);
  TallybirdEventHelper::SendTutorialEvent(1, storyBasedLevelId);
}

void StoryBasedTutorialLevelController::SendLevelEvent(LevelAnalyticsProgressType type, const std::string& detail) {
  if (ActiveLevel()) TallybirdEventHelper::SendLevelEvent(MakeLevelEvent(type, detail));
}

}  // namespace Game
