#include "ui/widgets/floating_button_content_animator.h"

#include <gtest/gtest.h>

#include "engine/core/object.h"
#include "engine/core/world.h"
#include "engine/data/asset_folder.h"
#include "engine/data/template.h"
#include "ui/widgets/custom_animation.h"

namespace UI {
namespace {

TEST(FloatingButtonContentAnimator, MovesItsContentAgainAndAgain) {
  Engine::World world;
  Engine::AssetFolder assets;
  assets.Write("ui/button.json", R"({
    "name": "Button",
    "components": { "FloatingButtonContentAnimator": {
      "animation": "Icon", "animationDuration": 3, "overrideDefaultDuration": true } },
    "children": [ { "name": "Icon", "rect": { "size": [400, 100] }, "components": { "EnterFromSideAnimation": {} } } ] })");
  Engine::ForgetTemplates();
  auto& animator = *Engine::Template::Load("button").Build<FloatingButtonContentAnimator>(nullptr);
  Engine::Object& icon = *animator.Self().Find("Icon");
  animator.Play(0.5f);
  animator.Play(0);  // it plays already
  world.Run(1.9f);
  EXPECT_EQ(icon.LocalPosition().x, 0);
  for (int pass = 0; pass < 3; ++pass) {
    world.Run(0.2f);
    EXPECT_GT(icon.LocalPosition().x, 100);
    world.Run(2.8f);
    EXPECT_NEAR(icon.LocalPosition().x, 0, 10);
  }
  animator.Self().SetActive(false);
  world.Run(10);
  EXPECT_EQ(icon.LocalPosition().x, 200);
}

}  // namespace
}  // namespace UI
