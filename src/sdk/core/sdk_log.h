#pragma once

#include <string_view>

namespace SDK {

enum class LogLevel { None = 0, Error = 1, Warning = 2, Info = 4, Debug = 8 };

/// The log of everything below `sdk/`, with a level of its own. The tag names the calling operation.
class SDKLog {
 public:
  static inline SDK::LogLevel LogLevel = SDK::LogLevel::Info;

  static void Debug(std::string_view message, std::string_view tag = {});
  static void Info(std::string_view message, std::string_view tag = {});
  static void Warning(std::string_view message, std::string_view tag = {});
  static void Error(std::string_view message, std::string_view tag = {});
};

}  // namespace SDK
