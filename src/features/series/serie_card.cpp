/*
 * Draws one series in the list and opens its episodes on a tap. InitializeCard sets the id and the
 * fixed looks, then Arrange switches the parts that depend on the status. A completion that is due
 * is held back: the card flies in as purchased and turns to completed when the flight ends.
 * Looking at the episodes also clears the marks for a new series.
 */
#include "features/series/serie_card.h"

#include <algorithm>

#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/series/multiple_series_config.h"
#include "features/series/serie_based_visual_data.h"
#include "features/series/series_signals.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/fill_bar.h"

namespace UI {

COMPONENT(SerieCard)

using Config = Game::MultipleSeriesConfigHelper;
using Engine::Dispatch;
using Progress = Game::MultipleSeriesSaveHelper;
using Save = Game::MultipleSeriesSaveData;
using Status = Game::UnlockableStatus;
using Visuals = MultipleSeriesCommonDataHelper;

void SerieCard::OnCreate() {
  // Remembered before any flight moves the container; each opening starts from here and ends at
  // {0, 0}.
  animationInitialPosition = cardAnimationContainer->AnchoredPosition();
  Listen(cardButtonToOpenPopup->Clicked, &SerieCard::OpenEpisodesPopup);
  Listen(playButton->Clicked, &SerieCard::OnPlayOrBuy);
  Listen(purchaseButton->Clicked, &SerieCard::OnPlayOrBuy);
}

// Serves both the play and the purchase button: it reports the click and shows the episodes, and
// charges nothing itself.
void SerieCard::OnPlayOrBuy() {
  Dispatch<ClickAnalyticsSignal>(ScreenId::MultipleSeriesPopup, serieId);
  OpenEpisodesPopup();
}

void SerieCard::InitializeCard(std::string id) {
  // Set first, since the lookups below and UpdateCardStatus read it.
  serieId = std::move(id);
  Self().SetName("Serie " + serieId);
  const SerieUICardVisualData& look = Visuals::GetSerieCardData(serieId);
  serieNameStr->SetTerm(look.serieTitleLocStr);
  serieCardBoardImage->SetSprite(look.serieBoardSprite);
  UpdateCardStatus();
}

void SerieCard::UpdateCardStatus() { Arrange(Progress::GetSerieUnlockStatus(serieId)); }

void SerieCard::Arrange(Status status) {
  const Game::SerieConfig* serie = Config::FindSerie(serieId);
  // Without a config the card keeps its present look.
  if (!serie) return;
  const CommonSerieData& look = Visuals::GetCommonData(status);
  serieCardStatusCardImage->SetSprite(look.cardSprite);
  serieNameStr->SetStyle(look.titleStyle);

  const bool isNew = std::find(Save::NewSeries.begin(), Save::NewSeries.end(), serieId) != Save::NewSeries.end();
  // Needs the series mode unlocked and a status of Purchasable or Purchased. A completed series
  // shows no marker, even if it is still in the new list.
  newSeriesNotificationMarker->SetActive(Save::IsUnlocked &&
                                         (status == Status::Purchasable || status == Status::Purchased) &&
                                         (isNew || !Progress::IsSeriesUnlockedNotified(serieId)));
  lockedVeil->SetActive(status == Status::Locked);
  lockedInfoText->Self().SetActive(status == Status::Locked);
  // Names the level before the unlocking one: an unlock level of 21 shows 20.
  lockedInfoText->SetTerm(Config::LockedTerm(), {{"LEVEL", std::to_string(Config::UnlockLevel() - 1)}});
  episodeCountText->Self().SetActive(status == Status::Purchasable || status == Status::Completed);
  episodeCountText->SetTerm("Series/EpisodeCount", {{"COUNT", std::to_string(serie->episodes.size())}});
  purchaseButton->Self().SetActive(status == Status::Purchasable);
  purchaseButton->SetText(std::to_string(serie->purchaseAmount));
  playButton->Self().SetActive(status == Status::Purchased);
  completedMark->SetActive(status == Status::Completed);
  fillBar->Self().SetActive(status == Status::Purchased);
  // The bar is hidden for other statuses and needs no values. With 4 of 10 episodes completed it
  // gets Init(10), then InstantFillBar(4).
  if (status != Status::Purchased) return;
  fillBar->Init(static_cast<int>(serie->episodes.size()));
  fillBar->InstantFillBar(Progress::GetCompletedEpisodeCount(serieId));
}

void SerieCard::OpenEpisodesPopup() {
  // The signal goes out only on the first look. Leaving the new list is done outside this test,
  // because a series can be in that list although it was looked at.
  if (!Progress::IsSeriesUnlockedNotified(serieId)) {
    Progress::SetSerieUnlockedNotified(serieId);
    Dispatch<AnySerieUnlockNotified>();
  }
  Progress::RemoveNewSerieFromNewSerieList(serieId);
  newSeriesNotificationMarker->SetActive(false);
  Dispatch<ShowSeriePopup>(serieId);
}

void SerieCard::PlayOpeningAnimation(int order) {
  constexpr float Seconds = 0.5f, Stagger = 0.1f;
  // The former flight has to stop before the position is reset, or both would move the container.
  opening.Kill();
  // The save may already say Completed, so the earlier look is passed in directly.
  if (isCelebrationDue) Arrange(Status::Purchased);
  cardAnimationContainer->SetAnchoredPosition(animationInitialPosition);
  // The delay grows with the order: card 3 waits 0.3 seconds and arrives after 0.8.
  opening = Engine::AnchorTo(*cardAnimationContainer, {0, 0}, Seconds)
                .SetEase(Engine::Ease::OutBack)
                .SetDelay(static_cast<float>(order) * Stagger)
                .OnComplete([this] {
                  // Reads and clears the flag in one step, so one completion is celebrated once.
                  if (!std::exchange(isCelebrationDue, false)) return;
                  completionParticle->Play();
                  Arrange(Status::Completed);
                });
}

}  // namespace UI
