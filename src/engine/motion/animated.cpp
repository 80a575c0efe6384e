/*
 * Moves running components on by the frame's game time. OnEnable lists a component once; the
 * Animations step drops it when it is gone or doesn't run.
 */
#include "engine/motion/animated.h"

#include <algorithm>
#include <typeinfo>

#include "engine/core/guard.h"
#include "engine/core/time.h"
#include "engine/core/world.h"

namespace Engine {
namespace {

std::vector<Ref<Animated>> all;

void AdvanceAll() {
  // Advance may enable others, which appends to the list. So it goes by index and a fixed count,
  // and newcomers first move in the next step.
  for (std::size_t i = 0, count = all.size(); i < count; ++i) {
    Animated* const animated = all[i].Get();
    if (animated && animated->IsRunning())
      Guarded(typeid(*animated).name(), [&] { animated->Advance(Time::Delta()); });
    else
      all[i] = nullptr;
  }
  std::erase(all, nullptr);
}

const World::Module animations([](World& world) {
  all.clear();
  world.AddStep(FrameStep::Animations, &AdvanceAll);
});

}  // namespace

void Animated::OnEnable() {
  if (std::ranges::find(all, this) == all.end()) all.emplace_back(this);
}

}  // namespace Engine
