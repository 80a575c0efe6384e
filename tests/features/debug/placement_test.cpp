/*
 * Checks that the controller lists a character once and can clear up after one that has vanished
 * on its own.
 */
#include "features/debug/placement.h"

#include <gtest/gtest.h>

#include "engine/core/world.h"

namespace Game::Test {
namespace {

TEST(Placement, KeepsEachOnceAndClearsWhatIsStillThere) {
  Engine::World world;
  auto& controller = Engine::Object::Make("Controller").Add<TestCharacterController>();
  const auto place = [&](std::string_view name) -> TestCharacter& {
    auto& character = Engine::Object::Make("New", &controller.CharacterParent()).Add<TestCharacter>();
    character.Initialize(nullptr, name);
    controller.RegisterCharacter(character);
    // Registering twice is meant: two characters must give a list of 2, not 4.
    controller.RegisterCharacter(character);
    return character;
  };
  place("Otto");
  TestCharacter& zola = place("Zola");
  // The depth of 9 is dropped, and z stays 0.
  zola.SetPosition({2, 3, 9});
  EXPECT_EQ(zola.Self().Name(), "TestCharacter_Zola");
  EXPECT_EQ(zola.Self().Position().z, 0);
  EXPECT_EQ(controller.SpawnedCharacters().size(), 2u);
  // Zola is destroyed behind the controller's back, so ClearAll meets an entry whose object is
  // gone.
  zola.Self().DestroyNow();
  controller.ClearAll();
  EXPECT_TRUE(controller.SpawnedCharacters().empty());
  EXPECT_TRUE(controller.CharacterParent().Children().empty());
}

}  // namespace
}  // namespace Game::Test
