#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "features/collection/collection_config.h"

namespace Engine {
class Image;
}

namespace UI {

class CustomButtonWithText;

/// The picture of a reward: a portrait or a frame, or only its shadow while the player doesn't have it.
class CollectionRewardItem : public Engine::Component {
 public:
  void SetReward(const Game::CollectionElementRewardConfig& reward, bool unlocked, bool isLevelItem,
                 Engine::Color background);

 private:
  void ShowAvatar(int id, bool unlocked, bool isLevelItem);
  void ShowFrame(int id, bool unlocked);

  Engine::Ref<Engine::Image> back, rewardImage, rewardBGImage, lockedLevelAvatarImage;
  BOOST_DESCRIBE_CLASS(CollectionRewardItem, (), (), (), (back, rewardImage, rewardBGImage, lockedLevelAvatarImage))
};

/// The button with which the player takes a collected picture or frame for their own profile.
class CollectionProfileButton : public Engine::Component {
 public:
  void SetReward(const Game::CollectionElementRewardConfig& to);

 protected:
  void OnCreate() override;

 private:
  bool IsWorn() const;
  void ShowState();
  void Wear();

  Engine::Ref<CustomButtonWithText> button;
  Game::CollectionElementRewardConfig reward;
  BOOST_DESCRIBE_CLASS(CollectionProfileButton, (), (), (), (button))
};

}  // namespace UI
