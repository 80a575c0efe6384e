#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/geometry.h"
#include "engine/motion/ease.h"

namespace Engine {

class Sprite;
using SpriteRef = const Sprite*;

/// Some particles at once, and perhaps again.
struct ParticleBurst {
  float time = 0;
  /// From the least to the most.
  Vec2 count{10, 10};
  int cycles = 1;
  float interval = 0.1f;
  BOOST_DESCRIBE_CLASS(ParticleBurst, (), (time, count, cycles, interval), (), ())
};

/// How many small pictures fly about; a file like assets/data/particles/coins.json.
///
/// Lengths are drawing units, in a canvas and in the world alike, and angles count from the right against the
/// clock. Where two numbers stand for one, each particle gets its own between them.
struct ParticleData {
  /// One of them each, by chance.
  std::vector<SpriteRef> sprites;
  std::vector<Color> colors;

  // When
  float duration = 1, delay = 0;
  bool loop = false;
  /// Begins as if it had run for one duration.
  bool prewarm = false;
  float speedUp = 1;
  /// By the second, and by each 100 units that the emitter moves.
  float rate = 0, ratePerWay = 0;
  std::vector<ParticleBurst> bursts;
  int most = 200;

  // Where
  /// They begin somewhere in an area of this size, round or not.
  Vec2 area;
  bool round = false;
  /// … or only where this picture, as large as the area, is opaque.
  SpriteRef shape = nullptr;
  /// What has left the emitter doesn't move with it.
  bool stayBehind = false;

  // How they fly
  Vec2 lifetime{1, 1}, speed, direction{0, 360};
  /// By the second: a change of speed, and the share of the speed that the air takes.
  Vec2 gravity;
  float drag = 0;
  /// How far they swing from side to side.
  float sway = 0;

  // How they look
  /// Their width.
  Vec2 size{40, 40};
  Vec2 rotation, spin;
  /// Turns by the second about their own length, as paper does.
  Vec2 tumble;
  /// Over the life, from 0 to 1; they multiply what stands above.
  AnimationCurve sizeOverLife, alphaOverLife;
  /// Like light.
  bool adds = false;
  /// Slow decoration: see `Painter::Decorate`.
  bool decorates = false;

  /// How long it is seen, from `Play` to the end of the last particle. One that loops: a single pass.
  float TotalTime() const { return speedUp > 0 ? (delay + duration + lifetime.y) / speedUp : 0; }

  BOOST_DESCRIBE_CLASS(ParticleData, (),
                       (sprites, colors, duration, delay, loop, prewarm, speedUp, rate, ratePerWay, bursts, most,
                        area, round, shape, stayBehind, lifetime, speed, direction, gravity, drag, sway, size,
                        rotation, spin, tumble, sizeOverLife, alphaOverLife, adds, decorates),
                       (), ())
};

}  // namespace Engine
