/*
 * Shows one series with its state, price, progress and episodes, and sells it. Opening for the
 * first time fills in the fixed look, builds the episode items and then calls SetCard, which draws
 * whatever depends on the unlock status. SetCard runs again when the status or the costs change
 * and when the popup is seen again, so it must be repeatable. A purchase that fails for want of
 * coins leads to the store and is tried once more from there.
 */
#include "features/series/serie_popup.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/series/episode_item.h"
#include "features/series/gift_box_hud.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_manager.h"
#include "features/series/serie_based_visual_data.h"
#include "features/series/serie_info_popup.h"
#include "features/series/series_signals.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/transition.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/fill_bar.h"

namespace UI {

/// The page is short at first and unrolls to its full length.
class SeriePopupOpenAnimation : public PopupTransition {
 protected:
  Engine::Tween Play(Engine::Object& screen) override {
    // The size has to be set before the tweens are built, or the page would be seen at its full
    // length first.
    popupRect->SetSize(startingScale);
    Engine::Sequence opening;
    opening.Append(PopupTransition::Play(screen));
    // Inserted at 0, so the page unrolls together with the usual popup transition and not after
    // it.
    opening.Insert(0, Engine::SizeTo(*popupRect, targetScale, popupScaleVerticalDuration).SetEase(ease));
    return opening;
  }

 private:
  Engine::Ref<Engine::Object> popupRect;
  Engine::Vec2 startingScale, targetScale;
  float popupScaleVerticalDuration = 0.35f;
  Engine::Ease ease = Engine::Ease::OutBack;
  BOOST_DESCRIBE_CLASS(SeriePopupOpenAnimation, (PopupTransition), (), (),
                       (popupRect, startingScale, targetScale, popupScaleVerticalDuration, ease))
};

COMPONENT(SeriePopup)
COMPONENT(SeriePopupOpenAnimation)

using Config = Game::MultipleSeriesConfigHelper;
using Engine::Dispatch;
using Game::MultipleSeriesManager;
using Progress = Game::MultipleSeriesSaveHelper;
using Status = Game::UnlockableStatus;

void SeriePopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(purchaseButton->Clicked, &SeriePopup::PurchaseSerie);
  // The info popup gets its own properties with the id, as it looks up its content by itself.
  Listen(infoButton->Clicked, [this] {
    Dispatch<ClickAnalyticsSignal>(GetScreenId(), "serie_info_popup_open");
    OpenScreen(ScreenId::SerieInfoPopup, std::make_shared<InfoPopupWindowProperties>(SerieId()));
  });
  // The signal comes for any series, so a popup that is hidden or shows another one ignores it.
  // After a purchase SetCard lets the episodes check their status anew, and then they are enabled.
  Listen<SerieUnlockStatusChanged>([this](const std::string& serieId) {
    if (!IsShown() || serieId != SerieId()) return;
    SetCard();
    SetEnableButtons(true);
  });
  Listen<RequestUpdateSeriePopupCosts>([this] {
    if (IsShown()) SetCard();
  });
}

void SeriePopup::OnPropertiesSet() {
  // The request is kept in currencyPanel until On_UIClose resets it.
  currencyPanel.Show({GetScreenId(), CurrencyPanelItem::PGH, Self().Parent(), CurrencyPanelItem::PGH});
}

void SeriePopup::On_UIOpen() {
  // The items, title and scroll position are still there; only what depends on the status can be
  // out of date.
  if (IsSeenAgain()) return SetCard();
  const SerieUICardVisualData& look = MultipleSeriesCommonDataHelper::GetSerieCardData(SerieId());
  serieNameStr->SetTerm(look.serieTitleLocStr);
  serieCardBoardImage->SetSprite(look.serieBoardSprite);
  CreateEpisodes();
  SetCard();
  // This is the starting point in case no episode is next. It comes after CreateEpisodes, since
  // the length of the content depends on the items.
  scrollView->SetNormalizedPosition(Engine::Axis::Y, 1);
  // Whoever comes for the fifth episode finds it.
  const auto next = std::ranges::find_if(episodes, [](const auto& episode) { return episode->IsNext(); });
  if (next != episodes.end()) scrollView->ScrollTo((*next)->Self());
}

