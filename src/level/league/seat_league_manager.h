#pragma once

#include "economy/multiplied_event.h"
#include "engine/core/date_time.h"
#include "engine/data/named_enum.h"
#include "events/framework/deadline.h"
#include "level/league/seat_league_tournament_manager.h"
#include "level/modes/story_based_manager.h"
#include "level/modes/story_level_save_data.h"

namespace Game {

/// Open and not joined, joined, or over with a reward to be claimed.
NAMED_ENUM(LeagueStatus, None = 0, Available = 1, Started = 2, Ended = 3)
NAMED_ENUM(SeatLeagueStartReason, None = 0, AllLevelsCompleted = 1, RestartLeague = 2)

struct SeatLeagueRemoteConfig {
  static inline bool SeatLeagueAvailable = true;
  /// From then on leagues follow each other.
  static inline std::string SeatLeagueStartDate = "18/11/2024 08:00";
  static inline int SeatLeaguePeriodInDays = 14;
  static inline std::string SeatLeagueLevelQueueJson, SeatLeagueABLevelOverridesJson;
  static inline int SeatLeagueNormalLevelCoinReward = 10, SeatLeagueHardLevelCoinReward = 20,
                    SeatLeagueVeryHardLevelCoinReward = 40;
  static inline std::string SeatLeagueHardTagLevels, SeatLeagueVeryHardTagLevels;
  static inline int SeatLeagueRewardedGoldMultiplier = 2;
  static inline bool SeatLeagueRvDoubleCrownsButton = true;
  static inline int SeatLeagueNormalLvlCrownReward = 1, SeatLeagueHardLvlCrownReward = 2,
                    SeatLeagueVeryHardLvlCrownReward = 4;
  /// An older build asks for an update before it plays in a league; empty: none does.
  static inline std::string SeatLeagueForceUpdateBuildVersion;
  /// Every league begins with the first level of the queue.
  static inline bool SeatLeagueProgressReset = true;

  static Engine::DateTime GetStartDate();
  BOOST_DESCRIBE_CLASS(SeatLeagueRemoteConfig, (),
                       (SeatLeagueAvailable, SeatLeagueStartDate, SeatLeaguePeriodInDays, SeatLeagueLevelQueueJson,
                        SeatLeagueABLevelOverridesJson, SeatLeagueNormalLevelCoinReward,
                        SeatLeagueHardLevelCoinReward, SeatLeagueVeryHardLevelCoinReward, SeatLeagueHardTagLevels,
                        SeatLeagueVeryHardTagLevels, SeatLeagueRewardedGoldMultiplier,
                        SeatLeagueRvDoubleCrownsButton, SeatLeagueNormalLvlCrownReward,
                        SeatLeagueHardLvlCrownReward, SeatLeagueVeryHardLvlCrownReward,
                        SeatLeagueForceUpdateBuildVersion, SeatLeagueProgressReset),
                       (), ())
};

struct SeatLeagueSaveData : StagedLevelSaveData<SeatLeagueSaveData> {
  static inline int CompletedLevelCount = 0, PlayedSeatLeagueCount = 0;
  /// Over all leagues, for the day when progress is no longer reset.
  static inline int LevelCountBeforeReset = 0;
  static inline bool IsLastProgressionSavedBeforeReset = false;
  static inline LeagueStatus Status = LeagueStatus::None;
  static inline Engine::DateTime EndDate;  // UTC
  static inline std::string CurrentLeagueSetId, CurrentLeagueQueue;
  static inline bool IsLeagueLeaderBoardSeen = false, IsTutorialInfoPopupSeen = false;
  static inline SeatLeagueStartReason StartReason = SeatLeagueStartReason::None;

  BOOST_DESCRIBE_CLASS(SeatLeagueSaveData, (),
                       (CompletedLevelCount, PlayedSeatLeagueCount, LevelCountBeforeReset,
                        IsLastProgressionSavedBeforeReset, Status, EndDate, CurrentLeagueSetId, CurrentLeagueQueue,
                        IsLeagueLeaderBoardSeen, IsTutorialInfoPopupSeen, StartReason, LevelTime, StageTime,
                        _remainingHealth, _totalHealth, FailCount, _acceptedPlayOnAdditionalLifeCount,
                        _levelSessionID, _virtualStageSessionID, _lastPlayedLevelId, _virtualLevelId,
                        _seatedCharacterList, _characterNameList, _seatingInfos, IsRetry,
                        _isGameStartedWithBonusLifeBooster, _isStartedWithMultipleBooster, _foundEmptySeats,
                        _waitingForPlayOnGiven, _autoSeatedCharacterId, _premiumPlayOnClaimed, CurrentStageIndex,
                        LastStageIndex),
                       (), ())
};

/// What follows the story: leagues of some days each, with levels of their own that never end. A won level earns
/// crowns, by which the player is ranked.
class SeatLeagueManager : public StoryBasedManager, public IMultipliedEvent {
 public:
  void OnRemoteConfigLoaded() override;
  void Initialize() override;

  /// Opens a league, if there is none.
  void ManageActivity(SeatLeagueStartReason reason);
  /// The player joins.
  bool TryStartLeague();
  /// The story goes on.
  void HaltLeague();
  /// The first is 1.
  static void GoToLevel(int number);
  /// Pays what the rank has earned; then there is no league.
  void FullyFinishLeague();

  static bool Active();
  bool IsStarted() const;
  /// What the player is told once the story is over, also between two leagues.
  static const char* StoryOverTerm() { return Active() ? "Menu/StoryOverLeague" : "Menu/StoryOver"; }
  GameEventType MultipliedEvent() const override;
  bool IsMultiplied() const override { return IsStarted(); }
  bool CanHalt() const;
  bool EndCondition() const;
  /// Its levels may need a newer build. A league that the player is in goes on where the story has ended.
  bool IsUpdateRequired() const;
  static bool HasConnection();
  int GetWinProgressAmount(LevelDifficulty difficulty) const;
  SeatLeagueTournamentManager& Tournament() const { return *seatLeagueTournamentManager; }

  int CompletedLevelCount() const override { return SeatLeagueSaveData::CompletedLevelCount; }
  int RewardedGoldMultiplier() const override { return SeatLeagueRemoteConfig::SeatLeagueRewardedGoldMultiplier; }
  int GetRewardAmountByLevelDifficulty() const override;

 protected:
  void OnCreate() override;
  RemoteQueue Remote() const override;
  int Cycle() const override { return 0; }
  int Stage() const override { return SeatLeagueSaveData::CurrentStageIndex; }
  int LevelNumberAt(int position) const override;
  bool IsEndless() const override { return true; }
  std::string OwnQueueJson() const override;

 private:
  void SetStatus(LeagueStatus to);
  static void TellAnalytics();
  void EndWhenSwitchedOff();
  void SetEndDate();
  void CorrectEndDate();
  void OnLeagueStart();
  void StartFinishProcess();
  void RestoreProgress();
  void ResetLeague();
  void CountWonLevel();

  Engine::Ref<SeatLeagueTournamentManager> seatLeagueTournamentManager;
  Deadline leagueEnd{*this,
                     SeatLeagueSaveData::EndDate,
                     {.onEnd = [this] { StartFinishProcess(); }, .onCorrected = [this] { CorrectEndDate(); }}};
  BOOST_DESCRIBE_CLASS(SeatLeagueManager, (StoryBasedManager), (), (), (seatLeagueTournamentManager))
};

}  // namespace Game
