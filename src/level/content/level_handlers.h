#pragma once

#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/event.h"
#include "engine/core/owner.h"

namespace Game {

struct ProgressSignalMeta;

/// Knows which levels of one game type the player will need soon.
class ALevelHandler : public Engine::Owner {
 public:
  virtual ~ALevelHandler() = default;
  virtual Game::GameBaseType GameBaseType() const = 0;
  virtual std::vector<std::string> GetLevelIds() const = 0;
  virtual void SubscribeToGameEvents() = 0;

  /// The player's progress asks for more.
  Engine::Event<> LevelDownloadRequested;
};

class StoryBasedLevelHandler : public ALevelHandler {
 public:
  Game::GameBaseType GameBaseType() const override { return Game::GameBaseType::StoryBased; }
  std::vector<std::string> GetLevelIds() const override;
  void SubscribeToGameEvents() override;

 private:
  void OnProgressEarned(const ProgressSignalMeta& progress);
};

/// Has the first levels of the league ready before the story is over.
class SeatLeagueLevelHandler : public ALevelHandler {
 public:
  Game::GameBaseType GameBaseType() const override { return Game::GameBaseType::SeatLeague; }
  std::vector<std::string> GetLevelIds() const override;
  void SubscribeToGameEvents() override;
};

/// Today's level.
class DailyChallengeHandler : public ALevelHandler {
 public:
  Game::GameBaseType GameBaseType() const override { return Game::GameBaseType::DailyChallenge; }
  std::vector<std::string> GetLevelIds() const override;
  void SubscribeToGameEvents() override;
};

/// The episodes of the series that were bought and not completed.
class SeriesBasedLevelHandler : public ALevelHandler {
 public:
  Game::GameBaseType GameBaseType() const override { return Game::GameBaseType::SeriesBased; }
  std::vector<std::string> GetLevelIds() const override;
  void SubscribeToGameEvents() override;
};

}  // namespace Game
