/*
 * Moves each item along one axis, and once it is past the background puts it on the opposite side
 * with a new line and speed. The configs, lines and passes share one index; the latter two are
 * filled once at the start, so the configs must not shrink or change order afterwards.
 */
#include "ui/widgets/parallax_controller.h"

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace UI {

RECORD(ParallaxItemConfigs)
COMPONENT(ParallaxController)

using Engine::Random;

void ParallaxController::OnStart() {
  for (const auto& item : parallaxItemsConfigsList) {
    const Engine::Vec2 place = item.rectTransform->AnchoredPosition();
    // The coordinate across the way of travel: y for a horizontal item, x for a vertical one.
    lines.push_back(item.isHorizontal ? place.y : place.x);
    passes.push_back(NextPass(item, lines.back()));
  }
}

ParallaxController::Pass ParallaxController::NextPass(const ParallaxItemConfigs& item, float line) const {
  const float spread = item.oppositeDirectionPosRandomizer;
  // Drawn around the line it was built on, not that of the last pass, so an item doesn't wander
  // off over many turns.
  return {spread != 0 ? line + Random::Shared().Range(-spread, spread) : line,
          item.hasRandomSpeedEachTurn ? Random::Shared().Range(item.minSpeed, item.maxSpeed) : item.speed};
}

void ParallaxController::OnUpdate() {
  for (std::size_t i = 0; i < passes.size(); ++i) {
    const ParallaxItemConfigs& item = parallaxItemsConfigsList[i];
    Pass& pass = passes[i];
    const auto along = [&](Engine::Vec2 v) { return item.isHorizontal ? v.x : v.y; };
    const float middle = along(backgroundRT->AnchoredPosition());
    // How far apart the two positions are when the item is just out of sight, if both are centres:
    // a background of 1000 and an item of 200 give 600, plus the extra.
    const float reach =
        (along(backgroundRT->Size()) + along(item.rectTransform->Size())) / 2 + item.extraMoveOffset;
    float place = along(item.rectTransform->AnchoredPosition()) + pass.speed * Engine::Time::Delta();
    // Each direction has its own edge to leave by; at speed 0 an item never turns.
    if (pass.speed < 0 ? place < middle - reach : pass.speed > 0 && place > middle + reach) {
      place = pass.speed < 0 ? middle + reach : middle - reach;
      pass = NextPass(item, lines[i]);
    }
    item.rectTransform->SetAnchoredPosition(item.isHorizontal ? Engine::Vec2{place, pass.line}
                                                              : Engine::Vec2{pass.line, place});
  }
}

}  // namespace UI
