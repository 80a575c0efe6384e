/*
 * Draws a button's progress and holds back what a level has earned until it can be animated. `now`
 * is the newest data and `shown` what the bar displays: Apply changes the first, ShowNow jumps to
 * it, and Fill runs towards it stage by stage. Entering gameplay sets `isEarnedLater`, which keeps
 * later data from being drawn until Fill starts or the menu queue finishes.
 */
#include "menu/classic/floating_button_progress_bar.h"

#include <algorithm>
#include <cmath>

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(FloatingButtonProgressBar)

void FloatingButtonProgressBar::OnCreate() {
  // Kept before Draw can put the full sprite in its place.
  defaultProgressBarSprite = fillImage->GetSprite();
  Listen<Common::AppStateChanged>([this](Game::AppState, Game::AppState to) {
    if (to != Game::AppState::Gameplay) return;
    // ShowNow clears `isEarnedLater`, so the flag can be set only after it.
    ShowNow();
    isEarnedLater = true;
  });
  // Whatever hasn't flown in by now never will.
  Listen<MenuProcessStateChanged>([this](MenuProcessQueueState, MenuProcessQueueState to) {
    if (to == MenuProcessQueueState::Finished && !filling.IsRunning()) ShowNow();
  });
}

void FloatingButtonProgressBar::OnDisable() {
  // A run that is cut short jumps to its end, so the bar isn't left between two stages.
  if (filling.IsRunning()) ShowNow();
}

void FloatingButtonProgressBar::Apply(const FloatingButtonData& data) {
  content->SetActive(data.Progress.has_value());
  if (!data.Progress) return;
  now = *data.Progress;
  completedText->Self().SetActive(!now.CompletedTerm.empty());
  if (!now.CompletedTerm.empty()) completedText->SetTerm(now.CompletedTerm);
  fillImage->Self().Parent()->SetActive(now.CompletedTerm.empty());
  // The first data is drawn at once, as there is nothing older to start from. Later data waits
  // while something is held back or a run is under way.
  if (!std::exchange(isAnythingShown, true) || (!isEarnedLater && !filling.IsRunning())) ShowNow();
}

void FloatingButtonProgressBar::ShowNow() {
  filling.Stop();
  // The tween is separate from the routine; left alive it would go on drawing over the final
  // value.
  leg.Kill();
  isEarnedLater = false;
  shown = now;
  Draw(static_cast<float>(now.Amount) / static_cast<float>(std::max(1, now.Total)));
}

void FloatingButtonProgressBar::Draw(float fillAmount) {
  const int total = std::max(1, shown.Total);
  const float fill = std::clamp(fillAmount, 0.0f, 1.0f);
  fillImage->fillAmount = fill;
  fillImage->SetSprite(fill >= 1 && progressBarFullImage ? progressBarFullImage : defaultProgressBarSprite);
  // The count follows the fill, so it runs along with the bar: 0.5 of 8 reads 4/8.
  progressText->SetText(std::to_string(std::lrint(fill * static_cast<float>(total))) + "/" + std::to_string(total));
  stage->SetActive(shown.Stage > 0);
  stageText->SetText(std::to_string(shown.Stage));
}

void FloatingButtonProgressBar::Fill() {
  isEarnedLater = false;
  // There is no run backwards: a lower stage than the one shown is drawn directly.
  if (shown.Stage > now.Stage) return ShowNow();
  leg.Kill();
  filling.Stop();
  filling = StartRoutine(RunThroughStages());
}

Engine::Task<> FloatingButtonProgressBar::RunThroughStages() {
  // From stage 2 to 4 the bar fills to 0.95 twice, each time starting anew at 0 with the next
  // stage's total, and then runs to the goal. `now` is read afresh on each pass, so data that
  // arrives meanwhile counts.
  while (shown.Stage < now.Stage) {
    co_await FillTo(0.95f, 1);
    ++shown.Stage;
    shown.Total = now.TotalOf ? now.TotalOf(shown.Stage) : now.Total;
    Draw(0);
    Game::HapticHelper::Play(Game::HapticType::LightImpact);
    Game::PlaySound(Game::AudioEnum::SeatPassPropellerFill);
  }
  const float goal = static_cast<float>(now.Amount) / static_cast<float>(std::max(1, now.Total));
  co_await FillTo(goal, goal);
  shown = now;
  Draw(goal);
}

const Engine::Tween& FloatingButtonProgressBar::FillTo(float fillAmount, float reference) {
  const float from = fillImage->fillAmount;
  // The time follows the distance between 0.5 and 0.75 seconds: from 0.2 to a reference of 1 would
  // be 0.8 and becomes 0.75, from 0.9 it becomes 0.5. The tween stays in `leg`, where ShowNow and
  // Fill can kill it.
  return leg = Engine::Animate(*this, from, fillAmount, std::clamp(reference - from, 0.5f, 0.75f),
                               [this](double fill) { Draw(static_cast<float>(fill)); });
}

}  // namespace UI
