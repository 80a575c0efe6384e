#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "app/game_types.h"
#include "app/screen_id.h"
#include "ui/frame/screen_properties.h"

namespace Game {
class IPlayOnConfigProvider;
}  // namespace Game

namespace UI {

/// What the popups around a level are opened with.

/// A term, and what is filled in.
struct CardText {
  std::string term;
  std::vector<std::pair<std::string, std::string>> parameters;
};

/// What the popup before a level says of it, and what its button starts. Every kind of level beside the story and
/// the league has its own.
class PreLevelCard {
 public:
  virtual ~PreLevelCard() = default;
  /// With the helpers that were chosen.
  virtual void Play(const std::vector<Game::BoosterType>& boosters) const = 0;

  /// There may be no name, and no tag.
  CardText title, name, tag;
  /// Whose people are seen waiting.
  std::string levelId;
  /// It counts for wins in a row, and against them.
  bool countsWins = true;
};

struct PreLevelPopupProperties : WindowProperties {
  Game::GameBaseType gameBaseType = Game::GameBaseType::StoryBased;
  /// After a level that was lost and given up.
  bool isOnFail = false;
  /// Lost with at least as many people seated as still waited.
  bool wasClose = false;
  /// None for the next level of the story or the league.
  std::shared_ptr<const PreLevelCard> card;
};

/// Of all popups after a won level.
struct ALevelSuccessProperties : WindowProperties {};

struct LevelSuccessStoryProperties : ALevelSuccessProperties {
  /// What watching an advertisement makes of the coins, which `WinRewardSaveData` keeps.
  int rewardedGoldMultiplier = 1;
  Game::LevelDifficulty levelDifficulty = Game::LevelDifficulty::Normal;
  std::string levelId;
  int levelIndex = 0;
  /// Who has just learnt the game plays on at once, without a look at the menu.
  bool leadsOn = false;
  /// There is no further level in the story.
  bool endsStory = false;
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
