#pragma once

#include <string>

namespace SDK {

class BotManager {
 public:
  /// A made-up name for a simulated player. It may be longer than 9 letters; who has less room cuts it.
  static std::string GetRandomBotName();
};

}  // namespace SDK
