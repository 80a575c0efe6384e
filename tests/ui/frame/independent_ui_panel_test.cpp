/*
 * Lets two parents compete for one shared panel and checks who gets it and whose Hide takes
 * effect.
 */
#include "ui/frame/independent_ui_panel.h"

#include <gtest/gtest.h>

#include "engine/core/world.h"

namespace UI {
namespace {

TEST(IndependentUIPanel, BelongsToWhoeverShowedIt) {
  const Engine::World world;
  auto& panel = Engine::Object::Make("Offers", nullptr, false).Add<IndependentUIPanel>();
  auto &first = Engine::Object::Make("First", nullptr), &second = Engine::Object::Make("Second", nullptr);
  // Tells whether the panel hangs below the given parent afterwards, that is, whether the request
  // was granted.
  const auto show = [&](Engine::Object& parent, bool onlyOnce) {
    const auto properties = std::make_shared<IIndependentUIProperties>();
    properties->CheckForAlreadyShown = onlyOnce;
    properties->Parent = parent;
    properties->ScreenName = parent.Name();
    panel.Show(properties);
    return panel.Self().Parent() == &parent;
  };
  const auto isHiddenBy = [&](const char* screen) {
    panel.Hide(screen);
    return !panel.Self().IsActive();
  };
  EXPECT_TRUE(show(first, true));
  // First still shows the panel, so the flag makes Second's request fail, and Second's Hide is
  // ignored too.
  EXPECT_FALSE(show(second, true));
  EXPECT_FALSE(isHiddenBy("Second"));
  EXPECT_TRUE(isHiddenBy("First"));
  EXPECT_TRUE(show(second, false));
  // Without the flag the panel moves although Second is showing it. Hide then works for Second as
  // well, unlike after the flagged request above.
  EXPECT_TRUE(show(first, false));
  EXPECT_TRUE(isHiddenBy("Second"));
}

}  // namespace
}  // namespace UI
