/*
 * Changes the amounts, unlimited times and progress that the player owns. Add and Use go through
 * Changed, which marks the record holding the item for saving and dispatches an ItemDiff with the
 * change and the amount before it; the plain setters only mark it. Unlimited times compare a saved
 * end with the UTC time of TimeManager, and minutes earned before an unlock wait in a count of
 * their own.
 */
#include "app/items.h"

#include <algorithm>

#include "app/item_description.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Engine::DateTime;

RECORD(ItemBase)
RECORD(ConsumableItem)
RECORD(InfiniteConsumableItem)
RECORD(PlayerHealth)
RECORD(MultiplierBoosterItem)
RECORD(ProgressItem)
RECORD(LevelItem)
RECORD(TemporaryProgressItem)
RECORD(RaceItem)

// An amount

std::int64_t ItemBase::Add(std::int64_t more, const DiffInfo& why) {
  // With a maximum of 5 and an amount of 3, adding 4 finds room for 2 and returns 2. A negative
  // amount counts as 0 here, and one above the maximum leaves no room.
  const std::int64_t room = std::max<std::int64_t>(0, maxAmount - std::max<std::int64_t>(0, amount));
  const std::int64_t added = std::clamp<std::int64_t>(more, 0, room);
  if (added == 0) return 0;
  amount += added;
  Changed(amount - added, why);
  return added;
}

// Unlike Add, this neither respects the maximum nor tells a diff.
void ItemBase::SetAmount(std::int64_t to) {
  if (amount == to) return;
  amount = to;
  MarkChanged();
}

void ItemBase::SetMaxAmount(std::int64_t to) {
  if (maxAmount == to) return;
  maxAmount = to;
  MarkChanged();
}

void ItemBase::Changed(std::int64_t before, const DiffInfo& why) const {
  MarkChanged();
  TellDiff(amount - before, before, why);
}

void ItemBase::TellDiff(std::int64_t change, std::int64_t before, const DiffInfo& why) const {
  const ItemDescription* item = DescriptionOf(*this);
  // An item without a description is still saved, but no event is sent for it.
  if (!item) return;
  const bool isProgress = std::holds_alternative<ProgressItemType>(item->type);
  Engine::Dispatch<ItemDiff>(DiffEventPayload{why, item->event,
                                              isProgress ? DiffItemType::Progress : DiffItemType::Consumable,
                                              change, before, change < 0 ? DiffType::Sink : DiffType::Source});
}

void ItemBase::MarkChanged() const {
  // The record is found by the item's own address; an item that is no field of a known record
  // marks nothing.
  if (const auto found = Engine::FindField(this); found.record) SDK::SaveManager::MarkChanged(*found.record);
}

bool ConsumableItem::Use(std::int64_t wanted, const DiffInfo& why) {
  if (!CanUse(wanted)) return false;
  // Using nothing succeeds without a save or an event.
  if (wanted == 0) return true;
  amount -= wanted;
  Changed(amount + wanted, why);
  return true;
}

ConsumableItemType ConsumableItem::ItemType() const {
  // The item must have been described, and as a consumable.
  return std::get<ConsumableItemType>(DescriptionOf(*this)->type);
}

// Unlimited times

bool InfiniteConsumableItem::IsInfinite() const {
  return TimeManager::GetUtcTime() < infiniteExpirationDate.ToUtc();
}

double InfiniteConsumableItem::InfiniteSecondsLeft() const {
  return std::max(0.0, (infiniteExpirationDate.ToUtc() - TimeManager::GetUtcTime()).TotalSeconds());
}

bool InfiniteConsumableItem::AddInfiniteMinutes(int minutes, const DiffInfo& why) {
  if (minutes <= 0) return false;
  // Running time is extended, not replaced: with 10 minutes left, 30 more end in 40. After the
  // end, the 30 count from now.
  const DateTime from = IsInfinite() ? infiniteExpirationDate.ToUtc() : TimeManager::GetUtcTime();
  infiniteExpirationDate = from + Engine::TimeSpan::Minutes(minutes);
  infiniteUpdateDate = TimeManager::GetUtcTime();
  MarkChanged();
  TellDiff(minutes, amount, why);
  return true;
}

