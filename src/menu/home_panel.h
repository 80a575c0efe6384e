/*
 * Declares the home panel of the main menu and the look its play button takes for each difficulty.
 * The panel's objects and looks are described to the engine as fields, while the level shown last
 * is left out of that description and lives only as long as the panel. Other code refreshes the
 * panel through UpdateHomeWindow or by the signals it listens to.
 */
#pragma once

#include <string>

#include "app/game_types.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"
#include "menu/main_menu_panel.h"
#include "ui/frame/menu_component_slide_animatable.h"

namespace UI {

class ChapterSystemVisualController;
class CustomButton;
class CustomButtonWithText;
class SagaMap;

struct PlayButtonVisualSettings {
  Engine::SpriteRef buttonSprite = nullptr;
  std::string textStyle;
  BOOST_DESCRIBE_CLASS(PlayButtonVisualSettings, (), (buttonSprite, textStyle), (), ())
};

/// Where the player stands between two levels: the path of the next ones, and the button that starts the first.
class HomePanel : public AMainMenuPanelController, public IMenuComponentSlideAnimatable {
 public:
  // Pass true only when the league status has changed: the stored level is then overwritten first,
  // and the map sees no step between the two ways of counting.
  void UpdateHomeWindow(bool isLeagueStatusChanged);
  Engine::Tween Slide() override { return SlideUp(*homePanelButtonContainer); }

 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;

 private:
  /// Exactly one button stands in the play area.
  void ChangePlayButton();
  void SetPlayButtonVisual(CustomButtonWithText& button, Game::LevelDifficulty difficulty);
  void OnPlayClicked();
  Game::ReturnToMenuState ReturnState() const;

  Engine::Ref<CustomButtonWithText> playButton, comingSoonButton;
  Engine::Ref<Engine::Object> homePanelButtonContainer;
  Engine::Ref<SagaMap> sagaMap;
  Engine::Ref<ChapterSystemVisualController> chapterSystemVisualController;
  // Looked up by the difficulty of the next level. Normal should have an entry, since it stands in
  // for those that have none.
  Engine::OrderedMap<Game::LevelDifficulty, PlayButtonVisualSettings> normalLevelDifficultyPlayButtons;

  // Holds -1 until the first update that finds the panel active or is told of a league change.
  int previousCompletedLevelCount = -1;
  BOOST_DESCRIBE_CLASS(HomePanel, (AMainMenuPanelController), (), (),
                       (playButton, comingSoonButton, homePanelButtonContainer, sagaMap,
                        chapterSystemVisualController, normalLevelDifficultyPlayButtons))
};

}  // namespace UI
