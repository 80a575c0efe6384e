/*
 * Drives the game frame by frame and owns the tree of objects. RunFrame moves the clock on, then
 * calls component hooks, module steps and waiting tasks in a fixed order, and clears away at the
 * end what was destroyed. Components reach their hooks through Enlist: first the start list and,
 * once started, the update lists. Those lists hold plain pointers, so destroyed parts are kept
 * among the remains until FreeRemains has taken them out of the lists.
 */
#include "engine/core/world.h"

#include <algorithm>
#include <typeinfo>

#include "engine/core/guard.h"
#include "engine/core/time.h"
#include "engine/core/work_line.h"

namespace Engine {

World* World::current = nullptr;

namespace {
// A static inside a function is made at first use, so module objects in other source files can
// register during start-up, whatever the order in which those files are initialized.
std::vector<void (*)(World&)>& Modules() {
  static std::vector<void (*)(World&)> modules;
  return modules;
}
}  // namespace

World::Module::Module(void (*join)(World&)) { Modules().push_back(join); }

World::World() {
  current = this;
  Time::delta = Time::unscaledDelta = 0;
  Time::scale = 1;
  Time::now = Time::unscaledNow = 0;
  Time::frame = 0;
  for (const auto join : Modules()) join(*this);
}

World::~World() {
  while (!roots.empty()) roots.back()->DestroyNow();
  for (auto& list : steps) list.clear();  // with what the modules kept in them
  FreeRemains();
  current = nullptr;
}

World& World::Current() { return *current; }

void World::AddStep(FrameStep step, std::function<void()> run) {
  steps[static_cast<int>(step)].push_back(std::move(run));
}

void World::RunSteps(FrameStep step) {
  auto& all = steps[static_cast<int>(step)];
  for (std::size_t i = 0; i < all.size(); ++i) Guarded("frame step", all[i]);
}

void World::RunFrame(float seconds) {
  ++Time::frame;
  Time::unscaledDelta = seconds;
  Time::delta = seconds * Time::scale;
  Time::unscaledNow += seconds;
  Time::now += Time::delta;

  RunHooks(Starts);
  // Fixed steps pay off the time that has passed: from zero, a delta of 0.05 runs two and leaves
  // about 0.01 for the next frame. At scale 0 the debt does not grow.
  fixedDebt += Time::delta;
  for (; fixedDebt >= Time::FixedDelta; fixedDebt -= Time::FixedDelta) RunHooks(FixedUpdates);
  RunSteps(FrameStep::Input);
  RunSteps(FrameStep::Pointer);
  RunHooks(Updates);
  ResumeNextFrameTasks();
  RunSteps(FrameStep::Tweens);
  RunSteps(FrameStep::Animations);
  RunHooks(LateUpdates);
  RunSteps(FrameStep::Layout);
  RunSteps(FrameStep::Draw);
  ResumeEndOfFrameTasks();
  DestroyMarked();
  FreeRemains();
  WorkLine::Writes().Finish();
}

void World::Run(float seconds) {
  constexpr float frame = 1 / 60.f;
  // The margin swallows rounding, so one second gives 60 frames. A larger rest still gets a whole
  // frame: 0.02 seconds run two.
  for (double left = seconds; left > 1e-6; left -= frame) RunFrame(frame);
}

// Hooks. Components that were switched off or destroyed are passed over here and only then leave the lists.

void World::Enlist(Component& component) {
  const auto list = [&](Hook hook) {
    const unsigned bit = 1u << hook;
    // The two masks keep out hooks marked idle and lists the component is already in, so repeated
    // calls add no duplicates.
    if ((component.idleHooks | component.listedHooks) & bit) return;
    component.listedHooks |= bit;
    hooked[hook].push_back(&component);
  };
  if (!component.started) return list(Starts);
  for (const Hook hook : {FixedUpdates, Updates, LateUpdates}) list(hook);
}

void World::RunHooks(Hook hook) {
  auto& list = hooked[hook];
  const unsigned bit = 1u << hook;
  // Entries added during the pass lie beyond this count; they are kept and wait for the next pass.
  const std::size_t count = list.size();
  std::size_t kept = 0;
  for (std::size_t i = 0; i < count; ++i) {
    Component& c = *list[i];
    if (c.running) {
      try {
        switch (hook) {
          case FixedUpdates:
            c.OnFixedUpdate();
            break;
          case Updates:
            c.OnUpdate();
            break;
          case LateUpdates:
            c.OnLateUpdate();
            break;
          default:
            // Set before Enlist, which otherwise would not go on to the update lists. Enlisting
            // before OnStart keeps the updates even if that throws.
            c.started = true;
            c.idleHooks |= bit;
            Enlist(c);
            c.OnStart();
        }
      } catch (...) {
        ReportException(typeid(c).name());
      }
    }
    if (c.running && !(c.idleHooks & bit))
      list[kept++] = &c;
    else
      c.listedHooks &= ~bit;
  }
  list.erase(list.begin() + kept, list.begin() + count);
}

// Destruction

void World::DestroyMarked() {
  // Destroying may mark more, so batches are taken until none is left.
  while (!marked.empty() || !markedComponents.empty()) {
    for (const auto& object : std::exchange(marked, {}))
      if (object) object->DestroyNow();
    for (const auto& component : std::exchange(markedComponents, {})) {
      if (!component) continue;
      auto& all = component->object->components;
      const auto it = std::find_if(all.begin(), all.end(), [&](const auto& c) { return component == c.get(); });
      component->End();
      componentRemains.push_back(std::move(*it));
      all.erase(it);
    }
  }
}

void World::FreeRemains() {
  if (objectRemains.empty() && componentRemains.empty()) return;
  // The lists must drop these pointers before the components are freed.
  for (auto& list : hooked) std::erase_if(list, [](const Component* c) { return c->ended; });
  // Destructors may still let go of other things.
  const auto objects = std::exchange(objectRemains, {});
  const auto components = std::exchange(componentRemains, {});
}

std::vector<World::Change> World::TakeChanged() {
  std::vector<Change> taken;
  if (changed.empty()) return taken;
  taken.reserve(changed.size());
  for (auto& object : std::exchange(changed, {})) {
    if (!object) continue;
    taken.push_back({object, object->resizeNoted});
    object->changeNoted = object->resizeNoted = false;
  }
  return taken;
}

Object* World::Find(std::string_view name) const {
  for (const auto& root : roots) {
    if (root->Name() == name) return root.get();
    if (Object* found = root->Find(name)) return found;
  }
  return nullptr;
}

Object* World::FindByTag(std::string_view tag) const {
  // The lambda gets itself as an argument to recurse; an object is tested before its children.
  const auto visit = [&](const auto& self, Object& object) -> Object* {
    if (object.Tag() == tag) return &object;
    for (const auto& child : object.Children())
      if (Object* found = self(self, *child)) return found;
    return nullptr;
  };
  for (const auto& root : roots)
    if (Object* found = visit(visit, *root)) return found;
  return nullptr;
}

}  // namespace Engine
