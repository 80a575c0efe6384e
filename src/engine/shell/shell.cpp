/*
 * Turns the command line into one run of the program and gives its exit status: 2 for options it
 * can't use, 1 when the game can't be played, else 0 or what the scenarios or the measures give.
 * Read gathers the options first, and RunShell then takes the first task that applies, in a fixed
 * order. To play, it sets up a session, leaves a link if there is one, stops if the store is
 * taken, starts the game and runs frames until the window closes.
 */
#include "engine/shell/shell.h"

#include <cstdio>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/core/guard.h"
#include "engine/core/log.h"
#include "engine/data/assets.h"
#include "engine/net/network.h"
#include "engine/net/opened_link.h"
#include "engine/shell/scenario_words.h"
#include "engine/shell/session.h"
#include "engine/storage/document_store.h"

namespace Engine {
namespace {

constexpr const char* Usage = R"(Plays the game in a window.

  --data FOLDER         keeps what was earned there, not in your own data folder
  --size WIDTHxHEIGHT   the window's size (540x1170, or as much as there is room for)
  --card on|off         draws on the graphics card, or without it (on where there is a good one)
  --link ADDRESS        the link that somebody opened the game with; a game that runs hears of it
  --debug               a panel that brings the game into any state
  --verbose             all of the log
  --quit                draws one frame and ends
  --bench               measures the engine, one line a measure
  --scenario FILE...    plays the game by touches, without a window
  --scenario-help       what stands in such a file
  --help                this
)";

struct Arguments {
  SessionOptions session;
  std::vector<std::string> scenarios;
  bool quit = false, bench = false, scenario = false, help = false, scenarioHelp = false;
  std::string link, wrong;
};

// Reads on after a mistake, so `wrong` tells of the last one; empty means that nothing was
// refused.
Arguments Read(int argc, char** argv) {
  Arguments read;
  for (int i = 1; i < argc; ++i) {
    const std::string option = argv[i];
    // Moves `i` onto the value, which the loop then skips. Without one it gives empty text, and
    // `--size` at the end fails its own check too, so that message replaces this one.
    const auto value = [&]() -> std::string {
      if (i + 1 < argc) return argv[++i];
      read.wrong = option + " needs a value";
      return {};
    };
    if (option == "--data") {
      read.session.dataFolder = value();
    } else if (option == "--size") {
      if (std::sscanf(value().c_str(), "%dx%d", &read.session.width, &read.session.height) != 2 ||
          read.session.width < 100 || read.session.height < 100)
        read.wrong = "--size is WIDTHxHEIGHT, like 540x1170";
    } else if (option == "--card") {
      const std::string choice = value();
      if (choice != "on" && choice != "off") read.wrong = "--card is on or off";
      read.session.onCard = choice == "on";
    } else if (option == "--link") {
      read.link = value();
    } else if (option == "--debug") {
      read.session.debug = true;
    } else if (option == "--verbose") {
      Log::SetThreshold(LogLevel::Debug);
    } else if (option == "--quit") {
      read.quit = true;
    } else if (option == "--bench") {
      read.bench = true;
    } else if (option == "--scenario") {
      read.scenario = true;
    } else if (option == "--scenario-help") {
      read.scenarioHelp = true;
    } else if (option == "--help" || option == "-h") {
      read.help = true;
    } else if (read.scenario && !option.starts_with("--")) {
      // Files may stand anywhere after `--scenario`, also behind further options; before it a bare
      // word is unknown.
      read.scenarios.push_back(option);
    } else {
      read.wrong = "unknown option " + option;
    }
  }
  if (read.scenario && read.scenarios.empty()) read.wrong = "--scenario needs a file";
  return read;
}

}  // namespace

int RunShell(int argc, char** argv, const GameEntry& game) {
  const Arguments arguments = Read(argc, argv);
  if (!arguments.wrong.empty()) {
    std::fprintf(stderr, "%s\n\n%s", arguments.wrong.c_str(), Usage);
    return 2;
  }
  if (arguments.help) return std::fputs(Usage, stdout), 0;
  if (arguments.scenarioHelp) return std::fputs(ScenarioHelp().c_str(), stdout), 0;
  if (arguments.scenario) return PlayScenarios(arguments.scenarios, game.start);
  if (arguments.bench) return RunBench();

  if (!std::filesystem::is_directory(AssetRoot())) {
    Log::Error("The folder \"assets\", which belongs beside the game, is missing.");
    return 1;
  }
  // Comes before the store is asked, since its constructor sets the folder of `--data`.
  Session session(arguments.session, game.title);
  if (!session.IsReady()) return 1;
  // Left before the check below, so a second start still leaves its link before it ends with 1.
  if (!arguments.link.empty()) OpenedLink::Leave(arguments.link);
  if (DocumentStore::Main().IsTaken()) {
    Log::Error("The game is open already.");
    return 1;
  }
  Network::WatchDevice().Forget();
  Guarded("start", game.start);
  RealTime time;
  // The frame comes first in the condition, so `--quit` still gets its one.
  while (time.RunFrame() && !arguments.quit) {
  }
  session.Close();
  return 0;
}

}  // namespace Engine
