/*
 * Ranks the player among simulated rivals until a finish date. Initialize makes the bots or takes
 * them from the save, gives them controllers that earn points for the time gone by, and puts them
 * into one list with the player. UpdateAttendants sorts that list and writes the ranks to the
 * save; it runs once a minute, on earned progress, on regained focus and after a score set from
 * the debug panel. Attendants refer to the saved records and the live score instead of copying
 * them, so Reset drops the attendants before it clears the bots.
 */
#include "events/tournament/tournament_manager.h"

#include <algorithm>
#include <set>

#include "app/app_log.h"
#include "app/avatar_manager.h"
#include "app/global_save_data.h"
#include "app/nullable_json_parser.h"
#include "app/profile_save_data.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "engine/core/application.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "sdk/core/bot_manager.h"
#include "ui/profile/profile_name.h"

namespace Game {

DATA_ASSET(TournamentDefaultsSO)

using Engine::DateTime;
using Engine::Random;
using Engine::TimeSpan;

namespace {

constexpr int PlayerId = 100;
/// A new player comes in behind these.
constexpr int FirstPlayerPlace = 3;

// Reads the score through a reference, so points that the player earns count in the next sort
// without a new attendant.
class TournamentPlayer : public TournamentAttendantBase {
 public:
  TournamentPlayer(int rank, const TemporaryProgressItem& score) : TournamentAttendantBase(rank), score(score) {}
  bool IsPlayer() const override { return true; }
  int Score() const override { return static_cast<int>(score.Amount()); }
  TournamentAttendantVisualData VisualData() const override {
    return {PlayerId, ProfileSaveData::playerFrameId, ProfileSaveData::playerSpriteId,
            ProfileSaveData::ShownName()};
  }

 private:
  const TemporaryProgressItem& score;
};

// Refers to the record in the save, which has to outlive it. Rank is a copy that UpdateAttendants
// keeps equal to the saved one.
class TournamentBot : public TournamentAttendantBase {
 public:
  explicit TournamentBot(const TournamentBotSaveData& save) : TournamentAttendantBase(save.rank), save(save) {}
  bool IsPlayer() const override { return false; }
  int Score() const override { return static_cast<int>(save.score); }
  TournamentAttendantVisualData VisualData() const override {
    return {save.id, save.frameId, save.avatarId, save.name};
  }

