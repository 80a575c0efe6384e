/*
 * Runs a booster's button in a level: Show picks locked or closed, and SetStatus turns that into
 * visible parts. A click doesn't mark the booster as chosen; it raises an event, and the cross
 * appears when OnBoosterPrepared comes back for this type, to go again with OnBoosterDisposed or a
 * cancelling click. The hops move the same container that shows the unlocked state, so stopping
 * them has to put its scale and position back.
 */
#include "level/gameplay/booster_widget.h"

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/signals.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "level/core/booster_manager.h"
#include "level/core/gameplay_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

RECORD(BoosterBounce)
COMPONENT(BoosterWidget)

using Engine::Dispatch;
using Engine::Vec2;
using Game::BoosterType;
using enum BoosterWidgetClickedStatus;

namespace {
/// Between two rounds of hops.
constexpr float InitialIdleAnimDuration = 0.75f;

bool IsInTutorial() {
  const auto* boosters = Game::AppManager::GetManager<Game::BoosterManager>();
  return boosters && boosters->IsInTutorial();
}
}  // namespace

void BoosterWidget::OnCreate() {
  // Taken before the first hop: heights are measured from here, and StopIdleAnims returns the
  // container to it.
  initialLocalPos = unlockedContainer->LocalPosition();
  Listen(boosterButton->Clicked, &BoosterWidget::OnClicked);
}

// Each signal needs its counterpart in OnDisable, or it would still reach a disabled widget.
void BoosterWidget::OnEnable() {
  Listen<Game::OnBoosterPrepared>(&BoosterWidget::OnPrepared);
  Listen<Game::OnBoosterDisposed>(&BoosterWidget::OnDisposed);
  Listen<Game::BuyBooster>(&BoosterWidget::OnBought);
  Listen<Game::BoosterPrepareTutorialStarted>(&BoosterWidget::OnTutorialStarted);
  Listen<Game::BoosterPrepareTutorialFinished>(&BoosterWidget::OnTutorialFinished);
  Listen<Engine::LocalizationUpdated>(&BoosterWidget::ShowUnlockCondition);
}

void BoosterWidget::OnDisable() {
  StopListening<Game::OnBoosterPrepared>(&BoosterWidget::OnPrepared);
  StopListening<Game::OnBoosterDisposed>(&BoosterWidget::OnDisposed);
  StopListening<Game::BuyBooster>(&BoosterWidget::OnBought);
  StopListening<Game::BoosterPrepareTutorialStarted>(&BoosterWidget::OnTutorialStarted);
  StopListening<Game::BoosterPrepareTutorialFinished>(&BoosterWidget::OnTutorialFinished);
  StopListening<Engine::LocalizationUpdated>(&BoosterWidget::ShowUnlockCondition);
  StopIdleAnims(true);
}

// What it shows

void BoosterWidget::RefreshAmount() {
  SetAmount(static_cast<int>(Game::GetConsumableItem(Game::ToConsumableItemType(booster))->Amount()));
}

void BoosterWidget::SetAmount(int to) {
  amount = to;
  amountText->SetNumber(amount);
  amountText->Self().SetActive(amount != 0);
  plus->SetActive(amount == 0);
  infinityGo->SetActive(false);
}

void BoosterWidget::Show() {
  StopIdleAnims(true);
  SetTutorialLook(false);
  boosterButton->SetInteractable(true);
  // None differs from both results below, so SetStatus can't return early and the parts are set
  // afresh even if the last level ended in the same status.
  status = None;
  // Stored here and not asked again on a click, so an unlock shows from the next Show on.
  isLocked = !Game::BoosterSystemSaveData::IsBoosterUnlocked(booster);
  SetStatus(isLocked ? Locked : Closed);
}

void BoosterWidget::SetStatus(BoosterWidgetClickedStatus to) {
  if (status == to) return;
  status = to;
  lockedContainer->SetActive(status == Locked);
  unlockedContainer->SetActive(status != Locked);
  if (status == Locked) return ShowUnlockCondition();
  const bool waits = status == Clicked;
  boosterIcon->Self().SetActive(!waits);
  closeIcon->Self().SetActive(waits);
  amountBackground->SetActive(!waits);
  bgImage->SetSprite(waits ? activeBgSprite : inactiveBgSprite);
}

void BoosterWidget::ShowUnlockCondition() {
  if (status == Locked) unlockConditionText->SetText(specs.Unlock.ToStringWithLineBreak());
}

// Touched

void BoosterWidget::OnClicked() {
  StopIdleAnims(true);
  if (isLocked)
    return Dispatch<Common::RequestInfoDialog>(
        Engine::Localise("Booster/LockedBoosterMessage", {{"0", specs.Unlock.ToString()}}));
  if (status == Clicked) {
    SetStatus(Closed);
    return OnBoosterCanceled(booster);
  }
  if (IsInTutorial()) SetTutorialLook(false);
  OnBoosterClicked(booster, Engine::ScreenCanvas::Get().WorldToView(Vec2(Self().Position())));
}

