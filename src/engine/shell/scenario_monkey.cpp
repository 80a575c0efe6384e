/*
 * Plays at random for some seconds: taps on buttons that can be reached, drags, taps anywhere and
 * the Escape key. After each deed the game runs for a random pause; then play fails if the log
 * holds an exception, or if the search for a button has been in vain for longer than Patience. The
 * seed decides the row of choices.
 */
#include <algorithm>
#include <cstdlib>

#include "engine/canvas/selectable.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/world.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/shell/scenario.h"

// Somebody who touches whatever there is: finds what nobody thought of.

namespace Engine {
namespace {

/// Longest that a player can do nothing at all.
constexpr float Patience = 25;

/// The middle of some button that can be reached now.
std::optional<Vec2> SomeButton(Random& random) {
  std::vector<Object*> buttons;
  for (const auto& root : World::Current().Roots())
    for (const Selectable* control : root->AllInChildren<Selectable>(false))
      if (control->IsInteractable()) buttons.push_back(&control->Self());
  // Tried in random order until TouchPoint accepts one; a covered button throws and only costs a
  // try.
  random.Shuffle(buttons);
  for (Object* button : buttons) {
    try {
      return Scenario::TouchPoint(*button);
    } catch (const ScenarioFailure&) {
    }
  }
  return {};
}

std::size_t Exceptions() {
  const auto& lines = Log::Recent();
  return static_cast<std::size_t>(std::count_if(
      lines.begin(), lines.end(), [](const Log::Line& line) { return line.level == LogLevel::Exception; }));
}

void PlayMonkey(float seconds, Random random) {
  const auto somewhere = [&] {
    const Vec2 size = Window::Size();
    return Vec2{random.Range(0.f, size.x), random.Range(0.f, size.y)};
  };
  float idle = 0;
  while (seconds > 0) {
    const float pause = random.Range(0.05f, 0.8f);
    const int deed = random.Range(0, 10);
    const auto button = deed < 6 ? SomeButton(random) : std::nullopt;
    if (button)
      Scenario::TapAt(*button);
    else if (deed < 9)
      Scenario::Drag(somewhere(), somewhere(), 0.2f);
    else if (random.Range(0, 2) == 0)
      Scenario::TapAt(somewhere());
    else
      Input::PressKey(Key::Escape);
    Scenario::Run(pause);
    // Each deed is counted as 0.1 seconds, close to the 0.11 that a tap runs; a drag really takes
    // longer.
    seconds -= pause + 0.1f;
    if (Exceptions() > 0) throw ScenarioFailure("an exception was caught");
    // Only a deed that looked for a button changes this. A drag in between neither adds to the
    // idle time nor ends it.
    if (deed < 6) idle = button ? 0 : idle + pause;
    if (idle > Patience) throw ScenarioFailure("nothing can be touched any more");
  }
}

SCENARIO_WORD(monkey, "SECONDS [SEED]",
              "Touches whatever there is; fails when the game throws something or leaves nothing to touch.") {
  const auto seed = line.size() > 2 ? std::strtoull(line[2].c_str(), nullptr, 10) : 1;
  PlayMonkey(std::strtof(line[1].c_str(), nullptr), Random(seed));
}

}  // namespace
}  // namespace Engine
