/*
 * Decides whether a reward can be used with the features that are switched on, and turns rewards
 * into pictures and texts. InUse asks IsOfUse and swaps what fails it; ShowReward builds on
 * RewardSprite and FrameBackground. What a reward is gets asked in a fixed order: consumable,
 * chest, avatar, frame.
 */
#include "economy/rewards/reward_utils.h"

#include "app/avatar_manager.h"
#include "app/item_sprites.h"
#include "app/item_types.h"
#include "app/localization_helper.h"
#include "app/player_health_remote_configs.h"
#include "app/reward_data.h"
#include "economy/booster_config.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "economy/skip_it_remote_config.h"
#include "engine/canvas/image.h"
#include "engine/data/number_format.h"
#include "engine/data/template.h"
#include "engine/data/text_parts.h"

namespace Game {

bool IsOfUse(const RewardData& reward) {
  // Only consumables can be switched off here; chests, avatars and frames pass.
  if (!reward.IsConsumable()) return true;
  switch (reward.ConsumableType()) {
    case ConsumableItemType::Health:  // single ones also come with time, which is no promise
      // Only unlimited health depends on the switch; an amount of single ones passes in either
      // case.
      return !reward.IsInfinite() || PlayerHealthRemoteConfigs::IsPlayerHealthEnabled;
    case ConsumableItemType::EraserBooster:
      return BoosterSystemRemoteConfig::IsEnabled(BoosterType::Eraser);
    case ConsumableItemType::SkipIt:
      return SkipItRemoteConfig::SkipItFeatureAvailable;
    case ConsumableItemType::AutoSeatBooster:
    case ConsumableItemType::BonusLifeBooster:
      return PreLevelPopupRemoteConfigs::PreLevelPopupIsActive;  // where they are taken along
    default:
      return true;
  }
}

RewardData InUse(const RewardData& reward) {
  if (IsOfUse(reward)) return reward;
  // The amount of an unlimited reward is in minutes, so it can't be taken over as a count: 60
  // minutes become 1 booster, while 3 single items become 3.
  return ConsumableRewardData(ConsumableItemType::HintBooster, reward.IsInfinite() ? 1 : reward.amount);
}

}  // namespace Game

namespace UI {
namespace {

/// 0 for a text that is no number.
int ItemId(const Game::RewardData& reward) { return Engine::ParseNumber(reward.itemID.value_or("")).value_or(0); }

}  // namespace

Engine::SpriteRef RewardSprite(const Game::RewardData& reward, bool many) {
  if (reward.IsConsumable()) return Game::ItemSprite(reward.ConsumableType(), many);
  if (reward.chestType) return Game::ChestSprite(*reward.chestType);
  if (reward.Is(Game::NonConsumableItemType::Avatar))
    return Game::AvatarManager::GetAvatarConfig(ItemId(reward)).avatarSprite;
  if (reward.Is(Game::NonConsumableItemType::Frame))
    return Game::AvatarManager::GetFrameConfig(ItemId(reward)).frameSprite;
  // Callers must be ready for no picture, as for a kind of reward not asked for above.
  return nullptr;
}

void ShowReward(Engine::Image& picture, const Game::RewardData& reward) {
  const Engine::SpriteRef front = RewardSprite(reward);
  // A frame without a front sprite shows its background instead.
  picture.SetSprite(front ? front : FrameBackground(reward));
  Engine::Object* sign = picture.Self().Find("Unlimited");
  // Built only when an unlimited reward finds no sign. It is looked up by name, so the template's
  // root must be called "Unlimited" for a later call to find it and switch it off.
  if (!sign && reward.IsInfinite()) sign = &Engine::Template::Load("rewards/unlimited").Build(&picture.Self());
  if (sign) sign->SetActive(reward.IsInfinite());
}

Engine::SpriteRef FrameBackground(const Game::RewardData& reward) {
  if (!reward.Is(Game::NonConsumableItemType::Frame)) return nullptr;
  return Game::AvatarManager::GetFrameConfig(ItemId(reward)).frameBgSprite;
}

std::string AmountText(const Game::RewardData& reward) {
  if (!reward.IsInfinite()) return Engine::WithThousands(reward.amount);
  return Game::LocalizationHelper::GetTimeAsString(Engine::TimeSpan::Minutes(reward.amount), 2);
}

}  // namespace UI