 private:
  const TournamentBotSaveData& save;
};

/// Those who play more have rarer pictures.
BotProfileType DrawProfileType(BotType type) {
  // One draw is held against the limits of the type: 20 gives Normal for a Medium bot, but
  // VeryRare for a SuperHard one.
  const int drawn = Random::Shared().Range(0, 100);
  switch (type) {
    case BotType::Zombie:
    case BotType::Easy:
      return drawn < 70 ? BotProfileType::Normal : BotProfileType::Rare;
    case BotType::Medium:
      return drawn < 25 ? BotProfileType::Normal : BotProfileType::Rare;
    case BotType::Hard:
      return BotProfileType::Rare;
    case BotType::SuperHard:
      return drawn < 10   ? BotProfileType::Rare
             : drawn < 30 ? BotProfileType::VeryRare
                          : BotProfileType::SpecialRare;
  }
  return BotProfileType::Default;
}

/// A slip in a remote value would stop the game for minutes.
constexpr int MostBotsOfAType = 100;

// A text that doesn't parse, or that holds an empty list, leaves the setting as it was.
template <class T>
void Replace(std::vector<T>& setting, const std::string& json) {
  if (auto remote = NullableJsonParser<std::vector<T>>::Parse(json); remote && !remote->empty())
    setting = std::move(*remote);
}

}  // namespace

void TournamentManagerBase::OnCreate() {
  // The application has added the progress before.
  Listen<ProgressEarned>([this](const ProgressSignalMeta& progress) {
    // Before Initialize and after Reset there is nobody to rank.
    if (progress.progressItemType != score.ItemType() || attendants.empty()) return;
    UpdateAttendants();
    save.Save();
  });
  Listen<UpdateBotFromCheat>(&TournamentManagerBase::OnBotScoreSet);
  Listen<Engine::ApplicationFocus>([this](bool gained) {
    if (gained) UpdateBotScores();
  });
}

void TournamentManagerBase::OnRemoteConfigLoaded() {
  const TournamentRemoteData remote = Remote();
  // Starting from the shipped values drops whatever an earlier load had put in their place.
  settings = Defaults() ? *Defaults() : TournamentDefaultsSO{};
  if (remote.botsAdvantageTimeInHours >= 1) settings.botsAdvantageTimeInHours = remote.botsAdvantageTimeInHours;
  Replace(settings.botSessionData, remote.botSessionJson);
  Replace(settings.botCounts, remote.botCountsJson);
  // CreateBots loops up to these numbers: 500 becomes 100, and -2 becomes 0.
  for (int& count : settings.botCounts) count = std::clamp(count, 0, MostBotsOfAType);
  Replace(settings.activeHours, remote.hoursJson);
  if (auto boosters = NullableJsonParser<TournamentBotBoosterData>::Parse(remote.botBoostersJson))
    settings.botBoosters = std::move(*boosters);
  ChooseLengthAndRewards(remote);
}

// A race at the weekend may last longer than one in the week, and pay more.
void TournamentManagerBase::ChooseLengthAndRewards(const TournamentRemoteData& remote) {
  // Reads the shipped values again, because settings may still hold the length and rewards of an
  // earlier remote answer. Without this, an answer that is now empty would leave the old ones in
  // force.
  const TournamentDefaultsSO shipped = Defaults() ? *Defaults() : TournamentDefaultsSO{};
  settings.periodInDays = remote.periodInDays >= 1 ? remote.periodInDays : shipped.periodInDays;
  settings.finishRewards = DefaultFinishRewards(shipped);
  Replace(settings.finishRewards, remote.finishRewardsJson);
}

// A factor, so 1 changes nothing: that is the answer below the active level and for a type that
// isn't listed. The first entry of a type counts.
float TournamentManagerBase::BoosterOf(BotType type) const {
  if (GlobalSaveData::Level.Amount() < settings.botBoosters.activeLevel) return 1;
  for (const TournamentBotBooster& booster : settings.botBoosters.botsBoostersInfo)
    if (booster.botType == type) return booster.multBooster;
  return 1;
}

// The beginning

void TournamentManagerBase::Initialize(DateTime to) {
  // Comes before CreateBots, which works out the start of the tournament from the period.
  ChooseLengthAndRewards(Remote());
  finishDate = to;
  save.isStarted = true;
  // Asked before CreateBots fills the map, since PlaceAttendants needs the answer afterwards.
  const bool isNew = save.bots.empty();
  if (isNew) CreateBots(to);
  botControllers.clear();
  botControllers.reserve(save.bots.size());
  // A bot whose type has no session data gets no controller: it is still ranked, but LetBotsPlay
  // passes it over.
  for (auto& [id, bot] : save.bots)
    if (const auto* day = SessionDataOf(bot.botType))
      botControllers.emplace_back(bot, *day, settings.activeHours, *this);
  PlaceAttendants(isNew);
  LetBotsPlay();
  UpdateAttendants();
  // Set before the loop starts, because PlayOn runs only while this holds. The old loop is stopped
  // first, so a second Initialize doesn't leave two of them ticking.
  isActive = true;
  playing.Stop();
  playing = StartTask(PlayOn());
  save.Save();
}

void TournamentManagerBase::CreateBots(DateTime finish) {
  const DateTime now = TimeManager::GetUtcTime();
  // The start is the finish less the period. With 7 days and a finish 5 days from now, 2 days have
  // elapsed, and an advantage of 8 hours gives a head start of 28800 seconds. One hour after the
  // start it would be only 3600.
  const TimeSpan elapsed = now - finish.AddDays(-settings.periodInDays);
  const double most = std::min(settings.botsAdvantageTimeInHours * 3600.0, elapsed.TotalSeconds());
  // At least 1, so the range drawn from below isn't empty or reversed when the start is now or
  // still ahead.
  const int headStart = std::max(1, static_cast<int>(most));
  // Begins with the player's own picture, so that it counts as used already.
  std::set<int> faces{ProfileSaveData::playerSpriteId};
  std::set<std::string> names;
  const auto isTaken = [&](const std::string& name) { return names.contains(name); };
  for (std::size_t type = 0; type < settings.botCounts.size(); ++type) {
    const auto botType = static_cast<BotType>(type);
    // Drawn once for each type, so its bots share one kind of profile.
    const BotProfileType profile = DrawProfileType(botType);
    for (int i = 0; i < settings.botCounts[type]; ++i) {
      TournamentBotSaveData bot;
      bot.id = static_cast<int>(save.bots.size());
      bot.avatarId = AvatarManager::GetNewAvatar(profile, faces);
      bot.frameId = AvatarManager::GetRandomFrameConfig(profile).id;
      bot.name = UI::ProfileName::Shorten(SDK::BotManager::GetNewBotName(isTaken));
      // The shortened name is remembered, as that is what the next bot's name is compared with.
      names.insert(bot.name);
      bot.botType = botType;
      bot.score = static_cast<float>(TournamentBotStartScore());
      // Sets the bot's clock back by a random part of the head start; the first LetBotsPlay then
      // has that time to catch up on.
      bot.lastUpdateDate = now.AddSeconds(-Random::Shared().Range(0, headStart));
      save.bots.Set(bot.id, std::move(bot));
    }
  }
}

void TournamentManagerBase::PlaceAttendants(bool isNew) {
  attendants.clear();
  for (const auto& [id, bot] : save.bots) attendants.push_back(std::make_shared<TournamentBot>(bot));
  const int bots = static_cast<int>(attendants.size());
  if (bots == 0) AppLog::Error("Attendants count is 0", "Initialize");
  // An index, not a rank: a saved rank of 5 means index 4, with four bots in front. The clamp
  // below keeps it within the list if there are fewer bots or no rank is saved.
  const int place = isNew ? Random::Shared().Range(FirstPlayerPlace, bots) : save.currentRank - 1;
  attendants.insert(attendants.begin() + std::clamp(place, 0, bots),
                    std::make_shared<TournamentPlayer>(save.currentRank, score));
  // New attendants need distinct ranks before the first sort, which settles equal scores by rank.
  // Saved ones bring theirs along.
  if (isNew)
    for (int rank = 0; const auto& attendant : attendants) attendant->Rank = ++rank;
}

const TournamentBotSessionData* TournamentManagerBase::SessionDataOf(BotType type) const {
  const auto& all = settings.botSessionData;
  // Searches from the back, so the last entry counts if a type is listed twice.
  const auto found = std::find_if(all.rbegin(), all.rend(), [&](const auto& day) { return day.botType == type; });
  return found == all.rend() ? nullptr : &*found;
}

// As time goes by

void TournamentManagerBase::LetBotsPlay() {
  // Nobody earns points for time after the finish, even if the game is opened days later.
  const DateTime until = std::min(TimeManager::GetUtcTime(), finishDate);
  for (TournamentBotScoreController& bot : botControllers) bot.CalculateScoreSinceLastUpdate(until);
}

// So that buttons, too, show the rank that the player has by now.
Engine::Task<> TournamentManagerBase::PlayOn() {
  while (isActive) {
    co_await Engine::UnscaledSeconds(60);
    // Finish may have come during the wait; UpdateBotScores checks for that itself.
    UpdateBotScores();
  }
}

void TournamentManagerBase::UpdateBotScores() {
  if (!isActive) return;
  LetBotsPlay();
  UpdateAttendants();
}

// Sorts by falling score, and on a tie whoever was ahead stays ahead: a bot of rank 5 that reaches
// the 30 points of rank 4 remains fifth until it has 31. The new ranks go into the saved data, but
// writing that out is left to the callers.
void TournamentManagerBase::UpdateAttendants() {
  std::stable_sort(attendants.begin(), attendants.end(), [](const auto& a, const auto& b) {
    return a->Score() != b->Score() ? a->Score() > b->Score() : a->Rank < b->Rank;
  });
  for (int rank = 0; const auto& attendant : attendants) {
    attendant->Rank = ++rank;
    if (attendant->IsPlayer())
      save.currentRank = rank;
    else if (auto* bot = save.bots.Find(attendant->VisualData().id))
      bot->rank = rank;
  }
  BroadCastPlayerScoreUpdated();
}

void TournamentManagerBase::CorrectFinishDate(DateTime to) {
  const DateTime now = TimeManager::GetUtcTime();
  finishDate = to;
  // Only dates that lie in the future move back to now; the others keep the time that their bots
  // have yet to play.
  for (auto& [id, bot] : save.bots) bot.lastUpdateDate = std::min(bot.lastUpdateDate, now);
  save.Save();
  BroadCastPlayerScoreUpdated();  // whoever shows the time that is left shows another one now
}

// The index counts from 0 in the current order, so 0 is the leader. The new score is followed by a
// ranking, after which the same index may mean somebody else.
void TournamentManagerBase::OnBotScoreSet(int index, int to) {
  if (!isActive || index < 0 || index >= static_cast<int>(attendants.size())) return;
  if (auto* bot = save.bots.Find(attendants[index]->VisualData().id)) bot->score = static_cast<float>(to);
  UpdateBotScores();
}

// The end

void TournamentManagerBase::Finish() {
  // Attendants and bots are kept for the screens that show the result. The loop in PlayOn ends
  // when it next wakes.
  isActive = save.isStarted = false;
  save.Save();
}

void TournamentManagerBase::Reset() {
  isActive = save.isStarted = false;
  botControllers.clear();
  attendants.clear();
  save.bots.Clear();
  save.currentRank = 0;
}

// Rank 1 is entry 0; with three rewards, rank 4 gets null. The pointer leads into the settings, so
// it must not be kept across a new choice of rewards.
const ChestData* TournamentManagerBase::GetRewardByRank(int rank) const {
  const auto& rewards = settings.finishRewards;
  return rank >= 1 && rank <= static_cast<int>(rewards.size()) ? &rewards[rank - 1] : nullptr;
}

int TournamentManagerBase::GetCurrentScore() const { return static_cast<int>(score.Amount()); }

// Looks through the whole list, so the answer also holds when the player's live score has changed
// since the last ranking. It is 0 if there is nobody.
int TournamentManagerBase::GetHighestScore() const {
  int highest = 0;
  for (const auto& attendant : attendants) highest = std::max(highest, attendant->Score());
  return highest;
}

}  // namespace Game

namespace Engine {
// The one instantiation that the extern template in the header relies on.
template const RecordType& RecordOf<Game::TournamentManagerBase>();
}  // namespace Engine
