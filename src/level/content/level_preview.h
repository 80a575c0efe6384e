#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/sprite.h"

namespace Game {

struct QuestionBasedLevelData;

/// What is shown and made ready of a level before it is played. Empty while it isn't on the device.
class LevelPreview {
 public:
  explicit LevelPreview(const std::string& levelId);

  /// The people who are to be seated, in the level's own order.
  std::vector<Engine::SpriteRef> Guests() const;
  /// Draws the scene and everybody in it in the background, so that the level stands at once.
  void PreloadPictures() const;

 private:
  std::shared_ptr<const QuestionBasedLevelData> level;
};

}  // namespace Game
