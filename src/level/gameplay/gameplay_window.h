#pragma once

#include "app/game_types.h"
#include "engine/data/ordered_map.h"
#include "ui/frame/screen.h"

namespace Engine {
class CanvasGroup;
class ParticleEmitter;
}  // namespace Engine
namespace Game {
class LevelBase;
struct GameStateChangeContainer;
}  // namespace Game

namespace UI {

class InGameMediumPackButton;
class LevelBasedGameplayWindow;
class UIItemColoringController;

/// Lies over the board while a level is played, also across a fail, a continue and the next board of a level.
class GameplayWindow : public AWindowController<> {
 public:
  LevelBasedGameplayWindow* Current() const { return currentGameplayWindow.Get(); }
  /// Pauses the level.
  void GoBack() override;

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void On_UIOpen() override;

 private:
  using Level = Engine::Ref<Game::LevelBase>;
  void OnPreparedGameplayLevel(const Game::GameBaseType& type, const Level& level, const bool& fromSave);
  void Open(bool isResume, bool fromSave);
  void Close();
  void ShowTop(bool show);
  void OnGameStateChanged(const Game::GameStateChangeContainer& change);
  Engine::Task<> TellReady();

  Engine::OrderedMap<Game::GameBaseType, Engine::Ref<LevelBasedGameplayWindow>> gameplayWindows;
  Engine::Ref<Engine::ParticleEmitter> successConfetti;
  Engine::Ref<Engine::CanvasGroup> controls;
  /// What stands at the upper edge of the screen: the button to pause, the title, hearts and clock.
  std::vector<Engine::Ref<Engine::CanvasGroup>> top;
  Engine::Ref<Engine::Object> settingsButton;
  Engine::Ref<UIItemColoringController> uiItemColoringController;
  Engine::Ref<InGameMediumPackButton> inGameMediumPackButton;

  Engine::Ref<LevelBasedGameplayWindow> currentGameplayWindow;
  BOOST_DESCRIBE_CLASS(GameplayWindow, (WindowScreen), (), (),
                       (gameplayWindows, successConfetti, controls, top, settingsButton, uiItemColoringController,
                        inGameMediumPackButton))
};

}  // namespace UI
