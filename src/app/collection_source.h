#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/signal.h"
#include "engine/data/named_enum.h"

// How features and the album meet.

namespace UI {
enum class ScreenId;
}

namespace Game {

/// The achievement that a picture of the album is earned by.
NAMED_ENUM(CollectionElementUnlockType, None = 0, Level = 1, Serie = 2, LevelRaceFinish = 3, WinStreakFinish = 4,
           SeatLeagueFinish = 5, DailyChallenge = 6, Store = 7, DailyChallengeFinish = 8, BrightData = 9,
           SeatPass = 10, BalloonRiseFinish = 11, BadgeRaceFinish = 12, CauldronFinish = 13, WeeklyFinish = 14,
           CompletedSerieCount = 15, WinStreakCount = 16, ClueHuntFinish = 17, BrickBreakerFinish = 18,
           WinStreakPhaseTwoFinish = 19, WinStreakPhaseThreeFinish = 20, SecretRecipeFinish = 21,
           CarnivalCatchFinish = 22, SeasonalPack = 23, Almedia = 24, MissionEvent = 25)

/// What the album counts when such a game is played to its end.
CollectionElementUnlockType FinishOfMiniGame(MiniGameType game);

/// Once more the player has finished something that the album counts; with the rank, where there are ranks:
/// `Dispatch<CollectionElementFinished>(CollectionElementUnlockType::CauldronFinish, 0)`.
struct CollectionElementFinished : Engine::Signal<CollectionElementUnlockType, int> {};

/// A manager whose feature earns pictures of the album. The album asks at its start, and shows no goal that nobody
/// can reach.
class ICollectionSource {
 public:
  virtual ~ICollectionSource() = default;
  /// Who earns it now, and the screen that offers it; none when nobody does.
  static const ICollectionSource* Find(CollectionElementUnlockType type);
  static std::optional<UI::ScreenId> FindOffer(CollectionElementUnlockType type);

  virtual bool Earns(CollectionElementUnlockType type) const = 0;
  /// Of goals that are named after something, such as a series; and whether it can be reached so often.
  virtual bool KnowsGoal(CollectionElementUnlockType, const std::string& /*id*/, int /*amount*/) const {
    return true;
  }
  /// The screen that offers it, in the place of an explanation.
  virtual std::optional<UI::ScreenId> OfferOf(CollectionElementUnlockType) const { return {}; }
  /// What the player had reached before the album listened.
  virtual std::vector<std::string> ReachedGoals(CollectionElementUnlockType) const { return {}; }
  /// Of a game whose pictures come one in each round: which round it is, counted from 1; 0 while
  /// nobody plays. Its last finish still belongs to it.
  virtual int Round(CollectionElementUnlockType) const { return 0; }
};

/// The album, for games that show what they will add to it: `AppManager::GetManager<ICollectionAlbum>()`.
class ICollectionAlbum {
 public:
  virtual ~ICollectionAlbum() = default;
  /// The picture that this round brings; -1 when all of them are there.
  virtual int GetRewardIdByCollectionElementUnlockType(CollectionElementUnlockType type) = 0;
};

}  // namespace Game
