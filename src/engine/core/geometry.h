/*
 * Small value types for places, sizes, colours and flat transforms, with the arithmetic to combine
 * and blend them. A `Transform2D` is made from a position, an angle and a scale, chained from
 * child to parent with `*` and undone with `Inverse`; `Around` gives the upright bounds of what it
 * has transformed. Nothing here shares state, so each result depends on its arguments alone.
 */
#pragma once

#include <cmath>
#include <cstdint>

namespace Engine {

/// Everything is measured with y up; angles are degrees, counted against the clock.
struct Vec2 {
  float x = 0, y = 0;

  constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
  constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
  constexpr Vec2 operator/(Vec2 o) const { return {x / o.x, y / o.y}; }
  constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  constexpr bool operator==(const Vec2&) const = default;
  float Length() const { return std::hypot(x, y); }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;

  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  // Implicit, so a `Vec3` can go wherever a `Vec2` is asked for; z is dropped without a word.
  constexpr operator Vec2() const { return {x, y}; }
  constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
  constexpr bool operator==(const Vec3&) const = default;
};

/// `x`, `y` is the lower left corner.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  constexpr Vec2 Min() const { return {x, y}; }
  constexpr Vec2 Max() const { return {x + width, y + height}; }
  constexpr Vec2 Size() const { return {width, height}; }
  constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  // All four edges count as inside, so a point on the common edge of two neighbours lies in both.
  constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x <= x + width && p.y >= y && p.y <= y + height; }
  constexpr bool operator==(const Rect&) const = default;
};

/// Colour parts from 0 to 1, not premultiplied.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr bool operator==(const Color&) const = default;
};

/// Where a point of an object's own space lies in another space: a turn, a scale and a move.
struct Transform2D {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  constexpr Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  // Leaves out the move: for differences between points, not for points.
  constexpr Vec2 ApplyDirection(Vec2 p) const { return {a * p.x + c * p.y, b * p.x + d * p.y}; }
  /// First `inner`, then this.
  constexpr Transform2D operator*(const Transform2D& inner) const {
    // The inner move goes through the outer turn and scale. With an outer scale of 2 and move of
    // 10, an inner move of 3 becomes 2 * 3 + 10 = 16.
    return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
            b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
  }
  /// The way back. A flattened transform (a scale of 0) gives a transform to the origin.
  Transform2D Inverse() const {
    const float det = a * d - b * c;
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    const float i = 1 / det;
    // The move is undone in the turned and scaled space. For scale 2 and move (10, 0), `det` is 4
    // and the new tx is -2 * 10 / 4 = -5, so 14 goes back to 14 / 2 - 5 = 2.
    return {d * i, -b * i, -c * i, a * i, (c * ty - d * tx) * i, (b * tx - a * ty) * i};
  }
  constexpr bool operator==(const Transform2D&) const = default;
  static Transform2D Make(Vec2 position, float degrees, Vec2 scale) {
    // Without a turn the numbers stay exact, and sine and cosine are spared.
    if (degrees == 0) return {scale.x, 0, 0, scale.y, position.x, position.y};
    const float r = degrees * 0.017453292519943295f, s = std::sin(r), k = std::cos(r);
    // Scale comes first, then the turn, then the move. (a, b) is where the x axis ends up and (c,
    // d) the y axis: 90 degrees with scale (2, 1) takes (1, 0) to about (0, 2).
    return {k * scale.x, s * scale.x, -s * scale.y, k * scale.y, position.x, position.y};
  }
};

/// The upright rectangle around a transformed one.
inline Rect Around(const Transform2D& t, const Rect& rect) {
  const Vec2 center = t.Apply(rect.Center()), half = rect.Size() / 2;
  // The absolute values add up how far both half sides reach along x, whichever way they point. A
  // 4 by 2 rectangle turned by 90 degrees has half sides 2 and 1 and comes out 2 wide and 4 high.
  const float x = std::abs(t.a * half.x) + std::abs(t.c * half.y);
  const float y = std::abs(t.b * half.x) + std::abs(t.d * half.y);
  return {center.x - x, center.y - y, 2 * x, 2 * y};
}

// `t` isn't held between 0 and 1: from 10 to 20 at 1.5 gives 25.
constexpr float Lerp(float from, float to, float t) { return from + (to - from) * t; }
constexpr Vec2 Lerp(Vec2 from, Vec2 to, float t) { return from + (to - from) * t; }
constexpr Vec3 Lerp(Vec3 from, Vec3 to, float t) { return from + (to - from) * t; }
constexpr Color Lerp(Color from, Color to, float t) {
  return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}

}  // namespace Engine
