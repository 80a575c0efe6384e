#include "ui/widgets/custom_toggle.h"

#include <gtest/gtest.h>

#include "engine/core/world.h"
#include "engine/data/template.h"

namespace UI {
namespace {

TEST(CustomToggle, ItsKnobStandsWhereItsStateSays) {
  Engine::World world;
  auto& toggle = *Engine::Template::Load("kit/toggle").Build<CustomToggle>(nullptr);
  const auto knobX = [&] { return toggle.Self().Find("Knob")->AnchoredPosition().x; };
  EXPECT_EQ(knobX(), -32);
  toggle.SetOn(true);
  world.Run(0.1f);
  EXPECT_GT(knobX(), -32);
  EXPECT_LT(knobX(), 32);
  world.Run(0.2f);
  EXPECT_EQ(knobX(), 32);

  // Whoever hears of the change may take it back.
  Engine::Owner listener;
  listener.Listen(toggle.Changed, [&](bool isOn) {
    if (!isOn) toggle.SetOnSilently(true);
  });
  toggle.SetOn(false);
  world.Run(0.3f);
  EXPECT_EQ(knobX(), 32);
}

}  // namespace
}  // namespace UI
