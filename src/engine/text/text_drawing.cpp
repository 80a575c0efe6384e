/*
 * Turns a finished layout into textured triangles and filled bars for the painter. The scale at
 * which glyph pictures are made is chosen first and may lag behind the painter's own while that is
 * changing. A pen then goes over the whole text once for each layer, fetches a picture for each
 * glyph from the shared atlas and collects the corners until the texture changes or the batch is
 * full. Positions are in layout units throughout; pixels appear only in the atlas keys, the
 * picture sizes and the rounding to the grid.
 */
#include "engine/text/text_drawing.h"

#include <algorithm>
#include <cmath>

#include "engine/core/time.h"
#include "engine/graphics/painter.h"
#include "engine/text/font.h"
#include "engine/text/glyph_atlas.h"

namespace Engine {

namespace {

constexpr float CapitalHeight = 0.7f, UnderlineTop = -0.125f, StrikeTop = 0.29f, LineWidth = 1 / 12.f;
constexpr float BoldGrowth = 0.02f;
/// From this many pixels on, a quarter of one more or less can't be seen.
constexpr float LargePixels = 48;

Color Mix(const CornerColors& c, float x, float y) {
  return Lerp(Lerp(c.lowerLeft, c.lowerRight, x), Lerp(c.upperLeft, c.upperRight, x), y);
}

/// What is drawn of a text in one go: its shadow, its outline, its letters.
struct Layer {
  // Both are lengths in layout units, already multiplied by the letter's size.
  float growth = 0, drop = 0;
  std::optional<Color> color;  // else the letters' own
};

/// One letter of a layer on its way to the painter.
struct DrawnLetter {
  const TextSpan& span;
  const Layer& layer;
  const LetterLook* look;
  /// Its left end on the baseline.
  Vec2 origin;
  float width, size;
};

/// Draws the letters of a text in layers. Neighbours on the same texture go together.
class LetterPen {
 public:
  LetterPen(Painter& painter, const TextLayout& layout, const TextPaint& paint, float drawnScale)
      : painter(painter), layout(layout), paint(paint), scale(drawnScale) {
    // Only when pictures are made at the painter's own scale does one of their pixels cover one on
    // the screen, so only then does moving letters onto the grid help.
    atRest = painter.PixelsPerUnit().y == drawnScale;
  }

  void Draw() {
    // All shadows come before all outlines and these before all faces, so that no letter's shadow
    // or outline covers its neighbour's face.
    DrawLayer(&LetterPen::Shadow);
    DrawLayer(&LetterPen::Outline);
    DrawLayer(&LetterPen::Face);
  }

 private:
  using LayerOf = std::optional<Layer> (LetterPen::*)(const TextSpan&, float size) const;

  const TextStyle* StyleOf(const TextSpan& span) const { return span.style ? span.style : paint.style; }
  float Thickness(const TextSpan& span) const {
    const TextStyle* style = StyleOf(span);
    return (style ? style->bold : 0) + (span.bold ? BoldGrowth : 0);
  }
  std::optional<Layer> Shadow(const TextSpan& span, float size) const {
    const TextStyle* style = StyleOf(span);
    if (!style || style->shadowDepth == 0) return {};
    // Grown by the outline too, so that the shadow is as broad as the outlined letter above it.
    return Layer{(Thickness(span) + style->outlineWidth) * size, style->shadowDepth * size, style->shadow};
  }
  std::optional<Layer> Outline(const TextSpan& span, float size) const {
    const TextStyle* style = StyleOf(span);
    if (!style || style->outlineWidth <= 0) return {};
    return Layer{(Thickness(span) + style->outlineWidth) * size, 0, style->outline};
  }
  std::optional<Layer> Face(const TextSpan& span, float size) const { return Layer{Thickness(span) * size}; }

  void DrawLayer(LayerOf layerOf) {
    const ShapedText& text = layout.Text();
    const auto layerFor = [&](const TextSpan& span) { return (this->*layerOf)(span, layout.Size() * span.scale); };
    if (std::none_of(text.spans.begin(), text.spans.end(), layerFor)) return;
    for (std::size_t i = 0; i < text.letters.size(); ++i) {
      // A negative line marks a letter without a place, such as one that was cut away. Spaces are
      // skipped here, but lines still run across them because they come from the stretches.
      if (layout.Spots()[i].line < 0 || text.letters[i].space) continue;
      const TextSpan& span = text.spans[text.letters[i].span];
      if (const auto layer = layerFor(span)) DrawLetter(i, span, *layer);
    }
    // The letters must be out before the bars go straight to the painter, else the bars of this
    // layer would end up beneath them.
    Flush();
    if (std::none_of(text.spans.begin(), text.spans.end(),
                     [](const TextSpan& s) { return s.underline || s.strike; }))
      return;
    for (const auto& stretch : layout.Stretches()) {
      const TextSpan& span = text.spans[stretch.span];
      const auto layer = span.underline || span.strike ? layerFor(span) : std::nullopt;
      if (layer && span.underline) DrawLine(stretch, span, *layer, UnderlineTop);
      if (layer && span.strike) DrawLine(stretch, span, *layer, StrikeTop);
    }
  }

