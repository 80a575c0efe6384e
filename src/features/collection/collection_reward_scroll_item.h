#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "ui/lists/enhanced_swipe_scroll_view.h"

namespace Engine {
class CanvasGroup;
}

namespace UI {

/// A page that grows and brightens on its way to the middle of a swipe view.
class CollectionRewardScrollItem : public Engine::Component, public IScrollItem {
 public:
  void OnIndexChanged(int, int) override {}
  void OnScrollValueChanged(float progress) override;
  void OnSelectedChanged(bool) override {}

 private:
  Engine::Ref<Engine::CanvasGroup> canvasGroup;
  float minScale = 0.8f, maxScale = 1, minAlpha = 0.5f, maxAlpha = 1;
  BOOST_DESCRIBE_CLASS(CollectionRewardScrollItem, (), (), (),
                       (canvasGroup, minScale, maxScale, minAlpha, maxAlpha))
};

}  // namespace UI
