#include "app/signals.h"
#include "engine/shell/debug_options.h"

// Lines of the debug panel that bring a rival of the running tournaments to any score.

namespace Game {
namespace {

constexpr const char* Category = "Tournaments";
int place = 1, score = 10;

const Engine::DebugValue rival(Category, "TournamentRival", place, {.min = 0, .max = 49});
const Engine::DebugValue points(Category, "TournamentRivalScore", score, {.min = 0});
const Engine::DebugAction give(Category, "SetTournamentRivalScore",
                               [] { Engine::Dispatch<UpdateBotFromCheat>(place, score); });

}  // namespace
}  // namespace Game
