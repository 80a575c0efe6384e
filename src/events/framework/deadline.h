#pragma once

#include <functional>

#include "engine/core/component.h"
#include "engine/core/date_time.h"

namespace Game {

/// Waits for a moment that is saved, and then does what is due, once: also when the game was closed over it.
///
/// Clocks are wrong at times. An end that is too far away is moved nearer, whether the clock was ahead when it was
/// given or is behind now. The given one is kept beside it, and counts again when the moved one is reached on a
/// clock on which the event can still run.
///
///   Deadline weekEnd{*this, Save::EndDate, {.longest = TimeSpan::Days(7), .onEnd = [this] { FinishWeek(); }}};
///
///   Save::EndDate = EventTimes::NextWeekday(1);     // a week begins
///   weekEnd.Watch();                                // … or goes on after a start
class Deadline {
 public:
  struct Rules {
    /// It can't lie much further ahead than this.
    Engine::TimeSpan longest;
    /// All that is saved here goes into one write.
    std::function<void()> onEnd;
    /// The end was moved, or the given one counts again. Where the calendar knows better, set that one here; it is
    /// saved afterwards.
    std::function<void()> onCorrected = nullptr;
  };
  /// A member of its event. `saved` is a saved member, in UTC or local time.
  Deadline(Engine::Component& owner, Engine::DateTime& saved, Rules rules);

  /// What is over already ends within this call.
  void Watch();
  /// For who lasts as long as a remote value says.
  void Watch(Engine::TimeSpan longest) {
    rules.longest = longest;
    Watch();
  }
  void Stop();
  /// 0 when it is over.
  Engine::TimeSpan Left() const;

 private:
  bool IsPossible(Engine::DateTime end) const;
  void Correct();
  /// False also when the given end has just begun to count again.
  bool IsOver();
  void SaveMove(Engine::DateTime given);
  Engine::Task<> Wait();
  void End();

  Engine::Component& owner;
  Engine::DateTime& saved;
  Rules rules;
  Engine::Routine waiting;
  bool isWatched = false, isListening = false;
};

}  // namespace Game
