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
}  // namespace Engine

namespace UI {

/// Movements that begin together; each counts only with its `use…`. Angles are in degrees.
struct TweenAnimationParams {
  bool isLooping = false;
  /// Seconds of rest after each pass.
  float loopInterval = 0;

  bool useMoveTween = false;
  float moveDuration = 1;
  Engine::Vec3 startPosition, endPosition;
  Engine::Ease ease = Engine::Ease::Linear;

  bool useScaleTween = false;
  float scaleDuration = 1;
  Engine::Vec3 startScale{1, 1, 1}, endScale{1, 1, 1};
  Engine::Ease scaleEase = Engine::Ease::Linear;

  bool useRotateTween = false;
  float rotateDuration = 1, startRotation = 0, endRotation = 0;
  Engine::Ease rotateEase = Engine::Ease::Linear;
  /// There, back, and there again, as a turret looks about.
  bool useTurretRotateTween = false;
  Engine::Ease turretRotateEase = Engine::Ease::Linear;

  bool usePathTween = false;
  float pathDuration = 1;
  /// The points count from where the object is.
  bool useLocalPath = false;
  std::vector<Engine::Vec3> pathPoints;
  Engine::Ease pathEase = Engine::Ease::Linear;

  bool useShakePositionTween = false;
  float shakePositionDuration = 1;
  Engine::Vec3 shakePositionStrength{1, 1, 1};
  int shakePositionVibrato = 10;
  float shakePositionRandomness = 90;
  bool shakePositionFadeOut = true;
  Engine::Ease shakePositionEase = Engine::Ease::Linear;

  bool usePunchPositionTween = false;
  float punchPositionDuration = 1;
  Engine::Vec3 punchPositionStrength{1, 1, 1};
  int punchPositionVibrato = 10;
  float punchPositionElasticity = 1;
  Engine::Ease punchPositionEase = Engine::Ease::Linear;

  bool useFadeTween = false;
  float fadeDuration = 1, startAlpha = 1, endAlpha = 1;
  Engine::Ease fadeEase = Engine::Ease::Linear;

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
class TweenAnimator : public Engine::Component {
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
  void KillWithComplete() { sequence.Complete(); }

 private:
  void Build();

  Engine::Ref<Engine::Image> image;
  Engine::Ref<Engine::SpriteRenderer> spriteRenderer;
  const TweenAnimationParams* params = nullptr;
  Engine::Sequence sequence;
  BOOST_DESCRIBE_CLASS(TweenAnimator, (), (), (), (image, spriteRenderer, params))
};

}  // namespace UI
