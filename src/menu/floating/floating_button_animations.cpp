/*
 * Plays what a floating button shows when something was earned. FloatingButtonProgressAnimation
 * starts the flying pictures and the "+n" text together; when the flight reports its end, the
 * multiplier card may slide out and the icon plays its clip, and the end of that clip completes
 * the whole. The text and the card run on tweens of their own that nobody waits for. The flight,
 * the text and the card each kill their running tween and go back to rest before they start again,
 * so a restart doesn't begin halfway.
 */
#include "menu/floating/floating_button_animations.h"

#include <algorithm>
#include <cmath>

#include "app/global_save_data.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"
#include "menu/floating/floating_button_theme.h"

namespace UI {

COMPONENT(FloatingButtonSpineIconAnimation)
COMPONENT(FloatingButtonProgressParticleAnimation)
COMPONENT(FloatingButtonDiffText)
COMPONENT(FloatingButtonProgressAnimation)
COMPONENT(FloatingButtonMultiplierAnimation)

using Engine::Same;

namespace {
/// From the button towards the middle of the screen.
float Inwards(FloatingButtonSide side, float x) {
  // The sign is dropped first, so the side can be set repeatedly: 110 and -110 both give -110 on
  // the right and 110 on the left.
  return side == FloatingButtonSide::Right ? -std::abs(x) : std::abs(x);
}
}  // namespace

// The picture

void FloatingButtonSpineIconAnimation::OnCreate() {
  Listen(spineAnimation->Completed, [this](const std::string& ended) {
    // Ends of other clips, and ends after Stop, are ignored. The flag falls before SendComplete,
    // so a play begun from the callback keeps its own flag.
    if (ended == clip && std::exchange(isPlaying, false)) SendComplete();
  });
}

void FloatingButtonSpineIconAnimation::PlayAnimation(Data data, std::function<void()> onComplete) {
  // Data and callback are stored before the clip starts, as its end needs them.
  AFloatingButtonCustomAnimation::PlayAnimation(std::move(data), std::move(onComplete));
  isPlaying = true;
  spineAnimation->Play(clip);
}

void FloatingButtonSpineIconAnimation::Stop() {
  // The picture is put to rest only if this clip was under way, so a repeated Stop doesn't disturb
  // what else the player shows.
  if (std::exchange(isPlaying, false)) spineAnimation->Rest();
  AFloatingButtonCustomAnimation::Stop();
}

// What flies

void FloatingButtonProgressParticleAnimation::SetPicture(Engine::SpriteRef to) {
  // Without a picture the emitter keeps its present sprites, which may be those of the flight
  // before.
  if (to) itemParticle->Settings().sprites = {to};
}

void FloatingButtonProgressParticleAnimation::AnimateWithParams(const std::vector<float>& parameters) {
  Stop();
  // `at` throws on an empty list; a count below 1 becomes 1.
  const int items = std::max(1, static_cast<int>(parameters.at(0)));
  Engine::ParticleData& flight = itemParticle->Settings();
  // More pictures fly faster, up to three: about 2.17 for one, 3.08 for two, 4 for three or more.
  flight.speedUp = 1.25f + 2.75f * static_cast<float>(std::min(items, 3)) / 3;
  flight.duration = durationOfSingleItem * static_cast<float>(items);
  flight.bursts = {{0, {1, 1}, items, durationOfSingleItem}};
  // The coins go first, and several buttons don't speak all at once.
  const float pause =
      items == 1 ? Engine::Random::Shared().Range(1.6f, 2.0f) : Engine::Random::Shared().Range(1.2f, 1.4f);
  // The last picture starts one interval before `duration` ends and then needs its lifetime, all
  // shortened by the speed. Three pictures at 0.6 with a lifetime of 1 give (1.8 - 0.6 + 1) / 4 =
  // 0.55 seconds.
  const float lastArrives = (flight.duration - durationOfSingleItem + flight.lifetime.y) / flight.speedUp;

  Engine::Sequence steps;
  steps.Wait(pause).Call([this] {
    // The target is read after the pause, so the pictures head for where the button is by then.
    itemParticle->PullTo({Self().Position().x, Self().Position().y});
    itemParticle->Play();
  });
  steps.Wait(lastArrives).Call([this] {
    reachParticle->Play();
    SendComplete();
  });
  steps.SetOwner(*this);
  sequence = steps;
}

void FloatingButtonProgressParticleAnimation::Stop() {
  // Killed before the emitter is stopped, or a flight still in its pause would begin afterwards.
  sequence.Kill();
  Reset();
}

void FloatingButtonProgressParticleAnimation::Reset() { itemParticle->Stop(true); }

void FloatingButtonProgressParticleAnimation::SetSide(FloatingButtonSide side) {
  Engine::Object& start = itemParticle->Self();
  start.SetAnchoredPosition({Inwards(side, start.AnchoredPosition().x), start.AnchoredPosition().y});
}

// How much it was

void FloatingButtonDiffText::OnCreate() {
  // Has to be read before Rest, which writes this position back to the text.
  cachedDiffPos = diffText->Self().LocalPosition();
  Rest();
}

void FloatingButtonDiffText::OnDisable() {
  diffAnimSequence.Kill();
  Rest();
}

void FloatingButtonDiffText::Rest() {
  diffText->Self().SetActive(false);
  diffText->Self().SetLocalPosition(cachedDiffPos);
  diffText->Self().SetLocalScale({1, 1, 1});
}

void FloatingButtonDiffText::UpdateDiffText(int diffAmount, bool hasMultiplier) {
  constexpr float Rise = 36, Moving = 0.3f, Small = 0.65f;
  // The colour needs all three: a gain that may be multiplied, multipliers switched on, and a
  // level begun with one.
  const bool isGolden = hasMultiplier && Game::MultiplierBoosterRemoteConfig::IsMultiplierAvailable &&
                        Game::GlobalSaveData::MultiplierBooster.IsGameplayStartedWithMultiplier;
  diffAnimSequence.Kill();
  Rest();
  Engine::Object& text = diffText->Self();
  diffText->SetStyle(isGolden ? multipliedDiffVisualContent : defaultDiffVisualContent);
  diffText->SetText("+" + std::to_string(diffAmount));
  diffText->color.a = 0;
  text.SetActive(true);
  // Starts below its place, small and transparent; the first move brings it home, the second
  // carries it as far above.
  text.SetLocalPosition(cachedDiffPos - Engine::Vec3{0, Rise, 0});
  text.SetLocalScale({Small, Small, 1});

  Engine::Sequence steps;
  steps.Wait(0.4f);
  steps.Append(LocalMoveTo(text, {Same, cachedDiffPos.y, Same}, Moving).SetEase(animateEase));
  steps.Join(ScaleTo(text, 1, Moving).SetEase(animateEase)).Join(FadeTo(*diffText, 1, Moving));
  if (isGolden) steps.Call([this] { diffText2xParticle->Play(); });
  // Larger amounts stay longer, within limits: "+2" holds for 0.3 seconds and lasts 1.3 in all,
  // "+10" and more hold for 1.5 and last 2.5.
  steps.Wait(0.15f * static_cast<float>(std::clamp(diffAmount, 1, 10)));
  steps.Append(LocalMoveTo(text, {Same, cachedDiffPos.y + Rise, Same}, Moving).SetEase(animateEase));
  steps.Join(ScaleTo(text, Small, Moving).SetEase(animateEase)).Join(FadeTo(*diffText, 0, Moving));
  steps.OnComplete([this] { Rest(); }).SetOwner(*this);
  diffAnimSequence = steps;
}

void FloatingButtonDiffText::SetSide(FloatingButtonSide side) {
  Self().SetAnchoredPosition({Inwards(side, Self().AnchoredPosition().x), Self().AnchoredPosition().y});
}

// All of it

void FloatingButtonProgressAnimation::OnCreate() {
  Listen(progressParticleAnimation->OnComplete, [this] { OnParticleAnimationComplete(); });
}

void FloatingButtonProgressAnimation::PlayAnimation(Data data, std::function<void()> onComplete) {
  // `data` is copied, not moved, because it is read again below.
  AFloatingButtonCustomAnimation::PlayAnimation(data, std::move(onComplete));
  // Callers must pass a FloatingProgressAnimData that isn't null; another kind makes this cast
  // throw std::bad_cast.
  const auto& earned = dynamic_cast<const FloatingProgressAnimData&>(*data);
  progressParticleAnimation->SetPicture(earned.Picture);
  progressParticleAnimation->AnimateWithParams({static_cast<float>(earned.ProgressParticleAmount)});
  diffText->UpdateDiffText(earned.ProgressAmount, earned.HasMultiplier);
}

void FloatingButtonProgressAnimation::OnParticleAnimationComplete() {
  const auto* earned = dynamic_cast<const FloatingProgressAnimData*>(AnimData());
  if (multiplierAnimation && earned && earned->NewMultiplier > 0)
    multiplierAnimation->AnimateMultiplier(earned->NewMultiplier);
  // The clip gets no data of its own: whoever waits for the data is answered through this
  // animation's SendComplete.
  iconAnimation->PlayAnimation(nullptr, [this] { SendComplete(); });
}

void FloatingButtonProgressAnimation::Stop() {
  // The parts are stopped first, then the base ends this animation. The text and the card run on
  // and put themselves away.
  progressParticleAnimation->Stop();
  iconAnimation->Stop();
  AFloatingButtonCustomAnimation::Stop();
}

// The card

void FloatingButtonMultiplierAnimation::SetSide(FloatingButtonSide side) {
  Engine::Object& text = multiplierText->Self();
  text.SetAnchoredPosition({Inwards(side, text.AnchoredPosition().x), text.AnchoredPosition().y});
  // It is 0 until a side is set, which is also the resting place, so the card can't come out
  // before that.
  finalPositionWithSide = Inwards(side, finalPositionX);
}

void FloatingButtonMultiplierAnimation::ApplyTheme(const FloatingButtonThemeEntry& theme) {
  if (theme.multiplierBgSprite) card->SetSprite(theme.multiplierBgSprite);
}

void FloatingButtonMultiplierAnimation::AnimateMultiplier(int multiplier) {
  moveXAnimation.Kill();
  Rest();
  multiplierText->SetText("x" + std::to_string(multiplier));
  Engine::Object& moved = card->Self();
  moved.SetActive(true);
  Engine::Sequence steps;
  // With the default times the card is out for 0.35 + 1.5 + 0.3 = 2.15 seconds; `Same` leaves its
  // height alone.
  steps.Append(AnchorTo(moved, {finalPositionWithSide, Same}, showAnimationDuration).SetEase(showAnimationEase));
  steps.Wait(delayBetweenAnimations);
  steps.Append(AnchorTo(moved, {0, Same}, hideAnimationDuration).SetEase(hideAnimationEase));
  steps.OnComplete([this] { Rest(); }).SetOwner(*this);
  moveXAnimation = steps;
}

void FloatingButtonMultiplierAnimation::OnDisable() {
  moveXAnimation.Kill();
  Rest();
}

void FloatingButtonMultiplierAnimation::Rest() {
  card->Self().SetActive(false);
  card->Self().SetAnchoredPosition({0, card->Self().AnchoredPosition().y});
}

}  // namespace UI
