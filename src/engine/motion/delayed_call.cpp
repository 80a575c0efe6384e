/*
 * Keeps functions until their time comes and runs them in the tween step of a frame. CallLater
 * files each call in one of two maps, for scaled or real time, under its due time and a rising
 * number. That number is all a DelayedCall holds, so cancelling and finishing search both maps for
 * it. The world's step owns the maps, and `waiting` points at those of the world set up last.
 */
#include "engine/motion/delayed_call.h"

#include <algorithm>
#include <map>

#include "engine/core/guard.h"
#include "engine/core/time.h"
#include "engine/core/world.h"

namespace Engine {
namespace {

struct Call {
  std::function<void()> f;
  CallOptions options;
  std::uint64_t frame;
};

/// By time, then in the order in which they were asked for.
using Calls = std::map<std::pair<double, int>, Call>;

struct Waiting {
  Calls scaled, real;

  /// What is taken out may be called, or just let go of; nothing here looks at it any more.
  Calls::node_type Take(int id) {
    for (Calls* calls : {&scaled, &real}) {
      const auto found = std::ranges::find_if(*calls, [&](const auto& call) { return call.first.second == id; });
      if (found != calls->end()) return calls->extract(found);
    }
    return {};
  }

  static void Run(const Calls::node_type& call) {
    if (call && !call.mapped().options.owner.IsLost()) Guarded("delayed call", call.mapped().f);
  }

  static void RunDue(Calls& calls, double now) {
    for (auto next = calls.begin(); next != calls.end() && next->first.first <= now;) {
      // A call asked for in this frame waits for the next one. Otherwise a function that calls
      // CallLater with 0 seconds again and again would keep this loop busy for ever.
      if (next->second.frame == Time::Frame()) {
        ++next;
        continue;
      }
      // The function may add or cancel calls, so no iterator is kept across it; the next one is
      // looked up afresh from the key.
      const auto key = next->first;
      Run(calls.extract(next));
      next = calls.upper_bound(key);
    }
  }
};

Waiting* waiting = nullptr;
int lastId = 0;

const World::Module delayedCalls([](World& world) {
  const std::shared_ptr<Waiting> own(new Waiting, [](Waiting* ended) {
    // A newer world may have put its own maps here already; those must stay.
    if (waiting == ended) waiting = nullptr;
    delete ended;
  });
  waiting = own.get();
  world.AddStep(FrameStep::Tweens, [own] {
    Waiting::RunDue(own->scaled, Time::Now());
    Waiting::RunDue(own->real, Time::UnscaledNow());
  });
});

}  // namespace

DelayedCall CallLater(double seconds, std::function<void()> f, CallOptions options) {
  if (!waiting || options.owner.IsLost()) return {};
  const double due = (options.unscaled ? Time::UnscaledNow() : Time::Now()) + std::max(0., seconds);
  Calls& calls = options.unscaled ? waiting->real : waiting->scaled;
  calls.emplace(std::pair(due, ++lastId), Call{std::move(f), options, Time::Frame()});
  return DelayedCall(lastId);
}

bool DelayedCall::IsWaiting() const {
  const auto waits = [&](const Calls& calls) {
    return std::ranges::any_of(calls, [&](const auto& call) { return call.first.second == id; });
  };
  return waiting && id > 0 && (waits(waiting->scaled) || waits(waiting->real));
}

void DelayedCall::Cancel() const {
  if (waiting && id > 0) waiting->Take(id);
}

void DelayedCall::Finish() const {
  if (waiting && id > 0) Waiting::Run(waiting->Take(id));
}

void CancelCalls(int group) {
  if (!waiting || group < 0) return;
  // Finishing runs functions that may change the maps, so the numbers are collected first. Sorting
  // them brings the calls of both maps into the order in which they were asked for.
  std::vector<std::pair<int, bool>> found;
  for (const Calls* calls : {&waiting->scaled, &waiting->real})
    for (const auto& [key, call] : *calls)
      if (call.options.group == group) found.emplace_back(key.second, call.options.finishWithGroup);
  std::ranges::sort(found);
  for (const auto& [id, finish] : found) finish ? DelayedCall(id).Finish() : DelayedCall(id).Cancel();
}

}  // namespace Engine
