/*
 * Builds the board's items from templates and keeps them for reuse. Each template gets a pool with
 * a hidden sample that tells its class: Take asks the caller's test about the sample, so a
 * subclass may fit too, while Release goes by the exact class.
 */
#include "level/core/level_item.h"

#include <algorithm>

#include "engine/data/register.h"

namespace Game {

COMPONENT(LevelItemPoolManager)

void LevelItemBase::Place(Engine::Object& parent, Engine::Vec3 at, float exportRotation, float scale) {
  Self().SetParent(&parent);
  position = at;
  Self().SetPosition(at);
  // The export counts degrees with the clock, so 90 there becomes -90 here.
  Self().SetRotation(-exportRotation);
  Self().SetLocalScale({scale, scale, 1});
}

void LevelItemPoolManager::OnCreate() {
  for (const Engine::Template& made : items) {
    Pool pool{made, made.Build<LevelItemBase>(&Self(), false), {}};
    if (pool.sample) pools.push_back(std::move(pool));
  }
}

LevelItemBase* LevelItemPoolManager::Take(Pool& pool, bool (*fits)(const LevelItemBase&)) {
  if (!pool.sample || !fits(*pool.sample)) return nullptr;
  LevelItemBase* item = nullptr;
  // An entry whose item is gone yields null and is skipped; a new item is built when none is left.
  while (!item && !pool.resting.empty()) {
    item = pool.resting.back().Get();
    pool.resting.pop_back();
  }
  if (!item) item = pool.made.Build<LevelItemBase>(&Self(), false);
  item->TakeFromPool();
  return item;
}

void LevelItemPoolManager::Release(LevelItemBase& item) {
  for (Pool& pool : pools) {
    if (typeid(*pool.sample) != typeid(item)) continue;
    if (std::find(pool.resting.begin(), pool.resting.end(), &item) != pool.resting.end()) return;
    item.ReturnToPool();
    // The item is reset first, then destroyed if maxSize others already rest.
    if (static_cast<int>(pool.resting.size()) >= maxSize) return item.Self().Destroy();
    item.Self().SetParent(&Self());
    pool.resting.push_back(item);
    return;
  }
  item.Self().Destroy();
}

}  // namespace Game
