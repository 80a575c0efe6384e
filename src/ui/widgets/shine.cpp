/*
 * Runs one value from 0 to 1 again and again and writes it to the image's look, or -1 while no
 * band is to be seen.
 */
#include "ui/widgets/shine.h"

#include <cmath>

#include "engine/canvas/image.h"
#include "engine/canvas/selectable.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(Shine)

void Shine::OnEnable() {
  image = Self().Get<Engine::Image>();
  control = Self().Get<Engine::Selectable>();
  if (playOnEnable) StartShine();
}

// Also ends a shine under way if it isn't enabled or there is no image.
void Shine::StartShine() { isShining = shineEnabled && image; }

void Shine::StopShine() {
  isShining = false;
  location = 0;
  if (image) image->look.shine = -1;
}

void Shine::ToggleShine(bool on) {
  shineEnabled = on;
  on ? StartShine() : StopShine();
}

void Shine::OnUpdate() {
  if (!isShining || !image) return;
  // Keeps what goes past the end: 0.99 + 0.02 goes on at 0.01.
  location = std::fmod(location + shinyEffectSpeed * Engine::Time::Delta(), 1.f);
  // The location runs on while the control can't be used, so the band may come back partway
  // across.
  image->look.shine = !control || control->IsInteractable() ? location : -1;
}

}  // namespace UI
