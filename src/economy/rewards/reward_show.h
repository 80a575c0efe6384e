#pragma once

#include <optional>
#include <vector>

#include "app/reward_data.h"
#include "engine/core/object.h"

namespace UI {

/// How rewards are shown that come out of a chest, a box or a stage.
struct RewardShowLook {
  /// Where they end up side by side, seen from the middle of the layer; else above the thing itself.
  std::optional<Engine::Vec2> place;
  float scale = 0.8f, gap = 180;
  /// Of a flight, between two, and how long all of them stay.
  float seconds = 0.5f, delay = 0.25f, rest = 1;
};

/// Lets rewards fly out of `from` over the other things on `layer`; they go by themselves. Gives how long it takes.
/// Nothing is granted by it.
float ShowRewardsFrom(const Engine::Object& from, Engine::Object& layer,
                      const std::vector<Game::RewardData>& rewards, const RewardShowLook& look = {});

}  // namespace UI
