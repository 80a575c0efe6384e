#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/motion/ease.h"

namespace UI {

class TournamentList;

/// Lets one week's standings leave to the left, and the next one's come from the right.
class WeeklyLeaderboardUIAnimator : public Engine::Component {
 public:
  Engine::Task<> PlayHideAnimation();
  Engine::Task<> PlayShowAnimation();
  Engine::Task<> HideContinueButtonArea();
  void ShowContinueButtonArea();

 private:
  Engine::Task<> Move(float rowsFrom, float rowsTo, float platformFrom, float platformTo, Engine::Ease rowEase,
                      Engine::Ease platformEase);

  Engine::Ref<Engine::Object> continueButtonArea, platform;
  Engine::Ref<TournamentList> list;
  float animationDuration = 0.5f, delayBetweenItems = 0.05f;
  /// The platform tilts while it leaves.
  float platformRotationAngle = 3;
  BOOST_DESCRIBE_CLASS(WeeklyLeaderboardUIAnimator, (), (), (),
                       (continueButtonArea, platform, list, animationDuration, delayBetweenItems,
                        platformRotationAngle))
};

}  // namespace UI
