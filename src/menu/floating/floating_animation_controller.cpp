/*
 * Plays a button's animations one at a time, by priority, each made of parts set off at its start,
 * after a delay or at its end. The controller's Start hands the data to a movement; its
 * SendComplete plays the end parts, completes the data and calls back into OnCompleted, which
 * starts the next in the queue. Until SendComplete or a stop, the queue waits. A stopped movement
 * still completes its data, but doesn't call the controller back.
 */
#include "menu/floating/floating_animation_controller.h"

#include <algorithm>
#include <utility>

#include "engine/core/log.h"
#include "engine/data/register.h"

namespace UI {

RECORD(AnimationTimelineData)

using Point = AnimationTimelinePoint;

// One movement

void AFloatingButtonCustomAnimation::PlayAnimation(Data data, std::function<void()> onComplete) {
  // Has to come first: it completes the data of an unfinished play, and would do the same to the
  // new data if that were already stored.
  Stop();
  PlayTimeline(Point::Start);
  PlayTimeline(Point::Delay);
  animData = std::move(data);
  completed = std::move(onComplete);
}

void AFloatingButtonCustomAnimation::PlayTimeline(Point point) {
  for (const auto& entry : animationTimelines) {
    if (entry.animationTimelinePoint != point || !entry.animation || !entry.animation->CanAnimate()) continue;
    if (point == Point::Delay)
      delayed.push_back(StartRoutine(PlayLater(entry.animation, entry.delay)));
    else
      entry.animation->PlayAnimation();
  }
}

Engine::Task<> AFloatingButtonCustomAnimation::PlayLater(Engine::Ref<IContentAnimatable> part, float seconds) {
  co_await Engine::Seconds(seconds);
  if (part) part->PlayAnimation();
}

void AFloatingButtonCustomAnimation::SendComplete() {
  PlayTimeline(Point::End);
  // Both are taken out before either is called, since a callback may start this movement again and
  // fill them anew.
  const auto shown = std::exchange(animData, nullptr);
  const auto then = std::exchange(completed, nullptr);
  if (shown) shown->OnComplete();
  if (then) then();
}

void AFloatingButtonCustomAnimation::Stop() {
  for (Engine::Routine& routine : std::exchange(delayed, {})) routine.Stop();
  for (const auto& entry : animationTimelines)
    if (entry.animation) entry.animation->StopAnimation();
  // Dropped uncalled, so that a stopped play doesn't set off the next in the queue; the data below
  // still completes, for whoever waits on it.
  completed = nullptr;
  if (const auto dropped = std::exchange(animData, nullptr)) dropped->OnComplete();
}

namespace FloatingAnimation {

RECORD(AnimationEntry)
COMPONENT(FloatingAnimationController)

const AnimationEntry* FloatingAnimationController::Find(std::string_view type) const {
  const auto found =
      std::find_if(entries.begin(), entries.end(), [&](const AnimationEntry& entry) { return entry.Type == type; });
  if (found != entries.end() && found->Animation) return &*found;
  Engine::Log::Warning("[FloatingAnimController] '" + std::string(type) + "' bulunamadı: " + Self().Name());
  return nullptr;
}

bool FloatingAnimationController::PlayInstant(std::string_view type, Data data) {
  const auto* entry = Find(type);
  // An equal priority doesn't interrupt: against a running 5 it takes a 6. When this returns
  // false, the data has not been completed.
  if (!entry || (current && current->Priority >= entry->Priority)) return false;
  StopCurrent();
  Start(*entry, std::move(data));
  return true;
}

void FloatingAnimationController::PlayQueued(std::string_view type, Data data) {
  const auto* entry = Find(type);
  if (!entry) return;
  if (!current) return Start(*entry, std::move(data));
  // Goes before the first lower priority, so equal ones keep their order: with 5, 3, 3 waiting, a
  // 4 lands after the 5 and another 3 at the end.
  const auto before = std::find_if(queue.begin(), queue.end(),
                                   [&](const QueuedAnim& one) { return one.entry->Priority < entry->Priority; });
  queue.insert(before, {entry, std::move(data)});
}

void FloatingAnimationController::PlayForced(std::string_view type, Data data) {
  const auto* entry = Find(type);
  if (!entry) return;
  StopCurrent();
  Start(*entry, std::move(data));
}

void FloatingAnimationController::Start(const AnimationEntry& entry, Data data) {
  current = &entry;
  OnAnimStarted(entry.Type);
  // The number tells a late end from the current one: when play 4 was stopped and 5 is running,
  // the end of 4 no longer matches and is ignored.
  entry.Animation->PlayAnimation(std::move(data), [this, play = ++plays] { OnCompleted(play); });
}

void FloatingAnimationController::OnCompleted(int play) {
  if (!current || play != plays) return;
  // Cleared before the event, so that a listener finds nothing running and can begin another; the
  // queue then waits for that one.
  OnAnimFinished(std::exchange(current, nullptr)->Type);
  if (current) return;  // whoever heard it has begun another
  if (queue.empty()) return OnQueueEmpty();
  // Copied and removed before the start, because listeners to OnAnimStarted may change the queue.
  const QueuedAnim next = queue.front();
  queue.erase(queue.begin());
  Start(*next.entry, next.data);
}

void FloatingAnimationController::StopCurrent() {
  const auto* stopped = std::exchange(current, nullptr);
  if (!stopped) return;
  if (stopped->Animation) stopped->Animation->Stop();
  OnAnimFinished(stopped->Type);
}

void FloatingAnimationController::StopAll() {
  // The queue is emptied first, so that nothing from it can start while the current one stops. Its
  // data is completed all the same, though it was never played.
  const auto dropped = std::exchange(queue, {});
  StopCurrent();
  for (const QueuedAnim& one : dropped)
    if (one.data) one.data->OnComplete();
}

void FloatingAnimationController::StopAllWithType(std::string_view type) {
  if (current && current->Type != type) StopCurrent();
}

}  // namespace FloatingAnimation
}  // namespace UI
