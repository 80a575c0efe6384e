/*
 * Runs the invitation to the missions and the missions' own popup with its steps, bar and chests.
 * Opening the popup fills everything from the save through ShowPeriod, and a newly started event
 * does the same while the popup is shown. A collected mission travels from its row's event to
 * OnCollected and on to PlayCollected, where icons fly, the bar runs, and chests and phase are
 * then refreshed. The bar keeps two numbers of its own, shownPoints and arrivedPoints, because the
 * save can be ahead of what has arrived on the screen.
 */
#include "features/missions/mission_event_popup.h"

#include <algorithm>
#include <cmath>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "features/missions/mission_event_manager.h"
#include "features/missions/mission_task_item.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/event_tutorial_panel.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(MissionEventJoinPopup)
COMPONENT(MissionEventPopup)

using Engine::Dispatch;
using Engine::Ease;
using Save = Game::MissionEventSaveData;

namespace {

Game::MissionEventManager& Manager() { return *Game::AppManager::GetManager<Game::MissionEventManager>(); }

}  // namespace

// The invitation

void MissionEventJoinPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(joinButton->Clicked, [this] {
    UI_Close();
    OpenScreen(ScreenId::MissionEventPopup);
  });
  Listen(noThanksButton->Clicked, &MissionEventJoinPopup::UI_Close);
}

void MissionEventJoinPopup::On_UIOpen() {
  timerWidget->SetWaitUntil(Save::EndDate);
  // The flag is set when the missions popup opens, not here, so the sound comes with each
  // invitation until then.
  if (!Save::IsJoinPopupShown) Game::PlaySound(Game::AudioEnum::FeatureUnlock);
}

// The missions

void MissionEventPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(infoButton->Clicked, [this] { eventTutorialPanel->Show(); });
  for (const auto& chest : chestItems) Listen(chest->CollectClicked, &MissionEventPopup::OnChestCollected);
  // The week may end under the player's eyes.
  Listen<Game::MissionEventStarted>([this] {
    if (IsShown()) ShowPeriod();
  });
}

// Adds rows and buttons only while there are too few and removes none, so it can run at each
// ShowPeriod without listening to an item twice. Those left over from a longer list are switched
// off.
void MissionEventPopup::Build() {
  while (taskItems.size() < Save::MissionTaskDataList.size()) {
    auto* item = taskTemplate.Build<MissionEventTaskUIItem>(tasksParent.Get());
    Listen(item->TaskUIItemCollectClicked, &MissionEventPopup::OnCollected);
    Listen(item->TaskUIItemTooltipRequested, &MissionEventPopup::OnTooltipRequested);
    item->Self().SetName("Mission" + std::to_string(taskItems.size() + 1));
    taskItems.emplace_back(item);
  }
  while (static_cast<int>(stepButtons.size()) < Save::StepCount()) {
    auto* button = stepTemplate.Build<MissionEventStepButton>(stepsParent.Get());
    Listen(button->MissionEventStepButtonClicked, [this](int step) { ShowStep(step, true); });
    stepButtons.emplace_back(button);
  }
  const auto count = static_cast<float>(Save::MissionTaskDataList.size());
  for (std::size_t i = 0; i < taskItems.size(); ++i) {
    taskItems[i]->Self().SetActive(i < Save::MissionTaskDataList.size());
    // Rows share the height equally from the top down: with 4 missions, row 0 spans 0.75 to 1 and
    // row 3 spans 0 to 0.25.
    const float below = 1 - static_cast<float>(i + 1) / count;
    taskItems[i]->Self().SetAnchors({0, below}, {1, below + 1 / count});
  }
  for (std::size_t i = 0; i < stepButtons.size(); ++i)
    stepButtons[i]->Self().SetActive(static_cast<int>(i) < Save::StepCount());
}

// Build has to come first, since ShowStep indexes taskItems by the save's mission list. The old
// fill is killed before ShowBar, or it would go on writing over the new number.
void MissionEventPopup::ShowPeriod() {
  Build();
  filling.Kill();
  timerWidget->SetWaitUntil(Save::EndDate);
  model0Rule->SetActive(Save::MissionsActiveModel == 0);
  model1Rule->SetActive(Save::MissionsActiveModel != 0);
  tooltip->SetActive(false);
  arrivedPoints = Save::CollectedPoint;
  ShowBar(arrivedPoints);
  ShowPhase(false);
  UpdateChests(false);
  ShowStep(Manager().GetStepIndexToStartPopup(), false);
}

