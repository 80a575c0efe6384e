/*
 * Fills the popup before a level with an episode's title, number and name, and starts the episode
 * from there. The card shares the start config with its maker, so boosters picked in the popup
 * land in the object that was handed in. Play then goes one of two ways: an episode opened from
 * the list starts with that config, while the one after a win passes a health check and a request
 * for an advertisement first.
 */
#include "features/series/episode_card.h"

#include "app/ads/ad_requests.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_save_data.h"
#include "features/series/serie_based_visual_data.h"
#include "features/series/series_start_config.h"
#include "level/level_flow.h"
#include "level/level_popup_properties.h"
#include "level/level_signals.h"

namespace UI {

using Engine::Dispatch;

namespace {

void GoOn() {
  // Handed over as a callback, so whoever handles the request decides when the next level comes.
  const auto next = [] { Dispatch<Game::GameSuccessNextLevel>(); };
  Dispatch<Common::RequestPotentialInterstitialAd>(Game::InterstitialAdRequest{
      Game::InterstitialAdOrigin::finish_win_to_next_level, ScreenId::PreLevelPopup, next});
}

class EpisodeCard : public PreLevelCard {
 public:
  EpisodeCard(std::shared_ptr<Game::SeriesBasedGameplayStartConfig> played, bool isNext)
      : config(std::move(played)), isNext(isNext) {
    const int index = Game::MultipleSeriesConfigHelper::GetEpisodeIndexInSerie(config->serieId, config->episodeId);
    title = {MultipleSeriesCommonDataHelper::GetSerieCardData(config->serieId).serieTitleLocStr, {}};
    // The index counts from 0 and the tag from 1, so index 2 shows 3.
    tag = {"Gameplay/Episode", {{"LVL_COUNT", std::to_string(index + 1)}}};
    levelId = config->episodeId;
    name = {MultipleSeriesCommonDataHelper::GetEpisodeTitle(config->episodeId), {}};
    // An episode that is already completed doesn't count as a new win when it is replayed.
    countsWins = Game::MultipleSeriesSaveHelper::GetEpisodeUnlockStatus(config->serieId, config->episodeId) !=
                 Game::UnlockableStatus::Completed;
  }

  void Play(const std::vector<Game::BoosterType>& boosters) const override {
    // The application's own object for the next episode: what is set here counts there.
    config->TakeBoosters(boosters);
    if (!isNext) return Dispatch<Game::StartGameplay>(config);
    if (!config->useHealth || Game::LevelFlow::CanStartGamePlay()) return GoOn();
    Dispatch<Common::PlayerNoHealth>(std::string(Engine::NameOf(ScreenId::PreLevelPopup)), [](bool obtained) {
      if (obtained) GoOn();
    });
  }

 private:
  std::shared_ptr<Game::SeriesBasedGameplayStartConfig> config;
  bool isNext;
};

}  // namespace

std::shared_ptr<PreLevelPopupProperties> MakeEpisodeProperties(
    std::shared_ptr<Game::SeriesBasedGameplayStartConfig> config, bool isNext) {
  const auto properties = std::make_shared<PreLevelPopupProperties>();
  properties->gameBaseType = Game::GameBaseType::SeriesBased;
  properties->card = std::make_shared<EpisodeCard>(std::move(config), isNext);
  return properties;
}

}  // namespace UI
