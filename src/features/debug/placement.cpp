/*
 * Places pictures of characters and props in a scene and keeps track of them. A placeable sets its
 * sprite, object name and position; the controller holds the parents and a list of each kind.
 * Objects enter the lists through the Register methods, not by being created, and the Clear
 * methods destroy just what is listed.
 */
#include "features/debug/placement.h"

#include <algorithm>

#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"

namespace Game::Test {

COMPONENT(TestCharacter)
COMPONENT(TestProp)
COMPONENT(TestCharacterController)

namespace {

// Compares addresses, so registering the same object twice leaves one entry, while two objects
// with equal names are both kept.
template <class T>
void Add(std::vector<Engine::Ref<T>>& all, T& one) {
  if (std::find(all.begin(), all.end(), &one) == all.end()) all.emplace_back(one);
}

template <class T>
void Clear(std::vector<Engine::Ref<T>>& all) {
  // Newest first, skipping those that are already gone. The list must not change during the loop,
  // so an object may not unregister itself while it is destroyed here.
  for (auto one = all.rbegin(); one != all.rend(); ++one)
    if (*one) (*one)->Self().DestroyNow();
  all.clear();
}

}  // namespace

// Null when there is no renderer.
Engine::SpriteRef TestPlaceable::Sprite() const { return spriteRenderer ? spriteRenderer->sprite : nullptr; }

void TestPlaceable::SetPosition(Engine::Vec3 world) { Self().SetPosition({world.x, world.y, 0}); }

void TestPlaceable::Show(Engine::SpriteRef sprite, std::string_view objectName) {
  // Without a renderer the object still gets its name.
  if (spriteRenderer) spriteRenderer->sprite = sprite;
  Self().SetName(objectName);
}

void TestCharacter::Initialize(Engine::SpriteRef sprite, std::string_view characterName) {
  Show(sprite, "TestCharacter_" + std::string(characterName));
  if (nameText) nameText->SetText(characterName);
}

// The label is the only store of the name, so a character without one gives an empty string,
// though its object name still carries it.
std::string TestCharacter::CharacterName() const { return nameText ? nameText->Shown() : std::string(); }

void TestProp::Initialize(Engine::SpriteRef sprite, std::string_view propId) {
  Show(sprite, "TestProp_" + std::string(propId));
  _propId = propId;
}

void TestCharacterController::EnsureParents() {
  // Parents that are already set are kept, so calling this again adds nothing. CharacterParent and
  // PropParent dereference them and rely on this having run.
  if (!characterParent) characterParent = Engine::Object::Make("TestCharacterParent", &Self());
  if (!propParent) propParent = Engine::Object::Make("TestPropParent", &Self());
}

void TestCharacterController::RegisterCharacter(TestCharacter& character) { Add(spawnedCharacters, character); }
void TestCharacterController::RegisterProp(TestProp& prop) { Add(spawnedProps, prop); }
// Takes it off the list without destroying it; ClearAllCharacters then passes it by. One that
// isn't listed changes nothing.
void TestCharacterController::UnregisterCharacter(const TestCharacter& character) {
  std::erase_if(spawnedCharacters, [&](const auto& one) { return one.Get() == &character; });
}
void TestCharacterController::UnregisterProp(const TestProp& prop) {
  std::erase_if(spawnedProps, [&](const auto& one) { return one.Get() == &prop; });
}

void TestCharacterController::ClearAllCharacters() { Clear(spawnedCharacters); }
void TestCharacterController::ClearAllProps() { Clear(spawnedProps); }
void TestCharacterController::ClearAll() {
  ClearAllCharacters();
  ClearAllProps();
}

}  // namespace Game::Test
