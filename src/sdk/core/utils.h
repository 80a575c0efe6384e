#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/random.h"

namespace SDK {

class Utils {
 public:
  /// A test build of the SDK.
  static inline bool IsSDKTest = false;

  /// "AutoSeat" and "auto seat" give "auto_seat", "Level5" gives "level5". Analytics names are made so.
  static std::string ToSnakeCase(std::string_view text);
  /// 19.99 as people write it: a float of that is 19.98999977 in a larger number.
  static double ToDouble(float number);
  static std::string GenerateUUID() { return Engine::NewGuid(); }
};

class GenericUtilities {
 public:
  static std::string RemoveWhitespace(std::string_view text);
};

class Extensions {
 public:
  template <class T>
  static void Shuffle(std::vector<T>& items) {
    Engine::Random::Shared().Shuffle(items);
  }
};

}  // namespace SDK
