#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "app/reward_data.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/template.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace SDK {
struct StoreItemInfo;
}

namespace UI {

/// The picture of one thing in a bundle, and how many of it or for how long.
class BundleItemReward : public Engine::Component {
 public:
  void Show(const Game::RewardData& reward);

 private:
  Engine::Ref<Engine::Image> icon;
  Engine::Ref<Engine::Object> background;
  Engine::Ref<Engine::Text> infoText;
  BOOST_DESCRIBE_CLASS(BundleItemReward, (), (), (), (icon, background, infoText))
};

/// All that is in a bundle: the coins large, the rest in a row.
class BundleRewardArea : public Engine::Component {
 public:
  void SetRewards(const SDK::StoreItemInfo& item, const std::vector<Game::RewardData>& rewards);

  /// "1,200", or "1h30m" for what is unlimited for a time.
  static std::string GetAmountText(const Game::RewardData& reward);

 private:
  Engine::Ref<Engine::Object> gold;
  Engine::Ref<Engine::Text> goldAmount;
  /// Seen where the bundle ends advertisements for a player who has any.
  Engine::Ref<Engine::Object> noAdsReward;
  Engine::Ref<Engine::Object> row;
  Engine::Template reward;
  std::vector<Engine::Ref<BundleItemReward>> shown;
  BOOST_DESCRIBE_CLASS(BundleRewardArea, (), (), (), (gold, goldAmount, noAdsReward, row, reward))
};

}  // namespace UI
