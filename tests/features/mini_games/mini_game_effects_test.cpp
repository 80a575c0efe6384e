/*
 * Checks that effects leave a scene as they found it: decorations regain their own scale however
 * their animation is cut short, and one-shot effects remove their objects by themselves.
 */
#include "features/mini_games/mini_game_effects.h"

#include <gtest/gtest.h>

#include "engine/core/world.h"

namespace Game {
namespace {

using Engine::Object;
using Engine::Template;

TEST(MiniGameEffects, DecorationKeepsItsSizeWhenTheSceneIsLeftMeanwhile) {
  Engine::World world;
  Object& beach = Object::Make("Beach");
  for (int i = 0; i < 5; ++i) Object::Make("Shell", &beach).SetLocalScale({2, 2, 1});
  auto& props = beach.Add<MiniGamePropSet>();
  const auto size = [&](int i) { return beach.Children()[static_cast<std::size_t>(i)]->LocalScale().x; };
  // The five shells grow one after another within 0.8 s: at 0.4 s the first has its full scale of
  // 2 and the last is still at 0.
  EXPECT_FLOAT_EQ(props.Show().Length(), 0.8f);
  world.Run(0.4f);
  EXPECT_EQ(size(0), 2);
  EXPECT_EQ(size(4), 0);
  props.Hide();
  props.ShowImmediate();
  // The last shell stood at 0 when it was interrupted, so a scale remembered at that moment would
  // bring it back as 0.
  EXPECT_EQ(size(4), 2);
  props.HideProps();
  world.Run(0.4f);
  EXPECT_FALSE(beach.IsActive());
  props.ShowImmediate();
  EXPECT_EQ(size(0), 2);
}

TEST(MiniGameEffects, GoByThemselves) {
  Engine::World world;
  Object& scene = Object::Make("Scene");
  PlayWipe(Template::Load("cauldron/wipe_effect"), scene, {0, 0}, {3, 0});
  EXPECT_FLOAT_EQ(scene.Children()[0]->Rotation(), -90);
  Object& trail = PlayTrail(Template::Load("cauldron/trail"), scene, {1, 0, 0, 1});
  world.Run(5);
  ASSERT_EQ(scene.Children().size(), 1u);
  EndTrail(trail);
  world.Run(5);
  EXPECT_TRUE(scene.Children().empty());
}

}  // namespace
}  // namespace Game
