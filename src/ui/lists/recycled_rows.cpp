/*
 * Spreads a long list over a fixed set of rows by giving each entry the row whose number equals
 * the entry's index modulo the row count. `Resize` sets how many there are, and `Show` moves the
 * window, touching only rows whose entry changed. `Show` skips a window that begins where the last
 * one did, so a caller with new entries must call `Forget` first.
 */
#include "ui/lists/recycled_rows.h"

#include <algorithm>

namespace UI {

using Engine::Axis;
using Engine::Vec2;

void RecycledRows::Resize(int count, const std::function<OptimizedScrollViewItem&()>& make) {
  if (count == Count()) return;
  for (std::size_t i = static_cast<std::size_t>(count); i < rows.size(); ++i)
    if (rows[i]) rows[i]->Self().Destroy();
  rows.resize(std::min(rows.size(), static_cast<std::size_t>(count)));
  while (Count() < count) {
    rows.emplace_back(make());
    rows.back()->Release();
  }
  Forget();
}

void RecycledRows::Show(const ScrollViewEntries& entries, int first, int end, const Place& place) {
  if (first == shownFrom) return;
  const int count = Count();
  // With 5 rows and `first` 7, row 0 gets 7 + (0 - 2 + 5) % 5 = 10, row 1 gets 11 and row 2 gets
  // 7. Adding `count` keeps the remainder from going negative.
  for (int i = 0; i < count; ++i) {
    // The only entry of this window that belongs to this row.
    const int entry = first + (i - first % count + count) % count;
    OptimizedScrollViewItem& row = *rows[static_cast<std::size_t>(i)];
    if (entry >= end) {
      row.Release();
    } else if (row.ItemIndex() != entry || shownFrom < 0) {
      row.Self().SetActive(true);
      place(row, entry);
      row.UpdateItemData(entry, entries[static_cast<std::size_t>(entry)]);
    }
  }
  shownFrom = first;
}

OptimizedScrollViewItem* RecycledRows::Find(int entry) const {
  for (const auto& row : rows)
    if (row->ItemIndex() == entry) return row.Get();
  return nullptr;
}

void HangOnEdge(Engine::Object& row, Axis axis, float edge) {
  const bool isAcross = axis == Axis::Y;
  // Read before the pivot and anchors change, since the size and margins are written back
  // afterwards.
  const Vec2 size = row.Size(), place = row.AnchoredPosition();
  const bool spans = isAcross ? row.SpansWidth() : row.SpansHeight();
  const float margins = spans ? (isAcross ? row.SizeDelta().x : row.SizeDelta().y) : 0;
  if (isAcross) {
    row.SetPivot({0.5f, edge});
    row.SetAnchors({0, edge}, {1, edge});
    row.SetSizeDelta({margins, size.y});
    row.SetAnchoredPosition({spans ? place.x : 0, 0});
  } else {
    row.SetPivot({edge, 0.5f});
    row.SetAnchors({edge, 0}, {edge, 1});
    row.SetSizeDelta({size.x, margins});
    row.SetAnchoredPosition({0, spans ? place.y : 0});
  }
}

}  // namespace UI
