/*
 * Checks how an address begins, remembers it and hands it to SDL.
 */
#include "engine/net/browser.h"

#include <SDL.h>

#include "engine/core/log.h"

namespace Engine {
namespace {
std::string lastOpened;
}

const std::string& LastOpenedInBrowser() { return lastOpened; }

void OpenInBrowser(std::string_view address) {
  if (address.empty()) return;
  const std::string_view page = address.substr(0, address.find('?'));
  if (!page.starts_with("https://") && !page.starts_with("http://") && !page.starts_with("mailto:")) {
    Log::Warning(Format("\"{0}\" is no address for a browser.", page));
    return;
  }
  lastOpened = address;
  Log::Info(Format("Opens {0}", page));
  if (SDL_WasInit(SDL_INIT_VIDEO) && SDL_OpenURL(std::string(address).c_str()) != 0) Log::Warning(SDL_GetError());
}

}  // namespace Engine
