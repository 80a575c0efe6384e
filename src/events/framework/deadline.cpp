#include "events/framework/deadline.h"

#include <algorithm>

#include "app/signals.h"
#include "app/time_manager.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Engine::DateTime;
using Engine::TimeSpan;
using SDK::SaveManager;

Deadline::Deadline(Engine::Component& owner, DateTime& saved, Rules rules)
    : owner(owner), saved(saved), rules(std::move(rules)) {}

TimeSpan Deadline::Left() const {
  const DateTime now =
      saved.GetKind() == DateTime::Kind::Utc ? TimeManager::GetUtcTime() : TimeManager::GetSystemTime();
  return std::max(saved - now, TimeSpan());
}

void Deadline::Watch() {
  if (!std::exchange(isListening, true)) owner.Listen<Common::UserBackToThePast>([this] { Correct(); });
  waiting.Stop();
  isWatched = true;
  Correct();
  if (Left() > TimeSpan())
    waiting = owner.StartTask(Wait());
  else
    End();
}

void Deadline::Stop() {
  isWatched = false;
  waiting.Stop();
}

void Deadline::Correct() {
  // Whoever travels sets the clock by hand, and an event that has just begun must not end for that.
  constexpr TimeSpan Journey = TimeSpan::Days(1);
  if (!isWatched || Left() <= rules.longest + Journey) return;
  TimeManager::LimitFromNow(saved, rules.longest);
  SaveManager::SaveTogether([this] {
    if (rules.onCorrected) rules.onCorrected();
    SaveManager::SaveField(&saved);
  });
}

// A device that sleeps stops every other clock: so it looks once a second.
Engine::Task<> Deadline::Wait() {
  while (Left() > TimeSpan()) co_await Engine::UnscaledSeconds(1);
  End();
}

void Deadline::End() {
  isWatched = false;
  SaveManager::SaveTogether(rules.onEnd);
}

}  // namespace Game
