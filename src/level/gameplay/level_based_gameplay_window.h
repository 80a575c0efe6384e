#pragma once

#include <string>
#include <vector>

#include "app/audio_data.h"
#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/data/ordered_map.h"
#include "level/core/question_based_level.h"

namespace Engine {
class CanvasGroup;
class Text;
}  // namespace Engine

namespace UI {

class BoosterPanel;
class CharacterListView;
class EndingConditionUIController;
class ExtraLifeAnimator;
class QuestionListView;
class UIItemColoringController;
class ZoomSlide;

/// What one type of levels shows over its board: clues, the waiting characters, hearts and clock, the title.
///
/// It is opened with each level and closed before the next. After a continue it is opened once more without
/// having been closed: nothing may be set up twice then.
class LevelBasedGameplayWindow : public Engine::Component {
 public:
  virtual void Initialize(UIItemColoringController& coloring);
  virtual void SetProperties(Game::QuestionBasedLevel& level, bool isFromSave);
  void OnUIOpen(bool isResume, bool fromSave);
  void OnUIClose();
  /// Nothing more can be moved.
  virtual void GameplayFinished();
  virtual Game::LevelDifficulty Difficulty() const { return Game::LevelDifficulty::Normal; }
  void ChangeLevelTextEnable(bool enable);

 protected:
  virtual void SubscribeSignals();
  virtual void UnsubscribeSignals();
  /// Everything is shown; the start of the level follows.
  virtual void OnOpened(bool /*isResume*/, bool /*fromSave*/) {}
  virtual void OnClosed() {}
  /// Whatever comes before the player may begin. Ends with the window's closing, wherever it is.
  virtual Engine::Task<> PlayIntro(bool isResume, bool fromSave);
  virtual void SetLevelText() = 0;
  /// Of names in clues.
  virtual Engine::Color NameColor() const;
  virtual void OnCharacterPlaced(const Game::InputReleaseStatus& status, const int& characterId);
  virtual void OnQuestionListItemLinkClicked(const bool& isPinned, const std::string& characterId);
  /// The level is taken up in its middle: its beginning isn't shown.
  virtual bool DontShowStartProcess() const { return isFromSave; }
  /// Whether the waiting characters come in the order of the level.
  virtual bool KeepsCharacterOrder() const { return false; }

  void PrepareExtraLifeIntro();
  Engine::Task<> PlayExtraLifeIntro();
  Engine::Task<> PlayAutoSeat();
  Game::QuestionBasedLevel* Level() const { return level.Get(); }

  Engine::Ref<Engine::CanvasGroup> canvasGroup;
  Engine::OrderedMap<Game::LevelEndingCondition, Engine::Ref<EndingConditionUIController>>
      endingConditionUIController;
  Engine::Ref<ZoomSlide> zoomSlide;
  Engine::Ref<ExtraLifeAnimator> extraLifeAnimator;
  Engine::Ref<BoosterPanel> boosterPanel;
  Engine::Ref<CharacterListView> characterListView;
  Engine::Ref<QuestionListView> questionListView;
  Engine::Ref<Engine::Object> levelTitle;
  Engine::Ref<Engine::Text> levelText;
  std::string levelTextLocalizedString;
  /// Whatever isn't hard begins with it.
  Game::AudioData startSound{"level_start", 0.8f};

  Engine::Ref<UIItemColoringController> uiItemColoringController;
  bool isInputEnabled = false, isFromSave = false;

 private:
  Engine::Task<> PlayStart(bool isResume, bool fromSave);
  void ControlUI(bool show);
  void SetEndingConditionUIControllers();
  void FillLists();
  void ChooseAutoSeatingCharacter(std::vector<Game::CharacterExport>& waiting);
  Engine::Task<bool> BeginAutoSeat(const Game::LevelSeat& seat) const;

  Engine::Ref<Game::QuestionBasedLevel> level;
  std::vector<Game::QuestionBasedLevel::AutoSeatCandidate> autoSeatBoosterCharacters;
  std::string autoSeatedCharacterId;
  Engine::Routine start;
  BOOST_DESCRIBE_CLASS(LevelBasedGameplayWindow, (),
                       (canvasGroup, endingConditionUIController, zoomSlide, extraLifeAnimator, boosterPanel,
                        characterListView, questionListView, levelTitle, levelText, levelTextLocalizedString,
                        startSound),
                       (), ())
};

}  // namespace UI

// What it describes is worked out once, and not by everyone who derives from it.
namespace Engine {
class RecordType;
template <class T>
const RecordType& RecordOf();
extern template const RecordType& RecordOf<UI::LevelBasedGameplayWindow>();
}  // namespace Engine
