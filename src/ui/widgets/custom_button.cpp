/*
 * Gives the engine's button a sound, a haptic, a signal, a filter for repeated taps and an idle
 * animation. A tap passes the filter first and reaches `OnClicked` through the `Clicked` event.
 * Enabling, disabling and each change of state restart the idle wait.
 */
#include "ui/widgets/custom_button.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(CustomButton)
COMPONENT(CustomButtonWithText)

void CustomButton::OnAttach() { Listen(Clicked, &CustomButton::OnClicked); }

void CustomButton::OnPointerDown(const Engine::PointerEvent& event) {
  if (!isDeliberate || event.echo == 0) Button::OnPointerDown(event);
}

void CustomButton::OnPointerClick(const Engine::PointerEvent& event) {
  // A deliberate button refuses every echo above 0. Another refuses just echo 1, and only if it
  // ignores second taps, so echo 2 clicks again.
  if (isDeliberate ? event.echo > 0 : ignoresSecondTap && event.echo == 1) return;
  Button::OnPointerClick(event);
}

void CustomButton::OnClicked() {
  // Comes before the sound and the haptic, so listeners to the signal run first.
  Engine::Dispatch<Common::ButtonClicked>(customButtonType);
  Game::PlaySound(clickSound);
  if (shouldPlayHaptic) Game::HapticHelper::Play(Game::HapticType::SoftImpact);
}

void CustomButton::OnEnable() {
  Button::OnEnable();
  RestartIdleTimer();
}

void CustomButton::OnDisable() {
  RestartIdleTimer();
  Button::OnDisable();
}

void CustomButton::OnStateChanged(State before) {
  RestartIdleTimer();
  Button::OnStateChanged(before);
}

void CustomButton::RestartIdleTimer() {
  // The routine waits for `breath`, so it is stopped before the breath is completed.
  idle.Stop();
  // At the end of its way, so that the answer to a press begins at the button's own size.
  if (breath.IsRunning()) breath.Complete();
  // A button that is pressed, disabled or without an interval stays still until a later restart
  // finds it ready.
  if (idleAnimationInterval > 0 && IsRunning() && CurrentState() == State::Normal) idle = StartRoutine(PlayIdle());
}

Engine::Task<> CustomButton::PlayIdle() {
  while (true) {
    // Counted from the end of the last breath: with an interval of 5 s and a breath of 1 s, one
    // begins about every 6 s.
    co_await Engine::Seconds(idleAnimationInterval);
    breath = PlayTransition(Self(), Transition().idle);
    co_await breath;
  }
}

void CustomButtonWithText::SetText(std::string_view to) {
  // Without a label the text is dropped silently.
  if (text) text->SetText(to);
}

void CustomButtonWithText::SetTerm(std::string_view term,
                                   std::vector<std::pair<std::string, std::string>> parameters) {
  if (text) text->SetTerm(term, std::move(parameters));
}

}  // namespace UI
