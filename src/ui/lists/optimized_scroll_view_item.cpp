/*
 * Moves a row from entry to entry, drawing it on each assignment and whenever its present entry
 * reports a change.
 */
#include "ui/lists/optimized_scroll_view_item.h"

namespace UI {

void OptimizedScrollViewItem::UpdateItemData(int index, std::shared_ptr<OptimizedScrollViewItemData> entry) {
  itemIndex = index;
  if (data != entry) {
    data = std::move(entry);
    bond.StopListening();
    bond.Listen(data->OnUpdated, [this] { OnItemChanged(*data); });
  }
  // An unchanged entry is drawn again too, as its index may differ.
  OnItemChanged(*data);
}

void OptimizedScrollViewItem::Release() {
  itemIndex = -1;
  data = nullptr;
  bond.StopListening();
  Self().SetActive(false);
}

}  // namespace UI
