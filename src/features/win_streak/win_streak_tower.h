#pragma once

#include <vector>

#include "engine/core/object.h"
#include "engine/data/template.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class ScrollRect;
class Text;
}  // namespace Engine

namespace UI {

class ProfileFrame;

/// One step of the tower, and where climbers stand on it.
class WinStreakEventUIStage : public Engine::Component {
 public:
  /// With 0 there is no prize on it.
  void Initialize(int number, bool isReached, int prize, bool isTop);
  void Fill();
  /// Under somebody who lands or takes off.
  void Bounce(float depth);
  /// Seen from the middle of the step's lower edge.
  Engine::Vec2 Place(int climber) const;

 private:
  Engine::Ref<Engine::Object> stageUIObj, platformRect, chest, seat;
  Engine::Ref<Engine::Image> fillImage;
  Engine::Ref<Engine::Text> stepNumberText, rewardText;
  std::vector<Engine::Vec2> playerPlacements;
  BOOST_DESCRIBE_CLASS(WinStreakEventUIStage, (), (), (),
                       (stageUIObj, platformRect, chest, seat, fillImage, stepNumberText, rewardText,
                        playerPlacements))
};

/// The steps from the ground to the prize, and the faces on them. The first face is the player's.
class WinStreakTower : public Engine::Component {
 public:
  void Build(int stepCount, int reached);
  void Arrange(int step, int climbers);
  void ShowStep(int step);
  void SetScrollable(bool to);

  /// From the prize down to the ground.
  Engine::Task<> SlideDown();
  /// So many climb from the step to the next one, and so many more fall; the player is the first of either.
  Engine::Task<> Move(int step, int passing, int falling, bool playerClimbs);

 protected:
  void OnDisable() override;

 private:
  void ShowFace(int climber);
  void SortFaces();
  Engine::Vec2 PlaceOn(int step, int climber) const;
  float OffsetOf(int step) const;
  Engine::Tween Jump(int climber, int from, float delay);
  Engine::Tween Fall(int climber, int from, float delay);
  float ScaleOf(int climber) const;

  Engine::Template stepTemplate, climberTemplate;
  Engine::Ref<Engine::ScrollRect> scrollRect;
  float stageUnitHeight = 214, playerScale = 1.12f, faceScale = 0.8f;

  std::vector<Engine::Ref<WinStreakEventUIStage>> stages;
  std::vector<Engine::Ref<ProfileFrame>> profileFrames;
  Engine::Ref<Engine::Object> climbers;
  std::vector<Engine::Tween> running;
  BOOST_DESCRIBE_CLASS(WinStreakTower, (), (), (),
                       (stepTemplate, climberTemplate, scrollRect, stageUnitHeight, playerScale, faceScale))
};

}  // namespace UI
