/*
 * Plays named effects from pools, one pool for each name, made when the name is first asked for.
 * PlayParticle takes an effect from its pool, places and starts it, and books a delayed call that
 * gives it back after its longest emitter. Those calls are kept in `endings`, so that EndParticles
 * can bring them forward.
 */
#include "app/particle_manager.h"

#include <map>
#include <utility>
#include <vector>

#include "app/app_log.h"
#include "app/extensions.h"
#include "app/pool.h"
#include "engine/core/log.h"
#include "engine/motion/delayed_call.h"
#include "engine/motion/particles.h"
#include "sdk/core/utils.h"

namespace Game {
namespace {

/// The free effects of one kind.
class Effect : public Engine::Component, public IPoolObject {
 public:
  float Play() {
    float seconds = 0;
    for (auto* emitter : Self().AllInChildren<Engine::ParticleEmitter>()) {
      emitter->Play();
      // The longest emitter decides, since the effect must not go back to its pool while a part of
      // it still plays. Without emitters it is 0.
      seconds = std::max(seconds, emitter->TotalTime());
    }
    return seconds;
  }
};

APool<Effect>* PoolOf(std::string_view particle) {
  // A map keeps its entries in place when others are added. That is needed here: the delayed calls
  // hold a pointer to the pool, and the pool's own handlers hold its address.
  static std::map<std::string, APool<Effect>> pools;
  const std::string name = SDK::Utils::ToSnakeCase(particle);
  const auto [known, isNew] = pools.try_emplace(name);
  APool<Effect>& pool = known->second;
  if (pool.IsInitialized()) return &pool;
  // The name was tried before and failed. Its empty pool stays in the map, so the warning comes
  // once and not at every call.
  if (!isNew) return nullptr;
  if (!Engine::HasAsset("ui/effects/" + name + ".json")) {
    AppLog::Warning(Engine::Format("Particle {0} not found", particle), "GetParticle");
    return nullptr;
  }
  pool.Initialize(Engine::Template::Load("effects/" + name), nullptr);
  return &pool;
}

/// Of those that play.
std::vector<Engine::DelayedCall> endings;

}  // namespace

float PlayParticle(std::string_view particle, const Engine::Object& at, Engine::Vec3 offset, float scale) {
  auto* pool = PoolOf(particle);
  Effect* effect = pool ? pool->Get() : nullptr;
  if (!effect) return 0;
  effect->Self().SetLayer(at.Layer());
  effect->Self().SetPosition(at.Position() + offset);
  effect->Self().SetLocalScale({scale, scale, 1});
  const float seconds = effect->Play();
  // Drops the calls that are through, or the list would grow with every effect.
  std::erase_if(endings, [](const Engine::DelayedCall& ending) { return !ending.IsWaiting(); });
  endings.push_back(Engine::CallLater(seconds, [pool, effect] { pool->Release(*effect); }, {.owner = effect}));
  return seconds;
}

void EndParticles() {
  // The list is emptied first and the loop runs over the old one, so whatever a finishing call
  // sets off can't change what is being walked.
  for (const Engine::DelayedCall& ending : std::exchange(endings, {})) ending.Finish();
}

}  // namespace Game
