#include "level/level_screens.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/global_save_data.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "app/ads/ad_remote_config.h"
#include "app/ads/ad_requests.h"
#include "level/core/play_on_config.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "economy/booster_config.h"
#include "level/core/booster_manager.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_start_config.h"
#include "level/level_flow.h"
#include "features/daily_challenge/daily_challenge_level_properties.h"
#include "features/series/multiple_series_manager.h"
#include "features/series/serie_based_level_controller.h"
#include "level/league/seat_league_manager.h"
#include "level/modes/story_based_level_controller.h"
#include "ui/frame/ui_frame.h"
#include "menu/ui_manager.h"
#include "ui/frame/ui_signals.h"
#include "level/level_popup_properties.h"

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
void OpenAfterAd(InterstitialAdOrigin origin, ScreenId shown, ScreenId window, std::shared_ptr<WindowProperties> properties) {
  const auto open = [window, properties] { UIFrame::Instance()->OpenWindow(window, properties); };
  Dispatch<Common::RequestPotentialInterstitialAd>(Game::InterstitialAdRequest{origin, shown, open});
}

/// Nothing that waited belongs to another level than the one that runs now.
template <class F>
void CallInLevel(Engine::Component& owner, const Game::LevelBase* level, float seconds, F call) {
  const auto later = [level = Engine::Ref<const Game::LevelBase>(level), call] {
    if (level) call();
  };
  CallLater(seconds, later, {.unscaled = true, .owner = owner});
}

/// None for a lesson.
std::shared_ptr<LevelSuccessStoryProperties> MakeSuccessProperties(const Game::QuestionBasedLevelProperties& won) {
  auto shown = std::make_shared<LevelSuccessStoryProperties>();
  shown->levelId = won.levelId;
  shown->levelIndex = static_cast<int>(won.levelProgressIndex);
  if (const auto* daily = dynamic_cast<const Game::DailyChallengeLevelProperties*>(&won)) {
    shown->rewardGoldAmount = daily->coinRewardAmount;
    shown->rewardedGoldMultiplier = daily->coinRewardAmountMultiplier;
    return shown;
  }
  const auto* story = dynamic_cast<const Game::StoryBasedLevelProperties*>(&won);
  if (!story || story->gameBaseType == GameBaseType::StoryBasedTutorial) return nullptr;
  shown->rewardGoldAmount = story->rewardAmount;
  shown->rewardedGoldMultiplier = story->rewardedGoldMultiplier;
  shown->levelDifficulty = story->levelDifficulty;
  shown->winProgressAmount = story->winProgressAmount;
  return shown;
}

}  // namespace

void LevelScreens::OnCreate() {
  Listen<StartStoryGameplayFromUI>(&LevelScreens::OnStartRequested);
  Listen<Common::GameplayStateChanged>(&LevelScreens::OnGameplayStateChanged);
  Listen<Common::LevelFailApproved>(&LevelScreens::OnLevelFailApproved);
}

// What the play button does between the story and a league that the player has not joined.
void LevelScreens::OfferLeague() {
  if (Game::SeatLeagueSaveData::Status != Game::LeagueStatus::Available) return;
  if (Game::SeatLeagueManager::HasConnection())
    UIManager::EnqueuePopupToMenuProcessQueue(MenuProcessPriority::Popups, ScreenId::SeatLeagueJoinPopup);
  else
    UIFrame::Instance()->OpenWindow(ScreenId::SeatLeagueConnectionRequiredPopup);
}

