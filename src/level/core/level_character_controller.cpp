/*
 * Owns the list of characters in a level, from taking them out of the pool to giving them back,
 * and plays what happens when one is dropped. A single sequence, `returning`, serves whoever is on
 * the way back to the list, so it is finished or killed before another use. The end of a drop is
 * told through CharacterReleaseAnimCompleted, at once or after the animation. Hint signals only
 * tint the people.
 */
#include <algorithm>

#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "level/core/booster_signals.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_character.h"
#include "level/core/level_seat.h"

namespace Game {

COMPONENT(LevelCharacterController)

void LevelCharacterController::OnEnable() {
  Listen<OnBoosterPrepared>(&LevelCharacterController::HandlePrepared);
  Listen<OnBoosterDisposed>(&LevelCharacterController::HandleDisposed);
  Listen<RequestCancelTargetCharacterIdleAnim>([this](const std::string& id) {
    if (LevelCharacter* character = Find(id)) character->StopIdleAnim();
  });
}

void LevelCharacterController::Initialize(const BoardFrame& frame, const std::vector<CharacterExport>& exports,
                                          const LevelAddressableData& data, LevelItemPoolManager& itemPool) {
  ShowAllCharacters();
  // Comes before the new pool is stored, so that the old characters go back to the pool they were
  // taken from.
  DisposeItems();
  pool = itemPool;
  const int count = static_cast<int>(exports.size());
  // Sorting orders fall in steps of two: three exports get 6, 4 and 2. Only characters that were
  // made are counted, so a skipped entry leaves no gap.
  for (const CharacterExport& item : exports) {
    const auto* about = data.characters.Find(item.characterId);
    LevelCharacter* character = itemPool.Get<LevelCharacter>();
    if (!about || !*about || !character) {
      Engine::Log::Error("Character data not found for id: " + item.characterId);
      continue;
    }
    // Who is listed first sits on top.
    character->Initialize(item, **about, Self(), frame, 2 * (count - static_cast<int>(characters.size())));
    characters.push_back(character);
    item.isPinnedLocation ? character->Show() : character->Hide();
  }
  if (snappingGhost) snappingGhost->Self().SetActive(false);
}

void LevelCharacterController::DisposeItems() {
  // Killed rather than completed: finishing the return would announce a release for a character
  // that is just being given back.
  returning.Kill();
  for (const auto& character : characters)
    if (character && pool) pool->Release(*character);
  characters.clear();
}

LevelCharacter* LevelCharacterController::Find(std::string_view characterId) const {
  const auto it = std::find_if(characters.begin(), characters.end(),
                               [&](const auto& c) { return c && c->CharacterId() == characterId; });
  return it == characters.end() ? nullptr : it->Get();
}

bool LevelCharacterController::IsCharacterPinned(std::string_view characterId) const {
  const LevelCharacter* character = Find(characterId);
  return character && character->IsPinned();
}

std::vector<int> LevelCharacterController::GetWaitingCharacters() const {
  std::vector<int> waiting;
  for (const auto& character : characters)
    if (character && !character->IsPinned()) waiting.push_back(character->Number());
  return waiting;
}

void LevelCharacterController::HandleCorrectPlacement(LevelCharacter& character) {
  // A booster may seat whoever is still on the way back to the list.
  returning.Complete(true);
  // Has to follow the completion above, whose callback hides a character that was on its way back;
  // Sit shows it again.
  character.Sit();
}

void LevelCharacterController::HandleWrongPlacement(LevelCharacter& character, const LevelSeat& seat) {
  // Puts it upright on the seat it was dropped on, so that the shake and the way back begin there.
  character.Self().SetRotation(0);
  character.Self().SetPosition(seat.Position());
}

void LevelCharacterController::UpdateSnapping(bool snapped, const LevelCharacter* character,
                                              const LevelSeat* seat) {
  if (!snappingGhost) return;
  const bool show = snapped && character && seat;
  snappingGhost->Self().SetActive(show);
  if (!show) return;
  snappingGhost->sprite = character->GetSprite();
  snappingGhost->color = {1, 1, 1, 0.55f};
  snappingGhost->Self().SetPosition(seat->Position());
  snappingGhost->Self().SetRotation(0);
  snappingGhost->Self().SetLocalScale(character->InitialScale());
}

void LevelCharacterController::PlayPlacementAnimation(InputReleaseStatus status, const DragFinished& drag) {
  LevelCharacter& character = *drag.character;
  if (status != InputReleaseStatus::Correct) character.PrepareVisualForDragRelease();
  // Lets a previous character arrive and be hidden before its sequence is replaced below.
  returning.Complete(true);
  UpdateSnapping(false, nullptr, nullptr);
  // The callback may run long after this call, so it copies the layer instead of keeping `drag`.
  // The character is tested again after the dispatch because a listener may have destroyed it.
  const auto released = [status, layer = drag.layer, who = Engine::Ref(character)] {
    if (!who) return;
    Engine::Dispatch<CharacterReleaseAnimCompleted>(status, who->Number());
    if (!who) return;
    who->SetRendererLayer(layer);
    if (status != InputReleaseStatus::Correct) who->Hide();
  };
  // A right or forced drop has no way back to show, so the release is told within this call.
  if (status == InputReleaseStatus::Correct || drag.isForced) return released();

  Engine::Object& body = character.Self();
  returning = Engine::Sequence();
  if (status == InputReleaseStatus::Wrong)
    returning.Append(Engine::PunchPosition(body, {0.32f, 0.32f, 0.32f}, 0.45f, 18, 0.12f));
  // A wrong drop shakes for 0.45 seconds and then travels for 0.33, 0.78 in all; a drop on nothing
  // only travels.
  returning.Append(Engine::MoveTo(body, {drag.listPlace, 0}, 0.33f));
  returning.Join(Engine::ScaleTo(body, drag.listScale, 0.33f));
  returning.OnComplete(released);
}

void LevelCharacterController::HandlePrepared(BoosterType type) {
  if (type != BoosterType::Hint) return;
  for (const auto& character : characters)
    if (character && character->IsPinned()) character->FadeOut();
}

void LevelCharacterController::HandleDisposed(BoosterType type) {
  if (type != BoosterType::Hint) return;
  // Includes those who aren't pinned: somebody may have changed since the fade, and for the others
  // it sets the color they have from Initialize.
  for (const auto& character : characters)
    if (character) character->FadeIn();
}

}  // namespace Game
