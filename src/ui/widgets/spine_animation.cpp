/*
 * Three ways to run clips on a skeleton graphic. The first plays a clip on request, then goes back
 * to its first frame and reports the end; the second does what its caller asks and adds haptics
 * and sound to what happens in a clip; the third leads from an opening clip into a looping one.
 * Each subscribes to the graphic at creation.
 */
#include "ui/widgets/spine_animation.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"

namespace UI {

COMPONENT(SpineAnimation)
COMPONENT(BasicUISpineAnimator)
COMPONENT(UISpineAnimator)

// One thing when asked

void SpineAnimation::OnCreate() {
  Listen(skeletonGraphic->Completed, &SpineAnimation::SetCurrentAnimPose);
  SetCurrentAnimPose();
}

void SpineAnimation::SetCurrentAnimPose() {
  const std::string clip = AnimationName();
  if (!clip.empty()) skeletonGraphic->ShowFirst(clip);
  // Only a clip begun by Play, and not stopped or reset since, is reported. The flag is cleared
  // before SendComplete, so that a Play made in answer keeps its own.
  if (std::exchange(isPlaying, false)) SendComplete();
}

void SpineAnimation::Play(std::string clip) {
  skeletonGraphic->Play(clip);
  isPlaying = true;
}

void SpineAnimation::Stop() {
  skeletonGraphic->SetFrozen(true);
  // Here as in Reset, a clip that is broken off must not be reported as complete.
  isPlaying = false;
}

void SpineAnimation::Reset() {
  skeletonGraphic->Rest();
  isPlaying = false;
}

void SpineAnimation::UpdateAnim(std::string clip) {
  // Read before the clip is switched, so that GoTo can bring the new one to the same moment,
  // whether it plays or stands.
  const float elapsed = skeletonGraphic->Elapsed();
  if (isPlaying)
    skeletonGraphic->Play(clip);
  else
    skeletonGraphic->ShowFirst(clip);
  skeletonGraphic->GoTo(elapsed);
}

// Whatever it is told

void BasicUISpineAnimator::OnCreate() {
  Listen(skeletonGraphic->Happened, [this] {
    // The flag governs the sound as well as the haptics.
    if (!isHapticEnabled) return;
    Game::HapticHelper::Play(0.16f, 0.85f);
    Game::PlaySound(audioOnEventTrigger);
  });
}

float BasicUISpineAnimator::PlaySpineAnimation(std::string_view clip, float timeScale) {
  // The calls that show a clip activate the graphic first, so that a hidden one is seen again;
  // StopSpineAnimation doesn't hide it.
  skeletonGraphic->Self().SetActive(true);
  return skeletonGraphic->Play(clip, {.speed = timeScale});
}

void BasicUISpineAnimator::ForceFreezeToFirstFrame(std::string_view clip) {
  skeletonGraphic->Self().SetActive(true);
  skeletonGraphic->ShowFirst(clip);
}

void BasicUISpineAnimator::ForceFreezeToLastFrame(std::string_view clip) {
  skeletonGraphic->Self().SetActive(true);
  skeletonGraphic->ShowLast(clip);
}

void BasicUISpineAnimator::StopSpineAnimation() {
  // A graphic that isn't playing is left in its pose.
  if (skeletonGraphic && skeletonGraphic->IsPlaying()) skeletonGraphic->Rest();
}

void BasicUISpineAnimator::SetSkinName(std::string_view name) { skeletonGraphic->SetSkin(name); }

// In, then for ever

void UISpineAnimator::OnCreate() {
  Listen(skeletonGraphic->Completed, [this](const std::string& clip) {
    // The signal comes for the loop's clip, too, so the name is compared: only the opening clip
    // leads into the loop.
    if (clip == initialAnimRef && !loopingAnimRef.empty()) skeletonGraphic->Play(loopingAnimRef, {.loop = true});
  });
  // Until something is played, the opening clip's last frame is shown, or the loop's where there
  // is no opening.
  const std::string& first = initialAnimRef.empty() ? loopingAnimRef : initialAnimRef;
  if (!first.empty()) skeletonGraphic->ShowLast(first);
}

void UISpineAnimator::OnEnable() {
  if (playOnEnable) PlaySpineAnimation();
}

void UISpineAnimator::PlaySpineAnimation() {
  // With both names set only the opening starts here, and the listener made in OnCreate adds the
  // loop. With neither, nothing is played.
  if (!initialAnimRef.empty())
    skeletonGraphic->Play(initialAnimRef);
  else if (!loopingAnimRef.empty())
    skeletonGraphic->Play(loopingAnimRef, {.loop = true});
}

void UISpineAnimator::StopSpineAnimation() {
  if (skeletonGraphic) skeletonGraphic->Rest();
}

}  // namespace UI
