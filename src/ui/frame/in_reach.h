#pragma once

namespace Engine {
class Object;
}

namespace UI {

/// Whether a finger that comes down on its middle meets it, and not something that lies over it. For what stands on
/// a canvas.
bool IsInReach(const Engine::Object& target);

}  // namespace UI
