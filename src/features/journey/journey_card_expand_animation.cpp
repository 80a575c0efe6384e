/*
 * Lays out a card and animates it in two stages. OnCreate records where the parts stand,
 * Initialize puts them back for a new picture, PlayLanding brings the card to full size, and
 * PlayExpand grows it until it covers this object's area. The stages share one stored tween, and
 * isGrowing, set by PlayExpand and cleared by Initialize, decides whether a change of the rect
 * lays the parts out again.
 */
#include "features/journey/journey_card_expand_animation.h"

#include <algorithm>

#include "app/audio_manager.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "menu/menu_scenery.h"

namespace UI {

COMPONENT(JourneyCardExpandAnimation)

using Engine::Ease;
using Engine::Vec2;

namespace {

constexpr float ExpandFrom = 0.2f, ExpandSeconds = 0.7f;
/// From above the title to below the button.
constexpr float WholeHeight = 1650;

}  // namespace

void JourneyCardExpandAnimation::OnCreate() {
  // PutInPlace computes from these records and not from the present positions, so repeating it
  // doesn't add up.
  for (const auto& object : {bgRect, frameMaskRect, frameRect, imageRect, episodeTitleRect, buttonRect})
    places.push_back({object, object->AnchoredPosition(), object->Size()});
  imageScale = imageRect->LocalScale();
}

void JourneyCardExpandAnimation::Initialize(Engine::SpriteRef picture, const std::string& nameTerm) {
  // Killed first, or a running tween would write over the values set below.
  sequence.Kill();
  image->SetSprite(picture);
  nameText->SetTerm(nameTerm);
  // PlayExpand fades the name to 0, so a card used again needs it back.
  nameText->color.a = 1;
  isGrowing = false;
  PutInPlace();
  imageRect->SetLocalScale(imageScale);
  // PlayLanding sets no start of its own: it grows these two from 0.8 to 1.
  for (const auto& object : {bgRect, episodeTitleRect}) object->SetLocalScale({0.8f, 0.8f, 1});
}

void JourneyCardExpandAnimation::PutInPlace() {
  // At a height of 1450, 200 is lacking: the title moves down by 100, the button up by 100, and
  // the background and both frames lose 200 in height. The picture keeps its size. From 1650 on,
  // everything stands as recorded.
  const float lacking = std::max(0.f, WholeHeight - Self().Size().y);
  for (const Place& place : places) {
    const bool isTitle = place.object == episodeTitleRect, isButton = place.object == buttonRect;
    const float closer = isTitle ? -lacking / 2 : isButton ? lacking / 2 : 0;
    const bool isPicture = place.object == imageRect;
    place.object->SetAnchoredPosition(place.position + Vec2{0, closer});
    place.object->SetSize(place.size - Vec2{0, isTitle || isButton || isPicture ? 0 : lacking});
  }
}

Engine::Tween JourneyCardExpandAnimation::PlayLanding() {
  Engine::Sequence landing;
  landing.Append(ScaleTo(*bgRect, 1, 0.45f).SetEase(Ease::OutBack))
      .Join(ScaleTo(*episodeTitleRect, 1, 0.45f).SetEase(Ease::OutBack));
  landing.SetOwner(*this);
  return sequence = landing;
}

/// Covers the whole screen, and so much beyond it.
Engine::Tween JourneyCardExpandAnimation::Fill(Engine::Object& object, Vec2 beyond) const {
  return SizeTo(object, Self().Size() + beyond, ExpandSeconds).SetEase(Ease::InBack, 1.4f);
}

Engine::Tween JourneyCardExpandAnimation::PlayExpand() {
  // From here on a change of the rect no longer calls PutInPlace, which would pull the parts back
  // to card size while they grow.
  isGrowing = true;
  const Vec2 toMiddle = -bgRect->AnchoredPosition();
  Engine::Sequence expand;
  expand.Append(ScaleTo(*episodeTitleRect, 0, 0.4f).SetEase(Ease::InBack, 1.4f))
      .Join(FadeTo(*nameText, 0, 0.3f))
      .InsertCall(ExpandFrom, [] { Game::PlaySound(Game::AudioEnum::JourneyEnvToMenu); })
      .Insert(ExpandFrom, Fill(*bgRect, {160, 400}))
      .Insert(ExpandFrom, Fill(*frameRect, {120, 120}))
      .Insert(ExpandFrom, Fill(*frameMaskRect, {}))
      .Insert(ExpandFrom, AnchorTo(*bgRect, bgRect->AnchoredPosition() + toMiddle, ExpandSeconds))
      .Insert(ExpandFrom, AnchorTo(*frameMaskRect, {}, ExpandSeconds))
      .Insert(ExpandFrom, AnchorTo(*frameRect, {}, ExpandSeconds))
      // The picture ends where the menu has it.
      .Insert(ExpandFrom, AnchorTo(*imageRect, {0, MenuScenery::MiddleAbove(Self().Size().y)}, ExpandSeconds)
                              .SetEase(Ease::InCubic))
      .Insert(ExpandFrom, ScaleTo(*imageRect, MenuScenery::Scale(), ExpandSeconds).SetEase(Ease::InCubic));
  expand.SetOwner(*this);
  return sequence = expand;
}

}  // namespace UI
