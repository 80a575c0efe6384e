/*
 * Turns signals about a level's start, state and end into the screens that belong to them. A start
 * request passes the league checks and possibly the pre-level popup before it becomes a start
 * config. State changes lead to booster news, the result of a win or the fail popup, and an
 * approved fail leads to a retry offer or back to the menu. Screens that may follow an
 * advertisement are opened from a callback handed to the interstitial request. The win and fail
 * results wait first, and are dropped if their level no longer exists by then.
 */
#include "level/level_screens.h"

#include <algorithm>

#include "app/ads/ad_remote_config.h"
#include "app/ads/ad_requests.h"
#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/booster_config.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "level/core/booster_manager.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/play_on_config.h"
#include "level/core/question_based_level.h"
#include "level/league/seat_league_manager.h"
#include "level/level_flow.h"
#include "level/level_popup_properties.h"
#include "level/level_signals.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(LevelScreens)

using Engine::CallLater;
using Engine::Dispatch;
using Game::GameBaseType;
using Game::InterstitialAdOrigin;
using PreLevel = Game::PreLevelPopupRemoteConfigs;

namespace {

constexpr float BoosterNewsDelay = 0.1f, SuccessDelay = 2;

/// Opens the window when whatever may come before it is over.
void OpenAfterAd(InterstitialAdOrigin origin, ScreenId shown, ScreenId window,
                 std::shared_ptr<WindowProperties> properties) {
  // Both values are captured by copy, so the properties stay alive however long the advertisement
  // takes before it calls back.
  const auto open = [window, properties] { OpenScreen(window, properties); };
  Dispatch<Common::RequestPotentialInterstitialAd>(Game::InterstitialAdRequest{origin, shown, open});
}

// True when there are at least as many seating infos as waiting characters: 5 against 5 counts as
// close, 5 against 6 does not. The cast gives null for a missing level or one of another type, and
// both count as not close.
bool WasClose(const Game::LevelBase* lost) {
  const auto* level = dynamic_cast<const Game::QuestionBasedLevel*>(lost);
  return level && level->GetSeatingInfos().size() >= level->GetWaitingCharacters().size();
}

// One manager that wants to ask is enough, and with no such managers the answer is false. OnWon
// uses this to leave out the advertisement before the result.
bool WillAnyoneAsk() {
  const auto askers = Game::AppManager::GetManagers<Game::IAsksAfterWin>();
  return std::any_of(askers.begin(), askers.end(), [](const auto* asker) { return asker->WillAskAfterWin(); });
}

/// Nothing that waited belongs to another level than the one that runs now.
template <class F>
void CallInLevel(Engine::Component& owner, const Game::LevelBase* level, float seconds, F call) {
  // The level is held through a Ref that is tested when the delay is over, not when it starts. If
  // the player has left the level in the meantime, the call is dropped, so no result opens over
  // something else.
  const auto later = [level = Engine::Ref<const Game::LevelBase>(level), call] {
    if (level) call();
  };
  CallLater(seconds, later, {.unscaled = true, .owner = owner});
}

}  // namespace

void LevelScreens::OnCreate() {
  Listen<StartStoryGameplayFromUI>(&LevelScreens::OnStartRequested);
  Listen<Game::GameplayStateChanged>(&LevelScreens::OnGameplayStateChanged);
  Listen<Game::LevelFailApproved>(&LevelScreens::OnLevelFailApproved);
}

// What the play button does between the story and a league that the player has not joined.
void LevelScreens::OfferLeague() {
  // In other states nothing opens. OnStartRequested returns right after this call, so the start
  // request ends here too.
  if (Game::SeatLeagueSaveData::Status != Game::LeagueStatus::Available) return;
  if (Game::SeatLeagueManager::HasConnection())
    EnqueuePopupToMenuProcessQueue(MenuProcessPriority::Popups, ScreenId::SeatLeagueJoinPopup);
  else
    OpenScreen(ScreenId::SeatLeagueConnectionRequiredPopup);
}

