/*
 * Runs the screen after a won episode, from the coins and the progress bar to the buttons that
 * lead on. On a first win the reward buttons stand alone; Leave then leads through OnRewardTaken
 * to ShowButtonHub, which puts the next and home buttons in their place. A replayed episode has no
 * coins to take, so ShowWin brings the second set at once. The end of a series overrides some of
 * these steps, so that the bar and the unfolding card play before the same buttons appear.
 */
#include "features/series/level_success_serie.h"

#include "app/ads/ad_requests.h"
#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/banners/banner_offer_area.h"
#include "economy/multiplier_booster_timer_widget.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "economy/skip_it_widget.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/series/chapter_progress_item.h"
#include "features/series/episode_card.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_save_data.h"
#include "features/series/serie_based_visual_data.h"
#include "features/series/series_start_config.h"
#include "level/level_flow.h"
#include "level/win_reward.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/fill_bar.h"

namespace UI {

COMPONENT(LevelSuccessSerie)
COMPONENT(LevelSuccessSerieEnd)

using Config = Game::MultipleSeriesConfigHelper;
using Engine::Dispatch;
using Remote = Game::MultipleSeriesRemoteConfig;

namespace {
/// Between the coins and the end of the story.
constexpr float CardDelay = 0.2f;
}  // namespace

void LevelSuccessSerie::OnCreate() {
  LevelSuccessScreen::OnCreate();
  Listen(nextLevelButton->Clicked, &LevelSuccessSerie::OnNextLevelClicked);
}

int LevelSuccessSerie::RewardedMultiplier() const { return Remote::MultipleSerieInBetweenRewardMultiplier; }

Game::DiffInfo LevelSuccessSerie::RewardedDiffInfo() const {
  return {Game::DiffReason::episode_end, Game::DiffReasonAction::episode_end_rewarded_claim, {}, {}};
}

void LevelSuccessSerie::OnPropertiesSet() {
  // A replay skips the base class's step; ShowWin hides the coins and the reward buttons for it.
  if (!Properties().isEpisodeAlreadyCompleted) LevelSuccessScreen::OnPropertiesSet();
}

void LevelSuccessSerie::ShowWin() {
  LevelSuccessScreen::ShowWin();
  const LevelSuccessSerieProperties& won = Properties();
  const SerieUICardVisualData& look = MultipleSeriesCommonDataHelper::GetSerieCardData(won.serieId);
  serieTitle->SetTerm(look.serieTitleLocStr);
  serieImage->SetSprite(look.serieBoardSprite);
  // With 20 gold and a multiplier of 3 the texts say 20, 60 and "x3".
  const int gold = Game::WinRewardSaveData::gold, times = RewardedMultiplier();
  continueCoinRewardText->SetText(std::to_string(gold));
  rewardedCoinRewardText->SetText(std::to_string(gold * times));
  multiplierText->SetText("x" + std::to_string(times));
  coinReward->SetActive(!won.isEpisodeAlreadyCompleted);

  const int now = Game::MultipleSeriesSaveHelper::GetCompletedEpisodeCount(won.serieId);
  fillBar->Init(Config::EpisodeCount(won.serieId));
  // The bar starts from the count in the properties and runs to the saved one: with 3 there and 4
  // saved, it stands at 3 and fills to 4. If they are equal it stays still, and the minimum keeps
  // it from starting beyond the save.
  fillBar->InstantFillBar(std::min(won.completedEpisodeCountOnCurrentSerie, now));
  if (won.completedEpisodeCountOnCurrentSerie < now) fillBar->AnimateFillBar(now, 0, Engine::Ease::InSine);

  nextLevelButton->SetInteractable(true);
  homeButton->SetInteractable(true);
  // An empty id means that no episode follows, so there is nothing to go on to. The button also
  // needs a connection for advertisements.
  nextLevelButton->Self().SetActive(!Config::GetNextAfterGivenId(won.serieId, won.episodeId).empty() &&
                                    Game::AppManager::IsConnectionAvailableForAds());
  rvButtonHub->SetActive(!won.isEpisodeAlreadyCompleted);
  buttonHub->SetActive(won.isEpisodeAlreadyCompleted);
  multiplierBoosterTimerWidget->Self().SetActive(false);
  if (!won.isEpisodeAlreadyCompleted) return;
  bannerOfferArea->Clear();
  ShowMultiplier();
}

void LevelSuccessSerie::Leave(bool fromRewarded) {
  // Who has just watched an advertisement isn't shown another.
  if (fromRewarded) return OnRewardTaken(true);
  // The screen may be gone or hidden when the callback runs, so it holds a reference that can be
  // tested instead of a bare pointer.
  const auto goOn = [self = Engine::Ref<LevelSuccessSerie>(*this)] {
    if (self && self->IsShown()) self->OnRewardTaken(false);
  };
  Dispatch<Common::RequestPotentialInterstitialAd>(
      Game::InterstitialAdRequest{Game::InterstitialAdOrigin::finish_win_to_next_level, GetScreenId(), goOn});
}

void LevelSuccessSerie::OnRewardTaken(bool fromRewarded) {
  // The plain text takes over the multiplied amount: 20 becomes 60 with a multiplier of 3.
  if (fromRewarded) continueCoinRewardText->SetText(rewardedCoinRewardText->Shown());
  Dispatch<Common::InstantRunRewards>();
  bannerOfferArea->Clear();
  rvButtonHub->SetActive(false);
  ShowButtonHub();
}

void LevelSuccessSerie::ShowButtonHub() {
  buttonHub->SetActive(true);
  ShowMultiplier();
  // A second tap on the button that stood here doesn't count for these.
  for (const auto& button : {nextLevelButton, homeButton}) {
    button->SetInteractable(false);
    // The button is captured by copy, as the loop's variable is gone by the time the tween ends.
    Engine::ScaleTo(button->Self(), 1, 0.5f).From(0).SetEase(Engine::Ease::OutBack).OnComplete([button] {
      button->SetInteractable(true);
    });
  }
}

void LevelSuccessSerie::ShowMultiplier() {
  const std::string& serie = Properties().serieId;
  const std::string next = Config::GetNextAfterGivenId(serie, Properties().episodeId);
  // Only a next episode that was never won refreshes the widget; otherwise it stays hidden, as
  // ShowWin left it.
  if (!next.empty() && Game::MultipleSeriesSaveHelper::GetEpisodeCompleteCount(serie, next) == 0)
    multiplierBoosterTimerWidget->Refresh();
}

void LevelSuccessSerie::OnNextLevelClicked() {
  const auto config = std::dynamic_pointer_cast<Game::SeriesBasedGameplayStartConfig>(
      Game::AppManager::CurrentGameplayStartConfig());
  // The cast gives null when the current config isn't one of a series, and then the way leads
  // home.
  if (!config) return GoBackHomeAfterInter();
  // The current config is moved on in place, so both the popup and the direct way start from the
  // new episode.
  config->SetEpisode(Config::GetNextAfterGivenId(Properties().serieId, Properties().episodeId));
  if (Game::PreLevelPopupRemoteConfigs::PreLevelPopupIsActive)
    return OpenScreen(ScreenId::PreLevelPopup, MakeEpisodeProperties(config, true));
  // Reached only without the popup; with it, the card's Play does this health check, so the player
  // isn't asked twice.
  if (!config->useHealth || Game::LevelFlow::CanStartGamePlay()) return GoToNextLevel();
  Dispatch<Common::PlayerNoHealth>(std::string(Engine::NameOf(GetScreenId())),
                                   [self = Engine::Ref<LevelSuccessSerie>(*this)](bool obtained) {
                                     if (obtained && self) self->GoToNextLevel();
                                   });
}

// The end of a series

void LevelSuccessSerieEnd::ShowWin() {
  LevelSuccessSerie::ShowWin();
  // Puts the bar back to the count in the properties, because at the end of a series its run to
  // the full count waits for ShowButtonHub.
  fillBar->InstantFillBar(Properties().completedEpisodeCountOnCurrentSerie);
  chapterProgressItem->ShrinkInstantly();
  nextLevelButton->Self().SetActive(false);
}

void LevelSuccessSerieEnd::ShowButtonHub() {
  // Bar and card start together after 0.2 s. The buttons come when the card's sequence completes,
  // at about 0.2 + 0.5 = 0.7 s with the default duration.
  fillBar->AnimateFillBar(Config::EpisodeCount(Properties().serieId), CardDelay, Engine::Ease::InSine);
  chapterProgressItem->Animate(CardDelay, [this] { LevelSuccessSerie::ShowButtonHub(); });
}

}  // namespace UI
