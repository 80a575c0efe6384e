#pragma once

#include "app/game_event_types.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/ordered_map.h"

namespace UI {

/// The events for which the multiplier counts now: as many as there is room for, in the template's order.
class MultiplierInfoPopupProgressEventInfoContainer : public Engine::Component {
 protected:
  void OnEnable() override;

 private:
  Engine::OrderedMap<Game::GameEventType, Engine::Ref<Engine::Object>> eventIconPairs;
  /// In the place of the others while no such event runs.
  Engine::Ref<Engine::Object> emptyPlaceHolderVisual, progressiveVisualParent;
  BOOST_DESCRIBE_CLASS(MultiplierInfoPopupProgressEventInfoContainer, (), (), (),
                       (eventIconPairs, emptyPlaceHolderVisual, progressiveVisualParent))
};

}  // namespace UI
