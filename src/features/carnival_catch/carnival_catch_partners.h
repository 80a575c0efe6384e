#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/data/named_enum.h"

namespace Game {

/// How a partner plays: how soon after the player, and at which hours of the day.
NAMED_ENUM(CarnivalCatchBotType, Grinder = 0, Balanced = 1, Lazy = 2, Owl = 3, Ghost = 4)

/// How a simulated player appears.
struct CarnivalCatchBotInfo {
  /// Who wears this frame has a golden name.
  static constexpr int GoldenFrame = 301;

  std::string playerName;
  int profileFrame = 0, profileAvatar = 0;

  bool IsGolden() const { return profileFrame == GoldenFrame; }
  bool operator==(const CarnivalCatchBotInfo&) const = default;
  BOOST_DESCRIBE_CLASS(CarnivalCatchBotInfo, (), (playerName, profileFrame, profileAvatar), (), ())
};

/// One who fills a piggy with the player.
struct CarnivalCatchCoopBotInfo : CarnivalCatchBotInfo {
  CarnivalCatchBotType botType = CarnivalCatchBotType::Balanced;
  BOOST_DESCRIBE_CLASS(CarnivalCatchCoopBotInfo, (CarnivalCatchBotInfo), (botType), (), ())
};

/// One who might.
struct CarnivalCatchBotInviteData {
  CarnivalCatchBotInfo carnivalCatchBotInfo;
  bool isOnline = false;
  /// UTC; only of those whom the player has invited.
  Engine::DateTime willBeAcceptedAt = Engine::DateTime::Min;

  bool operator==(const CarnivalCatchBotInviteData&) const = default;
  BOOST_DESCRIBE_CLASS(CarnivalCatchBotInviteData, (), (carnivalCatchBotInfo, isOnline, willBeAcceptedAt), (), ())
};

/// A partner's next points are on their way.
struct CarnivalCatchBotPointUpdateData {
  /// UTC
  Engine::DateTime updateTime;
  int botIndex = 0;
  /// The player's own in that piggy, when the partner heard of them.
  int lastUpdatedPoints = 0;
  BOOST_DESCRIBE_CLASS(CarnivalCatchBotPointUpdateData, (), (updateTime, botIndex, lastUpdatedPoints), (), ())
};

struct CarnivalCatchEventBotManagementSaveData {
  /// Those who invite the player, whom the player has invited, and whom the player may invite.
  static inline std::vector<CarnivalCatchBotInviteData> BotInvitesData, InvitedBotsData, WaitingBotsData;
  /// When the player last answered an invitation.
  static inline Engine::DateTime BotInvitesDataLastUpdated = Engine::DateTime::Min;
  /// At most one for each partner.
  static inline std::vector<CarnivalCatchBotPointUpdateData> BotPointUpdates;
  BOOST_DESCRIBE_CLASS(CarnivalCatchEventBotManagementSaveData, (),
                       (BotInvitesData, InvitedBotsData, WaitingBotsData, BotInvitesDataLastUpdated,
                        BotPointUpdates),
                       (), ())
};

/// Lists have a number for each `CarnivalCatchBotType`. One that doesn't fit as a whole counts as these here.
struct CarnivalCatchEventBotRemoteConfig {
  static inline std::string CarnivalCatchBotTypeWeights = "30,25,20,15,10";
  /// Minutes until a partner's points come; the upper end isn't reached.
  static inline std::string CarnivalCatchBotDelaysMin = "5,60,120,15,360";
  static inline std::string CarnivalCatchBotDelaysMax = "60,180,360,120,720";
  /// Minutes after the first hour in which a partner plays.
  static inline std::string CarnivalCatchBotCycleGapMin = "2,2,3,3,3";
  static inline std::string CarnivalCatchBotCycleGapMax = "10,10,10,15,15";
  /// Local hours; an end before the start lies in the next day.
  static inline std::string CarnivalCatchBotDailyStartTimes = "8,9,11,17,10";
  static inline std::string CarnivalCatchBotDailyEndTimes = "23,1,2,5,22";
  /// A partner brings so much of what the player has brought.
  static inline float CarnivalCatchBotPointUpdateMultiplierLimitMin = 0.9f,
                      CarnivalCatchBotPointUpdateMultiplierLimitMax = 1.05f;
  static inline int CarnivalCatchBotInviteCoolDownMinutes = 1;
  BOOST_DESCRIBE_CLASS(CarnivalCatchEventBotRemoteConfig, (),
                       (CarnivalCatchBotTypeWeights, CarnivalCatchBotDelaysMin, CarnivalCatchBotDelaysMax,
                        CarnivalCatchBotCycleGapMin, CarnivalCatchBotCycleGapMax, CarnivalCatchBotDailyStartTimes,
                        CarnivalCatchBotDailyEndTimes, CarnivalCatchBotPointUpdateMultiplierLimitMin,
                        CarnivalCatchBotPointUpdateMultiplierLimitMax, CarnivalCatchBotInviteCoolDownMinutes),
                       (), ())
};

}  // namespace Game
