#pragma once

#include <functional>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/ref.h"

namespace Engine {

class Object;

/// The words of one line; "quoted text" is one word.
using ScenarioLine = std::vector<std::string>;

/// Thrown by a word to fail its line.
struct ScenarioFailure : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// A word that a feature adds to scenarios, at namespace scope of one of its .cpp files:
///   SCENARIO_WORD(give, "ITEM AMOUNT [minutes]", "Gives the player some of it.") { … line[1] … }
/// It runs inside the game; `line[0]` is the word itself. What stands before the first bracket must follow it. The
/// sentence is for `--scenario-help`.
#define SCENARIO_WORD(WORD, FOLLOWS, MEANING)                                             \
  static void Play_##WORD(const ::Engine::ScenarioLine&);                                 \
  static const ::Engine::ScenarioWord word_##WORD(#WORD, FOLLOWS, MEANING, &Play_##WORD); \
  static void Play_##WORD([[maybe_unused]] const ::Engine::ScenarioLine& line)

class ScenarioWord {
 public:
  using Run = void (*)(const ScenarioLine&);
  ScenarioWord(std::string_view word, std::string_view follows, std::string_view meaning, Run run);
};

/// What `expect` can read by name: an optional text, or nothing when the name isn't its own after all. Capital
/// letters stand for what the reader is asked with:
///   SCENARIO_VALUE("piggy_NUMBER", "The points in that piggy, from 1.") { … name … }
#define SCENARIO_VALUE(NAME, MEANING) SCENARIO_VALUE_IN(__LINE__, NAME, MEANING)
#define SCENARIO_VALUE_IN(LINE, NAME, MEANING) SCENARIO_VALUE_OF_LINE(LINE, NAME, MEANING)
#define SCENARIO_VALUE_OF_LINE(LINE, NAME, MEANING)                                  \
  static std::optional<std::string> ReadValue##LINE(std::string_view);               \
  static const ::Engine::ScenarioValue value##LINE(NAME, MEANING, &ReadValue##LINE); \
  static std::optional<std::string> ReadValue##LINE([[maybe_unused]] std::string_view name)

class ScenarioValue {
 public:
  using Read = std::optional<std::string> (*)(std::string_view);
  ScenarioValue(std::string_view name, std::string_view meaning, Read read);
};

/// What the words are made of, for other words.
namespace Scenario {

/// Runs the game for so long, frame by frame.
void Run(float seconds);
/// Until the condition holds; fails the line with `what` after so many game seconds.
void Until(const std::function<bool()>& condition, std::string_view what, float seconds = 30);
/// The one that a player sees under this name: `Name` or `Screen/Name`. Fails when there is none.
Object& FindVisible(std::string_view name);
/// The middle of what is seen of it, in pixels; fails when a touch there would reach something else.
Vec2 TouchPoint(Object& object);
/// Whether a tap would reach it now.
bool CanTap(std::string_view name);
/// The first of them that a tap would reach now; empty for none. Searches the screen once for all of them.
std::string_view FirstToTap(std::span<const std::string_view> names);

/// The middle of what is seen of it, in pixels, whoever would feel a touch there.
Vec2 PlaceOf(std::string_view name);
/// Whether a player sees it now.
bool IsSeen(std::string_view name);

void WaitFor(std::string_view name, float seconds = 30);
void Tap(std::string_view name);
void TapAt(Vec2 point);
void Drag(Vec2 from, Vec2 to, float seconds = 0.3f);
/// What is on screen: names, texts, what can be touched.
std::string Tree();

}  // namespace Scenario

/// Plays scenario files, each from an empty data folder, and says how it went. The game runs as a process of
/// its own, so that a kill is a kill. 0 when all went well.
int PlayScenarios(const std::vector<std::string>& files, const std::function<void()>& startGame);

}  // namespace Engine
