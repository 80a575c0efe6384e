/*
 * Lets a touch end the pinch tutorial once a delay has passed. It only sends the skip signal, and
 * whoever listens has to hide it.
 */
#include "level/gameplay/zoom_pinch_tutorial.h"

#include "engine/data/register.h"
#include "engine/input/input.h"
#include "engine/shell/debug_options.h"
#include "level/core/gameplay_signals.h"

namespace UI {

COMPONENT(ZoomPinchTutorial)

namespace {
/// Seconds until a tap ends it.
float pinchSkipDelay = 3;
const Engine::DebugValue skipDelayValue("Pinch", "PinchSkipDelay", pinchSkipDelay, {.min = 0});
}  // namespace

void ZoomPinchTutorial::OnEnable() {
  // Each showing starts locked, even if the previous one had already become skippable.
  canSkip = false;
  skipDelay = Engine::CallLater(pinchSkipDelay, [this] { canSkip = true; }, {.unscaled = true, .owner = this});
}

void ZoomPinchTutorial::OnDisable() { skipDelay.Cancel(); }

void ZoomPinchTutorial::OnUpdate() {
  const Engine::Touch* touch = canSkip ? Engine::Input::FindTouch(0) : nullptr;
  // Only a touch that begins now counts, so a finger resting since before the delay ended skips
  // nothing.
  if (touch && touch->phase == Engine::Touch::Phase::Began) Engine::Dispatch<Game::ZoomPinchTutorialSkipped>();
}

}  // namespace UI
