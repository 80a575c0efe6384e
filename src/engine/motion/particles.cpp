/*
 * Emits, moves and ages particles. Each Run is a source: Play starts the emitter's own, with
 * number 0, and PlayAt adds others that follow a target. Advance first moves what flies, then lets
 * each run emit what came due. Particles carry their run's number, by which StopPlay and
 * ChangeSize find them. They live in the object's space, or in the world with `stayBehind`, and
 * FromUnits gives the conversion for both emitting and moving.
 */
#include "engine/motion/particles.h"

#include <algorithm>
#include <cmath>

#include "engine/core/object.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite.h"

namespace Engine {

RECORD(ParticleBurst)
DATA_ASSET(ParticleData)
COMPONENT(ParticleEmitter)

namespace {
constexpr float Pi = 3.14159265f;
}

// Control

void ParticleEmitter::OnEnable() {
  Animated::OnEnable();
  if (playOnEnable) Play();
}

void ParticleEmitter::OnDisable() { Stop(true); }

void ParticleEmitter::SetData(const ParticleData* to) {
  data = to;
  settings = to ? *to : ParticleData();
}

ParticleEmitter::Run ParticleEmitter::Begin(int play, Object& target, Vec2 offset) const {
  Run run;
  run.play = play;
  run.target = target;
  run.offset = offset;
  // A delay is time below 0: with 0.5, the steady rate begins after half a second of the emitter's
  // time.
  run.time = -settings.delay;
  // Without this the first step would count the way from the world's origin to the target.
  run.lastPlace = target.ToWorld().Apply(offset);
  return run;
}

void ParticleEmitter::Play() {
  Clear();
  for (ParticleEmitter* emitter : Self().AllInChildren<ParticleEmitter>()) {
    // Replaces all runs, including those that PlayAt began.
    emitter->plays = {emitter->Begin(0, emitter->Self(), {})};
    if (emitter->settings.prewarm) emitter->Simulate(emitter->settings.duration);
  }
}

int ParticleEmitter::PlayAt(Object& target, Vec2 offset) {
  // Shared by all emitters and raised before use, so it never gives 0, the number of an emitter's
  // own run.
  static int last = 0;
  ++last;
  for (ParticleEmitter* emitter : Self().AllInChildren<ParticleEmitter>())
    emitter->plays.push_back(emitter->Begin(last, target, offset));
  return last;
}

void ParticleEmitter::Stop(bool clear) {
  for (ParticleEmitter* emitter : Self().AllInChildren<ParticleEmitter>()) emitter->plays.clear();
  if (clear) Clear();
}

void ParticleEmitter::StopPlay(int play, bool clear) {
  for (ParticleEmitter* emitter : Self().AllInChildren<ParticleEmitter>()) {
    std::erase_if(emitter->plays, [&](const Run& run) { return run.play == play; });
    if (clear) std::erase_if(emitter->particles, [&](const Particle& p) { return p.play == play; });
  }
}

void ParticleEmitter::ChangeSize(int play, float size) {
  for (ParticleEmitter* emitter : Self().AllInChildren<ParticleEmitter>())
    for (Run& run : emitter->plays) {
      if (run.play != play || size <= 0) continue;
      // Particles already contain the old size, so only the ratio is applied: from 2 to 3 they
      // grow by 1.5. A size of 0 is refused above, as the next change would divide by it.
      const float change = size / std::exchange(run.size, size);
      for (Particle& p : emitter->particles)
        if (p.play == play) p.size *= change;
    }
}

void ParticleEmitter::Clear() {
  for (ParticleEmitter* emitter : Self().AllInChildren<ParticleEmitter>()) emitter->particles.clear();
}

float ParticleEmitter::TotalTime() const {
  float longest = 0;
  for (const ParticleEmitter* emitter : Self().AllInChildren<ParticleEmitter>())
    longest = std::max(longest, emitter->settings.TotalTime());
  return longest;
}

// Time

void ParticleEmitter::Simulate(float seconds) {
  constexpr float Step = 1 / 30.f;
  // New particles start at age 0 at the end of a step. Short steps spread their ages, where one
  // long step would let them all appear together.
  for (; seconds > 0; seconds -= Step) Advance(std::min(seconds, Step));
}

void ParticleEmitter::Advance(float seconds) {
  if (!IsPlaying()) return;
  seconds *= settings.speedUp;
  // Moving comes before emitting, so new particles don't age by time that passed before they
  // began.
  Move(seconds);
  // The target is tested first, because the run's Advance reads its place.
  std::erase_if(plays, [&](Run& run) { return !run.target || !Advance(run, seconds); });
}

bool ParticleEmitter::Advance(Run& run, float seconds) {
  run.time += seconds;
  // A long step may complete several passes: with a duration of 1 and a time of 2.5, two are
  // emitted in full and 0.5 remains.
  while (run.time >= settings.duration) {
    EmitDue(run, settings.duration);
    // A looping run of duration 0 would never leave this loop, so it ends after one pass.
    if (!settings.loop || settings.duration <= 0) return false;
    run.time -= settings.duration;
    // Below 0, so that a burst at time 0 is due again in the next pass.
    run.told = -1;
  }
  EmitDue(run, run.time);
  return true;
}

void ParticleEmitter::EmitDue(Run& run, float until) {
  // What is due after `after` and up to `until` comes now. With 0.2 and 0.3, a burst at 0.3 is
  // emitted here and not again in the next step.
  const float after = std::exchange(run.told, until);
  for (const ParticleBurst& burst : settings.bursts)
    for (int cycle = 0; cycle < burst.cycles; ++cycle) {
      const float due = burst.time + cycle * burst.interval;
      if (due > after && due <= until) Emit(run, RoundToInt(Pick(burst.count)));
    }
  if (until < 0) return;
  // The time before 0 doesn't count. At a rate of 10, a first step to 0.1 owes 1 particle, not the
  // 11 that counting from -1 would give.
  run.debt += settings.rate * (until - std::max(0.f, after));
  if (settings.ratePerWay > 0) {
    const Transform2D world = Self().ToWorld();
    const Vec2 place = run.target->ToWorld().Apply(run.offset);
    const float way = (place - run.lastPlace).Length();
    // The way is measured in the world and turned back into drawing units: 200 units at a
    // `ratePerWay` of 5 owe 10 particles.
    const float unit = std::hypot(world.a, world.b) * (Self().HasRect() ? 1 : 1 / Sprite::UnitsPerWorld);
    run.lastPlace = place;
    if (unit > 0) run.debt += settings.ratePerWay * way / unit / 100;
  }
  // The fraction stays owed: a rate of 10 at 60 frames a second gives one particle every sixth
  // frame. The 0.001 helps a sum that rounding left just short of a whole number.
  const int count = static_cast<int>(run.debt + 0.001f);
  run.debt -= count;
  Emit(run, count);
}

void ParticleEmitter::Emit(const Run& run, int count) {
  const std::size_t before = particles.size();
  Overrides overrides;
  // The emitter's own run needs no place, as particles begin around the emitter anyway.
  if (run.play != 0) overrides.place = run.target->ToWorld().Apply(run.offset);
  Emit(count, overrides);
  // Only the particles added just now belong to this run; there may be fewer than `count` when
  // `most` is reached.
  for (std::size_t i = before; i < particles.size(); ++i) {
    particles[i].play = run.play;
    particles[i].size *= run.size;
  }
}

// Particles

Transform2D ParticleEmitter::FromUnits() const {
  const float unit = Self().HasRect() ? 1 : 1 / Sprite::UnitsPerWorld;
  const Transform2D scaled{unit, 0, 0, unit, 0, 0};
  return settings.stayBehind ? Self().ToWorld() * scaled : scaled;
}

Vec2 ParticleEmitter::PlaceOn(const Sprite& shape) {
  constexpr int Tries = 40;
  Vec2 place;
  // After 40 misses the last place is taken, so a picture with hardly anything opaque can't hold
  // up the frame.
  for (int i = 0; i < Tries; ++i) {
    place = {Pick({0, 1}), Pick({0, 1})};
    if (shape.AlphaAt(place) > 0.5f) break;
  }
  return place - Vec2{0.5f, 0.5f};
}

void ParticleEmitter::Emit(int count, const Overrides& overrides) {
  const ParticleData& s = settings;
  const Transform2D units = FromUnits();
  // The length of the transformed x axis, used as the scale for sizes.
  const float unit = std::hypot(units.a, units.b);
  Vec2 middle{units.tx, units.ty};
  // A given place is in the world and has to be brought into the object's space if the particles
  // live there.
  if (overrides.place)
    middle = s.stayBehind ? *overrides.place : Self().ToWorld().Inverse().Apply(*overrides.place);
  // A negative `most` would become a huge number in the cast, so it counts as 0.
  for (int i = 0; i < count && particles.size() < static_cast<std::size_t>(std::max(0, s.most)); ++i) {
    Particle p;
    Vec2 place{Pick({-0.5f, 0.5f}), Pick({-0.5f, 0.5f})};
    if (s.round) {
      // The root spreads them evenly over the disc: half the radius holds a quarter of the area,
      // and the root of 0.25 is 0.5. Without it they would crowd in the middle.
      const float angle = Pick({0, 2 * Pi}), distance = std::sqrt(Pick({0, 1})) / 2;
      place = {std::cos(angle) * distance, std::sin(angle) * distance};
    }
    if (s.shape) place = PlaceOn(*s.shape);
    p.position = middle + units.ApplyDirection(place * s.area);
    // Those that leave together spread evenly.
    const float direction = Lerp(s.direction.x, s.direction.y, (i + Pick({0, 1})) / count) * Pi / 180;
    const float speed = Pick(s.speed);
    p.velocity = units.ApplyDirection({std::cos(direction) * speed, std::sin(direction) * speed});
    // Never 0, because ages are divided by it.
    p.life = std::max(0.001f, Pick(s.lifetime));
    // Pick draws even when the size is given, so an override doesn't shift the random numbers that
    // follow.
    p.size = overrides.size.value_or(Pick(s.size)) * unit;
    p.rotation = overrides.rotation.value_or(Pick(s.rotation));
    p.spin = Pick(s.spin);
    p.tumble = Pick(s.tumble);
    p.phase = Pick({0, 2 * Pi});
    if (!s.colors.empty()) p.color = s.colors[chance.Range(0, static_cast<int>(s.colors.size()))];
    if (!s.sprites.empty()) p.sprite = s.sprites[chance.Range(0, static_cast<int>(s.sprites.size()))];
    particles.push_back(p);
  }
}

void ParticleEmitter::Move(float seconds) {
  const Transform2D units = FromUnits();
  // The exponential makes drag independent of the step length: two half steps slow a particle as
  // much as a whole one. A drag of 1 leaves about 37% of the speed after a second.
  const float unit = std::hypot(units.a, units.b), kept = std::exp(-settings.drag * seconds);
  const Vec2 faster = settings.gravity * (unit * seconds);
  // The pull grows with age. With a life of 1, 0.1 left and a step of 0.1, a particle covers 0.9
  // of the way that remains.
  std::optional<Vec2> goal = pull;
  if (goal && !settings.stayBehind) goal = Self().ToWorld().Inverse().Apply(*goal);
  for (Particle& p : particles) {
    p.age += seconds;
    p.velocity = (p.velocity + faster) * kept;
    p.position += p.velocity * seconds;
    // This is the speed of a sine swing, so adding it up step by step carries a particle about
    // `sway` units to either side.
    p.position.x += std::cos(p.phase + p.age * 4) * 4 * settings.sway * unit * seconds;
    p.rotation += p.spin * seconds;
    // Slowly at first, and just in time.
    if (goal && p.age < p.life)
      p.position = Lerp(p.position, *goal, std::min(1.f, seconds / (p.life - p.age)) * p.age / p.life);
  }
  std::erase_if(particles, [](const Particle& p) { return p.age >= p.life; });
}

std::pair<Vec2, Color> ParticleEmitter::Appearance(const Particle& p) const {
  const float age = p.age / p.life;
  // A curve without keys changes nothing; asking it would give 0 and hide the particle.
  const auto over = [&](const AnimationCurve& curve) { return curve.keys.empty() ? 1 : curve.At(age); };
  const float size = p.size * over(settings.sizeOverLife);
  // Tumbling narrows only the height, down to nothing when seen edge-on. Without tumble the cosine
  // must be skipped, or the random phase would leave each particle squashed.
  const float shown = p.tumble == 0 ? 1 : std::abs(std::cos(p.phase + p.age * p.tumble * 2 * Pi));
  return {{size, size * shown}, p.color.WithAlpha(p.color.a * over(settings.alphaOverLife))};
}

}  // namespace Engine
