#pragma once

#include "engine/core/date_time.h"

namespace Game {

/// Something that may be done so many times a day, mostly for an advertisement. The count is full again on the next
/// day. Its fields belong to a saved class and keep the names that they have there:
///
///   DailyLimit ReplayLimit() { return {Save::remaining, Save::resetTime, Save::lastUse, Remote::ReplaysADay}; }
struct DailyLimit {
  int& remaining;
  /// The midnight at which the count ends; the last use, for who has to wait between two (the minimum date: none
  /// today).
  Engine::DateTime &resetTime, &lastUse;
  int limit;

  int Remaining() const;
  void Use(bool keepLastUse = false) const;
  /// The limit was another one before.
  void Change(int before) const;
};

}  // namespace Game