void InfiniteConsumableItem::KeepInfiniteMinutes(int minutes) {
  if (minutes <= 0) return;
  infiniteMinutesBeforeUnlock += minutes;
  MarkChanged();
}

bool InfiniteConsumableItem::StartKeptMinutes(const DiffInfo& why) {
  // The kept minutes are emptied before they are added, so they can't be started twice; with none
  // kept the result is false.
  return AddInfiniteMinutes(std::exchange(infiniteMinutesBeforeUnlock, 0), why);
}

void InfiniteConsumableItem::ConsumeAllInfiniteDuration() {
  infiniteMinutesBeforeUnlock = 0;
  // An end set to now is already over, since IsInfinite asks for a time strictly before it.
  if (IsInfinite()) ResetTimer();
  MarkChanged();
}

void InfiniteConsumableItem::ResetTimer() {
  infiniteExpirationDate = TimeManager::GetUtcTime();
  infiniteUpdateDate = TimeManager::GetUtcTime();
  MarkChanged();
}

void InfiniteConsumableItem::MendTimer() {
  // Taken before the update date can be moved: updated at 12:00 and ending at 12:30 gives 30
  // minutes, the span then passed on for the end.
  const Engine::TimeSpan given = infiniteExpirationDate.ToUtc() - infiniteUpdateDate;
  if (!TimeManager::LimitFromNow(infiniteUpdateDate)) return;
  TimeManager::LimitFromNow(infiniteExpirationDate, given);
  MarkChanged();
}

// Lives

bool PlayerHealth::Use(std::int64_t wanted, const DiffInfo& why) {
  // During unlimited time this is false and takes no life, so false doesn't have to mean that none
  // are left.
  return !IsInfinite() && ConsumableItem::Use(wanted, why);
}

void PlayerHealth::SetMaxHealthAndRefill(int maxHealth, const DiffInfo& why) {
  // The maximum comes first, because Add fills only up to it: from 3 of 5 to a maximum of 8, Add
  // gets 5 and all of it fits. An amount already above the new maximum stays as it is.
  SetMaxAmount(maxHealth);
  Add(maxHealth - amount, why);
}

void PlayerHealth::SetMaxHealthAndAddHealth(int maxHealth, int more, const DiffInfo& why) {
  SetMaxAmount(maxHealth);
  Add(more, why);
}

void PlayerHealth::SetMaxHealthAndClamp(int maxHealth, const DiffInfo& why) {
  SetMaxAmount(maxHealth);
  if (amount <= maxHealth) return;
  // From 8 lives to a maximum of 5, the event reports a change of -3 from 8, a sink.
  const std::int64_t before = std::exchange(amount, maxHealth);
  Changed(before, why);
}

void PlayerHealth::SetGameplayStartedWithUnlimitedHealth(bool to) {
  if (IsGameplayStartedWithUnlimitedHealth == to) return;
  IsGameplayStartedWithUnlimitedHealth = to;
  MarkChanged();
}

void MultiplierBoosterItem::SetGameplayStartedWithMultiplier(bool to) {
  if (IsGameplayStartedWithMultiplier == to) return;
  IsGameplayStartedWithMultiplier = to;
  MarkChanged();
}

// Progress

ProgressItemType ProgressItem::ItemType() const { return std::get<ProgressItemType>(DescriptionOf(*this)->type); }

void LevelItem::ClampLevel(std::int64_t last) { SetMaxAmount(last); }

void TemporaryProgressItem::Reset(const DiffInfo& why) {
  if (amount == 0) return;
  // The old amount is kept for the event, which reports all of it as lost.
  const std::int64_t before = std::exchange(amount, 0);
  Changed(before, why);
}

std::int64_t RaceItem::Add(std::int64_t more, const DiffInfo& why) {
  // Noted even when nothing can be added; both amounts are then equal.
  PreviousAmount = amount;
  return ProgressItem::Add(more, why);
}

void RaceItem::SetAmount(std::int64_t to) {
  PreviousAmount = amount;
  ProgressItem::SetAmount(to);
}

}  // namespace Game
