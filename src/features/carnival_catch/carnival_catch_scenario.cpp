#include <cstdlib>

#include "app/app_manager.h"
#include "engine/shell/debug_options.h"
#include "engine/shell/scenario.h"
#include "features/carnival_catch/carnival_catch_event_manager.h"
#include "features/mini_games/mini_game_input.h"

namespace Game {
namespace {

namespace Scenario = Engine::Scenario;
using Save = CarnivalCatchEventSaveData;

CarnivalCatchEventManager& Funfair() {
  auto* manager = AppManager::GetManager<CarnivalCatchEventManager>();
  if (!manager || !manager->IsGameplayActive()) throw Engine::ScenarioFailure("the funfair isn't played");
  return *manager;
}

int FullPiggies() {
  int full = 0;
  for (const auto& piggy : Save::CurrentStageData.singleStageDataList) full += piggy.collectedPrizeCount == 3;
  return full;
}

/// By touches, as an eager player does it: what the claw brings is tapped away.
const Engine::ScenarioWord press("press", "press COUNT|full", [](const Engine::ScenarioLine& line) {
  auto* taps = Funfair().Self().GetInChildren<MiniGameTapController>();
  const int fullBefore = FullPiggies();
  const bool untilFull = line[1] == "full";
  for (int i = 0; untilFull || i < std::atoi(line[1].c_str()); ++i) {
    Scenario::Until([&] { return taps->CanAcceptInput() || FullPiggies() > fullBefore; }, "the machine", 8);
    if (FullPiggies() > fullBefore) return;
    if (i > 2000) throw Engine::ScenarioFailure("the piggy doesn't get full");
    Scenario::TapAt(Scenario::PlaceOf("PressButton"));
    Scenario::Run(0.5f);
    if (!taps->CanAcceptInput() && FullPiggies() == fullBefore) Scenario::TapAt(Scenario::PlaceOf("PressButton"));
  }
});

/// "piggy_1": the points of both; "partner_1": those that the partner has brought.
const Engine::ScenarioValue values([](std::string_view name) -> std::optional<std::string> {
  if (name == "partners") return std::to_string(Save::CurrentStageData.MatchCount());
  if (name == "full_piggies") return std::to_string(FullPiggies());
  int number = 0;
  for (const CarnivalCatchSingleStageData& piggy : Save::CurrentStageData.singleStageDataList) {
    const std::string place = std::to_string(++number);
    if (name == "piggy_" + place) return std::to_string(piggy.TotalPoints());
    if (name == "partner_" + place) return std::to_string(piggy.botPoints);
  }
  return {};
});

const Engine::DebugAction partnersBring("Carnival Catch", "PartnersBringPoints", [] {
  using Bots = CarnivalCatchEventBotManagementSaveData;
  for (auto& update : Bots::BotPointUpdates) update.updateTime = Engine::DateTime::Min;
  AppManager::GetManager<CarnivalCatchEventManager>()->Points().CheckScores();
});

}  // namespace
}  // namespace Game