void MissionEventPopup::On_UIOpen() {
  HideBanner();
  if (IsSeenAgain()) return;
  ShowPeriod();
  // The exchange hands back the old value, so the tutorial opens only when the flag was still
  // false. Setting it also ends the invitations and lets MissionEventPopupEnforcer begin.
  if (!std::exchange(Save::IsJoinPopupShown, true)) eventTutorialPanel->Show();
  Manager().MarkNewCompletionPopupShown();
  Dispatch<Game::MissionEventPopupOpened>();
}

void MissionEventPopup::On_UIClose() {
  filling.Kill();
  showingTooltip.Kill();
  for (const auto& item : taskItems) item->Stop();
}

void MissionEventPopup::ShowStep(int step, bool animates, bool unlocks) {
  selectedStep = step;
  showingTooltip.Kill();
  tooltip->SetActive(false);
  for (std::size_t i = 0; i < stepButtons.size(); ++i)
    stepButtons[i]->UpdateVisual(static_cast<int>(i), static_cast<int>(i) == step);
  for (std::size_t i = 0; i < Save::MissionTaskDataList.size(); ++i) {
    // The order matters: UpdateVisual reads the indexes that SetData stores, and it calls Stop,
    // which would kill a display animation started before it. Row 2 appears 0.2 seconds after row
    // 0.
    taskItems[i]->SetData(static_cast<int>(i), step);
    taskItems[i]->UpdateVisual();
    if (animates) taskItems[i]->PlayDisplayAnimation(0.1f * static_cast<float>(i), unlocks);
  }
}

void MissionEventPopup::ShowBar(double points) {
  shownPoints = points;
  // At least 1, so that a target of 0 can't lead to a division by zero.
  const int whole = std::max(1, Save::TotalTargetPoint);
  progressImage->fillAmount = std::clamp(static_cast<float>(points) / static_cast<float>(whole), 0.0f, 1.0f);
  // A running number is rounded up: 12.3 of 40 reads "13/40", while the fill stands at 0.3075.
  progressText->SetText(std::to_string(static_cast<int>(std::ceil(points))) + "/" + std::to_string(whole));
}

void MissionEventPopup::UpdateChests(bool canPlayParticle) {
  for (std::size_t i = 0; i < chestItems.size(); ++i)
    chestItems[i]->UpdateVisual(static_cast<int>(i), canPlayParticle);
}

void MissionEventPopup::ShowPhase(bool animates) {
  const int phase = Manager().CurrentPhase();
  // The phase is stored either way. An animated call returns if nothing changed, so the cat isn't
  // disturbed at each collection; a call without animation draws in any case.
  if (std::exchange(shownPhase, phase) == phase && animates) return;
  const auto at = static_cast<std::size_t>(phase);
  // A phase beyond the last picture keeps the last one: with 3 sprites, phase 5 takes index 2.
  // Both lists need at least one entry.
  progressIcon->SetSprite(phaseSprites[std::min(at, phaseSprites.size() - 1)]);
  cat->SetSkin(catSkins[std::min(at, catSkins.size() - 1)]);
  if (!animates) {
    cat->Play("Looping", {.loop = true});
    return;
  }
  const float seconds = cat->Play("Secondary");
  Engine::Sequence back;
  back.SetOwner(*this);
  back.Wait(seconds).Call([this] { cat->Play("Looping", {.loop = true}); });
}

// Points

void MissionEventPopup::OnCollected(int task) {
  const auto& tasks = Save::MissionTaskDataList;
  // The row dispatches MissionEventTaskCollected before it raises the event that leads here, and
  // this check relies on the save already holding that collection. On the final step it is false,
  // as there is no next one: with 3 steps, 2 + 1 < 3 fails.
  const bool isLast = selectedStep + 1 < Save::StepCount() &&
                      std::all_of(tasks.begin(), tasks.end(),
                                  [this](const auto& one) { return one.IsMissionRewardCollected(selectedStep); });
  StartRoutine(PlayCollected(task, tasks[static_cast<std::size_t>(task)].PointsOf(selectedStep), isLast));
}

