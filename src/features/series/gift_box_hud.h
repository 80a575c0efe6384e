#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/data/template.h"

namespace UI {

class RewardItemContainer;

/// What completing a series brings, side by side.
class GiftBoxHud : public Engine::Component {
 public:
  void SetHud(const std::string& serieId);

 private:
  /// The place of one picture.
  Engine::Template cell;
  std::vector<Engine::Ref<Engine::Object>> cells;
  std::vector<Engine::Ref<RewardItemContainer>> icons;
  BOOST_DESCRIBE_CLASS(GiftBoxHud, (), (), (), (cell))
};

}  // namespace UI
