/*
 * Swings an object between two anchored positions by stepping a timer up and down between 0 and 1
 * and placing the object through an ease curve.
 */
#include "ui/widgets/ui_anchored_position_yoyo_animation.h"

#include "engine/core/time.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(UIAnchoredPositionYoyoAnimation)

void UIAnchoredPositionYoyoAnimation::SetEnds(Engine::Vec2 start, Engine::Vec2 stop) {
  startAnchoredPosition = start;
  stopAnchoredPosition = stop;
}

void UIAnchoredPositionYoyoAnimation::OnEnable() {
  // Zero for absolute ends, so Place can add it in both cases.
  initialAnchoredPosition = isRelative ? Self().AnchoredPosition() : Engine::Vec2{};
  Place();
}

void UIAnchoredPositionYoyoAnimation::OnDisable() {
  // Else it would count from somewhere on its way the next time.
  if (isRelative) Self().SetAnchoredPosition(initialAnchoredPosition);
}

void UIAnchoredPositionYoyoAnimation::OnUpdate() {
  if (!isActive) return;
  // The direction is set rather than flipped, so a timer that overshot to 1.02 keeps heading back
  // even if the next step leaves it above 1.
  if (timer >= 1)
    direction = -1;
  else if (timer <= 0)
    direction = 1;
  timer += Engine::Time::Delta() * speed * direction;
  Place();
}

void UIAnchoredPositionYoyoAnimation::Place() {
  const Engine::Vec2 way = stopAnchoredPosition - startAnchoredPosition;
  Self().SetAnchoredPosition(initialAnchoredPosition + startAnchoredPosition + way * ease.At(timer));
}

}  // namespace UI
