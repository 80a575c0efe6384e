#pragma once

#include <functional>
#include <string>

#include "engine/core/event.h"

namespace SDK {

enum class SignInStatus { Success, InternalError, Canceled };

/// The player's account at the device's game service. A folder stands in its place, named "GameServiceFolder" in
/// the services' settings: whoever has the same folder on two devices has the same account on both.
class GooglePlayGamesController {
 public:
  using Done = std::function<void(bool success)>;

  static bool IsAuthenticated() { return !PlayerId().empty(); }
  /// Without a question first; the player is only asked when that doesn't work.
  static void Authenticate(const Done& done) { AuthenticateSilently(done); }
  static void AuthenticateSilently(const Done& done);
  /// Heard before whoever has asked hears it.
  static inline Engine::Event<SignInStatus> OnAuthenticationCompleted;

  /// Empty without an account; it ends in "/".
  static std::string Folder();
  /// Empty until the player is signed in.
  static const std::string& PlayerId();
};

}  // namespace SDK
