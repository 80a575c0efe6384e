#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "engine/graphics/sprite.h"

namespace Engine {
class SpriteRenderer;
class Text;
}  // namespace Engine

// For tools that try out where people and things go in a scene, without a level. The game itself doesn't use it.

namespace Game::Test {

/// A picture that a tool drags about.
class TestPlaceable : public Engine::Component {
 public:
  Engine::SpriteRef Sprite() const;
  void StartDragging() { isDragging = true; }
  void StopDragging() { isDragging = false; }
  bool IsDragging() const { return isDragging; }
  /// Onto the plane of the scene, whatever the depth.
  void SetPosition(Engine::Vec3 world);

 protected:
  void Show(Engine::SpriteRef sprite, std::string_view objectName);

  Engine::Ref<Engine::SpriteRenderer> spriteRenderer;
  bool isDragging = false;
  BOOST_DESCRIBE_CLASS(TestPlaceable, (), (), (spriteRenderer, isDragging), ())
};

class TestCharacter : public TestPlaceable {
 public:
  void Initialize(Engine::SpriteRef sprite, std::string_view characterName);
  std::string CharacterName() const;
  Engine::SpriteRef CharacterSprite() const { return Sprite(); }

 private:
  Engine::Ref<Engine::Text> nameText;
  BOOST_DESCRIBE_CLASS(TestCharacter, (TestPlaceable), (), (), (nameText))
};

class TestProp : public TestPlaceable {
 public:
  void Initialize(Engine::SpriteRef sprite, std::string_view propId);
  const std::string& PropId() const { return _propId; }

 private:
  std::string _propId;
  BOOST_DESCRIBE_CLASS(TestProp, (TestPlaceable), (), (), (_propId))
};

/// Knows all that was placed, and clears it away.
class TestCharacterController : public Engine::Component {
 public:
  Engine::Object& CharacterParent() const { return *characterParent; }
  Engine::Object& PropParent() const { return *propParent; }
  const std::vector<Engine::Ref<TestCharacter>>& SpawnedCharacters() const { return spawnedCharacters; }
  const std::vector<Engine::Ref<TestProp>>& SpawnedProps() const { return spawnedProps; }

  /// Once each.
  void RegisterCharacter(TestCharacter& character);
  void RegisterProp(TestProp& prop);
  void UnregisterCharacter(const TestCharacter& character);
  void UnregisterProp(const TestProp& prop);
  void ClearAllCharacters();
  void ClearAllProps();
  void ClearAll();

 protected:
  void OnCreate() override { EnsureParents(); }

 private:
  void EnsureParents();

  Engine::Ref<Engine::Object> characterParent, propParent;
  std::vector<Engine::Ref<TestCharacter>> spawnedCharacters;
  std::vector<Engine::Ref<TestProp>> spawnedProps;
  BOOST_DESCRIBE_CLASS(TestCharacterController, (), (), (), (characterParent, propParent))
};

}  // namespace Game::Test
