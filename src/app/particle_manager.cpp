#include "app/particle_manager.h"

#include <map>

#include "app/app_log.h"
#include "app/extensions.h"
#include "app/pool.h"
#include "engine/core/log.h"
#include "engine/motion/delayed_call.h"
#include "engine/motion/particles.h"

namespace Game {
namespace {

/// The free effects of one kind.
class Effect : public Engine::Component, public IPoolObject {
 public:
  float Play() {
    float seconds = 0;
    for (auto* emitter : Self().AllInChildren<Engine::ParticleEmitter>()) {
      emitter->Play();
      seconds = std::max(seconds, emitter->TotalTime());
    }
    return seconds;
  }
};

APool<Effect>* PoolOf(ParticleEnums particle) {
  static std::map<ParticleEnums, APool<Effect>> pools;
  APool<Effect>& pool = pools[particle];
  if (pool.IsInitialized()) return &pool;
  const auto look = Engine::Template::Load("effects/" + ToSnakeCaseString(particle));
  if (!look) {
    AppLog::Error(Engine::Format("Particle {0} not found", Engine::NameOf(particle)), "GetParticle");
    return nullptr;
  }
  pool.Initialize(look, nullptr);
  return &pool;
}

}  // namespace

void PlayParticle(ParticleEnums particle, const Engine::Object& at, Engine::Vec3 offset, float scale) {
  auto* pool = PoolOf(particle);
  Effect* effect = pool ? pool->Get() : nullptr;
  if (!effect) return;
  effect->Self().SetPosition(at.Position() + offset);
  effect->Self().SetLocalScale({scale, scale, 1});
  Engine::CallLater(effect->Play(), [pool, effect] { pool->Release(*effect); }, {.owner = effect});
}

}  // namespace Game
