#pragma once

#include <vector>

#include "engine/data/named_enum.h"
#include "engine/data/template.h"
#include "engine/motion/tween.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class ParticleEmitter;
class ScrollRect;
class Text;
}  // namespace Engine

namespace UI {

class BalloonRisePopupPlayerItem;
class BalloonRisePopupStageItem;
class CustomButton;
class CustomButtonWithText;
class EventTutorialPanel;
class TimerWidget;

/// Why the popup opens: `Join` right after joining, `IsForcedReward` when a ride that is over left closed chests.
NAMED_ENUM(BalloonRisePopupReasonType, None = 0, Join = 1, IsDailyAutoPop = 2, IsForcedReward = 3)

struct BalloonRisePopupProperties : WindowProperties {
  BalloonRisePopupReasonType balloonRisePopupReasonType = BalloonRisePopupReasonType::None;

  BalloonRisePopupProperties() = default;
  explicit BalloonRisePopupProperties(BalloonRisePopupReasonType reason) : balloonRisePopupReasonType(reason) {}
};

/// Invites the player to a ride.
class BalloonRiseJoinPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  void OnContinueClicked();

  Engine::Ref<CustomButtonWithText> continueButton;
  Engine::Ref<TimerWidget> timerWidget;
  BOOST_DESCRIBE_CLASS(BalloonRiseJoinPopup, (PopupScreen), (), (), (continueButton, timerWidget))
};

/// The house with its balconies, and the player's balloon before it. What happened since the player last looked is
/// played; who closes the popup in the middle finds everything in its place the next time.
class BalloonRisePopup : public PopupBase<BalloonRisePopupProperties> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  using Reason = BalloonRisePopupReasonType;

  void Build();
  void PlaceAll();
  void ShowInfo();
  void ShowClaimAll(bool to);
  void ShowLeaveButtons();
  void SetPlaying(bool to);
  /// So that this stage is in the middle of the view.
  float OffsetOf(int stage) const;
  void ScrollTo(int stage, float seconds, Engine::Ease ease = Engine::Ease::InOutSine);
  void Start();
  Engine::Task<> PlayJoin();
  Engine::Task<> PlayProgress();
  void OnAllClaimed();

  Engine::Template stageTemplate;
  Engine::Ref<Engine::ScrollRect> scrollRect;
  Engine::Ref<Engine::Object> tower, stageItemParent;
  Engine::Ref<BalloonRisePopupPlayerItem> playerItem;
  Engine::Ref<EventTutorialPanel> balloonRisePopupInfoPanel;
  Engine::Ref<CustomButton> infoButton;
  Engine::Ref<CustomButtonWithText> tapToContinueButton, claimAllButton;
  Engine::Ref<Engine::Text> infoText;
  Engine::Ref<TimerWidget> timerWidget;
  Engine::Ref<Engine::ParticleEmitter> eventFinishParticle;
  /// Of a storey; what lies below the first one and above the last.
  float stageHeight = 400, groundHeight = 190, skyHeight = 420;

  std::vector<Engine::Ref<BalloonRisePopupStageItem>> stageItems;
  int playersLastStageIndex = 0;
  Engine::Tween scrolling;
  BOOST_DESCRIBE_CLASS(BalloonRisePopup, (PopupScreen), (), (),
                       (stageTemplate, scrollRect, tower, stageItemParent, playerItem, balloonRisePopupInfoPanel,
                        infoButton, tapToContinueButton, claimAllButton, infoText, timerWidget, eventFinishParticle,
                        stageHeight, groundHeight, skyHeight))
};

}  // namespace UI
