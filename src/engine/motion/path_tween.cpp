/*
 * Makes tweens that do more than go straight from one value to another: paths, jumps, punches and
 * shakes. The functions at the end create one of three ObjectTween subclasses, and each subclass
 * turns a share of the way into a value in Apply and hands it to Write. PathTween measures its
 * curve in Begin and afterwards only looks places up by distance. Punch and Shake merely build
 * lists of offsets, which SwingTween plays back one leg at a time.
 */
#include <algorithm>
#include <cmath>

#include "engine/core/random.h"
#include "engine/motion/object_tween.h"

namespace Engine {
namespace {

using Part = ObjectTween::Part;

/// Along a curve, which is cut into short straight pieces so that the speed stays even.
class PathTween final : public ObjectTween {
 public:
  PathTween(Object& object, std::vector<Vec3> points, float seconds, PathOptions options)
      : ObjectTween(object, options.local ? Part::Local : Part::World, seconds),
        points(std::move(points)),
        options(options) {}

 protected:
  void Begin() override {
    ObjectTween::Begin();
    // The curve is built on `from`, so the base Begin has to come first. This entry also gives
    // AddPieces a last piece to measure from.
    pieces = {{from, 0}};
    if (options.pulled) {
      Vec3 start = from;
      // Each curve takes three points, and one or two left over are ignored: 7 points give curves
      // at i = 0 and 3, then 6 + 2 < 7 fails. `start` takes the end of this curve before `i` moves
      // on.
      for (std::size_t i = 0; i + 2 < points.size(); start = points[i], i += 3)
        AddPieces([&](float t) { return Pulled(start, points[i + 1], points[i + 2], points[i], t); });
    } else {
      std::vector<Vec3> all = {from};
      all.insert(all.end(), points.begin(), points.end());
      // Holds the index to the last point, so the last curve uses its own end as the point after
      // it. The first curve likewise uses its own start as the point before.
      const auto at = [&](std::size_t i) { return all[std::min(i, all.size() - 1)]; };
      for (std::size_t i = 0; i + 1 < all.size(); ++i)
        AddPieces([&](float t) { return Through(at(i == 0 ? 0 : i - 1), at(i), at(i + 1), at(i + 2), t); });
    }
  }

  void Apply(double share, Calls) override {
    // Without points there is only the start, and the object is left as it is.
    if (pieces.size() < 2) return;
    const float gone = static_cast<float>(share) * pieces.back().distance;
    // Leaving the first and last entry out of the search keeps `next - 1` and `next` valid even
    // for a share below 0 or above 1. With distances 0, 2 and 5, a share of 0.6 makes `gone` 3,
    // `next` the entry at 5, and the place a third of the way from 2 to 5.
    const auto next = std::upper_bound(pieces.begin() + 1, pieces.end() - 1, gone,
                                       [](float distance, const Piece& p) { return distance < p.distance; });
    const Piece &a = *(next - 1), &b = *next;
    const float length = b.distance - a.distance;
    // Points that coincide give pieces of no length, which cannot be divided by and have no
    // direction to face.
    Write(length > 0 ? Lerp(a.point, b.point, (gone - a.distance) / length) : b.point);
    if (options.facing && length > 0)
      object.SetRotation(std::atan2(b.point.y - a.point.y, b.point.x - a.point.x) * 57.29578f);
  }

 private:
  struct Piece {
    Vec3 point;
    float distance;
  };

  // A Catmull-Rom curve: t = 0 gives `a` and t = 1 gives `b`. The outer points only shape the
  // slope at the ends, so that neighbouring curves join without a kink.
  static Vec3 Through(Vec3 before, Vec3 a, Vec3 b, Vec3 after, float t) {
    return (a * 2 + (b - before) * t + (before * 2 - a * 5 + b * 4 - after) * (t * t) +
            (a * 3 - before - b * 3 + after) * (t * t * t)) *
           0.5f;
  }
  // A cubic Bezier curve, which touches `a` and `b` but in general not the two pulling points.
  static Vec3 Pulled(Vec3 a, Vec3 pullA, Vec3 pullB, Vec3 b, float t) {
    const float u = 1 - t;
    return a * (u * u * u) + pullA * (3 * u * u * t) + pullB * (3 * u * t * t) + b * (t * t * t);
  }
  // Samples the curve from t = 1/16 to 1 and adds up the straight distances. t = 0 is left out
  // because the last entry already holds that place. The sums never fall, which the binary search
  // in Apply depends on.
  template <class F>
  void AddPieces(F curve) {
    constexpr int Cuts = 16;
    for (int i = 1; i <= Cuts; ++i) {
      const Vec3 point = curve(static_cast<float>(i) / Cuts), step = point - pieces.back().point;
      pieces.push_back({point, pieces.back().distance + std::hypot(step.x, step.y, step.z)});
    }
  }

  std::vector<Vec3> points;
  const PathOptions options;
  std::vector<Piece> pieces;
};

class JumpTween final : public ObjectTween {
 public:
  JumpTween(Object& object, Vec3 to, float height, float seconds, int jumps)
      : ObjectTween(object, Part::Local, seconds), to(to), height(height), jumps(std::max(1, jumps)) {}

