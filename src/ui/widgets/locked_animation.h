#pragma once

#include "engine/motion/tween.h"

namespace UI {

/// What is locked shakes its head. `running` is the caller's, so that a second tap begins anew.
void PlayLockedAnimation(Engine::Object& target, Engine::Tween& running);

}  // namespace UI
