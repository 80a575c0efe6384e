#pragma once

#include <optional>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/template.h"
#include "engine/motion/tween.h"

namespace Game {

// Effects of a scene. Their templates have particles, and they go by themselves when nothing is seen of them.

/// Once, at a place in the world; in a colour of its own, or as its particles have it.
Engine::Object& PlayEffect(const Engine::Template& effect, Engine::Object& parent, Engine::Vec2 place,
                           std::optional<Engine::Color> color = {});
/// The same, while it wipes from one place in the parent to another.
void PlayWipe(const Engine::Template& effect, Engine::Object& parent, Engine::Vec2 from, Engine::Vec2 to);
/// Behind something that flies, until `EndTrail`; then its particles tell that it has landed.
Engine::Object& PlayTrail(const Engine::Template& trail, Engine::Object& flying, Engine::Color color);
void EndTrail(Engine::Object& trail);

/// Decoration of a scene, at the end of a level for example: all that lies directly below this object.
class MiniGamePropSet : public Engine::Component {
 public:
  /// One pops in after another: `co_await props->Show()`.
  Engine::Tween Show();
  void ShowImmediate();
  /// All shrink away together.
  Engine::Tween HideProps();
  void Hide();

 private:
  struct Prop {
    Engine::Ref<Engine::Object> object;
    float size;
  };
  /// Ends what moves. All have their own size again.
  void Halt();

  std::vector<Prop> props;
  Engine::Tween running;
  BOOST_DESCRIBE_CLASS(MiniGamePropSet, (), (), (), ())
};

}  // namespace Game
