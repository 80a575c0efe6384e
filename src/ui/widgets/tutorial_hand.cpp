/*
 * Plays looping hand gestures that show the player what to do. OnEnable resets the pictures, takes
 * one pass from the subclass's MakeSequence, repeats it without end and keeps it so that OnDisable
 * can kill it. The passes move, scale and fade, but leave the position of the mark to Follow,
 * which copies it from the hand at every late update. Every pass but the eight's opens with
 * ResetImages, so each repeat starts from the same state.
 */
#include "ui/widgets/tutorial_hand.h"

#include <cmath>

#include "engine/canvas/image.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(TutorialTapWidget)
COMPONENT(TutorialHoldWidget)
COMPONENT(TutorialDragDropWidget)
COMPONENT(TutorialDragDrop)
COMPONENT(TutorialSwipeWidget)
COMPONENT(TutorialSliderWidget)
COMPONENT(TutorialEightWidget)

using Engine::Ease;
using Engine::FadeTo;
using Engine::LocalMoveTo;
using Engine::ScaleTo;

void TutorialHand::OnEnable() {
  ResetImages();
  const Engine::Sequence sequence = MakeSequence();
  sequence.SetOwner(*this).SetLoops(-1);
  tutorialSequence = sequence;
  // Puts what follows the hand in place at once instead of leaving it where it was until the next
  // late update.
  Follow();
}

void TutorialHand::OnDisable() { tutorialSequence.Kill(); }

void TutorialHand::Follow() {
  // The check lets the eight go without a mark; the other gestures need one.
  if (tapImage) tapImage->Self().SetLocalPosition(handImage->Self().LocalPosition());
}

void TutorialHand::ResetHand(float seen) {
  for (const auto& image : {handImage, tapImage}) {
    image->Self().SetLocalPosition({0, 0, 0});
    image->Self().SetLocalScale({1, 1, 1});
  }
  handImage->color.a = seen;
  tapImage->color.a = 0;
}

// Tap

void TutorialTapWidget::ResetImages() {
  handImage->Self().SetLocalScale({1, 1, 1});
  tapImage->Self().SetLocalScale({1, 1, 1});
  tapImage->color.a = 0;
}

Engine::Sequence TutorialTapWidget::MakeSequence() {
  Engine::Object &hand = handImage->Self(), &mark = tapImage->Self();
  const float half = animationTime / 2;
  Engine::Sequence sequence;
  // With the defaults a pass takes 2 s: 1.5 of rest, 0.25 pressing in, and 0.25 in which the hand
  // comes back while the mark doubles in size and fades.
  sequence.Call([this] { ResetImages(); })
      .Wait(pauseTime)
      .Append(ScaleTo(hand, 0.8f, half))
      .Call([this] { tapImage->color.a = 1; })
      .Append(FadeTo(*tapImage, 0, half).SetEase(Ease::InCubic))
      .Join(ScaleTo(mark, 2, half))
      .Join(ScaleTo(hand, 1, half));
  return sequence;
}

// Hold

void TutorialHoldWidget::ResetImages() {
  handImage->Self().SetLocalScale({1, 1, 1});
  tapImage->Self().SetLocalScale({0.75f, 0.75f, 1});
  tapImage->color.a = 0;
}

Engine::Sequence TutorialHoldWidget::MakeSequence() {
  Engine::Object &hand = handImage->Self(), &mark = tapImage->Self();
  // Four fades of a quarter of the hold go up, down, up and down, so the mark ends unseen; with a
  // hold of 2 s each takes 0.5 s.
  const auto pulse = FadeTo(*tapImage, 1, holdAnimationTime / 4);
  pulse.SetEase(Ease::InSine).SetLoops(4, Engine::Loop::Yoyo);
  // Two runs of half the hold last as long as the pulse, so each spans one brightening and one
  // dimming.
  const auto ring = ScaleTo(mark, 1.25f, holdAnimationTime / 2);
  ring.SetEase(Ease::Linear).SetLoops(2);
  Engine::Sequence sequence;
  sequence.Call([this] { ResetImages(); })
      .Wait(pauseTime)
      .Append(ScaleTo(hand, 0.8f, tapAnimationTime))
      .Join(pulse)
      .Join(ring)
      .Append(ScaleTo(hand, 1, tapAnimationTime));
  return sequence;
}

// Drag and drop

void TutorialDragDropWidget::ResetImages() {
  ResetHand(0);
  Engine::Image* carried = Carried();
  if (!carried) return;
  carried->Self().SetLocalPosition({0, 0, 0});
  carried->Self().SetLocalScale({1, 1, 1});
  carried->color.a = 0;
}

