/*
 * Finds a font for each character and opens font files as they are needed. Font::For tries the
 * preferred font and then asks the one FontList, which goes through its entries in order and
 * remembers the answer for the character. The numbers handed out are places in that list, so its
 * order must stay fixed once the constructor is done. In an opened font HarfBuzz, for shaping, and
 * FreeType, for outlines, read from the same bytes.
 */
#include "engine/text/font.h"

#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <unordered_map>
#include <vector>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H

#include "engine/core/log.h"
#include "engine/data/assets.h"
#include "engine/data/localisation.h"

namespace Engine {

namespace {

constexpr std::string_view SystemFonts[] = {
    "noto/NotoSansArabic-Bold.ttf",
    "noto/NotoSansHebrew-Bold.ttf",
    "noto/NotoSansDevanagari-Bold.ttf",
    "noto/NotoSansThai-Bold.ttf",
    "noto/NotoSans-Bold.ttf",
    "dejavu/DejaVuSans-Bold.ttf",
    "dejavu/DejaVuSans.ttf",
    "../opentype/noto/NotoSansCJK-Bold.ttc",
    "wqy/wqy-microhei.ttc",
    "droid/DroidSansFallbackFull.ttf",
    "freefont/FreeSansBold.ttf",
    "unifont/unifont.ttf",
};

}  // namespace

/// All files that there may be, in the order in which they are asked.
struct FontList {
  struct Entry {
    std::string path;
    std::unique_ptr<Font> font;
    // Also set when opening fails, so a missing file is asked for once.
    bool tried = false;
  };
  std::vector<Entry> entries;
  // Character to font number; 0 also stands for characters that no font has.
  std::unordered_map<char32_t, std::uint16_t> found;
  std::string language;            // the font that it names …
  std::uint16_t languageFont = 0;  // … and its place in the list

  FontList() {
    const std::string main = "fonts/Quicksand-Bold";
    Add(AssetPath(main + ".ttf"));
    for (const std::string& name : AssetNames("fonts", ".ttf"))
      if (name != main) Add(AssetPath(name + ".ttf"));
    for (const std::string_view name : SystemFonts) Add("/usr/share/fonts/truetype/" + std::string(name));
    if (Get(0)) return;
    Log::Error("The font fonts/Quicksand-Bold.ttf can't be read; texts are drawn with another one");
    // Number 0 must exist, as At doesn't check: this font without glyphs holds the place if
    // nothing else opens.
    entries[0].font = std::unique_ptr<Font>(new Font);
    for (std::uint16_t i = 1; i < entries.size(); ++i)
      if (Get(i)) {
        std::swap(entries[0], entries[i]);
        break;
      }
  }

  void Add(std::string path) { entries.emplace_back().path = std::move(path); }

  const Font* Get(std::uint16_t number) {
    Entry& entry = entries[number];
    if (entry.tried) return entry.font.get();
    entry.tried = true;
    entry.font = Font::Open(entry.path);
    const Font* main = number > 0 ? Get(0) : nullptr;
    const float height = entry.font && main ? entry.font->SmallHeight() : 0;
    // Small letters are matched within limits: 0.5 for the main font against 0.45 here gives 1.11,
    // against 0.3 the limit of 1.25.
    if (height > 0) entry.font->scale = std::clamp(main->SmallHeight() / height, 0.8f, 1.25f);
    return entry.font.get();
  }

  void FollowLanguage() {
    if (language == Language().font) return;
    language = Language().font;
    found.clear();
    const std::string path = AssetPath("fonts/" + language + ".ttf");
    const auto named = std::find_if(entries.begin(), entries.end(), [&](const Entry& e) { return e.path == path; });
    languageFont = static_cast<std::uint16_t>(named == entries.end() ? 0 : named - entries.begin());
  }

  std::uint16_t Find(char32_t c) {
    FollowLanguage();
    // Puts in 0 first: when no font has the character, that stays as the answer and the list isn't
    // searched again.
    const auto [known, isNew] = found.try_emplace(c, 0);
    if (!isNew) return known->second;
    const auto has = [&](std::uint16_t i) { return Get(i) && Get(i)->Has(c); };
    // The main font keeps precedence; the language's font merely overtakes the rest of the list.
    if (!has(0) && has(languageFont)) return known->second = languageFont;
    for (std::uint16_t i = 0; i < entries.size(); ++i)
      if (has(i)) return known->second = i;
    return 0;
  }

  static FontList& All() {
    static FontList all;
    return all;
  }
};

// `preferred` must be the number of a font that could be opened, such as an earlier result of this
// method.
std::uint16_t Font::For(char32_t c, std::uint16_t preferred) {
  return At(preferred).Has(c) ? preferred : FontList::All().Find(c);
}

const Font& Font::At(std::uint16_t number) { return *FontList::All().Get(number); }

std::unique_ptr<Font> Font::Open(const std::string& path) {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  std::unique_ptr<Font> font(new Font);
  font->file = hb_blob_create_from_file_or_fail(path.c_str());
  if (!font->file) return nullptr;
  unsigned length = 0;
  const char* data = hb_blob_get_data(font->file, &length);
  if (FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(data), length, 0, &font->outlines) ||
      !FT_IS_SCALABLE(font->outlines)) {
    Log::Error("The font " + path + " can't be read");
    return nullptr;
  }
  hb_face_t* face = hb_face_create(font->file, 0);
  font->shaper = hb_font_create(face);
  hb_face_destroy(face);
  font->unitsPerEm = font->outlines->units_per_EM;
  font->ascent = font->outlines->ascender / font->unitsPerEm;
  // FreeType counts downwards as negative: -250 of 1000 units becomes 0.25.
  font->descent = -font->outlines->descender / font->unitsPerEm;
  return font;
}

Font::Font() : shaper(hb_font_get_empty()) {}

// Also runs on a half-opened font when Open gives up, with members still null. The outlines go
// first because they read from the bytes of `file`, which FreeType doesn't copy.
Font::~Font() {
  if (outlines) FT_Done_Face(outlines);
  hb_font_destroy(shaper);
  hb_blob_destroy(file);
}

float Font::SmallHeight() const {
  const auto* table = outlines ? static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(outlines, FT_SFNT_OS2)) : nullptr;
  return table && table->version >= 2 ? table->sxHeight / unitsPerEm : 0;
}

bool Font::Has(char32_t c) const {
  hb_codepoint_t glyph = 0;
  return hb_font_get_nominal_glyph(shaper, c, &glyph);
}

}  // namespace Engine
