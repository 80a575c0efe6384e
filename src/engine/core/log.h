#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

enum class LogLevel { Debug, Info, Warning, Error, Exception };

/// Lines with a level and an area ("engine", "app", "sdk" …). They go to standard error from the area's
/// threshold on, and all of them to whoever reads along.
class Log {
 public:
  struct Line {
    LogLevel level;
    std::string area, text;
  };

  static void Write(LogLevel level, std::string_view area, std::string_view text);
  static void Debug(std::string_view text) { Write(LogLevel::Debug, "engine", text); }
  static void Info(std::string_view text) { Write(LogLevel::Info, "engine", text); }
  static void Warning(std::string_view text) { Write(LogLevel::Warning, "engine", text); }
  static void Error(std::string_view text) { Write(LogLevel::Error, "engine", text); }

  /// Applies to areas without a threshold of their own when `area` is empty.
  static void SetThreshold(LogLevel level, std::string_view area = {});
  /// The last thousand lines, whatever the threshold.
  static const std::vector<Line>& Recent();
  static void SetReader(std::function<void(const Line&)> reader);
};

/// Puts `{0}`, `{1}` … into a text, with the number forms `{0:F2}` and `{0:D2}`. What doesn't fit stays as it
/// is, and what was put in is never looked at again.
std::string Format(std::string_view text, const std::vector<std::string>& values);
template <class... Args>
std::string Format(std::string_view text, const Args&... args);

std::string ToText(std::string_view text);
std::string ToText(const char* text);
std::string ToText(bool value);
std::string ToText(int value);
std::string ToText(long value);
std::string ToText(long long value);
std::string ToText(unsigned value);
std::string ToText(unsigned long value);
std::string ToText(float value);
std::string ToText(double value);

template <class... Args>
std::string Format(std::string_view text, const Args&... args) {
  return Format(text, std::vector<std::string>{ToText(args)...});
}

}  // namespace Engine
