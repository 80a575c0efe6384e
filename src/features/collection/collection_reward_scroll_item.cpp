/*
 * Scales and fades a page by the progress its swipe view reports.
 */
#include "features/collection/collection_reward_scroll_item.h"

#include <cmath>

#include "engine/canvas/canvas_group.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(CollectionRewardScrollItem)

void CollectionRewardScrollItem::OnScrollValueChanged(float progress) {
  // Direction doesn't matter: with the defaults, -0.5 and 0.5 both give scale 0.9.
  const float nearness = std::abs(progress), scale = Engine::Lerp(minScale, maxScale, nearness);
  canvasGroup->Self().SetLocalScale({scale, scale, 1});
  canvasGroup->alpha = Engine::Lerp(minAlpha, maxAlpha, nearness);
}

}  // namespace UI