void LevelScreens::OnStartRequested(ScreenId screen, const std::string& from, const std::string&, bool isRetry,
                                    const std::vector<Game::BoosterType>& preBoosters) {
  const auto& league = *Game::AppManager::GetManager<Game::GameplayController>()->GetSeatLeagueManager();
  if (league.Active() && !league.IsStarted()) return OfferLeague();
  if (screen != ScreenId::PreLevelPopup && PreLevel::PreLevelPopupIsActive) {
    const auto properties = std::make_shared<PreLevelPopupProperties>();
    if (league.IsStarted()) properties->gameBaseType = GameBaseType::SeatLeague;
    UIFrame::Instance()->OpenWindow(ScreenId::PreLevelPopup, properties);
    return;
  }
  const auto has = [&](Game::BoosterType type) {
    return std::find(preBoosters.begin(), preBoosters.end(), type) != preBoosters.end();
  };
  const Game::GameplayStartConfig::Options options{.startedFrom = from,
                                                   .isRetry = isRetry,
                                                   .useHealth = true,
                                                   .withBonusLifeBooster = has(Game::BoosterType::BonusLife),
                                                   .withAutoSeatBooster = has(Game::BoosterType::AutoSeat)};
  std::shared_ptr<Game::GameplayStartConfig> config;
  if (league.IsStarted())
    config = Game::MakeStartConfig<Game::SeatLeagueGameplayStartConfig>(options);
  else
    config = Game::MakeStartConfig<Game::StoryGameplayStartConfig>(options);
  const auto start = [config] { Dispatch<Common::StartGameplay>(config); };
  if (!Game::LevelFlow::CanStartGamePlay()) return start();
  Dispatch<Common::RequestPotentialInterstitialAd>(
      Game::InterstitialAdRequest{InterstitialAdOrigin::start_level, screen, start});
}

void LevelScreens::OnGameplayStateChanged(const Game::GameStateChangeContainer& change) {
  const auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
  switch (change.NewState) {
    case Game::GameplayState::Creating: break;
    case Game::GameplayState::UserControl: return OnControl();
    case Game::GameplayState::Success: return OnWon(*gameplay);
    case Game::GameplayState::Fail: return OnLost(*gameplay, change.LevelEndingCondition);
  }
}

void LevelScreens::OnControl() {
  const auto tell = [] {
    for (const Game::BoosterType type : Game::BoosterSystemSaveData::UnlockedButNotNotified()) {
      const auto* specs = Game::AppManager::GetManager<Game::BoosterManager>()->Specs(type);
      if (!specs || specs->IsPreBooster) continue;
      const auto properties = std::make_shared<BoosterUnlockedPopupProperties>();
      properties->boosterType = type;
      UIFrame::Instance()->OpenWindow(ScreenId::BoosterUnlockedPopup, properties);
      return;
    }
  };
  CallLater(BoosterNewsDelay, tell, {.unscaled = true, .owner = this});
}

void LevelScreens::OnEpisodeWon(const Game::LevelBase* level) {
  // Only then the win has been counted.
  CallInLevel(*this, level, SuccessDelay, [] {
    const auto* played = Game::MultipleSeriesManager::LevelController();
    const auto properties = std::make_shared<LevelSuccessSerieProperties>();
    properties->serieId = played->CurrentSelectedSerieId();
    properties->episodeId = played->CurrentSelectedEpisodeId();
    properties->completedEpisodeCountOnCurrentSerie = played->CompletedEpisodeCountOnCurrentSerie();
    properties->isEpisodeAlreadyCompleted = played->IsCurrentEpisodeAlreadyCompleted();
    const bool isCompletedNow = !played->IsCurrentSerieAlreadyCompleted() &&
                                Game::MultipleSeriesSaveHelper::GetSerieUnlockStatus(properties->serieId) ==
                                    Game::UnlockableStatus::Completed;
    const ScreenId popup = isCompletedNow ? ScreenId::LevelSuccessSerieEnd : ScreenId::LevelSuccessSerie;
    Game::PlaySound(Game::AudioEnum::LevelWin);
    if (!Game::AdRemoteConfig::ShowInterstitialAtResult)
      UIFrame::Instance()->OpenWindow(popup, properties);
    else
      OpenAfterAd(InterstitialAdOrigin::finish_win_result, popup, popup, properties);
  });
}

void LevelScreens::OnWon(const Game::GameplayController& gameplay) {
  const auto* level = gameplay.GetMultipleLevelManager()->CurrentLevel();
  if (gameplay.CurrentGameBaseType() == GameBaseType::SeriesBased) return OnEpisodeWon(level);
  const auto* played = dynamic_cast<const Game::QuestionBasedLevel*>(level);
  const auto properties = played ? MakeSuccessProperties(played->Properties()) : nullptr;
  const ScreenId popup = gameplay.CurrentGameBaseType() == GameBaseType::DailyChallenge
                             ? ScreenId::LevelSuccessDailyChallenge
                             : ScreenId::LevelSuccessStory;
  CallInLevel(*this, level, SuccessDelay, [properties, popup] {
    Game::PlaySound(Game::AudioEnum::LevelWin);
    // The lesson is over: straight on to the first real level.
    if (!properties) return Dispatch<Common::GameSuccessNextLevel>();
    if (!Game::AdRemoteConfig::ShowInterstitialAtResult)
      UIFrame::Instance()->OpenWindow(popup, properties);
    else
      OpenAfterAd(InterstitialAdOrigin::finish_win_result, popup, popup, properties);
  });
}

