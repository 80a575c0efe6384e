#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <vector>

#include "engine/core/component.h"
#include "engine/data/data_asset.h"
#include "engine/motion/tween.h"

namespace Engine {

class Image;
class SpriteRenderer;

/// Movements that begin together; each counts only with its `use…`. Angles are in degrees.
struct TweenAnimationParams {
  bool isLooping = false;
  /// Seconds of rest after each pass.
  float loopInterval = 0;

  bool useMoveTween = false;
  float moveDuration = 1;
  Vec3 startPosition, endPosition;
  Ease ease = Ease::Linear;

  bool useScaleTween = false;
  float scaleDuration = 1;
  Vec3 startScale{1, 1, 1}, endScale{1, 1, 1};
  Ease scaleEase = Ease::Linear;

  bool useRotateTween = false;
  float rotateDuration = 1, startRotation = 0, endRotation = 0;
  Ease rotateEase = Ease::Linear;
  /// There, back, and there again, as a turret looks about.
  bool useTurretRotateTween = false;
  Ease turretRotateEase = Ease::Linear;

  bool usePathTween = false;
  float pathDuration = 1;
  /// The points count from where the object is.
  bool useLocalPath = false;
  std::vector<Vec3> pathPoints;
  Ease pathEase = Ease::Linear;

  bool useShakePositionTween = false;
  float shakePositionDuration = 1;
  Vec3 shakePositionStrength{1, 1, 1};
  int shakePositionVibrato = 10;
  float shakePositionRandomness = 90;
  bool shakePositionFadeOut = true;
  Ease shakePositionEase = Ease::Linear;

  bool usePunchPositionTween = false;
  float punchPositionDuration = 1;
  Vec3 punchPositionStrength{1, 1, 1};
  int punchPositionVibrato = 10;
  float punchPositionElasticity = 1;
  Ease punchPositionEase = Ease::Linear;

  bool useFadeTween = false;
  float fadeDuration = 1, startAlpha = 1, endAlpha = 1;
  Ease fadeEase = Ease::Linear;

  BOOST_DESCRIBE_CLASS(TweenAnimationParams, (),
                       (isLooping, loopInterval, useMoveTween, moveDuration, startPosition, endPosition, ease,
                        useScaleTween, scaleDuration, startScale, endScale, scaleEase, useRotateTween,
                        rotateDuration, startRotation, endRotation, rotateEase, useTurretRotateTween,
                        turretRotateEase, usePathTween, pathDuration, useLocalPath, pathPoints, pathEase,
                        useShakePositionTween, shakePositionDuration, shakePositionStrength, shakePositionVibrato,
                        shakePositionRandomness, shakePositionFadeOut, shakePositionEase, usePunchPositionTween,
                        punchPositionDuration, punchPositionStrength, punchPositionVibrato, punchPositionElasticity,
                        punchPositionEase, useFadeTween, fadeDuration, startAlpha, endAlpha, fadeEase),
                       (), ())
};

/// Moves its object as such a description says.
class TweenAnimator : public Component {
 public:
  using Call = std::function<void()>;

  /// None: it only calls back.
  void Initialize(const TweenAnimationParams* to) { params = to; }
  /// `onStart` and `onComplete` are heard at every pass of one that loops.
  void Play(bool looping, Call onComplete = {}, Call onStart = {});
  void Pause() { sequence.Pause(); }
  /// Leaves everything where it is.
  void Stop() { sequence.Kill(); }
  /// Jumps to the end, and calls back.
  void KillWithComplete() { sequence.Complete(true); }

 private:
  void Build();

  Ref<Image> image;
  Ref<SpriteRenderer> spriteRenderer;
  const TweenAnimationParams* params = nullptr;
  Sequence sequence;
  BOOST_DESCRIBE_CLASS(TweenAnimator, (), (), (), (image, spriteRenderer, params))
};

}  // namespace Engine
