/*
 * Runs the screen of a timed daily level: it covers the view while the application has no focus,
 * plays the opening and writes the day into the title. The intro is a coroutine whose steps wait
 * for one another; a resumed level skips the clock and auto-seat steps but still gets the extra
 * life ones.
 */
#include "features/daily_challenge/daily_challenge_gameplay_window.h"

#include "engine/canvas/text.h"
#include "engine/core/application.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_level_properties.h"
#include "level/gameplay/level_intro_animator.h"
#include "level/gameplay/ui_item_coloring_controller.h"

namespace UI {

COMPONENT(DailyChallengeGameplayWindow)

void DailyChallengeGameplayWindow::OnCreate() {
  Listen<Engine::ApplicationFocus>([this](bool focused) { blackoutCurtainWhenAppFocus->SetActive(!focused); });
}

// A loss of focus may have left the curtain up, so each opening starts with it down.
void DailyChallengeGameplayWindow::OnOpened(bool, bool) { blackoutCurtainWhenAppFocus->SetActive(false); }

Engine::Task<> DailyChallengeGameplayWindow::PlayIntro(bool isResume, bool) {
  PrepareExtraLifeIntro();
  // Also for one that is taken up again: its time goes on from here.
  if (!isResume) {
    dailyChallengeTimeAnimator->Prepare();
    co_await dailyChallengeTimeAnimator->Play(
        Level()->EndConditionController()->GetCurrent(Game::LevelEndingCondition::Time));
  }
  co_await PlayExtraLifeIntro();
  if (!isResume) co_await PlayAutoSeat();
}

void DailyChallengeGameplayWindow::SetLevelText() {
  const auto* daily =
      Level() ? dynamic_cast<const Game::DailyChallengeLevelProperties*>(&Level()->Properties()) : nullptr;
  // Without a level, or with properties of another kind, the title stays as it was. For 5 March
  // the month's term is "DateFormat/Abbr/Month3" and the day is "5".
  if (!daily) return;
  const Engine::DateTime& date = daily->currentLevelDate;
  levelTitle->SetActive(true);
  levelText->SetTerm(
      levelTextLocalizedString,
      {{"DAILY_CHALLENGE_MONTH", Engine::Localise("DateFormat/Abbr/Month" + std::to_string(date.Month()))},
       {"DAILY_CHALLENGE_DAY", std::to_string(date.Day())}});
}

Engine::Color DailyChallengeGameplayWindow::NameColor() const {
  return uiItemColoringController->DailyColoring().textColor;
}

}  // namespace UI
