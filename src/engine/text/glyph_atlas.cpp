/*
 * Renders glyphs with FreeType and packs them into square texture pages, row by row. Find returns
 * the stored image for a key or lets Draw render it, for which MakeRoom finds a place on the last
 * page or adds a page. Images point to the pages' textures, so both are dropped together, and only
 * at the first Find of a new frame.
 */
#include "engine/text/glyph_atlas.h"

#include <algorithm>
#include <cstring>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include "engine/core/time.h"
#include "engine/graphics/texture.h"
#include "engine/text/font.h"

namespace Engine {

namespace {

/// Glyphs may be drawn with a rim of one pixel, and what lies beyond it shines through.
constexpr int PageSize = 512, Gap = 2;
constexpr std::size_t MostPages = 12;

/// The outline of a glyph, grown on all sides by `growth` sixty-fourths of a pixel.
FT_Glyph Outline(FT_Face face, const GlyphAtlas::Key& key) {
  // FreeType takes sixty-fourths of a pixel: a size of 384, which is 24 pixels, becomes 1536.
  FT_Set_Char_Size(face, 0, key.size * 4, 0, 0);
  FT_Glyph glyph = nullptr;
  if (FT_Load_Glyph(face, key.glyph, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) || FT_Get_Glyph(face->glyph, &glyph))
    return nullptr;
  if (key.growth == 0 || glyph->format != FT_GLYPH_FORMAT_OUTLINE) return glyph;
  FT_Stroker stroker = nullptr;
  if (FT_Stroker_New(glyph->library, &stroker)) return glyph;
  FT_Stroker_Set(stroker, key.growth * 4, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
  FT_Stroker_Done(stroker);
  return glyph;
}

}  // namespace

std::size_t GlyphAtlas::Hash::operator()(const Key& key) const {
  // The fields lie side by side in 64 bits as long as the glyph stays below 2^20, the font below
  // 1024 and the shift below 4; beyond that, different keys merely share a hash more easily.
  std::uint64_t bits = key.glyph | std::uint64_t{key.font} << 20 | std::uint64_t{key.size} << 30 |
                       std::uint64_t{key.growth} << 46 | std::uint64_t{key.shift} << 62;
  bits *= 0x9E3779B97F4A7C15;
  return bits ^ bits >> 32;
}

GlyphAtlas& GlyphAtlas::Shared() {
  static GlyphAtlas shared;
  return shared;
}

const GlyphImage& GlyphAtlas::Find(const Key& key) {
  // Nothing that a frame already drew with may go away before its end.
  if (frame != Time::Frame() && pages.size() > MostPages) {
    images.clear();
    pages.clear();
  }
  frame = Time::Frame();
  // A glyph that can't be drawn leaves an empty image, so it isn't tried again. References into
  // the map stay good while it grows.
  const auto [found, isNew] = images.try_emplace(key);
  if (isNew) found->second = Draw(key);
  return found->second;
}

GlyphImage GlyphAtlas::Draw(const Key& key) {
  const FT_Face face = Font::At(key.font).Outlines();
  FT_Glyph glyph = face ? Outline(face, key) : nullptr;
  FT_Vector shift{key.shift * 16, 0};
  GlyphImage image;
  // On success the bitmap replaces the outline, which is freed; either way one glyph is left to
  // free below.
  if (glyph && !FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &shift, true)) {
    const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    const int width = static_cast<int>(drawn->bitmap.width), height = static_cast<int>(drawn->bitmap.rows);
    if (width > 0 && height > 0) {
      Page& page = MakeRoom(width, height);
      for (int row = 0; row < height; ++row)
        std::memcpy(page.texture->CoverRow(page.y + row) + page.x, drawn->bitmap.buffer + row * drawn->bitmap.pitch,
                    width);
      page.texture->Grew();
      image = {page.texture.get(),
               static_cast<std::uint16_t>(page.x),
               static_cast<std::uint16_t>(page.y),
               static_cast<std::uint16_t>(width),
               static_cast<std::uint16_t>(height),
               static_cast<float>(drawn->left),
               static_cast<float>(drawn->top)};
      page.x += width + Gap;
    }
  }
  if (glyph) FT_Done_Glyph(glyph);
  return image;
}

GlyphAtlas::Page& GlyphAtlas::MakeRoom(int width, int height) {
  // Asks for the gap on both sides, though neighbours share one. A glyph of 20 by 30 on a new page
  // lies at 2, 2; the next one begins at 24, the next row at 34.
  width += 2 * Gap, height += 2 * Gap;
  if (!pages.empty()) {
    Page& page = pages.back();
    if (page.x + width > page.texture->Width()) {
      page.x = Gap;
      page.y += page.rowHeight;
      page.rowHeight = 0;
    }
    if (page.x + width <= page.texture->Width() && page.y + height <= page.texture->Height()) {
      page.rowHeight = std::max(page.rowHeight, height - Gap);
      return page;
    }
  }
  // A glyph too large for a usual page gets a larger one: 600 pixels need 604.
  const int side = std::max({PageSize, width, height});
  pages.push_back({std::make_unique<Texture>(side, side, Texture::Format::Cover), Gap, Gap, height - Gap});
  return pages.back();
}

}  // namespace Engine
