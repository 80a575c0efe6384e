/*
 * Explains the leaderboard with the number of prize places, and settles the unlock announcement
 * when it is first opened after it.
 */
#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/weekly_leaderboard/weekly_leaderboard_manager.h"
#include "ui/frame/animated_info_popup.h"

namespace UI {

/// Explains the weekly leaderboard. By that the player also learns that there is one.
class WeeklyLeaderboardInfoPopup : public AnimatedInfoPopup {
 protected:
  void On_UIOpen() override {
    AnimatedInfoPopup::On_UIOpen();
    // The popup needs the manager to exist already.
    auto& manager = *Game::AppManager::GetManager<Game::WeeklyLeaderboardManager>();
    // The number of finish rewards is shown as the number of places: 10 entries give 10.
    const std::size_t places = manager.TournamentManager().TournamentFinishRewards().size();
    prizeText->SetTerm("Leaderboard/InfoPrize", {{"PLACES", std::to_string(places)}});
    // Only a pending announcement goes on from here. It becomes Notified, so the sound isn't
    // played at the next opening.
    if (Game::WeeklyLeaderboardSaveData::NotifyForUnlock != Game::NotifyState::Notify) return;
    manager.SetAsUnlockNotified();
    Game::PlaySound(Game::AudioEnum::FeatureUnlock);
  }

 private:
  Engine::Ref<Engine::Text> prizeText;
  BOOST_DESCRIBE_CLASS(WeeklyLeaderboardInfoPopup, (AnimatedInfoPopup), (), (), (prizeText))
};

COMPONENT(WeeklyLeaderboardInfoPopup)

}  // namespace UI
