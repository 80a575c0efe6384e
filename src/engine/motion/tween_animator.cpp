/*
 * Plays the animations that a set of parameters switches on for one object. Play lets Build put
 * them into a fresh sequence and then attaches the callbacks, differently for a single run and an
 * endless one. Build inserts its animations at 0, so they run side by side and the longest sets
 * the length, to which the loop interval is added.
 */
#include "engine/motion/tween_animator.h"

#include "engine/canvas/image.h"
#include "engine/core/object.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"

namespace Engine {

DATA_ASSET(TweenAnimationParams)
COMPONENT(TweenAnimator)

namespace {
/// Between two passes.
constexpr float RestartDelay = 0.1f;
}  // namespace

void TweenAnimator::Play(bool looping, Call onComplete, Call onStart) {
  if (!params) {
    if (onStart) onStart();
    if (onComplete) onComplete();
    return;
  }
  Build();
  if (onStart) onStart();
  if (!looping) {
    if (onComplete) sequence.OnComplete(std::move(onComplete));
    return;
  }
  // An endless sequence never completes, so the callback becomes a step in each pass. It must be
  // added before the Wait to come ahead of the pause: with 2 s of movement and an interval of 0.5
  // it runs at 2.5, and the pass ends at 2.6.
  if (onComplete) sequence.Call(std::move(onComplete));
  sequence.Wait(RestartDelay).SetLoops(-1);
  if (!onStart) return;
  // The first start was reported above; this covers the passes after it.
  sequence.OnLoop([this, onStart = std::move(onStart)] {
    if (sequence.IsRunning()) onStart();  // else no other pass follows
  });
}

void TweenAnimator::Build() {
  const TweenAnimationParams& p = *params;
  Object& object = Self();
  // Ends the previous run first, so that two sequences do not move the same object.
  sequence.Kill();
  sequence = Sequence();
  const auto add = [&](const Tween& step) { sequence.Insert(0, step); };

  if (p.useMoveTween) add(MoveTo(object, p.endPosition, p.moveDuration).From(p.startPosition).SetEase(p.ease));
  if (p.useRotateTween)
    add(RotateTo(object, p.endRotation, p.rotateDuration).From(p.startRotation).SetEase(p.rotateEase));
  if (p.useTurretRotateTween) {
    // Three equal legs: to the end angle, back, and there again. The ease bends all three as one.
    const float third = p.rotateDuration / 3;
    Sequence looks;
    looks.Append(RotateTo(object, p.endRotation, third))
        .Append(RotateTo(object, p.startRotation, third))
        .Append(RotateTo(object, p.endRotation, third))
        .SetEase(p.turretRotateEase);
    add(looks);
  }
  if (p.useScaleTween) add(ScaleTo(object, p.endScale, p.scaleDuration).From(p.startScale).SetEase(p.scaleEase));
  if (p.usePathTween && !p.pathPoints.empty()) {
    // A copy, so that shifting the points leaves those in `params` unchanged.
    std::vector<Vec3> points = p.pathPoints;
    // MoveAlong goes by world places here, so local points are shifted by where the object is now:
    // (1, 2) becomes (6, 2) for an object at (5, 0).
    if (p.useLocalPath)
      for (Vec3& point : points) point = point + object.Position();
    add(MoveAlong(object, points, p.pathDuration).SetEase(p.pathEase));
  }
  if (p.useShakePositionTween)
    add(ShakePosition(object, p.shakePositionStrength, p.shakePositionDuration, p.shakePositionVibrato,
                      p.shakePositionRandomness, p.shakePositionFadeOut)
            .SetEase(p.shakePositionEase));
  if (p.usePunchPositionTween)
    add(PunchPosition(object, p.punchPositionStrength, p.punchPositionDuration, p.punchPositionVibrato,
                      p.punchPositionElasticity)
            .SetEase(p.punchPositionEase));
  const auto fade = [&](auto& of) {
    add(FadeTo(of, p.endAlpha, p.fadeDuration).From(p.startAlpha).SetEase(p.fadeEase));
  };
  if (p.useFadeTween && image) fade(*image);
  if (p.useFadeTween && spriteRenderer) fade(*spriteRenderer);
  // The owner ends the sequence together with this component, which the loop handler in Play
  // reaches through `this`.
  sequence.Wait(p.loopInterval).SetOwner(*this);
}

}  // namespace Engine
