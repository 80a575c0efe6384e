/*
 * Lays out a centred line of slots and keeps a record of which ingredient belongs to each.
 * CreateSlots comes first, since the other methods index into its list. The record, not the
 * ingredient's position, decides what is free: TakeItem writes it before the flight begins and
 * Forget clears it. The animations work on the slots and leave the record alone.
 */
#include "features/cauldron/cauldron_row.h"

#include <algorithm>

#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/mini_games/mini_game_effects.h"

namespace Game {

COMPONENT(CauldronRow)

using Engine::Ease;
using Engine::Task;

// What it holds

void CauldronRow::CreateSlots(const Form& to) {
  for (const Slot& slot : std::exchange(slots, {}))
    if (slot.object) slot.object->DestroyNow();
  form = to;
  const float pitch = SlotSize * form.scale + form.spacing;
  for (int i = 0; i < form.count; ++i) {
    Engine::Object& slot = slotTemplate.Build(&Self());
    // Centres the line on the row: three slots at scale 1 with spacing 0.5 have a pitch of 2.5 and
    // stand at -2.5, 0 and 2.5.
    slot.SetLocalPosition({(static_cast<float>(i) - static_cast<float>(form.count - 1) / 2) * pitch, 0, 0});
    slot.SetLocalScale({form.scale, form.scale, 1});
    slots.push_back({slot, nullptr});
  }
}

void CauldronRow::CreateItems(const std::vector<std::string>& ids) {
  // Surplus ids are dropped, and slots without an id stay empty.
  for (int i = 0; i < std::min(Count(), static_cast<int>(ids.size())); ++i)
    if (const std::string& id = ids[static_cast<std::size_t>(i)]; !id.empty()) CreateItem(i, id);
}

CauldronRowItem& CauldronRow::CreateItem(int slot, const std::string& id) {
  auto& item = *itemTemplate.Build<CauldronRowItem>(&SlotAt(slot));
  item.Initialize(id);
  // The same offset at which CauldronRowItem::Move ends, so a placed ingredient and one that flew
  // in lie alike.
  item.Self().SetLocalPosition({0, 0, -1});
  item.SetSortingOrder(isInputRow ? CauldronSortingOrder::InputArea : CauldronSortingOrder::SlotArea);
  slots[static_cast<std::size_t>(slot)].item = item;
  return item;
}

int CauldronRow::SlotOf(const CauldronRowItem& item) const {
  // Compares the object and not its id, so two of the same ingredient are told apart.
  const auto found = std::find_if(slots.begin(), slots.end(), [&](const Slot& slot) { return slot.item == &item; });
  return found == slots.end() ? -1 : static_cast<int>(found - slots.begin());
}

int CauldronRow::FirstFreeSlot() const {
  const auto found = std::find_if(slots.begin(), slots.end(), [](const Slot& slot) { return !slot.item; });
  return found == slots.end() ? -1 : static_cast<int>(found - slots.begin());
}

CauldronRowItem* CauldronRow::ItemAt(int slot) const { return slots[static_cast<std::size_t>(slot)].item.Get(); }

bool CauldronRow::IsAnyMoving() const {
  return std::any_of(slots.begin(), slots.end(),
                     [](const Slot& slot) { return slot.item && slot.item->IsMoving(); });
}

Task<> CauldronRow::TakeItem(Engine::Ref<CauldronRowItem> item, int slot, float seconds) {
  // Booked before the flight, so FirstFreeSlot won't offer this slot to the next one tapped. The
  // row it came from isn't told and needs its own Forget.
  slots[static_cast<std::size_t>(slot)].item = item;
  return item->MoveToSlot(SlotAt(slot),
                          isInputRow ? CauldronSortingOrder::InputArea : CauldronSortingOrder::SlotArea, seconds);
}

void CauldronRow::Forget(const CauldronRowItem& item) {
  if (const int slot = SlotOf(item); slot >= 0) slots[static_cast<std::size_t>(slot)].item = nullptr;
}

// What it shows

void CauldronRow::SetCorrectVisualImmediate(int slot) {
  // Full blend is also where PlayReveal's fade ends, so a rebuilt row looks like one that was
  // revealed.
  SlotAt(slot).GetInChildren<Engine::SpriteRenderer>()->blend = 1;
}

Task<> CauldronRow::PlayReveal(int slot, bool isCorrect) {
  const Engine::Ref<CauldronRowItem> item = ItemAt(slot);
  // An empty slot has nothing to reveal and ends at once.
  if (!item) co_return;
  if (!isCorrect) {
    co_await item->PlayIncorrectAnimation();
    co_return;
  }
  auto& picture = *SlotAt(slot).GetInChildren<Engine::SpriteRenderer>();
  co_await Engine::Animate(picture, picture.blend, 1, 0.5f);
  PlayEffect(correctEffect, Self(), SlotAt(slot).Position());
  co_await item->PlayCorrectAnimation();
}

Task<> CauldronRow::PlayAppearAnimation(float stagger, float seconds) {
  Engine::Sequence sequence;
  // With a stagger of 0.1 and 0.15 seconds each, three slots start at 0, 0.1 and 0.2, and the last
  // is done at 0.35.
  for (int i = 0; i < Count(); ++i)
    sequence.Insert(static_cast<float>(i) * stagger,
                    Engine::ScaleTo(SlotAt(i), form.scale, seconds).From(0).SetEase(Ease::OutSine));
  co_await sequence;
}

Task<> CauldronRow::PlayDisappearAnimation() {
  Engine::Sequence sequence;
  // The slots stay in the list at zero size; PlayAppearAnimation can grow them again to the form's
  // scale.
  for (int i = 0; i < Count(); ++i) sequence.Insert(0, Engine::ScaleTo(SlotAt(i), 0, 0.4f).SetEase(Ease::InBack));
  co_await sequence;
}

}  // namespace Game