// The path first dips away and then goes to the target: from (0, 0) to (100, 200) it passes (20,
// -30).
Engine::Tween MissionEventPopup::Fly(const Engine::Object& from, float delay) {
  Engine::Object& point = pointTemplate.Build(pointsLayer.Get());
  point.Get<Engine::Image>()->SetSprite(progressIcon->GetSprite());
  const Engine::Vec3 start = from.Position(), end = pointsTarget->Position();
  point.SetPosition(start);
  const Engine::Vec3 dip{start.x + (end.x - start.x) * 0.2f, start.y - std::abs(end.y - start.y) * 0.15f, start.z};
  // The end handler holds a Ref instead of the reference, so it can tell whether the point still
  // exists.
  const Engine::Ref<Engine::Object> flying = point;
  return MoveAlong(point, {dip, end}, 0.6f).SetDelay(delay).SetEase(Ease::InSine).OnEnd([flying] {
    if (flying) flying->Destroy();
  });
}

Engine::Task<> MissionEventPopup::PlayCollected(int task, int points, bool isLast) {
  const auto item = taskItems[static_cast<std::size_t>(task)];
  // The step is remembered because the player may select another one during the waits below.
  const int step = selectedStep, count = Engine::Random::Shared().Range(3, 5);
  Engine::Tween last;
  // Each point starts 0.15 seconds after the one before and all take 0.6, so the last one started
  // is the last to land; of three, it lands after 0.9 seconds. Waiting for it covers them all.
  for (int i = 0; i < count; ++i) last = Fly(item->PhaseIcon(), 0.15f * static_cast<float>(i));
  co_await last;
  Game::PlaySound(Game::AudioEnum::WinStreakCharacterJump);
  Game::HapticHelper::Play(Game::HapticType::LightImpact);
  punching.Complete();
  punching = PunchScale(*pointsTarget, {0.25f, 0.25f, 0}, 0.3f, 3);
  item->OnClaimAnimFinished();
  // Several collections can be in flight, and each adds its own points on landing. The cap covers
  // points that land after ShowPeriod has already taken over the save's total: at 50 of 50, a late
  // 20 changes nothing.
  arrivedPoints = std::min(arrivedPoints + points, Save::CollectedPoint);
  filling.Kill();
  // Starts from what the bar shows now, so a fill cut short by the next collection goes on without
  // a jump.
  filling = Animate(*this, shownPoints, arrivedPoints, 0.5f, [this](double now) { ShowBar(now); });
  // A later collection may replace filling during the wait, so this run waits on its own copy.
  const Engine::Tween bar = filling;
  co_await bar;
  UpdateChests(true);
  ShowPhase(true);
  // Who has gone on to another day by now stays there.
  if (isLast && selectedStep == step) ShowStep(step + 1, true, Save::MissionsActiveModel == 0);
}

void MissionEventPopup::OnChestCollected(int chest) {
  if (!Manager().CanCollectChestReward(chest)) return;
  // The popup closes before the signal goes out. MissionEventPopupEnforcer answers that signal by
  // queueing the popup again for chests 0 and 1.
  UI_Close();
  Dispatch<Game::MissionEventChestCollected>(chest);
}

void MissionEventPopup::OnTooltipRequested(int step) {
  // Used only when the model isn't 0: with 2 days gone, step 3 opens tomorrow and step 4 in 2
  // days.
  const int days = step - Manager().DaysGone();
  if (Save::MissionsActiveModel == 0)
    tooltipText->SetTerm("Missions/OpensLater");
  else if (days <= 1)
    tooltipText->SetTerm("Missions/OpensTomorrow");
  else
    tooltipText->SetTerm("Missions/OpensInDays", {{"0", std::to_string(days)}});
  // An earlier run must end first, or its last call would hide the tooltip that is being shown
  // now. A full run takes 0.25 + 1.5 + 0.25 = 2 seconds.
  showingTooltip.Kill();
  tooltip->SetActive(true);
  Engine::Sequence show;
  show.SetOwner(*this);
  show.Append(ScaleTo(*tooltip, 1, 0.25f).From(0).SetEase(Ease::OutBack, 2)).Wait(1.5f);
  show.Append(ScaleTo(*tooltip, 0, 0.25f).SetEase(Ease::InBack, 1)).Call([this] { tooltip->SetActive(false); });
  showingTooltip = show;
}

}  // namespace UI