void BoosterWidget::OnPrepared(BoosterType type) {
  // Whoever is shown one helper isn't led to another.
  if (type != booster) return boosterButton->SetInteractable(!IsInTutorial());
  // The button's own state is left alone, so a second click can cancel through OnClicked.
  if (!isLocked) SetStatus(Clicked);
  // While a finger may meet its target, a second one counts for nothing.
  Dispatch<Game::GameplayScrollDragStatusChanged>(true);
}

void BoosterWidget::OnDisposed(BoosterType type) {
  if (type != booster) return boosterButton->SetInteractable(true);
  if (!isLocked) SetStatus(Closed);
  Dispatch<Game::GameplayScrollDragStatusChanged>(false);
}

void BoosterWidget::OnBought(BoosterType type) {
  if (type == booster) RefreshAmount();
}

void BoosterWidget::OnTutorialStarted(BoosterType type) {
  if (!Game::BoosterSystemRemoteConfig::InGameBoostersTutorialActive) return;
  // Hops stop whatever the type, but only the widget of that booster gets the tutorial look.
  StopIdleAnims(true);
  if (type == booster) SetTutorialLook(true);
}

void BoosterWidget::SetTutorialLook(bool on) {
  canvas->ownOrder = on;
  // Comes first because it hides the infinity sign and shows the number or the plus; for the
  // tutorial the lines below then reverse that.
  SetAmount(amount);
  if (!on) return;
  plus->SetActive(false);
  amountText->Self().SetActive(false);
  infinityGo->SetActive(true);
}

// Hops

void BoosterWidget::PlayIdleAnims() {
  StopIdleAnims(true);
  if (glowParticle) glowParticle->Play();
  const Engine::Sequence hops = MakeBounce();
  hops.SetOwner(*this).SetLoops(-1);
  bounce = hops;
}

// One round: with the default values the moves last 0.2 + 0.3 + 0.3 + 0.18 + 0.24 + 0.24 + 0.18 +
// 0.16 = 1.8 seconds, and the wait makes it 2.55. Join runs beside the step before it, so it adds
// no time here.
Engine::Sequence BoosterWidget::MakeBounce() {
  using Engine::Ease;
  Engine::Object& shown = *unlockedContainer;
  const auto scale = [&](Vec2 to, float seconds) {
    return Engine::ScaleTo(shown, Engine::Vec3(to.x, to.y, 1), seconds).SetEase(Ease::Linear);
  };
  const auto move = [&](float height, float seconds) {
    const Engine::Vec3 to(initialLocalPos.x, initialLocalPos.y + height, initialLocalPos.z);
    return Engine::LocalMoveTo(shown, to, seconds).SetEase(Ease::Linear);
  };
  Engine::Sequence hops;
  hops.Append(scale(idle.landSizeVector, idle.landDuration))
      .Append(move(idle.jumpDistance, idle.jumpDuration))
      .Join(scale(idle.jumpSizeVector, idle.jumpDuration))
      .Append(move(0, idle.jumpDuration))
      .Join(scale({1, 1}, idle.jumpDuration))
      .Append(scale(idle.secondLandSizeVector, idle.secondLandDuration))
      .Append(move(idle.secondJumpDistance, idle.secondJumpDuration))
      .Join(scale(idle.secondJumpSizeVector, idle.secondJumpDuration))
      .Append(move(0, idle.secondJumpDuration))
      .Join(scale({1, 1}, idle.secondJumpDuration))
      .Append(scale(idle.thirdLandSizeVector, idle.secondLandDuration))
      .Append(scale({1, 1}, idle.thirdLandDuration))
      .Call([this] {
        // The container is back at scale 1 and height 0 here, so a requested stop causes no jolt.
        // A stop requested during the wait below takes effect after the next round.
        if (isStopRequested) StopIdleAnims(true);
      })
      .Wait(InitialIdleAnimDuration);
  return hops;
}

void BoosterWidget::StopIdleAnims(bool isInstant) {
  if (glowParticle) glowParticle->Stop(true);
  // A gentle stop only leaves a note for the call at the end of the hops. Without a running bounce
  // nobody would read it, so the reset happens at once; an instant stop also clears an older note.
  isStopRequested = !isInstant && bounce.IsRunning();
  if (isStopRequested) return;
  bounce.Kill();
  unlockedContainer->SetLocalScale({1, 1, 1});
  unlockedContainer->SetLocalPosition(initialLocalPos);
}

}  // namespace UI