Engine::Sequence TutorialDragDropWidget::MakeSequence() {
  constexpr float CarriedAlpha = 0.75f;
  Engine::Object& hand = handImage->Self();
  Engine::Image* carried = Carried();
  // Pressing and letting go share this: scale 0.8 with alpha 1 goes down, scale 1 with alpha 0
  // comes up. A carried picture reaches 0.75 where the mark reaches 1.
  const auto touch = [&](const Engine::Sequence& sequence, float scale, float alpha) {
    sequence.Append(ScaleTo(hand, scale, tapAnimationTime));
    sequence.Join(FadeTo(*tapImage, alpha, tapAnimationTime).SetEase(Ease::InCubic));
    if (carried) sequence.Join(FadeTo(*carried, alpha * CarriedAlpha, tapAnimationTime).SetEase(Ease::InCubic));
  };
  Engine::Sequence sequence;
  // ResetImages hides the hand, so each pass has to show it again, and only after the reset.
  sequence.Call([this] {
    ResetImages();
    handImage->color.a = 1;
  });
  // The four waits are shares of one pauseTime: 0.35 + 0.15 + 0.15 + 0.35 = 1.
  sequence.Wait(pauseTime * 0.35f);
  touch(sequence, 0.8f, 1);
  sequence.Wait(pauseTime * 0.15f);
  // The target's place is read once, when the sequence is built, so a target that moves later
  // counts from the next OnEnable. It is a local position and fits only if hand and target share
  // the same parent space.
  sequence.Append(LocalMoveTo(hand, dropTarget->LocalPosition(), moveAnimationTime).SetEase(Ease::OutSine));
  sequence.Wait(pauseTime * 0.15f);
  touch(sequence, 1, 0);
  sequence.Wait(pauseTime * 0.35f);
  return sequence;
}

void TutorialDragDrop::SetTutorialCharacterImage(Engine::SpriteRef sprite) {
  tutorialCharacterImage->SetSprite(sprite);
}

void TutorialDragDrop::Follow() {
  TutorialHand::Follow();
  // The sequence only fades the carried picture; this is what makes it travel.
  tutorialCharacterImage->Self().SetLocalPosition(handImage->Self().LocalPosition());
}

// Swipe and slide

namespace {

Engine::Vec3 Towards(float degrees, float distance) {
  // The factor is pi / 180. An angle of 90 points straight up, and a negative distance goes the
  // opposite way, which the slider uses for its first end.
  const float angle = degrees * 0.0174533f;
  return {std::cos(angle) * distance, std::sin(angle) * distance, Engine::Same};
}

}  // namespace

void TutorialSwipeWidget::ResetImages() { ResetHand(1); }

Engine::Sequence TutorialSwipeWidget::MakeSequence() {
  Engine::Object& hand = handImage->Self();
  Engine::Sequence sequence;
  // The hand has faded out by the end of its move, so its jump back to the middle at the next
  // reset isn't seen as a movement.
  sequence.Call([this] { ResetImages(); })
      .Wait(pauseTime)
      .Append(ScaleTo(hand, 0.8f, tapAnimationTime))
      .Join(FadeTo(*tapImage, 1, tapAnimationTime).SetEase(Ease::InCubic))
      .Append(LocalMoveTo(hand, Towards(swipeAngle, swipeDistance), swipeAnimationTime))
      .Join(FadeTo(*handImage, 0, swipeAnimationTime).SetEase(Ease::InQuad))
      .Join(FadeTo(*tapImage, 0, swipeAnimationTime).SetEase(Ease::InQuad));
  return sequence;
}

void TutorialSliderWidget::ResetImages() { ResetHand(1); }

Engine::Sequence TutorialSliderWidget::MakeSequence() {
  Engine::Object& hand = handImage->Self();
  // The swing from end to end is twice as long as the way from the middle to an end, so it gets
  // two quarters. By default that is 0.45 + 0.9 + 0.45 s of movement and 0.2 s of rest, 2 s in
  // all.
  const float rest = slideAnimationTime / 10, quarter = (slideAnimationTime - rest) / 4;
  Engine::Sequence sequence;
  sequence.Call([this] { ResetImages(); })
      .Wait(pauseTime)
      .Append(ScaleTo(hand, 0.8f, tapAnimationTime))
      .Join(FadeTo(*tapImage, 1, tapAnimationTime).SetEase(Ease::InCubic))
      .Append(LocalMoveTo(hand, Towards(slideAngle, -slideDistance / 2), quarter).SetEase(Ease::OutSine))
      .Append(LocalMoveTo(hand, Towards(slideAngle, slideDistance / 2), 2 * quarter).SetEase(Ease::InOutSine))
      .Append(LocalMoveTo(hand, {0, 0, Engine::Same}, quarter).SetEase(Ease::InSine))
      .Wait(rest)
      .Append(ScaleTo(hand, 1, tapAnimationTime))
      .Join(FadeTo(*tapImage, 0, tapAnimationTime).SetEase(Ease::InCubic));
  return sequence;
}

// Eight

Engine::Sequence TutorialEightWidget::MakeSequence() {
  Engine::Sequence nothing;  // it goes by the game's clock
  nothing.Wait(animationTime);
  return nothing;
}

void TutorialEightWidget::Follow() {
  // Keeps the fraction of the current lap: with 2 s a lap, a clock at 5 s gives 0.5, half a turn.
  // animationTime must not be 0.
  const float turn = static_cast<float>(std::fmod(Engine::Time::Now() / animationTime, 1)) * 6.2831853f;
  const float depth = handImage->Self().LocalPosition().z;
  // The height swings twice as fast as the width, which crosses the path in the middle: after a
  // quarter turn x is at its widest while y is back at 0.
  handImage->Self().SetLocalPosition({std::sin(turn) * shapeSize.x, -std::sin(2 * turn) * shapeSize.y, depth});
  // Has to come after the move, since it copies the hand's new position to the mark.
  TutorialHand::Follow();
}

}  // namespace UI
