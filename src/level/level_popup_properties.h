#pragma once

#include <memory>
#include <string>

#include "app/game_types.h"
#include "engine/core/date_time.h"
#include "ui/frame/screen_properties.h"

namespace Game {
class GameplayStartConfig;
class IPlayOnConfigProvider;
}  // namespace Game

namespace UI {

/// What the popups around a level are opened with.

struct PreLevelPopupProperties : WindowProperties {
  Game::GameBaseType gameBaseType = Game::GameBaseType::StoryBased;
  /// After a level that was lost and given up.
  bool isOnFail = false;
  /// An episode of a series.
  std::shared_ptr<Game::GameplayStartConfig> seriesStartConfig;
  bool isNextLevel = false;
  /// A day of the daily challenge.
  Engine::DateTime dailyChallengeLevelDate = Engine::DateTime::Unset;
};

/// Of all popups after a won level.
struct ALevelSuccessProperties : WindowProperties {};

struct LevelSuccessStoryProperties : ALevelSuccessProperties {
  int rewardGoldAmount = 0;
  /// What watching an advertisement makes of it.
  int rewardedGoldMultiplier = 1;
  Game::LevelDifficulty levelDifficulty = Game::LevelDifficulty::Normal;
  std::string levelId;
  int levelIndex = 0;
  int winProgressAmount = 0;
};

/// An episode was won. The rest is how things stood before it.
struct LevelSuccessSerieProperties : ALevelSuccessProperties {
  std::string serieId, episodeId;
  int completedEpisodeCountOnCurrentSerie = 0;
  bool isEpisodeAlreadyCompleted = false;
};

struct CommonFinishFailPopupProperties : WindowProperties {
  Game::GameBaseType gameBaseType = Game::GameBaseType::StoryBased;
  /// Which variant of the popup.
  ScreenId screenId = ScreenId::FinishFailPopup;
  std::shared_ptr<Game::IPlayOnConfigProvider> configProvider;
};

struct BoosterUnlockedPopupProperties : WindowProperties {
  Game::BoosterType boosterType = Game::BoosterType::None;
};

struct HomePanelProperties : PanelProperties {
  Game::ReturnToMenuState state = Game::ReturnToMenuState::Loading;
};

}  // namespace UI
