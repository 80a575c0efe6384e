#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"

namespace Engine {

class Texture;

/// A glyph as pixels: where it lies in its texture, and where it goes as seen from the pen (y up).
struct GlyphImage {
  const Texture* texture = nullptr;  // none: nothing to see
  std::uint16_t x = 0, y = 0, width = 0, height = 0;
  float left = 0, top = 0;
};

/// Glyphs are drawn when they are first seen, each at the very size that it is seen in.
class GlyphAtlas {
 public:
  struct Key {
    std::uint32_t glyph = 0;
    std::uint16_t font = 0;
    /// In sixteenths of a pixel: the text's size, and by how much the form grows on all sides.
    std::uint16_t size = 0, growth = 0;
    /// In quarters of a pixel to the right.
    std::uint8_t shift = 0;
    bool operator==(const Key&) const = default;
  };

  static GlyphAtlas& Shared();
  /// Good until the frame ends.
  const GlyphImage& Find(const Key& key);

 private:
  struct Hash {
    std::size_t operator()(const Key& key) const;
  };
  struct Page {
    std::unique_ptr<Texture> texture;
    int x = 0, y = 0, rowHeight = 0;
  };

  GlyphImage Draw(const Key& key);
  /// Room for a picture of this size, in the last page or a new one.
  Page& MakeRoom(int width, int height);

  std::unordered_map<Key, GlyphImage, Hash> images;
  std::vector<Page> pages;
  std::uint64_t frame = 0;
};

}  // namespace Engine
