/*
 * Shows a waiting character in the tray, who can hop in, be picked, fly to a seat and collapse
 * when hidden. A press only raises OnCharacterPicked; PickCharacter hides the picture and sends
 * its place and size, and UnPickCharacter brings it back. The hop moves the picture's parent, the
 * flight the picture, the highlight the whole item. Whoever interrupts one has to leave its object
 * at rest, through Complete or PutPictureBack.
 */
#include "level/gameplay/character_list_item.h"

#include <cmath>

#include "app/audio_manager.h"
#include "app/character_names.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/motion/particles.h"
#include "level/core/gameplay_signals.h"

namespace UI {

COMPONENT(CharacterListItem)

using Engine::Dispatch;
using Engine::Ease;
using Engine::Vec2;

void CharacterListItem::Initialize(Engine::LinearLayout& inLayout, Engine::SpriteRef picture,
                                   const std::string& name, int number) {
  StoryListItem::Initialize(inLayout);
  id = number;
  Self().SetName("Character" + std::to_string(id));
  characterImage->SetSprite(picture);
  Game::ShowName(*characterName, name);
  Show();
}

// Takes back what the collapse leaves behind: an inactive item with a narrowed width.
void CharacterListItem::ResetItem() {
  Self().SetActive(false);
  Self().SetLocalScale({1, 1, 1});
  Self().SetSize(realSize);
}

void CharacterListItem::Show() {
  StoryListItem::Show();
  canvasGroup->alpha = 1;
  canvasGroup->blocksTouches = true;
  UnPickCharacter();
}

void CharacterListItem::Hide(bool withAnimation, bool isFromSave) {
  isItemActive = false;
  canvasGroup->blocksTouches = false;
  // Complete brings the highlight and the hop to their end states. The flight is killed instead,
  // so PutPictureBack has to fetch the picture from midway.
  highlightTween.Complete();
  arrival.Complete();
  autoSeatSequence.Kill();
  PutPictureBack();
  StoryListItem::Hide(withAnimation, isFromSave);
  if (!withAnimation) Dispatch<CharacterListItemAnimationCompleted>();
}

void CharacterListItem::PlayScaleAnimation(bool isInstant) {
  StoryListItem::PlayScaleAnimation(isInstant);
  scaleSequence.Kill();
  scaleSequence = Engine::Sequence();
  // The spacing of the list may change on the way.
  scaleSequence.Append(Engine::Animate(*this, 0.0, 1, 0.3f, [this](double part) {
                         const float width = Engine::Lerp(realSize.x, CollapsedSize(), static_cast<float>(part));
                         Self().SetSize({width, realSize.y});
                       }).SetEase(Ease::InSine));
  scaleSequence.SetOwner(*this).OnComplete([this] {
    Self().SetActive(false);
    Dispatch<CharacterListItemAnimationCompleted>();
  });
}

// Picking

void CharacterListItem::OnPointerDown(const Engine::PointerEvent&) {
  if (isItemActive) OnCharacterPicked(*this);
}

void CharacterListItem::PickCharacter() {
  // Ends the hop first, so that the place is measured at rest and not halfway up.
  arrival.Complete();
  const Engine::Object& picture = characterImage->Self();
  const Engine::ScreenCanvas& canvas = Engine::ScreenCanvas::Get();
  // From the picture to the world and back into the canvas. Corners (10, 20) and (110, 170) there
  // become a rectangle at (10, 20), 100 wide and 150 high; the middle is sent in screen
  // coordinates instead.
  const Engine::Transform2D toCanvas = canvas.Self().ToWorld().Inverse() * picture.ToWorld();
  const Engine::Rect rect = picture.LocalRect();
  const Vec2 low = toCanvas.Apply(rect.Min()), high = toCanvas.Apply(rect.Max());
  const Vec2 middle = canvas.ScreenCamera().WorldToScreen(picture.ToWorld().Apply(rect.Center()));
  isItemActive = false;
  characterImage->SetEnabled(false);
  Dispatch<CharacterPicked>(id, Engine::Rect{low.x, low.y, high.x - low.x, high.y - low.y}, Engine::Vec3(middle));
}

void CharacterListItem::UnPickCharacter() {
  PutPictureBack();
  characterImage->SetEnabled(true);
  isItemActive = true;
}

void CharacterListItem::HighlightCharacter() {
  // Completing the old tween resets the scale through its handler. Four yoyo loops of 0.15 seconds
  // go up, down, up, down: 0.6 seconds, ending at 1.
  highlightTween.Complete();
  highlightTween = Engine::ScaleTo(Self(), 1.15f, 0.15f).SetLoops(4, Engine::Loop::Yoyo);
  highlightTween.OnComplete([this] { Self().SetLocalScale({1, 1, 1}); });
}

void CharacterListItem::Arrive(float delay) {
  constexpr float Seconds = 0.2f, Height = 120;
  // Must come before home is read: a hop in progress would give a false home, and the place would
  // stay shifted.
  arrival.Complete();
  // The picture itself may take off for its seat meanwhile.
  Engine::Object& place = *characterImage->Self().Parent();
  const Vec2 home = place.AnchoredPosition();
  place.SetLocalScale({0, 0, 1});
  place.SetAnchoredPosition({home.x, home.y - Height});
  arrival = Engine::Sequence();
  // With a delay of 0.5 the place waits at scale 0, is full size at 0.6 and home at 0.7 seconds.
  arrival.Wait(delay)
      .Append(Engine::AnchorTo(place, home, Seconds).SetEase(Ease::OutBack))
      .Join(Engine::ScaleTo(place, 1, Seconds / 2).SetEase(Ease::OutSine));
  arrival.SetOwner(*this);
}

// The flight

void CharacterListItem::PutPictureBack() {
  Engine::Object& picture = characterImage->Self();
  picture.SetAnchoredPosition({0, 0});
  picture.SetLocalScale({1, 1, 1});
  SetPictureAbove(false);
  // The trail is optional, so steps that don't concern it belong above this return.
  if (!autoSeatTrailParticle) return;
  autoSeatTrailParticle->Stop(true);
  autoSeatTrailParticle->Self().SetActive(false);
}

void CharacterListItem::SetPictureAbove(bool above) {
  if (characterImageCanvas) characterImageCanvas->ownOrder = above;
}

void CharacterListItem::PlayAutoSeatAnimation(Vec2 seat, float levelScaleRatio, Engine::Completion<> onComplete) {
  Engine::Object& picture = characterImage->Self();
  const Vec2 from = Vec2(picture.Position());
  // Grows slowly with distance: 8 gives about 1.99, so the two legs take about 0.74 and 0.25
  // seconds, and eight times as far takes only about twice as long.
  const float seconds = std::pow((seat - from).Length(), 0.33f);
  SetPictureAbove(true);
  canvasGroup->blocksTouches = false;
  autoSeatSequence.Kill();
  autoSeatSequence = Engine::Sequence();
  // The first leg covers nine tenths of the way while the picture swells; the second drops it onto
  // the seat at a smaller scale.
  autoSeatSequence.Wait(0.15f)
      .Append(Engine::MoveTo(picture, {seat - (seat - from) * 0.1f, Engine::Same}, 0.375f * seconds)
                  .SetEase(Ease::OutSine))
      .Join(Engine::ScaleTo(picture, 1.65f * levelScaleRatio, 0.375f * seconds).SetEase(Ease::OutSine))
      .Call([] { Game::PlaySound(Game::AudioData{"auto_seat"}); })
      .Append(Engine::MoveTo(picture, {seat, Engine::Same}, 0.125f * seconds).SetEase(Ease::InQuad))
      .Join(Engine::ScaleTo(picture, 1.1f * levelScaleRatio, 0.125f * seconds).SetEase(Ease::InQuad));
  if (autoSeatTrailParticle) {
    autoSeatTrailParticle->Self().SetActive(true);
    autoSeatTrailParticle->Play();
  }
  // Whoever hides the item lets go of the completion, and so answers it.
  autoSeatSequence.SetOwner(*this).OnComplete([this, onComplete] {
    // The picture itself stays at the seat until PutPictureBack. The completion comes last, when
    // the item takes touches again.
    SetPictureAbove(false);
    canvasGroup->blocksTouches = true;
    if (autoSeatTrailParticle) autoSeatTrailParticle->Self().SetActive(false);
    onComplete();
  });
}

}  // namespace UI
