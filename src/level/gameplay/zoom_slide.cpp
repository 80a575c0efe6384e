/*
 * Turns button clicks, wheel notches and pinches into the value of one slider, and passes its
 * changes on as ZoomSliderUpdated. The inputs only set the slider; OnValueChanged is where the
 * signal leaves and the fade starts again. It listens from EnableSlider until DisableSlider. One
 * tween field serves both kinds of fade, so whoever starts a fade ends the one before.
 */
#include "level/gameplay/zoom_slide.h"

#include "app/analytics/tallybird_event_helper.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/pointer.h"
#include "engine/canvas/slider.h"
#include "engine/core/object.h"
#include "engine/data/register.h"
#include "engine/input/input.h"
#include "level/core/camera_zoom_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_base.h"
#include "level/gameplay/gameplay_helper.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(ZoomSlide)

namespace {
constexpr float IdleSeconds = 2, FadeSeconds = 0.5f;
/// So far goes one notch of the wheel.
constexpr float WheelStep = 0.15f;
}  // namespace

void ZoomSlide::OnCreate() {
  Listen(zoomInButton->Clicked, &ZoomSlide::ZoomIn);
  Listen(zoomOutButton->Clicked, &ZoomSlide::ZoomOut);
  Listen<ZoomPinchSliderUpdated>(&ZoomSlide::OnPinched);
}

void ZoomSlide::EnableSlider(float initialValue) {
  isSliderUsed = false;
  // In a level that goes on the board follows it.
  zoomSlider->SetValue(initialValue);
  // Taken off first, so that enabling twice with no disable between leaves one listener and not
  // two.
  StopListening(zoomSlider->Changed, &ZoomSlide::OnValueChanged);
  Listen(zoomSlider->Changed, &ZoomSlide::OnValueChanged);
  // A fade still pending would change the alphas that are set below.
  fadeTween.Kill();
  canvasGroup->alpha = fadeOutAlpha;
  sliderRootCanvasGroup->alpha = 1;
  // With pinch active the root stays hidden until OnPinched shows it.
  sliderRootCanvasGroup->Self().SetActive(!Game::ZoomPinchRemoteConfig::IsPinchActive);
}

void ZoomSlide::DisableSlider() {
  StopListening(zoomSlider->Changed, &ZoomSlide::OnValueChanged);
  fadeTween.Kill();
}

void ZoomSlide::OnUpdate() {
  const float notches = Engine::Input::Wheel().y;
  const auto mouse = Engine::Input::Mouse();
  if (notches == 0 || !mouse || Engine::Input::FindTouch(0)) return;
  const Engine::Hit hit = Engine::Pointer::HitAt(*mouse);
  // With nothing under the pointer the wheel is meant for the board. An object outside this
  // component keeps the wheel from zooming. From 0.5, two notches ask for 0.5 + 2 * 0.15 = 0.8.
  if (!hit || hit.object->IsInside(Self())) zoomSlider->SetValue(zoomSlider->Value() + notches * WheelStep);
}

void ZoomSlide::OnValueChanged(float value) {
  // Told once per EnableSlider, at the first value above 0; going back to 0 does not arm it again.
  if (value > 0 && !isSliderUsed) {
    isSliderUsed = true;
    if (const Game::LevelBase* level = CurrentLevel())
      Game::TallybirdEventHelper::SendZoomSlideEvent(level->LevelId());
  }
  Engine::Dispatch<ZoomSliderUpdated>(value, true);
  canvasGroup->alpha = fadeInAlpha;
  Game::ZoomPinchRemoteConfig::IsPinchActive ? HideLater() : FadeOutLater();
}

void ZoomSlide::OnPinched(float value) {
  zoomSlider->SetValue(value);
  if (!Game::ZoomPinchRemoteConfig::IsPinchActive) return;
  // SetValue above may have led through OnValueChanged to a pending hide, which must not run while
  // the board is still zoomed in.
  fadeTween.Kill();
  sliderRootCanvasGroup->Self().SetActive(true);
  sliderRootCanvasGroup->alpha = 1;
  canvasGroup->alpha = fadeInAlpha;
  if (value <= 0) HideLater();
}

// The buttons go by halves.

void ZoomSlide::ZoomIn() {
  if (zoomSlider->Value() > 0.9999f) Flash();
  // From 0.2 it goes to 0.5, from 0.5 or 0.7 to 1.
  zoomSlider->SetValue(zoomSlider->Value() >= 0.5f ? 1 : 0.5f);
}

void ZoomSlide::ZoomOut() {
  if (zoomSlider->Value() == 0) Flash();
  zoomSlider->SetValue(zoomSlider->Value() <= 0.5f ? 0 : 0.5f);
}

void ZoomSlide::Flash() {
  canvasGroup->alpha = fadeInAlpha;
  FadeOutLater();
}

void ZoomSlide::FadeOutLater() {
  fadeTween.Kill();
  fadeTween =
      Engine::FadeTo(*canvasGroup, fadeOutAlpha, FadeSeconds).SetEase(Engine::Ease::Linear).SetDelay(IdleSeconds);
}

void ZoomSlide::HideLater() {
  fadeTween.Kill();
  fadeTween =
      Engine::FadeTo(*sliderRootCanvasGroup, 0, FadeSeconds).SetEase(Engine::Ease::Linear).SetDelay(IdleSeconds);
  // Fading leaves the object active, so it is switched off when the fade has run, 2 + 0.5 seconds
  // after the last call.
  fadeTween.SetOwner(*this).OnComplete([this] { sliderRootCanvasGroup->Self().SetActive(false); });
}

}  // namespace UI
