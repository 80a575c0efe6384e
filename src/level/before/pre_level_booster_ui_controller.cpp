/*
 * Prepares the booster tiles before a level, answers which of them are chosen and opens the shop
 * popup when a wanted one has run out. SetPreBoosters passes each tile its specs, then its amount,
 * then its state. After that the tiles keep the choice themselves, and it is read from their
 * status on request.
 */
#include "level/before/pre_level_booster_ui_controller.h"

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "level/before/pre_booster_widget.h"
#include "level/core/booster_manager.h"
#include "level/level_signals.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(PreLevelBoosterUIController)

using Engine::Dispatch;
using Game::BoosterType;

void PreLevelBoosterUIController::OnCreate() {
  // Only marks the specs as old; the next SetPreBoosters asks for them again.
  Listen<Common::SegmentationIgasTypeChanged>([this] { hasSpecs = false; });
  Listen<Game::RequestSelectedBoosters>(
      [this](const std::function<void(std::vector<BoosterType>)>& answer) { answer(GetSelectedPreBoosters()); });
  for (const auto& widget : preBoosterWidgets)
    Listen(widget->OnBoosterClicked, &PreLevelBoosterUIController::OnBoosterClicked);
}

void PreLevelBoosterUIController::SetPreBoosterSpecs() {
  // Sets the flag and tests its former value in one step, so repeated calls ask only once.
  if (std::exchange(hasSpecs, true)) return;
  for (const auto& widget : preBoosterWidgets)
    Dispatch<Game::RequestBoosterSpecs>(widget->Booster(),
                                        [&](const Game::BoosterSpecs& specs) { widget->SetBoosterSpecs(specs); });
}

void PreLevelBoosterUIController::SetPreBoosters() {
  SetPreBoosterSpecs();
  const auto* boosters = Game::AppManager::GetManager<Game::BoosterManager>();
  for (const auto& widget : preBoosterWidgets) {
    const auto* item = Game::GetInfiniteConsumableItem(Game::ToConsumableItemType(widget->Booster()));
    // Goes before Show, which draws the tile with this amount.
    widget->SetAmount(static_cast<int>(item->Amount()));
    widget->Show(boosters->IsBoosterUnlockLevelAndFreeRewardAvailable(widget->Booster()), item->IsInfinite());
  }
}

void PreLevelBoosterUIController::Refresh() {
  for (const auto& widget : preBoosterWidgets) widget->Refresh();
}

std::vector<BoosterType> PreLevelBoosterUIController::GetSelectedPreBoosters() const {
  std::vector<BoosterType> selected;
  // Forced and unlimited boosters are included, because their unlocked tiles have the status
  // Clicked too.
  for (const auto& widget : preBoosterWidgets)
    if (widget->Status() == PreBoosterWidgetClickedStatus::Clicked) selected.push_back(widget->Booster());
  return selected;
}

PreBoosterWidget* PreLevelBoosterUIController::WidgetOf(BoosterType type) const {
  for (const auto& widget : preBoosterWidgets)
    if (widget->Booster() == type) return widget.Get();
  return nullptr;
}

void PreLevelBoosterUIController::OnBoosterClicked(BoosterType type) {
  // One in stock means the tap was a plain choice. The tile raises the same event after a
  // purchase, and this keeps the popup from opening again then.
  if (Game::GetConsumableItem(Game::ToConsumableItemType(type))->CanUse(1)) return;
  Dispatch<Game::RequestBoosterSpecs>(
      type, [this](const Game::BoosterSpecs& specs) { Dispatch<ShowBuyBoosterPopup>(gameBaseType, specs); });
}

}  // namespace UI
