#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/texture.h"

// The inner loops of all drawing. A row is made in steps over a small buffer: fetch the texture, colour it, mask
// it, lay it over the target. Pixels are handled in pairs, eight channels at once; where all of a picture goes
// through, in fours.

#ifdef __GNUC__
#pragma GCC diagnostic ignored "-Wpsabi"  // such wide vectors are never handed to other files
#endif

namespace Engine {
namespace {

using Bytes8 = std::uint8_t __attribute__((vector_size(8)));
using Words8 = std::uint16_t __attribute__((vector_size(16)));

using Bytes16 = std::uint8_t __attribute__((vector_size(16)));
using Words16 = std::uint16_t __attribute__((vector_size(32)));

constexpr int Longest = 256;

Words8 Load(const std::uint32_t* two) {
  Bytes8 bytes;
  std::memcpy(&bytes, two, sizeof bytes);
  return __builtin_convertvector(bytes, Words8);
}
void Store(std::uint32_t* two, Words8 words) {
  const Bytes8 bytes = __builtin_convertvector(words, Bytes8);
  std::memcpy(two, &bytes, sizeof bytes);
}
Words8 Load1(std::uint32_t one) {
  const std::uint32_t two[2] = {one, one};
  return Load(two);
}
std::uint32_t First(Words8 words) {
  std::uint32_t two[2];
  Store(two, words);
  return two[0];
}
inline Words16 LoadFour(const std::uint32_t* four) {
  Bytes16 bytes;
  std::memcpy(&bytes, four, sizeof bytes);
  return __builtin_convertvector(bytes, Words16);
}
inline void StoreFour(std::uint32_t* four, const Words16& words) {
  const Bytes16 bytes = __builtin_convertvector(words, Bytes16);
  std::memcpy(four, &bytes, sizeof bytes);
}
/// a * b / 255, rounded.
template <class Words>
inline Words Multiply(const Words& a, const Words& b) {
  const Words product = a * b + 128;
  return (product + (product >> 8)) >> 8;
}
inline Words8 Alphas(const Words8& pixels) { return __builtin_shuffle(pixels, Words8{3, 3, 3, 3, 7, 7, 7, 7}); }
inline Words16 Alphas(const Words16& pixels) {
  return __builtin_shuffle(pixels, Words16{3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15});
}
Words8 Both(std::uint8_t first, std::uint8_t second) {
  return Words8{first, first, first, first, second, second, second, second};
}

std::uint32_t Pack(const Tint& t) {
  return static_cast<std::uint32_t>(t.a + 0.5f) << 24 | static_cast<std::uint32_t>(t.r + 0.5f) << 16 |
         static_cast<std::uint32_t>(t.g + 0.5f) << 8 | static_cast<std::uint32_t>(t.b + 0.5f);
}

/// Calls `two` for every second pixel. An odd last one comes with the pixel behind it: buffers have room.
template <class F>
void Pairs(int count, F&& two) {
  for (int i = 0; i < count; i += 2) two(i);
}

// Laying over the target

std::uint32_t Over(std::uint32_t below, std::uint32_t above) {
  const Words8 pixel = Load1(above);
  return First(pixel + Multiply(Load1(below), 255 - Alphas(pixel)));
}

void Lay(std::uint32_t* to, const std::uint32_t* from, int count) {
  int i = 0;
  for (; i + 4 <= count; i += 4) {
    // Most of a picture is either whole or not there.
    const std::uint32_t all = from[i] & from[i + 1] & from[i + 2] & from[i + 3];
    if (all >> 24 == 255) {
      std::memcpy(to + i, from + i, 4 * sizeof *to);
    } else if ((from[i] | from[i + 1] | from[i + 2] | from[i + 3]) != 0) {
      const Words16 above = LoadFour(from + i);
      StoreFour(to + i, above + Multiply<Words16>(LoadFour(to + i), 255 - Alphas(above)));
    }
  }
  for (; i < count; ++i) to[i] = Over(to[i], from[i]);
}

/// The same, with each pixel multiplied by one colour first: what fades does that.
void LayTinted(std::uint32_t* to, const std::uint32_t* from, std::uint32_t color, int count) {
  const std::uint32_t colors[4] = {color, color, color, color};
  const Words16 factor = LoadFour(colors);
  int i = 0;
  for (; i + 4 <= count; i += 4) {
    const Words16 above = Multiply(LoadFour(from + i), factor);
    StoreFour(to + i, above + Multiply<Words16>(LoadFour(to + i), 255 - Alphas(above)));
  }
  for (; i < count; ++i) to[i] = Over(to[i], First(Multiply(Load1(from[i]), Load1(color))));
}

/// One colour over all of them.
void Tinge(std::uint32_t* to, std::uint32_t color, int count) {
  const std::uint32_t colors[4] = {color, color, color, color};
  const Words16 above = LoadFour(colors), rest = 255 - Alphas(above);
  int i = 0;
  for (; i + 4 <= count; i += 4) StoreFour(to + i, above + Multiply(LoadFour(to + i), rest));
  for (; i < count; ++i) to[i] = Over(to[i], color);
}

void Add(std::uint32_t* to, const std::uint32_t* from, int count) {
  for (int i = 0; i < count; ++i) {
    const Words8 sum = Load1(to[i]) + Load1(from[i]);
    to[i] = First(sum > 255 ? Words8{} + 255 : sum);
  }
}

// Textures

/// Four neighbours weighed by the place between them, in 1/256.
std::uint32_t Between(const std::uint32_t* upper, const std::uint32_t* lower, int x, int next, unsigned right,
                      unsigned down) {
  const std::uint32_t above[2] = {upper[x], upper[next]}, below[2] = {lower[x], lower[next]};
  const auto d = static_cast<std::uint16_t>(down), r = static_cast<std::uint16_t>(right);
  const Words8 column = (Load(above) * static_cast<std::uint16_t>(256 - d) + Load(below) * d + 128) >> 8;
  const auto l = static_cast<std::uint16_t>(256 - r);
  const Words8 weights{l, l, l, l, r, r, r, r};
  const Words8 weighed = column * weights;
  return First((weighed + __builtin_shuffle(weighed, Words8{4, 5, 6, 7, 0, 1, 2, 3}) + 128) >> 8);
}
std::uint8_t Between(const std::uint8_t* upper, const std::uint8_t* lower, int x, int next, unsigned right,
                     unsigned down) {
  const unsigned above = upper[x] * (256 - right) + upper[next] * right;
  const unsigned below = lower[x] * (256 - right) + lower[next] * right;
  return static_cast<std::uint8_t>((above * (256 - down) + below * down + 32768) >> 16);
}

const std::uint32_t* RowOf(const Texture& t, int y, std::uint32_t) { return t.ColorRow(y); }
const std::uint8_t* RowOf(const Texture& t, int y, std::uint8_t) { return t.CoverRow(y); }

/// Two rows weighed, as many pixels as there are.
void Blend(std::uint32_t* to, const std::uint32_t* upper, const std::uint32_t* lower, int count, unsigned down) {
  const auto d = static_cast<std::uint16_t>(down), rest = static_cast<std::uint16_t>(256 - down);
  int i = 0;
  for (; i + 4 <= count; i += 4)
    StoreFour(to + i, (LoadFour(upper + i) * rest + LoadFour(lower + i) * d + 128) >> 8);
  for (; i < count; ++i) to[i] = First((Load1(upper[i]) * rest + Load1(lower[i]) * d + 128) >> 8);
}
void Blend(std::uint8_t* to, const std::uint8_t* upper, const std::uint8_t* lower, int count, unsigned down) {
  for (int i = 0; i < count; ++i)
    to[i] = static_cast<std::uint8_t>((upper[i] * (256 - down) + lower[i] * down + 128) >> 8);
}
/// Pixels from a row that is stepped through.
void Step(std::uint32_t* to, const std::uint32_t* row, std::int64_t u, std::int64_t du, int count) {
  const auto share = [](std::int64_t at) { return static_cast<std::uint8_t>(at >> 8 & 255); };
  int i = 0;
  for (; i + 2 <= count; i += 2, u += 2 * du) {
    const std::int64_t next = u + du;
    const std::uint32_t* const first = row + (u >> 16);
    const std::uint32_t* const second = row + (next >> 16);
    const std::uint32_t left[2] = {first[0], second[0]}, right[2] = {first[1], second[1]};
    const Words8 from = Load(left);
    Store(to + i, (from * 256 + (Load(right) - from) * Both(share(u), share(next)) + 128) >> 8);
  }
  if (i == count) return;
  const Words8 from = Load1(row[u >> 16]);
  to[i] = First((from * 256 + (Load1(row[(u >> 16) + 1]) - from) * share(u) + 128) >> 8);
}
void Step(std::uint8_t* to, const std::uint8_t* row, std::int64_t u, std::int64_t du, int count) {
  for (int i = 0; i < count; ++i, u += du) {
    const unsigned r = u >> 8 & 255;
    to[i] = static_cast<std::uint8_t>((row[u >> 16] * (256 - r) + row[(u >> 16) + 1] * r + 128) >> 8);
  }
}

/// The same for pictures that are moved and stretched, but not turned: first down, then along the row.
template <class Pixel>
bool FetchUpright(Pixel* to, const Texture& texture, std::int64_t u, std::int64_t v, std::int64_t du, int count) {
  constexpr int Room = 2 * Longest;
  const std::int64_t last = u + du * (count - 1);
  const int from = static_cast<int>(std::max<std::int64_t>(u >> 16, 0));
  const int end = static_cast<int>(std::clamp<std::int64_t>((last >> 16) + 2, 0, texture.Width()));
  if (end - from <= 0 || end - from > Room) return false;
  const int y = static_cast<int>(v >> 16), down = v >> 8 & 255;
  const Pixel* row = RowOf(texture, y, Pixel{}) + from;
  Pixel blended[Room + 3];
  const bool runsOver = u < 0 || (last >> 16) + 1 >= texture.Width();
  if (down || runsOver) {
    Blend(blended + 1, row, RowOf(texture, std::min(y + 1, texture.Height() - 1), Pixel{}) + from, end - from,
          down);
    // What lies beyond the edges looks like them.
    blended[0] = blended[1];
    blended[end - from + 1] = blended[end - from + 2] = blended[end - from];
    row = blended + 1;
  }
  // The middle of a card that is stretched wide.
  if (end - from <= count / 2 &&
      std::all_of(row, row + (end - from), [&](Pixel pixel) { return pixel == row[0]; })) {
    std::fill_n(to, count, row[0]);
    return true;
  }
  std::int64_t place = u - (static_cast<std::int64_t>(from) << 16);
  int i = 0;
  for (; i < count && place < -65536; ++i, place += du) to[i] = row[0];
  int rest = count;
  for (const std::int64_t most = static_cast<std::int64_t>(end - from) << 16;
       rest > i && place + du * (rest - 1 - i) >= most; --rest)
    to[rest - 1] = row[end - from - 1];
  if (du == 65536)
    Blend(to + i, row + (place >> 16), row + (place >> 16) + 1, rest - i, place >> 8 & 255);
  else
    Step(to + i, row, place, du, rest - i);
  return true;
}

/// `x`, `y` is the first pixel on the target.
template <class Pixel>
void Fetch(Pixel* to, const Shape& shape, int x, int y, int count) {
  const Texture& texture = *shape.texture;
  const Vec2 at = shape.texel.Apply({x + 0.5f, y + 0.5f});
  const int lastX = texture.Width() - 1, lastY = texture.Height() - 1;
  if (shape.copies) {
    const int u = static_cast<int>(std::floor(at.x)), v = std::clamp(static_cast<int>(std::floor(at.y)), 0, lastY);
    const Pixel* row = RowOf(texture, v, Pixel{});
    if (u >= 0 && u + count <= lastX + 1) {
      std::copy_n(row + u, count, to);
    } else {
      for (int i = 0; i < count; ++i) to[i] = row[std::clamp(u + i, 0, lastX)];
    }
    return;
  }
  // In 1/65536 of a pixel, from the middle of the first.
  const auto fixed = [](float f) { return static_cast<std::int64_t>(std::llround(f * 65536.0)); };
  std::int64_t u = fixed(at.x - 0.5f), v = fixed(at.y - 0.5f);
  const std::int64_t du = fixed(shape.texel.a), dv = fixed(shape.texel.b);
  const std::int64_t mostU = static_cast<std::int64_t>(lastX) << 16, mostV = static_cast<std::int64_t>(lastY) << 16;
  if (dv == 0 && du > 0 && FetchUpright(to, texture, u, std::clamp<std::int64_t>(v, 0, mostV), du, count)) return;
  for (int i = 0; i < count; ++i, u += du, v += dv) {
    const auto cu = std::clamp<std::int64_t>(u, 0, mostU), cv = std::clamp<std::int64_t>(v, 0, mostV);
    const int tx = static_cast<int>(cu >> 16), ty = static_cast<int>(cv >> 16);
    to[i] = Between(RowOf(texture, ty, Pixel{}), RowOf(texture, std::min(ty + 1, lastY), Pixel{}), tx,
                    std::min(tx + 1, lastX), cu >> 8 & 255, cv >> 8 & 255);
  }
}

// Colours

void MakeGrey(std::uint32_t* pixels, int count) {
  for (int i = 0; i < count; ++i) {
    const std::uint32_t p = pixels[i];
    const std::uint32_t grey = ((p >> 16 & 255) * 77 + (p >> 8 & 255) * 151 + (p & 255) * 28 + 128) >> 8;
    pixels[i] = (p & 0xFF000000u) | grey * 0x010101u;
  }
}

/// The colours of a stretch where they change.
void Run(std::uint32_t* to, const Shape& shape, int x, int y, int count) {
  Tint t = shape.tint + shape.tintX * (x + 0.5f) + shape.tintY * (y + 0.5f);
  const auto kept = [](float f) { return std::min(std::max(f, 0.f), 255.f); };
  for (int i = 0; i < count; ++i, t = t + shape.tintX) to[i] = Pack({kept(t.r), kept(t.g), kept(t.b), kept(t.a)});
}

void Multiply(std::uint32_t* pixels, const std::uint32_t* with, int count) {
  Pairs(count, [&](int i) { Store(pixels + i, Multiply(Load(pixels + i), Load(with + i))); });
}
void Multiply(std::uint32_t* pixels, std::uint32_t with, int count) {
  const Words8 factor = Load1(with);
  Pairs(count, [&](int i) { Store(pixels + i, Multiply(Load(pixels + i), factor)); });
}
void Cover(std::uint32_t* pixels, const std::uint8_t* cover, int count) {
  Pairs(count, [&](int i) { Store(pixels + i, Multiply(Load(pixels + i), Both(cover[i], cover[i + 1]))); });
}

void ApplyMask(std::uint32_t* pixels, const CoverMask& mask, int x, int y, int count) {
  if (y < mask.box.top || y >= mask.box.bottom) return;
  const int from = std::max(x, mask.box.left), to = std::min(x + count, mask.box.right);
  if (from >= to) return;
  std::uint8_t cover[Longest + 2] = {};
  std::copy_n(mask.cover->CoverRow(y - mask.box.top) + (from - mask.box.left), to - from, cover);
  if (mask.hole)
    for (int i = 0; i < to - from; ++i) cover[i] = 255 - cover[i];
  // The pixel behind an odd end is another's.
  const std::uint32_t behind = pixels[to - x];
  Cover(pixels + (from - x), cover, to - from);
  pixels[to - x] = behind;
}

void DrawStretch(std::uint32_t* to, const Shape& shape, const std::vector<CoverMask>& masks, int y, int x,
                 int count) {
  std::uint32_t pixels[Longest + 2], colors[Longest + 2];
  pixels[count] = 0;
  const std::uint32_t color = Pack(shape.tint);
  const bool isWhite = !shape.runs && color == 0xFFFFFFFFu;
  const auto paint = [&] {
    if (shape.runs)
      Run(pixels, shape, x, y, count);
    else
      std::fill_n(pixels, count + 1, color);
  };

  if (!shape.texture) {
    if (!shape.runs && shape.mask < 0 && !shape.adds) {
      if (color >> 24 == 255)
        std::fill_n(to, count, color);
      else
        Tinge(to, color, count);
      return;
    }
    paint();
  } else if (shape.texture->GetFormat() == Texture::Format::Cover) {
    std::uint8_t cover[Longest + 2];
    Fetch(cover, shape, x, y, count);
    cover[count] = 0;
    paint();
    Cover(pixels, cover, count);
  } else {
    Fetch(pixels, shape, x, y, count);
    if (shape.tone == Look::Tone::Silhouette) {
      std::uint8_t cover[Longest + 2];
      for (int i = 0; i <= count; ++i) cover[i] = pixels[i] >> 24;
      paint();
      Cover(pixels, cover, count);
    } else {
      if (shape.tone == Look::Tone::Grey) MakeGrey(pixels, count);
      if (shape.runs) {
        Run(colors, shape, x, y, count);
        colors[count] = 0;
        Multiply(pixels, colors, count);
      } else if (!isWhite) {
        Multiply(pixels, color, count);
      }
    }
  }
  for (int mask = shape.mask; mask >= 0; mask = masks[mask].next) ApplyMask(pixels, masks[mask], x, y, count);
  shape.adds ? Add(to, pixels, count) : Lay(to, pixels, count);
}

}  // namespace

void DrawSpan(std::uint32_t* row, const Shape& shape, const std::vector<CoverMask>& masks, int y, int left,
              int right) {
  // What is copied pixel by pixel needs no buffer.
  if (shape.copies && shape.mask < 0 && !shape.runs && !shape.adds && shape.tone == Look::Tone::Plain &&
      shape.texture->GetFormat() == Texture::Format::Color) {
    const Vec2 at = shape.texel.Apply({left + 0.5f, y + 0.5f});
    const int u = static_cast<int>(std::floor(at.x)), v = static_cast<int>(std::floor(at.y));
    if (u >= 0 && v >= 0 && v < shape.texture->Height() && u + right - left <= shape.texture->Width()) {
      const std::uint32_t* from = shape.texture->ColorRow(v) + u;
      const std::uint32_t color = Pack(shape.tint);
      return color == 0xFFFFFFFFu ? Lay(row + left, from, right - left)
                                  : LayTinted(row + left, from, color, right - left);
    }
  }
  for (int x = left; x < right; x += Longest)
    DrawStretch(row + x, shape, masks, y, x, std::min(Longest, right - x));
}

}  // namespace Engine
