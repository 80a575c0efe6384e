#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/data/in_range.h"
#include "engine/data/named_enum.h"

namespace Game {

NAMED_ENUM(WinStreakEventState, Locked = 0, AvailableForJoining = 1, OnGoing = 2, FinishFail = 3, FinishSuccess = 4,
           RewardClaimed = 5, NotAvailable = 6)

/// What the tower shows when it opens.
NAMED_ENUM(WinStreakEventPopupAnimationState, None = 0, Join = 1, Progress = 2, Lose = 3, Success = 4)

/// Lists hold a value for each phase.
struct WinStreakEventRemoteConfigs {
  static inline std::string WinStreakEventUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":16}]}]})";
  static inline bool WinStreakEventAvailable = true;
  /// Shared by everybody who reaches the top, or the step in the middle (0: there is none).
  static inline std::vector<int> WinStreakEventRewardCoinsPerPhase{2000, 3000, 5000};
  static inline std::vector<int> WinStreakEventMidRewardCoinsPerPhase{0, 0, 0};
  static inline std::vector<int> TotalStageCountPerPhase{7, 10, 14}, MidStagePerPhase{0, 0, 0};
  IN_RANGE(TotalStageCountPerPhase, 1, 50)
  /// The player is one of them.
  static inline int TotalStartPlayerCount = 100;
  IN_RANGE(TotalStartPlayerCount, 1, 100'000)
  static inline bool WinStreakEventAutoPopup = true, WinStreakEventJoinAfterLose = false;
  static inline int WinStreakJoinCooldownInMinsAfterLose = 0;
  /// After a won phase the next one begins, with more steps and more coins.
  static inline bool WinStreakEventMultiPhaseActive = false;
  /// The part of the others that a level leaves standing.
  static inline std::vector<float> wsBotNormalWinMinPerPhase{0.62f, 0.64f, 0.77f},
      wsBotNormalWinMaxPerPhase{0.75f, 0.95f, 0.95f}, wsBotHardWinMinPerPhase{0.55f, 0.52f, 0.6f},
      wsBotHardWinMaxPerPhase{0.6f, 0.82f, 0.85f}, wsBotVHardWinMinPerPhase{0.4f, 0.42f, 0.5f},
      wsBotVHardWinMaxPerPhase{0.55f, 0.67f, 0.77f};
  BOOST_DESCRIBE_CLASS(WinStreakEventRemoteConfigs, (),
                       (WinStreakEventUnlockConditionsJson, WinStreakEventAvailable,
                        WinStreakEventRewardCoinsPerPhase, WinStreakEventMidRewardCoinsPerPhase,
                        TotalStageCountPerPhase, MidStagePerPhase, TotalStartPlayerCount, WinStreakEventAutoPopup,
                        WinStreakEventJoinAfterLose, WinStreakJoinCooldownInMinsAfterLose,
                        WinStreakEventMultiPhaseActive, wsBotNormalWinMinPerPhase, wsBotNormalWinMaxPerPhase,
                        wsBotHardWinMinPerPhase, wsBotHardWinMaxPerPhase, wsBotVHardWinMinPerPhase,
                        wsBotVHardWinMaxPerPhase),
                       (), ())
};

/// The face of a simulated climber: ids of the avatar catalogue.
struct WinStreakPlayerInfo {
  int ProfileFrameAvatarIndex = 0, ProfileFrameFrameIndex = 0;
  BOOST_DESCRIBE_CLASS(WinStreakPlayerInfo, (), (ProfileFrameAvatarIndex, ProfileFrameFrameIndex), (), ())
};

/// All times are local.
struct WinStreakEventSaveData {
  static inline bool unlocked = false;
  static inline WinStreakEventState state = WinStreakEventState::Locked;
  /// A day for all phases together.
  static inline Engine::DateTime startDate, endDate;
  /// Of the climb that runs, whatever the remote values say by now.
  static inline int TotalStageCount = 1, TotalStartPlayerCount = 2;
  IN_RANGE(TotalStageCount, 1, 50)
  IN_RANGE(TotalStartPlayerCount, 1, 100'000)
  static inline int CurrentPhase = 1;
  /// Steps climbed, and who still stands, with the player while the streak holds.
  static inline int currentIndex = 0, remainingTotalUserCount = 0;
  static inline std::vector<WinStreakPlayerInfo> otherPlayerInfos;
  static inline std::int64_t lastJointEventId = 0;
  static inline int eventJoinCount = 0;
  /// The midnight from which a first phase is offered again.
  static inline Engine::DateTime nextEventStartDateUTCTime;
  static inline Engine::DateTime lastFailDate = Engine::DateTime::Unset;
  /// How often the invitation came by itself today.
  static inline int AutoPopCount = 0;
  static inline bool IsJoinPopupShown = false, IsJoinAfterLosePopupShownOnCooldown = false;
  static inline bool IsMidRewardReached = false, IsMidRewardEarned = false;

  static void Save();
  BOOST_DESCRIBE_CLASS(WinStreakEventSaveData, (),
                       (unlocked, state, startDate, endDate, TotalStageCount, TotalStartPlayerCount, CurrentPhase,
                        currentIndex, remainingTotalUserCount, otherPlayerInfos, lastJointEventId, eventJoinCount,
                        nextEventStartDateUTCTime, lastFailDate, AutoPopCount, IsJoinPopupShown,
                        IsJoinAfterLosePopupShownOnCooldown, IsMidRewardReached, IsMidRewardEarned),
                       (), ())
};

}  // namespace Game
