/*
 * Runs the invitation to a ride and the ride's own popup. Joining dispatches a request and opens
 * the ride if the saved state has turned to ongoing. The ride popup builds one item per stage,
 * sets up its buttons from the reason it was opened for, and then plays what changed since the
 * last look as a coroutine. The stage items and the player item animate themselves and report how
 * long they take, and the popup waits and scrolls accordingly. Closing puts everything at the
 * saved state, which is where the next playback starts from.
 */
#include "features/balloon_rise/balloon_rise_popup.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/balloon_rise/balloon_rise_event_manager.h"
#include "features/balloon_rise/balloon_rise_signals.h"
#include "features/balloon_rise/balloon_rise_tower.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/event_tutorial_panel.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(BalloonRiseJoinPopup)
COMPONENT(BalloonRisePopup)

using Config = Game::BalloonRiseEventRemoteConfigs;
using Engine::Dispatch;
using Engine::Ease;
using Game::BalloonRiseEventState;
using Save = Game::BalloonRiseEventSaveData;

namespace {

// The manager must exist by the time a popup opens, as the pointer is dereferenced at once.
const Game::BalloonRiseEventManager& Manager() {
  return *Game::AppManager::GetManager<Game::BalloonRiseEventManager>();
}

}  // namespace

// The invitation

void BalloonRiseJoinPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(continueButton->Clicked, &BalloonRiseJoinPopup::OnContinueClicked);
}

void BalloonRiseJoinPopup::On_UIOpen() {
  continueButton->SetInteractable(true);
  timerWidget->SetWaitUntil(Manager().GetEventFinishDate());
  // The exchange sets the flag and returns its old value, so the sound and the save happen on the
  // first opening only.
  if (std::exchange(Save::IsJoinPopupEverShown, true)) return;
  Save::Save();
  Game::PlaySound(Game::AudioEnum::FeatureUnlock);
}

void BalloonRiseJoinPopup::OnContinueClicked() {
  continueButton->SetInteractable(false);
  Dispatch<Game::RequestJoinBalloonRise>();
  UI_Close();
  // The state is read straight after the request, so the ride opens only if the join has taken
  // effect by then; otherwise the invitation just closes.
  if (Save::currentState == BalloonRiseEventState::OnGoing)
    OpenScreen(ScreenId::BalloonRisePopup,
               std::make_shared<BalloonRisePopupProperties>(BalloonRisePopupReasonType::Join));
}

// The ride

void BalloonRisePopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(tapToContinueButton->Clicked, &BalloonRisePopup::UI_Close);
  Listen(infoButton->Clicked, [this] { balloonRisePopupInfoPanel->Show(); });
  // Disabled before the dispatch, so a second tap can't claim again; ShowClaimAll enables it at
  // the next opening.
  Listen(claimAllButton->Clicked, [this] {
    claimAllButton->SetInteractable(false);
    Dispatch<Game::BalloonRiseEventClaimAllClicked>();
    UI_Close();
  });
  Listen<Game::BalloonRiseEventAllAvailableRewardsAreClaimed>(&BalloonRisePopup::OnAllClaimed);
  // A popup created in the middle of a ride starts at the saved stage instead of replaying the
  // stages before it.
  playersLastStageIndex = Save::currentCheckPointStage;
}

void BalloonRisePopup::Build() {
  // One item more than there are stages, because item 0 is the ground: 5 stages give items 0 to 5.
  // With the default sizes the tower is then 190 + 400 * 6 + 420 = 3010 high. Items left from a
  // longer ride are hidden and kept for reuse.
  const std::size_t count = static_cast<std::size_t>(Save::StageCount()) + 1;
  while (stageItems.size() < count)
    stageItems.emplace_back(stageTemplate.Build<BalloonRisePopupStageItem>(stageItemParent.Get()));
  for (std::size_t i = 0; i < stageItems.size(); ++i) {
    stageItems[i]->Self().SetActive(i < count);
    if (i >= count) continue;
    stageItems[i]->Self().SetAnchoredPosition({0, groundHeight + stageHeight * static_cast<float>(i)});
    stageItems[i]->Initialize(static_cast<int>(i), *tower);
  }
  tower->SetSize({tower->Size().x, groundHeight + stageHeight * static_cast<float>(count) + skyHeight});
  playerItem->Initialize(stageHeight);
}

