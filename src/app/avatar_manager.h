#pragma once

#include <boost/describe/class.hpp>
#include <set>
#include <string>

#include "engine/core/geometry.h"
#include "engine/data/named_enum.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"

namespace Game {

/// Why the player doesn't have it from the start.
NAMED_ENUM(LockType, None = 0, Store = 1, Serie = 2, Christmas = 3, SeatPass = 4, Task = 5, Level = 6,
           BrightData = 7, Almedia = 8)

/// How rare the picture of a simulated player is.
NAMED_ENUM(BotProfileType, Default = 0, Normal = 1, Rare = 2, VeryRare = 3, SpecialRare = 4)

struct LockInfo {
  Game::LockType lockType = Game::LockType::None;
  /// For `Serie` its key.
  std::string lockReason;
  BOOST_DESCRIBE_CLASS(LockInfo, (), (lockType, lockReason), (), ())
};

struct ProfileConfig {
  /// The smaller, the rarer it is among simulated players.
  float rarityWeight = 20;
  /// Its place in the player's choice.
  int renderOrder = 0;
  bool isLocked = false;
  LockInfo lockInfo;
  BOOST_DESCRIBE_CLASS(ProfileConfig, (), (rarityWeight, renderOrder, isLocked, lockInfo), (), ())
};

/// A portrait.
struct AvatarConfig : ProfileConfig {
  Engine::SpriteRef avatarSprite = nullptr;
  BOOST_DESCRIBE_CLASS(AvatarConfig, (ProfileConfig), (avatarSprite), (), ())
};

/// What a portrait stands in: a border, its form for small pictures, and what is behind. Any of them may be absent.
struct FrameConfig : ProfileConfig {
  Engine::SpriteRef frameSprite = nullptr, frameSmallSprite = nullptr, frameBgSprite = nullptr;
  Engine::Color backgroundColor;
  BOOST_DESCRIBE_CLASS(FrameConfig, (ProfileConfig),
                       (frameSprite, frameSmallSprite, frameBgSprite, backgroundColor), (), ())
};

/// All portraits and frames, from assets/data/avatar_database.json, and those that simulated players get.
class AvatarManager {
 public:
  template <class T>
  using Configs = Engine::OrderedMap<int, T>;
  template <class T>
  struct Pick {
    int id = 0;
    const T* config = nullptr;
  };

  /// The one of id 0 for an unknown id.
  static const AvatarConfig& GetAvatarConfig(int id);
  static const FrameConfig& GetFrameConfig(int id);
  static bool IsValidFrameId(int id);
  static const Configs<AvatarConfig>& AvatarConfigs();
  static const Configs<FrameConfig>& FrameConfigs();

  static Pick<AvatarConfig> GetRandomAvatarConfig(BotProfileType type);
  /// One that isn't known yet, as long as there are any; of another kind before there are twins.
  static int GetNewAvatar(BotProfileType type, std::set<int>& known);
  static Pick<FrameConfig> GetRandomFrameConfig(BotProfileType type);
  /// Simulated players get none of these any more, until the game starts anew.
  static void RemoveProfileConfigs(LockType type);
};

}  // namespace Game
