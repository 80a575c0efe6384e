#include <vector>

#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "features/win_streak/win_streak_event_manager.h"

namespace UI {

/// Gives the picture beside it the look of the phase: by day, at dusk, at night. Where a phase has none it is left
/// out.
class WinStreakPhaseImage : public Engine::Component {
 protected:
  void OnEnable() override {
    auto* image = Self().Get<Engine::Image>();
    const Engine::SpriteRef look = Game::WinStreakEventManager::OfPhase(phases);
    image->SetEnabled(look != nullptr);
    if (look) image->SetSprite(look);
  }

 private:
  std::vector<Engine::SpriteRef> phases;
  BOOST_DESCRIBE_CLASS(WinStreakPhaseImage, (), (), (), (phases))
};

COMPONENT(WinStreakPhaseImage)

}  // namespace UI
