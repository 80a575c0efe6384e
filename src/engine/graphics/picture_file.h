#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"
#include "engine/graphics/draw_list.h"

namespace Engine {

class Texture;

/// Some pixels of a picture that has this size when it is whole.
struct PicturePart {
  int width = 0, height = 0;
  PixelBox box;

  bool IsWhole() const { return box == PixelBox{0, 0, width, height}; }
};

/// A drawing (SVG) or an image (PNG) as it lies in a file.
class PictureFile {
 public:
  PictureFile() = default;
  /// `name` without its ending. `mood` names a file whose groups take the place of those with the same id.
  PictureFile(std::string_view name, std::string_view mood = {});
  static PictureFile Of(std::string bytes);

  /// In drawing units; nothing when there is no such file or it is damaged. Looks only at the file's beginning.
  std::optional<Vec2> Size() const;
  /// Only drawings can be drawn in part.
  bool IsSvg() const;
  /// Fills the texture, but for an empty edge `margin` pixels wide. Runs on any thread. False when it can't.
  bool Draw(const std::shared_ptr<Texture>& into, int margin, const PicturePart& part) const;

 private:
  std::string Read() const;

  std::string file, mood;
  /// In the place of a file.
  std::shared_ptr<const std::string> bytes;
};

/// Puts the groups of `groups` into the places of those with the same ids in `drawing`.
std::string ReplaceGroups(std::string drawing, std::string_view groups);

}  // namespace Engine
