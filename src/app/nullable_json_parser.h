#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/app_log.h"
#include "engine/data/record.h"

namespace Game {

/// Reads values that are configured as JSON texts. None for an empty text, for "null" and for a broken one, which
/// is logged; a value in it that is wrong keeps its default.
template <class T>
struct NullableJsonParser {
  static std::optional<T> Parse(std::string_view text) {
    if (text.empty() || text == "null") return {};
    T value{};
    std::string error;
    Engine::FromJsonText(text, value, &error);
    if (!error.empty()) {
      AppLog::Error("Could not parse json: " + std::string(text) + "\n" + error, "Parse");
      return {};
    }
    return value;
  }
};

}  // namespace Game
