#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Engine {

/// The link that the device has opened the game with. It waits beside the saved game until somebody takes it, so
/// that also a game that runs already gets it. It comes from anywhere: nothing in it is to be believed.
class OpenedLink {
 public:
  static void Leave(std::string_view link);
  /// Empty without one.
  static std::string Take();
  /// "…?a=1&b=%20" is a: "1", b: " ".
  static std::map<std::string, std::string> Parameters(std::string_view link);
};

}  // namespace Engine