void BalloonRisePopup::PlaceAll() {
  for (const auto& item : stageItems)
    if (item->Self().IsActive()) item->UpdateViewInstantly();
  playerItem->UpdateViewInstantly();
}

void BalloonRisePopup::On_UIOpen() {
  HideBanner();
  if (IsSeenAgain()) return;
  const Reason reason = Properties().balloonRisePopupReasonType;
  const int unclaimed = Manager().UnclaimedRewardCount();
  if (reason == Reason::IsDailyAutoPop) {
    // The popup enforcer compares this count and session id with its limits, so without these
    // writes the ride would open by itself again in the same session.
    Save::PopupDailyAutoPopCount = Save::AutoPopCountToday() + 1;
    Save::lastPopupAutoPopDate = Game::TimeManager::GetUtcTime();
    Save::LastPopupAutoPopSessionId = Game::GlobalSaveData::AppSessionCount;
  }
  // A new ride starts from the ground, whatever stage the last one ended on.
  if (reason == Reason::Join) playersLastStageIndex = 0;
  // A new ride may have other stages, so it is rebuilt. Otherwise the existing items keep the
  // state they last showed, which is what the playback animates from.
  if (reason == Reason::Join || stageItems.empty()) Build();
  // Nothing is played for a ride that is over, so its items have to be put in place here.
  if (reason == Reason::IsForcedReward) PlaceAll();
  timerWidget->Self().SetActive(reason != Reason::IsForcedReward);
  timerWidget->SetWaitUntil(Save::endDate);
  ShowInfo();
  // Must come before ShowLeaveButtons, since it hides the tap button and resets the close button.
  ShowClaimAll(unclaimed > 0 &&
               (reason == Reason::IsForcedReward || unclaimed >= Config::BalloonRisePopupClaimAllRequirement));
  ScrollTo(playersLastStageIndex, 0);
  SetPlaying(false);
  // Who knows this needn't wait for its end.
  if (reason != Reason::IsForcedReward && Save::eventJoinCount > 1) ShowLeaveButtons();
  // Keeps the enforcer from opening the popup for the same success again.
  if (Save::currentState == BalloonRiseEventState::FinishSuccess) Save::IsSuccessPopupShown = true;
  Save::Save();
  if (reason == Reason::IsForcedReward) return;
  if (Save::isInfoTutorialEverShown) return Start();
  // The flag is saved in the callback and not on showing, and the playback waits for the same
  // callback.
  balloonRisePopupInfoPanel->Show([this] {
    Save::isInfoTutorialEverShown = true;
    Save::Save();
    Start();
  });
}

void BalloonRisePopup::ShowInfo() {
  const bool isOver = Properties().balloonRisePopupReasonType == Reason::IsForcedReward;
  infoText->SetTerm(isOver                                                       ? "BalloonRide/Finished"
                    : Save::currentState == BalloonRiseEventState::FinishSuccess ? "BalloonRide/Success"
                                                                                 : "BalloonRide/Info");
}

// In a forced opening the close button stays hidden, so the way out is to claim; OnAllClaimed and
// the claim button's own handler both lead on from there.
void BalloonRisePopup::ShowClaimAll(bool to) {
  claimAllButton->Self().SetActive(to);
  claimAllButton->SetInteractable(true);
  tapToContinueButton->Self().SetActive(false);
  SetCloseButtonActivity(to && Properties().balloonRisePopupReasonType != Reason::IsForcedReward);
}

// May be called several times in one opening. The tap button gives way to the claim button, and
// one that is already visible doesn't grow in again.
void BalloonRisePopup::ShowLeaveButtons() {
  SetCloseButtonActivity(true);
  if (claimAllButton->Self().IsActive() || tapToContinueButton->Self().IsActive()) return;
  tapToContinueButton->Self().SetActive(true);
  ScaleTo(tapToContinueButton->Self(), 1, 0.5f).From(0).SetEase(Ease::OutCirc).SetOwner(*this);
}

void BalloonRisePopup::SetPlaying(bool to) {
  // Leftover movement from a drag would otherwise work against the scripted scrolling.
  scrollRect->StopMovement();
  scrollRect->vertical = !to;
  for (const auto& item : stageItems) item->SetChestInteractable(!to);
}

