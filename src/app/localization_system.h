#pragma once

#include <string_view>

namespace Game {

/// The player's choice of a language, kept from one start to the next. Until there is one, the device's language
/// counts.
class LocalizationSystem {
 public:
  /// At the start, before the first text is seen.
  static void Initialize();
  /// By code. False when the game doesn't speak it.
  static bool SetLanguage(std::string_view code);
};

}  // namespace Game
