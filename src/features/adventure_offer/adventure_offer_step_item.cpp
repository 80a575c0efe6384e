/*
 * Shows one step of the offer and lets the player collect it. A row is first drawn as it was last
 * seen and then filled up to the present wins, after its lock has opened if that is to be shown.
 * One rule derives the state from the save data, and both the look and the answer to a tap follow
 * from it. A collected step is announced twice: by a signal that has it booked, then by the row's
 * own event.
 */
#include "features/adventure_offer/adventure_offer_step_item.h"

#include <algorithm>
#include <cmath>

#include "app/audio_manager.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/number_format.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/adventure_offer/adventure_offer_signals.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/lock_item.h"

namespace UI {

COMPONENT(AdventureOfferStepItem)

using Engine::Dispatch;
using Save = Game::AdventureOfferSaveData;
using enum AdventureOfferStepState;

void AdventureOfferStepItem::OnCreate() { Listen(button->Clicked, &AdventureOfferStepItem::OnButtonClicked); }

void AdventureOfferStepItem::OnDisable() {
  filling.Kill();
  Engine::KillTweens(Self());
  // A bounce cut off halfway would otherwise leave the row enlarged.
  Self().SetLocalScale({1, 1, 1});
}

Engine::Object& AdventureOfferStepItem::RewardPlace() const { return rewardImage->Self(); }

// What it shows

AdventureOfferStepState AdventureOfferStepItem::State(int wins) const {
  // With wins as a parameter the same rule gives the state last seen and the present one. The
  // enumerator is qualified because the event Collected hides it inside this class.
  if (Save::IsCollected(step.stepId)) return AdventureOfferStepState::Collected;
  if (wins < step.levelTarget) return Progress;
  return Save::IsPremium ? Collectable : CollectableButLocked;
}

void AdventureOfferStepItem::UpdateState(AdventureOfferStepState to) {
  const bool isReady = to == Collectable || to == CollectableButLocked;
  collectButtonContainer->SetActive(isReady);
  withoutPassLook->SetActive(to == CollectableButLocked);
  collectText->SetStyle(to == CollectableButLocked ? "ButtonGrey" : "ButtonGreen");
  collectedContainer->SetActive(to == AdventureOfferStepState::Collected);
  backgroundImage->SetSprite(isReady ? backgroundCollectableSprite : backgroundDefaultSprite);
  lockItem->Self().SetAnchoredPosition(isReady ? lockOnButton : lockAlone);
}

void AdventureOfferStepItem::ShowProgress(double wins) {
  // At least 1, so that a target of 0 doesn't divide by zero. While filling, 3.2 of 5 reads 4/5
  // with the bar at 0.64; 7 wins read 5/5.
  const double target = std::max(1, step.levelTarget), shown = std::min(wins, target);
  progressBarImage->fillAmount = static_cast<float>(shown / target);
  progressText->SetText(std::to_string(static_cast<int>(std::ceil(shown))) + "/" +
                        std::to_string(step.levelTarget));
}

void AdventureOfferStepItem::UpdateVisual(const Game::AdventureOfferMissionData& to,
                                          bool shouldPlayUnlockAnimation) {
  step = to;
  filling.Kill();
  numberText->SetNumber(step.levelTarget);
  levelTargetText->SetTerm(step.levelTarget == 1 ? "AdventureOffer/StepTarget" : "AdventureOffer/StepTargets",
                           {{"0", std::to_string(step.levelTarget)}});
  rewardGoldText->SetText(Engine::WithThousands(step.rewardGold));
  lockItem->Reset();
  lockItem->Self().SetActive(!Save::IsPremium || shouldPlayUnlockAnimation);
  // Should the saved amount be the larger one, the row starts from the present wins and doesn't
  // run backwards.
  const int before = std::min(Save::PopupLastAnimatedLevelAmount, Save::CompletedLevelAmount);
  ShowProgress(before);
  UpdateState(State(before));
  // Keeps its own copy of before: the popup overwrites the saved amount once its rows are updated,
  // and the lock may call back after that.
  const auto fill = [this, before] { Fill(before); };
  if (shouldPlayUnlockAnimation)
    lockItem->PlayUnlockAnimation(0.5f, fill);
  else
    fill();
}

void AdventureOfferStepItem::Fill(int before) {
  const int now = Save::CompletedLevelAmount;
  if (before >= now || before >= step.levelTarget) {
    ShowProgress(now);
    return UpdateState(State(now));
  }
  // One new win takes 0.5 seconds, two take 0.75, three or more take 1.
  const float seconds = std::clamp(static_cast<float>(now - before + 1) * 0.25f, 0.5f, 1.0f);
  filling = Animate(*this, before, std::min(now, step.levelTarget), seconds, [this](double wins) {
              ShowProgress(wins);
            }).SetDelay(0.25f);
  filling.OnComplete([this, now] {
    UpdateState(State(now));
    if (now < step.levelTarget) return;
    ScaleTo(Self(), 1.03f, 0.15f).SetLoops(2, Engine::Loop::Yoyo).SetOwner(*this);
    collectUIParticle->Play();
    Game::PlaySound(Game::AudioEnum::BoosterReach);
  });
}

void AdventureOfferStepItem::PlayUnlockAnimation() {
  // The row keeps its locked look until the lock has opened; the update then hides the lock, as
  // the pass is owned.
  lockItem->PlayUnlockAnimation(0, [this] {
    UpdateVisual(step, false);
    if (State(Save::CompletedLevelAmount) == Collectable) collectUIParticle->Play();
  });
}

void AdventureOfferStepItem::SetUnlocked() { UpdateVisual(step, false); }

// Touches

void AdventureOfferStepItem::OnButtonClicked() {
  // Goes by the present wins, not by what a running fill shows.
  const AdventureOfferStepState state = State(Save::CompletedLevelAmount);
  if (state == AdventureOfferStepState::Collected) return;
  if (state != Collectable) {
    if (!Save::IsPremium) {
      Game::PlaySound(Game::AudioEnum::LockedButton);
      lockItem->PlayButtonShakeAnimation();
    }
    return Explain();
  }
  // The handler has to mark the step as collected before Dispatch returns, since the next line
  // decides by it.
  Dispatch<Game::AdventureOfferStepCollected>(step);
  if (!Save::IsCollected(step.stepId)) return;  // the weekend has just ended
  collectUIParticle->Play();
  UpdateState(AdventureOfferStepState::Collected);
  Collected(this);
}

void AdventureOfferStepItem::Explain() const {
  // Nothing is left when the target is reached but the pass isn't owned, which keeps the first
  // term. With a target of 10 and 9 wins, 1 is left and the term ends in Single.
  const int left = step.levelTarget - Save::CompletedLevelAmount;
  std::string term = "AdventureOffer/AdventureOfferStepTooltipNotPremium";
  if (left > 0) {
    term = Save::IsPremium ? "AdventureOffer/AdventureOfferStepUnlockedProgress"
                           : "AdventureOffer/AdventureOfferStepTooltipProgress";
    if (left == 1) term += "Single";
  }
  Dispatch<Common::RequestInfoDialog>(Engine::Localise(term, {{"0", std::to_string(left)}}));
}

}  // namespace UI
