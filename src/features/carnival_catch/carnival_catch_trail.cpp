/*
 * Flies an emitter in an arc from one point to another and lets it spark on the way. There is one
 * flight at a time: a new one first ends the last, and the returned tween lets the caller wait for
 * the arrival.
 */
#include "features/carnival_catch/carnival_catch_trail.h"

#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"

namespace Game {

COMPONENT(CarnivalCatchTrail)

using Engine::Vec3;

Engine::Tween CarnivalCatchTrail::Fly(Vec3 from, Vec3 to, float seconds, std::optional<Vec3> middle) {
  Stop();
  // The trail keeps its own depth, whatever that of the ends.
  const float depth = Self().Position().z;
  // From (0, 0) to (4, 2) with an arc of 2 the top is (2, 3), then shifted sideways by up to 1 so
  // that flights differ.
  Vec3 top = middle.value_or(Vec3((from.x + to.x) / 2, (from.y + to.y) / 2 + arcHeight, depth));
  top.x += Engine::Random::Shared().Range(-1.f, 1.f);
  Self().SetPosition({from.x, from.y, depth});
  trailParticleSystem->Play();
  movementTween = Engine::MoveAlong(Self(), {{top.x, top.y, depth}, {to.x, to.y, depth}}, seconds)
                      .SetEase(Engine::Ease::InOutSine)
                      .OnComplete([this] { trailParticleSystem->Stop(); });
  return movementTween;
}

void CarnivalCatchTrail::Stop() {
  movementTween.Kill();
  trailParticleSystem->Stop(true);
}

}  // namespace Game
