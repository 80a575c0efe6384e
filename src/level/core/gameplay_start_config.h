#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/game_types.h"

namespace Game {

struct StagedBasedLevelProperties;

/// How a level is to be started. The application keeps the one of the level in play; a retry and the next level
/// use the same object with changed fields.
class GameplayStartConfig {
 public:
  /// Tags of a start that takes up an interrupted level: after a crash, and after the player had left it paused.
  static constexpr const char *StartFromCrash = "crash_save", *StartFromWithoutCrash = "safe_save";

  struct Options {
    std::string startedFrom;
    bool isRetry = false;
    /// The start needs a life.
    bool useHealth = false;
    bool withBonusLifeBooster = false, withAutoSeatBooster = false;
  };

  virtual ~GameplayStartConfig() = default;

  virtual GameBaseType GetGameBaseType() const { return GameBaseType::StoryBased; }

  /// Where the start came from. Tells also whether an interrupted level is taken up.
  const std::string& StartedFrom() const { return startedFrom; }
  void SetStartedFrom(std::string to);
  bool IsGameStartedFromSave() const { return startedFromSave; }

  bool isRetry = false, useHealth = false;
  bool isGameStartedWithBonusLifeBooster = false;
  virtual bool IsGameStartedWithAutoSeatBooster() const { return withAutoSeat; }
  /// Those that were chosen for this start.
  void TakeBoosters(const std::vector<BoosterType>& chosen);
  void ForgetBoosters() { isGameStartedWithBonusLifeBooster = withAutoSeat = false; }

  /// The level runs with the multiplier booster.
  bool IsGameStartWithMultipleBooster() const { return withMultiplier; }
  /// Looks anew: a level from a save gets what it was started with, any other what is active now.
  void SetMultiplierBoosterAgain();

 protected:
  /// `SetMultiplierBoosterAgain` belongs to the end of the making, when the class is complete: see
  /// `MakeStartConfig`.
  explicit GameplayStartConfig(const Options& options);

  virtual bool GetMultiplierFromSave() const { return IsMultiplierActiveNow(); }
  /// Remembers it for a later resume.
  virtual void SetSavedMultiplierBoosterState(bool) {}
  static bool IsMultiplierActiveNow();

  bool withAutoSeat = false;

 private:
  std::string startedFrom;
  bool startedFromSave = false, withMultiplier = false;
};

class StoryBasedTutorialGameplayStartConfig : public GameplayStartConfig {
 public:
  explicit StoryBasedTutorialGameplayStartConfig(const Options& options) : GameplayStartConfig(options) {}
  GameBaseType GetGameBaseType() const override { return GameBaseType::StoryBasedTutorial; }
};

/// For levels that may have several boards. The auto-seat of the start counts on the first of them only, which the
/// running stage knows.
class StagedBasedGameplayStartConfig : public GameplayStartConfig {
 public:
  bool IsGameStartedWithAutoSeatBooster() const override;
  std::weak_ptr<StagedBasedLevelProperties> stageLevelProperties;

 protected:
  using GameplayStartConfig::GameplayStartConfig;
};

class StoryGameplayStartConfig : public StagedBasedGameplayStartConfig {
 public:
  explicit StoryGameplayStartConfig(const Options& options) : StagedBasedGameplayStartConfig(options) {}

 protected:
  bool GetMultiplierFromSave() const override;
  void SetSavedMultiplierBoosterState(bool to) override;
};

class SeatLeagueGameplayStartConfig : public StagedBasedGameplayStartConfig {
 public:
  explicit SeatLeagueGameplayStartConfig(const Options& options) : StagedBasedGameplayStartConfig(options) {}
  GameBaseType GetGameBaseType() const override { return GameBaseType::SeatLeague; }

 protected:
  bool GetMultiplierFromSave() const override;
  void SetSavedMultiplierBoosterState(bool to) override;
};

/// The only way to make one: `MakeStartConfig<StoryGameplayStartConfig>({.startedFrom = "home_panel"})`.
template <class T, class... Args>
std::shared_ptr<T> MakeStartConfig(Args&&... args) {
  auto config = std::make_shared<T>(std::forward<Args>(args)...);
  config->SetMultiplierBoosterAgain();
  return config;
}

}  // namespace Game
