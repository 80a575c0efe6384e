#pragma once

#include <memory>
#include <string>

#include "engine/core/task.h"
#include "engine/graphics/sprite.h"

namespace Game {

/// A picture of a place that is in memory for as long as somebody holds it.
struct JourneyPicture {
  std::string itemId;
  std::shared_ptr<const Engine::Sprite> sprite;
  explicit operator bool() const { return sprite != nullptr; }
};

/// The pictures of places that are in memory: the one that is shown, and the one that the player sees next.
class JourneyMemoryManager {
 public:
  /// It has been drawn when this is done, so that it shows without a pause. None when it can't be had.
  static Engine::Task<JourneyPicture> LoadAsync(std::string itemId, std::string key);

  const JourneyPicture& Primary() const { return primary; }
  const JourneyPicture& Animated() const { return animated; }
  /// In one of the two places; none otherwise.
  JourneyPicture Find(const std::string& itemId) const;

  /// The one before stays until `ReleaseDeferredPrimary`, for it is still on the screen.
  void SetPrimary(JourneyPicture picture);
  void ReleaseDeferredPrimary() { previous = {}; }
  void SetAnimated(JourneyPicture picture) { animated = std::move(picture); }

 private:
  JourneyPicture primary, animated, previous;
};

}  // namespace Game
