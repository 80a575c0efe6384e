#include "ui/widgets/spine_animation.h"

#include <gtest/gtest.h>

#include "engine/core/object.h"
#include "engine/core/world.h"
#include "engine/data/asset_folder.h"
#include "engine/data/template.h"

namespace UI {
namespace {

using namespace Engine;

TEST(SpineAnimation, GoesOnWithAnotherClipAndIsCompleteOnce) {
  World world;
  AssetFolder assets;
  assets.Write("data/figure.json", R"({"class": "ClipSet", "clips": {
      "Nod": {"tracks": {"": [{"rotation": 10}, {"time": 1, "rotation": 20, "ease": "Linear"}]}},
      "Bow": {"tracks": {"": [{"rotation": 50}, {"time": 1, "rotation": 90, "ease": "Linear"}]}}}})");
  assets.Write("ui/figure.json", R"({"name": "Figure", "components": {
      "ClipPlayer": {"clips": "figure"}, "SpineAnimation": {"skeletonGraphic": "Figure", "animationName": "Nod"}}})");
  ForgetTemplates();
  auto& figure = *Template::Load("figure").Build<SpineAnimation>(nullptr);
  Owner listener;
  int completed = 0;
  listener.Listen(figure.OnComplete, [&] { ++completed; });
  const auto turned = [&] { return figure.Self().Rotation(); };

  EXPECT_FLOAT_EQ(turned(), 10);
  figure.SetAnimationName("Bow");
  figure.UpdateAnim("Bow");  // also while it rests
  EXPECT_FLOAT_EQ(turned(), 50);
  figure.Animate();
  world.RunFrame(0);
  world.RunFrame(0.5f);
  EXPECT_FLOAT_EQ(turned(), 70);
  figure.UpdateAnim("Nod");
  EXPECT_FLOAT_EQ(turned(), 15);
  EXPECT_EQ(completed, 0);
  world.Run(1);
  EXPECT_EQ(completed, 1);
  EXPECT_FLOAT_EQ(turned(), 50);

  figure.Animate();
  figure.SetCurrentAnimPose();  // whoever waits for the end isn't left alone
  EXPECT_EQ(completed, 2);
  world.Run(2);
  EXPECT_EQ(completed, 2);
}

}  // namespace
}  // namespace UI
