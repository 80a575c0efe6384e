/*
 * Plays short effects that remove themselves, and shows or hides the decoration of a scene.
 * PlayEffect builds from a template and books the removal at once; a trail from PlayTrail has no
 * such booking until EndTrail is called for it. MiniGamePropSet keeps the full size of its
 * children and one running tween, and Show, HideProps and their immediate forms go through Halt
 * first, so a new animation begins from full sizes.
 */
#include "features/mini_games/mini_game_effects.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/data/register.h"
#include "engine/graphics/trail_renderer.h"
#include "engine/motion/delayed_call.h"
#include "engine/motion/particles.h"

namespace Game {

COMPONENT(MiniGamePropSet)

using Engine::Ease;

namespace {

void GoAfter(Engine::Object& effect, float seconds) {
  // Holds a weak reference, since the effect may have been destroyed before the time is up, for
  // example together with its parent.
  Engine::CallLater(seconds, [gone = Engine::Ref(effect)] {
    if (gone) gone->Destroy();
  });
}

}  // namespace

Engine::Object& PlayEffect(const Engine::Template& effect, Engine::Object& parent, Engine::Vec2 place,
                           std::optional<Engine::Color> color) {
  Engine::Object& played = effect.Build(&parent);
  played.SetPosition({place.x, place.y, parent.Position().z});
  auto* emitter = played.GetInChildren<Engine::ParticleEmitter>();
  // One colour replaces the template's whole list of colours.
  if (emitter && color) emitter->Settings().colors = {*color};
  GoAfter(played, emitter ? emitter->TotalTime() : 1);
  return played;
}

void PlayWipe(const Engine::Template& effect, Engine::Object& parent, Engine::Vec2 from, Engine::Vec2 to) {
  // PlayEffect wants a place in the world, while `from` is local to the parent. The move below is
  // local, so `to` stays unconverted.
  Engine::Object& wipe = PlayEffect(effect, parent, parent.ToWorld().Apply(from));
  const Engine::Vec2 way = to - from;
  // The template points up: a way of (0, 1) gives 90 - 90 = 0 degrees, and a way to the right, (1,
  // 0), gives -90.
  wipe.SetRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float> - 90);
  Engine::LocalMoveTo(wipe, {to.x, to.y, Engine::Same}, 0.5f).SetEase(Ease::InOutSine);
}

Engine::Object& PlayTrail(const Engine::Template& trail, Engine::Object& flying, Engine::Color color) {
  Engine::Object& following = trail.Build(&flying);
  auto* line = following.GetInChildren<Engine::TrailRenderer>();
  line->startColor = color.WithAlpha(0.4f);
  line->endColor = color.WithAlpha(0);
  return following;
}

void EndTrail(Engine::Object& trail) {
  auto* line = trail.GetInChildren<Engine::TrailRenderer>();
  line->emitting = false;
  auto* landing = trail.GetInChildren<Engine::ParticleEmitter>();
  if (landing) landing->Play();
  // Waits for the slower of the two: a line of 0.5 seconds with particles of 1.2 goes after 1.2.
  GoAfter(trail, std::max(line->time, landing ? landing->TotalTime() : 0));
}

// Decoration

void MiniGamePropSet::Halt() {
  running.Kill();
  // The first time may be before it is ever seen.
  if (props.empty())
    for (const auto& child : Self().Children()) props.push_back({*child, child->LocalScale().x});
  // The size was read from the x scale and is used for both x and y. It is recorded once, so
  // children added later are not part of the set.
  for (const Prop& prop : props) prop.object->SetLocalScale({prop.size, prop.size, 1});
}

void MiniGamePropSet::ShowImmediate() {
  Halt();
  Self().SetActive(true);
}

void MiniGamePropSet::Hide() {
  Halt();
  Self().SetActive(false);
}

Engine::Tween MiniGamePropSet::Show() {
  ShowImmediate();
  Engine::Sequence sequence;
  float start = 0;
  for (const Prop& prop : props) {
    // Each prop takes 0.2 seconds and the next starts 0.15 after it, so they overlap by 0.05;
    // three props are done after 0.5.
    sequence.Insert(start, Engine::ScaleTo(*prop.object, prop.size, 0.2f).From(0).SetEase(Ease::OutSine));
    start += 0.15f;
  }
  return running = sequence;
}

Engine::Tween MiniGamePropSet::HideProps() {
  Halt();
  Engine::Sequence sequence;
  for (const Prop& prop : props) sequence.Insert(0, Engine::ScaleTo(*prop.object, 0, 0.3f).SetEase(Ease::OutSine));
  // Hide restores the full sizes and switches the object off in the same call, so the props don't
  // reappear at the end.
  sequence.SetOwner(*this).OnComplete([this] { Hide(); });
  return running = sequence;
}

}  // namespace Game
