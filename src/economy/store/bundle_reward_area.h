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

/// The things of a bundle side by side. Their objects are made when they are first needed, and kept.
class BundleItemRewards {
 public:
  void Show(const std::vector<Game::RewardData>& rewards, const Engine::Template& item, Engine::Object& parent);
  int Count() const { return count; }

 private:
  std::vector<Engine::Ref<BundleItemReward>> items;
  int count = 0;
};

/// All that is in a bundle: the coins large, the rest in a row.
class BundleRewardArea : public Engine::Component {
 public:
  void SetRewards(const SDK::StoreItemInfo& item, const std::vector<Game::RewardData>& rewards);

  /// How many coins are among them; hidden when there are none.
  static void ShowGold(const std::vector<Game::RewardData>& rewards, Engine::Object& gold, Engine::Text& amount);

 private:
  Engine::Ref<Engine::Object> gold;
  Engine::Ref<Engine::Text> goldAmount;
  /// Seen where the bundle ends advertisements for a player who has any.
  Engine::Ref<Engine::Object> noAdsReward;
  Engine::Ref<Engine::Object> row;
  Engine::Template reward;
  BundleItemRewards shown;
  BOOST_DESCRIBE_CLASS(BundleRewardArea, (), (), (), (gold, goldAmount, noAdsReward, row, reward))
};

}  // namespace UI
