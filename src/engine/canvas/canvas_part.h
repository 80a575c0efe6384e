#pragma once

#include "engine/core/object.h"

namespace Engine {

enum class Axis { X, Y };

constexpr float Along(Vec2 v, Axis axis) { return axis == Axis::X ? v.x : v.y; }

/// How much room something asks for along one axis. Below 0: it has no say.
struct Room {
  float min = -1, preferred = -1;
  /// Its share of what is left over.
  float flexible = -1;
  constexpr bool operator==(const Room&) const = default;
};

/// What a canvas looks for when it draws and lays out: graphics, groups, masks, layouts.
class CanvasPart : public Component {
 public:
  enum Role : unsigned char {
    Draws = 1,
    Groups = 2,
    Masks = 4,
    Holds = 8,
    AsksRoom = 16,
    LaysOut = 32,
    SizesSelf = 64,
    Reaches = 128,
  };

  bool Has(int role) const { return roles & role; }
  CanvasPart* AsCanvasPart() final { return this; }

  /// For layouts, which ask for the height when the width stands.
  virtual Room AskRoom(Axis) const { return {}; }
  /// Where several parts of one object have a say, the highest priority counts.
  virtual int RoomPriority() const { return 0; }
  /// The layout above passes this object over.
  virtual bool IgnoresLayout() const { return false; }
  /// To be called when `AskRoom` would answer something else than before.
  void RoomChanged() { Self().NoteChange(); }

 protected:
  explicit CanvasPart(int roles) : roles(static_cast<unsigned char>(roles)) {}

 private:
  unsigned char roles;
};

}  // namespace Engine
