/*
 * Fits the general tournament to the badge race. The base class gets its settings from `Remote`
 * and its fallback rewards from `DefaultFinishRewards`; both depend on the type of the current
 * race and on whether the multiplier booster is given for a time. Score updates and the player's
 * final rank go out as signals. `Reset` clears the tournament as well as the badges.
 */
#include "features/badge_race/badge_race_tournament_manager.h"

#include <algorithm>

#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/nullable_json_parser.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/data/register.h"
#include "features/badge_race/badge_race_data.h"
#include "features/badge_race/badge_race_signals.h"
#include "level/core/gameplay_signals.h"

namespace Game {

struct BadgeRaceTournamentRemoteConfig {
  static inline int BadgeRaceBotsAdvantageTimeInHours = 48;
  static inline std::string BadgeRaceTournamentBotRemoteJson, BadgeRaceTournamentBotCountsJson,
      BadgeRaceTournamentWeekdayFinishRewardsJson, BadgeRaceTournamentWeekdayFinishRewardsWMJson,
      BadgeRaceTournamentWeekendFinishRewardsJson, BadgeRaceTournamentWeekendFinishRewardsWMJson,
      BadgeRaceTournamentHoursJson, BadgeRaceTournamentBotBoostersJson;
  BOOST_DESCRIBE_CLASS(BadgeRaceTournamentRemoteConfig, (),
                       (BadgeRaceBotsAdvantageTimeInHours, BadgeRaceTournamentBotRemoteJson,
                        BadgeRaceTournamentBotCountsJson, BadgeRaceTournamentWeekdayFinishRewardsJson,
                        BadgeRaceTournamentWeekdayFinishRewardsWMJson, BadgeRaceTournamentWeekendFinishRewardsJson,
                        BadgeRaceTournamentWeekendFinishRewardsWMJson, BadgeRaceTournamentHoursJson,
                        BadgeRaceTournamentBotBoostersJson),
                       (), ())
};

// The described fields come from the template. As it is instantiated with this very type, static
// members in it aren't shared with other tournaments. The alias `Save` below means
// `BadgeRaceSaveData`, not this record.
struct BadgeRaceTournamentSaveData : TournamentSaveData<BadgeRaceTournamentSaveData> {
  BOOST_DESCRIBE_CLASS(BadgeRaceTournamentSaveData, (), (CurrentRank, Bots, IsStarted), (), ())
};

DATA_ASSET(BadgeRaceTournamentDefaultsSO)
REMOTE_CLASS(BadgeRaceTournamentRemoteConfig)
SAVED_CLASS(BadgeRaceTournamentSaveData)
COMPONENT(BadgeRaceTournamentManager)

using Config = BadgeRaceTournamentRemoteConfig;
using Engine::Dispatch;
using Save = BadgeRaceSaveData;

namespace {

// Whatever isn't `Weekday` is treated as a weekend race by the callers.
bool IsWeekday() { return Save::CurrentBadgeRaceConfigurationItem.badgeRaceType == BadgeRaceType::Weekday; }

}  // namespace

// Hands the base this race's own save record, and the same badge counter that `Reset` sets back.
BadgeRaceTournamentManager::BadgeRaceTournamentManager()
    : TournamentManagerBase(TournamentSave::Of<BadgeRaceTournamentSaveData>(), GlobalSaveData::Badge) {}

TournamentRemoteData BadgeRaceTournamentManager::Remote() const {
  // `DefaultFinishRewards` asks the same question, so remote and built-in rewards follow the same
  // choice and have to be changed together.
  const bool hasMultiplier = MultiplierBoosterManager::IsGivenForTime();
  const std::string& weekday = hasMultiplier ? Config::BadgeRaceTournamentWeekdayFinishRewardsWMJson
                                             : Config::BadgeRaceTournamentWeekdayFinishRewardsJson;
  const std::string& weekend = hasMultiplier ? Config::BadgeRaceTournamentWeekendFinishRewardsWMJson
                                             : Config::BadgeRaceTournamentWeekendFinishRewardsJson;
  // The values are matched by position, so their order has to be that of the fields in
  // `TournamentRemoteData`.
  return {Config::BadgeRaceBotsAdvantageTimeInHours,
          Save::CurrentBadgeRaceConfigurationItem.PeriodInDays(),
          Config::BadgeRaceTournamentBotRemoteJson,
          Config::BadgeRaceTournamentBotCountsJson,
          Config::BadgeRaceTournamentHoursJson,
          Config::BadgeRaceTournamentBotBoostersJson,
          IsWeekday() ? weekday : weekend};
}

const std::vector<ChestData>& BadgeRaceTournamentManager::DefaultFinishRewards(const TournamentDefaultsSO&) const {
  // Reads the typed pointer instead of the parameter, whose base type lacks the weekend and
  // multiplier lists. The inherited `finishRewards` serves as the weekday list without the
  // booster.
  const BadgeRaceTournamentDefaultsSO& all = *badgeRaceDefaults;
  if (MultiplierBoosterManager::IsGivenForTime())
    return IsWeekday() ? all.weekdayFinishRewardsWithMultiplierBooster
                       : all.weekendFinishRewardsWithMultiplierBooster;
  return IsWeekday() ? all.finishRewards : all.weekendFinishRewards;
}

// The mean of the race's steps, by how often such a bot plays at each.
float BadgeRaceTournamentManager::GetRandomizedMultiplier(BotType type) const {
  // With steps 1, 2, 3 and weights "0.5,0.3,0.2" the result is 0.5 + 0.6 + 0.6 = 1.7. The sum
  // isn't divided by the total weight, so the weights have to add up to 1 for a true mean.
  const auto& all = settings.botSessionData;
  const auto bot = std::find_if(all.begin(), all.end(), [&](const auto& day) { return day.botType == type; });
  // A bot type without session data gets 0.
  if (bot == all.end()) return 0;
  const std::vector<int> steps = Save::CurrentBadgeRaceConfigurationItem.MultiplierArray();
  // The weights are stored as a bare list, and the brackets turn it into a JSON array. Text that
  // can't be parsed becomes an empty list, which makes the mean 0.
  const auto weights = NullableJsonParser<std::vector<float>>::Parse("[" + bot->multiplierWeights + "]")
                           .value_or(std::vector<float>());
  float mean = 0;
  // Weights and steps are configured apart from each other, so the shorter list sets the limit and
  // the rest of the longer one is ignored.
  for (std::size_t i = 0; i < std::min(steps.size(), weights.size()); ++i)
    mean += weights[i] * static_cast<float>(steps[i]);
  return mean;
}

void BadgeRaceTournamentManager::BroadCastPlayerScoreUpdated() {
  Dispatch<BadgeRaceTournamentAttendantScoresUpdated>();
}

void BadgeRaceTournamentManager::Complete() { Dispatch<BadgeRaceTournamentCompleted>(GetPlayerRank()); }

void BadgeRaceTournamentManager::Reset() {
  TournamentManagerBase::Reset();
  // Comes after the base's reset, so that the record is written in its cleared form.
  SDK::SaveManager::SaveClass<BadgeRaceTournamentSaveData>();
  GlobalSaveData::Badge.Reset({DiffReason::badge_race_completed, DiffReasonAction::badge_race_completed, {}, {}});
}

}  // namespace Game
