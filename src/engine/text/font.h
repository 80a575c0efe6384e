#pragma once

#include <cstdint>
#include <memory>
#include <string>

struct hb_blob_t;
struct hb_font_t;
typedef struct FT_FaceRec_* FT_Face;

namespace Engine {

/// One font file. The game's own come first: assets/fonts/Quicksand-Bold.ttf, then the one that the language names;
/// for scripts that none of them has, the usual fonts of the system step in. A file is opened when the first text
/// needs it.
class Font {
 public:
  /// The font for a character; `preferred` if it has it.
  static std::uint16_t For(char32_t c, std::uint16_t preferred = 0);
  static const Font& At(std::uint16_t number);
  static const Font& Main() { return At(0); }

  ~Font();
  Font(const Font&) = delete;

  bool Has(char32_t c) const;
  /// Of size 1, above and below the baseline; below is positive too.
  float Ascent() const { return ascent; }
  float Descent() const { return descent; }
  /// Measures in units; `Unit` is the length of one at size 1.
  hb_font_t* Shaper() const { return shaper; }
  float Unit() const { return scale / unitsPerEm; }
  FT_Face Outlines() const { return outlines; }
  /// How much larger than others this font is drawn, so that its small letters are as high as the main font's.
  float Scale() const { return scale; }

 private:
  friend struct FontList;
  Font();
  static std::unique_ptr<Font> Open(const std::string& path);
  /// Of the letter x, at scale 1; 0 when the font doesn't say.
  float SmallHeight() const;

  hb_blob_t* file = nullptr;
  hb_font_t* shaper;
  FT_Face outlines = nullptr;
  float unitsPerEm = 1000, ascent = 1, descent = 0.25f, scale = 1;
};

}  // namespace Engine
