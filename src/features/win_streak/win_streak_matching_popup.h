/*
 * Declares the popup that counts the climbers in. The counter tween is a member because two sides
 * need it: the animation routine awaits it, and a tap on the popup completes it early.
 */
#pragma once

#include <vector>

#include "engine/canvas/pointer.h"
#include "engine/data/template.h"
#include "engine/motion/tween.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace UI {

class CustomButtonWithText;
class ProfileFrame;

/// Others come together around the player, until all are there; a tap lets the rest come at once.
class WinStreakMatchingPopup : public PopupBase<>, public Engine::IPointerClick {
 public:
  void OnPointerClick(const Engine::PointerEvent&) override { counting.Complete(); }

 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  void ShowCount(int count);
  void RevealFrame(std::size_t index);
  void ShowContinueButton(float delay);
  void OnContinueClicked();
  Engine::Task<> PlayMatchingAnimation();

  Engine::Template frameTemplate;
  Engine::Ref<Engine::Object> framesParent, countContainer;
  Engine::Ref<Engine::Text> matchingCountText, rewardAmountText;
  Engine::Ref<CustomButtonWithText> matchingContinueButton;
  /// The player's own comes first.
  std::vector<Engine::Vec2> framePlaces;
  float frameScale = 1;

  // Built once in OnCreate and used again at each opening, in the order of framePlaces.
  std::vector<Engine::Ref<ProfileFrame>> profileFrames;
  // How many frames are out, and so also the index of the next one. Goes back to 0 when the popup
  // is set up anew.
  std::size_t revealed = 0;
  Engine::Tween counting;
  BOOST_DESCRIBE_CLASS(WinStreakMatchingPopup, (PopupScreen), (), (),
                       (frameTemplate, framesParent, countContainer, matchingCountText, rewardAmountText,
                        matchingContinueButton, framePlaces, frameScale))
};

}  // namespace UI
