#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "level/core/play_on_offer.h"

namespace Engine {
class Image;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

/// Something that a continue gives.
struct PlayOnRewardSlot {
  enum class Type { Time, Health, Booster } type = Type::Health;
  Game::BoosterRewardInfo booster;
};

/// Time, hearts, boosters: in this order.
std::vector<PlayOnRewardSlot> CollectRewards(const Game::PlayOnOfferDisplayData& offer, std::size_t boosters = 1);
/// "2 hearts", "3 Erasers", "60s".
std::string GetRewardAsText(const PlayOnRewardSlot& slot, const Game::PlayOnOfferDisplayData& offer);

/// One of them as a picture with its amount.
class PlayOnRewardItem : public Engine::Component {
 public:
  void Setup(const PlayOnRewardSlot& slot, const Game::PlayOnOfferDisplayData& offer);
  /// Begins without the hearts that come on top for somebody who failed often, then turns into all of them. Only
  /// for an item that has a heart to begin with.
  void PlayAdditionalLife(int withoutThem, int all);

 protected:
  void OnDisable() override { growing.Kill(); }

 private:
  /// Nothing moves; extra hearts glitter.
  void Rest(bool glitters);

  Engine::Ref<Engine::Image> icon;
  Engine::Ref<Engine::Text> amountText;
  /// Below the picture; gone where there is just one.
  Engine::Ref<Engine::Object> amountBack;
  Engine::Ref<Engine::Image> fewerLives;
  Engine::Ref<Engine::ParticleEmitter> glow, burst;
  Engine::SpriteRef timeSprite = nullptr, regularHeartSprite = nullptr, goldenHeartSprite = nullptr;
  Engine::Tween growing;
  BOOST_DESCRIBE_CLASS(PlayOnRewardItem, (), (), (),
                       (icon, amountText, amountBack, fewerLives, glow, burst, timeSprite, regularHeartSprite,
                        goldenHeartSprite))
};

/// What an offer gives, side by side.
class PlayOnRewardArea : public Engine::Component {
 public:
  void UpdateWithOffer(const Game::PlayOnOfferDisplayData& offer);
  PlayOnRewardItem* Item(std::size_t index) const { return index < items.size() ? items[index].Get() : nullptr; }

 private:
  std::vector<Engine::Ref<PlayOnRewardItem>> items;
  /// How many of the offer's boosters are shown.
  int boosters = 1;
  /// Says in words what it is.
  Engine::Ref<Engine::Text> description;
  BOOST_DESCRIBE_CLASS(PlayOnRewardArea, (), (), (), (items, boosters, description))
};

}  // namespace UI
