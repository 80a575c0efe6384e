/*
 * Offers a day of the calendar for nothing, for coins or through the rewarded button, and carries
 * a payment through to OnPaid. Show reads the day's saved state, keeps the day, the screen and two
 * flags, and picks the buttons that appear; later clicks work from those kept values. Coins go
 * through OnCoinClicked and PayWithCoins, with a detour to the store when they don't suffice,
 * while the rewarded button reports to OnSkipItResult. Either payment leaves the buttons locked
 * until the next Show.
 */
#include "features/daily_challenge/daily_play_buttons.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/diff_reason.h"
#include "app/extensions.h"
#include "economy/skip_it_remote_config.h"
#include "economy/skip_it_widget.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_card.h"
#include "features/daily_challenge/daily_challenge_config.h"
#include "features/daily_challenge/daily_challenge_save_data.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "features/daily_challenge/daily_challenge_ui_helper.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(DailyPlayButtons)

using Helper = DailyChallengeUIHelper;
using Save = Game::DailyChallengeSaveData;
using State = Game::DailyChallengeLevelState;

void DailyPlayButtons::OnCreate() {
  Listen(playButton->Clicked, [this] {
    TellPlay("daily_challenge_pre_level_popup_free_play");
    OnPlay();
  });
  // The calendar has moved on.
  Listen<Game::DailyChallengeLevelChanged>([this] { OnOutdated(); });
  Listen(replyWithCoinButton->Clicked, &DailyPlayButtons::OnCoinClicked);
  // Unlike TellPlay this reports from whichever screen has the buttons, under a name that follows
  // the flags as they are at the click.
  Listen(rewardedPlayButton->Clicked, [this] {
    Game::TallybirdEventHelper::SendClickEventWithButtonName(
        screen, Game::ToSnakeCaseString(Helper::GetSkipItDiffInfo(isReplay, isCurrentDay).diffReasonAction));
  });
  // Locks the other ways to play while the ad is pending; OnSkipItResult unlocks them if it fails.
  Listen(rewardedPlayButton->OnAdRequested, [this] { SetInteractable(false); });
  Listen(rewardedPlayButton->OnResult, &DailyPlayButtons::OnSkipItResult);
}

// Any other kind of card gives false and leaves the buttons as they were.
bool DailyPlayButtons::ShowFor(const PreLevelCard* card, ScreenId on) {
  const auto* daily = dynamic_cast<const DailyChallengeCard*>(card);
  if (daily) Show(daily->Day(), on, false);
  return daily;
}

void DailyPlayButtons::Hide() {
  playButton->Self().SetActive(false);
  replyWithCoinButton->Self().SetActive(false);
  rewardedPlayButton->Self().SetActive(false);
}

void DailyPlayButtons::Show(Engine::DateTime to, ScreenId on, bool priceComesLater) {
  day = to;
  screen = on;
  const State state = Save::GetDailyChallengeLevelState(day);
  isCurrentDay = Save::IsToday(day);
  // Narrower than isLost: a rewarded day of the past has to be paid for too, but not as a replay.
  isReplay = state == State::Failed;
  Hide();
  SetInteractable(true);
  // Failed yesterday: coins and the rewarded button. Failed today with the free replay switched
  // on: the free button. Rewarded today: neither lost nor unlocked, so no button at all.
  const bool isLost = state == State::Failed || (state == State::Rewarded && !isCurrentDay);
  const bool isFree =
      priceComesLater || (isCurrentDay && Game::DailyChallengeRemoteConfig::DailyChallengeTodayFreeReplay);
  if (isLost && !isFree)
    ShowPaid();
  else
    playButton->Self().SetActive(isLost || state == State::Unlocked);
}

// Needs the flags that Show has just set, as price and offer depend on them.
void DailyPlayButtons::ShowPaid() {
  replyWithCoinButton->Self().SetActive(true);
  replyWithCoinButton->SetText(std::to_string(Helper::ReplayPrice(isCurrentDay)));
  rewardedPlayButton->SetData(
      {std::string(Engine::NameOf(screen)), Helper::GetSkipItDiffInfo(isReplay, isCurrentDay),
       Game::RewardedAdOrigin::daily_challenge, [] { return Helper::GetRvUsageData(); }, CanPlay});
  rewardedPlayButton->Self().SetActive(Helper::IsRewardedButtonCanActive());
  rewardedPlayButton->UpdateSkipItWidget();
}

void DailyPlayButtons::SetTerm(const std::string& term,
                               std::vector<std::pair<std::string, std::string>> parameters) {
  playButton->SetTerm(term, std::move(parameters));
}

void DailyPlayButtons::SetInteractable(bool to) {
  playButton->SetInteractable(to);
  replyWithCoinButton->SetInteractable(to);
  rewardedPlayButton->SetInteractable(to);
}

void DailyPlayButtons::OnCoinClicked() {
  if (Helper::CanPurchaseReply(isCurrentDay)) {
    // Further clicks are dropped while a payment still waits for CanPlay, so one day isn't paid
    // for twice.
    if (!paying.IsRunning()) paying = StartRoutine(PayWithCoins());
    return;
  }
  const auto canPay = [current = isCurrentDay] { return Helper::CanPurchaseReply(current); };
  // The store may outlast these buttons, hence the reference that is checked first. Once the coins
  // suffice, the payment goes on without another click.
  const auto again = [self = Engine::Ref<DailyPlayButtons>(*this), canPay] {
    if (self && self->Self().IsActiveInTree() && canPay()) self->OnCoinClicked();
  };
  Engine::Dispatch<RequestOpenStorePopup>({.canClose = canPay,
                                           .caller = std::string(Engine::NameOf(screen)),
                                           .onPurchase = again,
                                           .withoutRewardAnimation = true});
}

// CanPlay comes before the purchase, so that no coins are spent on a level that can't be played;
// without a CanPlay the purchase follows at once. TryPurchase can still refuse after the wait, and
// then the buttons stay usable.
Engine::Task<> DailyPlayButtons::PayWithCoins() {
  if (CanPlay && !co_await CanPlay()) co_return;
  if (!Helper::TryPurchase(isReplay, isCurrentDay)) co_return;
  SetInteractable(false);
  TellPlay("daily_challenge_pre_level_gold_play");
  OnPaid(true);
}

/// The calendar tells of its own.
void DailyPlayButtons::TellPlay(std::string_view button) const {
  if (screen == ScreenId::PreLevelPopup) Game::TallybirdEventHelper::SendClickEventWithButtonName(screen, button);
}

void DailyPlayButtons::OnSkipItResult(bool success, bool isRewarded) {
  if (!success) return SetInteractable(true);
  SetInteractable(false);
  // The argument is true only for a success without a reward while the remote switch is on; a
  // watched reward passes false.
  Save::DecreaseReplayDailyChallengeByRVLimitForToday(!isRewarded &&
                                                      Game::SkipItRemoteConfig::SkipItRvIgnoreCooldown);
  OnPaid(false);
}

}  // namespace UI
