#pragma once

#include <string>
#include <vector>

#include "engine/data/template.h"
#include "engine/motion/delayed_call.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/tutorial_popup_properties.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class UIAnchoredPositionYoyoAnimation;
class UnmaskButton;

/// Darkens the screen but for what a step of an explanation is about, points there, and says a few words.
class TutorialPopup : public PopupBase<TutorialPopupProperties> {
 public:
  /// Where a touch anywhere goes on.
  void GoBack() override;

 protected:
  void OnCreate() override;
  void OnLateUpdate() override { FollowTargets(); }
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void WhileHiding() override;
  void OnUpdate() override;
  void OnRectChanged() override { isResized = true; }

 private:
  void PlaceHoles();
  /// A list may still roll when it is explained, and a window change its size.
  void FollowTargets();
  void ListenTo(UnmaskButton& hole, const Engine::Object& target);
  void PlaceArrowByItself(const UnmaskButton& anchor, const Engine::Object& target);
  void PlaceCustomValues();
  /// As far from what the arrow points at as they were asked for, so that the arrow has its room between.
  void PlaceWords();
  /// Wherever they were asked for: on a low window they would cover what they are about.
  void MoveWordsOffHoles();
  /// A moment after the opening they grow once more.
  void OpenHolesWide();
  void AllowCancel(bool to);
  void SetClosable(bool to);
  /// Nobody can tap what it points at: the button went meanwhile, perhaps with its event, or something lies over
  /// it.
  bool IsPointingAtNothing() const;
  void OnHighlightClicked();
  /// The last step is over: whatever follows may open now.
  void OnClosed();

  Engine::Ref<Engine::Image> bgImage;
  Engine::Ref<CustomButton> bgButton, descriptionButton;
  Engine::Ref<UIAnchoredPositionYoyoAnimation> arrow;
  Engine::Ref<Engine::Text> descriptionText;
  Engine::Ref<Engine::Object> descriptionRT;
  Engine::Template unmaskButton;
  float arrowYOffset = 70, arrowYDiff = 40;
  float descriptionYOffset = 150, descriptionXOffset = 0, descriptionWidth = 640;

  /// Kept for later steps.
  std::vector<Engine::Ref<UnmaskButton>> holes;
  /// What shines through each of them, and where it was.
  std::vector<std::pair<Engine::Ref<Engine::Object>, Engine::Vec3>> targets;
  /// The first of them, for the arrow.
  Engine::Vec2 pointedAt;
  float wordsAway = 0;
  /// To the buttons that shine through.
  std::vector<Engine::Connection> clicks;
  float bgTargetAlphaValue = 1;
  bool canCancel = false, isResized = false;
  Engine::DelayedCall openMaskDelay, autoClose, cancelableDelay;
  std::function<void()> onClose;
  BOOST_DESCRIBE_CLASS(TutorialPopup, (PopupScreen), (), (),
                       (bgImage, bgButton, descriptionButton, arrow, descriptionText, descriptionRT, unmaskButton,
                        arrowYOffset, arrowYDiff, descriptionYOffset, descriptionXOffset, descriptionWidth))
};

}  // namespace UI
