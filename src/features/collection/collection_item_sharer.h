#pragma once

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "features/collection/collection_config.h"

namespace Engine {
class Camera;
class Text;
}  // namespace Engine

namespace UI {

class CollectionRewardItem;
class CustomButton;

/// Draws one thing of the album where no player sees it, for others to see.
class CollectionShareSSTaker : public Engine::Component {
 public:
  /// Hands over the picture and the words that go with it. `screen`: where the player asked for it.
  void ShareItem(Game::CollectionElementUnlockType type, const Game::CollectionElementRewardConfig& reward,
                 std::string screen);

 private:
  Engine::Task<> TakeAndShare(Game::CollectionElementRewardConfig reward, std::string screen);

  /// Stands in a part of the world that is shown by nobody else, and only while it is drawn.
  Engine::Ref<Engine::Object> rig;
  Engine::Ref<Engine::Camera> camera;
  Engine::Ref<CollectionRewardItem> rewardItem;
  Engine::Ref<Engine::Text> titleText;

  Engine::Routine taking;
  BOOST_DESCRIBE_CLASS(CollectionShareSSTaker, (), (), (), (rig, camera, rewardItem, titleText))
};

/// Shows a collected picture or frame to others.
class CollectionShareButton : public Engine::Component {
 public:
  void SetReward(Game::CollectionElementUnlockType newType, const Game::CollectionElementRewardConfig& newReward);

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<CustomButton> button;
  Game::CollectionElementUnlockType type = Game::CollectionElementUnlockType::None;
  Game::CollectionElementRewardConfig reward;
  BOOST_DESCRIBE_CLASS(CollectionShareButton, (), (), (), (button))
};

}  // namespace UI
