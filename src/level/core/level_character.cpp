/*
 * Draws one person of the puzzle and carries it through listing, sitting and pooling.
 * LevelCharacter holds the state (id, pinned, feeling, scale, layer) and passes the look on to
 * LevelCharacterSpriteRenderer, which swaps the sprite, shows the name and runs the breathing
 * loop. Initialize has to come before the rest, since the objects are reused and the renderer does
 * nothing useful without its data. Feelings go through SetSpecialBehaviour, which may start a
 * routine that later replaces a passing feeling.
 */
#include "level/core/level_character.h"

#include <algorithm>
#include <charconv>

#include "app/character_names.h"
#include "engine/canvas/text.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "level/core/character_data.h"
#include "level/core/emotion_particle.h"
#include "level/core/gameplay_signals.h"

namespace Game {

DATA_ASSET(CharacterDataSO)
COMPONENT(LevelCharacterSpriteRenderer)
COMPONENT(LevelCharacter)

using Engine::Ease;
using Engine::Vec3;

namespace {

/// After their particles, joy still shows on their faces for so long.
constexpr float JoySeconds = 2;
constexpr float BreathHeight = 0.025f;
/// Canvas units in the world.
constexpr float LabelUnit = 0.01f;
/// Names are as large on small people as on large ones.
constexpr float LabelScale = 0.8f;
// Width and height change against each other, so the body keeps nearly the same area: 0.985 times
// 1.015 is about 0.9998.
constexpr Vec3 Stretched{0.985f, 1.015f, 1}, Squashed{1.015f, 0.985f, 1};

/// The moods that people are drawn in.
std::string_view MoodOf(SpecialBehaviour behaviour) {
  switch (behaviour) {
    case SpecialBehaviour::Happy:
      return "happy";
    case SpecialBehaviour::Lovely:
      return "love";
    case SpecialBehaviour::Angry:
      return "angry";
    case SpecialBehaviour::Sad:
    case SpecialBehaviour::Cry:
    case SpecialBehaviour::Fear:
      return "sad";
    case SpecialBehaviour::Puke:
    case SpecialBehaviour::Disgust:
    case SpecialBehaviour::Smelly:
      return "sick";
    // An empty mood stands for the plain picture, so Idle, Empty and other feelings not listed
    // above end there.
    default:
      return {};
  }
}

}  // namespace

// The picture

void LevelCharacterSpriteRenderer::Initialize(const CharacterDataSO& of, float labelScale, int order) {
  data = &of;
  picture->sprite = of.characterImage;
  picture->SetSortingLayer("Characters");
  picture->order = order;
  picture->color = {};
  if (nameLabelArea) nameLabelArea->SetLocalScale(Vec3{1, 1, 1} * (labelScale * LabelUnit));
  DisplayNameLabel(false);
  // OnEnable may have run while there was no data, when PlayIdleAnim returns at once; a renderer
  // that is already running therefore begins to breathe here.
  if (IsRunning()) PlayIdleAnim();
}

void LevelCharacterSpriteRenderer::SetNameLabelText(const std::string& name) {
  if (nameLabelText) ShowName(*nameLabelText, name);
}

void LevelCharacterSpriteRenderer::DisplayNameLabel(bool show) {
  if (nameLabelArea) nameLabelArea->SetActive(show);
}

void LevelCharacterSpriteRenderer::SetSpecialBehaviour(SpecialBehaviour behaviour) {
  if (!data || !data->characterImage) return;
  const std::string_view mood = MoodOf(behaviour);
  picture->sprite = mood.empty() ? data->characterImage : Engine::FindSprite(data->characterImage->Name(), mood);
}

void LevelCharacterSpriteRenderer::Fade(Engine::Color to) { picture->color = to; }

void LevelCharacterSpriteRenderer::Clear() {
  StopIdleAnim();
  picture->sprite = nullptr;
  data = nullptr;
}

void LevelCharacterSpriteRenderer::PlayIdleAnim() {
  if (!data) return;
  breathing.Kill();
  Engine::Object& body = picture->Self();
  // The loop also ends in this pose, after one second of stretching upwards and one of sinking
  // back, so it repeats without a jump.
  body.SetLocalPosition({0, -BreathHeight});
  body.SetLocalScale(Squashed);
  breathing = Engine::Sequence();
  breathing.Append(Engine::ScaleTo(body, Stretched, 1).SetEase(Ease::Linear))
      .Join(Engine::LocalMoveTo(body, {0, BreathHeight}, 1).SetEase(Ease::Linear))
      .Append(Engine::ScaleTo(body, Squashed, 1).SetEase(Ease::Linear))
      .Join(Engine::LocalMoveTo(body, {0, -BreathHeight}, 1).SetEase(Ease::Linear));
  // People don't breathe in step.
  breathing.SetLoops(-1).GoTo(Engine::Random::Shared().Range(0.f, 0.75f));
}

void LevelCharacterSpriteRenderer::StopIdleAnim() {
  breathing.Kill();
  if (!picture) return;
  picture->Self().SetLocalPosition({});
  picture->Self().SetLocalScale({1, 1, 1});
}

// The character

void LevelCharacter::OnCreate() { Listen<HighlightCharacter>(&LevelCharacter::OnHighlight); }

void LevelCharacter::Initialize(const CharacterExport& item, const CharacterDataSO& data, Engine::Object& parent,
                                const BoardFrame& frame, int order) {
  Place(parent, frame.Place(item), 0, frame.scale);
  characterId = item.characterId;
  std::from_chars(characterId.data(), characterId.data() + characterId.size(), number);
  relatedSeatId.clear();
  pinned = item.isPinnedLocation;
  behaviourId = item.specialBehaviour;
  // Forgets the feeling of the previous use; otherwise SetSpecialBehaviour below could take the
  // same feeling for no change and leave the plain picture.
  behaviour = SpecialBehaviour::Empty;
  // A factor below 0.001, such as an unset 0, counts as 1. This keeps the person visible and the
  // division for the label below valid.
  const float width = item.scaleFactorWidth < 0.001f ? 1 : item.scaleFactorWidth;
  initialScale = {width * frame.scale, width * frame.scale, 1};
  Self().SetLocalScale(initialScale);
  homeLayer = frame.characterLayer;
  SetRendererLayer(homeLayer);
  // Dividing by the width undoes the person's own scaling: at 0.5 the label gets 1.6, and 1.6
  // times 0.5 is 0.8 again.
  view->Initialize(data, LabelScale / width, order);
  if (pinned) SetSpecialBehaviour(behaviourId);
}

void LevelCharacter::ReturnToPool() {
  // Has to end before the scale is reset below, because a highlight still running would go on
  // changing scale and layer of a pooled object.
  highlight.Complete();
  StopRoutines();
  pinned = false;
  characterId.clear();
  behaviour = SpecialBehaviour::Empty;
  view->Clear();
  Self().SetLocalScale({1, 1, 1});
  LevelItemBase::ReturnToPool();
}

Engine::SpriteRef LevelCharacter::GetSprite() const { return view->Picture().sprite; }

void LevelCharacter::SetCharacterName(const std::string& name) {
  view->SetNameLabelText(name);
  if (pinned) view->DisplayNameLabel(true);
}

void LevelCharacter::Sit() {
  // Called while pinned is still false for somebody just placed, so Show gives back the plain
  // picture. Setting pinned first would keep the mood from the drag.
  Show();
  SetRendererLayer(homeLayer);
  pinned = true;
  Self().SetRotation(0);
  Self().SetPosition(Position());
  view->DisplayNameLabel(true);
}

void LevelCharacter::Show() {
  if (!pinned) view->SetSpecialBehaviour(SpecialBehaviour::Empty);
  Self().SetActive(true);
  Self().SetLocalScale(initialScale);
}

void LevelCharacter::Hide() {
  view->DisplayNameLabel(false);
  Self().SetActive(false);
}

void LevelCharacter::SetRendererLayer(int layer) { Self().SetLayer(layer); }

void LevelCharacter::SetSpecialBehaviour(SpecialBehaviour to) {
  // Comes before the comparison, so a repeated feeling still gets its particles though the picture
  // stays.
  const float seconds = PlayEmotionParticle(to, Self(), initialScale.x);
  if (to == behaviour) return;
  behaviour = to;
  view->SetSpecialBehaviour(to);
  // A change still pending from the previous feeling would otherwise overwrite the new one.
  StopRoutines();
  if (to == SpecialBehaviour::Puke) StartRoutine(ChangeBehaviourAfter(seconds, SpecialBehaviour::Sad));
  const bool passes = to == SpecialBehaviour::Happy || to == SpecialBehaviour::Lovely;
  // Joy fades to Idle unless it is the person's own feeling. With particles of 1.5 seconds, that
  // happens after 3.5 seconds.
  if (passes && behaviourId != to) StartRoutine(ChangeBehaviourAfter(seconds + JoySeconds, SpecialBehaviour::Idle));
}

Engine::Task<> LevelCharacter::ChangeBehaviourAfter(float seconds, SpecialBehaviour to) {
  co_await Engine::Seconds(seconds);
  SetSpecialBehaviour(to);
}

void LevelCharacter::PrepareVisualForDragRelease() {
  view->StopIdleAnim();
  behaviour = SpecialBehaviour::Empty;
}

void LevelCharacter::OnHighlight(bool, const std::string& id) {
  // A pooled character has an empty id, which a signal with an empty id would match without the
  // second test.
  if (id != characterId || characterId.empty() || !IsRunning()) return;
  // A running highlight has the character on DragLayer. It is completed before the layer is read,
  // or DragLayer would be remembered as the layer to return to.
  highlight.Complete();
  const int layer = Self().Layer();
  SetRendererLayer(DragLayer);
  // Four yoyo loops grow and shrink it twice in 0.6 seconds, ending at the initial scale.
  highlight =
      Engine::ScaleTo(Self(), initialScale * 1.15f, 0.15f).SetLoops(4, Engine::Loop::Yoyo).OnEnd([this, layer] {
        SetRendererLayer(layer);
        Self().SetLocalScale(initialScale);
      });
}

}  // namespace Game
