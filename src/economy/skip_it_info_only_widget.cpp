/*
 * Shows either the amount of ziri-zas or the other area, and decides it anew on each enabling and
 * when ziri-zas are earned or spent.
 */
#include "economy/skip_it_info_only_widget.h"

#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/signals.h"
#include "economy/rv_usage_data.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(SkipItInfoOnlyWidget)

void SkipItInfoOnlyWidget::OnCreate() {
  const auto showAnew = [this](const Game::RewardSignalMeta& what) {
    // Changes that come while it isn't running can be passed over, since OnEnable calls Show
    // anyway.
    if (IsRunning() && what.rewardData.Is(Game::ConsumableItemType::SkipIt)) Show();
  };
  Listen<Common::ConsumableEarnedGiven>(showAnew);
  Listen<Common::ConsumableConsumedGiven>(showAnew);
}

void SkipItInfoOnlyWidget::Show() {
  const bool hasAny = Game::CanUseSkipIt();
  skipItArea->SetActive(hasAny);
  rewardArea->SetActive(!hasAny);
  skipItAmountText->SetNumber(Game::GlobalSaveData::SkipIt.Amount());
}

}  // namespace UI
