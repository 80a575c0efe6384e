#pragma once

#include <string>
#include <vector>

#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "level/level_popup_properties.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class PreLevelBoosterUIController;
class PreLevelExtraLifeUIController;
class PreLevelPlayButtonsUIController;
class PreLevelTutorials;
class PreLevelWinStreakGiftUIController;

/// How the popup looks for a kind of level.
struct PreLevelVisualSettings {
  Engine::SpriteRef headerBgSprite = nullptr, difficultyTagBgSprite = nullptr, playButtonSprite = nullptr;
  std::string headerTextStyle, difficultyTagTextStyle, buttonTextStyle;
  BOOST_DESCRIBE_CLASS(PreLevelVisualSettings, (),
                       (headerBgSprite, difficultyTagBgSprite, playButtonSprite, headerTextStyle,
                        difficultyTagTextStyle, buttonTextStyle),
                       (), ())
};

/// Stands between the wish to play and the level: what comes, who comes along, and the button that starts it. After
/// a lost level it offers the next attempt.
class PreLevelPopup : public PopupBase<PreLevelPopupProperties> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIOpenAnimationCompleted() override;
  void OnCloseClicked() override;

 private:
  void ShowCard(const PreLevelCard& card);
  /// Of the story or the league.
  void ShowNextLevel();
  void SetThemeByDifficulty();
  void SetThemeVisual(const PreLevelVisualSettings& theme);
  /// Some of those who are to be seated.
  void ShowGuests(const std::string& levelId);
  /// With the gift the popup is larger.
  void SetWinStreakGiftVisibility(bool visible);
  /// One bar after the other.
  void ShowStreaks();
  void ShowWinStreak();
  void PlayOpenAnimation();
  /// After a lost level this leads home.
  void Leave();

  Engine::Ref<PreLevelPlayButtonsUIController> playButtons;
  Engine::Ref<PreLevelBoosterUIController> preBoosters;
  Engine::Ref<PreLevelExtraLifeUIController> extraLife;
  Engine::Ref<PreLevelWinStreakGiftUIController> winStreakGift;
  Engine::Ref<PreLevelTutorials> tutorials;
  Engine::Ref<Engine::Object> popupPanel, multiplierBooster;
  float popupPanelHeight = 0, simplifiedPopupPanelHeight = 0, popupPanelYPos = 0, simplifiedPopupPanelYPos = 0;
  Engine::Ref<Engine::Image> difficultyTag, header;
  Engine::Ref<Engine::Text> difficultyTagText, title, levelName, levelFailedContainer;
  /// Who wait to be seated; a few of these.
  std::vector<Engine::Ref<Engine::Image>> guestPlaces;
  Engine::OrderedMap<Game::LevelDifficulty, PreLevelVisualSettings> difficultyThemes;
  PreLevelVisualSettings dailyChallengeVisualSettings, serieVisualSettings;
  std::string hardDifficultyStr, veryHardDifficultyStr, roundStr, levelStr, unlocksAtStr, playStr, replayStr,
      closeStr, missedStr;

  bool isWinStreakEnabled = true, areTutorialsDue = false;
  Engine::Tween opening;
  BOOST_DESCRIBE_CLASS(PreLevelPopup, (PopupScreen), (), (),
                       (playButtons, preBoosters, extraLife, winStreakGift, tutorials, popupPanel,
                        levelFailedContainer, multiplierBooster, popupPanelHeight, simplifiedPopupPanelHeight,
                        popupPanelYPos, simplifiedPopupPanelYPos, difficultyTag, header, difficultyTagText, title,
                        levelName, guestPlaces, difficultyThemes, dailyChallengeVisualSettings, serieVisualSettings,
                        hardDifficultyStr, veryHardDifficultyStr, roundStr, levelStr, unlocksAtStr, playStr,
                        replayStr, closeStr, missedStr))
};

}  // namespace UI
