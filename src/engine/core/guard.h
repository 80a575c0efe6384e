#pragma once

#include <string_view>

namespace Engine {

/// Logs the exception that is being handled, with the place where it was caught.
void ReportException(std::string_view place) noexcept;

/// The border at which a fault in the game's code stops: whatever is thrown is logged, and the frame goes on.
template <class F>
bool Guarded(std::string_view place, F&& f) {
  try {
    f();
    return true;
  } catch (...) {
    ReportException(place);
    return false;
  }
}

}  // namespace Engine
