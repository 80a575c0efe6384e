#include "ui/frame/animated_info_popup.h"

#include "app/haptic_helper.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "ui/widgets/custom_button.h"

namespace UI {

RECORD(EventTutorialAnimInfos)

void AnimatedInfoPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen(continueButton->Clicked, &AnimatedInfoPopup::OnContinueButtonClicked);
}

void AnimatedInfoPopup::HideObjects() {
  for (const auto& step : eventTutorialAnimInfos) step.panelToOpen->SetActive(false);
}

void AnimatedInfoPopup::On_UIOpen() {
  Engine::Dispatch<Common::RequestHideBanner>();
  continueButton->SetInteractable(false);
  opening.Kill();
  Engine::Sequence sequence;
  float time = 0;
  for (const auto& step : eventTutorialAnimInfos) {
    Engine::Object& panel = *step.panelToOpen;
    time += step.delay;
    panel.SetLocalScale({0, 0, 1});
    const auto grow = Engine::ScaleTo(panel, 1, step.duration);
    grow.SetEase(scaleAnimationCurve).OnStart([shown = step.panelToOpen] {
      if (shown) shown->SetActive(true);
    });
    sequence.Insert(time, grow);
  }
  sequence.SetOwner(*this).OnComplete([this] { continueButton->SetInteractable(true); });
  opening = sequence;
}

void AnimatedInfoPopup::OnCloseClicked() {
  PopupScreen::OnCloseClicked();
  Game::HapticHelper::Play(Game::HapticType::SoftImpact);
}

void AnimatedInfoPopup::On_UIClose() {
  Engine::Dispatch<Common::RequestShowBanner>();
  opening.Kill();
  HideObjects();
  Properties().OnClosed();
}

}  // namespace UI

namespace Engine {
template const RecordType& RecordOf<UI::AnimatedInfoPopup>();
}  // namespace Engine
