/*
 * Scales a popup down, never up, until it fits the height of the screen. A `leastHeight` above 0
 * takes precedence over the two named parts.
 */
#include "ui/widgets/fits_screen.h"

#include <algorithm>

#include "engine/data/register.h"

namespace UI {

COMPONENT(FitsScreen)

namespace {

/// Stays free above and below.
constexpr float Margin = 8;

}  // namespace

float FitsScreen::MiddleOf(const Engine::Object& part) const {
  float y = part.LocalRect().Center().y;
  // Stops before the popup itself, so its own scale and position don't count.
  for (const Engine::Object* at = &part; at && at != &Self(); at = at->Parent()) y += at->LocalPosition().y;
  return y;
}

void FitsScreen::Fit() {
  if (leastHeight > 0)
    MakeRoom();
  else if (highest && lowest)
    ShowAllParts();
}

void FitsScreen::MakeRoom() {
  const Engine::Vec2 screen = Self().Parent()->Size();
  const float scale = std::min(1.f, screen.y / leastHeight);
  Self().SetLocalScale({scale, scale, 1});
  // On a screen 800 high with `leastHeight` 1000 the scale is 0.8, and the added quarter makes a
  // stretched popup 1000 high before scaling.
  Self().SetSizeDelta(screen * (1 / scale - 1));
}

void FitsScreen::ShowAllParts() {
  const float top = MiddleOf(*highest) + highest->Size().y / 2, bottom = MiddleOf(*lowest) - lowest->Size().y / 2;
  const float edge = Self().Size().y / 2 - Margin;
  const float scale = std::min(1.f, 2 * edge / (top - bottom));
  // With `edge` 392, a top of 500 and a bottom of -400 the scale is about 0.87; the top is then
  // still 44 too high, so the popup moves down by that much.
  const float tooHigh = std::max(0.f, top * scale - edge), tooLow = std::max(0.f, -edge - bottom * scale);
  Self().SetLocalScale({scale, scale, 1});
  Self().SetAnchoredPosition({0, tooLow - tooHigh});
}

}  // namespace UI
