/*
 * Springs up the panels of an explanation one after the other and reports when it is closed. Show
 * starts the sequence and puts its own close handler in front of the surrounding popup's;
 * OnDisable kills the sequence and takes that handler back.
 */
#include "ui/widgets/event_tutorial_panel.h"

#include "app/haptic_helper.h"
#include "engine/data/register.h"
#include "ui/frame/popup_base.h"
#include "ui/widgets/custom_button.h"

namespace UI {

RECORD(EventTutorialAnimInfos)
COMPONENT(EventTutorialPanel)

void HideSteps(const EventTutorialSteps& steps) {
  for (const auto& step : steps)
    if (step.panelToOpen) step.panelToOpen->SetActive(false);
}

Engine::Sequence ShowSteps(const EventTutorialSteps& steps, const Engine::AnimationCurve& scale) {
  HideSteps(steps);
  Engine::Sequence all;
  float time = 0;
  for (const auto& step : steps) {
    // Delays add up from start to start: at 0.2 each, steps begin at 0.2, 0.4 and 0.6 seconds, and
    // overlap if they take 0.3. A step without a panel still adds its delay.
    time += step.delay;
    if (!step.panelToOpen) continue;
    step.panelToOpen->SetLocalScale({0, 0, 1});
    const auto grow = Engine::ScaleTo(*step.panelToOpen, 1, step.duration);
    grow.SetEase(scale).OnStart([shown = step.panelToOpen] {
      if (shown) shown->SetActive(true);
    });
    all.Insert(time, grow);
  }
  return all;
}

void EventTutorialPanel::OnCreate() { Listen(closeButton->Clicked, &EventTutorialPanel::OnCloseButtonClicked); }

void EventTutorialPanel::Show(std::function<void()> onClose) {
  closed = std::move(onClose);
  opening.Kill();
  Self().SetActive(true);
  opening = ShowSteps(eventTutorialAnimInfos, scaleAnimationCurve).SetOwner(*this);
  if (auto* popup = Self().GetInParents<PopupScreen>()) popup->SetInFront([this] { OnCloseButtonClicked(); });
}

void EventTutorialPanel::OnDisable() {
  opening.Kill();
  if (auto* popup = Self().GetInParents<PopupScreen>()) popup->SetInFront(nullptr);
}

void EventTutorialPanel::OnCloseButtonClicked() {
  // Called through a copy, because the callback may call Show, which assigns `closed` while it
  // would still be running.
  if (const auto callback = closed) callback();
  Game::HapticHelper::Play(Game::HapticType::SoftImpact);
  Self().SetActive(false);
}

}  // namespace UI
