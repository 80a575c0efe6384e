#include "level/before/pre_level_play_buttons_ui_controller.h"

#include <algorithm>

#include "app/signals.h"
#include "app/ads/ad_requests.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/level_flow.h"
#include "features/daily_challenge/daily_play_buttons.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(PreLevelPlayButtonsUIController)

using Engine::Dispatch;
using Game::BoosterType;
using Game::GameBaseType;
using Game::InterstitialAdOrigin;

namespace {

constexpr ScreenId Here = ScreenId::PreLevelPopup;

std::vector<BoosterType> SelectedBoosters() {
  std::vector<BoosterType> selected;
  Dispatch<Common::RequestSelectedBoosters>([&](const std::vector<BoosterType>& boosters) { selected = boosters; });
  return selected;
}

template <class F>
void AfterAd(InterstitialAdOrigin origin, F next) {
  Dispatch<Common::RequestPotentialInterstitialAd>(Game::InterstitialAdRequest{origin, Here, next});
}

}  // namespace

void PreLevelPlayButtonsUIController::OnCreate() {
  Listen(playButton->Clicked, &PreLevelPlayButtonsUIController::OnPlayButtonClicked);
  Listen(dailyButtons->OnPlay, [this] {
    LetStart(false);
    StartDay(true);
  });
  Listen(dailyButtons->OnPaid, &PreLevelPlayButtonsUIController::StartDay);
  Listen<Common::PlayerNoHealth>([this] { LetStart(true); });
  Listen<Game::RequestAddressableNoConnectionPopup>([this] { LetStart(true); });
}

void PreLevelPlayButtonsUIController::SetButtonVisibility(const std::string& replayTerm,
                                                          const std::string& playTerm) {
  const bool isDaily = properties.gameBaseType == GameBaseType::DailyChallenge;
  const std::string& term = properties.isOnFail ? replayTerm : playTerm;
  playButton->Self().SetActive(!isDaily);
  playButton->SetTerm(term);
  LetStart(true);
  dailyButtons->Self().SetActive(isDaily);
  if (!isDaily) return;
  dailyButtons->Show(properties.dailyChallengeLevelDate, Here, false);
  dailyButtons->SetTerm(term);
}

void PreLevelPlayButtonsUIController::SetThemeVisual(Engine::SpriteRef sprite, const std::string& textStyle) {
  playButton->Self().Get<Engine::Image>()->SetSprite(sprite);
  playButton->Label()->SetStyle(textStyle);
}

void PreLevelPlayButtonsUIController::LetStart(bool to) {
  playButton->SetInteractable(to);
  dailyButtons->SetInteractable(to);
}

void PreLevelPlayButtonsUIController::OnPlayButtonClicked() {
  const std::vector<BoosterType> boosters = SelectedBoosters();
  LetStart(false);
  if (properties.isOnFail)
    return AfterAd(InterstitialAdOrigin::finish_fail_retry,
                   [boosters] { Dispatch<Common::RetryGame>(Game::RetryReason::Fail, boosters); });
  if (properties.gameBaseType == GameBaseType::SeriesBased) return StartSeries(boosters);
  Dispatch<StartStoryGameplayFromUI>(Here, "prelevel_play_button", "prelevel_play_after_inter", false, boosters);
}

void PreLevelPlayButtonsUIController::StartDay(bool mayShowAd) const {
  const auto start = [day = properties.dailyChallengeLevelDate, boosters = SelectedBoosters()] {
    Dispatch<Game::StartDailyChallengeLevel>("daily_challenge_pre_level_popup", day, boosters);
  };
  properties.isOnFail && mayShowAd ? AfterAd(InterstitialAdOrigin::finish_fail_retry, start) : start();
}

void PreLevelPlayButtonsUIController::StartSeries(const std::vector<BoosterType>& boosters) {
  const auto has = [&](BoosterType type) {
    return std::find(boosters.begin(), boosters.end(), type) != boosters.end();
  };
  // The application's own object for the next episode: what is set here counts there.
  const auto& config = properties.seriesStartConfig;
  if (!config) return LetStart(true);
  config->isGameStartedWithBonusLifeBooster = has(BoosterType::BonusLife);
  config->SetGameStartedWithAutoSeatBooster(has(BoosterType::AutoSeat));
  if (!properties.isNextLevel) return Dispatch<Common::StartGameplay>(config);
  const auto next = [] {
    AfterAd(InterstitialAdOrigin::finish_win_to_next_level, [] { Dispatch<Common::GameSuccessNextLevel>(); });
  };
  if (!config->useHealth || Game::LevelFlow::CanStartGamePlay()) return next();
  Dispatch<Common::PlayerNoHealth>(std::string(Engine::NameOf(Here)), [next](bool obtained) {
    if (obtained) next();
  });
}

}  // namespace UI
