#pragma once

#include "app/screen_id.h"

namespace UI {

/// Draws the pictures of a screen that is about to open in the background, and not in the frame that first shows
/// them. Whose button always opens the same puts a `ScreenPreloader` beside it.
void PreloadScreen(ScreenId id);

}  // namespace UI
