/*
 * Lets scripted runs and the debug options drive and read the funfair. The press word taps the
 * button at its place on the screen, while the values read the static save data directly, so only
 * the word demands an active event. The debug actions change the same save data: one makes the
 * partners' pending points due, the other gives points to the unfinished piggies.
 */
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

// Full means three collected prizes, whatever the points say.
int FullPiggies() {
  int full = 0;
  for (const auto& piggy : Save::CurrentStageData.singleStageDataList) full += piggy.collectedPrizeCount == 3;
  return full;
}

// A piggy that becomes full ends the word even when a count was given, and one that was full
// before doesn't, because the number of full piggies is compared with that at the start. Text
// other than a number counts as zero presses.
SCENARIO_WORD(press, "COUNT|full", "Presses the funfair's button so often, or until a piggy is full.") {
  auto* taps = Funfair().Self().GetInChildren<MiniGameTapController>();
  const int fullBefore = FullPiggies();
  const bool untilFull = line[1] == "full";
  for (int i = 0; untilFull || i < std::atoi(line[1].c_str()); ++i) {
    // The wait also ends on a full piggy, since the machine may then take no more input.
    Scenario::Until([&] { return taps->CanAcceptInput() || FullPiggies() > fullBefore; }, "the machine", 8);
    if (FullPiggies() > fullBefore) return;
    if (i > 2000) throw Engine::ScenarioFailure("the piggy doesn't get full");
    Scenario::TapAt(Scenario::PlaceOf("PressButton"));
    Scenario::Run(0.5f);
    if (!taps->CanAcceptInput() && FullPiggies() == fullBefore) Scenario::TapAt(Scenario::PlaceOf("PressButton"));
  }
}

SCENARIO_VALUE("partners", "How many partners help at the funfair.") {
  return std::to_string(Save::CurrentStageData.MatchCount());
}
SCENARIO_VALUE("full_piggies", "How many of its piggies are full.") { return std::to_string(FullPiggies()); }

// Piggies are numbered from 1, so "1" reads entry 0. For "0" the subtraction wraps to a huge
// index, and `at` throws as it does past the end.
const CarnivalCatchSingleStageData& Piggy(std::string_view number) {
  return Save::CurrentStageData.singleStageDataList.at(std::stoul(std::string(number)) - 1);
}
SCENARIO_VALUE("piggy_NUMBER", "The points in that piggy, from 1.") {
  return std::to_string(Piggy(name).TotalPoints());
}
SCENARIO_VALUE("partner_NUMBER", "Those of them that the partner has brought.") {
  return std::to_string(Piggy(name).botPoints);
}

const Engine::DebugAction partnersBring("Carnival Catch", "PartnersBringPoints", [] {
  using Bots = CarnivalCatchEventBotManagementSaveData;
  // The earliest possible time makes each pending update overdue before the scores are checked.
  for (auto& update : Bots::BotPointUpdates) update.updateTime = Engine::DateTime::Min;
  AppManager::GetManager<CarnivalCatchEventManager>()->Points().CheckScores();
});

int pointsToAdd = 1000;
const Engine::DebugValue points("Carnival Catch", "PointsToAdd", pointsToAdd, {.min = 5, .step = 5});
// The points wait in `botPointsToAdd`, so `TotalPoints` doesn't count them yet. One save after the
// loop covers all piggies.
const Engine::DebugAction addPoints("Carnival Catch", "AddPointsToAllBots", [] {
  const auto* event = AppManager::GetManager<CarnivalCatchEventManager>();
  for (auto& piggy : Save::CurrentStageData.singleStageDataList)
    if (!event->IsComplete(piggy)) piggy.botPointsToAdd += pointsToAdd;
  event->SavePiggies();
});

}  // namespace
}  // namespace Game
