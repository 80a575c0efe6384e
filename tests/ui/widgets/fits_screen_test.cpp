#include <gtest/gtest.h>

#include <filesystem>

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

TEST(FitsScreen, NoPopupSpreadsOverAWideWindow) {
  World world;
  Object& screen = Object::Make("Screen");
  screen.SetSize({3072, 1920});
  for (const auto& file : std::filesystem::directory_iterator("assets/ui/screens")) {
    const std::string name = file.path().stem();
    if (!name.ends_with("_popup")) continue;
    // Not active: its hooks would look for a game behind it.
    Object& popup = Template::Load("screens/" + name).Build(&screen, false);
    const Object* body = popup.Find("Body");
    EXPECT_TRUE(!body || body->Size().x <= 1080) << name;
    popup.Destroy();
  }
}

}  // namespace
}  // namespace UI