  void DrawLetter(std::size_t index, const TextSpan& span, const Layer& layer) {
    const ShapedText& text = layout.Text();
    const ShapedText::Letter& letter = text.letters[index];
    const TextLayout::Spot& spot = layout.Spots()[index];
    const LetterLook* look = paint.letters && index < paint.letters->size() ? &(*paint.letters)[index] : nullptr;
    const Vec2 shift = look ? look->offset : Vec2{};
    const DrawnLetter drawn{span,
                            layer,
                            look,
                            {spot.x + shift.x, spot.y + shift.y - layer.drop},
                            letter.width * layout.Size(),
                            layout.Size() * span.scale};
    const float pixels = drawn.size * scale;
    for (std::uint32_t g = letter.firstGlyph; g < letter.firstGlyph + letter.glyphs; ++g) {
      const ShapedText::Glyph& glyph = text.glyphs[g];
      // Offsets within a letter take the layout's size alone; the span's scale goes only into the
      // size of the picture.
      const Vec2 pen = drawn.origin + Vec2{glyph.x, glyph.y} * layout.Size();
      GlyphAtlas::Key key{glyph.index, glyph.font, Sixteenths(pixels * Font::At(glyph.font).Scale()),
                          Sixteenths(layer.growth * scale)};
      const Vec2 corner = atRest && !IsTurned(look) ? Snap(pen, key, pixels < LargePixels) : pen;
      const GlyphImage& image = GlyphAtlas::Shared().Find(key);
      // A pen that was moved to the grid needs no rim. One left where it was gets one pixel of the
      // picture's surroundings on each side.
      if (image.texture) Add(drawn, corner, image, corner == pen ? 1 : 0);
    }
  }

  static bool IsTurned(const LetterLook* look) {
    return look && (look->rotation != 0 || look->scale != Vec2{1, 1} || look->skew != 0);
  }

  static std::uint16_t Sixteenths(float pixels) {
    // Rounds to the nearest step, so 12.3 pixels become 197. Sizes that differ by less share a
    // picture, and the clamp keeps the number within 16 bits.
    return static_cast<std::uint16_t>(std::clamp(pixels * 16 + 0.5f, 0.f, 65535.f));
  }

  /// Moves the pen onto the pixel grid; what is left over sideways goes into the glyph's picture.
  Vec2 Snap(Vec2 pen, GlyphAtlas::Key& key, bool finely) const {
    Vec2 corner = painter.OnPixel(pen);
    if (!finely) return corner;
    int quarters = static_cast<int>(std::lround((pen.x - corner.x) * scale * 4));
    // The picture can only be shifted to the right, so a pen left of its pixel starts one pixel
    // earlier. At scale 1, a pen at 10.7 put on pixel 11 gives -1 quarters, which becomes 3
    // quarters from pixel 10.
    if (quarters < 0) {
      quarters += 4;
      corner.x -= 1 / scale;
    }
    key.shift = static_cast<std::uint8_t>(quarters & 3);
    return corner;
  }

  /// Off the pixel grid a `rim` around the picture makes its edges smooth.
  void Add(const DrawnLetter& letter, Vec2 pen, const GlyphImage& image, float rim) {
    // Indices have 16 bits: a batch stops growing soon after 60000 corners, well before 65536. One
    // batch can also hold only one texture.
    if (image.texture != texture || vertices.size() > 60000) Flush();
    texture = image.texture;
    const auto first = static_cast<std::uint16_t>(vertices.size());
    for (int corner = 0; corner < 4; ++corner) {
      // Bit 0 of the corner chooses the right side, bit 1 the lower one. Rows of the picture count
      // downwards while the layout counts upwards, hence the minus at the top below.
      const float x = corner & 1 ? image.width + rim : -rim, y = corner & 2 ? image.height + rim : -rim;
      const Vec2 at = pen + Vec2{image.left + x, image.top - y} / scale;
      const Vec2 texel{image.x + x, image.y + y};
      vertices.push_back(
          {IsTurned(letter.look) ? Turn(at, letter) : at, texel, ColorAt(letter, at - letter.origin)});
    }
    for (const int i : {0, 1, 2, 2, 1, 3}) indices.push_back(static_cast<std::uint16_t>(first + i));
  }

