#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// Small single values by name. Each is written as it is set.
class Preferences {
 public:
  static int GetInt(std::string_view key, int otherwise = 0);
  static float GetFloat(std::string_view key, float otherwise = 0);
  static std::string GetString(std::string_view key, std::string_view otherwise = {});
  static void SetInt(std::string_view key, int value);
  static void SetFloat(std::string_view key, float value);
  static void SetString(std::string_view key, std::string_view value);
  static bool Has(std::string_view key);
  static void Remove(std::string_view key);
  /// Waits until the device has it all, so that even a power cut takes nothing.
  static void Flush();
};

}  // namespace Engine
