#include <cstdlib>

#include "app/app_manager.h"
#include "engine/core/clock.h"
#include "engine/shell/scenario.h"
#include "events/framework/base_mini_game_event_manager.h"

namespace Game {
namespace {

BaseMiniGameEventManager* Find(std::string_view name) {
  for (auto* manager : AppManager::GetManagers<BaseMiniGameEventManager>())
    if (manager->EventName() == name) return manager;
  return nullptr;
}

void Do(const Engine::ScenarioLine& line) {
  auto* manager = line.size() > 2 ? Find(line[2]) : nullptr;
  if (!manager) throw Engine::ScenarioFailure("there is no such mini-game");
  const std::string& deed = line[1];
  if (deed == "start") {
    if (manager->Locked()) manager->Unlock();
    manager->StartCycleNow(3600 * (line.size() > 3 ? std::atof(line[3].c_str()) : 24));
  } else if (deed == "time_out") {
    Engine::Clock::Set(manager->CurrentEventEndDateUTC().AddSeconds(2));
  } else if (deed == "end") {
    manager->QuitGameplayAndTerminateEvent();
  } else if (deed == "play") {
    manager->RequestGameplay();
  } else {
    throw Engine::ScenarioFailure("it can't do \"" + deed + "\"");
  }
}
const Engine::ScenarioWord miniGame("mini_game", "mini_game start|time_out|end|play NAME [HOURS]", Do);

/// "cauldron_status", "cauldron_stage", "cauldron_tickets"
const Engine::ScenarioValue values([](std::string_view name) -> std::optional<std::string> {
  const auto place = name.rfind('_');
  const auto* manager = place == std::string_view::npos ? nullptr : Find(name.substr(0, place));
  if (!manager) return {};
  const std::string_view what = name.substr(place + 1);
  if (what == "status") return std::string(NameOf(manager->CurrentStatus()));
  if (what == "stage") return std::to_string(manager->CurrentStageIndex());
  if (what == "tickets") return std::to_string(manager->GetTicketCount());
  return {};
});

}  // namespace
}  // namespace Game
