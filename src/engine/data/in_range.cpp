/*
 * Keeps a table from the address of a static field to its permitted range, and clamps the field
 * after a read. `InRange` objects enter their fields, `UseRemoteRange` adds a default, and
 * `BringIntoRange` looks the field up, so both must have run before it.
 */
#include "engine/data/in_range.h"

#include <boost/unordered/unordered_flat_map.hpp>

#include "engine/core/log.h"
#include "engine/data/record.h"

namespace Engine {
namespace {

struct Range {
  double least, most;
};
constexpr Range Remote{-1, 1'000'000};

/// Filled before `main`.
boost::unordered_flat_map<const void*, Range>& Ranges() {
  // Made on first use, since the `InRange` objects of different files are set up in no fixed
  // order.
  static auto* ranges = new boost::unordered_flat_map<const void*, Range>;
  return *ranges;
}

template <class T>
bool Limit(T& number, const Range& range) {
  if (number >= range.least && number <= range.most) return false;
  number = static_cast<T>(number > range.most ? range.most : range.least);  // no number at all is the least
  return true;
}
template <class T>
bool Limit(std::vector<T>& numbers, const Range& range) {
  bool changed = false;
  // `Limit` stands first, or the numbers after the first changed one would be skipped.
  for (T& number : numbers) changed = Limit(number, range) || changed;
  return changed;
}

template <class... T>
bool LimitAny(const Field& field, const Range& range) {
  return ((field.type == &TypeOf<T>() && Limit(*static_cast<T*>(field.fixed), range)) || ...);
}

}  // namespace

InRange::InRange(const void* field, double least, double most) { Ranges()[field] = {least, most}; }

void UseRemoteRange(const Field& field) {
  // `try_emplace` leaves a range that is already there as it is.
  if (field.fixed) Ranges().try_emplace(field.fixed, Remote);
}

void BringIntoRange(const Field& field) {
  const auto range = Ranges().find(field.fixed);
  if (range == Ranges().end()) return;
  if (LimitAny<int, long, long long, float, double, std::vector<int>, std::vector<float>>(field, range->second))
    Log::Warning(Format("{0} can be {1} to {2}; it is {3} now.", field.name, range->second.least,
                        range->second.most, WriteValueText(*field.type, field.fixed, 0)));
}

}  // namespace Engine