// The tower moves down to show higher stages, hence the negative result. With a stage height of
// 400, stage 3 gives 400 * 2.6 = 1040, so -1040, while stage 0 would give a negative distance and
// is clamped to 0. A tower shorter than the view stays at 0.
float BalloonRisePopup::OffsetOf(int stage) const {
  const float most = std::max(0.0f, tower->Size().y - scrollRect->Viewport().Size().y);
  return -std::clamp(stageHeight * (static_cast<float>(stage) - 0.4f), 0.0f, most);
}

void BalloonRisePopup::ScrollTo(int stage, float seconds, Ease ease) {
  // Also needed for an instant jump, or a scroll still running would pull the tower away again.
  scrolling.Kill();
  if (seconds <= 0) return tower->SetAnchoredPosition({0, OffsetOf(stage)});
  scrolling = AnchorTo(*tower, {0, OffsetOf(stage)}, seconds).SetEase(ease);
}

void BalloonRisePopup::Start() {
  StartRoutine(Properties().balloonRisePopupReasonType == Reason::Join ? PlayJoin() : PlayProgress());
}

// Shows the goal first: starts at the top, scrolls down to the ground, and then lets the balloon
// appear.
Engine::Task<> BalloonRisePopup::PlayJoin() {
  SetPlaying(true);
  ScrollTo(Save::StageCount(), 0);
  co_await Engine::Seconds(0.5);
  // The time grows with the last stage's target: 50 gives 1.8 seconds, while 10 would give 0.36
  // and is raised to 0.5. The wait below adds a quarter of a second to it.
  const float down = 0.036f * static_cast<float>(Save::TargetOf(Save::StageCount()));
  ScrollTo(0, std::max(down, 0.5f));
  co_await Engine::Seconds(std::max(down, 0.5f) + 0.25);
  co_await Engine::Seconds(playerItem->PlayJoin());
  SetPlaying(false);
  ShowLeaveButtons();
}

Engine::Task<> BalloonRisePopup::PlayProgress() {
  const int now = Save::currentCheckPointStage;
  // Goes through each stage passed since the last look and ends with the current one. From 1 to 3,
  // stages 1 and 2 are played as passed and 3 is filled to its present progress. The minimum
  // covers a saved stage that is lower than the one last seen.
  for (int stage = std::min(playersLastStageIndex, now); stage <= now; ++stage) {
    const bool passed = stage < now;
    const auto item = stageItems[static_cast<std::size_t>(stage)];
    const float seconds = playerItem->PlayProgress(stage, passed);
    // With no change the time is 0, and the player keeps control of scrolling and chests.
    if (seconds > 0) SetPlaying(true);
    item->PlayFill(passed, seconds);
    if (passed) ScrollTo(stage + 1, seconds * 1.2f);
    co_await Engine::Seconds(seconds);
    if (!passed) continue;
    playersLastStageIndex = stage + 1;
    item->PlayLeave();
    stageItems[static_cast<std::size_t>(stage) + 1]->PlayStageComplete();
    co_await Engine::Seconds(1.0);
    // Only passing the last stage goes on to the sound and the particles.
    if (stage + 1 < Save::StageCount()) continue;
    Game::PlaySound(Game::AudioEnum::BalloonRiseComplete);
    eventFinishParticle->Play();
  }
  // Finds the lowest chest that can be claimed. If there is none, the index equals the number of
  // items, which is above the current stage, so no scrolling follows.
  const auto chest =
      std::find_if(stageItems.begin(), stageItems.end(), [](const auto& i) { return i->IsClaimable(); });
  const int lowest = static_cast<int>(chest - stageItems.begin());
  if (lowest < now) ScrollTo(lowest, 0.5f);  // who is far above wouldn't see it
  SetPlaying(false);
  ShowLeaveButtons();
}

void BalloonRisePopup::OnAllClaimed() {
  // The signal can also arrive while the popup is closed. When it is open, the claim button has to
  // go first, because ShowLeaveButtons shows no tap button beside it.
  if (!IsShown()) return;
  claimAllButton->Self().SetActive(false);
  ShowLeaveButtons();
}

void BalloonRisePopup::On_UIClose() {
  Engine::KillTweens(*this);
  scrolling.Kill();
  eventFinishParticle->Stop();
  // Whatever was still to be played counts as seen. PlaceAll then stops the items' own tweens and
  // shows the saved state.
  playersLastStageIndex = Save::currentCheckPointStage;
  PlaceAll();
}

}  // namespace UI
