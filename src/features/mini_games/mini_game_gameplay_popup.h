#pragma once

#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace UI {

class MiniGameNotice;
class MiniGameTutorialView;
class RemoveBannerWidget;
class TimerWidget;

/// The screen over a running mini-game: the way out, the explanation, the time that is left, and the touches, which
/// its `MiniGameInputNotifier` passes on to the world below. Games derive from it for what else they show. Every
/// field but the close button may stay empty.
class MiniGameGameplayPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  /// Overrides end with this one: then the level begins.
  void On_UIOpen() override;
  /// The game decides whether the player may go.
  void OnCloseClicked() override;
  /// It closes with the level.
  virtual void OnLevelHalt() {}

  Engine::Ref<CustomButton> infoButton, showRewardsButton;
  Engine::Ref<TimerWidget> timerWidget;
  Engine::Ref<RemoveBannerWidget> removeBannerWidget;
  /// "No tickets left", for a moment.
  Engine::Ref<MiniGameNotice> notEnoughTicketAnimation;
  Engine::Ref<MiniGameTutorialView> tutorialView;

 private:
  void OnTimeIsUp();
  void ShowBanner();
  BOOST_DESCRIBE_CLASS(MiniGameGameplayPopup, (PopupScreen), (),
                       (infoButton, showRewardsButton, timerWidget, removeBannerWidget, notEnoughTicketAnimation,
                        tutorialView),
                       ())
};

}  // namespace UI

namespace Engine {
extern template const RecordType& RecordOf<UI::MiniGameGameplayPopup>();
}  // namespace Engine
