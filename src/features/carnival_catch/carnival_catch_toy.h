#pragma once

#include "engine/core/component.h"
#include "engine/data/data_asset.h"
#include "features/carnival_catch/carnival_catch_event_data.h"

namespace Engine {
class SpriteRenderer;
class Text;
}  // namespace Engine

namespace Game {

/// An egg, with what it is worth written on it.
class CarnivalCatchToy : public Engine::Component {
 public:
  /// With `isNoticed` what is written swells for a moment.
  void SetToyProperties(ToyTypes toy, int multiplier, bool isNoticed = false);
  void SetOrder(int order);
  /// What is written shines through whatever lies before the egg.
  void SetValueVisible(bool to);

 private:
  void ShowValue(ToyTypes toy, int multiplier);

  const CarnivalCatchToyVisualDictionary* visuals = nullptr;
  Engine::Ref<Engine::SpriteRenderer> toySpriteRenderer;
  Engine::Ref<Engine::Text> valueText;
  BOOST_DESCRIBE_CLASS(CarnivalCatchToy, (), (), (), (visuals, toySpriteRenderer, valueText))
};

}  // namespace Game
