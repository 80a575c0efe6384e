#pragma once

#include <functional>

#include "engine/core/component.h"
#include "engine/core/date_time.h"

namespace Game {

/// Waits for a moment that is saved, and then does what is due, once: also when the game was closed over it. A
/// moment that was set on a wrong clock is mended as soon as that clock is right.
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
    /// The moment was too far away and lies `longest` from now instead. A better one may be set here; it is saved
    /// afterwards.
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
  void Correct();
  Engine::Task<> Wait();
  void End();

  Engine::Component& owner;
  Engine::DateTime& saved;
  Rules rules;
  Engine::Routine waiting;
  bool isWatched = false, isListening = false;
};

}  // namespace Game
