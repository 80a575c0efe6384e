/*
 * Shows a banner in the menu when a mission reaches a step. Completions are queued in waiting and
 * leave it through TryRunNotifs, which is called for a new completion, on entering the menu and
 * after each banner. Show prepares the widgets and Play builds the animation, whose end starts the
 * next one. Opening the popup empties the queue; the end of a period does too and hides the
 * banner.
 */
#include "features/missions/mission_event_notif_panel.h"

#include <algorithm>
#include <cmath>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/signals.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/missions/mission_event_manager.h"

namespace UI {

COMPONENT(MissionEventNotifPanel)

using Engine::Ease;
using Game::AppState;

namespace {

constexpr float Hidden = 340;

const Game::MissionEventManager& Manager() { return *Game::AppManager::GetManager<Game::MissionEventManager>(); }

}  // namespace

void MissionEventNotifPanel::OnCreate() {
  Self().SetParent(&Engine::ScreenCanvas::Get().Self());
  // The resting place, read before anything moves the banner; all later positions are offsets from
  // it.
  place = banner->AnchoredPosition();
  banner->SetActive(false);
  Listen<Game::MissionTaskCompleted>(&MissionEventNotifPanel::OnMissionTaskCompleted);
  Listen<Game::MissionEventPopupOpened>([this] { waiting.clear(); });
  Listen<Game::MissionEventStateChanged>([this](Game::MissionEventState now) {
    if (now != Game::MissionEventState::Finished) return;
    waiting.clear();
    Hide();
  });
  Listen<Common::AppStateChanged>([this](AppState, AppState now) {
    if (now == AppState::Menu) TryRunNotifs();
    if (now == AppState::Gameplay) Hide();
  });
}

void MissionEventNotifPanel::OnMissionTaskCompleted(const Game::MissionTaskData& task, int before) {
  if (!Game::MissionEventSaveData::IsJoinPopupShown) return;  // nobody has said yet what missions are
  // Of several steps at once the furthest that is open.
  for (int step = Game::MissionEventSaveData::StepCount() - 1; step >= 0; --step) {
    const int target = task.TargetOf(step);
    // The target must lie above the old count and within the new one. With targets 3, 6 and 9 and
    // a count going from 2 to 7, step 2 fails and step 1 is announced, if it is open.
    if (target <= before || target > task.completedAmount || !Manager().AreStepTaskItemsUnlocked(step)) continue;
    waiting.push_back({task, step, before});
    return TryRunNotifs();
  }
}

void MissionEventNotifPanel::TryRunNotifs() {
  // Whatever can't be shown now stays in the queue for a later call.
  if (!Game::MissionEventRemoteConfig::MissionNotifActive || waiting.empty() || playing.IsRunning() ||
      Game::AppManager::CurrentAppState() != AppState::Menu)
    return;
  // Newest first; older ones follow as each banner ends.
  const Notice newest = waiting.back();
  waiting.pop_back();
  Show(newest);
}

void MissionEventNotifPanel::Hide() {
  // Stops the sequence first, so none of its later steps brings back what is hidden here.
  playing.Kill();
  banner->SetActive(false);
  FadeOverlay(0, 0);
}

void MissionEventNotifPanel::FadeOverlay(float to, float seconds) {
  // Overlay fades are started from callbacks and run outside the sequence, so killing that doesn't
  // end them; an old fade would work against the new one.
  Engine::KillTweens(*overlay);
  FadeTo(*overlay, to, seconds);
}

void MissionEventNotifPanel::Show(const Notice& notice) {
  // At least 1, because Play divides by it. The target is computed anew and may depend on the
  // running game, hence the cap on the old count below.
  const int target = std::max(1, notice.task.TargetOf(notice.step));
  taskIcon->SetSprite(Manager().PictureOf(notice.task.missionType));
  taskDescription->SetText(Manager().DescriptionOf(notice.task, notice.step));
  banner->SetActive(true);
  banner->SetAnchoredPosition(place + Engine::Vec2{0, Hidden});
  checkmark->Self().SetActive(false);
  // Play shrinks the bar to nothing, so each notice has to restore it.
  bar->SetLocalScale({1, 1, 1});
  playing = Play(std::min(notice.before, target), target);
}

Engine::Tween MissionEventNotifPanel::Play(int from, int to) {
  const auto moveTo = [this](float away, float seconds, Ease ease) {
    return AnchorTo(*banner, place + Engine::Vec2{0, away}, seconds).SetEase(ease);
  };
  const auto fill = [this, to](double now) {
    // Going from 2 to 5, a value of 3.4 fills 0.68 of the bar and reads "3/5".
    fillBar->fillAmount = static_cast<float>(now) / static_cast<float>(to);
    progressText->SetText(std::to_string(static_cast<int>(std::nearbyint(now))) + "/" + std::to_string(to));
  };
  // Set at once, or the banner would slide in with the previous notice's progress.
  fill(from);
  Engine::Sequence steps;
  steps.SetOwner(*this);
  steps.Wait(0.75f).Call([this] { FadeOverlay(1, 0.24f); });
  steps.Append(moveTo(-30, 0.24f, Ease::OutSine)).Append(moveTo(15, 0.16f, Ease::InSine));
  steps.Append(moveTo(0, 0.12f, Ease::InOutSine));
  steps.Append(Animate(*this, from, to, 0.45f, fill).SetEase(Ease::Linear)).Wait(0.25f);
  steps.Append(ScaleTo(*bar, 0, 0.3f)).Call([this] {
    checkmark->Self().SetActive(true);
    particle->Play();
    Game::PlaySound(Game::AudioEnum::RewardInstantCollect);
  });
  steps.Append(ScaleTo(checkmark->Self(), 1, 0.4f).From(0.65f).SetEase(Ease::OutBack)).Wait(0.75f);
  steps.Call([this] { FadeOverlay(0, 0.36f); });
  steps.Append(moveTo(-30, 0.1f, Ease::InOutSine)).Append(moveTo(Hidden, 0.2f, Ease::InSine));
  steps.OnComplete([this] {
    // Cleared before TryRunNotifs, which refuses to start while a sequence is running.
    playing = {};
    banner->SetActive(false);
    TryRunNotifs();
  });
  return steps;
}

}  // namespace UI
