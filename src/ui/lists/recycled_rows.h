#pragma once

#include <functional>
#include <vector>

#include "engine/canvas/canvas_part.h"
#include "engine/data/template.h"
#include "ui/lists/optimized_scroll_view_item.h"

namespace UI {

/// A few rows that show any part of a long list. An entry is always shown by the same row, whatever else is in
/// view, so that scrolling changes only the rows that come in.
class RecycledRows {
 public:
  using Place = std::function<void(OptimizedScrollViewItem& row, int entry)>;

  /// There are that many from now on.
  void Resize(int count, const std::function<OptimizedScrollViewItem&()>& make);
  /// Shows the entries from `first` on, as many as there are rows, but none from `end` on.
  void Show(const ScrollViewEntries& entries, int first, int end, const Place& place);
  /// The next `Show` fills every row anew.
  void Forget() { shownFrom = -1; }

  const std::vector<Engine::Ref<OptimizedScrollViewItem>>& All() const { return rows; }
  int Count() const { return static_cast<int>(rows.size()); }
  OptimizedScrollViewItem* Find(int entry) const;

 private:
  std::vector<Engine::Ref<OptimizedScrollViewItem>> rows;
  int shownFrom = -1;
};

/// Hangs a row, or the content itself, on the edge from which a list runs: 0 left or below, 1 right or above. It is
/// as wide as the list, less the margins that its template gives it.
void HangOnEdge(Engine::Object& row, Engine::Axis axis, float edge);

}  // namespace UI
