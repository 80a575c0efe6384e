/*
 * Runs the window in which a lost level is either continued or given up. Opening it fetches the
 * default, advertisement and premium offers from the level's config provider and lays out the
 * buttons for them. Coins, an advertisement or skip-it, and a bought pack all end in KeepPlaying,
 * which sends the chosen offer on and closes the window. Declining goes through the insist steps,
 * then a possible interstitial and the win streak check, and ends in OnClose. The stage ties these
 * paths together: buying and declining start only while it is Open, and closing the window sets it
 * back.
 */
#include "level/lost/common_finish_fail_popup.h"

#include <stdexcept>

#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/remote_config.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "economy/skip_it_remote_config.h"
#include "economy/skip_it_widget.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/core/gameplay_controller.h"
#include "level/level_signals.h"
#include "level/lost/finish_fail_banner_offer_area.h"
#include "level/lost/play_on_button.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/transition.h"
#include "ui/frame/ui_signals.h"

namespace UI {

RECORD(TextLocInfo)
COMPONENT(CommonFinishFailPopup)

using Engine::Dispatch;
using Game::DiffInfo;
using Game::DiffReason;
using Game::DiffReasonAction;
using Game::LevelProgress;

namespace {

constexpr float NoThanksFadeSeconds = 0.75f;

}  // namespace

void CommonFinishFailPopup::OnCreate() {
  PopupBase::OnCreate();
  // This runs once, before any properties are set, so the widget gets a function for the usage and
  // not a value. Calling it needs the config provider, which changes with each lost level.
  playOnSkipItWidget->SetData({std::string(),
                               {DiffReason::level_fail, DiffReasonAction::buy_refill_by_skip_it, {}, {}},
                               Game::RewardedAdOrigin::finish_fail_continue,
                               [this] { return Usage(); }});
  Listen(playOnSkipItWidget->OnResult, &CommonFinishFailPopup::OnSkipItResult);
  // While an advertisement is on its way, nothing else can be chosen.
  Listen(playOnSkipItWidget->OnAdRequested, [this] { SetButtonsInteractable(false); });
  Listen(playOnButton->Clicked, &CommonFinishFailPopup::OnCoinClicked);
  Listen(premiumPlayOnButton->Clicked, &CommonFinishFailPopup::OnPremiumClicked);
  Listen(bannerOfferArea->OfferPurchased, &CommonFinishFailPopup::OnOfferPurchased);
  Listen(noThanksButton->Clicked, &CommonFinishFailPopup::OnNoThanksClicked);
  Listen(quitInsistUIController->InsistShow, &CommonFinishFailPopup::OnInsistShow);
  Listen(quitInsistUIController->InsistEnd, &CommonFinishFailPopup::OnQuitConfirmed);
}

void CommonFinishFailPopup::OnPropertiesSet() {
  // The other methods dereference the provider without a test, so a missing one is stopped here,
  // before the window shows anything.
  if (!Properties().configProvider) throw std::logic_error("no level was lost");
  playOnSkipItWidget->SetScreenName(std::string(Engine::NameOf(CurrentScreenId())));
  // Only what one can pay with: lives look like the hearts that the window is about.
  currencyPanel.Show({GetScreenId(),
                      Provider().RvLimit() < 1 ? CurrencyPanelItem::GoldArea : CurrencyPanelItem::GSI,
                      Self().Parent(), CurrencyPanelItem::PGHSI});
}

// What is offered

Game::RvUsageData CommonFinishFailPopup::Usage() const {
  const auto& provider = Provider();
  return {provider.LastRewardedUsageTime(), provider.RvLimit(), provider.RvDailyIntervalInMinute()};
}

// A negative attempt limit switches that check off. Otherwise a count equal to the limit still
// passes: with a limit of 3, the third failed attempt shows the button and the fourth does not.
bool CommonFinishFailPopup::CanShowRv() const {
  const auto& provider = Provider();
  const int limit = Game::RemoteConfig::PlayOnRVFailAttemptLimit;
  if (limit >= 0 && provider.FailAttemptCount() > limit) return false;
  if (provider.TotalRvLimit() <= 0) return false;
  // With the countdown setting on, the button shows even when today's uses are spent or the
  // interval is still running. Without it, both must allow a view now.
  if (Game::RemoteConfig::RvDailyLimitShowCountdown) return true;
  return provider.RvLimit() > 0 && Usage().IsIntervalOver();
}

// Compares the offers by what ended the level: hearts when lives ran out, time when the clock did.
// With 3 hearts in both offers and no boosters, premium isn't worth showing after a loss of lives,
// even if its duration differs. It reads the offer members, so ShowOffers has to fill them first.
bool CommonFinishFailPopup::IsPremiumWorthIt() const {
  if (!premiumOffer.Boosters.empty()) return true;
  switch (Provider().EndingCondition()) {
    case Game::LevelEndingCondition::Life:
      return premiumOffer.HeartAmount != defaultOffer.HeartAmount;
    case Game::LevelEndingCondition::Time:
      return premiumOffer.Duration != defaultOffer.Duration;
    default:
      return true;
  }
}

void CommonFinishFailPopup::On_UIOpen() {
  // The window that told of a lost climb is gone: nothing can be bought here any more.
  if (stage == Stage::Declined) return;
  stage = Stage::Open;
  const bool isOutOfTime = Provider().EndingCondition() == Game::LevelEndingCondition::Time;
  const TextLocInfo& words = isOutOfTime ? timeoutFailTextLocInfo : lifeFailTextLocInfo;
  titleLocalize->SetTerm(words.titleLocStr);
  descriptionLocalize->SetTerm(words.descriptionLocStr);
  quitInsistUIController->Initialize(CurrentScreenId());
  quitInsistUIController->Prepare(Properties().gameBaseType);
  quitInsistUIController->HideAll();
  ShowOffers();
  // Must stand between the two calls around it: ShowOffers works out isPremiumFirstFail, and the
  // banner needs both flags before it is shown.
  bannerOfferArea->SetFail(isPremiumFirstFail, isOutOfTime);
  bannerOfferArea->Show(std::string(Engine::NameOf(CurrentScreenId())));
  SetButtonsInteractable(true);
}

void CommonFinishFailPopup::ShowOffers() {
  const auto& provider = Provider();
  const bool canShowRv = CanShowRv();
  defaultOffer = provider.GetDefaultOffer();
  rvOffer = provider.GetRvOffer();
  premiumOffer = provider.GetPremiumOffer();
  // The premium layout gives way to the advertisement: if that button can be shown, premium isn't
  // offered even on a first premium fail.
  isPremiumFirstFail = provider.IsFirstPremiumFail() && !canShowRv && IsPremiumWorthIt();

  playOnButton->Show(defaultOffer);
  playOnSkipItWidget->Self().SetActive(canShowRv);
  if (canShowRv) playOnSkipItWidget->UpdateSkipItWidget();
  rvRewardArea->UpdateWithOffer(rvOffer);
  // The advertisement's reward is spelled out only where its hearts or duration differ from what
  // coins buy.
  rvRewardArea->Self().SetActive(rvOffer.HeartAmount != defaultOffer.HeartAmount ||
                                 rvOffer.Duration != defaultOffer.Duration);
  playOnRewardArea->Self().SetActive(!isPremiumFirstFail);
  playOnAlternativeRewardArea->SetActive(isPremiumFirstFail);
  if (isPremiumFirstFail) {
    premiumPlayOnButton->Show(premiumOffer);
    defaultPanel->UpdateWithOffer(defaultOffer);
    premiumPanel->UpdateWithOffer(premiumOffer);
    // The premium layout is complete here. What follows belongs to the plain layout, including
    // hiding a premium button left from an earlier opening.
    return;
  }
  premiumPlayOnButton->Hide();
  playOnRewardArea->UpdateWithOffer(defaultOffer);
  const auto* level =
      Game::AppManager::GetManager<Game::GameplayController>()->GetMultipleLevelManager()->CurrentLevel();
  const int extra = level ? level->AdditionalPlayOnLifeAmount() : 0;
  // Shows the level's extra lives as an addition: with an offer of 4 hearts of which 1 is extra,
  // the item goes from 3 to 4. Offers with a duration are left out, as are later attempts.
  if (extra > 0 && defaultOffer.Duration == 0 && provider.FailAttemptCount() <= 1)
    playOnRewardArea->Item(0)->PlayAdditionalLife(defaultOffer.HeartAmount - extra, defaultOffer.HeartAmount);
}

void CommonFinishFailPopup::SetButtonsInteractable(bool to) {
  buttonArea->SetInteractable(to);
  offers->SetInteractable(to);
  // A fade left running would switch the no-thanks group on again when it completes, even after a
  // call with false. The alpha is then set to 1 because the killed fade may have stopped halfway.
  noThanksFade.Kill();
  noThanksCanvasGroup->alpha = 1;
  noThanksCanvasGroup->SetInteractable(to);
}

// Going on

void CommonFinishFailPopup::BuyContinue(bool premium) {
  if (stage != Stage::Open) return;
  // A copy, so the price checked, the price paid and the offer granted are the same one throughout
  // this call.
  const Game::PlayOnOfferDisplayData offer = premium ? premiumOffer : defaultOffer;
  if (!Game::GlobalSaveData::Gold.CanUse(offer.Cost)) {
    const auto canPay = [cost = offer.Cost] { return Game::GlobalSaveData::Gold.CanUse(cost); };
    // Runs after a purchase in the store, when this window may be gone or closed, hence the tests.
    // It goes through BuyContinue from the start, so the stage and the balance are checked again
    // before coins are taken.
    const auto again = [self = Engine::Ref<CommonFinishFailPopup>(*this), canPay, premium] {
      if (self && self->IsShown() && canPay()) self->BuyContinue(premium);
    };
    Dispatch<RequestOpenStorePopup>({.canClose = canPay,
                                     .caller = std::string(Engine::NameOf(CurrentScreenId())),
                                     .onPurchase = again,
                                     .withoutRewardAnimation = true});
    return;
  }
  // The coins go in the same write in which the hearts come.
  SDK::SaveManager::SaveTogether([&] {
    // KeepPlaying depends on the payment: if Pay refuses, the stage stays Open and the window
    // remains usable.
    if (Game::Pay(Game::ConsumableItemType::Gold, offer.Cost,
                  {DiffReason::level_fail, DiffReasonAction::buy_refill_by_coin, {}, {}}))
      KeepPlaying(premium ? LevelProgress::continue_with_premium_coin : LevelProgress::continue_with_coin, offer);
  });
}

// The stage alone can't stop a late result, because On_UIClose sets it back to Open; IsShown
// covers a window that has already closed.
void CommonFinishFailPopup::OnSkipItResult(bool success, bool isRewarded) {
  // An advertisement that ends late means nothing any more.
  if (stage != Stage::Open || !IsShown()) return;
  // Gives back the buttons that were disabled when the advertisement was requested.
  if (!success) return SetButtonsInteractable(true);
  // Taken before KeepPlaying closes the window, so that counting the use afterwards doesn't rely
  // on the window's properties.
  const auto provider = Properties().configProvider;
  KeepPlaying(isRewarded ? LevelProgress::continue_with_ad : LevelProgress::continue_with_skip_it, rvOffer);
  provider->DecreaseRVLimitAfterUsed(!isRewarded && Game::SkipItRemoteConfig::SkipItRvIgnoreCooldown);
}

void CommonFinishFailPopup::OnOfferPurchased(const std::string& productId) {
  if (stage != Stage::Open || !IsShown()) return;
  KeepPlaying(LevelProgress::continue_with_iap,
              bannerOfferArea->IsPremium(productId) ? premiumOffer : defaultOffer);
}

void CommonFinishFailPopup::KeepPlaying(LevelProgress reason, const Game::PlayOnOfferDisplayData& offer) {
  // Set before anything is sent, so a click or result that arrives during the steps below fails
  // the test for Open and can't continue the level twice.
  stage = Stage::Accepted;
  SetButtonsInteractable(false);
  bannerOfferArea->Hide();
  Dispatch<Common::KeepPlayingTheGame>(Game::PlayOnResumeContext{reason, offer});
  UI_Close();
}

// Giving up

void CommonFinishFailPopup::OnNoThanksClicked() {
  if (stage != Stage::Open) return;
  playOnRewardArea->Self().SetActive(false);
  quitInsistUIController->ShowNext();
  // ShowNext may have been the last step, in which case OnQuitConfirmed has already set Declined
  // and disabled the buttons. Starting the fade then would make the button clickable again at its
  // end.
  if (stage != Stage::Open) return;
  noThanksFade.Kill();
  // The button can't be clicked until it has faded in, so a quick double tap doesn't skip an
  // insist step.
  noThanksCanvasGroup->SetInteractable(false);
  noThanksFade = FadeTo(*noThanksCanvasGroup, 1, NoThanksFadeSeconds).From(0).OnComplete([this] {
    noThanksCanvasGroup->SetInteractable(true);
  });
}

void CommonFinishFailPopup::OnInsistShow() {
  if (animIn) animIn->Animate(Self(), [] {});
  playOnRewardArea->Self().SetActive(false);
  playOnAlternativeRewardArea->SetActive(false);
  const bool withRewards =
      Game::PlayOnRemoteConfig::PlayOnShowButtonRewardsOnInsist || Provider().IsFirstPremiumFail();
  for (const auto& button : {playOnButton, premiumPlayOnButton}) button->ShowRewards(withRewards);
  // Here the advertisement's reward appears even if it equals the default offer, unlike in
  // ShowOffers.
  if (withRewards) rvRewardArea->Self().SetActive(true);
}

void CommonFinishFailPopup::OnQuitConfirmed() {
  stage = Stage::Declined;
  SetButtonsInteractable(false);
  const auto origin = Properties().gameBaseType == Game::GameBaseType::DailyChallenge
                          ? Game::InterstitialAdOrigin::finish_fail_to_home_dc
                          : Game::InterstitialAdOrigin::finish_fail_result;
  // Both the advertisement and the win streak check may end much later, so the window is tested
  // again in each callback.
  const auto close = [self = Engine::Ref<CommonFinishFailPopup>(*this)] {
    if (!self) return;
    // Whoever was on the winners' climb first sees how it ends.
    Dispatch<Game::CheckWinStreakFail>(Engine::Completion<>([self] {
      if (self) self->OnClose();
    }));
  };
  Dispatch<Common::RequestPotentialInterstitialAd>(Game::InterstitialAdRequest{origin, CurrentScreenId(), close});
}

// The window closes before LevelFailApproved goes out, because LevelScreens answers that signal by
// opening a retry screen or returning to the menu.
void CommonFinishFailPopup::OnClose() {
  UI_Close();
  // The attempt ends in the same write in which it costs a life.
  SDK::SaveManager::SaveTogether([] {
    Dispatch<Game::LevelFailApproved>();
    Dispatch<Common::GameFailed>(DiffInfo{DiffReason::level_fail, DiffReasonAction::level_failed, {}, {}});
  });
}

// Prepares the window for its next use. If the stage stayed Declined, the next On_UIOpen would
// return at once and show no offers.
void CommonFinishFailPopup::On_UIClose() {
  currencyPanel.Reset();
  bannerOfferArea->Hide();
  SetButtonsInteractable(true);
  stage = Stage::Open;
}

}  // namespace UI
