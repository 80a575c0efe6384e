#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "engine/data/register.h"
#include "features/weekly_leaderboard/weekly_leaderboard_manager.h"
#include "ui/frame/animated_info_popup.h"

namespace UI {

/// Explains the weekly leaderboard. By that the player also learns that there is one.
class WeeklyLeaderboardInfoPopup : public AnimatedInfoPopup {
 protected:
  void On_UIOpen() override {
    AnimatedInfoPopup::On_UIOpen();
    if (Game::WeeklyLeaderboardSaveData::NotifyForUnlock != Game::NotifyState::Notify) return;
    if (auto* manager = Game::AppManager::GetManager<Game::WeeklyLeaderboardManager>())
      manager->SetAsUnlockNotified();
    Game::PlaySound(Game::AudioEnum::FeatureUnlock);
  }
  BOOST_DESCRIBE_CLASS(WeeklyLeaderboardInfoPopup, (AnimatedInfoPopup), (), (), ())
};

COMPONENT(WeeklyLeaderboardInfoPopup)

}  // namespace UI
