#pragma once

#include <boost/describe/class.hpp>
#include <memory>

#include "app/reward_data.h"
#include "engine/core/component.h"
#include "engine/data/template.h"
#include "engine/motion/pool.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// One reward that fills the place it is given, for lists and events that show many of them.
class RewardItemContainer : public Engine::Component {
 public:
  /// Another amount than the reward's from 1 on.
  void Configure(const Game::RewardData& reward, bool shouldShowAmount, bool ignoreMask, int overrideAmount = 0);
  void ResetItem();

  void Fade(bool fadeIn, float duration);
  /// The amount stays twice as visible.
  void Fade(float endVal, float duration);
  void FadeInfosOut(float duration);
  void FadeOutInstantly();
  void SetAmountTextColor(Engine::Color color);

 protected:
  void OnCreate() override;

 private:
  void SetAmount();
  void FadeTo(float picture, float text, float duration);

  Engine::Ref<Engine::Image> image, frameBGImage;
  Engine::Ref<Engine::Text> amountText, unlimitedSign;
  int amount = 0;
  bool isTimed = false;
  Engine::Tween fade;
  BOOST_DESCRIBE_CLASS(RewardItemContainer, (), (), (), (image, frameBGImage, amountText, unlimitedSign))
};

/// Lends them. Whoever takes one gives it back.
class RewardContainerPoolManager : public Engine::Component {
 public:
  static RewardContainerPoolManager* Instance() { return instance; }

  /// None for chests, which have displays of their own.
  RewardItemContainer* GetRewardVisualItemFromPool(const Game::RewardData& reward, Engine::Object& parent,
                                                   bool shouldShowAmount, bool ignoreMask);
  void ReturnRewardVisualItemToPool(RewardItemContainer& item);

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  static inline RewardContainerPoolManager* instance = nullptr;
  Engine::Template item;
  std::unique_ptr<Engine::Pool<RewardItemContainer>> pool;
  BOOST_DESCRIBE_CLASS(RewardContainerPoolManager, (), (), (), (item))
};

}  // namespace UI
