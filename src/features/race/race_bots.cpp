/*
 * Creates the four opponents of a race and works out their points for a given moment. CreateBots
 * draws profile, name, first and last points once; after that nothing is random, as UpdateScore
 * reads the points off the clock and the curve of the bot's type. Scores can thus be worked out
 * again after a long pause, as long as the saved start, duration and bots stay the same.
 */
#include "features/race/race_bots.h"

#include <algorithm>

#include "app/avatar_manager.h"
#include "app/profile_save_data.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "sdk/core/bot_manager.h"
#include "ui/profile/profile_name.h"

namespace Game {

DATA_ASSET(RaceBotEaseSettings)

using Engine::Random;
using Save = RaceSaveData;

namespace {

// The order matters: a bot's place here gives its id, its lane and whether it gets a special
// profile.
constexpr RaceBotType Types[] = {RaceBotType::LateBoomer, RaceBotType::Casual, RaceBotType::RewardRunner,
                                 RaceBotType::Winner};

/// Some are worth a second look.
BotProfileType DrawSpecialProfile() {
  // A draw of 79 gives Rare, 80 gives VeryRare and 90 gives SpecialRare.
  const int drawn = Random::Shared().Range(0, 100);
  return drawn < 80 ? BotProfileType::Rare : drawn < 90 ? BotProfileType::VeryRare : BotProfileType::SpecialRare;
}

int DrawNewFace(BotProfileType profile, const std::vector<RaceBotInfo>& others) {
  constexpr int Tries = 30;
  const auto isTaken = [&](int face) {
    return face == ProfileSaveData::playerSpriteId ||
           std::any_of(others.begin(), others.end(), [&](const auto& bot) { return bot.profileAvatar == face; });
  };
  int face = AvatarManager::GetRandomAvatarConfig(profile).id;
  // After 30 more draws the last face is kept, taken or not, so a small set of avatars can't hold
  // up the loop.
  for (int i = 0; i < Tries && isTaken(face); ++i) face = AvatarManager::GetRandomAvatarConfig(profile).id;
  return face;
}

}  // namespace

RandomFactors RandomizedFactors::GetRandomFactors(RaceBotType type) const {
  switch (type) {
    case RaceBotType::Loser:
      return {loserMin, loserMax};
    case RaceBotType::LateBoomer:
      return {lBoomerMin, lBoomerMax};
    case RaceBotType::Casual:
      return {casualMin, casualMax};
    case RaceBotType::RewardRunner:
      return {rRunnerMin, rRunnerMax};
    case RaceBotType::Winner:
      return {winnerMin, winnerMax};
  }
  return {};
}

std::vector<RaceBotInfo> RaceBotManager::CreateBots(int firstId, const RandomizedFactors& initialPoints,
                                                    const RandomizedFactors& targetPercents, int target) {
  const int specialCount = Random::Shared().Range(1, 4);
  std::vector<RaceBotInfo> bots;
  const auto isTaken = [&](const std::string& name) {
    return std::any_of(bots.begin(), bots.end(), [&](const auto& bot) { return bot.playerName == name; });
  };
  for (const RaceBotType type : Types) {
    const int i = static_cast<int>(bots.size());
    // The special profiles go to the front of Types, so LateBoomer gets one before Winner does.
    const BotProfileType profile = i < specialCount ? DrawSpecialProfile() : BotProfileType::Normal;
    RaceBotInfo bot;
    bot.id = firstId + i;
    bot.spriteIndex = i + 1;
    bot.isPlayer = false;
    bot.botType = type;
    bot.playerName = UI::ProfileName::Shorten(SDK::BotManager::GetNewBotName(isTaken));
    bot.profileFrame = AvatarManager::GetRandomFrameConfig(profile).id;
    bot.profileAvatar = DrawNewFace(profile, bots);
    bot.initialPoint = Engine::RoundToInt(initialPoints.GetRandomFactors(type).GetRandomized());
    // The factors are percents: 40 with a target of 10 makes a share of 0.4 and 4 points.
    const float share = targetPercents.GetRandomFactors(type).GetRandomized() / 100;
    bot.targetPoint = Engine::RoundToInt(share * static_cast<float>(target));
    bot.point = static_cast<float>(bot.initialPoint);
    bots.push_back(std::move(bot));
  }
  return bots;
}

void RaceBotManager::UpdateBotScores(Engine::DateTime now) const {
  for (RaceBotInfo& bot : Save::bots) UpdateScore(bot, now);
}

void RaceBotManager::UpdateScore(RaceBotInfo& bot, Engine::DateTime now) const {
  const auto* curve = curves.RaceBotTypeEasePairs.Find(bot.botType);
  // Without a curve the bot keeps its points. A duration of 0 would divide by zero below.
  if (!curve || Save::raceDurationInSeconds <= 0) return;
  const double time = (now - Save::raceStartDate).TotalSeconds() / Save::raceDurationInSeconds;
  // The time may be below 0 or above 1 when the clock is outside the race; only the curve's answer
  // is limited. From 0 to 10 points, 0.34 of the way gives 3.
  const float way = std::clamp(curve->At(static_cast<float>(time)), 0.0f, 1.0f);
  const auto first = static_cast<float>(bot.initialPoint), last = static_cast<float>(bot.targetPoint);
  // The min matters for a bot that starts above its last points: it stands at those from the
  // beginning.
  bot.point = std::min(static_cast<float>(Engine::RoundToInt(first + (last - first) * way)), last);
  // The arrival is the moment of the first update that sees the target reached, and later updates
  // keep it while the score holds.
  if (bot.Score() < Save::targetProgress)
    bot.finishTime = Engine::DateTime::Min;  // also again, after a clock that was ahead
  else if (!bot.HasFinished())
    bot.finishTime = now;
}

}  // namespace Game
