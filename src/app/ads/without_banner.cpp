/*
 * Counts the objects that keep the banner away, each once, and signals when the first comes or the
 * last goes.
 */
#include "app/ads/without_banner.h"

#include <utility>

#include "app/signals.h"

namespace Game {

void WithoutBanner::Set(bool on) {
  if (std::exchange(isOn, on) == on) return;
  const bool wasAnyOn = IsAnyOn();
  count += on ? 1 : -1;
  if (IsAnyOn() == wasAnyOn) return;
  if (on)
    Engine::Dispatch<Common::RequestHideBanner>();
  else
    Engine::Dispatch<Common::RequestShowBanner>();
}

}  // namespace Game
