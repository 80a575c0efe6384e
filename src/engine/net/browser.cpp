#include "engine/net/browser.h"

#include <SDL.h>

#include <string>

#include "engine/core/log.h"

namespace Engine {

void OpenInBrowser(std::string_view address) {
  if (address.empty()) return;
  if (!address.starts_with("https://") && !address.starts_with("http://") && !address.starts_with("mailto:")) {
    Log::Warning(Format("\"{0}\" is no address for a browser.", address));
    return;
  }
  Log::Info(Format("Opens {0}", address));
  if (SDL_WasInit(SDL_INIT_VIDEO) && SDL_OpenURL(std::string(address).c_str()) != 0) Log::Warning(SDL_GetError());
}

}  // namespace Engine
