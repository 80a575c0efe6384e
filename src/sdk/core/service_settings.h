#pragma once

#include <string>
#include <string_view>

namespace SDK {

/// Addresses and keys of services outside: "services.json" beside the saved game, one text for each name. The game
/// ships without it, and what isn't named there is switched off. Nothing of it is ever logged.
class ServiceSettings {
 public:
  static constexpr std::string_view FileName = "services.json";

  /// Empty when it isn't set.
  static std::string Get(std::string_view name);
  /// The same for an address that secrets may be sent to: of the web, encrypted, or on this very machine.
  static std::string GetAddress(std::string_view name);
  /// Whether a service of somebody else is set up. The folder of saved games is the player's own.
  static bool NameAnybody();
  /// For one that stands elsewhere, under that name: itself, or nothing.
  static std::string SafeAddress(std::string_view name, const std::string& address);
};

}  // namespace SDK
