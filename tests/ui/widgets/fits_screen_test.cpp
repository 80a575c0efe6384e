#include <gtest/gtest.h>

#include "engine/core/world.h"
#include "engine/data/template.h"

namespace UI {
namespace {

using namespace Engine;

/// How far the part reaches above the middle of the screen, and below it.
std::pair<float, float> Reach(const Object& part) {
  const Rect rect = part.LocalRect();
  return {part.ToWorld().Apply({0, rect.y + rect.height}).y, -part.ToWorld().Apply({0, rect.y}).y};
}

TEST(FitsScreen, ShowsAllOfAnInvitationOnALowScreenToo) {
  World world;
  Object& screen = Object::Make("Screen");
  for (const auto& [height, isSmaller] : {std::pair{1440.f, true}, std::pair{1920.f, false}}) {
    screen.SetSize({1080, height});
    Object& popup = Template::Load("screens/race_joinable_popup").Build(&screen);
    for (int frame = 0; frame < 2; ++frame) world.Run(0.02f);
    EXPECT_LE(Reach(*popup.Find("Top")).first, height / 2);
    EXPECT_LE(Reach(*popup.Find("Body")).second, height / 2);
    EXPECT_EQ(popup.LocalScale().x < 1, isSmaller);
    popup.Destroy();
  }
}

}  // namespace
}  // namespace UI
