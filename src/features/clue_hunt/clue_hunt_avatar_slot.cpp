/*
 * Builds the tween sequences that sink, lift and fade one character's card, with sounds and
 * haptics at set points. Each animation first completes the one in `running`, so that it starts
 * from a settled state, and Run keeps the new one in its place. Heights are offsets from
 * `initialCardPos`, with 0 as the resting height. `isRuledOut` is the card's own copy of its
 * state, and it decides whether the card can be tapped and whether the mark is shown.
 */
#include "features/clue_hunt/clue_hunt_avatar_slot.h"

#include "app/audio_manager.h"
#include "app/optimized_haptic_helper.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/clue_hunt/clue_hunt_event_data.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(ClueHuntAvatarSlot)

using Engine::Ease;
using Engine::Sequence;
using Engine::Tween;
using Game::AudioEnum;

namespace {

/// Where the card is, seen from its place.
constexpr float RuledOut = -125, OutOfSight = -170;

void PulseHigh() { Game::OptimizedHapticHelper::Play(0.1936f, 0.48f, 1, 0); }
void PulseMid() { Game::OptimizedHapticHelper::Play(0.2916f, 1, 1, 0); }

}  // namespace

void ClueHuntAvatarSlot::OnCreate() { Listen(avatarButton->Clicked, &ClueHuntAvatarSlot::Bounce); }

void ClueHuntAvatarSlot::Initialize(int avatarId, Engine::SpriteRef avatarSprite, bool ruledOut, bool isNextLevel) {
  // Killed rather than completed, since every value it was heading for is set anew below.
  running.Kill();
  id = avatarId;
  isRuledOut = ruledOut;
  avatarImage->SetSprite(avatarSprite);
  successParticle->Stop(true);
  SetLook(Look::Normal);
  // Needs `isRuledOut` to be set already, as ShowAt reads it for the mark. A card that left
  // earlier is placed at -125 and transparent, just as DisableAvatarSlot leaves it.
  ShowAt(isNextLevel ? OutOfSight : isRuledOut ? RuledOut : 0, isRuledOut ? 0 : 1);
  // PlayNextLevelAnim fades the cushion in again.
  if (isNextLevel) bottomHub->color.a = 0;
  SetInteractable(!isNextLevel);
}

// A ruled-out card stays off whatever is asked, so the whole area can be switched on at once.
void ClueHuntAvatarSlot::SetInteractable(bool to) { avatarButton->SetInteractable(to && !isRuledOut); }

// How it looks

void ClueHuntAvatarSlot::SetLook(Look look) {
  const bool isSuccess = look == Look::Success;
  bottomHub->SetSprite(isSuccess ? successBottomHubSprite : defaultBottomHubSprite);
  characterCardImage->SetSprite(isSuccess ? successCharacterCardSprite : defaultCharacterCardSprite);
  characterCardInsideImage->SetSprite(isSuccess ? successCharacterCardInsideSprite
                                                : defaultCharacterCardInsideSprite);
}

void ClueHuntAvatarSlot::ShowAt(float offset, float alpha) {
  characterCardParentTr->SetAnchoredPosition({0, initialCardPos + offset});
  for (const auto& image : {bottomHub, characterCardImage, characterCardInsideImage, avatarImage})
    image->color.a = alpha;
  goneImage->color.a = isRuledOut ? 1 : 0;
}

void ClueHuntAvatarSlot::Fade(const Sequence& sequence, float at, float alpha, float seconds) {
  for (const auto& image : {bottomHub, characterCardImage, characterCardInsideImage, avatarImage})
    sequence.Insert(at, Engine::FadeTo(*image, alpha, seconds).SetEase(Ease::InOutSine));
}

// How it moves

Tween ClueHuntAvatarSlot::MoveCard(float offset, float seconds, Ease ease) const {
  return Engine::AnchorTo(*characterCardParentTr, {Engine::Same, initialCardPos + offset}, seconds).SetEase(ease);
}

Tween ClueHuntAvatarSlot::Run(const Sequence& sequence) {
  sequence.SetOwner(*this);
  return running = sequence;
}

