/*
 * Starts a board of a staged level either from the save or afresh, and shows the change from one
 * board to the next. OnLevelPrepared picks the way by comparing the saved stage indices. A win
 * with a board still to come leaves a picture of the old board, and SlideIn on the new one looks
 * it up by the same name. SetStage must have run before, since both stage and save are used here.
 */
#include "level/modes/story_based_level.h"

#include <algorithm>

#include "app/ads/ad_requests.h"
#include "app/audio_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/motion/tween.h"
#include "level/core/board_parts.h"
#include "level/core/gameplay_signals.h"

namespace Game {

COMPONENT(StoryBasedLevel)

using Condition = LevelEndingCondition;

namespace {
constexpr const char* PreviousBoardPicture = "previous_stage";
}

void StoryBasedLevel::OnLevelPrepared() {
  PrepareEndConditions();
  const int current = save->currentStageIndex;
  // Equal indices mean this board had already been prepared before the game was closed. If they
  // differ, the board is new even in a resumed game.
  if (current == save->lastStageIndex && IsResumed()) {
    RestoreHealth();
  } else {
    // Later boards skip this because TakeHeartsAlong still needs the saved hearts of the board
    // before.
    if (current == 0) save->ResetLevelData();
    AddStartHearts();
    if (stage->usePreviousStageData) TakeHeartsAlong();
    // Comes last, so that the saved hearts are those left after the start hearts and the ones
    // carried over are counted in.
    save->ResetStageData(GetRemainingHealth(), IsStartWithBonusLife(), current);
  }
  save->Set(save->lastPlayedLevelId, LevelId());
  save->Set(save->virtualLevelId, stage->virtualLevelId);
  SavedLevel::OnLevelPrepared();
  // The cast relies on the controller having set StoryBasedLevelProperties.
  MusicController::SetCurrentInGameAudioData(
      static_cast<const StoryBasedLevelProperties&>(Properties()).levelDifficulty == LevelDifficulty::Normal
          ? nullptr
          : FindAudioData("HardLevelMusic"));
  if (stage->usePreviousStageData) Listen<NewStagePreparedAfterSuccess>(&StoryBasedLevel::ComeAfterPreviousStage);
}

void StoryBasedLevel::ComeAfterPreviousStage() {
  Engine::Dispatch<Common::RequestPotentialInterstitialAd>(
      InterstitialAdRequest{InterstitialAdOrigin::finish_win_to_next_stage, UI::ScreenId::GameplayWindow,
                            Engine::Completion<>([self = Engine::Ref(this)] {
                              if (self) self->SlideIn();
                            })});
}

// With 2 of 5 hearts saved and a board that brings 3, the total is max(5, 3) = 5 and the current
// value is set to 2.
void StoryBasedLevel::TakeHeartsAlong() {
  const int total = std::max(save->totalHealth, GetRemainingHealth());
  endConditions->UpdateStartValue(Condition::Life, {}, total, true);
  endConditions->SetCheckerCurrent(Condition::Life, {}, save->remainingHealth);
  save->SetHealth(GetRemainingHealth(), GetStartingHealth());
}

void StoryBasedLevel::SlideIn() {
  if (!previousBoard || !levelCamera) return;
  const Engine::SpriteRef picture = Engine::FindSprite(PreviousBoardPicture);
  if (!picture || picture->IsMissing()) return;
  // Measured before the cameras are moved; the old picture gets its size and place from it.
  const Engine::Rect shown = levelCamera->WorldRect();
  previousBoard->Self().SetActive(true);
  previousBoard->sprite = picture;
  previousBoard->size = shown.Size();
  // For a view 10 wide the picture and the cameras go to x = -10, so the player first sees the old
  // board.
  const float left = -shown.width;
  previousBoard->Self().SetPosition({left, shown.Center().y});
  Engine::Sequence slide;
  for (const auto& camera : {levelCamera, ignorePPSCamera}) {
    if (!camera) continue;
    Engine::Object& view = camera->Self();
    const Engine::Vec3 home = view.LocalPosition();
    view.SetLocalPosition({left, home.y, home.z});
    // Both cameras wait 0.5 s and move for 0.75 s together, so the new board is in place after
    // 1.25 s.
    slide.Insert(0.5f, Engine::LocalMoveTo(view, home, 0.75f).SetEase(Engine::Ease::InOutSine));
  }
  slide.SetOwner(*this).OnEnd([board = previousBoard] {
    if (board) board->Self().SetActive(false);
  });
}

void StoryBasedLevel::OnLevelFinished(bool success, bool immediate) {
  // Captured before the win is passed on, because that may lead to the next board. With 2 boards
  // this happens at index 0 alone.
  if (success && save->currentStageIndex + 1 < stage->totalStageCount && levelCamera)
    Engine::ShowAsSprite(PreviousBoardPicture, CaptureBoard(540));
  SavedLevel::OnLevelFinished(success, immediate);
}

bool StoryBasedLevel::CheckUseSavedNames() const {
  return stage->usePreviousStageData || SavedLevel::CheckUseSavedNames();
}

}  // namespace Game
