#include "events/framework/deadline.h"

#include <algorithm>

#include "app/signals.h"
#include "app/time_manager.h"
#include "engine/data/ordered_map.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Engine::DateTime;
using Engine::TimeSpan;
using SDK::SaveManager;

namespace {

/// An end that was given, and the one that counts in its place while the clock shows another time.
struct MovedEnd {
  DateTime given, moved;
  BOOST_DESCRIBE_CLASS(MovedEnd, (), (given, moved), (), ())
};

struct DeadlineSaveData {
  /// By the name of the saved member that it stands for.
  static inline Engine::OrderedMap<std::string, MovedEnd> MovedEnds;
  BOOST_DESCRIBE_CLASS(DeadlineSaveData, (), (MovedEnds), (), ())
};

RECORD(MovedEnd)
SAVED_CLASS(DeadlineSaveData)

using Save = DeadlineSaveData;

std::string NameOf(const DateTime& saved) {
  const auto [type, field] = Engine::FindField(&saved);
  return field ? std::string(type->ClassName()) + "." + std::string(field->name) : std::string();
}

/// None once the event has another end.
const MovedEnd* FindMoved(const DateTime& saved) {
  const MovedEnd* end = Save::MovedEnds.Find(NameOf(saved));
  return end && end->moved == saved ? end : nullptr;
}

TimeSpan Until(DateTime end) {
  const DateTime now =
      end.GetKind() == DateTime::Kind::Utc ? TimeManager::GetUtcTime() : TimeManager::GetSystemTime();
  return std::max(end - now, TimeSpan());
}

}  // namespace

Deadline::Deadline(Engine::Component& owner, DateTime& saved, Rules rules)
    : owner(owner), saved(saved), rules(std::move(rules)) {}

TimeSpan Deadline::Left() const { return Until(saved); }

void Deadline::Watch() {
  if (!std::exchange(isListening, true)) owner.Listen<Common::UserBackToThePast>([this] { Correct(); });
  waiting.Stop();
  isWatched = true;
  Correct();
  if (IsOver()) return End();
  waiting = owner.StartTask(Wait());
}

void Deadline::Stop() {
  isWatched = false;
  waiting.Stop();
}

bool Deadline::IsPossible(DateTime end) const {
  // Whoever travels sets the clock by hand, and an event that has just begun must not end for that.
  constexpr TimeSpan Journey = TimeSpan::Days(1);
  return Until(end) <= rules.longest + Journey;
}

// The clock was ahead when the end was given, or it is behind now: nobody can tell.
void Deadline::Correct() {
  if (!isWatched || IsPossible(saved)) return;
  const MovedEnd* before = FindMoved(saved);
  const DateTime given = before ? before->given : saved;
  TimeManager::LimitFromNow(saved, rules.longest);
  SaveMove(given);
}

bool Deadline::IsOver() {
  if (Left() > TimeSpan()) return false;
  const MovedEnd* end = FindMoved(saved);
  if (!end || Until(end->given) == TimeSpan() || !IsPossible(end->given)) return true;
  const DateTime given = saved = end->given;
  SaveMove(given);
  return false;
}

void Deadline::SaveMove(DateTime given) {
  SaveManager::SaveTogether([&] {
    if (rules.onCorrected) rules.onCorrected();
    SaveManager::SaveField(&saved);
    Save::MovedEnds.Set(NameOf(saved), {given, saved});
    SaveManager::SaveClass<Save>();
  });
}

// A device that sleeps stops every other clock: so it looks once a second.
Engine::Task<> Deadline::Wait() {
  while (!IsOver()) co_await Engine::UnscaledSeconds(1);
  End();
}

void Deadline::End() {
  isWatched = false;
  SaveManager::SaveTogether(rules.onEnd);
}

}  // namespace Game
