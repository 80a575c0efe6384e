/*
 * Makes the player think twice before quitting a level when balloon ride progress is at stake. It
 * applies only if the ride is ongoing and the current level is of a kind that counts for it.
 */
#include "app/app_manager.h"
#include "engine/data/register.h"
#include "events/framework/counted_levels.h"
#include "features/balloon_rise/balloon_rise_event_manager.h"
#include "level/level_flow.h"
#include "level/lost/quit_insist.h"

namespace UI {

/// The levels won since the last balcony.
class BalloonRiseQuitInsistProvider : public AQuitInsistProvider {
 public:
  UI::QuitInsistType QuitInsistType() const override { return UI::QuitInsistType::BalloonRiseEvent; }
  bool ShouldInsist(Game::GameBaseType) const override {
    const auto* ride = Game::AppManager::GetManager<Game::BalloonRiseEventManager>();
    // Zero progress means that nothing has been won since the last balcony, so there is nothing to
    // warn about.
    return ride && ride->IsEventOnGoing() && Game::BalloonRiseEventSaveData::currentCheckPointProgress > 0 &&
           Game::LevelFlow::CountsFor(Game::CountedLevels::StoryLeagueAndSeries);
  }
  BOOST_DESCRIBE_CLASS(BalloonRiseQuitInsistProvider, (), (), (), ())
};

COMPONENT(BalloonRiseQuitInsistProvider)

}  // namespace UI
