/*
 * Starts the level from the popup, either by the plain play button or by the paid buttons; only
 * one of the two is visible at a time. SetButtonVisibility chooses between them from the stored
 * properties, so those must be set first. A click turns the buttons off and asks for a retry, the
 * card's own play or the story start, and after a lost level an interstitial request may stand in
 * between. LetStart(true) turns them on again when a start came to nothing.
 */
#include "level/before/pre_level_play_buttons_ui_controller.h"

#include "app/ads/ad_requests.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "content/content_signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/before/paid_play_buttons.h"
#include "level/level_signals.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(PreLevelPlayButtonsUIController)

using Engine::Dispatch;
using Game::BoosterType;
using Game::InterstitialAdOrigin;

namespace {

constexpr ScreenId Here = ScreenId::PreLevelPopup;

// The handler writes into a local by reference, so the answer has to come during the dispatch.
// When nobody answers, the list stays empty and the level starts without boosters.
std::vector<BoosterType> SelectedBoosters() {
  std::vector<BoosterType> selected;
  Dispatch<Game::RequestSelectedBoosters>([&](const std::vector<BoosterType>& boosters) { selected = boosters; });
  return selected;
}

template <class F>
void AfterAd(InterstitialAdOrigin origin, F next) {
  Dispatch<Common::RequestPotentialInterstitialAd>(Game::InterstitialAdRequest{origin, Here, next});
}

}  // namespace

void PreLevelPlayButtonsUIController::OnCreate() {
  Listen(playButton->Clicked, &PreLevelPlayButtonsUIController::OnPlayButtonClicked);
  // The buttons go off before the card is played, as with the plain button, so a second tap can't
  // start it twice.
  Listen(paidButtons->OnPlay, [this] {
    LetStart(false);
    PlayCard(true);
  });
  // The argument that the event carries becomes mayShowAd.
  Listen(paidButtons->OnPaid, &PreLevelPlayButtonsUIController::PlayCard);
  Listen(paidButtons->OnOutdated, [this] {
    if (paidButtons->Self().IsActive()) OnOutdated();
  });
  // Either signal may follow a click that has turned the buttons off. Without these two the player
  // would be left with buttons that don't react.
  Listen<Common::PlayerNoHealth>([this] { LetStart(true); });
  Listen<Game::RequestAddressableNoConnectionPopup>([this] { LetStart(true); });
}

void PreLevelPlayButtonsUIController::SetButtonVisibility(const std::string& replayTerm,
                                                          const std::string& playTerm) {
  const bool isPaid = paidButtons->ShowFor(properties.card.get(), Here);
  const std::string& term = properties.isOnFail ? replayTerm : playTerm;
  playButton->Self().SetActive(!isPaid);
  playButton->SetTerm(term);
  LetStart(true);
  paidButtons->Self().SetActive(isPaid);
  if (isPaid) paidButtons->SetTerm(term);
}

void PreLevelPlayButtonsUIController::SetThemeVisual(Engine::SpriteRef sprite, const std::string& textStyle) {
  playButton->Self().Get<Engine::Image>()->SetSprite(sprite);
  playButton->Label()->SetStyle(textStyle);
}

void PreLevelPlayButtonsUIController::LetStart(bool to) {
  playButton->SetInteractable(to);
  paidButtons->SetInteractable(to);
}

void PreLevelPlayButtonsUIController::OnPlayButtonClicked() {
  // Read at the click and copied into the retry, so the choice made now holds even if the start
  // has to wait for an ad.
  const std::vector<BoosterType> boosters = SelectedBoosters();
  LetStart(false);
  // The loss is checked before the card: a lost card level without paid buttons is also started
  // again through RetryGame.
  if (properties.isOnFail)
    return AfterAd(InterstitialAdOrigin::finish_fail_retry,
                   [boosters] { Dispatch<Game::RetryGame>(Game::RetryReason::Fail, boosters); });
  if (properties.card) return properties.card->Play(boosters);
  Dispatch<StartStoryGameplayFromUI>({.screen = Here,
                                      .startedFrom = "prelevel_play_button",
                                      .startedFromAfterAd = "prelevel_play_after_inter",
                                      .boosters = boosters});
}

void PreLevelPlayButtonsUIController::PlayCard(bool mayShowAd) const {
  // Card and boosters are copied into the lambda, which can therefore run after this component is
  // gone. The card is used unchecked and must be set whenever the paid buttons can be pressed.
  const auto start = [card = properties.card, boosters = SelectedBoosters()] { card->Play(boosters); };
  if (!properties.isOnFail || !mayShowAd) return start();
  AfterAd(InterstitialAdOrigin::finish_fail_retry, start);
}

}  // namespace UI
