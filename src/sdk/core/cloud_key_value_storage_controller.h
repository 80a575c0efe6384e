#pragma once

#include <string>
#include <string_view>

#include "engine/storage/preferences.h"

namespace SDK {

/// Small texts that would follow the player to another device; here they stay on this one.
class CloudKeyValueStorageController {
 public:
  static std::string GetString(std::string_view key, std::string_view otherwise = {}) {
    return Engine::Preferences::GetString("Cloud_" + std::string(key), otherwise);
  }
  static void SetString(std::string_view key, std::string_view value) {
    Engine::Preferences::SetString("Cloud_" + std::string(key), value);
  }
  static void Sync() { Engine::Preferences::Flush(); }
};

}  // namespace SDK
