#pragma once

#include "engine/core/event.h"

namespace SDK {

/// What the phone itself offers.
class NativeController {
 public:
  /// The store's own dialog for a rating. There is none on a desktop; the user interface may put one in its place.
  void ShowRateUsPopup() { OnRateUsRequested(); }
  Engine::Event<> OnRateUsRequested;
};

}  // namespace SDK
