/*
 * Declares the month's reward bar and the points on it. The widget owns the layout and creates its
 * points from a template, while each point looks after its own reward, tick and tooltip. The
 * described members are filled from the scene data; the rest is set by Initialize, which has to
 * run before a point has anything to show.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/data/template.h"
#include "features/daily_challenge/daily_challenge_config.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class ConsumableRewardItemWidget;
class CustomButton;
class NonConsumableRewardItemWidget;

/// A reward on its place in the month.
class FilledRewardPoint : public Engine::Component {
 public:
  // May be called again on the same point, as everything it shows is set anew.
  void Initialize(int target, const Game::DailyChallengeRewardData& reward, bool isClaimed, float scale,
                  bool hasLine);

 protected:
  void OnCreate() override;

 private:
  void ShowContents();

  Engine::Ref<Engine::Text> rewardProgressText;
  Engine::Ref<ConsumableRewardItemWidget> consumableRewardItemWidget;
  Engine::Ref<NonConsumableRewardItemWidget> nonConsumableRewardItemWidget;
  Engine::Ref<Engine::Object> tick, placementLine, tooltipComeOutPoint;
  Engine::Ref<CustomButton> prizeButton;

  // Kept with target and isClaimed for ShowContents, which runs on a later click.
  Game::DailyChallengeRewardData rewardData;
  int target = 0;
  bool isClaimed = false;
  BOOST_DESCRIBE_CLASS(FilledRewardPoint, (), (), (),
                       (rewardProgressText, consumableRewardItemWidget, nonConsumableRewardItemWidget, tick,
                        placementLine, tooltipComeOutPoint, prizeButton))
};

/// Fills with the won days of a month, on the way to its rewards.
class FilledRewardWidget : public Engine::Component {
 public:
  void Initialize(int completedCount, int daysOfMonth, const std::vector<Game::DailyChallengeRewardData>& rewards);

 private:
  Engine::Ref<Engine::Image> fillImage;
  Engine::Ref<Engine::Text> currentProgressText;
  Engine::Ref<Engine::Object> rewardPointsParent, playerPoint;
  Engine::Template rewardPoint;
  // The scale grows with each reward: 0.9 for the first, then 1.05 and 1.2. The offset moves the
  // player's marker inwards at both ends.
  float rewardPointBaseScale = 0.9f, rewardPointScaleIncreaseMultiplier = 0.15f, rewardPointHorizontalOffset = 23;

  // Grows to the longest list shown so far; points beyond the current list are inactive.
  std::vector<Engine::Ref<FilledRewardPoint>> points;
  BOOST_DESCRIBE_CLASS(FilledRewardWidget, (), (), (),
                       (fillImage, currentProgressText, rewardPointsParent, playerPoint, rewardPoint,
                        rewardPointBaseScale, rewardPointScaleIncreaseMultiplier, rewardPointHorizontalOffset))
};

}  // namespace UI
