#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
}

namespace UI {

/// A bar that is cut into as many parts as there are steps. Its template is `kit/dashed_bar`.
class DashedProgressBar : public Engine::Component {
 public:
  /// So many steps, and how many of them are done.
  void SetDashBar(int dashCount, int progressIndex);
  void UpdateProgressBar(int progressIndex);
  void SetDashBarWithAnimation(int stageCountToComplete, int currentCompletedProgress);
  void HaltProgressBarAnimation() { filling.Kill(); }
  Engine::Object& RectTransform() const { return *parentRectTransform; }

 private:
  float ShareOf(int progress, int count) const;

  Engine::Ref<Engine::Object> parentRectTransform;
  Engine::Ref<Engine::Image> fillImage;
  /// A tile with its dash at the end.
  Engine::Ref<Engine::Image> dashedLineImage;
  bool isHorizontal = true;
  /// In dashes: how far the last one is pushed out of the bar. At least as much as the dash takes of its tile.
  float multiplierOffsetToNotShowLastDash = 0.15f;

  int dashCount = 0;
  Engine::Tween filling;
  BOOST_DESCRIBE_CLASS(DashedProgressBar, (), (), (),
                       (parentRectTransform, fillImage, dashedLineImage, isHorizontal,
                        multiplierOffsetToNotShowLastDash))
};

}  // namespace UI
