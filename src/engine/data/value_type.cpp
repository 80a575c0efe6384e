/*
 * Turns JSON values and plain texts into C++ values and back, for types that callers know only as
 * a `ValueType` and a void pointer. `Read` chooses by the kind of JSON it got, often takes texts
 * through the same path as `ReadText`, and hands what it can't use to `Reader::FailKind`. Targets
 * are mostly written only once a value has been read in full. The macro at the end ties the
 * classes to their types, with one shared object for each type.
 */
#include "engine/data/value_type.h"

#include <boost/json/value.hpp>
#include <charconv>
#include <cmath>
#include <limits>

#include "engine/core/date_time.h"
#include "engine/core/geometry.h"
#include "engine/core/log.h"
#include "engine/data/reader.h"
#include "engine/data/record.h"
#include "engine/data/template.h"
#include "engine/data/text_parts.h"
#include "engine/graphics/sprite.h"

namespace Engine {
namespace {

// Blanks and one leading plus sign are taken off first, because `ParseNumber` refuses both: " +7 "
// gives 7. On failure `number` keeps its old value.
template <class T>
bool ReadNumber(std::string_view text, T& number) {
  text = Trimmed(text);
  if (text.size() > 1 && text[0] == '+') text.remove_prefix(1);
  const auto read = ParseNumber<T>(text);
  if (read) number = *read;
  return read.has_value();
}

/// Whole numbers; whatever doesn't fit is refused.
template <class T>
class IntegerType final : public Typed<T, ValueType> {
  std::string Name() const override { return "a whole number"; }
  bool Read(const Json& json, void* to, Reader& reader) const override {
    T& number = *static_cast<T*>(to);
    if (const auto* integer = json.if_int64()) {
      // `std::in_range` compares by value and not by bits, so -1 is refused for an unsigned type
      // instead of wrapping round to its largest number.
      if (std::in_range<T>(*integer)) return number = static_cast<T>(*integer), true;
    } else if (const auto* large = json.if_uint64()) {
      if (std::in_range<T>(*large)) return number = static_cast<T>(*large), true;
    } else if (const auto* real = json.if_double()) {
      // 3.0 is taken, 3.5 isn't. The bound of 2^63 has to be tested before the cast to int64,
      // which is undefined for greater reals; NaN fails at the first comparison and infinity at
      // the second.
      if (std::trunc(*real) == *real && std::abs(*real) < 0x1p63 &&
          std::in_range<T>(static_cast<std::int64_t>(*real)))
        return number = static_cast<T>(*real), true;
    } else if (const auto* flag = json.if_bool()) {
      return number = *flag, true;
    } else if (const auto* text = json.if_string()) {
      if (ReadNumber(*text, number)) return true;
    }
    return reader.FailKind(json, Name());
  }
  void Write(const void* from, Json& json) const override {
    using Widest = std::conditional_t<std::is_signed_v<T>, std::int64_t, std::uint64_t>;
    json = static_cast<Widest>(*static_cast<const T*>(from));
  }
  bool ReadText(std::string_view text, void* to) const override { return ReadNumber(text, *static_cast<T*>(to)); }
};

template <class T>
class RealType final : public Typed<T, ValueType> {
  std::string Name() const override { return "a number"; }
  bool Read(const Json& json, void* to, Reader& reader) const override {
    T& number = *static_cast<T*>(to);
    if (json.is_number()) return number = json.to_number<T>(), true;
    if (const auto* text = json.if_string(); text && ReadNumber(*text, number)) return true;
    return reader.FailKind(json, Name());
  }
  void Write(const void* from, Json& json) const override {
    const T number = *static_cast<const T*>(from);
    json = static_cast<double>(number);
    // 0.1f is written as 0.1.
    char buffer[32];
    // `to_chars` finds the shortest digits that lead back to the same float, and these are read
    // again as a double right into the JSON value; the cast alone would leave 0.10000000149011612
    // there. Infinity and NaN keep the cast's result.
    if (std::is_same_v<T, float> && std::isfinite(number))
      ReadNumber({buffer, std::to_chars(buffer, buffer + sizeof buffer, number).ptr}, json.get_double());
  }
  bool ReadText(std::string_view text, void* to) const override { return ReadNumber(text, *static_cast<T*>(to)); }
};

class BoolType final : public Typed<bool, ValueType> {
  std::string Name() const override { return "true or false"; }
  bool Read(const Json& json, void* to, Reader& reader) const override {
    bool& flag = *static_cast<bool*>(to);
    if (const auto* same = json.if_bool()) return flag = *same, true;
    if (json.is_number()) return flag = json.to_number<double>() != 0, true;
    if (const auto* text = json.if_string(); text && ReadText(*text, to)) return true;
    return reader.FailKind(json, Name());
  }
  void Write(const void* from, Json& json) const override { json = *static_cast<const bool*>(from); }
  // Compares the whole trimmed text, whatever its case, with two lists of words. Others, even "2",
  // are refused and leave the flag alone, although `Read` takes the JSON number 2 for true.
  bool ReadText(std::string_view text, void* to) const override {
    text = Trimmed(text);
    for (const std::string_view yes : {"1", "true", "t", "yes", "y", "on"})
      if (SameIgnoringCase(text, yes)) return *static_cast<bool*>(to) = true, true;
    for (const std::string_view no : {"", "0", "false", "f", "no", "n", "off"})
      if (SameIgnoringCase(text, no)) return *static_cast<bool*>(to) = false, true;
    return false;
  }
};

class StringType final : public Typed<std::string, ValueType> {
  std::string Name() const override { return "a text"; }
  bool Read(const Json& json, void* to, Reader& reader) const override {
    std::string& string = *static_cast<std::string*>(to);
    if (const auto* text = json.if_string()) return string = std::string_view(*text), true;
    if (json.is_number()) return string = WriteJson(json), true;
    if (const auto* flag = json.if_bool()) return string = *flag ? "true" : "false", true;
    return reader.FailKind(json, Name());
  }
  void Write(const void* from, Json& json) const override { json = *static_cast<const std::string*>(from); }
  // Takes everything as it is, blanks included, and so never refuses a text.
  bool ReadText(std::string_view text, void* to) const override {
    return *static_cast<std::string*>(to) = text, true;
  }
};

/// Values that are one text in JSON.
template <class T, std::optional<T> (*Parse)(std::string_view), std::string (*Print)(const T&)>
class TextualType final : public Typed<T, ValueType> {
  std::string Name() const override { return std::is_same_v<T, DateTime> ? "a date and time" : "a length of time"; }
  bool Read(const Json& json, void* to, Reader& reader) const override {
    if (const auto* text = json.if_string(); text && ReadText(*text, to)) return true;
    return reader.FailKind(json, Name());
  }
  void Write(const void* from, Json& json) const override { json = Print(*static_cast<const T*>(from)); }
  bool ReadText(std::string_view text, void* to) const override {
    const std::optional<T> value = Parse(Trimmed(text));
    if (value) *static_cast<T*>(to) = *value;
    return value.has_value();
  }
};
// A free function because `TextualType` takes a plain function pointer as its template argument,
// which a member function like `ToIso` can't be.
std::string PrintDate(const DateTime& date) { return date.ToIso(); }

/// A few numbers in a row: [x, y] or {"x": …, "y": …}.
template <class T, std::size_t Least, std::size_t Most>
class TupleType final : public Typed<T, ValueType> {
 public:
  // `letters` names the numbers in the order in which T holds them and needs at least `Most`
  // characters. Only the pointer is kept, so the text has to outlive the type.
  explicit constexpr TupleType(const char* letters) : letters(letters) {}

