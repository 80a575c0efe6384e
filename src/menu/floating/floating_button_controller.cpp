#include "menu/floating/floating_button_controller.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_animation_controller.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/menu_layout_controller.h"

namespace UI {

REMOTE_CLASS(FloatingButtonForShadowingRemoteConfig)
COMPONENT(FloatingButtonController)

using Side = FloatingButtonSide;
using State = FloatingButtonDisplayState;
using Soon = FloatingButtonForShadowingRemoteConfig;

void FloatingButtonController::OnCreate() {
  DiscoverButtons(*leftContainer, Side::Left);
  DiscoverButtons(*rightContainer, Side::Right);
  for (const EarnedRewards& line : EarnedRewardsController::All())
    if (registry.Find(line.button)) Self().Add<EarnedRewardsController>(line, registry);
  Listen<Common::RemoteConfigFetched>(&FloatingButtonController::ReadPriorities);
  Listen<Common::GetReadyBeforeReturnToMenu>(&FloatingButtonController::RefreshAllButtons);
  Listen<Common::AppStateChanged>(&FloatingButtonController::OnAppStateChanged);
  // The menu may have been made after the values came.
  if (!Game::AppManager::IsRemoteConfigFetched()) return;
  ReadPriorities();
  RefreshAllButtons();
}

// Who there is

void FloatingButtonController::DiscoverButtons(Engine::Object& container, Side side) {
  for (auto* button : container.AllInChildren<CustomFloatingButton>()) {
    button->SetSide(side);
    if (const auto* entry = registry.Register(*button)) Connect(*entry);
  }
}

void FloatingButtonController::Connect(const FloatingButtonRegistry::Entry& entry) {
  CustomFloatingButton& button = *entry.button;
  Listen(entry.provider->OnDataChanged, [this, type = entry.type] { OnProviderDataChanged(type); });
  Listen(button.OnTapped, [this, type = entry.type](const std::function<void()>& click) {
    if (const auto* tapped = registry.Find(type)) tapped->provider->OnButtonClicked(click);
  });
  Listen(button.OnLockedTapped, [this, type = entry.type] {
    if (const auto* tapped = registry.Find(type)) TellWhenItOpens(*tapped->provider);
  });
  Listen(button.OnDestroyed, &FloatingButtonController::OnButtonDestroyed);
  entry.provider->Subscribe();
}

void FloatingButtonController::OnButtonDestroyed(CustomFloatingButton* button) {
  const Side side = button->Side();
  if (registry.Unregister(*button) && Game::AppManager::IsRemoteConfigFetched())
    layout.TryPromoteNextCandidate(side);
}

void FloatingButtonController::TellWhenItOpens(const IFloatingButtonDataProvider& provider) {
  Engine::Dispatch<Common::RequestInfoDialog>(
      Engine::Localise(provider.LockedMessage(), {{"0", std::to_string(provider.GetUnlockLevel())}}));
}

// Which of them are seen

void FloatingButtonController::ReadPriorities() {
  priorities.SetOrderFromJson(FloatingButtonsRemoteConfig::FloatingButtonPriorityOverrides);
  layout.ApplySideAssignments(*leftContainer, *rightContainer);
}

void FloatingButtonController::RefreshAllButtons() {
  for (auto& entry : registry.Entries())
    if (entry.button) entry.button->ResetForeshadow();
  layout.RefreshSide(Side::Left);
  layout.RefreshSide(Side::Right);
  Foreshadow();
  NotifyMenuLayout();
}

void FloatingButtonController::OnProviderDataChanged(FloatingButtonType type) {
  const auto* entry = registry.Find(type);
  if (!entry) return;
  CustomFloatingButton& button = *entry->button;
  if (const auto data = layout.Evaluate(*entry); !data) {
    if (button.DisplayState() == State::Foreshadow) return;  // it is still to come
    layout.UpdateVisibility(button, false);
    layout.TryPromoteNextCandidate(button.Side());
  } else if (button.DisplayState() == State::Visible) {
    button.UpdateView(*data);
  } else {
    layout.RefreshSide(button.Side());
  }
  NotifyMenuLayout();
}

void FloatingButtonController::Foreshadow() {
  const int level = Game::GlobalSaveData::Level.Amount();
  if (!Soon::FloatingForeshadowingActive || level < Soon::FloatingForeshadowingActiveLevel) return;
  struct Candidate {
    CustomFloatingButton* button;
    int unlockLevel;
  };
  std::vector<Candidate> candidates;
  for (const auto& entry : registry.Entries()) {
    if (!entry.button || !entry.button->CanForShadow() || entry.button->DisplayState() == State::Visible) continue;
    const int unlockLevel = entry.provider->GetUnlockLevel();
    if (unlockLevel > level && unlockLevel - level <= Soon::FloatingForeshadowingMaxDifference)
      candidates.push_back({entry.button.Get(), unlockLevel});
  }
  std::stable_sort(candidates.begin(), candidates.end(),
                   [](const Candidate& a, const Candidate& b) { return a.unlockLevel < b.unlockLevel; });
  int room[] = {layout.GetRemainingSlots(Side::Left), layout.GetRemainingSlots(Side::Right)};
  int shown = 0;
  for (const auto& [button, unlockLevel] : candidates) {
    int& free = room[static_cast<int>(button->Side())];
    if (free < 1) continue;
    if (shown++ == Soon::FloatingForeshadowingCount) return;
    --free;
    button->SetVisible(true);
    button->ActivateForeshadow(unlockLevel);
  }
}

void FloatingButtonController::NotifyMenuLayout() {
  // All that stands there, also what isn't one of ours.
  const auto count = [](const Engine::Object& column) {
    const auto& buttons = column.Children();
    return static_cast<int>(
        std::count_if(buttons.begin(), buttons.end(), [](const auto& b) { return b->IsActive(); }));
  };
  if (menuLayoutController) menuLayoutController->UpdateLayout(count(*leftContainer), count(*rightContainer));
}

// How they move

Engine::Tween FloatingButtonController::Slide() {
  constexpr float Outside = 170;
  const auto comeIn = [](Engine::Object& column, float from) {
    return AnchorTo(column, column.AnchoredPosition(), 0.6f)
        .From({from, column.AnchoredPosition().y, 0})
        .SetEase(Engine::Ease::OutBack);
  };
  slide.Complete();
  Engine::Sequence both;
  both.Append(comeIn(*leftContainer, -Outside)).Join(comeIn(*rightContainer, Outside));
  return slide = both;
}

void FloatingButtonController::OnAppStateChanged(Game::AppState, Game::AppState now) {
  if (now != Game::AppState::Menu && now != Game::AppState::Gameplay) return;
  idle.Stop();
  if (now == Game::AppState::Menu) idle = StartTask(IdleLoop());
}

std::vector<Engine::Ref<CustomFloatingButton>> FloatingButtonController::VisibleButtons() const {
  std::vector<Engine::Ref<CustomFloatingButton>> inOrder;
  for (const auto* column : {leftContainer.Get(), rightContainer.Get()})
    for (auto* button : column->AllInChildren<CustomFloatingButton>(false))
      if (button->DisplayState() == State::Visible) inOrder.emplace_back(*button);
  return inOrder;
}

Engine::Task<> FloatingButtonController::IdleLoop() {
  co_await Engine::Seconds(initialDelay);
  for (;;) {
    for (const auto& button : VisibleButtons()) {
      if (!button || button->DisplayState() != State::Visible) continue;
      const Engine::Ref<FloatingAnimation::FloatingAnimationController> player = button->AnimationController();
      // A button that is hidden meanwhile stops by itself.
      if (player && player->PlayInstant("Idle"))
        co_await Engine::Until([player] { return !player || !player->IsPlaying(); });
      co_await Engine::Seconds(delayBetweenButtons);
    }
    co_await Engine::Seconds(cycleDelay);
  }
}

}  // namespace UI
