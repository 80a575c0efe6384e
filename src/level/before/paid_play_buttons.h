#pragma once

#include <string>
#include <utility>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"

namespace UI {

class PreLevelCard;

/// Stands in the place of the plain play button for levels that may have a price. Paid is paid: whoever hears of it
/// starts the level.
class APaidPlayButtons : public Engine::Component {
 public:
  /// Free of charge.
  Engine::Event<> OnPlay;
  /// With coins, or with a ziri-za or an advertisement.
  Engine::Event<bool> OnPaid;
  /// The level that they are for has gone by.
  Engine::Event<> OnOutdated;

  /// False when that level, or the next one of the story, has no price.
  virtual bool ShowFor(const PreLevelCard* card, ScreenId screen) = 0;
  virtual void SetTerm(const std::string& term,
                       std::vector<std::pair<std::string, std::string>> parameters = {}) = 0;
  virtual void SetInteractable(bool to) = 0;
};

}  // namespace UI
