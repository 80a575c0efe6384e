#pragma once

#include <string>
#include <vector>

#include "app/reward_data.h"

namespace UI {

class CustomButton;

/// A bubble at a button of the screen or of the world: a few words, rewards, or both.
void ShowCarnivalCatchTooltip(CustomButton& button, const std::string& words,
                              const std::vector<Game::RewardData>& rewards = {}, bool isFlipped = false);

}  // namespace UI
