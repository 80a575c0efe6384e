#pragma once

#include "engine/canvas/graphic.h"

namespace UI {

/// A plain area with a band of a second colour, which fades to both sides.
class GradientColorImage : public Engine::Graphic {
 public:
  void Draw(Engine::Painter& painter, const Engine::Rect& rect) override;

 private:
  Engine::Color backColor{0.96f, 0.65f, 0.13f, 1}, foreColor{0.56f, 0.83f, 0.16f, 1};
  /// The band's middle, how far it reaches to each side, and how much of that is solid; as shares.
  float foreColorPosition = 0.5f, foreColorWidth = 0.25f, foreColorSolidifyFactor = 0;
  BOOST_DESCRIBE_CLASS(GradientColorImage, (Engine::Graphic), (), (),
                       (backColor, foreColor, foreColorPosition, foreColorWidth, foreColorSolidifyFactor))
};

}  // namespace UI
