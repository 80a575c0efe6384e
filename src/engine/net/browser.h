#pragma once

#include <string_view>

namespace Engine {

/// Shows a page in the device's browser, or begins a mail. Only addresses of the web and of mail are opened, and
/// only when the game runs in a window; an empty one is nothing.
void OpenInBrowser(std::string_view address);

}  // namespace Engine
