#pragma once

#include <vector>

#include "economy/booster_config.h"
#include "engine/core/object.h"

namespace Engine {
class CanvasGroup;
}

namespace UI {

class BoosterWidget;

/// Lets the boosters of a level take turns in asking to be noticed.
class BoosterWidgetAnimController : public Engine::Component {
 public:
  void SetWidgets(const std::vector<Engine::Ref<BoosterWidget>>& to) { boosterWidgets = to; }
  void StopAllIdleAnims(bool isInstant);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnIdle();
  void OnIdleCancelled() { StopAllIdleAnims(false); }
  void OnUnlockPopupClosed(Game::BoosterType type);

  std::vector<Engine::Ref<BoosterWidget>> boosterWidgets;
  std::size_t currentIdlePlayingIndex = 0;
  BOOST_DESCRIBE_CLASS(BoosterWidgetAnimController, (), (), (), ())
};

/// The boosters that can be used inside a level. It only asks for them; what is prepared, used and paid for is the
/// business of the `BoosterManager`.
class BoosterPanel : public Engine::Component {
 public:
  /// With each level. In the very first one there are none yet.
  void Show(Game::GameBaseType gameBaseType, bool isTutorial);
  bool IsShown() const;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Initialize();
  void OnSegmentChanged() { shouldReInitialize = true; }
  void OnAmountChanged(Game::BoosterType type, int amount);
  void OnPrepared(Game::BoosterType type);
  void OnDisposed(Game::BoosterType type);
  void Use(Game::BoosterType type, Engine::Vec2 place);
  void Cancel(Game::BoosterType type);

  Engine::Ref<Engine::CanvasGroup> canvasGroup;
  std::vector<Engine::Ref<BoosterWidget>> boosterWidgets;
  /// Nobody can be seated while a clue is chosen.
  Engine::Ref<Engine::Object> eraserBlocker;
  Engine::Ref<BoosterWidgetAnimController> boosterWidgetAnimController;

  /// Whose use is being taught: that costs nothing.
  Game::BoosterType taught = Game::BoosterType::None;
  bool shouldReInitialize = true;
  Game::GameBaseType gameBaseType = Game::GameBaseType::StoryBased;
  BOOST_DESCRIBE_CLASS(BoosterPanel, (), (), (),
                       (canvasGroup, boosterWidgets, eraserBlocker, boosterWidgetAnimController))
};

}  // namespace UI
