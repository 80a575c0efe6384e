#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"

namespace UI {

class PreLevelBoosterUIController;
class PreLevelExtraLifeUIController;
class PreLevelStreakPanel;
class PreLevelWinStreakGiftUIController;

NAMED_ENUM(PreLevelPopupTutorialType, None = 0, ExtraLife = 1, WinStreakGift = 2, PreBooster = 3)

/// Points at what is new in the popup before a level: one thing after the other, each once.
class PreLevelTutorials : public Engine::Component {
 public:
  /// The first that is due, unless one is on the screen.
  void TryForceTutorial();
  /// Not every level counts for the gift.
  void SetWinStreakEnabled(bool to) { isWinStreakEnabled = to; }

 protected:
  void OnCreate() override;
  void OnDisable() override { running = PreLevelPopupTutorialType::None; }

 private:
  void ShowNext();
  void ShowPanel(PreLevelPopupTutorialType type, PreLevelStreakPanel& panel);
  void ShowBoosters(const std::vector<Game::BoosterType>& unlocked);

  Engine::Ref<PreLevelExtraLifeUIController> extraLife;
  Engine::Ref<PreLevelWinStreakGiftUIController> winStreakGift;
  Engine::Ref<PreLevelBoosterUIController> preBoosters;

  PreLevelPopupTutorialType running = PreLevelPopupTutorialType::None;
  bool isWinStreakEnabled = true, explainsPanels = true;
  BOOST_DESCRIBE_CLASS(PreLevelTutorials, (), (), (), (extraLife, winStreakGift, preBoosters))
};

}  // namespace UI