 private:
  static constexpr bool IsColor = std::is_same_v<T, Color>;
  std::string Name() const override {
    return IsColor ? "a colour like \"#ff8800\"" : "a list of " + std::to_string(Least) + " numbers";
  }
  bool Read(const Json& json, void* to, Reader& reader) const override {
    // A point knows no fewer numbers than it has, a colour keeps its alpha.
    float numbers[Most];
    // T is treated as `Most` floats in a row, so a type used here must start with them, without
    // gaps. Thanks to the copy, numbers left out stay as they were, [1, 2] for a Vec3 keeps its z,
    // and a failure halfway changes nothing.
    std::copy_n(static_cast<const float*>(to), Most, numbers);
    bool good = false;
    if (const auto* list = json.if_array()) {
      good = list->size() >= Least && list->size() <= Most;
      for (std::size_t i = 0; good && i < list->size(); ++i) good = ReadOne((*list)[i], numbers[i]);
    } else if (const auto* members = json.if_object()) {
      // Missing letters keep their old number and unknown members are passed over, so {"y": 3}
      // sets y alone and an empty object counts as good.
      good = true;
      for (std::size_t i = 0; i < Most; ++i)
        if (const Json* member = members->if_contains(std::string_view(letters + i, 1)))
          good = good && ReadOne(*member, numbers[i]);
    } else if (const auto* text = json.if_string()) {
      return ReadText(*text, to) || reader.FailKind(json, Name());
    }
    if (!good) return reader.FailKind(json, Name());
    std::copy_n(numbers, Most, static_cast<float*>(to));
    return true;
  }
  static bool ReadOne(const Json& json, float& number) {
    if (const auto* text = json.if_string()) return ReadNumber(*text, number);
    return json.is_number() && (number = json.to_number<float>(), true);
  }
  // Writes all `Most` numbers as a list, so a colour goes out as four numbers and not as hex
  // digits. Going through the float type keeps 0.1f as 0.1.
  void Write(const void* from, Json& json) const override {
    auto& list = json.emplace_array();
    for (std::size_t i = 0; i < Most; ++i)
      TypeOf<float>().Write(static_cast<const float*>(from) + i, list.emplace_back(nullptr));
  }
  bool ReadText(std::string_view text, void* to) const override {
    std::uint32_t bits = 0;
    // Only colours have a text form. This test also keeps the loop below from writing four floats
    // into a smaller type.
    if (!IsColor || (text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
    const auto [end, wrong] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
    if (wrong != std::errc() || end != text.data() + text.size()) return false;
    // Without alpha digits the colour is opaque: ff8800 becomes ff8800ff. The loop then takes the
    // bytes from the highest down, for 1, 0.533, 0 and 1.
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    for (int i = 0; i < 4; ++i) static_cast<float*>(to)[i] = static_cast<float>(bits >> (24 - 8 * i) & 0xFF) / 255;
    return true;
  }
  const char* letters;
};

class JsonType final : public Typed<Json, ValueType> {
  std::string Name() const override { return "anything"; }
  bool Read(const Json& json, void* to, Reader&) const override { return *static_cast<Json*>(to) = json, true; }
  void Write(const void* from, Json& json) const override { json = *static_cast<const Json*>(from); }
};

class TemplateType final : public Typed<Template, ValueType> {
  std::string Name() const override { return "a template's name or tree"; }
  bool Read(const Json& json, void* to, Reader& reader) const override {
    return reader.ReadTemplate(json, *static_cast<Template*>(to));
  }
  // A template goes out as null; its name or tree can't be got back from what is written.
  void Write(const void*, Json& json) const override { json = nullptr; }
};

/// The one list whose items have no address.
class FlagsType final : public Typed<std::vector<bool>, ValueType> {
  std::string Name() const override { return "a list"; }
  bool Read(const Json& json, void* to, Reader& reader) const override {
    const auto* list = json.if_array();
    if (!list) return reader.FailKind(json, Name());
    auto& flags = *static_cast<std::vector<bool>*>(to);
    flags.clear();
    for (const Json& item : *list) {
      bool flag = false;
      // The result is left aside: an item that can't be read stays in the list as false, so those
      // after it keep their index, and the whole list still counts as read.
      TypeOf<bool>().Read(item, &flag, reader);
      flags.push_back(flag);
    }
    return true;
  }
  void Write(const void* from, Json& json) const override {
    auto& list = json.emplace_array();
    for (const bool flag : *static_cast<const std::vector<bool>*>(from)) list.push_back(flag);
  }
  // Reads the text as a list of whole numbers first. Only 1 gives true here, so 2 becomes false,
  // unlike in `BoolType::Read`.
  bool ReadText(std::string_view text, void* to) const override {
    std::vector<int> numbers;
    if (!TypeOf<std::vector<int>>().ReadText(text, &numbers)) return false;
    auto& flags = *static_cast<std::vector<bool>*>(to);
    flags.clear();
    for (const int number : numbers) flags.push_back(number == 1);
    return true;
  }
};

}  // namespace

// Makes the one object of a type at its first use, so initialisers of other globals can ask for
// types in any order. The variable has to be called `type`, since the macro returns it, and comes
// as `__VA_ARGS__` because commas in template arguments would split a single parameter.
#define ENGINE_TYPE(T, ...)            \
  const ValueType& TypeFor<T>::Get() { \
    static const __VA_ARGS__;          \
    return type;                       \
  }
// `long` and `long long` are both listed, as they are separate types even where they have the same
// width.
ENGINE_TYPE(bool, BoolType type)
ENGINE_TYPE(signed char, IntegerType<signed char> type)
ENGINE_TYPE(unsigned char, IntegerType<unsigned char> type)
ENGINE_TYPE(short, IntegerType<short> type)
ENGINE_TYPE(unsigned short, IntegerType<unsigned short> type)
ENGINE_TYPE(int, IntegerType<int> type)
ENGINE_TYPE(unsigned, IntegerType<unsigned> type)
ENGINE_TYPE(long, IntegerType<long> type)
ENGINE_TYPE(unsigned long, IntegerType<unsigned long> type)
ENGINE_TYPE(long long, IntegerType<long long> type)
ENGINE_TYPE(unsigned long long, IntegerType<unsigned long long> type)
ENGINE_TYPE(float, RealType<float> type)
ENGINE_TYPE(double, RealType<double> type)
ENGINE_TYPE(std::string, StringType type)
ENGINE_TYPE(std::vector<bool>, FlagsType type)
ENGINE_TYPE(std::vector<int>, ListTypeOf<int> type)
ENGINE_TYPE(std::vector<float>, ListTypeOf<float> type)
ENGINE_TYPE(std::vector<std::string>, ListTypeOf<std::string> type)
ENGINE_TYPE(DateTime, TextualType<DateTime, &DateTime::FromIso, &PrintDate> type)
ENGINE_TYPE(TimeSpan, TextualType<TimeSpan, &ParseTimeSpan, &PrintTimeSpan> type)
ENGINE_TYPE(Vec2, TupleType<Vec2, 2, 2> type("xy"))
ENGINE_TYPE(Vec3, TupleType<Vec3, 2, 3> type("xyz"))
ENGINE_TYPE(Rect, TupleType<Rect, 4, 4> type("xywh"))
ENGINE_TYPE(Color, TupleType<Color, 3, 4> type("rgba"))
ENGINE_TYPE(Json, JsonType type)
ENGINE_TYPE(Template, TemplateType type)
#undef ENGINE_TYPE

}  // namespace Engine
