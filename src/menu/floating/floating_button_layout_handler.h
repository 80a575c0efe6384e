#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/owner.h"
#include "engine/core/ref.h"
#include "menu/floating/custom_floating_button.h"

namespace UI {

/// The buttons that there are, in the order in which they were found, each with the provider that serves it and
/// answers its taps.
class FloatingButtonRegistry : public Engine::Owner {
 public:
  struct Entry {
    FloatingButtonType type;
    Engine::Ref<CustomFloatingButton> button;
    std::unique_ptr<IFloatingButtonDataProvider> provider;
  };
  /// A locked feature that may be announced.
  struct ForeShadowData {
    CustomFloatingButton* button;
    int unlockLevel;
  };

  /// None for a second button of the same type: that one stays hidden.
  Entry* Register(CustomFloatingButton& button);
  Entry* Find(FloatingButtonType type);
  /// False when that very button isn't here, as a second one of its type.
  bool Unregister(const CustomFloatingButton& button);
  /// What unlocks soon, the next one first; nothing for a beginner.
  std::vector<ForeShadowData> ComingSoon() const;
  std::vector<Entry>& Entries() { return entries; }
  const std::vector<Entry>& Entries() const { return entries; }

 private:
  void AnswerTaps(CustomFloatingButton& button, FloatingButtonType type);

  std::vector<Entry> entries;
};

/// Which types go to which side, and which of them come first.
class FloatingButtonPriorityMap {
 public:
  static constexpr int Unlisted = 2147483647;

  /// Empty for a broken text. Names that nobody knows are passed over.
  void SetOrderFromJson(std::string_view json);
  int GetOrder(FloatingButtonType type, FloatingButtonSide side) const;
  bool IsAllowed(FloatingButtonType type, FloatingButtonSide side) const {
    return GetOrder(type, side) != Unlisted;
  }

 private:
  std::vector<FloatingButtonType> leftOrder, rightOrder;
};

/// Puts the buttons into their columns and shows those that may be seen, the most important ones where there is no
/// room for all.
class FloatingButtonLayoutHandler {
 public:
  using Entry = FloatingButtonRegistry::Entry;

  FloatingButtonLayoutHandler(FloatingButtonRegistry& registry, const FloatingButtonPriorityMap& priorities)
      : registry(registry), priorities(priorities) {}

  void ApplySideAssignments(Engine::Object& left, Engine::Object& right);
  void RefreshSide(FloatingButtonSide side);
  /// Shows one that had no room until now.
  void TryPromoteNextCandidate(FloatingButtonSide side);

  /// What it would show; nothing when it may not be seen.
  static std::optional<FloatingButtonData> Evaluate(const Entry& entry);
  static void UpdateVisibility(CustomFloatingButton& button, bool visible);
  int GetRemainingSlots(FloatingButtonSide side) const;

 private:
  std::vector<Entry*> ByPriority(FloatingButtonSide side);

  FloatingButtonRegistry& registry;
  const FloatingButtonPriorityMap& priorities;
};

}  // namespace UI
