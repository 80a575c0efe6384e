/*
 * Provides a plain text row and numbered entries to fill a list with.
 */
#include "ui/lists/test_scroll_view_item.h"

#include "engine/canvas/text.h"
#include "engine/core/log.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(TestScrollViewItem)

void TestScrollViewItem::OnItemChanged(const OptimizedScrollViewItemData& entry) {
  // The cast is unchecked, so such a row must be given only entries of this type.
  const float value = static_cast<const TestScrollViewItemData&>(entry).Test;
  // `UpdateItemData` sets the index before it draws.
  testText->SetText(Engine::Format("{0} - {1}", ItemIndex(), value));
}

ScrollViewEntries MakeTestEntries(int count) {
  ScrollViewEntries entries;
  for (int i = 0; i < count; ++i) {
    entries.push_back(std::make_shared<TestScrollViewItemData>(i));
    entries.back()->SetRank(i + 1);
  }
  return entries;
}

}  // namespace UI
