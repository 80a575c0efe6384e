/*
 * Runs the seats: whether they are filled or blocked, how they answer the hint booster and the
 * cursor that pulses while a character is dragged. When the hint is prepared the controller fades
 * the filled seats and makes the open ones selectable; a click on a seat's cursor then reaches
 * OnSelectedForHint, which starts the booster with that seat. Disposing of the booster undoes the
 * selection and the fading, but blocked seats stay faded.
 */
#include "level/core/level_seat.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "level/core/booster_signals.h"
#include "level/core/drag_controller.h"
#include "level/core/gameplay_signals.h"

namespace Game {

COMPONENT(HintBoosterSeatCursor)
COMPONENT(LevelSeat)
COMPONENT(LevelSeatController)

using Engine::Dispatch;

void HintBoosterSeatCursor::SetBlocked(bool to) {
  blocked = to;
  // The picture alone is hidden; the cursor itself stays active and ignores presses.
  if (image) image->SetActive(!to);
}

void HintBoosterSeatCursor::OnPointerDown(const Engine::PointerEvent&) {
  if (!blocked) Clicked();
}

void HintBoosterSeatCursor::OnEnable() {
  // Undoes the seat's own turn: on a seat turned by 30 the cursor gets -30 and stands upright.
  // Repeated on each enabling, since a reused seat may be turned differently.
  const float turned = Self().Parent() ? Self().Parent()->WorldRotation() : 0;
  Self().SetRotation(-turned);
}

// Seats

void LevelSeat::OnCreate() {
  if (hintBoosterCursor) Listen(hintBoosterCursor->Clicked, &LevelSeat::OnSelectedForHint);
  Listen<CharacterPicked>([this] {
    if (IsRunning() && CanCharacterSnap() && DragControllerRemoteConfigs::IsCharacterDragHintActive)
      ShowDragHelperCursor();
  });
  Listen<CharacterReleased>([this] { HideDragHelperCursor(); });
}

void LevelSeat::Initialize(const SeatExport& item, const LevelAddressableData& data, Engine::Object& parent,
                           const BoardFrame& frame, const std::string& sortingLayer, int order) {
  LevelProp::Initialize(item, data, parent, frame, sortingLayer, order);
  relatedCharacterId = item.relatedCharacterId;
  seatId = item.seatId;
  filled = false;
  // As large as whoever could sit there.
  if (blockedMark) blockedMark->SetLocalScale({item.scaleFactorWidth, item.scaleFactorHeight, 1});
  // Also brings back the plain color, as it ends in FadeIn.
  SetBlockStatus(false);
  SetSelectable(false);
  HideDragHelperCursor();
}

void LevelSeat::ReturnToPool() {
  LevelProp::ReturnToPool();
  relatedCharacterId.clear();
  seatId.clear();
  filled = false;
}

void LevelSeat::SetBlockStatus(bool to) {
  // Has to come before the fading, because FadeIn does nothing while the seat is blocked.
  blocked = to;
  if (blockedMark) blockedMark->SetActive(to);
  if (hintBoosterCursor) hintBoosterCursor->SetBlocked(to);
  to ? FadeOut() : FadeIn();
}

void LevelSeat::FadeOut() { propRenderer->color = fadeOutColor; }

void LevelSeat::FadeIn() {
  if (!blocked) propRenderer->color = {};
}

void LevelSeat::SetSelectable(bool to) {
  if (hintBoosterCursor) hintBoosterCursor->Self().SetActive(to);
}

void LevelSeat::OnSelectedForHint() {
  // Nobody belongs here, so the seat is marked and takes no second click. This happens before the
  // booster runs, which therefore meets a seat that is already blocked.
  if (relatedCharacterId.empty()) SetBlockStatus(true);
  Dispatch<ExecuteBooster>(BoosterExecuteParams::ForHint(*this));
}

void LevelSeat::ShowDragHelperCursor() {
  if (!dragHelperCursor) return;
  dragHelperCursor->SetActive(true);
  dragHelperCursor->SetRotation(0);
  dragHelperCursor->SetLocalScale({1.06f, 1.06f, 1.06f});
  // The old pulse loops without end, so it must be stopped before another takes over the same
  // cursor.
  pulse.Kill();
  pulse = Engine::Sequence();
  pulse.Append(Engine::ScaleTo(*dragHelperCursor, 1, 1).SetEase(Engine::Ease::InOutSine));
  if (auto* picture = dragHelperCursor->GetInChildren<Engine::SpriteRenderer>()) {
    picture->color.a = 1;
    pulse.Join(Engine::FadeTo(*picture, 0.5f, 1).SetEase(Engine::Ease::InOutSine));
  }
  // Shrinks from 1.06 to 1 while fading from 1 to 0.5, then runs back, until HideDragHelperCursor
  // kills it.
  pulse.SetLoops(-1, Engine::Loop::Yoyo);
}

void LevelSeat::HideDragHelperCursor() {
  pulse.Kill();
  if (dragHelperCursor) dragHelperCursor->SetActive(false);
}

// All of them

LevelSeat* LevelSeatController::Find(std::string_view seatId) const {
  // Searched from the back, so of seats that share an id the one drawn last would be found.
  const auto it =
      std::find_if(props.rbegin(), props.rend(), [&](const auto& s) { return s && s->SeatId() == seatId; });
  return it == props.rend() ? nullptr : it->Get();
}

LevelSeat* LevelSeatController::FindSeatForCharacter(int characterId) const {
  // Seats hold ids as text, so 7 is looked up as "7". Several seats may name the same character;
  // the first open one in the board's order is taken.
  const std::string id = std::to_string(characterId);
  for (const auto& seat : props)
    if (seat && !seat->IsFilled() && seat->RelatedCharacterId() == id) return seat.Get();
  return nullptr;
}

void LevelSeatController::SetInitialFillStatusForSeat(const std::string& seatId, bool filled) {
  if (LevelSeat* seat = Find(seatId))
    seat->SetFillStatus(filled);
  else
    Engine::Log::Error("SeatId does not exist");
}

void LevelSeatController::OnEnable() {
  Listen<OnBoosterPrepared>(&LevelSeatController::HandlePrepared);
  Listen<OnBoosterDisposed>(&LevelSeatController::HandleDisposed);
  Listen<SeatAlmostAllCharactersInLevel>(&LevelSeatController::OnSeatAlmostAll);
}

void LevelSeatController::HandlePrepared(BoosterType type) {
  if (type != BoosterType::Hint) return;
  // A blocked seat that is open becomes selectable too, but its cursor stays hidden and deaf to
  // presses.
  for (const auto& seat : props)
    if (seat) seat->IsFilled() ? seat->FadeOut() : seat->SetSelectable(true);
}

void LevelSeatController::HandleDisposed(BoosterType type) {
  if (type != BoosterType::Hint) return;
  for (const auto& seat : props) {
    if (!seat) continue;
    seat->SetSelectable(false);
    // Open seats were not faded by HandlePrepared, so there is nothing to restore on them.
    if (seat->IsFilled()) seat->FadeIn();
  }
}

void LevelSeatController::OnSeatAlmostAll() {
  // Collected beforehand, because each dispatch below may fill a seat and so change what counts as
  // open.
  std::vector<Engine::Ref<LevelSeat>> open;
  for (const auto& seat : props)
    if (seat && !seat->IsFilled()) open.push_back(seat);
  // Leaves the last two open seats: of 5 it fills the first 3. Adding 2 to the index, rather than
  // taking 2 from the unsigned size, keeps lists of 0 or 1 from wrapping around.
  for (std::size_t i = 0; i + 2 < open.size(); ++i) Dispatch<FillTheSeat>("Cheat", open[i]);
}

}  // namespace Game
