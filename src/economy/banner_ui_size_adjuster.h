#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace UI {

/// Makes a panel lower while a banner stands on the screen. The game itself doesn't use it:
/// `ScreenCanvas::SetRoomBelow` leaves that room for every screen.
class BannerUISizeAdjuster : public Engine::Component {
 public:
  void AdjustForBanner();
  void ApplyOffset() { SetApplied(true); }
  void RemoveOffset() { SetApplied(false); }

 protected:
  void OnCreate() override;
  void OnEnable() override { AdjustForBanner(); }

 private:
  void SetApplied(bool to);

  /// The banner's height.
  float offset = 0;
  Engine::Ref<Engine::Object> targetRectTransform;
  /// Else one edge stays where it is: the upper or the lower one.
  bool adjustWithCurrentAnchors = true, adjustFromTop = false;

  bool isOffsetApplied = false;
  BOOST_DESCRIBE_CLASS(BannerUISizeAdjuster, (), (), (),
                       (offset, targetRectTransform, adjustWithCurrentAnchors, adjustFromTop))
};

}  // namespace UI
