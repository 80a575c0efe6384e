#include "menu/floating/floating_button_controller.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "engine/data/register.h"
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
  Listen<Common::RemoteConfigFetched>(&FloatingButtonController::ReadPriorities);
  Listen<Common::GetReadyBeforeReturnToMenu>(&FloatingButtonController::RefreshAllButtons);
  // The menu may have been made after the values came.
  if (!Game::AppManager::IsRemoteConfigFetched()) return;
  ReadPriorities();
  RefreshAllButtons();
}

void FloatingButtonController::OnEnable() { StartRoutine(IdleLoop()); }

void FloatingButtonController::DiscoverButtons(Engine::Object& container, Side side) {
  for (auto* button : container.AllInChildren<CustomFloatingButton>()) {
    button->SetSide(side);
    const auto* entry = registry.Register(*button);
    if (!entry) continue;
    Listen(entry->provider->OnDataChanged, [this, type = entry->type] { OnProviderDataChanged(type); });
    Listen(button->OnTapped, [this, type = entry->type](const std::function<void()>& click) {
      if (const auto* tapped = registry.Find(type)) tapped->provider->OnButtonClicked(click);
    });
    entry->provider->Subscribe();
  }
}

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
  if (menuLayoutController)
    menuLayoutController->UpdateLayout(layout.GetVisibleCount(Side::Left), layout.GetVisibleCount(Side::Right));
}

Engine::Task<> FloatingButtonController::IdleLoop() {
  co_await Engine::Seconds(initialDelay);
  for (;;) {
    std::vector<Engine::Ref<CustomFloatingButton>> inOrder;
    for (const auto* column : {leftContainer.Get(), rightContainer.Get()})
      for (auto* button : column->AllInChildren<CustomFloatingButton>(false)) inOrder.emplace_back(*button);
    for (const auto& button : inOrder) {
      if (!button || button->DisplayState() != State::Visible) continue;
      const float seconds = button->PlayIdle() + delayBetweenButtons;
      co_await Engine::Seconds(seconds);
    }
    co_await Engine::Seconds(cycleDelay);
  }
}

}  // namespace UI
