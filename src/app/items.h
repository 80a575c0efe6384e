#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <limits>

#include "app/game_types.h"
#include "engine/core/date_time.h"

namespace Game {

struct DiffInfo;

/// An amount that the player owns: a static member of a saved class. Every change tells `ItemDiff` and marks that
/// class, which is then saved at the end of the frame. What kind of item it is stands in its `ItemDescription`.
class ItemBase {
 public:
  static constexpr std::int64_t Unlimited = std::numeric_limits<std::int64_t>::max();

  std::int64_t Amount() const { return amount; }
  std::int64_t MaxAmount() const { return maxAmount; }
  bool IsMax() const { return amount >= maxAmount; }

  /// As much as fits below the maximum; gives what was added. Nothing is ever taken away by it.
  virtual std::int64_t Add(std::int64_t more, const DiffInfo& why);
  /// Without telling why; for debugging and for starting anew.
  void SetAmount(std::int64_t to);
  void SetMaxAmount(std::int64_t to);

  BOOST_DESCRIBE_CLASS(ItemBase, (), (), (amount, maxAmount), ())

 protected:
  explicit ItemBase(std::int64_t amount = 0) : amount(amount) {}
  ItemBase(const ItemBase&) = default;
  ItemBase& operator=(const ItemBase&) = default;
  virtual ~ItemBase() = default;

  /// The amount went from `before` to what it is.
  void Changed(std::int64_t before, const DiffInfo& why) const;
  void MarkChanged() const;
  void TellDiff(std::int64_t change, std::int64_t before, const DiffInfo& why) const;

  std::int64_t amount, maxAmount = Unlimited;
};

/// Something to spend.
class ConsumableItem : public ItemBase {
 public:
  ConsumableItemType ItemType() const;
  virtual bool CanUse(std::int64_t wanted) const { return wanted >= 0 && amount >= wanted; }
  /// All or nothing.
  virtual bool Use(std::int64_t wanted, const DiffInfo& why);

  BOOST_DESCRIBE_CLASS(ConsumableItem, (ItemBase), (), (), ())
};

/// Something that can also be free of charge for a time.
class InfiniteConsumableItem : public ConsumableItem {
 public:
  bool IsInfinite() const;
  double InfiniteSecondsLeft() const;
  Engine::DateTime InfiniteExpirationDate() const { return infiniteExpirationDate.ToLocal(); }
  /// Behind a time that runs. False when nothing came of it.
  bool AddInfiniteMinutes(int minutes, const DiffInfo& why);
  /// For somebody who can't use it yet: the time begins with `StartKeptMinutes`.
  void KeepInfiniteMinutes(int minutes);
  bool StartKeptMinutes(const DiffInfo& why);
  void ConsumeAllInfiniteDuration();
  void ResetTimer();
  /// The device's clock may have been ahead when the time was given: it lasts as long as it did then, not until
  /// then.
  void MendTimer();

  BOOST_DESCRIBE_CLASS(InfiniteConsumableItem, (ConsumableItem), (),
                       (infiniteExpirationDate, infiniteUpdateDate, infiniteMinutesBeforeUnlock), ())

 protected:
  Engine::DateTime infiniteExpirationDate = Engine::DateTime::Unset;  // UTC; local in older saves
  Engine::DateTime infiniteUpdateDate = Engine::DateTime::Unset;      // UTC
  int infiniteMinutesBeforeUnlock = 0;
};

/// Lives.
class PlayerHealth : public InfiniteConsumableItem {
 public:
  /// While they are unlimited everything is possible, and costs nothing.
  bool CanUse(std::int64_t wanted) const override { return IsInfinite() || ConsumableItem::CanUse(wanted); }
  bool Use(std::int64_t wanted, const DiffInfo& why) override;
  void SetMaxHealthAndRefill(int maxHealth, const DiffInfo& why);
  void SetMaxHealthAndAddHealth(int maxHealth, int more, const DiffInfo& why);
  /// Also while lives are unlimited.
  void SetMaxHealthAndClamp(int maxHealth, const DiffInfo& why);

  void SetGameplayStartedWithUnlimitedHealth(bool to);

  /// When the last life came, by the local clock.
  Engine::DateTime PlayerHealthLastGained = Engine::DateTime::Unset;
  /// The level in play costs none, even when the time has run out meanwhile.
  bool IsGameplayStartedWithUnlimitedHealth = false;

  BOOST_DESCRIBE_CLASS(PlayerHealth, (InfiniteConsumableItem),
                       (PlayerHealthLastGained, IsGameplayStartedWithUnlimitedHealth), (), ())
};

class MultiplierBoosterItem : public InfiniteConsumableItem {
 public:
  void SetGameplayStartedWithMultiplier(bool to);
  /// The level in play, or the last one, runs with it.
  bool IsGameplayStartedWithMultiplier = false;

  BOOST_DESCRIBE_CLASS(MultiplierBoosterItem, (InfiniteConsumableItem), (IsGameplayStartedWithMultiplier), (), ())
};

/// How far the player has come in something.
class ProgressItem : public ItemBase {
 public:
  using ItemBase::ItemBase;
  ProgressItemType ItemType() const;

  BOOST_DESCRIBE_CLASS(ProgressItem, (ItemBase), (), (), ())
};

/// The number of the next story level.
class LevelItem : public ProgressItem {
 public:
  LevelItem() : ProgressItem(1) {}
  void SetLevel(std::int64_t number) { SetAmount(number); }
  /// There are no more than this for now. Who has come further stays there: levels that were won aren't taken back.
  void ClampLevel(std::int64_t last);

  BOOST_DESCRIBE_CLASS(LevelItem, (ProgressItem), (), (), ())
};

/// Progress that starts anew with every event.
class TemporaryProgressItem : public ProgressItem {
 public:
  void Reset(const DiffInfo& why);

  BOOST_DESCRIBE_CLASS(TemporaryProgressItem, (ProgressItem), (), (), ())
};

/// Remembers what it was before the last change.
class RaceItem : public ProgressItem {
 public:
  std::int64_t Add(std::int64_t more, const DiffInfo& why) override;
  void SetAmount(std::int64_t to);
  std::int64_t PreviousAmount = 0;

  BOOST_DESCRIBE_CLASS(RaceItem, (ProgressItem), (PreviousAmount), (), ())
};

}  // namespace Game
