/*
 * Measures and places the children of rows, columns and grids, one axis at a time. `Measure`
 * gathers the children into cells and adds up their rooms; `Place` turns these and the object's
 * own size into positions. Between the two stands a `forced` flag for each axis: changed cells,
 * rooms, sizes or settings raise it, and without it `Place` moves nothing. X must be done before
 * Y, because the cells are gathered only while X is measured and a height may follow from the
 * width.
 */
#include "engine/canvas/layout.h"

#include <algorithm>

#include "engine/canvas/layout_pass.h"
#include "engine/core/world.h"
#include "engine/data/register.h"

namespace Engine {

RECORD(Edges)
RECORD(LayoutGroup)
RECORD(LinearLayout)
COMPONENT(HorizontalLayout)
COMPONENT(VerticalLayout)
COMPONENT(GridLayout)

namespace {
const World::Module layouts([](World& world) { world.AddStep(FrameStep::Layout, LayoutPass::RunPending); });
}  // namespace

void RebuildLayout(Object& object) { LayoutPass::RunBelow(object); }

void SettleLayouts() {
  // A call from inside a running pass does nothing, so passes don't nest here.
  if (!LayoutPass::Running()) LayoutPass::RunPending();
}

// Each of the three values is settled by itself: the highest priority that has a say wins, and
// equal ones give the larger value. If one part asks for a preferred 80 at priority 0 and another
// for 50 at priority 1, the result is 50; if the second leaves it below 0, the 80 stays.
Room RoomOf(const Object& object, Axis axis) {
  Room room;
  int priorities[3] = {-1000, -1000, -1000};
  for (const auto& component : object.Components()) {
    const CanvasPart* part = component->AsCanvasPart();
    if (!part || !part->Has(CanvasPart::AsksRoom) || !part->IsEnabled()) continue;
    const Room asked = part->AskRoom(axis);
    const int priority = part->RoomPriority();
    const auto take = [&](float& value, float other, int& best) {
      if (other < 0 || priority < best) return;
      value = priority > best ? other : std::max(value, other);
      best = priority;
    };
    take(room.min, asked.min, priorities[0]);
    take(room.preferred, asked.preferred, priorities[1]);
    take(room.flexible, asked.flexible, priorities[2]);
  }
  // A part may ask for a minimum alone, or for one above what is preferred: 60 and 40 become 60
  // and 60.
  if (room.min > 0) room.preferred = std::max(room.preferred, room.min);
  return room;
}

// LayoutGroup

namespace {

bool TakesPart(const Object& child) {
  if (!child.IsActive() || !child.HasRect()) return false;
  for (const auto& component : child.Components())
    if (const CanvasPart* part = component->AsCanvasPart(); part && part->IgnoresLayout()) return false;
  return true;
}

bool Spans(const Object& object, Axis axis) { return axis == Axis::X ? object.SpansWidth() : object.SpansHeight(); }

}  // namespace

// Cells are reused by position, so an unchanged child keeps the room that `Measure` compares with.
// If the second of three children is hidden, the third moves into its cell, which starts afresh,
// and the list shrinks to two; both count as a change.
bool LayoutGroup::CollectCells() {
  bool changed = false;
  std::size_t count = 0;
  for (const auto& child : Self().Children()) {
    if (!TakesPart(*child)) continue;
    if (count == cells.size()) cells.emplace_back();
    if (cells[count].object != child.get()) {
      cells[count] = {child.get()};
      changed = true;
    }
    ++count;
  }
  changed |= count != cells.size();
  cells.resize(count);
  return changed;
}

void LayoutGroup::Measure(Axis axis) {
  // New or moved children shift others on both axes, so both are forced.
  if (axis == Axis::X && CollectCells()) Force();
  bool changed = false;
  for (Cell& cell : cells) {
    if (!cell.object) continue;
    const Room room = RoomOfChild(*cell.object, axis);
    // `|=` always runs its right side, so every new room is stored. With `||` the exchange would
    // stop after the first change.
    changed |= room != std::exchange(cell.room[static_cast<int>(axis)], room);
  }
  if (changed) Force(axis);
  // This is what `AskRoom` answers, so the layout above must measure after this one.
  total[static_cast<int>(axis)] = MeasureCells(axis);
}

void LayoutGroup::Place(Axis axis) {
  // The height of a cell, and how many fit into a row, may follow from the width.
  const Vec2 size = axis == Axis::X ? Vec2{OwnSize(axis), 0} : Self().Size();
  // For X only the width is compared, so a change of height alone doesn't place the columns again.
  if (size != std::exchange(placedFor[static_cast<int>(axis)], size)) Force(axis);
  if (TakeForced(axis)) PlaceCells(axis);
}

// A part that sizes its own object is asked for the coming size, because measuring runs before
// that part has placed anything. The cast needs each part with `SizesSelf` to be a `LayoutPart`.
Room LayoutGroup::RoomOfChild(const Object& child, Axis axis) const {
  float size = -1;
  for (const auto& component : child.Components())
    if (const CanvasPart* part = component->AsCanvasPart(); part && part->Has(CanvasPart::SizesSelf))
      size = std::max(size, static_cast<const LayoutPart*>(part)->SizeForSelf(axis));
  if (size < 0) size = Along(child.Size(), axis);
  return {size, size, -1};
}

// Rests on the order of `Align`, three to a row: `MiddleRight` is 5, which gives 5 % 3 = 2, so 1
// along X, and 5 / 3 = 1, so 0.5 along Y.
float LayoutGroup::AlignmentAlong(Axis axis) const {
  const int place = static_cast<int>(alignment);
  return (axis == Axis::X ? place % 3 : place / 3) * 0.5f;
}

// With a width of 300, paddings of 10 and 20 and 150 required, 120 are free, and centred children
// start at 10 + 60 = 70. If more is required than there is, the free part is negative and centred
// children stick out on both sides.
float LayoutGroup::StartOffset(Axis axis, float required) const {
  return padding.Start(axis) + (OwnSize(axis) - required - padding.Total(axis)) * AlignmentAlong(axis);
}

// The pass hears of a child only when placing it returns true, and only while a pass runs.
void LayoutGroup::PlaceChild(const Cell& cell, Axis axis, float offset, float size) {
  if (!cell.object) return;
  Object& child = *cell.object;
  if (!(axis == Axis::X ? child.PlaceFromLeft(offset, size) : child.PlaceFromTop(offset, size))) return;
  if (auto* pass = LayoutPass::Running()) pass->Resized(child, axis);
}

// LinearLayout

Room LinearLayout::RoomOfChild(const Object& child, Axis axis) const {
  if (!Controls(axis)) {
    // What hangs on both edges goes on doing so.
    if (axis != along && Spans(child, axis)) return {0, 0, -1};
    return LayoutGroup::RoomOfChild(child, axis);
  }
  Room room = RoomOf(child, axis);
  // Without a say it keeps its size; but a size that came from sharing must not count as its own.
  if (room.min < 0 && room.preferred < 0 && room.flexible < 0 && !Expands(axis))
    return LayoutGroup::RoomOfChild(child, axis);
  // From here on `min` and `preferred` aren't negative, so `MeasureCells` can add them up.
  // `flexible` may still be -1 and is raised where it is used.
  room.min = std::max(room.min, 0.f);
  room.preferred = std::max(room.preferred, room.min);
  if (Expands(axis)) room.flexible = std::max(room.flexible, 1.f);
  return room;
}

// Rooms add up along the layout, and the largest counts across it. Children of 40 and 60 with a
// spacing of 10 and 5 of padding on each side prefer 120 along and, if the same sizes lay across,
// 70.
Room LinearLayout::MeasureCells(Axis axis) const {
  Room all{0, 0, 0};
  for (const Cell& cell : Cells()) {
    const Room& room = cell.Along(axis);
    const float flexible = Expands(axis) ? std::max(room.flexible, 1.f) : std::max(room.flexible, 0.f);
    if (axis == along)
      all = {all.min + room.min, all.preferred + room.preferred, all.flexible + flexible};
    else
      all = {std::max(all.min, room.min), std::max(all.preferred, room.preferred),
             std::max(all.flexible, flexible)};
  }
  float around = Padding().Total(axis);
  // Without the check for empty, the unsigned size minus 1 would wrap to a huge number.
  if (axis == along && !Cells().empty()) around += spacing * static_cast<float>(Cells().size() - 1);
  return {all.min + around, all.preferred + around, all.flexible};
}

void LinearLayout::PlaceCells(Axis axis) {
  if (axis == along)
    PlaceAlong(axis);
  else
    PlaceAcross(axis);
}

void LinearLayout::PlaceAlong(Axis axis) {
  const Room total = AskRoom(axis);
  // Surplus goes out by `flexible`: two children that prefer 100 each in a width of 300, with 1
  // and 3, get a share of 25 for each unit, so 125 and 175.
  const float size = OwnSize(axis), surplus = size - total.preferred;
  float at = Padding().Start(axis), share = 0;
  if (surplus > 0) {
    if (total.flexible > 0)
      share = surplus / total.flexible;
    else
      at = StartOffset(axis, total.preferred - Padding().Total(axis));
  }
  // Between minimum and preferred all shrink by the same share. With minimums of 40, preferred
  // sizes of 100 and a width of 140, it is (140 - 80) / 120 = 0.5, and each gets 70. Below the
  // minimum it stays 0 and the children run over the end. Equal totals give 1 and avoid a division
  // by 0.
  const float squeeze =
      total.preferred > total.min ? std::clamp((size - total.min) / (total.preferred - total.min), 0.f, 1.f) : 1;

  const std::size_t count = Cells().size();
  for (std::size_t i = 0; i < count; ++i) {
    const Cell& cell = Cells()[reversed ? count - 1 - i : i];
    const Room& room = cell.Along(axis);
    const float flexible = Expands(axis) ? std::max(room.flexible, 1.f) : std::max(room.flexible, 0.f);
    const float slot = Lerp(room.min, room.preferred, squeeze) + flexible * share;
    // A child whose size isn't controlled keeps it and is aligned inside its slot: 100 in a slot
    // of 150, centred, moves by 25.
    if (Controls(axis))
      PlaceChild(cell, axis, at, slot);
    else
      PlaceChild(cell, axis, at + (slot - room.preferred) * AlignmentAlong(axis), room.preferred);
    at += slot + spacing;
  }
}

void LinearLayout::PlaceAcross(Axis axis) {
  const float inner = OwnSize(axis) - Padding().Total(axis);
  for (const Cell& cell : Cells()) {
    const Room& room = cell.Along(axis);
    if (!Controls(axis) && cell.object && Spans(*cell.object, axis)) continue;
    // A flexible child fills the whole inner size, another stops at what it prefers, but neither
    // goes below its minimum.
    const float most = room.flexible > 0 ? inner : room.preferred;
    const float size = Controls(axis) ? std::max(room.min, std::min(inner, most)) : room.preferred;
    PlaceChild(cell, axis, StartOffset(axis, size), size);
  }
}

void HorizontalLayout::Mirror() {
  const int place = static_cast<int>(Alignment());
  // Swaps left and right within a row of `Align`: 3 becomes 3 + 2 - 0 = 5, 5 becomes 5 + 2 - 4 =
  // 3, and the centre, 4, stays. Mirroring twice restores everything.
  SetAlignment(static_cast<Align>(place + 2 - 2 * (place % 3)));
  SetPadding({Padding().right, Padding().top, Padding().left, Padding().bottom});
  Reverse();
}

// GridLayout

int GridLayout::Fitting(Axis axis) const {
  const float gap = Engine::Along(spacing, axis), pitch = Engine::Along(cellSize, axis) + gap;
  const float inner = OwnSize(axis) - Padding().Total(axis);
  if (pitch <= 0) return std::max<int>(1, static_cast<int>(Cells().size()));
  // The last cell needs no gap behind it, so one is added to the room: (320 + 10) / 110 gives 3
  // cells of 100 with gaps of 10. The small extra keeps rounding from losing a cell that just
  // fits.
  return std::max(1, static_cast<int>((inner + gap + 0.001f) / pitch));
}

int GridLayout::CountNow(Axis axis) const {
  const int count = static_cast<int>(Cells().size());
  const bool isAcross = axis == Axis::X;
  if (const int fixed = isAcross ? columns : rows; fixed > 0) return fixed;
  // The other side decides how many lines there are; where neither is fixed, the one along which they are filled.
  const int other = isAcross ? rows : columns;
  const bool isFilledFirst = isAcross == (startAxis == Way::Horizontal);
  if (other == 0 && isFilledFirst) return Fitting(axis);
  // `line` is at least 1 either way, so the division holds. Ten children in 4 fixed rows need (10
  // + 3) / 4 = 3 columns.
  const int line = other > 0 ? other : Fitting(isAcross ? Axis::Y : Axis::X);
  return (count + line - 1) / line;
}

Room GridLayout::MeasureCells(Axis axis) const {
  const int count = static_cast<int>(Cells().size());
  const float cell = Engine::Along(cellSize, axis), gap = Engine::Along(spacing, axis);
  const auto room = [&](int cells) { return Padding().Total(axis) + (cells > 0 ? cells * (cell + gap) - gap : 0); };
  // With both counts free, one column is the least and a roughly square grid is preferred: ten
  // children ask for 4 columns.
  if (axis == Axis::X && columns == 0 && rows == 0)
    return {room(1), room(static_cast<int>(std::ceil(std::sqrt(count)))), -1};
  // The height must not depend on the height that the object has.
  const bool isFree = columns == 0 && rows == 0;
  // X is already placed when Y is measured, so the columns that fit the width give the rows: ten
  // children with 3 columns need 4.
  const float needed = room(isFree ? (count + Fitting(Axis::X) - 1) / Fitting(Axis::X) : CountNow(axis));
  return {needed, needed, -1};
}

void GridLayout::PlaceCells(Axis axis) {
  const int count = static_cast<int>(Cells().size());
  const bool isAcross = axis == Axis::X, isFilledFirst = isAcross == (startAxis == Way::Horizontal);
  const int line = std::max(1, CountNow(startAxis == Way::Horizontal ? Axis::X : Axis::Y));
  // A first line that isn't full counts only its own cells, so alignment goes by what is really
  // there.
  const int used = isFilledFirst ? std::min(line, count) : (count + line - 1) / line;
  const float cell = Engine::Along(cellSize, axis), gap = Engine::Along(spacing, axis);
  const float start = StartOffset(axis, used * (cell + gap) - gap);
  // The comparison needs both lower corners to come last in `Corner`.
  const bool isFromEnd = isAcross ? startCorner == Corner::UpperRight || startCorner == Corner::LowerRight
                                  : startCorner >= Corner::LowerLeft;
  const int left = count % line;
  // Ten children in lines of 4 leave 2, which move by half of the 2 empty places and stand at 1
  // and 2. A single line is left to `StartOffset`.
  const float middle = centersLastLine && isFilledFirst && left > 0 && count > line ? 0.5f * (line - left) : 0;
  for (int i = 0; i < count; ++i) {
    const float place = isFilledFirst ? i % line + (i >= count - left ? middle : 0) : i / line;
    // From the far side places count backwards: of 4 used, place 0 lands at 3.
    PlaceChild(Cells()[i], axis, start + (isFromEnd ? used - 1 - place : place) * (cell + gap), cell);
  }
}

}  // namespace Engine
