/*
 * Draws a row of wins as a bar, with a locked and an unlocked state, for the panels that derive
 * from it and supply the numbers and saved flags. SetVisibility chooses the state, and SetFillBar
 * either sets the bar at once or plays a requested reset. During a tutorial, the closing of the
 * info screen asks for the next one.
 */
#include "level/before/pre_level_streak_panel.h"

#include <algorithm>

#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "level/level_signals.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/fill_bar.h"
#include "ui/widgets/locked_animation.h"

namespace UI {

void PreLevelStreakPanel::OnCreate() {
  // The whole panel shines when it is new, and is tapped anywhere.
  for (CustomButton* button : {infoButton.Get(), Self().Get<CustomButton>()})
    if (button) Listen(button->Clicked, &PreLevelStreakPanel::OnInfoButtonClicked);
}

void PreLevelStreakPanel::SetVisibility(const std::string& unlocksAtTerm) {
  lockedContainer->SetActive(!IsUnlocked());
  unlockedContainer->SetActive(IsUnlocked());
  if (!IsUnlocked()) lockedText->SetTerm(unlocksAtTerm, {{"UNLOCK_LEVEL", std::to_string(UnlockLevel())}});
}

void PreLevelStreakPanel::SetFillBar(std::function<void()> completed) {
  // At least 1, since std::clamp below needs an upper bound that is not under 0. Wins beyond the
  // target show a full bar: 7 of 5 is drawn as 5.
  const int target = std::max(1, Target());
  fillBar->Init(target);
  if (!IsResetRequested()) {
    fillBar->InstantFillBar(std::min(Wins(), target));
    if (completed) completed();
    return;
  }
  fillBar->AnimateFillBarFromTo(std::clamp(LostWins(), 0, target), 0, 0, Engine::Ease::InOutSine,
                                std::move(completed));
  // Forgotten when the emptying starts, not when it ends, so the next call sets the bar directly.
  ForgetReset();
}

bool PreLevelStreakPanel::IsTutorialDue() const {
  return Self().IsActiveInTree() && IsUnlocked() && !IsTutorialShown();
}

void PreLevelStreakPanel::EndTutorial() {
  SetTutorialShown();
  // A tap on the panel has already cleared isInTutorial, and then the info isn't opened a second
  // time.
  if (isInTutorial && Self().IsActiveInTree()) OnInfoButtonClicked();
  isInTutorial = false;
}

void PreLevelStreakPanel::OnInfoButtonClicked() {
  if (IsUnlocked()) {
    Engine::Completion<> next;
    // The explanation belongs to the tutorial, and what else is new comes after it.
    if (std::exchange(isInTutorial, false))
      next = [] { Engine::Dispatch<Game::TryRequestNextPreLevelPopupTutorial>(); };
    return OpenInfo(next);
  }
  PlayLockedAnimation(*lockIcon, lockAnimation);
  Engine::Dispatch<Common::RequestInfoDialog>(
      Engine::Localise(LockedMessageTerm(), {{"0", std::to_string(UnlockLevel())}}));
}

}  // namespace UI
