/*
 * Draws a recipe in the pan as one piece per ingredient and moves the lid and the pan with tweens.
 * GeneratePanMap empties and refills the pan; PlaceOf and Colorize then look a piece up by its
 * corner in the recipe, so they depend on that map. The lid and cooking methods start from the
 * rest positions read in OnCreate and return their length at once, without waiting for the end.
 */
#include "features/secret_recipe/secret_recipe_pan_map_controller.h"

#include <cmath>
#include <numbers>

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/motion/particles.h"

namespace Game {

COMPONENT(SecretRecipePanMapController)

using Engine::Ease;
using Engine::SpriteRenderer;
using Engine::Vec2;
using Engine::Vec3;

namespace {

/// The recipe's width in the pan, and that of a cell as it is drawn, in world units.
constexpr float PanWidth = 4.2f, CellWidth = 1.28f;

}  // namespace

// Flips work along the sprite's own axes, before the turn. At -90 degrees its y axis lies along
// the screen's x axis, so a rotated ingredient needs flipY to be mirrored left to right.
void ShowIngredient(SpriteRenderer& renderer, std::string_view sprite, const PlacedIngredient& ingredient) {
  renderer.sprite = Engine::FindSprite(sprite);
  renderer.Self().SetRotation(ingredient.isRotated ? -90 : 0);
  renderer.flipX = ingredient.isFlipped && !ingredient.isRotated;
  renderer.flipY = ingredient.isFlipped && ingredient.isRotated;
}

void SecretRecipePanMapController::OnCreate() {
  panRest = Self().LocalPosition();
  lidRest = panLid->LocalPosition();
}

// The recipe

void SecretRecipePanMapController::GeneratePanMap(const SecretRecipeStageData& stage,
                                                  const IngredientSettingsSO& settings, int stageIndex) {
  Clear();
  const auto& colours = *panIngredientsColorSettingsSo;
  // Colours repeat over the stages: with 3 entries, stage 7 takes 7 % 3 = 1. An empty list gives
  // the default colour, as the remainder by 0 is undefined.
  const auto colourOf = [stageIndex](const std::vector<Engine::Color>& of) {
    return of.empty() ? Engine::Color() : of[static_cast<std::size_t>(stageIndex) % of.size()];
  };
  // The recipe keeps its width whatever its cell count: 4 cells give a pitch of 4.2 / 4 = 1.05 and
  // a scale of 1.05 / 1.28, about 0.82.
  const float cells = static_cast<float>(stage.gridSize), pitch = PanWidth / cells;
  scale = pitch / CellWidth;
  for (const PlacedIngredient& one : stage.ingredientData) {
    Engine::Object& object = pieceTemplate.Build(panTransform.Get());
    const std::string& sprite = settings.SpriteOf(one.ingredientType);
    auto* shadow = object.Get<SpriteRenderer>();
    auto* outline = object.Find("Outline")->Get<SpriteRenderer>();
    ShowIngredient(*outline, sprite + "_outline", one);
    // The outline hangs below the piece, which is turned next; a turn of its own would be added to
    // that one.
    outline->Self().SetRotation(0);
    ShowIngredient(*shadow, sprite, one);
    shadow->color = colourOf(colours.ingredientColors);
    outline->color = colourOf(colours.ingredientOutlineColors);

    const BoardCell size = settings.SizeOf(one);
    // The centre of a span, measured from the pan's middle. With 4 cells, from 0 and length 2 give
    // 0 + 0.5 - 2 + 0.5 = -1 cell, so -1.05 units; an offset adds half a cell.
    const auto middle = [&](int from, int length, bool hasOffset) {
      return (static_cast<float>(from) + static_cast<float>(length - 1) / 2 - cells / 2 + (hasOffset ? 1 : 0.5f)) *
             pitch;
    };
    object.SetLocalPosition(
        {middle(one.gridXPos, size.x, one.hasOffsetX), middle(one.gridYPos, size.y, one.hasOffsetY)});
    object.SetLocalScale({scale, scale, 1});
    pieces.push_back({object, {one.gridXPos, one.gridYPos}});
    if (one.isPlaced) Colorize(one);
  }
}

void SecretRecipePanMapController::Clear() {
  // What is still on its way here goes, too.
  for (const auto& part : panTransform->Children()) part->Destroy();
  pieces.clear();
}

const SecretRecipePanMapController::Piece* SecretRecipePanMapController::Find(
    const PlacedIngredient& ingredient) const {
  // The pointer leads into the vector, so it holds only until pieces changes.
  for (const Piece& piece : pieces)
    if (piece.corner == BoardCell{ingredient.gridXPos, ingredient.gridYPos}) return &piece;
  return nullptr;
}

SecretRecipePanMapController::Place SecretRecipePanMapController::PlaceOf(
    const PlacedIngredient& ingredient) const {
  const Piece* piece = Find(ingredient);
  return {piece ? piece->object->Position() : panTransform->Position(), scale};
}

void SecretRecipePanMapController::Colorize(const PlacedIngredient& ingredient) {
  const Piece* piece = Find(ingredient);
  if (!piece) return;
  auto* renderer = piece->object->Get<SpriteRenderer>();
  renderer->look.tone = Engine::Look::Tone::Plain;
  renderer->color = {};
  piece->object->Find("Outline")->SetActive(false);
  // The board passes the copy it made while the ingredient was hidden, with isPlaced false, and
  // that one sparkles. GeneratePanMap passes those found earlier, which are only coloured.
  if (ingredient.isPlaced) return;
  auto* sparkles = piece->object->GetInChildren<Engine::ParticleEmitter>();
  sparkles->Settings().shape = renderer->sprite;
  sparkles->Play();
}

// Cooking

float SecretRecipePanMapController::CloseLid(std::function<void()> onClosed) {
  constexpr float Height = 5, Duration = 0.5f;
  lidSequence.Kill();
  panLid->SetActive(true);
  // OpenLid leaves the lid turned and aside, so both are reset before it drops.
  panLid->SetRotation(0);
  panLid->SetLocalPosition(lidRest + Vec3(0, Height));
  lidSequence = Engine::LocalMoveTo(*panLid, lidRest, Duration)
                    .SetEase(Ease::OutBack)
                    .SetOwner(*this)
                    .OnComplete([this, onClosed] {
                      PlaySound(AudioEnum::SRE_LidClose);
                      HapticHelper::Play(HapticType::LightImpact);
                      // Emptied before onClosed runs, so that a recipe generated there isn't
                      // wiped.
                      Clear();
                      onClosed();
                    });
  return Duration;
}

float SecretRecipePanMapController::OpenLid() {
  constexpr float Duration = 0.5f, Turn = -120;
  lidSequence.Kill();
  panLid->SetActive(true);
  PlaySound(AudioEnum::SRE_SmokeVFX);
  Engine::Sequence sequence;
  sequence.Append(Engine::LocalMoveTo(*panLid, lidRest + Vec3(2, 2), Duration).SetEase(Ease::InSine))
      .Join(Engine::TurnTo(*panLid, Turn, Duration).SetEase(Ease::InSine));
  lidSequence = sequence;
  return Duration;
}

Engine::Sequence SecretRecipePanMapController::Twirl() const {
  constexpr float Radius = 0.3f, Duration = 0.4f, ToTheLeft = 0.65f;
  constexpr int Points = 8;
  Engine::Random& chance = Engine::Random::Shared();
  const float start = chance.Range(0.f, 360.f), radius = Radius * chance.Range(0.7f, 1.f);
  std::vector<Vec3> way;
  for (int i = 0; i < Points; ++i) {
    // The circle's centre is 0.65 left of the rest position: start 90 and radius 0.3 put the first
    // point at (-0.65, 0.3) from rest.
    const float angle = (start + 45 * static_cast<float>(i)) * std::numbers::pi_v<float> / 180;
    way.push_back(panRest + Vec3(radius * std::cos(angle) - ToTheLeft, radius * std::sin(angle)));
  }
  Engine::Sequence twirl;
  twirl.Append(Engine::MoveAlong(Self(), std::move(way), Duration, {.local = true}).SetEase(Ease::InOutSine))
      .Join(Engine::RotateTo(Self(), 5, Duration / 2).SetEase(Ease::InOutSine));
  return twirl;
}

float SecretRecipePanMapController::PlayPanCookingAnimation() {
  constexpr int Twirls = 3;
  constexpr float Back = 0.3f;
  cookingSequence.Kill();
  PlaySound(AudioEnum::SRE_PanShake);
  Engine::Sequence sequence;
  for (int i = 1; i <= Twirls; ++i)
    sequence.Append(Twirl()).Call(
        [i] { HapticHelper::Play(i == Twirls ? HapticType::MediumImpact : HapticType::LightImpact); });
  // The twirls end off the rest position and tilted, so this way back is needed. The moves add up
  // to 3 times 0.4 plus 0.3, or 1.5 seconds.
  sequence.Append(Engine::LocalMoveTo(Self(), panRest, Back).SetEase(Ease::OutBack))
      .Join(Engine::RotateTo(Self(), 0, Back).SetEase(Ease::OutBack));
  sequence.SetOwner(*this);
  cookingSequence = sequence;
  return sequence.Length();
}

void SecretRecipePanMapController::Halt() {
  // The tweens go first, or they would move the lid and the pan away again.
  lidSequence.Kill();
  cookingSequence.Kill();
  Self().SetLocalPosition(panRest);
  Self().SetRotation(0);
  panLid->SetLocalPosition(lidRest);
  panLid->SetRotation(0);
  panLid->SetActive(false);
  Clear();
}

}  // namespace Game
