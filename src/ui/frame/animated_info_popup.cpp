/*
 * Shows the steps of an explanation one by one and lets the player continue only when the
 * animation is complete. Closing resets the steps and tells whoever opened the popup.
 */
#include "ui/frame/animated_info_popup.h"

#include "app/haptic_helper.h"
#include "engine/data/register.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(AnimatedInfoPopup)

void AnimatedInfoPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen(continueButton->Clicked, &AnimatedInfoPopup::OnContinueButtonClicked);
}

void AnimatedInfoPopup::On_UIOpen() {
  HideBanner();
  // When the popup is merely seen again, its steps and button stay as they are.
  if (IsSeenAgain()) return;
  continueButton->SetInteractable(false);
  opening.Kill();
  opening = ShowSteps(eventTutorialAnimInfos, scaleAnimationCurve).SetOwner(*this).OnComplete([this] {
    continueButton->SetInteractable(true);
  });
}

void AnimatedInfoPopup::OnCloseClicked() {
  PopupScreen::OnCloseClicked();
  Game::HapticHelper::Play(Game::HapticType::SoftImpact);
}

void AnimatedInfoPopup::On_UIClose() {
  // Stopped first, so that the animation can't go on showing steps that are being hidden.
  opening.Kill();
  HideSteps(eventTutorialAnimInfos);
  Properties().OnClosed();
}

}  // namespace UI

namespace Engine {
template const RecordType& RecordOf<UI::AnimatedInfoPopup>();
}  // namespace Engine
