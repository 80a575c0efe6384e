/*
 * Shows one booster tile as locked, chosen, not chosen or unlimited, and turns taps, purchases and
 * the end of the unlimited time into changes between these. SetStatus draws the whole tile from
 * status, amount and the consumable item, so amount has to be right before it is called. Listeners
 * of OnBoosterClicked hear of a choice or of a wish that the stock cannot meet.
 */
#include "level/before/pre_booster_widget.h"

#include "app/global_save_data.h"
#include "app/localization_helper.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/core/booster_manager.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/locked_animation.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(PreBoosterWidget)

using Game::BoosterType;
using enum PreBoosterWidgetClickedStatus;

namespace {

const Game::InfiniteConsumableItem* ItemOf(BoosterType type) {
  return Game::GetInfiniteConsumableItem(Game::ToConsumableItemType(type));
}

}  // namespace

void PreBoosterWidget::OnCreate() { Listen(boosterButton->Clicked, &PreBoosterWidget::OnBoosterButtonClicked); }

// What is listened to here has to be dropped again in OnDisable; the button is listened to once,
// in OnCreate.
void PreBoosterWidget::OnEnable() {
  Listen<Engine::LocalizationUpdated>(&PreBoosterWidget::SetUnlockConditionText);
  Listen<Game::BuyBooster>(&PreBoosterWidget::OnBuyBooster);
  Listen(infiniteTimerWidget->OnTimerEnd, &PreBoosterWidget::OnInfiniteTimerEnd);
}

void PreBoosterWidget::OnDisable() {
  StopListening<Engine::LocalizationUpdated>(&PreBoosterWidget::SetUnlockConditionText);
  StopListening<Game::BuyBooster>(&PreBoosterWidget::OnBuyBooster);
  StopListening(infiniteTimerWidget->OnTimerEnd, &PreBoosterWidget::OnInfiniteTimerEnd);
}

Engine::Object& PreBoosterWidget::Tile() const { return boosterButton->Self(); }

bool PreBoosterWidget::IsUnlimited() const {
  const auto* item = ItemOf(booster);
  return item && item->IsInfinite();
}

void PreBoosterWidget::SetBoosterSpecs(const Game::BoosterSpecs& to) { specs = to; }

void PreBoosterWidget::Show(bool forced, bool isUnlimited) {
  isForceSelected = forced;
  isLocked = !Game::BoosterSystemSaveData::IsBoosterUnlocked(booster);
  // A lock goes before everything else: a forced booster that is still locked shows as Locked.
  SetStatus(isLocked ? Locked : isForceSelected || isUnlimited ? Clicked : UnClicked);
}

void PreBoosterWidget::Refresh() {
  if (isLocked) return;
  amount = static_cast<int>(ItemOf(booster)->Amount());
  // Takes the new amount but keeps the choice, unless the booster is unlimited by now, which
  // always counts as chosen.
  SetStatus(IsUnlimited() ? Clicked : status);
}

void PreBoosterWidget::SetStatus(PreBoosterWidgetClickedStatus to) {
  status = to;
  // Unlimited hides check mark, plus and number alike. Otherwise an unchosen tile shows the plus
  // at amount 0 and the number at, say, 3.
  const bool unlimited = status != Locked && IsUnlimited(), chosen = status == Clicked;
  lockedContainer->SetActive(status == Locked);
  unlockedContainer->SetActive(status != Locked);
  bgImage->SetSprite(chosen || unlimited ? selectedBgSprite : unselectedBgSprite);
  checkMark->SetActive(chosen && !unlimited);
  plus->SetActive(!chosen && !unlimited && amount == 0);
  amountText->Self().SetActive(!chosen && !unlimited && amount > 0);
  amountText->SetNumber(amount);
  infinite->SetActive(unlimited);
  if (unlimited) infiniteTimerWidget->SetWaitUntil(ItemOf(booster)->InfiniteExpirationDate());
  SetUnlockConditionText();
}

void PreBoosterWidget::SetUnlockConditionText() {
  if (status == Locked) unlockConditionText->SetText(specs.Unlock.ToString());
}

void PreBoosterWidget::OnBoosterButtonClicked() {
  if (isLocked) {
    PlayLockedAnimation(*lockedIcon, lockAnimation);
    Engine::Dispatch<Common::RequestInfoDialog>(
        Engine::Localise("Booster/LockedBoosterMessage", {{"0", specs.Unlock.ToString()}}));
    return;
  }
  // These come along anyway, so a tap can't take them out.
  if (isForceSelected || IsUnlimited()) return;
  // Taking a booster back raises no event.
  if (status == Clicked) return SetStatus(UnClicked);
  // With none left the tile stays unchosen, but the event is still raised, so that the listener
  // can offer to sell one.
  SetStatus(amount > 0 ? Clicked : UnClicked);
  OnBoosterClicked(booster);
}

void PreBoosterWidget::OnBuyBooster(BoosterType bought) {
  // Every enabled widget hears of each purchase.
  if (bought != booster) return;
  amount = static_cast<int>(ItemOf(booster)->Amount());
  SetStatus(Clicked);
  OnBoosterClicked(booster);
}

void PreBoosterWidget::OnInfiniteTimerEnd() {
  // The tile falls back to the amount read last and is no longer chosen.
  if (!isLocked) SetStatus(UnClicked);
}

}  // namespace UI
