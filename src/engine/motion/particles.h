#pragma once

#include <optional>

#include "engine/core/random.h"
#include "engine/motion/animated.h"
#include "engine/motion/particle_data.h"

namespace Engine {

class Painter;

/// Lets small pictures fly from its object: coins, hearts, dust. It shows them by itself, as a part of the canvas
/// where its object has a rectangle, else in the world.
///   emitter->Play();
class ParticleEmitter : public Animated {
 public:
  /// From the beginning; so do the emitters below it.
  void Play();
  /// No more new ones. The others fly on, unless they are cleared.
  void Stop(bool clear = false);

  // The same effect several times at once, each at an object that it follows
  /// `offset` is in the target's own space. Gives the play's number, which no other play ever has.
  int PlayAt(Object& target, Vec2 offset = {});
  void StopPlay(int play, bool clear = false);
  /// As a share of the usual size; what flies already grows or shrinks along.
  void ChangeSize(int play, float size);

  /// Takes away all that are seen; new ones may still come.
  void Clear();
  void Advance(float seconds) override;
  /// Goes on by a longer time at once.
  void Simulate(float seconds);

  struct Overrides {
    /// In the world; they begin around it as they would around the emitter.
    std::optional<Vec2> place;
    std::optional<float> size, rotation;
  };
  /// These at once, whether it plays or not.
  void Emit(int count, const Overrides& overrides);
  void Emit(int count) { Emit(count, {}); }
  /// All reach this place in the world at the end of their lives.
  void PullTo(Vec2 place) { pull = place; }

  /// New ones come, or some are still seen.
  bool IsPlaying() const { return !plays.empty() || !particles.empty(); }
  std::size_t Count() const { return particles.size(); }
  /// With the emitters below it.
  float TotalTime() const;

  /// Its own copy, to be changed at will.
  ParticleData& Settings() { return settings; }
  void SetData(const ParticleData* to);
  /// Where it is drawn in the world; see `WorldRenderer`.
  void SetSorting(std::string_view layer, int order);
  void SetSeed(std::uint64_t seed) { chance.Seed(seed); }

  void Draw(Painter& painter) const;
  /// What `Draw` reaches, in the object's own space.
  Rect Bounds() const;

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  struct Particle {
    Vec2 position, velocity;
    float age = 0, life = 1, size = 0, rotation = 0, spin = 0, tumble = 0, phase = 0;
    Color color;
    SpriteRef sprite = nullptr;
    int play = 0;
  };

  struct Run {
    int play = 0;  // 0: the emitter's own
    Ref<Object> target;
    Vec2 offset;
    float size = 1;
    float time = 0, told = -1;  // within the pass; up to here everything due was emitted
    float debt = 0;
    Vec2 lastPlace;  // in the world
  };

  /// From drawing units to where the particles live: the object's own space, or the world.
  Transform2D FromUnits() const;
  float Pick(Vec2 between) { return chance.Range(between.x, between.y); }
  Run Begin(int play, Object& target, Vec2 offset) const;
  /// False once nothing more comes.
  bool Advance(Run& run, float seconds);
  void EmitDue(Run& run, float until);
  void Emit(const Run& run, int count);
  /// A point where the picture is opaque, counted from its middle in its own sizes.
  Vec2 PlaceOn(const Sprite& shape);
  void Move(float seconds);
  /// Width, height and colour at its present age.
  std::pair<Vec2, Color> Appearance(const Particle& particle) const;

  const ParticleData* data = nullptr;
  bool playOnEnable = true;
  std::string sortingLayer = "Default";
  int order = 0;

  ParticleData settings;
  std::vector<Particle> particles;
  std::optional<Vec2> pull;
  Random chance;
  std::vector<Run> plays;
  BOOST_DESCRIBE_CLASS(ParticleEmitter, (), (), (), (data, playOnEnable, sortingLayer, order))
};

}  // namespace Engine
