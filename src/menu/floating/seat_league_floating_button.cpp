/*
 * Shows the seat league on the menu as a floating button with a countdown, the player's rank and a
 * badge for standings not yet looked at. The provider reads the saved league state and the live
 * tournament at each evaluation and keeps no copy. League signals and a click both end in
 * OnDataChanged. The constants further down describe crowns and league levels as items and name
 * this button as the place earned crowns fly into.
 */
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "app/screen_id.h"
#include "engine/data/register.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/screen_requests.h"

namespace UI {

using Save = Game::SeatLeagueSaveData;

/// The player's rank, and the way to the standings.
class SeatLeagueDataProvider : public IFloatingButtonDataProvider, public Engine::Owner {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::SeatLeague; }
  bool CheckCanShow() const override { return League() && Save::Status == Game::LeagueStatus::Started; }
  bool IsEarning() const override { return Save::Status == Game::LeagueStatus::Started; }
  /// The league follows the story: no level opens it.
  int GetUnlockLevel() const override { return 0; }

  FloatingButtonData EvaluateFloatingData() const override {
    FloatingButtonData data;
    data.IsAvailable = true;
    data.Footer = FooterData::WithTimer(Save::EndDate, true);
    // League() isn't tested here, so a league manager has to exist by now. CheckCanShow makes that
    // test and should hold before the data is evaluated.
    data.Rank = RankData{League()->Tournament().GetPlayerRank()};
    if (!Save::IsLeagueLeaderBoardSeen) data.Notifier = NotifierData::Badge();
    return data;
  }

  void Subscribe() override {
    Listen<Game::SeatLeagueStatusChanged>([this] { OnDataChanged(); });
    Listen<Game::SeatLeagueTournamentAttendantScoresUpdated>([this] { OnDataChanged(); });
  }

  // The given click runs first. Then the seen flag is set and saved, so that the badge stays away
  // after a restart, and the bots' scores are updated before the popup is opened. OnDataChanged
  // comes last because it needs the flag already set to drop the badge.
  void OnButtonClicked(const std::function<void()>& click) override {
    click();
    Save::IsLeagueLeaderBoardSeen = true;
    SDK::SaveManager::SaveField(&Save::IsLeagueLeaderBoardSeen);
    League()->Tournament().UpdateBotScores();
    OpenScreen(ScreenId::SeatLeagueProgressPopup);
    OnDataChanged();
  }

 private:
  // Looks the manager up on each call. Null when there is no gameplay controller or when the
  // controller has no league manager.
  static Game::SeatLeagueManager* League() {
    const auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
    return gameplay ? gameplay->GetSeatLeagueManager() : nullptr;
  }
};

const Game::KnownItem crowns({Game::ProgressItemType::Crown, &Game::GlobalSaveData::Crown, Game::DiffItemId::crown,
                              Game::MenuOperationType::SeatLeagueProgress});
// Unlike crowns, this item names no field of the save data, hence the null pointer.
const Game::KnownItem levels({Game::ProgressItemType::SeatLeagueLevel, nullptr,
                              Game::DiffItemId::seat_league_level});
const FliesIntoButton earnedCrowns({"SeatLeagueProgressEarnedController", FloatingButtonType::SeatLeague,
                                    &RewardPriorities::SeatLeagueCrown, Game::ProgressItemType::Crown});

class SeatLeagueFloatingButton : public EarnableFloatingButton<SeatLeagueDataProvider> {
  BOOST_DESCRIBE_CLASS(SeatLeagueFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(SeatLeagueFloatingButton)

}  // namespace UI
