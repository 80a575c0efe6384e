/*
 * Lets test scenarios steer a ticket game by its name and read how it stands. The word `mini_game`
 * finds the manager and calls it or moves the clock, while the three values look it up again on
 * every reading. An unknown name makes the word fail, but gives the values an empty answer.
 */
#include <cstdlib>

#include "app/app_manager.h"
#include "engine/core/clock.h"
#include "engine/shell/scenario.h"
#include "events/framework/base_mini_game_event_manager.h"

namespace Game {
namespace {

// Compares the whole name, case included; null when no manager bears it.
BaseMiniGameEventManager* Find(std::string_view name) {
  for (auto* manager : AppManager::GetManagers<BaseMiniGameEventManager>())
    if (manager->EventName() == name) return manager;
  return nullptr;
}

void Do(const Engine::ScenarioLine& line) {
  // Fewer than three parts count as an unknown game, so the failure below also guards the reading
  // of `line[1]`.
  auto* manager = line.size() > 2 ? Find(line[2]) : nullptr;
  if (!manager) throw Engine::ScenarioFailure("there is no such mini-game");
  const std::string& deed = line[1];
  if (deed == "start") {
    // A locked game is unlocked first, so a scenario needn't meet its conditions.
    if (manager->Locked()) manager->Unlock();
    // Hours become seconds: `start cauldron 2` gives 7200, and without a number 24 hours give
    // 86400.
    manager->StartCycleNow(3600 * (line.size() > 3 ? std::atof(line[3].c_str()) : 24));
  } else if (deed == "time_out") {
    // Moves the clock just past the end; the event itself is left to notice it.
    Engine::Clock::Set(manager->CurrentEventEndDateUTC().AddSeconds(2));
  } else if (deed == "end") {
    manager->QuitGameplayAndTerminateEvent();
  } else if (deed == "play") {
    manager->RequestGameplay();
  } else {
    throw Engine::ScenarioFailure("it can't do \"" + deed + "\"");
  }
}
SCENARIO_WORD(mini_game, "start|time_out|end|play NAME [HOURS]",
              "Starts an event for a day or so many hours, lets its time run out, ends it, or opens it: `mini_game "
              "start cauldron`.") {
  Do(line);
}

SCENARIO_VALUE("EVENT_status", "How that little game stands: `expect cauldron_status Active`.") {
  const auto* manager = Find(name);
  if (!manager) return {};
  return std::string(NameOf(manager->CurrentStatus()));
}
SCENARIO_VALUE("EVENT_stage", "At which stage it is, from 0.") {
  const auto* manager = Find(name);
  if (!manager) return {};
  return std::to_string(manager->CurrentStageIndex());
}
SCENARIO_VALUE("EVENT_tickets", "How many tickets the player has for it.") {
  const auto* manager = Find(name);
  if (!manager) return {};
  return std::to_string(manager->GetTicketCount());
}

}  // namespace
}  // namespace Game
