#pragma once

#include <array>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace UI {
class CustomButton;
}

namespace Game {

class CarnivalCatchEventManager;

/// The bar on the machine's roof: how full the piggy is, and what it pays on the way. A tap on a prize tells how
/// far away it is.
class CarnivalCatchMachineProgressController : public Engine::Component {
 public:
  /// Which of the piggy's movements goes with the way to that many points.
  enum PiggyMovement { LowFill, Low, MediumFill, Medium, FullFill, Full, Crack };

  /// At once; `total` are the points of both.
  void InitializeProgress(int piggy, int total);
  /// Lets the bar grow, and each prize that it reaches fly out.
  Engine::Task<> UpdateProgress(int total);
  /// At once, but its prizes fly out all the same.
  void FinishProgress(int total);
  PiggyMovement MovementTo(int total) const;

 protected:
  void OnCreate() override;

 private:
  struct Marker {
    Engine::Ref<UI::CustomButton> button;
    Engine::Ref<Engine::Image> picture;
    Engine::Ref<Engine::Text> amount;
  };

  CarnivalCatchEventManager& Manager() const;
  void ShowMarker(int prize, bool isReached);
  Engine::Task<> FillTo(float share, float leastSeconds, float mostSeconds);
  void ReachPrize(int prize);
  void Explain(int prize);

  Engine::Ref<UI::CustomButton> firstReward, secondReward, chestReward;
  Engine::Ref<Engine::Text> firstRewardText, secondRewardText;
  Engine::Ref<Engine::Image> fillImage;
  /// Over everything else on the machine.
  Engine::Ref<Engine::Object> prizeLayer;
  Engine::SpriteRef tickSprite = nullptr;
  float fillSpeed = 0.25f;

  std::array<Marker, 3> markers;
  int piggyIndex = 0;
  /// As many as the bar shows.
  int reached = 0;
  Engine::Tween filling;
  BOOST_DESCRIBE_CLASS(CarnivalCatchMachineProgressController, (), (), (),
                       (firstReward, secondReward, chestReward, firstRewardText, secondRewardText, fillImage,
                        prizeLayer, tickSprite, fillSpeed))
};

}  // namespace Game
