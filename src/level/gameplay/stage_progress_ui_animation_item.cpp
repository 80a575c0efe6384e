/*
 * Draws one point of a level's stage progress: a circle, with an optional line leading to it and
 * an optional particle burst. SetDifficulty dresses these parts from the colour asset, Set jumps
 * to full or empty, and PlayFillAnimation returns a sequence that moves there over time. Line
 * amount and circle scale share one range, where 0 is empty and 1 is full.
 */
#include "level/gameplay/stage_progress_ui_animation_item.h"

#include "engine/canvas/image.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"

namespace UI {

RECORD(StageProgressColoringSo::Unit)
DATA_ASSET(StageProgressColoringSo)
COMPONENT(StageProgressUIAnimationItem)

void StageProgressUIAnimationItem::SetShown(bool to) {
  Self().SetActive(to);
  if (lineImage) lineImage->Self().Parent()->SetActive(to);
}

void StageProgressUIAnimationItem::SetDifficulty(Game::LevelDifficulty difficulty) {
  const auto* unit = coloringSo ? coloringSo->unitColoring.Find(difficulty) : nullptr;
  if (!unit)
    return Engine::Log::Error("no stage colours for the difficulty " + std::string(Engine::NameOf(difficulty)));
  circleImage->SetSprite(unit->circleSprite);
  if (lineImage) lineImage->SetSprite(unit->lineSprite);
  if (fillParticle) fillParticle->Settings().colors = {unit->particleColor};
}

void StageProgressUIAnimationItem::SetCircle(float scale) {
  circleImage->Self().SetLocalScale({scale, scale, scale});
}

void StageProgressUIAnimationItem::Set(bool full) {
  if (lineImage) lineImage->fillAmount = full ? 1.f : 0.f;
  SetCircle(full ? 1 : 0);
}

Engine::Sequence StageProgressUIAnimationItem::PlayFillAnimation(bool isFill, const Pace& pace) {
  const float to = isFill ? 1.f : 0.f;
  Engine::Object& circle = circleImage->Self();
  const Engine::Tween grow = Engine::ScaleTo(circle, to, pace.circleDuration).SetEase(pace.circleEase);
  Engine::Sequence all;
  all.SetOwner(*this);
  // Emptying runs backwards: the circle shrinks first and the line joins at 80% of that time. With
  // a circleDuration of 0.5 the line starts at 0.4, so the two overlap.
  if (!isFill) {
    all.Append(grow);
    if (lineImage)
      all.Insert(0.8f * pace.circleDuration,
                 Engine::Animate(lineImage, lineImage->fillAmount, to, pace.lineDuration).SetEase(pace.lineEase));
    return all;
  }
  if (lineImage)
    all.Append(Engine::Animate(lineImage, lineImage->fillAmount, to, pace.lineDuration).SetEase(pace.lineEase));
  // The flag belongs to this callback, so the burst plays at most once per sequence. For a uniform
  // scale s the measured length is s times the root of 3, so a threshold of 0.8 is passed at a
  // scale of about 0.46.
  grow.OnUpdate([this, played = false]() mutable {
    // The length of all three sides of the scale.
    if (played || circleImage->Self().LocalScale().x * 1.7320508f <= particlePlayScaleThreshold) return;
    played = true;
    if (fillParticle) fillParticle->Play();
  });
  all.Append(grow);
  return all;
}

}  // namespace UI
