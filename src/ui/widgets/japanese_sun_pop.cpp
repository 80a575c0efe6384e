/*
 * Keeps the rays tiny and transparent until PlayPop scales them up, while each update turns the
 * layers.
 */
#include "ui/widgets/japanese_sun_pop.h"

#include "engine/canvas/canvas_group.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(JapaneseSunPop)

namespace {
constexpr float Tiny = 0.01f;
}

void JapaneseSunPop::Hide() {
  // Without a duration there is no pop to wait for, so the rays stay visible.
  if (popDuration <= 0) return;
  Self().SetLocalScale({Tiny, Tiny, 1});
  parentCanvasGroup->alpha = 0;
}

void JapaneseSunPop::OnEnable() {
  if (playPopOnEnable) PlayPop();
}

void JapaneseSunPop::PlayPop() {
  pop.Kill();
  parentCanvasGroup->alpha = 1;
  pop = Engine::ScaleTo(Self(), 1, popDuration);
  pop.SetEase(Engine::Ease::Linear).From(Tiny);
}

void JapaneseSunPop::OnUpdate() {
  float way = turnSpeed * Engine::Time::Delta();
  for (const auto& sun : sunImages) {
    if (sun) sun->SetRotation(sun->Rotation() + way);
    // Flips for an empty slot too, so the layers after it keep their direction.
    way = -way;
  }
}

}  // namespace UI
