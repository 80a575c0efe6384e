/*
 * Builds the tweens that move, size, scale or turn an object. Each function at the end makes a
 * StraightTween, which fixes its start and end in Begin and then writes the values between them
 * through Read and Write. An axis whose goal is NaN has no goal.
 */
#include "engine/motion/object_tween.h"

#include <cmath>

namespace Engine {

Vec3 ObjectTween::Read() const {
  switch (part) {
    case Part::World:
      return object.Position();
    case Part::Local:
      return object.LocalPosition();
    case Part::Anchored:
      return object.AnchoredPosition();
    case Part::Size:
      return object.Size();
    case Part::Scale:
      return object.LocalScale();
    default:
      return {object.Rotation(), 0};
  }
}

void ObjectTween::Write(Vec3 value) const {
  switch (part) {
    case Part::World:
      return object.SetPosition(value);
    case Part::Local:
      return object.SetLocalPosition(value);
    case Part::Anchored:
      return object.SetAnchoredPosition(value);
    case Part::Size:
      return object.SetSize(value);
    case Part::Scale:
      return object.SetLocalScale(value);
    default:
      return object.SetRotation(value.x);
  }
}

namespace {

float Filled(float value, float missing) { return std::isnan(value) ? missing : value; }
Vec3 Filled(Vec3 value, Vec3 missing) {
  return {Filled(value.x, missing.x), Filled(value.y, missing.y), Filled(value.z, missing.z)};
}

/// In a straight line to a goal. Axes without one stay free for others to move.
class StraightTween final : public ObjectTween {
 public:
  // One NaN axis makes the whole sum NaN, so a single test covers all three.
  StraightTween(Object& object, Part part, Vec3 goal, float seconds, bool shorterWay = false)
      : ObjectTween(object, part, seconds),
        goal(goal),
        shorterWay(shorterWay),
        whole(!std::isnan(goal.x + goal.y + goal.z)) {}

  // The start is shown at once and also remembered, because Begin settles the start anew. Axes
  // without a given start take the present value both times.
  void SetFrom(Vec3 value) override {
    given = value;
    Set(Filled(value, Read()));
  }

 protected:
  void Begin() override {
    from = Filled(given, Read());
    // A missing goal becomes the start, so that Lerp has no NaN to work with.
    to = Filled(goal, from);
    // The remainder lies between -180 and 180. From 350 to 10 the difference is -340, which
    // becomes 20, so the turn ends at 370.
    if (shorterWay) to.x = from.x + std::remainder(goal.x - from.x, 360.f);
  }
  // At the end the goal itself is written, since Lerp may miss it by a rounding error.
  void Apply(double share, Calls) override { Set(share == 1 ? to : Lerp(from, to, static_cast<float>(share))); }
  void PutBack() override { Set(from); }

 private:
  void Set(Vec3 value) const {
    if (whole) return Write(value);
    // Axes without a goal are read again at every write, so what others did to them in the
    // meantime is kept. PutBack comes through here too and leaves them alone.
    const Vec3 now = Read();
    Write({std::isnan(goal.x) ? now.x : value.x, std::isnan(goal.y) ? now.y : value.y,
           std::isnan(goal.z) ? now.z : value.z});
  }

  Vec3 goal, to, given{Same, Same, Same};
  bool shorterWay, whole;
};

Tween Straight(Object& object, ObjectTween::Part part, Vec3 goal, float seconds, bool shorterWay = false) {
  return TweenState::Make<StraightTween>(object, part, goal, seconds, shorterWay);
}

}  // namespace

using Part = ObjectTween::Part;
Tween MoveTo(Object& object, Vec3 to, float seconds) { return Straight(object, Part::World, to, seconds); }
Tween LocalMoveTo(Object& object, Vec3 to, float seconds) { return Straight(object, Part::Local, to, seconds); }
Tween AnchorTo(Object& object, Vec2 to, float seconds) { return Straight(object, Part::Anchored, to, seconds); }
Tween SizeTo(Object& object, Vec2 to, float seconds) { return Straight(object, Part::Size, to, seconds); }
Tween ScaleTo(Object& object, Vec3 to, float seconds) { return Straight(object, Part::Scale, to, seconds); }
Tween ScaleTo(Object& object, float to, float seconds) { return ScaleTo(object, Vec3(to, to, Same), seconds); }
// Follows the plain numbers: from 350 to 10 it turns back by 340 degrees, where TurnTo goes on by
// 20.
Tween RotateTo(Object& object, float degrees, float seconds) {
  return Straight(object, Part::Rotation, {degrees, 0}, seconds);
}
Tween TurnTo(Object& object, float degrees, float seconds) {
  return Straight(object, Part::Rotation, {degrees, 0}, seconds, true);
}

}  // namespace Engine
