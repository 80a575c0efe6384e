/*
 * Draws the parts of the missions popup: a mission's row, a chest and a step's button. Each keeps
 * only its index and looks up the rest in the save and the manager when it draws or is clicked, so
 * the popup has to hand over the index first. Clicks go back to the popup as events with that
 * index, and collecting a mission is also dispatched to the game.
 */
#include "features/missions/mission_task_item.h"

#include <algorithm>
#include <cmath>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "economy/rewards/tooltip_popup.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/missions/mission_event_manager.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/lock_item.h"

namespace UI {

COMPONENT(MissionEventTaskUIItem)
COMPONENT(MissionEventChestUIItem)
COMPONENT(MissionEventStepButton)

using Engine::Ease;
using Game::AudioEnum;
using Save = Game::MissionEventSaveData;

namespace {

const Game::MissionEventManager& Manager() { return *Game::AppManager::GetManager<Game::MissionEventManager>(); }

std::string Share(int part, int whole) { return std::to_string(part) + "/" + std::to_string(whole); }

void Feel(AudioEnum sound) {
  Game::PlaySound(sound);
  Game::HapticHelper::Play(Game::HapticType::LightImpact);
}

}  // namespace

// A mission

void MissionEventTaskUIItem::OnCreate() { Listen(button->Clicked, &MissionEventTaskUIItem::OnClicked); }

void MissionEventTaskUIItem::SetData(int task, int step) {
  taskIndex = task;
  stepIndex = step;
}

// Gives the save's own entry and not a copy, so what UpdateVisual writes to lastAnimatedValue
// stays in the save.
Game::MissionTaskData& MissionEventTaskUIItem::Task() const {
  return Save::MissionTaskDataList[static_cast<std::size_t>(taskIndex)];
}

// The flying points start here. A row that has just been collected gives its button, any other its
// phase icon.
Engine::Object& MissionEventTaskUIItem::PhaseIcon() const {
  return IsCollected() ? button->Self() : phaseIconImage->Self();
}

// A row of wins shows how long it is now, though its best decides; once collected, it was long enough.
int MissionEventTaskUIItem::ShownAmount() const {
  const Game::MissionTaskData& task = Task();
  const bool isRow = task.missionType == Game::MissionType::WinStreak && !IsCollected();
  // With a target of 5, a best of 7 and a current row of 2, this gives 2; once collected it gives
  // 5. Other kinds of missions are only capped at the target.
  return std::min(isRow ? std::min(task.completedAmount, Save::WinStreakCount) : task.completedAmount,
                  task.TargetOf(stepIndex));
}

void MissionEventTaskUIItem::ShowAmount(double value) {
  const int target = std::max(1, Task().TargetOf(stepIndex));
  progressImage->fillAmount = std::min(1.0f, static_cast<float>(value) / static_cast<float>(target));
  // The number is cut to a whole one while the bar moves smoothly: 2.7 of 5 reads "2/5" with the
  // fill at 0.54.
  progressText->SetText(Share(static_cast<int>(value), target));
}

void MissionEventTaskUIItem::UpdateVisual() {
  // A fill still running for the step shown before would go on writing its numbers into this one.
  Stop();
  Game::MissionTaskData& task = Task();
  lockItem->Reset();
  lockItem->Self().SetActive(!Manager().AreStepTaskItemsUnlocked(stepIndex));
  taskImage->SetSprite(Manager().PictureOf(task.missionType));
  descriptionText->SetText(Manager().DescriptionOf(task, stepIndex));
  const std::string points = std::to_string(task.PointsOf(stepIndex));
  pointRewardAmount->SetText("x" + points);
  collectAmount->SetText("+" + points);
  const auto phase = std::min(static_cast<std::size_t>(Manager().CurrentPhase()), phaseSprites.size() - 1);
  for (const auto& icon : {phaseIconImage, collectIcon}) icon->SetSprite(phaseSprites[phase]);

  // With 1 shown last time, 4 done now and a target of 3, the row fills from 1 to 3. The inner min
  // keeps the start from lying above the end when a row of wins has broken.
  const int shown = ShownAmount(), before = std::min(task.lastAnimatedValue, shown);
  // Stores the full amount and not the capped one, because all steps of a mission share this
  // value. After the 4 above, a step with a target of 5 starts at 4 and doesn't fill again.
  task.lastAnimatedValue = task.completedAmount;
  UpdateState();
  ShowAmount(before);
  if (before == shown) return;
  filling = Animate(*this, before, shown, 0.5f, [this](double value) { ShowAmount(value); });
  filling.OnComplete([this] {
    // A fill that ends short of the target passes without sound or particles.
    if (!Task().IsMissionCompleted(stepIndex)) return;
    Feel(AudioEnum::SeatPassPropellerFill);
    collectParticle->Play();
  });
}

// Kept apart from UpdateVisual so that OnClicked can change the row after a collection without
// stopping its animations or filling it anew.
void MissionEventTaskUIItem::UpdateState() {
  const bool isCollected = IsCollected(), isCollectable = Manager().IsTaskCollectable(Task(), stepIndex);
  background->SetSprite(isCollectable ? collectableBgSprite : defaultBgSprite);
  collectContainer->SetActive(isCollectable);
  collectedContainer->SetActive(isCollected);
  rewardContainer->SetActive(!isCollectable && !isCollected);
}

void MissionEventTaskUIItem::OnClicked() {
  if (!Manager().AreStepTaskItemsUnlocked(stepIndex)) {
    Game::PlaySound(AudioEnum::LockedButton);
    lockItem->PlayButtonShakeAnimation();
    return TaskUIItemTooltipRequested(stepIndex);
  }
  // Also turns away a second click on a mission that was already collected.
  if (!Manager().IsTaskCollectable(Task(), stepIndex)) return;
  Game::PlaySound(AudioEnum::BoosterReach);
  collectParticle->Play();
  // The signal goes first, so that UpdateState, ShowAmount and the popup's check for the last
  // mission read the save after the collection.
  Engine::Dispatch<Game::MissionEventTaskCollected>(taskIndex, stepIndex);
  UpdateState();
  // A collected WinStreak row stops following the current row, so its number may change here, as
  // from 2 to 5.
  ShowAmount(ShownAmount());
  TaskUIItemCollectClicked(taskIndex);
}

void MissionEventTaskUIItem::PlayDisplayAnimation(float delay, bool unlocks) {
  displaying.Kill();
  // UpdateVisual has hidden the lock of an open step; it comes back only to be seen opening once
  // the row has grown to full size.
  if (unlocks) lockItem->Self().SetActive(true);
  displaying = ScaleTo(Self(), 1, 0.2f).From(0).SetDelay(delay).SetEase(Ease::OutBack, 1).SetOwner(*this);
  if (unlocks) displaying.OnComplete([this] { lockItem->PlayUnlockAnimation(0.05f); });
}

void MissionEventTaskUIItem::OnClaimAnimFinished() {
  PunchScale(*collectedContainer, {0.2f, 0.2f, 0}, 0.3f, 3);
  Feel(AudioEnum::RewardInstantCollect);
}

void MissionEventTaskUIItem::Stop() {
  filling.Kill();
  displaying.Kill();
  // A display animation killed halfway would leave the row somewhere between 0 and full size.
  Self().SetLocalScale({1, 1, 1});
}

// A chest

void MissionEventChestUIItem::OnCreate() {
  Listen(button->Clicked, &MissionEventChestUIItem::OnChestClicked);
  Listen(claimButton->Clicked, [this] { CollectClicked(chestIndex); });
}

void MissionEventChestUIItem::UpdateVisual(int chest, bool canPlayParticle) {
  chestIndex = chest;
  // The popup may hold more chest items than the save has chests; the surplus ones are hidden.
  const bool exists = static_cast<std::size_t>(chest) < Save::MissionChestRewardDataList.size();
  Self().SetActive(exists);
  if (!exists) return;
  const bool isCollected = Save::IsChestCollected(chest), isReady = Manager().CanCollectChestReward(chest);
  // Must stand before the claim button is switched below, as its old state tells whether the chest
  // has only now become ready. A chest that was ready before plays nothing.
  if (isReady && canPlayParticle && !claimButton->Self().IsActive()) collectParticle->Play();
  chestImage->SetSprite(isCollected ? chestSpriteCollected : chestSpriteDefault);
  claimButton->Self().SetActive(isReady);
  collectedContainer->SetActive(isCollected);
  progressContainer->SetActive(!isReady && !isCollected);
  pointText->SetText(std::to_string(Save::MissionChestRewardDataList[static_cast<std::size_t>(chest)].point));
}

void MissionEventChestUIItem::OnChestClicked() {
  // While the claim button runs, a tap on the chest counts as a tap on it. Otherwise the tap shows
  // what the chest holds, or nothing if it has no chest data.
  if (claimButton->IsRunning()) return claimButton->OnPointerClick({});
  const auto chest = Save::MissionChestRewardDataList[static_cast<std::size_t>(chestIndex)].Chest();
  if (!chest) return;
  ShowRewardBubble(*button, button->Self(), chest->chestRewardData.slots);
}

// A day

void MissionEventStepButton::OnCreate() {
  // Sent for locked steps too, so the player can look at their missions ahead of time.
  Listen(button->Clicked, [this] { MissionEventStepButtonClicked(stepIndex); });
}

void MissionEventStepButton::UpdateVisual(int step, bool isSelected) {
  stepIndex = step;
  const bool isOpen = Manager().IsStepButtonUnlocked(step);
  background->SetSprite(isSelected ? selectedSprite : defaultSprite);
  number->SetText(std::to_string(step + 1));
  // Being selected outranks being open, so a locked step that is selected also reads "Outlined".
  // Steps count from 0 but are numbered from 1.
  number->SetStyle(isSelected ? "Outlined" : isOpen ? "Ink" : "Muted");
  lockItem->Self().SetActive(!isOpen);
}

}  // namespace UI
