#pragma once

#include <exception>
#include <string_view>

namespace Game {

/// The game's part of the log. The tag says who writes: by habit the name of the operation.
class AppLog {
 public:
  static void Debug(std::string_view message, std::string_view tag);
  static void Info(std::string_view message, std::string_view tag);
  static void Warning(std::string_view message, std::string_view tag);
  static void Error(std::string_view message, std::string_view tag);
  static void Exception(const std::exception& exception, std::string_view tag);
};

}  // namespace Game
