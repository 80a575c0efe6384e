#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Engine {

/// The last link that the device has opened the game with. It lies beside the saved game, so that also a game that
/// runs already gets it, and a kill loses nothing. It comes from anywhere: nothing in it is to be believed.
class OpenedLink {
 public:
  static void Leave(std::string_view link);
  /// Empty without one.
  static std::string Read();
  static void Forget();
  /// "…?a=1&b=%20" is a: "1", b: " ".
  static std::map<std::string, std::string> Parameters(std::string_view link);
};

}  // namespace Engine
