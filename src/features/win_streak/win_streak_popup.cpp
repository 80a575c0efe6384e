/*
 * Shows the tower and, when a level has just changed something, plays that change. OnPropertiesSet
 * copies the requested form, On_UIOpen lays the tower out as it was before the change, and Play
 * moves it to the present state. Both take their numbers from the same save data and helper, so
 * the faces that were laid out are the ones that move. Closing after a loss reports back and may
 * offer the next climb.
 */
#include "features/win_streak/win_streak_popup.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/localization_helper.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/tween.h"
#include "features/win_streak/win_streak_event_manager.h"
#include "features/win_streak/win_streak_joinable_popup.h"
#include "features/win_streak/win_streak_popup_helper.h"
#include "features/win_streak/win_streak_tower.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/event_tutorial_panel.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(WinStreakPopup)

using Config = Game::WinStreakEventRemoteConfigs;
using Helper = WinStreakPopupHelper;
using Manager = Game::WinStreakEventManager;
using Save = Game::WinStreakEventSaveData;
using State = Game::WinStreakEventState;

void WinStreakPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(tapToContinueButton->Clicked, &WinStreakPopup::UI_Close);
  Listen(infoButton->Clicked, [this] { infoPanel->Show(); });
}

void WinStreakPopup::OnPropertiesSet() {
  // Has to be set before On_UIOpen, which chooses the layout, the message and the animation by it.
  form = Properties().winStreakEventPopupAnimationState;
  titleText->SetTerm(WinStreakTitle());
  infoPanel->Self().SetActive(false);
  Game::ShowWinsToGo(*infoStepsText, "WinStreak/RuleClimb", "WSE_TARGET_LEVEL", Save::TotalStageCount);
  infoPrizeText->SetTerm("WinStreak/RulePrize", {{"WSE_TotalPrizeAmount", WinStreakPool()}});
  timerWidget->SetWaitUntil(Save::endDate);
}

void WinStreakPopup::On_UIOpen() {
  HideBanner();
  if (IsSeenAgain()) return;
  ShowMessage();
  const int step = Save::currentIndex, now = Save::remainingTotalUserCount;
  const int before = Game::AppManager::GetManager<Manager>()->PreviousStepRemainingUserCount();
  const bool climbs = form == Form::Progress, moves = climbs || form == Form::Lose;
  // After a win the saved step is already the new one, so the tower starts one below it; after a
  // loss the player is still on the step where it happened.
  const int from = climbs ? std::max(0, step - 1) : step;
  tower->Build(Save::TotalStageCount, from);
  tower->ShowStep(from);
  // Example: a win to step 4 with 40 climbers before and 25 now starts from step 3 with 15 lost.
  // The helper then shows 11 faces, and Play lets 8 pass and 3 fall. Without a move nobody counts
  // as lost.
  tower->Arrange(
      from, Helper::GetTotalVisualUserCountToDisplayOnStep(from, moves ? before : now, moves ? before - now : 0));
  ShowCounts(from, moves ? before : now);
  // Whoever opens the tower just to look, or has joined more than once, may leave during the
  // animation. Others get the buttons when Play ends.
  const bool knowsIt = form == Form::None || Save::eventJoinCount > 1;
  ShowButtons(knowsIt);
  // Scrolling stays off while Play moves the tower; Play turns it on at its end.
  tower->SetScrollable(form == Form::None);
  if (form != Form::None) StartRoutine(Play());
}

void WinStreakPopup::ShowCounts(int step, int climbers) {
  stageText->SetText(std::to_string(step) + "/" + std::to_string(Save::TotalStageCount));
  playerCountText->SetText(std::to_string(climbers) + "/" + std::to_string(Save::TotalStartPlayerCount));
}

void WinStreakPopup::ShowMessage() {
  // The form counts as well as the saved state, so the loss is told even if the state says
  // something else.
  const bool isLost = form == Form::Lose || Save::state == State::FinishFail;
  timerWidget->Self().SetActive(!isLost && Save::state == State::OnGoing);
  if (isLost)
    messageText->SetTerm("WinStreak/Lost");
  else if (Save::state == State::RewardClaimed)
    messageText->SetTerm("WinStreak/Tomorrow");
  else
    messageText->SetTerm("WinStreak/KeepWinning");
}

void WinStreakPopup::ShowButtons(bool to) {
  tapToContinueButton->Self().SetActive(to);
  // With the prize still to be collected there is no close button, even when the continue button
  // is there.
  SetCloseButtonActivity(to && Save::state != State::FinishSuccess);
}

Engine::Task<> WinStreakPopup::Play() {
  const int step = Save::currentIndex, now = Save::remainingTotalUserCount;
  const int before = Game::AppManager::GetManager<Manager>()->PreviousStepRemainingUserCount();
  if (form == Form::Join) {
    co_await tower->SlideDown();
  } else {
    const bool climbs = form == Form::Progress;
    const int from = climbs ? std::max(0, step - 1) : step;
    // Must use the same step and counts as Arrange in On_UIOpen, or the numbers given to Move
    // wouldn't fit the faces on the tower.
    const int shown = Helper::GetTotalVisualUserCountToDisplayOnStep(from, before, before - now);
    const int passing = Helper::GetTotalVisualUserCountToPassGivenStep(from, before, before - now);
    co_await Engine::Seconds(1);
    // Not awaited: the number falls while the tower moves, from 1.5 to 2.1 seconds after this
    // line. The stage text turns to the new step with the first update.
    Animate(*playerCountText, static_cast<double>(before), now, 0.6f,
            [this, step](double count) { ShowCounts(step, static_cast<int>(count)); })
        .SetDelay(1.5f)
        .SetOwner(*this);
    co_await tower->Move(from, passing, shown - passing, climbs);
    co_await Engine::Seconds(1.25);
  }
  // The coins are waiting.
  if (form == Form::Progress && Save::state == State::FinishSuccess) {
    // Leaves without bringing back the buttons, as there is nothing more to do here once the top
    // is reached.
    UI_Close();
    co_return;
  }
  tower->SetScrollable(true);
  ShowButtons(true);
}

void WinStreakPopup::On_UIClose() {
  Engine::KillTweens(*this);
  // Takes the form and clears it in one go, so closing again can't report the same loss twice.
  // Forms other than Lose end here.
  if (std::exchange(form, Form::None) != Form::Lose) return;
  Properties().onCompleteAction();
  if (Config::WinStreakEventJoinAfterLose) OfferNextClimb();
}

void WinStreakPopup::OfferNextClimb() {
  const bool mustWait = Config::WinStreakJoinCooldownInMinsAfterLose >= 1;
  // During a cooldown the offer comes once, until the flag is cleared. Without one the flag is
  // neither read nor set, because && stops at mustWait, and the offer comes after every loss.
  if (mustWait && std::exchange(Save::IsJoinAfterLosePopupShownOnCooldown, true)) return;
  const auto reason = mustWait ? WinStreakJoinPopupReason::Fail : WinStreakJoinPopupReason::AvailableForJoining;
  Engine::Dispatch<OpenForcedPopup>(ScreenId::WinStreakJoinablePopup,
                                    std::make_shared<WinStreakJoinablePopupProperties>(reason));
}

}  // namespace UI