void SeriePopup::CreateEpisodes() {
  const Game::SerieConfig* serie = Config::FindSerie(SerieId());
  // An unknown series counts as one without episodes. Then each pass of the loop below leaves at i
  // >= count, before serie is used.
  const std::size_t count = serie ? serie->episodes.size() : 0;
  while (episodes.size() < count) episodes.emplace_back(episodeItem.Build<EpisodeItem>(episodeContainer.Get()));
  for (std::size_t i = 0; i < episodes.size(); ++i) {
    // Items are reused between series. After one with 8 episodes, a series with 5 shows items 0 to
    // 4 and switches off 5 to 7, which wait for the next long one.
    episodes[i]->Self().SetActive(i < count);
    if (i >= count) continue;
    episodes[i]->Show(SerieId(), serie->episodes[i].id, static_cast<int>(i));
    episodes[i]->PlayOpeningAnimation();
  }
}

void SeriePopup::SetCard() {
  const Game::SerieConfig* serie = Config::FindSerie(SerieId());
  if (!serie) return;
  const Status status = Progress::GetSerieUnlockStatus(SerieId());
  const CommonSerieData& look = MultipleSeriesCommonDataHelper::GetCommonData(status);
  serieCardStatusCardImage->SetSprite(look.cardSprite);
  serieCardHubImage->SetSprite(look.hubSprite);
  infoButtonImage->SetSprite(look.infoSprite);
  lockedInfoText->Self().SetActive(status == Status::Locked);
  // The text names the level before the unlock level: with UnlockLevel() at 20 it gets 19.
  lockedInfoText->SetTerm(Config::LockedTerm(), {{"LEVEL", std::to_string(Config::UnlockLevel() - 1)}});
  purchaseButton->Self().SetActive(status == Status::Purchasable);
  purchaseButton->SetText(std::to_string(serie->purchaseAmount));
  purchasedContainer->SetActive(status == Status::Purchased);
  if (status == Status::Purchased) {
    // Init sets the number of steps and has to come before the fill: 3 completed of 8 episodes
    // means Init(8), then a jump to 3 without animation.
    fillBar->Init(static_cast<int>(serie->episodes.size()));
    fillBar->InstantFillBar(Progress::GetCompletedEpisodeCount(SerieId()));
  }
  claimedMark->SetActive(status == Status::Completed);
  giftBoxHud->SetHud(SerieId());
  // Both bounds are needed: there can be more items than episodes, left over from a longer series,
  // and the items need not have been built yet.
  for (std::size_t i = 0; i < serie->episodes.size() && i < episodes.size(); ++i) episodes[i]->CheckUnlockStatus();
}

void SeriePopup::SetEnableButtons(bool to) {
  for (const auto& episode : episodes) episode->SetEnabled(to);
}

void SeriePopup::PurchaseSerie() {
  // A copy, because the callbacks below are kept by the store request and outlive this call.
  const std::string id = SerieId();
  auto* series = Game::AppManager::GetManager<MultipleSeriesManager>();
  // The store opens only if the purchase failed and CanPurchaseSerie says no as well. A purchase
  // that failed although it was possible ends here, as more coins would not help.
  if (!series || series->TryPurchaseSerie(id) || MultipleSeriesManager::CanPurchaseSerie(id)) return;
  const auto canPay = [id] { return MultipleSeriesManager::CanPurchaseSerie(id); };
  // The popup can be gone or hidden by the time the store calls back, hence the Ref and IsShown.
  // Asking canPay first keeps a still too small purchase from opening the store again.
  const auto again = [self = Engine::Ref<SeriePopup>(*this), canPay] {
    if (self && self->IsShown() && canPay()) self->PurchaseSerie();
  };
  // The same condition lets the store close and allows the second attempt.
  Dispatch<RequestOpenStorePopup>({.canClose = canPay,
                                   .caller = std::string(Engine::NameOf(GetScreenId())),
                                   .onPurchase = again,
                                   .withoutRewardAnimation = true});
}

}  // namespace UI
