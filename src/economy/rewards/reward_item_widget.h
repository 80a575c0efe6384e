#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <memory>

#include "app/reward_data.h"
#include "engine/core/component.h"
#include "engine/data/template.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/pool.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// One reward that flies out to its place and then floats there.
class RewardItemWidget : public Engine::Component {
 public:
  void SetData(const Game::RewardData& to);
  const Game::RewardData& RewardData() const { return rewardData; }

  /// Between places in the parent. The stagger makes the flight longer; it begins at once.
  void PlayAnimation(Engine::Vec2 from, Engine::Vec2 to, float toScale, float duration, float stagger,
                     std::function<void()> onComplete = nullptr);
  /// From where it is now.
  void FloatingAnim();

 protected:
  void OnDisable() override { movement.Kill(); }
  virtual void Fill(const Game::RewardData& reward) = 0;

 private:
  float floatingHeight = 6, floatingDuration = 4;
  Game::RewardData rewardData;
  Engine::Tween movement;
  BOOST_DESCRIBE_CLASS(RewardItemWidget, (), (), (), (floatingHeight, floatingDuration))
};

/// Anything that is counted or runs for a time, and chests.
class ConsumableRewardItemWidget : public RewardItemWidget {
 protected:
  void Fill(const Game::RewardData& reward) override;
  virtual Engine::SpriteRef Picture(const Game::RewardData& reward) const;

 private:
  Engine::Ref<Engine::Object> infiniteGO;
  Engine::Ref<Engine::Image> iconImage;
  Engine::Ref<Engine::Text> amountText;
  BOOST_DESCRIBE_CLASS(ConsumableRewardItemWidget, (RewardItemWidget), (), (), (infiniteGO, iconImage, amountText))
};

/// With a picture for few, for 50 and for 100 of it.
class RaceConsumableRewardItemWidget : public ConsumableRewardItemWidget {
 protected:
  Engine::SpriteRef Picture(const Game::RewardData& reward) const override;

 private:
  std::vector<Engine::SpriteRef> rewardSprites;
  BOOST_DESCRIBE_CLASS(RaceConsumableRewardItemWidget, (ConsumableRewardItemWidget), (), (), (rewardSprites))
};

/// A portrait or a frame.
class NonConsumableRewardItemWidget : public RewardItemWidget {
 protected:
  void Fill(const Game::RewardData& reward) override;

 private:
  Engine::Ref<Engine::Image> mainIcon, frameBG;
  BOOST_DESCRIBE_CLASS(NonConsumableRewardItemWidget, (RewardItemWidget), (), (), (mainIcon, frameBG))
};

/// The widgets of one popup.
class RewardItemPool {
 public:
  RewardItemPool(Engine::Template source, Engine::Object& container, std::size_t maxSize = 9);
  RewardItemWidget& Get() { return pool.Get(); }
  void Release(RewardItemWidget& item) { pool.Release(item); }

 private:
  Engine::Pool<RewardItemWidget> pool;
};

}  // namespace UI
