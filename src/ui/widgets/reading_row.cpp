/*
 * Mirrors a row when the reading direction differs from the one it shows, at creation and when the
 * language changes. The parts are turned in one way only: by the horizontal layout, else by the
 * grid, else child by child through their anchors.
 */
#include "ui/widgets/reading_row.h"

#include "app/localization_helper.h"
#include "engine/canvas/image.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/text.h"
#include "engine/core/object.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(ReadingRow)

void ReadingRow::OnCreate() {
  Follow();
  Listen<Engine::LocalizationUpdated>(&ReadingRow::Follow);
}

void ReadingRow::Follow() {
  // A change between two languages of the same direction must end here, since the flips below
  // would undo the last ones.
  if (isTurned == Game::LocalizationHelper::IsRTL()) return;
  isTurned = !isTurned;
  if (auto* picture = turnsPicture ? Self().Get<Engine::Image>() : nullptr) {
    picture->flipX = !picture->flipX;
    if (picture->fill == Engine::Image::Fill::Horizontal) picture->fillReversed = !picture->fillReversed;
  }
  if (auto* row = Self().Get<Engine::HorizontalLayout>()) return row->Mirror();
  using Grid = Engine::GridLayout;
  if (auto* grid = Self().Get<Grid>())
    return grid->SetStart(isTurned ? Grid::Corner::UpperRight : Grid::Corner::UpperLeft, Grid::Way::Horizontal);
  for (const auto& part : Self().Children()) {
    const Engine::Vec2 low = part->AnchorMin(), high = part->AnchorMax(), at = part->AnchoredPosition();
    // The two ends also swap, so that the minimum stays the smaller: 0 to 0.3 becomes 0.7 to 1.
    part->SetAnchors({1 - high.x, low.y}, {1 - low.x, high.y});
    part->SetPivot({1 - part->Pivot().x, part->Pivot().y});
    // With anchors and pivot mirrored, 20 from the left becomes -20 from the right, the same
    // distance.
    part->SetAnchoredPosition({-at.x, at.y});
    if (auto* words = part->Get<Engine::Text>()) words->Mirror();
  }
}

}  // namespace UI