 protected:
  void Apply(double share, Calls) override {
    // Ends on `to` itself rather than on a rounded sum.
    if (share == 1) return Write(to);
    const auto way = static_cast<float>(share);
    // `hop` is how far the current jump has come, and 4 * hop * (1 - hop) climbs from 0 to 1 at
    // its middle and falls again. With 2 jumps, a share of 0.75 gives 1.5 - 1 = 0.5, the top of
    // the second jump.
    const float hop = way * jumps - std::floor(way * jumps);
    Write(Lerp(from, to, way) + Vec3(0, height * 4 * hop * (1 - hop)));
  }

 private:
  const Vec3 to;
  const float height;
  const int jumps;
};

/// Swings about where it was, from one turning point to the next.
class SwingTween final : public ObjectTween {
 public:
  SwingTween(Object& object, Part part, std::vector<Vec3> turns, float seconds)
      : ObjectTween(object, part, seconds), turns(std::move(turns)) {
    // Apply eases each leg by itself, so the time across all legs runs evenly.
    ease = Ease::Linear;
  }

 protected:
  void Apply(double share, Calls) override {
    if (share <= 0 || share >= 1) return Write(from);
    const float at = static_cast<float>(share) * turns.size();
    // Rounding to float can make `at` equal the number of turns, so the leg is held to the last
    // one. With 4 turns, a share of 0.375 gives 1.5, half way from turns[0] to turns[1].
    const std::size_t leg = std::min(static_cast<std::size_t>(at), turns.size() - 1);
    const Vec3 last = leg == 0 ? Vec3() : turns[leg - 1];
    Write(from + Lerp(last, turns[leg], Eased(Ease::InOutSine, at - leg)));
  }

 private:
  const std::vector<Vec3> turns;
};

// At least two, one way out and one back, so SwingTween never gets an empty list. 10 swings a
// second over 0.25 s make 2.5, cut to 2.
int TurnCount(int swings, float seconds) { return std::max(2, static_cast<int>(swings * seconds)); }

Tween Punch(Object& object, Part part, Vec3 strength, float seconds, int swings, float elasticity) {
  std::vector<Vec3> turns(TurnCount(swings, seconds));
  // The last turn stays Vec3(), the same value the first leg starts from, so the final leg leads
  // back to rest. With 5 turns and elasticity 1 the factors are 1, -0.8, 0.6 and -0.4.
  for (std::size_t i = 0; i + 1 < turns.size(); ++i)
    turns[i] = strength * ((1 - static_cast<float>(i) / turns.size()) * (i % 2 ? -elasticity : 1));
  return TweenState::Make<SwingTween>(object, part, std::move(turns), seconds);
}

Tween Shake(Object& object, Part part, Vec3 strength, float seconds, int swings, float randomness, bool fadeOut) {
  // Not the game's chance: what is drawn there must not depend on what shakes.
  static Random chance(1);
  std::vector<Vec3> turns(TurnCount(swings, seconds));
  float angle = chance.Range(0.f, 360.f);
  for (std::size_t i = 0; i + 1 < turns.size(); ++i) {
    const float fading = fadeOut ? 1 - static_cast<float>(i) / turns.size() : 1;
    const float radians = angle * 0.0174533f;
    // A rotation just changes sides and varies in size: randomness 90 gives 0.5 to 1 times the
    // strength. Other parts get an offset in x and y at the current angle, and strength.z is not
    // used.
    turns[i] = part == Part::Rotation
                   ? strength * (fading * (i % 2 ? -1 : 1) * chance.Range(1 - randomness / 180, 1.f))
                   : Vec3(strength.x * std::cos(radians), strength.y * std::sin(radians)) * fading;
    // Half a turn, give or take the randomness: at 90 the next angle lies 90 to 270 degrees
    // further on.
    angle += 180 + chance.Range(-randomness, randomness);
  }
  return TweenState::Make<SwingTween>(object, part, std::move(turns), seconds);
}

}  // namespace

Tween MoveAlong(Object& object, std::vector<Vec3> points, float seconds, PathOptions options) {
  return TweenState::Make<PathTween>(object, std::move(points), seconds, options);
}
Tween JumpTo(Object& object, Vec3 to, float height, float seconds, int jumps) {
  return TweenState::Make<JumpTween>(object, to, height, seconds, jumps);
}
Tween PunchPosition(Object& object, Vec3 strength, float seconds, int swings, float elasticity) {
  return Punch(object, Part::Local, strength, seconds, swings, elasticity);
}
Tween PunchScale(Object& object, Vec3 strength, float seconds, int swings, float elasticity) {
  return Punch(object, Part::Scale, strength, seconds, swings, elasticity);
}
Tween PunchRotation(Object& object, float degrees, float seconds, int swings, float elasticity) {
  return Punch(object, Part::Rotation, {degrees, 0}, seconds, swings, elasticity);
}
Tween ShakePosition(Object& object, Vec3 strength, float seconds, int swings, float randomness, bool fadeOut) {
  return Shake(object, Part::Local, strength, seconds, swings, randomness, fadeOut);
}
Tween ShakeRotation(Object& object, float degrees, float seconds, int swings, float randomness, bool fadeOut) {
  return Shake(object, Part::Rotation, {degrees, 0}, seconds, swings, randomness, fadeOut);
}

}  // namespace Engine
