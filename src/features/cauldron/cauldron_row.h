#pragma once

#include <vector>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/template.h"
#include "engine/motion/tween.h"
#include "features/cauldron/cauldron_row_item.h"

namespace Game {

/// Slots side by side with ingredients in them: a guess, or the stools on which those wait that can be taken.
class CauldronRow : public Engine::Component {
 public:
  struct Form {
    int count = 3;
    float scale = 1, spacing = 0;
  };
  /// In the place of what was there.
  void CreateSlots(const Form& form);
  /// An empty id leaves the slot empty.
  void CreateItems(const std::vector<std::string>& ids);
  CauldronRowItem& CreateItem(int slot, const std::string& id);

  int Count() const { return static_cast<int>(slots.size()); }
  /// -1: it sits elsewhere.
  int SlotOf(const CauldronRowItem& item) const;
  /// -1: all are taken.
  int FirstFreeSlot() const;
  CauldronRowItem* ItemAt(int slot) const;
  Engine::Object& SlotAt(int slot) const { return *slots[static_cast<std::size_t>(slot)].object; }
  float Height() const { return SlotSize * form.scale; }
  bool IsAnyMoving() const;

  /// From wherever it sits now; it ends when the ingredient is there.
  Engine::Task<> TakeItem(Engine::Ref<CauldronRowItem> item, int slot, float seconds);
  void Forget(const CauldronRowItem& item);

  void SetCorrectVisualImmediate(int slot);
  Engine::Task<> Reveal(int slot, bool isCorrect) { return Owned(*this, PlayReveal(slot, isCorrect)); }
  /// All slots grow, each a little after the one before it.
  Engine::Task<> PlayAppearAnimation(float stagger, float seconds);
  Engine::Task<> PlayDisappearAnimation();

 private:
  Engine::Task<> PlayReveal(int slot, bool isCorrect);

  static constexpr float SlotSize = 2;

  struct Slot {
    Engine::Ref<Engine::Object> object;
    Engine::Ref<CauldronRowItem> item;
  };

  Engine::Template slotTemplate, itemTemplate, correctEffect;
  bool isInputRow = false;

  Form form;
  std::vector<Slot> slots;
  BOOST_DESCRIBE_CLASS(CauldronRow, (), (), (), (slotTemplate, itemTemplate, correctEffect, isInputRow))
};

}  // namespace Game
