#pragma once

#include <boost/describe/class.hpp>
#include <functional>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class Text;
}

namespace UI {

/// How many steps of some are done, as a bar and as "3/5".
class FillBar : public Engine::Component {
 public:
  enum class ProgressDisplayMode { Fraction, Percentage };

  /// For so many steps; the bar is empty then.
  void Init(int unitCount);
  /// Nothing for 0.
  void InstantFillBar(int units);
  void AnimateFillBar(int units, float delay, Engine::Ease ease, std::function<void()> completed = nullptr);
  /// For bars that empty.
  void AnimateFillBarFromTo(int from, int to, float delay, Engine::Ease ease,
                            std::function<void()> completed = nullptr);
  void SetDisplayMode(ProgressDisplayMode to);
  int CurrentFillUnit() const;

 protected:
  void OnDisable() override { filling.Kill(); }

 private:
  float WidthFor(int units) const { return minFillBarWidth + widthPerUnit * static_cast<float>(units); }
  void SetWidth(float to);
  void Animate(int to, float delay, Engine::Ease ease, std::function<void()> completed);

  Engine::Ref<Engine::Object> fillBar;
  Engine::Ref<Engine::Text> progressText;
  /// Of the empty bar.
  float minFillBarWidth = 50;
  float duration = 0.5f;

  float fullWidth = -1, widthPerUnit = 0;
  int unitCount = 0;
  ProgressDisplayMode displayMode = ProgressDisplayMode::Fraction;
  Engine::Tween filling;
  BOOST_DESCRIBE_CLASS(FillBar, (), (), (), (fillBar, progressText, minFillBarWidth, duration))
};

}  // namespace UI
