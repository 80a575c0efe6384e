#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"

namespace UI {

class PreBoosterWidget;

/// The boosters that can be taken into the next level, and which of them are.
class PreLevelBoosterUIController : public Engine::Component {
 public:
  void SetGameBaseType(Game::GameBaseType to) { gameBaseType = to; }
  void SetPreBoosters();
  /// The popup is seen again after another one.
  void Refresh();
  std::vector<Game::BoosterType> GetSelectedPreBoosters() const;
  PreBoosterWidget* WidgetOf(Game::BoosterType type) const;

 protected:
  void OnCreate() override;

 private:
  /// Once, and again for another kind of player.
  void SetPreBoosterSpecs();
  void OnBoosterClicked(Game::BoosterType type);

  std::vector<Engine::Ref<PreBoosterWidget>> preBoosterWidgets;

  Game::GameBaseType gameBaseType = Game::GameBaseType::StoryBased;
  bool hasSpecs = false;
  BOOST_DESCRIBE_CLASS(PreLevelBoosterUIController, (), (), (), (preBoosterWidgets))
};

}  // namespace UI
