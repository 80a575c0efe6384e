/*
 * Moves each letter up or down by a curve laid across the text's rectangle, and turns it to the
 * curve's slope there.
 */
#include "ui/widgets/curved_text.h"

#include <cmath>
#include <numbers>

#include "engine/data/register.h"

namespace UI {

using namespace Engine;

COMPONENT(CurvedText)

void CurvedText::Bend(const TextLayout& layout, std::vector<LetterLook>& letters) const {
  constexpr float step = 0.0001f;
  const Rect rect = Self().LocalRect();
  // The width is a divisor below.
  if (rect.width <= 0) return;
  for (std::size_t i = 0; i < letters.size(); ++i) {
    const float x = (layout.LetterRect(i).Center().x - rect.x) / rect.width;
    // The slope comes from two samples close together; both sides of the angle are in units, so a
    // wider rectangle leans its letters less.
    const float height = VertexCurve.At(x), rise = (VertexCurve.At(x + step) - height) * CurveScale;
    letters[i].offset.y += (height - 1) * CurveScale;
    letters[i].rotation += std::atan2(rise, rect.width * step) * 180 / std::numbers::pi_v<float>;
  }
}

}  // namespace UI
