#pragma once

#include "engine/shell/scenario.h"

namespace Engine {

/// Words between blanks or in quotes; nothing of a `#` comment. What stands between two ' may have quotes itself.
ScenarioLine SplitScenarioLine(const std::string& text);
/// Plays one line inside the game; throws what went wrong.
void PlayScenarioLine(const ScenarioLine& line);
/// `clock 2026-03-02T09:30 Europe/Berlin`
void SetScenarioClock(const ScenarioLine& line);
/// All words with their help.
std::string ScenarioHelp();

}  // namespace Engine