  static Vec2 Turn(Vec2 point, const DrawnLetter& letter) {
    const Vec2 middle = letter.origin + Vec2{letter.width / 2, 0};
    // Scaled first, then skewed, then turned. The skew works on the scaled height, so with 0.2 a
    // point 10 above the baseline moves 2 to the right and the baseline itself stays.
    Vec2 from = (point - middle) * letter.look->scale;
    from.x += from.y * letter.look->skew;
    return Transform2D::Make(middle, letter.look->rotation, {1, 1}).Apply(from);
  }

  /// `from` is counted from the letter's origin.
  Color ColorAt(const DrawnLetter& letter, Vec2 from) const {
    const float x = letter.width > 0 ? std::clamp(from.x / letter.width, 0.f, 1.f) : 0;
    const float y = std::clamp(from.y / (CapitalHeight * letter.size), 0.f, 1.f);
    const Color own = letter.look ? Mix(letter.look->colors, x, y) : Color();
    // Shadow and outline keep their own hue but take the alpha of the paint and of the letter, so
    // they fade along with it. Below, a span's colour replaces the paint's hue and leaves out the
    // gradient.
    if (const auto& color = letter.layer.color) return color->WithAlpha(color->a * paint.color.a * own.a);
    if (const auto& color = letter.span.color) return color->WithAlpha(color->a * paint.color.a) * own;
    const TextStyle* style = StyleOf(letter.span);
    const auto& gradient = paint.gradient || !style ? paint.gradient : style->gradient;
    return paint.color * (gradient ? Mix(*gradient, x, y) : Color()) * own;
  }

  /// Along a stretch; `height` is its upper edge above the baseline, as a fraction of the size.
  void DrawLine(const TextLayout::Stretch& stretch, const TextSpan& span, const Layer& layer, float height) {
    const float size = layout.Size() * span.scale, pixel = 1 / scale;
    // A whole number of pixels and at least one: 24 pixels of size give a line of 2, and 4 pixels
    // still give 1.
    const float width = std::max(std::round(size * LineWidth * scale), 1.f) * pixel;
    const float top = layout.Lines()[stretch.line].baseline + span.raise + size * height - layer.drop;
    const Vec2 corner = painter.OnPixel({stretch.left, top - width});
    const Rect line{corner.x, corner.y, stretch.right - stretch.left, width};
    const float grown = std::round(layer.growth * scale) * pixel;
    // Without a look and with no width, the colour is that of the gradient's lower left corner,
    // and letter animations don't touch the line.
    painter.FillRect({line.x - grown, line.y - grown, line.width + 2 * grown, line.height + 2 * grown},
                     ColorAt({span, layer, nullptr, {}, 0, size}, {}));
  }

  void Flush() {
    if (!vertices.empty()) painter.DrawTriangles(texture, vertices, indices);
    vertices.clear();
    indices.clear();
  }

  Painter& painter;
  const TextLayout& layout;
  const TextPaint& paint;
  float scale;
  bool atRest;
  const Texture* texture = nullptr;
  // Shared by all pens to reuse their memory. Each layer flushes what it gathered, so texts must
  // be drawn one after another, not interleaved.
  static inline std::vector<Painter::Vertex> vertices;
  static inline std::vector<std::uint16_t> indices;
};

}  // namespace

void TextDrawing::Draw(Painter& painter, const TextLayout& layout, const TextPaint& paint) {
  const float now = painter.PixelsPerUnit().y;
  if (now <= 0 || paint.color.a <= 0) return;
  // A second drawing in one frame is a picture of its own, like a screenshot.
  if (frame == Time::Frame()) return LetterPen(painter, layout, paint, now).Draw();
  frame = Time::Frame();
  const bool rests = now == lastScale || lastScale == 0;
  // While the scale moves, the pictures made at the old one are kept within a factor of 1.5: made
  // at 20, they serve from about 13.3 up to 30. Once two frames have the same scale, drawnScale
  // follows exactly.
  if (rests || now > drawnScale * 1.5f || now < drawnScale / 1.5f) drawnScale = now;
  lastScale = now;
  LetterPen(painter, layout, paint, drawnScale).Draw();
}

}  // namespace Engine
