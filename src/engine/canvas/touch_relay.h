#pragma once

namespace Engine {

/// Lies over the world and tells it of touches: what a player sees behind it can be touched all the same.
class ITouchRelay {
 protected:
  ~ITouchRelay() = default;
};

}  // namespace Engine
