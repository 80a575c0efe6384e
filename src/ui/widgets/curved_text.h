#pragma once

#include "engine/canvas/text.h"
#include "engine/motion/ease.h"

namespace UI {

/// A text whose letters go up and down along a curve, and lean with it.
class CurvedText : public Engine::Text {
 public:
  /// How high the letters stand, from the left edge of the rectangle (0) to the right one (1).
  Engine::AnimationCurve VertexCurve{{{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}}};
  /// Units for a height of 1. A letter at height 1 stands where a plain text has it.
  float CurveScale = 1;

  CurvedText() { bends = true; }

 protected:
  void Bend(const Engine::TextLayout& layout, std::vector<Engine::LetterLook>& letters) const override;

  BOOST_DESCRIBE_CLASS(CurvedText, (Engine::Text), (VertexCurve, CurveScale), (), ())
};

}  // namespace UI
