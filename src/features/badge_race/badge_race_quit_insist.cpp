/*
 * Holds back a player who is about to give up a level by showing what it would cost: the
 * multiplier falls to the first hat, over and over.
 */
#include "app/app_manager.h"
#include "engine/data/register.h"
#include "events/framework/counted_levels.h"
#include "features/badge_race/badge_race_event_manager.h"
#include "features/badge_race/badge_race_multiplier.h"
#include "level/level_flow.h"
#include "level/lost/quit_insist.h"

namespace UI {

/// The multiplier, which a lost level sets back.
class BadgeRaceQuitInsistProvider : public AQuitInsistProvider {
 public:
  UI::QuitInsistType QuitInsistType() const override { return UI::QuitInsistType::BadgeRaceEvent; }
  bool ShouldInsist(Game::GameBaseType) const override {
    const auto* race = Game::AppManager::GetManager<Game::BadgeRaceEventManager>();
    // At index 0 there is nothing to lose. The level must also be of the kind that the manager
    // counts, or a loss would leave the multiplier alone.
    return race && race->IsEventOnGoing() && Game::BadgeRaceSaveData::CurrentMultiplierIndex > 0 &&
           Game::LevelFlow::CountsFor(Game::CountedLevels::StoryLeagueAndSeries);
  }
  void Show(Game::GameBaseType type) override {
    AQuitInsistProvider::Show(type);
    multiplier->ShowLoss();
  }

 private:
  Engine::Ref<BadgeRaceEventPopupMultiplierVisual> multiplier;
  BOOST_DESCRIBE_CLASS(BadgeRaceQuitInsistProvider, (), (), (), (multiplier))
};

COMPONENT(BadgeRaceQuitInsistProvider)

}  // namespace UI
