/*
 * Plays the effects of a board, each a mix of particles, sprite, clip figure and tween chosen by
 * its data. The controller takes them from the pool and initializes them; an effect with no
 * triggering characters starts right there, while the others wait until a correct release leaves
 * their whole list pinned. A second list stops an effect in the same way. For characters seated
 * from a save, effects skip ahead to a state as if they had already run. Effects go back to the
 * pool before the next board is built.
 */
#include "level/core/level_vfx.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"
#include "engine/motion/tween_animator.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_character.h"
#include "level/core/vfx_data.h"

namespace Game {

RECORD(ParticleAssets)
RECORD(SpineAssets)
DATA_ASSET(VfxDataSO)
COMPONENT(LevelVfx)
COMPONENT(LevelVfxController)

namespace {

/// Behind everybody, where the data names no order.
constexpr int FigureOrder = -2;

/// "3,5"
std::vector<std::string> ReadIds(std::string_view text) {
  std::vector<std::string> ids;
  while (!text.empty()) {
    // For "3, 5" the first pass takes "3" and drops two characters, leaving " 5". The last id has
    // no comma, so the rest is taken and min keeps the removal within the text. Blanks are erased
    // only afterwards, because the id's raw length decides how much to remove.
    std::string id(text.substr(0, text.find(',')));
    text.remove_prefix(std::min(id.size() + 1, text.size()));
    std::erase(id, ' ');
    if (!id.empty()) ids.push_back(std::move(id));
  }
  return ids;
}

bool Contains(const std::vector<std::string>& ids, const std::string& id) {
  return std::find(ids.begin(), ids.end(), id) != ids.end();
}

}  // namespace

// One effect

void LevelVfx::Initialize(const VfxExport& item, const VfxDataSO* of, Engine::Object& parent,
                          const BoardFrame& frame) {
  Place(parent, frame.Place(item), item.rotation, frame.scale);
  Self().SetLocalScale({item.scaleFactorWidth * frame.scale, item.scaleFactorHeight * frame.scale, 1});
  data = of;
  // Pooled effects still hold their former lists, so both are read anew, and before the data
  // check, since the controller asks for Triggering even when the data is missing.
  triggering = ReadIds(item.triggeringCharacterId);
  disabling = ReadIds(item.disablingCharacterId);
  if (!data) return Engine::Log::Error("Vfx data not found for id: " + item.vfxId);
  tweens->Initialize(data->tweenAnimationParams);
  // Lets a waiting effect show its first pose; otherwise the figure appears only when it is
  // played.
  if (data->Has(VfxSpine) && data->spineAssets.holdFirstFrame) ShowFigure();
  Self().SetLayer(item.ignorePP ? IgnorePostProcessingLayer : DefaultLayer);
  if (triggering.empty()) Play();
}

void LevelVfx::Play(bool fromSave) {
  if (!data) return;
  if (data->Has(VfxParticle)) PlayParticles(fromSave);
  if (data->Has(VfxSprite)) PlaySprite();
  if (data->Has(VfxSpine)) PlayFigure(fromSave);
  if (data->Has(VfxTween)) PlayTween(fromSave);
}

void LevelVfx::PlayParticles(bool fromSave) {
  const ParticleAssets& own = data->particleAssets;
  if (!data->vfxTargetCharacter.empty())
    Engine::Dispatch<RequestCancelTargetCharacterIdleAnim>(data->vfxTargetCharacter);
  // Nothing of an earlier effect stays in it.
  particles->SetData(data->particles);
  particles->SetSorting(own.overrideSorting ? own.sortingLayerName : "Effects", own.particleSortingOrder);
  if (own.characterSprite) particles->Settings().sprites = {own.characterSprite};
  // Adds to the delay that the data already has. A restored effect skips it.
  if (!fromSave) particles->Settings().delay += own.customDelay;
  if (own.useManualRandomSeed)
    particles->SetSeed(static_cast<std::uint64_t>(Engine::Random::Shared().Range(0, 1 << 30)));
  particles->Play();
  // The emitter is started first and then run forward by its whole time, so a restored effect
  // doesn't begin from nothing.
  if (fromSave) particles->Simulate(particles->TotalTime());
}

void LevelVfx::PlaySprite() {
  picture->sprite = data->vfxSprite;
  picture->color = data->color;
  picture->look = data->look;
  picture->mode = data->spriteDrawMode;
  // The picture is reused, so a size left by an earlier tiled effect must not reach a Simple one.
  picture->size.reset();
  if (data->spriteDrawMode != Engine::SpriteRenderer::Mode::Simple) picture->size = data->spriteTileSize;
  picture->SetSortingLayer(data->sortingLayerName);
  picture->order = data->overrideLayerOrder;
  picture->Self().SetActive(true);
}

void LevelVfx::PlayTween(bool fromSave) {
  const bool looping = data->tweenAnimationParams && data->tweenAnimationParams->isLooping;
  const bool withParticles = data->Has(VfxParticle);
  tweens->Play(
      looping,
      [this, withParticles] {
        if (withParticles) particles->Stop(true);
      },
      [this, withParticles] {
        if (withParticles) particles->Play();
      });
  // A one-shot tween of a restored effect jumps to its end; a looping one simply runs.
  if (fromSave && !looping) tweens->KillWithComplete();
}

void LevelVfx::StopAllVfx(bool shouldClear) {
  // shouldClear concerns the particles alone; sprite and figure vanish at once either way. The
  // data stays, so the effect can be played again.
  tweens->Stop();
  particles->Stop(shouldClear);
  picture->Self().SetActive(false);
  picture->sprite = nullptr;
  HideFigure();
}

void LevelVfx::ReturnToPool() {
  StopAllVfx(true);
  // Tweens are stopped by now, so nothing moves this object again before the next use starts from
  // a neutral pose.
  moving->SetLocalPosition({});
  moving->SetRotation(0);
  moving->SetLocalScale({1, 1, 1});
  data = nullptr;
  LevelItemBase::ReturnToPool();
}

// Its figure

void LevelVfx::ShowFigure() {
  HideFigure();
  const SpineAssets& own = data->spineAssets;
  figure = own.skeletonDataAsset ? own.skeletonDataAsset.Build<Engine::ClipPlayer>(moving.Get()) : nullptr;
  if (!figure) return Engine::Log::Error("an effect has no figure that moves");
  figure->Self().SetLayer(Self().Layer());
  // An override of 0 counts as not set and means FigureOrder: parts with orders 0 and 1 end at -2
  // and -1, while an override of 5 puts them at 5 and 6.
  for (auto* part : figure->Self().AllInChildren<Engine::SpriteRenderer>()) {
    part->SetSortingLayer(data->sortingLayerName);
    // The parts keep their order among themselves.
    part->order += data->overrideLayerOrder == 0 ? FigureOrder : data->overrideLayerOrder;
  }
  figure->SetSkin(own.charSkin);
  figure->ShowFirst(own.initialAnimationRef.empty() ? own.loopAnimationRef : own.initialAnimationRef);
}

void LevelVfx::HideFigure() {
  if (!figure) return;
  // The emitter may hang on a bone of the figure and would be destroyed with it, so it moves back
  // first.
  particles->Self().SetParent(moving.Get());
  particles->Self().SetLocalPosition({});
  figure->Self().Destroy();
  figure = nullptr;
}

void LevelVfx::PlayFigure(bool fromSave) {
  const SpineAssets& own = data->spineAssets;
  ShowFigure();
  if (!figure) return;
  if (own.useBoneFollower)
    if (Engine::Object* bone = figure->Self().Find(own.boneName)) {
      particles->Self().SetParent(bone);
      particles->Self().SetLocalPosition({});
    }
  // Drawn once per play and kept, so that the loop started in OnClipCompleted runs as fast as the
  // initial clip.
  speed =
      data->isRandomSpeed ? Engine::Random::Shared().Range(data->randomSpeedRange.x, data->randomSpeedRange.y) : 1;
  const bool hasLoop = !own.loopAnimationRef.empty();
  // A restored figure skips its initial clip: it goes straight into the loop, or without one
  // stands in the last pose.
  if (fromSave && !hasLoop) return figure->ShowLast(own.initialAnimationRef);
  if (fromSave || own.initialAnimationRef.empty()) {
    figure->Play(own.loopAnimationRef, {.loop = true, .speed = speed});
    return;
  }
  figure->Play(own.initialAnimationRef, {.speed = speed});
  if (hasLoop) Listen(figure->Completed, &LevelVfx::OnClipCompleted);
}

void LevelVfx::OnClipCompleted() {
  // Heard once per play, so that the loop's own completion can't start it again.
  StopListening(figure->Completed, &LevelVfx::OnClipCompleted);
  figure->Play(data->spineAssets.loopAnimationRef, {.loop = true, .speed = speed});
}

// All of them

void LevelVfxController::OnCreate() {
  Listen<CharacterReleased>(&LevelVfxController::OnCharacterReleased);
  // Only stopping is checked here, because Initialize already plays what restored characters
  // trigger.
  Listen<CharacterSeatedFromSave>([this](int character) { CheckToStop(std::to_string(character)); });
}

void LevelVfxController::Initialize(const BoardFrame& frame, const std::vector<VfxExport>& exports,
                                    const LevelAddressableData& data, const LevelCharacterController& all,
                                    LevelItemPoolManager& itemPool,
                                    const std::vector<std::string>& seatedFromSave) {
  // Must come before the pool is replaced, as the old effects go back to the pool they came from.
  DisposeItems();
  characters = all;
  pool = itemPool;
  for (const VfxExport& item : exports) {
    LevelVfx* vfx = itemPool.Get<LevelVfx>();
    if (!vfx) return Engine::Log::Error("Invalid pool");
    const auto* known = data.vfxes.Find(item.vfxId);
    vfxes.push_back(vfx);
    vfx->Initialize(item, known ? *known : nullptr, Self(), frame);
    const std::vector<std::string>& who = vfx->Triggering();
    // Effects with an empty list were already started by their own Initialize and must not play
    // twice.
    if (who.empty() || !AllSit(who)) continue;
    // One restored character is enough: with triggers 3 and 5 both pinned and only 3 from the
    // save, the effect still skips ahead.
    const bool restored =
        std::any_of(who.begin(), who.end(), [&](const auto& id) { return Contains(seatedFromSave, id); });
    restored ? vfx->PlayFromSave() : vfx->Play();
  }
}

void LevelVfxController::DisposeItems() {
  for (const auto& vfx : vfxes)
    if (vfx && pool) pool->Release(*vfx);
  vfxes.clear();
}

void LevelVfxController::OnCharacterReleased(InputReleaseStatus status, int character) {
  if (status != InputReleaseStatus::Correct) return;
  // Playing comes first, so where one character completes both lists of an effect, it ends up
  // stopped.
  CheckToPlay(std::to_string(character));
  CheckToStop(std::to_string(character));
}

bool LevelVfxController::AllSit(const std::vector<std::string>& who) const {
  return characters &&
         std::all_of(who.begin(), who.end(), [&](const auto& id) { return characters->IsCharacterPinned(id); });
}

bool LevelVfxController::IsDueBy(const std::vector<std::string>& who, const std::string& seated) const {
  // AllSit is true for an empty list, but Contains then fails, so such a list is never due. It
  // also keeps a later character, say 7 for the list 3 and 5, from setting off the effect again.
  return Contains(who, seated) && AllSit(who);
}

void LevelVfxController::CheckToPlay(const std::string& seated) {
  for (const auto& vfx : vfxes)
    if (vfx && IsDueBy(vfx->Triggering(), seated)) vfx->Play();
}

void LevelVfxController::CheckToStop(const std::string& seated) {
  for (const auto& vfx : vfxes)
    if (vfx && IsDueBy(vfx->Disabling(), seated)) vfx->StopAllVfx(false);
}

}  // namespace Game
