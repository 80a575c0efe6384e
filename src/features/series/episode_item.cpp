/*
 * Shows one episode in its series' list and keeps its play, replay and locked looks in step with
 * the save. Show stores the ids and the order that the other methods read, so it has to come
 * before a status check, the opening animation or a tap. The buttons start disabled and wait for
 * SetEnabled. Each button makes a start config and goes on to the popup or the game, while
 * TappedInVain on the row brings a dialog that says what has to happen first.
 */
#include "features/series/episode_item.h"

#include <memory>

#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/series/episode_card.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_save_data.h"
#include "features/series/serie_based_visual_data.h"
#include "features/series/series_start_config.h"
#include "level/level_popup_properties.h"
#include "level/level_signals.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/touches_for.h"

namespace UI {

COMPONENT(EpisodeItem)

using Engine::Dispatch;
using Status = Game::UnlockableStatus;

void EpisodeItem::OnCreate() {
  // Taken once from the layout: the animation moves the container away, and a later run must find
  // the same place even if the last one was cut short.
  restPosition = textContainer->AnchoredPosition();
  Listen(playButton->Clicked, [this] { Play(false); });
  Listen(replayButton->Clicked, [this] { Play(true); });
  Listen(row->TappedInVain, &EpisodeItem::SayWhenItOpens);
  SetEnabled(false);
}

void EpisodeItem::SetEnabled(bool to) {
  playButton->SetInteractable(to);
  replayButton->SetInteractable(to);
}

void EpisodeItem::Show(const std::string& serie, const std::string& episode, int order) {
  serieId = serie;
  episodeId = episode;
  orderInList = order;
  Self().SetName("Episode" + std::to_string(order + 1));
  episodeName->SetTerm(MultipleSeriesCommonDataHelper::GetEpisodeTitle(episode));
  episodeNumber->SetText(std::to_string(order + 1));
  CheckUnlockStatus();
}

void EpisodeItem::CheckUnlockStatus() {
  const Status status = Game::MultipleSeriesSaveHelper::GetEpisodeUnlockStatus(serieId, episodeId);
  // Relies on the order of the statuses: whatever lies below Purchased is locked. Play needs
  // exactly Purchased and replay exactly Completed, so the two don't show together.
  const bool isLocked = status < Status::Purchased, isCompleted = status == Status::Completed;
  const bool isBought = Game::MultipleSeriesSaveHelper::GetSerieUnlockStatus(serieId) >= Status::Purchased;
  lockedImage->SetActive(isLocked);
  // While the series isn't bought the hint stays hidden, as the purchase comes before any episode.
  lockedInfoText->Self().SetActive(isLocked && isBought);
  lockedInfoText->SetTerm("Series/AfterEpisode", {{"EPISODE", OpensAfter()}});
  playButton->Self().SetActive(status == Status::Purchased);
  replayButton->Self().SetActive(isCompleted);
  checkMark->SetActive(isCompleted);
  episodeNumber->Self().SetActive(!isCompleted);
}

// Reads the button rather than the save, so it holds only after CheckUnlockStatus has run.
bool EpisodeItem::IsNext() const { return Self().IsActive() && playButton->Self().IsActive(); }

void EpisodeItem::PlayOpeningAnimation() {
  constexpr float Seconds = 0.35f, Stagger = 0.04f, FirstDelay = 0.1f, Height = 100;
  // An earlier run has to stop before the container is moved, or both would write its position and
  // alpha.
  opening.Kill();
  textContainer->SetAnchoredPosition(restPosition + Engine::Vec2(0, Height));
  textGroup->alpha = 0;
  Engine::Sequence coming;
  // The rows come in one after another: order 0 waits 0.1 s, order 3 waits 3 * 0.04 + 0.1 = 0.22
  // s.
  coming.Wait(static_cast<float>(orderInList) * Stagger + FirstDelay)
      .Append(Engine::AnchorTo(*textContainer, restPosition, Seconds).SetEase(Engine::Ease::OutBack))
      .Join(Engine::FadeTo(*textGroup, 1, Seconds));
  opening = coming;
}

void EpisodeItem::SayWhenItOpens() const {
  const Status series = Game::MultipleSeriesSaveHelper::GetSerieUnlockStatus(serieId);
  using Config = Game::MultipleSeriesConfigHelper;
  // Names the level to finish, not the one to reach: with an unlock level of 10 it says 9.
  const std::string levels = std::to_string(Config::UnlockLevel() - 1);
  Dispatch<Common::RequestInfoDialog>(
      series == Status::Locked        ? Engine::Localise(Config::LockedTerm(), {{"LEVEL", levels}})
      : series == Status::Purchasable ? Engine::Localise("Series/BuyFirst")
                                      : Engine::Localise("Series/AfterEpisode", {{"EPISODE", OpensAfter()}}));
}

std::string EpisodeItem::OpensAfter() const {
  const std::string before = Game::MultipleSeriesSaveHelper::GetBlockingEpisode(serieId, episodeId);
  // From an index to the number shown on the row: waiting for index 2 gives "3".
  return std::to_string(Game::MultipleSeriesConfigHelper::GetEpisodeIndexInSerie(serieId, before) + 1);
}

void EpisodeItem::Play(bool isReplay) {
  const auto config = Game::MakeStartConfig<Game::SeriesBasedGameplayStartConfig>(
      Game::GameplayStartConfig::Options{.startedFrom = isReplay ? "episode_item_replay" : "episode_item_play"},
      serieId, episodeId);
  if (!Game::PreLevelPopupRemoteConfigs::PreLevelPopupIsActive) return Dispatch<StartGameplay>(config);
  OpenScreen(ScreenId::PreLevelPopup, MakeEpisodeProperties(config));
}

}  // namespace UI
