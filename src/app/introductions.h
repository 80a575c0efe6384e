#pragma once

#include <functional>

namespace Game {

/// Something that is explained or offered once, by itself. Scenarios about something else begin with
/// `skip_introductions`; each feature says at namespace scope, beside what introduces it, what that means there:
///   const Introduction popup(Save::IsUnlockPopupShown);
struct Introduction {
  /// The saved mark that it was seen.
  explicit Introduction(bool& seen);
  explicit Introduction(std::function<void()> skip);
};

}  // namespace Game
