/*
 * Shows the lives of a level as a row of hearts and keeps it in step with the checker's values.
 * SetProperties fills the row through OpenItems; later ChangeProgress either plays the losses or
 * fills the row anew. A heart from the bonus booster stays hidden until the start animations are
 * over and this component runs, and then appears after a flash. Two flags carry that wait across
 * disabling and enabling.
 */
#include "level/gameplay/life_ending_condition_controller.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/remote_config.h"
#include "engine/canvas/layout.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "level/core/ending_conditions.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/level_base.h"
#include "level/extra_life/extra_life_event_manager.h"
#include "level/gameplay/gameplay_helper.h"

namespace UI {

COMPONENT(LifeEndingConditionController)

using Game::GameBaseType;

void LifeEndingConditionController::OnCreate() {
  Listen<LevelStartAnimationsFinished>(&LifeEndingConditionController::OnLevelStartAnimationsFinished);
  Listen<LevelResumed>(&LifeEndingConditionController::OnLevelResumed);
}

void LifeEndingConditionController::SetProperties(Game::LevelEndConditionChecker& checker, bool extraLife,
                                                  bool dontShowStartProcess) {
  EndingConditionUIController::SetProperties(checker, extraLife, dontShowStartProcess);
  isExtraLifeActive = extraLife;
  const auto& config = Game::AppManager::CurrentGameplayStartConfig();
  isBonusLifeActive = config && config->isGameStartedWithBonusLifeBooster;
  // A level taken up in its middle has no start process to wait for, so its bonus heart is seen at
  // once.
  isBonusLifeHidden = isBonusLifeActive && !dontShowStartProcess;
  isBonusLifeAnimRequested = false;
  // A reveal still running from before would clear the flags just set and show the heart too
  // early.
  bonusLifeTween.Kill();
  OpenItems(Start(), Current());
  SetRewardAreaLayout(Start());
}

// With a row of 6, startValue 4 and full 3, hearts 0 to 2 are full, heart 3 is empty, and 4 and 5
// are switched off.
void LifeEndingConditionController::OpenItems(int startValue, int full) {
  const bool playOnLives = IsUsingPlayOnAdditionalLife(startValue);
  for (int i = 0; i < RowLength(); ++i) {
    LifeWidget& heart = *lifeWidgets[static_cast<std::size_t>(i)];
    const bool isBonus = isBonusLifeActive && i + 1 == startValue;
    // The order decides where several apply: with a single life, heart 0 is Extra even if the
    // bonus is active too. PlayOn covers all the hearts left over, not just the added ones.
    const LifeKind kind = isExtraLifeActive && i == 0 ? LifeKind::Extra
                          : isBonus                   ? LifeKind::Bonus
                          : playOnLives               ? LifeKind::PlayOn
                                                      : LifeKind::Normal;
    heart.SetItemActivity(i < full, kind);
    heart.Self().SetActive(i < startValue);
    // Has to follow SetItemActivity, which makes the heart visible again.
    if (isBonus && isBonusLifeHidden) heart.SetVisibility(false);
  }
}

bool LifeEndingConditionController::IsUsingPlayOnAdditionalLife(int startValue) const {
  using Config = Game::RemoteConfig;
  // The flags count as 0 or 1. If the smaller revive count is 3 and only the bonus is active, 4 is
  // usual, and a start value of 5 points to play-on lives.
  const int usual = std::min(Config::RvReviveRefreshLivesCount, Config::CoinReviveRefreshLivesCount) +
                    isBonusLifeActive + Game::ExtraLifeEventManager::IsActivated();
  const Game::LevelBase* level = CurrentLevel();
  return usual < startValue && level && level->AcceptedPlayOnAdditionalLifeCount() > 0;
}

void LifeEndingConditionController::SetRewardAreaLayout(int lives) {
  const auto& config = Game::AppManager::CurrentGameplayStartConfig();
  const bool isDaily = config && config->GetGameBaseType() == GameBaseType::DailyChallenge;
  // Scale and spacing are chosen separately: four lives shrink only in the daily challenge, and
  // their spacing stays the initial one.
  const float scale = lives > 5               ? sixOrMoreLivesScale
                      : lives == 5            ? fiveLivesScale
                      : lives == 4 && isDaily ? dailyChallengeFourLivesScale
                                              : 1;
  const int spacing = lives > 5    ? layoutGroupSixOrMoreLivesSpacing
                      : lives == 5 ? layoutGroupFiveLivesSpacing
                                   : layoutGroupInitialSpacing;
  layoutGroup->Self().SetLocalScale({scale, scale, scale});
  layoutGroup->SetSpacing(static_cast<float>(spacing));
}

void LifeEndingConditionController::ChangeProgress(int to, int startValue, int previous) {
  // Going from 3 to 1 animates hearts 2 and 1, that is indices 1 and 2. A gain or an equal value
  // rebuilds the row instead. The limits keep a negative value, or one beyond the row, inside the
  // vector.
  if (to >= previous) return OpenItems(startValue, to);
  for (int i = std::max(to, 0); i < std::min(previous, RowLength()); ++i)
    lifeWidgets[static_cast<std::size_t>(i)]->Animate(lifePoffParticle.Get());
}

void LifeEndingConditionController::OnLevelResumed() {
  const Game::LevelBase* level = CurrentLevel();
  if (!level || !level->EndConditionController()) return;
  // Only scale and spacing follow the start value here; the hearts themselves are left alone.
  if (const auto* lives = level->EndConditionController()->GetChecker(Game::LevelEndingCondition::Life))
    SetRewardAreaLayout(lives->StartValue());
}

// The heart of the booster

void LifeEndingConditionController::OnLevelStartAnimationsFinished() {
  // The request is kept even if the component isn't running; OnEnable then takes it up.
  isBonusLifeAnimRequested = isBonusLifeHidden;
  if (isBonusLifeAnimRequested && IsRunning()) HandleBonusLifeActivation();
}

void LifeEndingConditionController::OnEnable() {
  if (isBonusLifeAnimRequested) HandleBonusLifeActivation();
}

// The flags stay set, so a reveal cut short starts over at the next enabling.
void LifeEndingConditionController::OnDisable() { bonusLifeTween.Kill(); }

void LifeEndingConditionController::HandleBonusLifeActivation() {
  // An empty row would also give the clamp below an upper limit of -1, under its lower one.
  if (lifeWidgets.empty()) return;
  // The last full heart: a current value of 4 gives index 3, and 0 still gives index 0.
  const Engine::Ref<LifeWidget> heart =
      lifeWidgets[static_cast<std::size_t>(std::clamp(Current() - 1, 0, RowLength() - 1))];
  if (bonusLifeParticle) bonusLifeParticle->Stop(true);
  bonusLifeTween.Kill();
  bonusLifeTween = Engine::Sequence();
  // The flash comes after 0.35 s and the heart 0.48 s later, while the particles are already
  // playing.
  bonusLifeTween.Wait(0.35f)
      .Call([this, heart] {
        if (!bonusLifeParticle) return;
        bonusLifeParticle->Self().SetPosition(heart->Self().Position());
        bonusLifeParticle->Play();
        Game::PlaySound(bonusLifeSound);
      })
      .Wait(0.48f)
      .Call([this] {
        isBonusLifeHidden = isBonusLifeAnimRequested = false;
        // Showing all of them spares remembering which one was hidden; for the others it changes
        // nothing.
        for (const auto& shown : lifeWidgets) shown->SetVisibility(true);
      });
  bonusLifeTween.SetOwner(*this);
}

}  // namespace UI
