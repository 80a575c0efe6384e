#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>

#include "engine/core/component.h"
#include "engine/core/geometry.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// A bar by shares of the whole, with its text and perhaps a colour for how full it is. Its template is
/// `kit/progress_bar`. For bars that count steps there is `FillBar`.
class GenericProgressBar : public Engine::Component {
 public:
  /// Once a fill that takes its time has arrived.
  Engine::Event<> OnTimedFillFinished;

  /// From 0 to 1. Without a text it says the percentage.
  void SetFill(float fillAmount, bool instant = false, std::string_view percentageText = {});
  float FillAmount() const;

 protected:
  void OnCreate() override;

 private:
  void OnLateUpdate() override;
  void UpdateFill(float to);

  Engine::Ref<Engine::Image> fillImage;
  Engine::Ref<Engine::Text> progressText;
  bool useDynamicColoring = false;
  Engine::Color startDynamicColor, endDynamicColor;
  bool useTimedFill = false;
  /// Wholes a second.
  float timedFillSpeed = 1;

  float target = 0;
  std::string customText;
  BOOST_DESCRIBE_CLASS(GenericProgressBar, (), (), (),
                       (fillImage, progressText, useDynamicColoring, startDynamicColor, endDynamicColor,
                        useTimedFill, timedFillSpeed))
};

}  // namespace UI
