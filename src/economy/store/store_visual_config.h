#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"

namespace Game {

/// The game's item behind one of the catalogue's reward keys.
struct IAPRewardInfo {
  Game::RewardType rewardType = Game::RewardType::Consumable;
  /// A `ConsumableItemType` or a `NonConsumableItemType`, as the reward's type has it.
  int itemType = 0;
  /// `Infinite`: the catalogue's amount is minutes.
  Game::CountType countType = Game::CountType::Amount;
  BOOST_DESCRIBE_CLASS(IAPRewardInfo, (), (rewardType, itemType, countType), (), ())
};

NAMED_ENUM(BundleThemeType, Default = 0, Yellow = 1, Purple = 2, Red = 3, Green = 4, Lives = 5, Christmas = 11,
           Valentines = 12, Easter = 13, Summer = 14, Autumn = 15, Halloween = 16, BlackFriday = 17)

struct BundleItemTheme {
  /// Behind the title.
  Engine::SpriteRef backgroundSprite = nullptr;
  /// The whole card, under a popup.
  Engine::SpriteRef cardSprite = nullptr;
  std::string titleStyle;
  Engine::SpriteRef artwork = nullptr;
  BOOST_DESCRIBE_CLASS(BundleItemTheme, (), (backgroundSprite, cardSprite, titleStyle, artwork), (), ())
};

/// How the catalogue's products look, and what their keys mean: assets/data/store_visual_config.json.
struct IAPStoreVisualConfig {
  using Sprites = std::vector<Engine::SpriteRef>;

  Engine::OrderedMap<std::string, IAPRewardInfo> iapRewardMapDictionary;
  /// For the first product of a section, the second …
  Engine::OrderedMap<ConsumableItemType, Sprites> consumableItemSectionArtworks;
  /// By product; a season's pack by the season.
  Engine::OrderedMap<std::string, BundleThemeType> bundleItemThemeTypeDictionary;
  Engine::OrderedMap<BundleThemeType, BundleItemTheme> bundleThemeTypeConfigDictionary;
  BOOST_DESCRIBE_CLASS(IAPStoreVisualConfig, (),
                       (iapRewardMapDictionary, consumableItemSectionArtworks, bundleItemThemeTypeDictionary,
                        bundleThemeTypeConfigDictionary),
                       (), ())
};

}  // namespace Game
