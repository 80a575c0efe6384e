#include "ui/widgets/tutorial_hand.h"

#include "engine/canvas/image.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(TutorialTapWidget)
COMPONENT(TutorialDragDrop)

using Engine::Ease;
using Engine::FadeTo;
using Engine::ScaleTo;

void TutorialHand::OnEnable() {
  ResetImages();
  const Engine::Sequence sequence = MakeSequence();
  sequence.SetOwner(*this).SetLoops(-1);
  tutorialSequence = sequence;
  Follow();
}

void TutorialHand::OnDisable() { tutorialSequence.Kill(); }

void TutorialHand::Follow() {
  if (tapImage) tapImage->Self().SetLocalPosition(handImage->Self().LocalPosition());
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
  sequence.Call([this] { ResetImages(); })
      .Wait(pauseTime)
      .Append(ScaleTo(hand, 0.8f, half))
      .Call([this] { tapImage->color.a = 1; })
      .Append(FadeTo(*tapImage, 0, half).SetEase(Ease::InCubic))
      .Join(ScaleTo(mark, 2, half))
      .Join(ScaleTo(hand, 1, half));
  return sequence;
}

// Drag and drop

void TutorialDragDrop::SetTutorialCharacterImage(Engine::SpriteRef sprite) {
  tutorialCharacterImage->SetSprite(sprite);
}

void TutorialDragDrop::ResetImages() {
  for (const auto& image : {handImage, tapImage, tutorialCharacterImage}) {
    image->Self().SetLocalPosition({0, 0, 0});
    image->Self().SetLocalScale({1, 1, 1});
    image->color.a = 0;
  }
}

void TutorialDragDrop::Follow() {
  TutorialHand::Follow();
  tutorialCharacterImage->Self().SetLocalPosition(handImage->Self().LocalPosition());
}

Engine::Sequence TutorialDragDrop::MakeSequence() {
  Engine::Object& hand = handImage->Self();
  Engine::Sequence sequence;
  sequence
      .Call([this] {
        ResetImages();
        handImage->color.a = 1;
      })
      .Wait(pauseTime * 0.35f)
      .Append(ScaleTo(hand, 0.8f, tapAnimationTime))
      .Join(FadeTo(*tapImage, 1, tapAnimationTime).SetEase(Ease::InCubic))
      .Join(FadeTo(*tutorialCharacterImage, 0.75f, tapAnimationTime).SetEase(Ease::InCubic))
      .Wait(pauseTime * 0.15f)
      .Append(Engine::LocalMoveTo(hand, dropTarget->LocalPosition(), moveAnimationTime).SetEase(Ease::OutSine))
      .Wait(pauseTime * 0.15f)
      .Append(ScaleTo(hand, 1, tapAnimationTime))
      .Join(FadeTo(*tapImage, 0, tapAnimationTime).SetEase(Ease::InCubic))
      .Join(FadeTo(*tutorialCharacterImage, 0, tapAnimationTime).SetEase(Ease::InCubic))
      .Wait(pauseTime * 0.35f);
  return sequence;
}

}  // namespace UI
