#pragma once

#include "menu/floating/custom_floating_button.h"
#include "menu/floating/floating_button_data_provider.h"

namespace Game {
class BaseMiniGameEventManager;
}

namespace UI {

/// Counts the tickets and the time that is left; a tap begins to play.
class MiniGameEventDataProvider : public IFloatingButtonDataProvider, public Engine::Owner {
 public:
  explicit MiniGameEventDataProvider(Game::MiniGameType miniGame) : miniGame(miniGame) {}

  FloatingButtonType ButtonType() const override;
  bool CheckCanShow() const override;
  bool IsEarning() const override;
  FloatingButtonData EvaluateFloatingData() const override;
  int GetUnlockLevel() const override;
  /// They take turns.
  bool WillBeThere() const override;
  void Subscribe() override;
  void OnButtonClicked(const std::function<void()>& click) override;

 protected:
  /// None where the game doesn't exist.
  Game::BaseMiniGameEventManager* Manager() const;
  /// A mark until it was played once, then the number of tickets.
  virtual NotifierData BuildNotifier() const;

 private:
  Game::MiniGameType miniGame;
};

/// The button of every mini-game: `"MiniGameEventFloatingButton": { "miniGame": "ClueHunt" }`.
class MiniGameEventFloatingButton : public EarnableFloatingButtonBase {
 public:
  std::unique_ptr<IFloatingButtonDataProvider> MakeDataProvider() const override {
    return std::make_unique<MiniGameEventDataProvider>(miniGame);
  }

 protected:
  Game::MiniGameType miniGame{};

 private:
  BOOST_DESCRIBE_CLASS(MiniGameEventFloatingButton, (CustomFloatingButton), (), (miniGame), ())
};

}  // namespace UI
