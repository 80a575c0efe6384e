#pragma once

#include <boost/describe/class.hpp>
#include <functional>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// What one seat on the path shows.
struct SagaMapItemData {
  Game::LevelDifficulty levelDifficulty = Game::LevelDifficulty::Normal;
  /// The level to play now.
  bool isActive = false;
  int currentLevelNumber = 0;
  /// What a won level counts in the league, where that is more than usual; 0: nothing is said.
  int progressAmount = 0;
  /// A round of the league; its seats look different.
  bool isLeague = false;
  /// There is no such level yet.
  bool isComingSoon = false;
};

/// A seat on the path of coming levels.
class SagaMapItem : public Engine::Component {
 public:
  /// Where a seat stands when nothing moves.
  struct Place {
    Engine::Vec2 position;
    float scale = 1;
  };

  void UpdateSagaMapItem(const SagaMapItemData& data);
  /// Two parts: the hop to the seat's next place with what it showed until now, then it stands at its own again and
  /// shows what comes. `below` is where the seat before it stands.
  void PlayAnim(int index, int animatedCount, const Place& below, const SagaMapItemData& next,
                std::function<void()> onComplete);
  /// Ends a movement at once.
  void Reset();
  Place RestPlace() const { return rest; }

 protected:
  void OnCreate() override;
  void OnDisable() override { Reset(); }

 private:
  Engine::Sequence FirstPart(int index, int animatedCount, const Place& below);
  Engine::Sequence SecondPart(int index, int animatedCount);

  Engine::Ref<Engine::Object> seat, comingSoonGo, rewardTagGo;
  Engine::Ref<Engine::Image> seatImage, difficultyTag;
  Engine::Ref<Engine::Text> levelText, difficultyText, rewardText;
  Engine::SpriteRef activeSprite = nullptr, normalSprite = nullptr, leagueSprite = nullptr, hardSprite = nullptr,
                    veryHardSprite = nullptr, hardTagSprite = nullptr, veryHardTagSprite = nullptr;
  float moveUpDuration = 0.5f, moveDownDuration = 0.4f, lastPartDuration = 0.35f;
  /// The seat of a level that is done is pressed flat.
  Engine::Vec2 impactScale{1.35f, 0};

  Engine::Tween movement;
  Place rest;
  BOOST_DESCRIBE_CLASS(SagaMapItem, (), (), (),
                       (seat, comingSoonGo, difficultyTag, rewardTagGo, seatImage, levelText, difficultyText,
                        rewardText, activeSprite, normalSprite, leagueSprite, hardSprite, veryHardSprite,
                        hardTagSprite, veryHardTagSprite, moveUpDuration, moveDownDuration, lastPartDuration,
                        impactScale))
};

}  // namespace UI
