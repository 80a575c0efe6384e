#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>

#include "engine/core/geometry.h"
#include "engine/data/ordered_map.h"
#include "engine/motion/ease.h"

namespace Engine {

class Sprite;
using SpriteRef = const Sprite*;

/// What an object does at one moment of a clip, seen from how it rests: moved by, turned by, times as large, times
/// as opaque. What isn't said goes on as if this key weren't there.
struct ClipKey {
  float time = 0;
  std::optional<Vec2> position, scale;
  std::optional<float> rotation, alpha;
  std::optional<bool> active;
  SpriteRef sprite = nullptr;
  /// How it gets here from the key before.
  Ease ease = Ease::InOutSine;
  BOOST_DESCRIBE_CLASS(ClipKey, (), (time, position, scale, rotation, alpha, active, sprite, ease), (), ())
};

/// Something that the game hears of when the clip comes by.
struct ClipEvent {
  float time = 0;
  std::string name;
  float value = 0;
  BOOST_DESCRIBE_CLASS(ClipEvent, (), (time, name, value), (), ())
};

struct Clip {
  /// Up to the last key or event without it.
  std::optional<float> length;
  /// By the names of objects below the player; "" is its own.
  OrderedMap<std::string, std::vector<ClipKey>> tracks;
  std::vector<ClipEvent> events;

  float Length() const;
  BOOST_DESCRIBE_CLASS(Clip, (), (length, tracks, events), (), ())
};

/// All that one figure can do, a file like assets/data/clips/hammer.json.
struct ClipSet {
  OrderedMap<std::string, Clip> clips;
  /// Other pictures for its objects.
  OrderedMap<std::string, OrderedMap<std::string, SpriteRef>> skins;
  BOOST_DESCRIBE_CLASS(ClipSet, (), (clips, skins), (), ())
};

}  // namespace Engine
