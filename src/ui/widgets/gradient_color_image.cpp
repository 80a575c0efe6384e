/*
 * Paints the back colour over the whole area, then up to three strips on top: a fade in, the solid
 * middle and a fade out. All positions are shares of the width.
 */
#include "ui/widgets/gradient_color_image.h"

#include <algorithm>

#include "engine/data/register.h"
#include "engine/graphics/painter.h"

namespace UI {

COMPONENT(GradientColorImage)

void GradientColorImage::Draw(Engine::Painter& painter, const Engine::Rect& rect) {
  painter.FillRect(rect, backColor * color);
  const float solid = foreColorWidth * std::clamp(foreColorSolidifyFactor, 0.f, 1.f);
  const float left = foreColorPosition - solid, right = foreColorPosition + solid;
  // From one share of the width to another; what lies outside of the area is cut off.
  const auto fade = [&](float from, float to, Engine::Color first, Engine::Color second) {
    const float begin = std::max(from, 0.f), end = std::min(to, 1.f);
    // Skips strips outside the area or without width, such as the middle one at a solid factor of
    // 0; this also keeps the division below from having a zero divisor.
    if (begin >= end) return;
    Engine::Look look;
    look.gradient = Engine::Look::Gradient::Horizontal;
    // A cut strip starts with the colour it has at the cut: from -0.2 to 0.2 it begins at 0,
    // halfway between both colours.
    look.firstColor = Lerp(first, second, (begin - from) / (to - from)) * color;
    look.secondColor = Lerp(first, second, (end - from) / (to - from)) * color;
    painter.FillRect({rect.x + begin * rect.width, rect.y, (end - begin) * rect.width, rect.height}, {}, look);
  };
  fade(foreColorPosition - foreColorWidth, left, backColor, foreColor);
  fade(left, right, foreColor, foreColor);
  fade(right, foreColorPosition + foreColorWidth, foreColor, backColor);
}

}  // namespace UI
