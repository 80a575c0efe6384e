#pragma once

#include <boost/describe/class.hpp>

#include "ui/lists/optimized_scroll_view_item.h"

namespace Engine {
class Text;
}

namespace UI {

struct TestScrollViewItemData : OptimizedScrollViewItemData {
  explicit TestScrollViewItemData(int test) : Test(static_cast<float>(test)) {}
  float Test;
};

/// The smallest row there can be: "12 - 12". The kit shows long lists with it, and tests read what it says.
class TestScrollViewItem : public OptimizedScrollViewItem {
 protected:
  void OnItemChanged(const OptimizedScrollViewItemData& entry) override;

 private:
  Engine::Ref<Engine::Text> testText;
  BOOST_DESCRIBE_CLASS(TestScrollViewItem, (OptimizedScrollViewItem), (), (), (testText))
};

/// Entries that say 0, 1, 2 …, ranked from 1 on.
ScrollViewEntries MakeTestEntries(int count);

}  // namespace UI
