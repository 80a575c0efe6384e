/*
 * Connects the booster buttons of a level with the booster system and lets idle ones draw
 * attention in turn. Show prepares the widgets for a level, fetching their specs first if that is
 * due. A tap goes through Use, which ends in a message, a request to prepare the booster or the
 * popup to buy one. The answers come back as signals that update amounts and the blocker. The
 * animation controller works on the same widgets, handed over in Initialize.
 */
#include "level/gameplay/booster_panel.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/localization_helper.h"
#include "app/signals.h"
#include "engine/canvas/canvas_group.h"
#include "engine/data/register.h"
#include "level/core/booster_manager.h"
#include "level/core/gameplay_signals.h"
#include "level/gameplay/booster_widget.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(BoosterWidgetAnimController)
COMPONENT(BoosterPanel)

using Engine::Dispatch;
using Game::BoosterType;

// Taking turns

void BoosterWidgetAnimController::OnEnable() {
  Listen<Game::IdlePlayConditionsMet>(&BoosterWidgetAnimController::OnIdle);
  Listen<Game::IdlePlayCancelled>(&BoosterWidgetAnimController::OnIdleCancelled);
  Listen<Game::BoosterUnlockPopupClosed>(&BoosterWidgetAnimController::OnUnlockPopupClosed);
}

void BoosterWidgetAnimController::OnDisable() { StopListening(); }

void BoosterWidgetAnimController::StopAllIdleAnims(bool isInstant) {
  for (const auto& widget : boosterWidgets)
    if (widget && widget->IsIdleAnimPlaying()) widget->StopIdleAnims(isInstant);
}

void BoosterWidgetAnimController::OnIdle() {
  const auto* boosters = Game::AppManager::GetManager<Game::BoosterManager>();
  const auto isUsed = [](const auto& widget) { return widget->Status() == BoosterWidgetClickedStatus::Clicked; };
  const std::size_t count = boosterWidgets.size();
  // An empty list has to leave here, because count is the divisor below. Nobody is nudged during a
  // tutorial or while a booster is in use.
  if (!count || (boosters && boosters->IsInTutorial()) ||
      std::any_of(boosterWidgets.begin(), boosterWidgets.end(), isUsed))
    return;
  for (std::size_t i = 0; i < count; ++i) {
    // Starts at the remembered place and wraps round: with 3 widgets and an index of 2, the order
    // is 2, 0, 1. The first one that is unlocked, running and has a target plays.
    BoosterWidget& widget = *boosterWidgets[(currentIdlePlayingIndex + i) % count];
    if (widget.IsLocked() || !widget.IsRunning() || (boosters && !boosters->HasTarget(widget.Booster()))) continue;
    StopAllIdleAnims(false);
    widget.PlayIdleAnims();
    break;
  }
  currentIdlePlayingIndex = (currentIdlePlayingIndex + 1) % count;
}

void BoosterWidgetAnimController::OnUnlockPopupClosed(BoosterType type) {
  if (Game::BoosterSystemRemoteConfig::InGameBoostersTutorialActive) return;
  // Stopped at once, so that the newly unlocked booster is the one that moves.
  StopAllIdleAnims(true);
  for (const auto& widget : boosterWidgets)
    if (widget->Booster() == type) return widget->PlayIdleAnims();
}

// The panel

void BoosterPanel::OnEnable() {
  Listen<Game::BoosterAmountChanged>(&BoosterPanel::OnAmountChanged);
  Listen<Game::OnBoosterPrepared>(&BoosterPanel::OnPrepared);
  Listen<Game::OnBoosterDisposed>(&BoosterPanel::OnDisposed);
  // Remembered for Use, which then asks for the booster as a lesson and not as an ordinary use.
  Listen<Game::BoosterPrepareTutorialStarted>([this](BoosterType type) { taught = type; });
  Listen<Game::BoosterPrepareTutorialFinished>([this] { taught = BoosterType::None; });
  for (const auto& widget : boosterWidgets) {
    Listen(widget->OnBoosterClicked, &BoosterPanel::Use);
    Listen(widget->OnBoosterCanceled, &BoosterPanel::Cancel);
  }
}

