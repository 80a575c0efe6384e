#pragma once

#include <concepts>
#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/data/record.h"

// The lines of the debug panel. Each is declared beside the feature that it belongs to, at namespace scope of one
// of its .cpp files, and scenarios can use it under the same name:
//
//   const DebugAction addGold("4-Consumable", "AddGold", [] { … });                      a button
//   const DebugValue amount("4-Consumable", "ConsumableItemAmount", consumableAmount);   a variable, to be changed
//   const DebugValue state("Cauldron", "CauldronState", [] { return Save::status; });    only shown
//   const DebugValue balls("BrickBreaker", "BallCount", [] { return Save::balls; },      read and written in its
//                          [](int to) { Save::SetBalls(to); }, {.min = 1, .max = 9});    own way

namespace Engine {

/// As people read it: a text stands there without quotes.
std::string PrintValue(const ValueType& type, const void* value);

/// What a number may be, and how far one touch takes it.
struct DebugRange {
  double min = -1e15, max = 1e15, step = 1;
};

struct DebugOption {
  std::string category, name;
  /// Of a button; else it is a value.
  std::function<void()> run;
  std::function<std::string()> read;
  /// Absent where a value is only shown. False when the text means nothing to it.
  std::function<bool(std::string_view)> write;
  /// Of a number that can be written.
  std::optional<DebugRange> range;
  /// All that it can be, when that is a list.
  std::vector<std::string> choices;

  /// One touch on its arrows, or several at once; a list begins again after its end.
  void Step(int steps) const;
};

/// All lines, in the order in which each category declares its own. Once added, they stay where they are.
class SROptions {
 public:
  static const std::deque<DebugOption>& All();
  static const DebugOption* Find(std::string_view name);
  /// In the order of the alphabet.
  static std::vector<std::string> Categories();
  static void Add(DebugOption option);
};

class DebugAction {
 public:
  DebugAction(std::string_view category, std::string_view name, std::function<void()> run);
};

class DebugValue {
 public:
  template <class T>
  requires(!std::invocable<T>)
      DebugValue(std::string_view category, std::string_view name, T& value, DebugRange range = {})
      : DebugValue(
            category, name, [&value] { return value; }, [&value](const T& to) { value = to; }, range) {}

  template <std::invocable Read>
  DebugValue(std::string_view category, std::string_view name, Read read) {
    SROptions::Add(Shown(category, name, std::move(read)));
  }

  template <std::invocable Read, class Write>
  DebugValue(std::string_view category, std::string_view name, Read read, Write write, DebugRange range = {}) {
    using T = std::remove_cvref_t<std::invoke_result_t<Read>>;
    DebugOption option = Shown(category, name, std::move(read));
    option.write = [write = std::move(write)](std::string_view text) {
      T value{};
      if (!TypeOf<T>().ReadText(text, &value)) return false;
      write(value);
      return true;
    };
    if constexpr (std::is_same_v<T, bool>)
      option.choices = {"false", "true"};
    else if constexpr (std::is_arithmetic_v<T>)
      option.range = range;
    else if constexpr (std::is_enum_v<T>)
      for (const EnumName& known : EnumNames<T>()) option.choices.emplace_back(known.name);
    SROptions::Add(std::move(option));
  }

 private:
  template <class Read>
  static DebugOption Shown(std::string_view category, std::string_view name, Read read) {
    DebugOption option{std::string(category), std::string(name), {}, {}, {}, {}, {}};
    option.read = [read = std::move(read)] { return Print(read()); };
    return option;
  }

  template <class T>
  static std::string Print(const T& value) {
    if constexpr (std::is_convertible_v<T, std::string_view>) {
      return std::string(std::string_view(value));
    } else {
      if constexpr (std::is_enum_v<T>)
        for (const EnumName& known : EnumNames<T>())
          if (known.value == static_cast<std::int64_t>(value)) return known.name;
      return PrintValue(TypeOf<T>(), &value);
    }
  }
};

}  // namespace Engine
