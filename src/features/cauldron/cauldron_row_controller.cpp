/*
 * Stacks rows downwards in one parent object and shows any part of the stack by moving that parent
 * alone. The measure for this is the rest height, where the newest row lies at the bottom
 * position; adding a row changes it, so it is asked for again after each MakeRow. Build comes
 * first, because most methods read the last row. Scrolling and dragging both end in MoveTo, and a
 * running scroll shuts dragging out.
 */
#include "features/cauldron/cauldron_row_controller.h"

#include <algorithm>

#include "app/haptic_helper.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/mini_games/mini_game_scene.h"

namespace Game {

COMPONENT(CauldronRowController)

using Engine::Ease;
using Engine::Task;

namespace {

/// How far above the upper end rows are out of sight.
constexpr float HideRowsExtraOffset = 12;
/// World units a second, where the way is long.
constexpr float ScrollSpeed = 14;

}  // namespace

CauldronRow::Form CauldronRowController::FormOf(int count) const {
  // A count that the settings don't list gets scale 1 and no spacing.
  const float* scale = visualSettings->slotScales.Find(count);
  const float* spacing = visualSettings->slotSpacings.Find(count);
  return {count, scale ? *scale : 1, spacing ? *spacing : 0};
}

// Rows stand below each other in an object that moves as a whole.

float CauldronRowController::Pitch() const { return LastRow().Height() + visualSettings->rowYSpacing; }

float CauldronRowController::RestHeight() const {
  // With the bottom at -4 and the last row 5 below the parent, the parent rests at 1.
  return visualSettings->bottomRowWorldPosition.y - LastRow().Self().LocalPosition().y;
}

CauldronRow& CauldronRowController::MakeRow(const CauldronRowData& data, const CauldronStageData& stage,
                                            bool isJudged, float height) {
  auto& row = *rowTemplate.Build<CauldronRow>(&Self());
  row.CreateSlots(FormOf(static_cast<int>(data.items.size())));
  row.CreateItems(data.items);
  row.Self().SetLocalPosition({0, height, 0});
  // From here on this row is LastRow, so Pitch and RestHeight answer for it.
  rows.emplace_back(row);
  for (int slot = 0; slot < row.Count(); ++slot) {
    auto* item = row.ItemAt(slot);
    const bool isRight = item && item->Id() == stage.correctOrder[static_cast<std::size_t>(slot)];
    // In a judged row each ingredient is marked right or torn; in one still being filled only the
    // right ones are marked. The mark also stops taps on it.
    if (!item || (!isJudged && !isRight)) continue;
    item->isEvaluated = true;
    isRight ? row.SetCorrectVisualImmediate(slot) : item->SetIncorrectVisualImmediate();
  }
  return row;
}

void CauldronRowController::Build(const CauldronStageData& stage) {
  for (const auto& row : std::exchange(rows, {}))
    if (row) row->Self().DestroyNow();
  // A scroll still running would pull the new rows away from their rest height.
  scrolling.Kill();
  Self().SetPosition(visualSettings->bottomRowWorldPosition);
  float height = 0;
  for (const CauldronRowData& data : stage.rows) {
    const bool isLast = &data == &stage.rows.back();
    MakeRow(data, stage, !isLast, height);
    // Pitch needs a last row, so it can be asked only after MakeRow.
    height -= Pitch();
  }
  // What was placed in the current row since it began can still be taken back.
  for (int slot = 0; slot < LastRow().Count(); ++slot)
    if (auto* item = LastRow().ItemAt(slot)) {
      // MakeRow has marked each right ingredient here. Unless it was carried over, that is undone,
      // or the colour would give the answer away before the row is judged.
      item->isEvaluated = stage.IsCarriedOver(slot);
      LastRow().SlotAt(slot).GetInChildren<Engine::SpriteRenderer>()->blend = item->isEvaluated ? 1 : 0;
    }
  MoveTo(RestHeight());
  canDrag = true;
}

Task<> CauldronRowController::AddRow(Engine::Ref<CauldronRow> after, const CauldronStageData& stage) {
  const float height = after->Self().LocalPosition().y - Pitch();
  CauldronRow& row = MakeRow(stage.rows.back(), stage, false, height);
  // The rest height already counts the new row, and the scroll runs while its slots grow.
  const auto scroll = Owned(*this, ScrollTo(RestHeight(), 0.5f));
  // The growing starts only after a pause, and until then the slots would be seen at full size.
  for (int slot = 0; slot < row.Count(); ++slot) row.SlotAt(slot).SetLocalScale({0, 0, 1});
  co_await Engine::Seconds(0.15f);
  co_await row.PlayAppearAnimation(0.1f, 0.15f);
  co_await scroll;
}

Task<> CauldronRowController::ReplaceRows(const CauldronStageData& stage) {
  const auto old = std::exchange(rows, {});
  const float away = visualSettings->topRowWorldPosition.y + HideRowsExtraOffset;
  const float lowest = old.back()->Self().Position().y;
  // The new row lies as far below the old bottom row as that one has to rise to be out of sight,
  // so a single scroll does both. If out of sight is 17 and the old row is at -3, the distance is
  // 20.
  MakeRow(stage.rows.back(), stage, false, old.back()->Self().LocalPosition().y - (away - lowest));
  co_await ScrollTo(RestHeight(), 0.75f);
  for (const auto& row : old)
    if (row) row->Self().Destroy();
}

Task<> CauldronRowController::HideRows() {
  const float away = visualSettings->topRowWorldPosition.y + HideRowsExtraOffset - LastRow().Self().Position().y;
  return ScrollTo(Self().Position().y + away, 0.75f);
}

// Up and down

void CauldronRowController::MoveTo(float height) {
  // The old height is needed for the quilt, whose scroll counts in picture heights: moving 2 up
  // with a picture 8 high adds 0.25.
  const Engine::Vec3 place = Self().Position();
  // The quilt behind them goes along.
  if (backgroundRenderer && backgroundRenderer->sprite)
    backgroundRenderer->look.scroll.y +=
        (height - place.y) / (backgroundRenderer->sprite->Size().y / Engine::Sprite::UnitsPerWorld);
  Self().SetPosition({place.x, height, place.z});
}

Task<> CauldronRowController::ScrollTo(float height, float seconds) {
  // Two scrolls at once would both set the height.
  scrolling.Kill();
  scrolling = Engine::Animate(*this, static_cast<double>(Self().Position().y), height, seconds, [this](double to) {
                MoveTo(static_cast<float>(to));
              }).SetEase(Ease::OutSine);
  co_await scrolling;
}

void CauldronRowController::Drag(Engine::Vec2 pixels) {
  if (!canDrag || rows.empty() || scrolling.IsRunning()) return;
  const auto& camera = Self().GetInParents<MiniGameScene>()->LevelCamera();
  // The difference of two converted points gives a distance, and the camera's own position drops
  // out.
  const float way = camera.ScreenToWorld(pixels).y - camera.ScreenToWorld({}).y;
  const float rest = RestHeight();
  // Down to where the oldest row reaches the top position. With top 4, bottom -4 and a pitch of
  // 2.5, five rows rest at 6 and can be pulled down to 4; three rest at 1, below 4, so they don't
  // move.
  const float lowest = std::min(rest, visualSettings->topRowWorldPosition.y - rows[0]->Self().LocalPosition().y);
  MoveTo(std::clamp(Self().Position().y + way, lowest, rest));
}

// The small tolerance takes up float rounding after a scroll or drag.
bool CauldronRowController::IsLastRowInVisibleRange() const { return Self().Position().y >= RestHeight() - 0.001f; }

Task<> CauldronRowController::ShowLastRow(float seconds) { return ScrollTo(RestHeight(), seconds); }

Task<> CauldronRowController::ShowRow(int index) {
  const float height = visualSettings->bottomRowWorldPosition.y - Row(index).Self().LocalPosition().y + Pitch();
  // The time follows the distance: 7 units take half a second.
  return ScrollTo(height, std::abs(height - Self().Position().y) / ScrollSpeed);
}

}  // namespace Game
