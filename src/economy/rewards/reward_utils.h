#pragma once

#include <string>

#include "engine/graphics/sprite.h"

namespace Engine {
class Image;
}

namespace Game {

struct RewardData;

/// Where a part of the game is switched off, nobody is promised anything for it.
bool IsOfUse(const RewardData& reward);
/// What is shown and given for a promise: itself, or a light bulb in place of what is of no use.
RewardData InUse(const RewardData& reward);

}  // namespace Game

namespace UI {

/// The picture of any reward; with `many` a heap of it, where there is such a picture.
Engine::SpriteRef RewardSprite(const Game::RewardData& reward, bool many = false);
/// Puts its picture there, and on what is unlimited for a time the sign of that.
void ShowReward(Engine::Image& picture, const Game::RewardData& reward);
/// What lies behind a frame; none for other rewards.
Engine::SpriteRef FrameBackground(const Game::RewardData& reward);
/// "1,200", or "1h30m" for what is unlimited for a time.
std::string AmountText(const Game::RewardData& reward);

}  // namespace UI