void LevelScreens::OnLost(const Game::GameplayController& gameplay, Game::LevelEndingCondition condition) {
  const GameBaseType type = gameplay.CurrentGameBaseType();
  const auto properties = std::make_shared<CommonFinishFailPopupProperties>();
  properties->gameBaseType = type;
  const auto* levels = gameplay.GetMultipleLevelManager();
  properties->configProvider = levels->CurrentLevelController()->MakePlayOnConfigProvider();
  if (type == GameBaseType::DailyChallenge)
    properties->screenId = condition == Game::LevelEndingCondition::Time
                               ? ScreenId::FinishFailDailyChallengeOutOfTimePopup
                               : ScreenId::FinishFailDailyChallengePopup;
  else if (type != GameBaseType::StoryBased && type != GameBaseType::SeatLeague)
    properties->screenId = ScreenId::FinishFailSeriePopup;
  const float delay = Game::GlobalSaveData::IsUserStayInFailPopup ? 0 : Game::GameplayController::FailFinishDelay;
  CallInLevel(*this, levels->CurrentLevel(), delay, [properties] {
    Game::PlaySound(Game::AudioEnum::LevelFail);
    OpenAfterAd(InterstitialAdOrigin::finish_fail_before_result, properties->screenId, ScreenId::CommonFinishFailPopup,
                properties);
  });
}

// The player gave up: on to another attempt, if they want one.
void LevelScreens::OnLevelFailApproved() {
  const GameBaseType type = Game::AppManager::GetManager<Game::GameplayController>()->CurrentGameBaseType();
  if (type == GameBaseType::DailyChallenge) return OfferDayAgain();
  const bool isEpisode = type == GameBaseType::SeriesBased;
  if (type != GameBaseType::StoryBased && type != GameBaseType::SeatLeague && !isEpisode) return;
  if (!PreLevel::PreLevelPopupIsActive) {
    UIFrame::Instance()->OpenWindow(isEpisode ? ScreenId::FinishFailRedirectSeriePopup
                                              : ScreenId::FinishFailRedirectPopup);
    return;
  }
  const auto properties = std::make_shared<PreLevelPopupProperties>();
  if (isEpisode) properties->seriesStartConfig = Game::AppManager::CurrentGameplayStartConfig();
  properties->gameBaseType = type;
  OfferAgain(properties);
}

void LevelScreens::OfferDayAgain() {
  const auto daily = std::dynamic_pointer_cast<Game::DailyChallengeGameplayStartConfig>(
      Game::AppManager::CurrentGameplayStartConfig());
  const Engine::DateTime today = Game::TimeManager::GetSystemTime();
  // Days of another month are over.
  if (!PreLevel::PreLevelPopupIsActive || !daily || daily->selectedDate.Month() != today.Month())
    return (void)CallLater(0, [] { UIManager::ReturnMenu(Game::ReturnToMenuState::Fail); }, {.owner = this});
  const auto properties = std::make_shared<PreLevelPopupProperties>();
  properties->gameBaseType = GameBaseType::DailyChallenge;
  properties->dailyChallengeLevelDate = daily->selectedDate;
  OfferAgain(properties);
}

void LevelScreens::OfferAgain(const std::shared_ptr<PreLevelPopupProperties>& properties) {
  properties->isOnFail = true;
  using Ads = Game::AdRemoteConfig;
  if (Ads::ShowInterstitialAtResultFail && !Ads::ShowInterstitialAtResultMissed)
    UIFrame::Instance()->OpenWindow(ScreenId::PreLevelPopup, properties);
  else
    OpenAfterAd(InterstitialAdOrigin::finish_fail_to_home, ScreenId::PreLevelPopup, ScreenId::PreLevelPopup, properties);
}

}  // namespace UI