void BoosterPanel::OnDisable() {
  StopListening<Game::BoosterAmountChanged>(&BoosterPanel::OnAmountChanged);
  StopListening<Game::OnBoosterPrepared>(&BoosterPanel::OnPrepared);
  StopListening<Game::OnBoosterDisposed>(&BoosterPanel::OnDisposed);
}

void BoosterPanel::Initialize() {
  shouldReInitialize = false;
  Listen<Common::SegmentationIgasTypeChanged>(&BoosterPanel::OnSegmentChanged);
  boosterWidgetAnimController->SetWidgets(boosterWidgets);
  // The specs come through a callback, so each widget is captured by its reference and filled when
  // the answer arrives.
  for (const auto& widget : boosterWidgets)
    Dispatch<Game::RequestBoosterSpecs>(
        widget->Booster(), [widget](const Game::BoosterSpecs& specs) { widget->SetBoosterSpecs(specs); });
}

void BoosterPanel::Show(Game::GameBaseType type, bool isTutorial) {
  // True at the first Show and after a change of segment. The change itself just sets the flag, so
  // new specs wait for the next Show and don't swap in the middle of a level.
  if (shouldReInitialize) Initialize();
  eraserBlocker->SetActive(false);
  gameBaseType = type;
  for (const auto& widget : boosterWidgets) {
    const bool isOn = Game::BoosterSystemRemoteConfig::IsEnabled(widget->Booster());
    widget->Self().SetActive(isOn);
    // Boosters that are switched off remotely stay hidden and aren't refreshed.
    if (!isOn) continue;
    widget->RefreshAmount();
    widget->Show();
  }
  // Hidden by alpha and not by deactivation, so the panel keeps listening. IsShown reads that same
  // alpha.
  canvasGroup->SetInteractable(!isTutorial);
  canvasGroup->blocksTouches = !isTutorial;
  canvasGroup->alpha = isTutorial ? 0 : 1;
}

bool BoosterPanel::IsShown() const { return canvasGroup->alpha > 0; }

void BoosterPanel::OnAmountChanged(BoosterType type, int amount) {
  eraserBlocker->SetActive(false);
  for (const auto& widget : boosterWidgets)
    if (widget->Booster() == type) return widget->SetAmount(amount);
}

void BoosterPanel::OnPrepared(BoosterType type) {
  if (type == BoosterType::Eraser) eraserBlocker->SetActive(true);
}

void BoosterPanel::OnDisposed(BoosterType type) {
  if (type == BoosterType::Eraser) eraserBlocker->SetActive(false);
}

void BoosterPanel::Use(BoosterType type, Engine::Vec2 place) {
  // The tapped widget is left out; its own animation isn't stopped here.
  for (const auto& widget : boosterWidgets)
    if (widget->Booster() != type && widget->IsIdleAnimPlaying()) widget->StopIdleAnims(false);
  const auto* boosters = Game::AppManager::GetManager<Game::BoosterManager>();
  // Checked before anything is cancelled: a tap without a target leaves a booster that is already
  // prepared as it was.
  if (boosters && !boosters->HasTarget(type))
    return Dispatch<Common::RequestInfoDialog>(Game::LocalizationHelper::GetBoosterTranslation("EraserNoClueLeft"));
  // One that waits for its target gives way.
  if (boosters && boosters->Prepared() != BoosterType::None) Cancel(boosters->Prepared());
  if (Game::GetConsumableItem(Game::ToConsumableItemType(type))->CanUse(1))
    return Dispatch<Game::PrepareBooster>(Game::BoosterPreparationParameters{
        type, Game::BoosterUseFrom::InGame, type == taught ? Game::BoosterUseFor::Learn : Game::BoosterUseFor::Use,
        false, place});
  // None left to use. The popup to buy one needs the specs, which arrive in the callback, and the
  // game type kept from the last Show.
  Dispatch<Game::RequestBoosterSpecs>(
      type, [this](const Game::BoosterSpecs& specs) { Dispatch<ShowBuyBoosterPopup>(gameBaseType, specs); });
}

void BoosterPanel::Cancel(BoosterType type) { Dispatch<Game::DisposeBooster>(type); }

}  // namespace UI