// The order of the checks matters: a needed update stops everything, then an unjoined league, then
// the pre-level popup, and what passes them all becomes a config. Each early return ends the
// request, so a later start needs a new signal.
void LevelScreens::OnStartRequested(const StartStoryGameplayFromUI& request) {
  const auto& league = *Game::AppManager::GetManager<Game::GameplayController>()->GetSeatLeagueManager();
  if (league.IsUpdateRequired()) return OpenScreen(ScreenId::SeatLeagueUpdateRequiredPopup);
  if (league.Active() && !league.IsStarted()) return OfferLeague();
  // A request that comes from the pre-level popup carries that screen's id and goes past this
  // branch. Without the comparison, the popup's own play button would just open the popup again.
  if (request.screen != ScreenId::PreLevelPopup && PreLevel::PreLevelPopupIsActive) {
    const auto properties = std::make_shared<PreLevelPopupProperties>();
    if (league.IsStarted()) properties->gameBaseType = GameBaseType::SeatLeague;
    OpenScreen(ScreenId::PreLevelPopup, properties);
    return;
  }
  const Game::GameplayStartConfig::Options options{
      .startedFrom = request.startedFrom, .isRetry = request.isRetry, .useHealth = true};
  std::shared_ptr<Game::GameplayStartConfig> config;
  if (league.IsStarted())
    config = Game::MakeStartConfig<Game::SeatLeagueGameplayStartConfig>(options);
  else
    config = Game::MakeStartConfig<Game::StoryGameplayStartConfig>(options);
  // The boosters go into the config before either path below can send it off; the lambda shares
  // the same object.
  config->TakeBoosters(request.boosters);
  const auto start = [config] { Dispatch<Game::StartGameplay>(config); };
  // StartGameplay is sent in both cases. The check decides whether an interstitial is requested
  // first, with the start as its callback, or whether the signal goes out at once.
  if (!Game::LevelFlow::CanStartGamePlay()) return start();
  Dispatch<Common::RequestPotentialInterstitialAd>(
      Game::InterstitialAdRequest{InterstitialAdOrigin::start_level, request.screen, start});
}

void LevelScreens::OnGameplayStateChanged(const Game::GameStateChangeContainer& change) {
  const auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
  switch (change.NewState) {
    case Game::GameplayState::Creating:
      break;
    case Game::GameplayState::UserControl:
      return OnControl();
    case Game::GameplayState::Success:
      return OnWon(*gameplay->GetMultipleLevelManager());
    case Game::GameplayState::Fail:
      return OnLost(*gameplay);
  }
}

// Runs at each change to UserControl. The list of unlocked boosters is read inside the callback,
// so it is as fresh as the moment the delay ends.
void LevelScreens::OnControl() {
  const auto tell = [] {
    for (const Game::BoosterType type : Game::BoosterSystemSaveData::UnlockedButNotNotified()) {
      const auto* specs = Game::AppManager::GetManager<Game::BoosterManager>()->Specs(type);
      // Pre-boosters and types without specs are passed over, so they don't block a later type in
      // the list.
      if (!specs || specs->IsPreBooster) continue;
      const auto properties = std::make_shared<BoosterUnlockedPopupProperties>();
      properties->boosterType = type;
      OpenScreen(ScreenId::BoosterUnlockedPopup, properties);
      // One popup per call: with two new boosters, the second has to wait for a later change to
      // UserControl. Nothing here marks the type as notified.
      return;
    }
  };
  CallLater(BoosterNewsDelay, tell, {.unscaled = true, .owner = this});
}

