#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// Shows a page in the device's browser, or begins a mail. Only addresses of the web and of mail are opened, and
/// only when the game runs in a window; an empty one is nothing. What stands behind the "?" may say who plays, so
/// it isn't logged.
void OpenInBrowser(std::string_view address);
/// The whole of the last one, for tests.
const std::string& LastOpenedInBrowser();

}  // namespace Engine
