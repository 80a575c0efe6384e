/*
 * Lays out what changed, or all below one object. Parts are queued in levels by their depth in the
 * tree; for the width and then for the height, Measure goes from the deepest level up and Place
 * from the top down. Sizes set on the way come back through Resized, which queues more, and
 * TellResized reports them once all is solved.
 */
#include "engine/canvas/layout_pass.h"

#include <typeinfo>
#include <unordered_set>
#include <utility>

#include "engine/core/guard.h"
#include "engine/core/world.h"

namespace Engine {

LayoutPass* LayoutPass::running = nullptr;
unsigned LayoutPass::lastId = 0;

void LayoutPass::RunPending() {
  // What a hook changes is laid out in the same frame, but nobody may keep the frame busy for ever.
  for (int round = 0; round < 8; ++round) {
    const auto changes = World::Current().TakeChanged();
    if (changes.empty()) return;
    LayoutPass pass;
    for (const auto& change : changes) {
      if (!change.object) continue;
      if (Object* parent = change.object->Parent()) pass.Queue(*parent);
      pass.Queue(*change.object);
      // The change doesn't say along which axis, so both are followed.
      if (!change.resized) continue;
      pass.Resized(*change.object, Axis::X);
      pass.Resized(*change.object, Axis::Y);
    }
    pass.Solve();
    pass.TellResized();
  }
}

void LayoutPass::RunBelow(Object& root) {
  LayoutPass pass;
  // With this set, Queue takes objects in an inactive tree too, and Measure doesn't go on above
  // the root.
  pass.only = &root;
  pass.QueueAllBelow(root);
  pass.Solve();
  pass.TellResized();
  // Whoever lays out the object itself looks in the frame's turn.
  root.NoteChange();
}

void LayoutPass::Queue(Object& object) {
  if (!object.IsActiveInTree() && !only) return;
  int depth = -1;
  for (const auto& component : object.Components()) {
    CanvasPart* found = component->AsCanvasPart();
    if (!found || !found->Has(CanvasPart::LaysOut) || !found->IsEnabled()) continue;
    auto* part = static_cast<LayoutPart*>(found);
    // Each pass has a new id, so the stamp of an earlier one needs no clearing.
    if (part->queuedIn == id) continue;
    part->queuedIn = id;
    // Counts the object and those above it, starting from -1: a root is at 0, its grandchild at 2.
    if (depth < 0)
      for (const Object* o = &object; o; o = o->Parent()) ++depth;
    if (levels.size() <= static_cast<std::size_t>(depth)) levels.resize(depth + 1);
    (part->Has(CanvasPart::SizesSelf) ? levels[depth].sizers : levels[depth].groups).push_back(part);
  }
}

void LayoutPass::QueueAllBelow(Object& object) {
  for (const auto& component : object.Components())
    if (CanvasPart* part = component->AsCanvasPart(); part && part->Has(CanvasPart::LaysOut))
      static_cast<LayoutPart*>(part)->Force();
  Queue(object);
  for (const auto& child : object.Children())
    if (child->IsActive()) QueueAllBelow(*child);
}

void LayoutPass::Resized(Object& object, Axis axis) {
  // This only catches direct repeats; TellResized sorts out the others.
  if (resized.empty() || resized.back() != &object) resized.emplace_back(object);
  Queue(object);
  // Children that span the axis change size with their parent, and so on downwards.
  for (const auto& child : object.Children())
    if ((axis == Axis::X ? child->SpansWidth() : child->SpansHeight()) && child->IsActive()) Resized(*child, axis);
}

void LayoutPass::Solve() {
  // The former pass is put back at the end, so that one may run inside another.
  LayoutPass* const outer = std::exchange(running, this);
  for (const Axis axis : {Axis::X, Axis::Y}) {
    Measure(axis);
    Place(axis);
  }
  running = outer;
}

// Both walks find more work on their way, always ahead of them.

void LayoutPass::Measure(Axis axis) {
  for (int depth = static_cast<int>(levels.size()) - 1; depth >= 0; --depth) {
    for (std::size_t i = 0; i < levels[depth].groups.size(); ++i) {
      LayoutPart& part = *levels[depth].groups[i];
      const Room before = part.AskRoom(axis);
      Guarded(typeid(part).name(), [&] { part.Measure(axis); });
      Object& object = part.Self();
      if (part.AskRoom(axis) != before && object.Parent() && &object != only) Queue(*object.Parent());
    }
  }
}

void LayoutPass::Place(Axis axis) {
  const auto place = [&](LayoutPart& part) { Guarded(typeid(part).name(), [&] { part.Place(axis); }); };
  for (std::size_t depth = 0; depth < levels.size(); ++depth) {
    // Walked by index, because placing may queue parts that lengthen these lists or the levels
    // themselves. Sizers go first, so that the groups of a level find the sizes already set.
    for (std::size_t i = 0; i < levels[depth].sizers.size(); ++i) place(*levels[depth].sizers[i]);
    for (std::size_t i = 0; i < levels[depth].groups.size(); ++i) place(*levels[depth].groups[i]);
  }
}

void LayoutPass::TellResized() {
  std::unordered_set<const Object*> told;
  for (const auto& object : resized)
    if (object && object->IsActiveInTree() && told.insert(object.Get()).second) object->TellRectChanged();
}

}  // namespace Engine