void LevelScreens::OnWon(const Game::MultipleLevelManager& levels) {
  // The controller is captured now, but its WonScreen is asked after the delay.
  const auto showResult = [played = Engine::Ref(levels.CurrentLevelController())] {
    Game::PlaySound(Game::AudioEnum::LevelWin);
    const Game::LevelScreen next = played->WonScreen();
    // The cast gives null when there are no properties or they are of another kind, so the league
    // offer below is skipped for such wins.
    const auto won = std::dynamic_pointer_cast<LevelSuccessStoryProperties>(next.properties);
    if (won && won->endsStory && Game::SeatLeagueManager::HasConnection()) OfferLeague();
    // A lesson is over: straight on to the first real level.
    if (next.id == ScreenId::None) return Dispatch<Game::GameSuccessNextLevel>();
    // The result opens directly when the setting is off or when a manager is going to ask
    // something. Otherwise it waits for the interstitial.
    if (!Game::AdRemoteConfig::ShowInterstitialAtResult || WillAnyoneAsk())
      OpenScreen(next.id, next.properties);
    else
      OpenAfterAd(InterstitialAdOrigin::finish_win_result, next.id, next.id, next.properties);
  };
  // Only then the win has been counted.
  CallInLevel(*this, levels.CurrentLevel(), SuccessDelay, showResult);
}

// Unlike a win, the properties are filled at once and only the opening waits, so the popup gets
// the provider and screen id as they were at the moment of the fail.
void LevelScreens::OnLost(const Game::GameplayController& gameplay) {
  const auto& levels = *gameplay.GetMultipleLevelManager();
  const auto& played = *levels.CurrentLevelController();
  const auto properties = std::make_shared<CommonFinishFailPopupProperties>();
  properties->gameBaseType = gameplay.CurrentGameBaseType();
  properties->configProvider = played.MakePlayOnConfigProvider();
  properties->screenId = played.LostScreen();
  const float delay = Game::GlobalSaveData::IsUserStayInFailPopup ? 0 : Game::GameplayController::FailFinishDelay;
  CallInLevel(*this, levels.CurrentLevel(), delay, [properties] {
    Game::PlaySound(Game::AudioEnum::LevelFail);
    // The screen id in the properties is what the advertisement request reports as shown. The
    // window that opens is CommonFinishFailPopup whatever that id is.
    OpenAfterAd(InterstitialAdOrigin::finish_fail_before_result, properties->screenId,
                ScreenId::CommonFinishFailPopup, properties);
  });
}

// The player gave up: on to another attempt, if they want one.
void LevelScreens::OnLevelFailApproved() {
  const auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
  const auto* played = gameplay->GetMultipleLevelManager()->CurrentLevelController();
  if (!played) return;
  // With the pre-level popup switched off, a controller that names its own retry screen gets it,
  // without properties. If it names none, the properties below stay null and the player goes back
  // to the menu.
  if (!PreLevel::PreLevelPopupIsActive && played->RetryScreen() != ScreenId::None)
    return OpenScreen(played->RetryScreen());
  const auto properties = PreLevel::PreLevelPopupIsActive ? played->MakeRetryProperties() : nullptr;
  // The fail popup sends LevelFailApproved before GameFailed within one save block. Calling
  // ReturnMenu directly here would put the return to the menu ahead of that second signal.
  if (!properties)
    return (void)CallLater(0, [] { Game::LevelFlow::ReturnMenu(Game::ReturnToMenuState::Fail); }, {.owner = this});
  properties->gameBaseType = gameplay->CurrentGameBaseType();
  properties->wasClose = WasClose(gameplay->GetMultipleLevelManager()->CurrentLevel());
  OfferAgain(properties);
}

void LevelScreens::OfferAgain(const std::shared_ptr<PreLevelPopupProperties>& properties) {
  properties->isOnFail = true;
  using Ads = Game::AdRemoteConfig;
  // The popup opens directly only if the first flag is set and the second is not. The other three
  // combinations ask for an interstitial first.
  if (Ads::ShowInterstitialAtResultFail && !Ads::ShowInterstitialAtResultMissed)
    OpenScreen(ScreenId::PreLevelPopup, properties);
  else
    OpenAfterAd(InterstitialAdOrigin::finish_fail_to_home, ScreenId::PreLevelPopup, ScreenId::PreLevelPopup,
                properties);
}

}  // namespace UI
