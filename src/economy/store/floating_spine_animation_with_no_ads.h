#pragma once

#include "ui/widgets/spine_animation.h"

namespace UI {

/// Does one thing while the player sees advertisements, another when they are gone. The game itself
/// doesn't use it.
class FloatingSpineAnimationWithNoAds : public SpineAnimation {
 public:
  std::string AnimationName() const override;

 protected:
  void OnCreate() override;

 private:
  std::string withoutNoAdsAnimationName, withNoAdsAnimationName;
  BOOST_DESCRIBE_CLASS(FloatingSpineAnimationWithNoAds, (SpineAnimation), (), (),
                       (withoutNoAdsAnimationName, withNoAdsAnimationName))
};

}  // namespace UI
