#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "app/reward_data.h"
#include "engine/core/component.h"
#include "engine/core/object.h"

namespace Game {
struct ChestData;
}

namespace UI {

class CustomButton;
class RewardItemContainer;

/// What a rank earns: one reward, or a chest that shows what is in it when it is touched.
class RewardBox : public Engine::Component {
 public:
  /// Empty for none.
  void UpdateRewardBox(const Game::ChestData* chest);

 protected:
  void OnCreate() override;

 private:
  void ShowContent();

  Engine::Ref<RewardItemContainer> item;
  Engine::Ref<CustomButton> chestInfoButton;
  /// Also for a single reward.
  bool showChestAnyway = false;

  std::vector<Game::RewardData> content;
  BOOST_DESCRIBE_CLASS(RewardBox, (), (), (), (item, chestInfoButton, showChestAnyway))
};

}  // namespace UI