Tween ClueHuntAvatarSlot::DisableAvatarSlot(float delay) {
  running.Complete();
  // Set before the wait, not when the card has sunk, so that the area doesn't pick this card again
  // in the meantime.
  isRuledOut = true;
  SetInteractable(false);
  const float start = 1 + delay;  // the answer is read first
  Sequence sequence;
  // Without a delay the card rises by 10 until 1.1 seconds, drops to -140 by 1.32, swings back to
  // -110 and rests at -125 at 1.54. The inserted fades count from the start of the sequence, so
  // the card is already transparent at 1.2.
  sequence.Wait(start).Append(MoveCard(10, 0.1f)).Append(MoveCard(-140, 0.22f)).Call(&PulseHigh);
  sequence.Append(MoveCard(-110, 0.11f)).Append(MoveCard(RuledOut, 0.11f));
  Fade(sequence, start, 0, 0.2f);
  sequence.InsertCall(start + 0.2f, [] { Game::PlaySound(AudioEnum::ClueHuntCharacterClosed); });
  sequence.Insert(start + 0.1f, Engine::FadeTo(*goneImage, 1, 0.25f));
  return Run(sequence);
}

Tween ClueHuntAvatarSlot::FadeCard() {
  running.Complete();
  Sequence sequence;
  // Changes only the alpha; the card isn't ruled out by this, and DisableAvatarSlot later fades it
  // from here to 0.
  Fade(sequence, 0, 0.35f, 0.5f);
  return Run(sequence);
}

Tween ClueHuntAvatarSlot::PlaySuccessAnim() {
  running.Complete();
  SetInteractable(false);
  Sequence sequence;
  sequence.Wait(0.025f).Append(MoveCard(-45, 0.25f, Ease::OutCubic)).Call([] {
    Game::PlaySound(AudioEnum::ClueHuntCharacterOpened);
    PulseHigh();
  });
  // Swings around the resting height in shrinking steps: 35, -17.5, 12.5, -7.5, 5.5, 0. The golden
  // look follows at about 0.99 seconds, when the card is still.
  sequence.Append(MoveCard(35, 0.15f, Ease::OutSine)).Append(MoveCard(-17.5f, 0.12f)).Call(&PulseMid);
  sequence.Append(MoveCard(12.5f, 0.12f)).Append(MoveCard(-7.5f, 0.09f)).Call(&PulseMid);
  sequence.Append(MoveCard(5.5f, 0.09f)).Append(MoveCard(0, 0.09f)).Call(&PulseMid).Wait(0.05f);
  sequence.Call([this] {
    SetLook(Look::Success);
    successParticle->Play();
    PulseHigh();
    Game::PlaySound(AudioEnum::ClueHuntCorrectCharacterReveal);
  });
  return Run(sequence);
}

Tween ClueHuntAvatarSlot::PlayPreNextLevelAnim() {
  running.Complete();
  SetInteractable(false);
  Sequence sequence;
  sequence.Append(MoveCard(OutOfSight, 0.3f));
  // The mark goes as well, so that the place is empty whether or not its card had left before.
  for (const auto& image : {bottomHub, goneImage}) sequence.Join(Engine::FadeTo(*image, 0, 0.3f));
  return Run(sequence);
}

Tween ClueHuntAvatarSlot::PlayNextLevelAnim(float delay, bool isHeard) {
  running.Complete();
  Sequence sequence;
  // The cushion starts to appear 0.08 seconds before the card moves. Every card pulses, but only
  // those with `isHeard` play the sound. Taps stay off until SetInteractable is called.
  sequence.Wait(delay + 0.08f).Call([isHeard] {
    PulseHigh();
    if (isHeard) Game::PlaySound(AudioEnum::ClueHuntCharacterOpened);
  });
  sequence.Append(MoveCard(55, 0.2f, Ease::OutSine));
  sequence.Append(MoveCard(-20, 0.16f)).Call(&PulseMid);
  sequence.Append(MoveCard(10, 0.12f)).Append(MoveCard(0, 0.1f)).Call(&PulseMid).Wait(0.1f);
  sequence.Insert(delay, Engine::FadeTo(*bottomHub, 1, 0.1f));
  return Run(sequence);
}

/// Nobody is chosen by a tap; it is only nice to touch.
void ClueHuntAvatarSlot::Bounce() {
  if (!Game::ClueHuntEventSaveData::IsTutorialCompleted) return;
  running.Complete();
  // Full alpha fits here because the button of a ruled-out card is off.
  ShowAt(0, 1);
  Game::PlaySound(AudioEnum::ClueHuntCharacterOpened);
  PulseHigh();
  Sequence sequence;
  sequence.Append(MoveCard(-12, 0.05f, Ease::OutSine)).Append(MoveCard(25, 0.15f, Ease::OutSine));
  sequence.Append(MoveCard(-12, 0.12f)).Call(&PulseMid).Append(MoveCard(12.5f, 0.12f)).Append(MoveCard(-6, 0.09f));
  sequence.Call(&PulseMid).Append(MoveCard(7.5f, 0.09f)).Append(MoveCard(0, 0.09f, Ease::OutSine)).Call(&PulseMid);
  Run(sequence);
}

}  // namespace UI
