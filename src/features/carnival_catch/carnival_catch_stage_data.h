#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/data/ordered_map.h"
#include "engine/data/record.h"
#include "features/carnival_catch/carnival_catch_partners.h"

namespace Game {

/// What a press can catch. The golden egg is `High1`; the silver one, `High2`, comes only to a super press.
NAMED_ENUM(ToyTypes, Free = 0, Bonus = 1, Low1 = 2, Low2 = 3, Medium1 = 4, Medium2 = 5, High1 = 6, High2 = 7)

/// Worth points: neither free presses nor a super press.
constexpr bool HasPoints(ToyTypes toy) { return toy >= ToyTypes::Low1; }
constexpr bool IsLow(ToyTypes toy) { return toy == ToyTypes::Low1 || toy == ToyTypes::Low2; }

/// What was done with one multiplier.
struct PerMultiplierStats {
  int TotalUsedToken = 0, TotalButtonClicks = 0;
  Engine::OrderedMap<std::string, int> CollectedItemDetail;
  BOOST_DESCRIBE_CLASS(PerMultiplierStats, (), (TotalUsedToken, TotalButtonClicks, CollectedItemDetail), (), ())
};
JSON_NAMES(PerMultiplierStats, "total_used_token", "total_button_clicks", "collected_item_detail")

struct CarnivalCatchStatsPerMultiplierData {
  /// "x1", "x5" …
  Engine::OrderedMap<std::string, PerMultiplierStats> Multipliers;
  BOOST_DESCRIBE_CLASS(CarnivalCatchStatsPerMultiplierData, (), (Multipliers), (), ())
};
JSON_NAMES(CarnivalCatchStatsPerMultiplierData, "multipliers")

/// What the player did on a machine, as analytics want to know it.
struct CarnivalCatchSingleStageEventData {
  /// "reward_1" to "reward_3": on the way to which prize.
  Engine::OrderedMap<std::string, CarnivalCatchStatsPerMultiplierData> Rewards;

  CarnivalCatchSingleStageEventData() = default;
  /// With a zero for everything that can happen.
  explicit CarnivalCatchSingleStageEventData(const std::vector<int>& multipliers);
  void AddCatch(int prizesWon, int multiplier, ToyTypes toy, int clicks, int tickets);
  int TotalButtonClicked() const;
  int TotalTokensUsed() const;
  BOOST_DESCRIBE_CLASS(CarnivalCatchSingleStageEventData, (), (Rewards), (), ())
};
JSON_NAMES(CarnivalCatchSingleStageEventData, "rewards")

/// A piggy, and the machine that fills it.
struct CarnivalCatchSingleStageData {
  int playerPoints = 0, botPoints = 0;
  /// The partner has brought them, and the player hasn't seen it yet.
  int botPointsToAdd = 0;
  int currentMultiplierIndex = 0;
  /// Paid presses since the last golden egg, green eggs in a row, super presses since the last silver egg.
  int goldCounter = 0, greenCounter = 0, platinumCounter = 0;
  /// The next press is a super press.
  bool isBonusActive = false;
  int freeAmount = 0;
  int collectedPrizeCount = 0;
  CarnivalCatchCoopBotInfo BotInfo;
  /// By the player; else the partner asked.
  bool isBotInvited = false;
  CarnivalCatchSingleStageEventData singleStageEventData;

  int TotalPoints() const { return playerPoints + botPoints; }
  bool IsPaid() const { return !isBonusActive && freeAmount < 1; }
  std::string InviteState() const { return isBotInvited ? "sent_invite" : "accept_invite"; }
  BOOST_DESCRIBE_CLASS(CarnivalCatchSingleStageData, (),
                       (playerPoints, botPoints, botPointsToAdd, currentMultiplierIndex, goldCounter, greenCounter,
                        platinumCounter, isBonusActive, freeAmount, collectedPrizeCount, BotInfo, isBotInvited,
                        singleStageEventData),
                       (), ())
};

/// The piggies of a cycle, one for each partner, in the order in which they came.
struct CarnivalCatchStageData {
  static constexpr int PiggyCount = 4;

  std::vector<CarnivalCatchSingleStageData> singleStageDataList;
  /// A colour for each place, drawn once in a cycle.
  std::vector<int> piggyColorIndex;

  int MatchCount() const { return static_cast<int>(singleStageDataList.size()); }
  bool IsFull() const { return MatchCount() >= PiggyCount; }
  BOOST_DESCRIBE_CLASS(CarnivalCatchStageData, (), (singleStageDataList, piggyColorIndex), (), ())
};

}  // namespace Game
