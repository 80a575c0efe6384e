#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>

namespace Engine {

/// Pixels to draw with, or to draw into. The first row is the upper one.
class Texture {
 public:
  /// `Color`: 0xAARRGGBB with the colour already multiplied by its alpha. `Cover`: alpha alone, for letters; the
  /// colour comes from whoever draws.
  enum class Format : std::uint8_t { Color, Cover };

  Texture(int width, int height, Format format = Format::Color);
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int Width() const { return width; }
  int Height() const { return height; }
  Format GetFormat() const { return format; }
  std::size_t Bytes() const { return Pixels() * (format == Format::Color ? sizeof(std::uint32_t) : 1); }

  // For writing. What was drawn in this frame is looked at when the frame is over, so it must stay as it is until
  // then: new letters get a free place. After changing what was drawn before, call `Changed`.
  std::uint32_t* ColorRow(int y) {
    return static_cast<std::uint32_t*>(memory.get()) + static_cast<std::size_t>(y) * width;
  }
  std::uint8_t* CoverRow(int y) {
    return static_cast<std::uint8_t*>(memory.get()) + static_cast<std::size_t>(y) * width;
  }
  const std::uint32_t* ColorRow(int y) const {
    return static_cast<const std::uint32_t*>(memory.get()) + static_cast<std::size_t>(y) * width;
  }
  const std::uint8_t* CoverRow(int y) const {
    return static_cast<const std::uint8_t*>(memory.get()) + static_cast<std::size_t>(y) * width;
  }
  void Changed();
  /// After adding something where nothing was drawn from yet.
  void Grew() { ++additions; }
  std::uint64_t Additions() const { return additions; }
  /// Whether nothing shines through, but for an edge one pixel wide. Only known of finished pictures.
  bool IsOpaque() const { return isOpaque; }
  void FindOpaque();
  /// Another one for every texture, and after every change.
  std::uint64_t Edition() const { return edition; }

 private:
  std::size_t Pixels() const { return static_cast<std::size_t>(width) * height; }

  int width, height;
  Format format;
  bool isOpaque = false;
  std::uint64_t edition = 0, additions = 0;
  struct Free {
    std::size_t bytes;
    void operator()(void* memory) const;
  };
  std::unique_ptr<void, Free> memory;
};

}  // namespace Engine
