#pragma once

#include <string>

namespace SDK {

class BotManager {
 public:
  /// A made-up name for a simulated player, of whole words that fit where names are shown.
  static std::string GetRandomBotName();
};

}  // namespace SDK
