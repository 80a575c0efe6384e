#pragma once

#include <boost/describe/class.hpp>
#include <string>

namespace Game {

/// How the player appears to others.
struct ProfileSaveData {
  static inline bool isProfileCreated = false;
  static inline std::string playerName;
  static inline int playerSpriteId = 0, playerFrameId = 0;
  static inline bool IsPopupEverShown = false;
  /// What the collection counts as collected from the start; empty until it noted them.
  static inline std::string SavedAvatarIdForCollection, SavedFrameIdForCollection;

  /// A name for everybody, also for players without a profile.
  static std::string GetPlayerName();
  /// The player has chosen one.
  static bool HasOwnName();
  /// For screens: "You", as long as nobody chose a name.
  static std::string ShownName();
  static void SetDefaults();

  BOOST_DESCRIBE_CLASS(ProfileSaveData, (),
                       (isProfileCreated, playerName, playerSpriteId, playerFrameId, IsPopupEverShown,
                        SavedAvatarIdForCollection, SavedFrameIdForCollection),
                       (), ())
};

}  // namespace Game
