#pragma once

#include "engine/core/date_time.h"
#include "sdk/core/save_manager.h"

namespace Game {

/// When an offer opens by itself on the menu: once at a level, then each time the player comes back with so many
/// more levels played. Where it is switched on, also at starts of the game. Each offer has numbers and a memory of
/// its own.
class OfferOpenings {
 public:
  struct Rule {
    bool isOn = true;
    int firstLevel = 15, levelStep = 15;
    /// More starts than these lie between two openings at a start, of which there are so many a day; -1: none at
    /// all.
    int startGap = -1, startsADay = 2;
  };

  /// What was lies in the offer's saved class, in the fields named here.
  template <class Save>
  static OfferOpenings Of(const Rule& rule) {
    return {rule,
            {Save::LastOpenedLevel, Save::LastNewSessionAutoPopCount, Save::LastNewSessionAutoPopCycleTime,
             Save::NewSessionAutoPopsLastAppSessionCount, [] { SDK::SaveManager::SaveClass<Save>(); }}};
  }

  /// The player comes from the start of the game, not from a level.
  static bool IsFirstMenu();
  /// The player has just come to the menu: is it its time? Changes nothing.
  bool IsDue() const;
  /// It opens by itself now.
  void RememberForced() const;
  /// The player sees it, whoever opened it.
  void RememberOpened() const;

 private:
  struct Memory {
    int &level, &startsInCycle;
    Engine::DateTime& cycleStart;  // UTC
    int& session;
    void (*save)();
  };
  OfferOpenings(const Rule& rule, const Memory& memory) : rule(rule), memory(memory) {}
  bool IsDueAtStart() const;
  bool IsNewCycle() const;

  Rule rule;
  Memory memory;
};

}  // namespace Game
