#pragma once

#include <functional>
#include <string>

namespace SDK {

class BotManager {
 public:
  /// A made-up name for a simulated player, of whole words that fit where names are shown.
  static std::string GetRandomBotName();
  /// One that nobody has yet, as long as it finds any.
  static std::string GetNewBotName(const std::function<bool(const std::string&)>& isTaken);
};

}  // namespace SDK
