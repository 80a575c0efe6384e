/*
 * Runs a league level on the story's level controller, with the league's own save, manager, crowns
 * and progress put in. Before a level is resumed or retried it asks whether the league is over,
 * and if so answers with nothing to play. The manager is looked up among the parents at each call,
 * so this component has to sit below a GameplayController.
 */
#include "app/item_types.h"
#include "app/screen_id.h"
#include "engine/data/register.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/play_on_config.h"
#include "level/league/seat_league_manager.h"
#include "level/modes/story_based_level_controller.h"

namespace Game {

/// Plays the league's levels as those of the story are played; a win earns crowns too.
class SeatLeagueLevelController : public StoryBasedLevelController {
 public:
  SeatLeagueLevelController() : StoryBasedLevelController(StagedLevelSave::Of<SeatLeagueSaveData>()) {}

  GameBaseType InterruptedType() const override { return GameBaseType::SeatLeague; }
  std::shared_ptr<GameplayStartConfig> MakeResumeConfig(std::string startedFrom) override {
    // It goes on only in the league in which it began.
    if (IsLeagueOver()) {
      // The level's saved data goes too, so that it is not taken up again in a later league.
      save.ResetLevelData();
      return nullptr;
    }
    if (!KeepsInterruptedLevel()) return nullptr;
    return MakeStartConfig<SeatLeagueGameplayStartConfig>(
        GameplayStartConfig::Options{std::move(startedFrom), save.isRetry, true, save.withBonusLifeBooster, false});
  }

  std::unique_ptr<IPlayOnConfigProvider> MakePlayOnConfigProvider() const override {
    return MakeDefaultPlayOnConfigProvider(*activeLevel, &SeatLeagueSaveData::FailCount);
  }
  // Home, where the prize waits.
  UI::ScreenId RetryScreen() const override {
    return IsLeagueOver() ? UI::ScreenId::None : StoryBasedLevelController::RetryScreen();
  }
  std::shared_ptr<UI::PreLevelPopupProperties> MakeRetryProperties() const override {
    // Null here goes with ScreenId::None above; both ask IsLeagueOver.
    return IsLeagueOver() ? nullptr : StoryBasedLevelController::MakeRetryProperties();
  }
  LevelPay WinPay() const override {
    // The item type is what SeatLeagueManager looks for in ProgressEarned before it counts a won
    // level.
    return {properties.rewardAmount, properties.winProgressAmount, ProgressItemType::SeatLeagueLevel};
  }

 protected:
  StoryBasedManager* FindManager() const override { return League(); }
  // Counts from 1: after 7 won levels the one being played is 8.
  int ProgressIndex() const override { return SeatLeagueSaveData::CompletedLevelCount + 1; }
  void SetLevelPreparationData() override {
    StoryBasedLevelController::SetLevelPreparationData();
    // The base call comes first, because the crowns are looked up by levelDifficulty, which is not
    // set here.
    properties.winProgressAmount = League()->GetWinProgressAmount(properties.levelDifficulty);
  }

 private:
  // The clock counts as well as the status: a league past its end date is over even while its
  // status is still Started.
  bool IsLeagueOver() const { return !League()->IsStarted() || League()->EndCondition(); }
  SeatLeagueManager* League() const { return Self().GetInParents<GameplayController>()->GetSeatLeagueManager(); }
  BOOST_DESCRIBE_CLASS(SeatLeagueLevelController, (StoryBasedLevelController), (), (), ())
};

COMPONENT(SeatLeagueLevelController)

}  // namespace Game
