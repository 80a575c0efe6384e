#include "app/app_manager.h"
#include "engine/data/register.h"
#include "features/balloon_rise/balloon_rise_event_manager.h"
#include "level/lost/quit_insist.h"

namespace UI {

/// The levels won since the last balcony.
class BalloonRiseQuitInsistProvider : public AQuitInsistProvider {
 public:
  UI::QuitInsistType QuitInsistType() const override { return UI::QuitInsistType::BalloonRiseEvent; }
  bool ShouldInsist(Game::GameBaseType type) const override {
    const auto* ride = Game::AppManager::GetManager<Game::BalloonRiseEventManager>();
    return ride && ride->IsEventOnGoing() && Game::BalloonRiseEventSaveData::currentCheckPointProgress > 0 &&
           type != Game::GameBaseType::DailyChallenge;
  }
  BOOST_DESCRIBE_CLASS(BalloonRiseQuitInsistProvider, (), (), (), ())
};

COMPONENT(BalloonRiseQuitInsistProvider)

}  // namespace UI
