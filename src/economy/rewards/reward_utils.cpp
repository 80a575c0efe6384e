#include "economy/rewards/reward_utils.h"

#include <charconv>

#include "app/avatar_manager.h"
#include "app/item_sprites.h"
#include "app/reward_data.h"

namespace UI {
namespace {

/// 0 for a text that is no number.
int ItemId(const Game::RewardData& reward) {
  const std::string text = reward.itemID.value_or("");
  int id = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), id);
  return error == std::errc() && end == text.data() + text.size() ? id : 0;
}

}  // namespace

Engine::SpriteRef RewardSprite(const Game::RewardData& reward, bool many) {
  if (reward.IsConsumable()) return Game::ItemSprite(reward.ConsumableType(), many);
  if (reward.chestType) return Game::ChestSprite(*reward.chestType);
  if (reward.Is(Game::NonConsumableItemType::Avatar))
    return Game::AvatarManager::GetAvatarConfig(ItemId(reward)).avatarSprite;
  if (reward.Is(Game::NonConsumableItemType::Frame))
    return Game::AvatarManager::GetFrameConfig(ItemId(reward)).frameSprite;
  return nullptr;
}

Engine::SpriteRef FrameBackground(const Game::RewardData& reward) {
  if (!reward.Is(Game::NonConsumableItemType::Frame)) return nullptr;
  return Game::AvatarManager::GetFrameConfig(ItemId(reward)).frameBgSprite;
}

}  // namespace UI
