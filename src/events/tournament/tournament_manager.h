#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "economy/chests.h"
#include "engine/core/component.h"
#include "engine/data/data_asset.h"
#include "engine/data/ordered_map.h"
#include "events/tournament/tournament_bots.h"
#include "sdk/core/save_manager.h"

namespace Game {

class TemporaryProgressItem;

/// How somebody appears in the standings.
struct TournamentAttendantVisualData {
  int id = 0, frameId = 0, avatarId = 0;
  std::string name;
};

/// Somebody who is ranked.
class TournamentAttendantBase {
 public:
  explicit TournamentAttendantBase(int rank) : Rank(rank) {}
  virtual ~TournamentAttendantBase() = default;
  virtual bool IsPlayer() const = 0;
  virtual TournamentAttendantVisualData VisualData() const = 0;
  virtual int Score() const = 0;
  int Rank;
};

/// Settings of a tournament, as they ship with the game.
struct TournamentDefaultsSO {
  /// New bots have played up to so many hours when the player comes.
  int botsAdvantageTimeInHours = 8;
  int periodInDays = 7;
  std::vector<TournamentBotSessionData> botSessionData;
  /// How many there are of each type, by its number.
  std::vector<int> botCounts;
  std::vector<int> activeHours;
  TournamentBotBoosterData botBoosters;
  /// The first for the winner; who comes behind the last gets nothing.
  std::vector<ChestData> finishRewards, finishRewardsWithMultiplier;
  BOOST_DESCRIBE_CLASS(TournamentDefaultsSO, (),
                       (botsAdvantageTimeInHours, periodInDays, botSessionData, botCounts, activeHours, botBoosters,
                        finishRewards, finishRewardsWithMultiplier),
                       (), ())
};

/// The same from outside, as JSON texts. What is empty there is taken from the defaults.
struct TournamentRemoteData {
  int botsAdvantageTimeInHours = 0, periodInDays = 0;
  std::string botSessionJson, botCountsJson, hoursJson, botBoostersJson, finishRewardsJson;
};

/// What is saved of a tournament, in a class of its own for each.
template <class Tournament>
struct TournamentSaveData {
  static inline int CurrentRank = 0;
  static inline bool IsStarted = false;
  static inline Engine::OrderedMap<int, TournamentBotSaveData> Bots;
};

/// The saved class of whichever tournament it is.
struct TournamentSave {
  template <class Data>
  static TournamentSave Of() {
    return {Data::CurrentRank, Data::IsStarted, Data::Bots, [] { SDK::SaveManager::SaveClass<Data>(); }};
  }
  int& currentRank;
  bool& isStarted;
  Engine::OrderedMap<int, TournamentBotSaveData>& bots;
  void (*Save)();
};

/// A ranking of the player among bots. Its feature says when it begins and ends:
/// `OnRemoteConfigLoaded`, `Initialize`, any number of `UpdateBotScores`, `Finish`, `Reset`. Between the last two
/// the standings can still be read.
class TournamentManagerBase : public Engine::Component, public IBotMultiplierRandomizer {
 public:
  using Attendants = std::vector<std::shared_ptr<TournamentAttendantBase>>;

  void OnRemoteConfigLoaded();
  /// Begins a tournament, or goes on with the saved one.
  void Initialize(Engine::DateTime finishDate);
  void UpdateBotScores();
  /// The clock was wrong: it ends at another time, and bots that have played in the future go on from now.
  void CorrectFinishDate(Engine::DateTime to);
  void Finish();
  /// Tells that the player has seen the end.
  virtual void Complete() = 0;
  virtual void Reset();

  bool IsActive() const { return isActive; }
  /// In the order of their ranks.
  const Attendants& GetAttendants() const { return attendants; }
  int GetPlayerRank() const { return save.currentRank; }
  const std::vector<ChestData>& TournamentFinishRewards() const { return settings.finishRewards; }
  /// None for a rank that earns nothing.
  const ChestData* GetRewardByRank(int rank) const;
  const ChestData* GetCurrentReward() const { return GetRewardByRank(GetPlayerRank()); }
  bool HasPlayerReward() const { return GetCurrentReward() != nullptr; }
  int GetCurrentScore() const;
  int GetHighestScore() const;

 protected:
  TournamentManagerBase(const TournamentSave& save, TemporaryProgressItem& score) : save(save), score(score) {}
  void OnCreate() override;

  /// Asked at the start of the game, and again for length and rewards when a tournament begins or goes on.
  virtual TournamentRemoteData Remote() const = 0;
  /// For who ships more than the usual settings.
  virtual const TournamentDefaultsSO* Defaults() const { return defaults; }
  /// Which of the shipped rewards count.
  virtual const std::vector<ChestData>& DefaultFinishRewards(const TournamentDefaultsSO& defaults) const {
    return defaults.finishRewards;
  }
  /// Of a new bot.
  virtual int TournamentBotStartScore() const { return 0; }
  /// After every ranking.
  virtual void BroadCastPlayerScoreUpdated() = 0;

  /// What makes such a bot stronger, for who gives it to them as their `MultiplierBoosterEffect`.
  float BoosterOf(BotType type) const;

  TournamentDefaultsSO settings;

 private:
  void ChooseLengthAndRewards(const TournamentRemoteData& remote);
  void CreateBots(Engine::DateTime finishDate);
  void PlaceAttendants(bool isNew);
  void LetBotsPlay();
  Engine::Task<> PlayOn();
  void UpdateAttendants();
  void OnBotScoreSet(int index, int to);
  const TournamentBotSessionData* SessionDataOf(BotType type) const;

  TournamentSave save;
  TemporaryProgressItem& score;
  const TournamentDefaultsSO* defaults = nullptr;
  std::vector<TournamentBotScoreController> botControllers;
  Attendants attendants;
  Engine::DateTime finishDate;
  bool isActive = false;
  Engine::Routine playing;
  BOOST_DESCRIBE_CLASS(TournamentManagerBase, (), (), (), (defaults))
};

}  // namespace Game

namespace Engine {
extern template const RecordType& RecordOf<Game::TournamentManagerBase>();
}  // namespace Engine
