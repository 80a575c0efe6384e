#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "engine/core/date_time.h"
#include "engine/data/json.h"

namespace Game {

/// Reads along with everything that analytics are told, and keeps each event as one readable line of a file beside
/// the saved data:
///   2026-03-02T09:30:12Z click screen_name=home_panel button_name=play
/// The file is cut when it grows too long, oldest lines first.
class EventLog {
 public:
  static constexpr std::string_view FileName = "events.log", OldFileName = "events.old.log";
  static constexpr std::int64_t MostBytes = 500'000;

  /// Gives the writing itself, to be done beside the game.
  static std::function<void()> Write(const Engine::Json& record);
  /// When the oldest line was written, UTC; nothing without a file.
  static std::optional<Engine::DateTime> Begin();
  /// Lines of that event, in this run and the ones before. With a field ("click/button_name=play") only those
  /// that have it.
  static int Count(std::string_view event);
  /// Of a number in those lines: Sum("diff/item_id=gold", "item_amount").
  static std::int64_t Sum(std::string_view event, std::string_view number);
};

}  // namespace Game
