#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "app/reward_data.h"
#include "engine/core/component.h"

namespace UI {

class RewardItemContainer;

/// What a partner gives, or wants back: one reward beside the other.
class PartnerRewards : public Engine::Component {
 public:
  void Show(const std::vector<Game::RewardData>& rewards);

 private:
  /// One for each reward; the others go.
  std::vector<Engine::Ref<RewardItemContainer>> cells;
  BOOST_DESCRIBE_CLASS(PartnerRewards, (), (), (), (cells))
};

}  // namespace UI
