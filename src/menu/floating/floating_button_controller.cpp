/*
 * Collects the buttons of both side columns, connects them with their providers and decides when
 * the columns are laid out again. OnCreate fills the registry first, since assigning sides and
 * refreshing both work on its entries. Later a provider's change is handled for its one button
 * where possible, and the place of a destroyed button is offered to the next candidate. A task
 * started on entering the menu lets the visible buttons move in turn until gameplay begins.
 */
#include "menu/floating/floating_button_controller.h"

#include <algorithm>

#include "engine/data/register.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_animation_controller.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/menu_layout_controller.h"

namespace UI {

COMPONENT(FloatingButtonController)

using Side = FloatingButtonSide;
using State = FloatingButtonDisplayState;

void FloatingButtonController::OnCreate() {
  DiscoverButtons(*leftContainer, Side::Left);
  DiscoverButtons(*rightContainer, Side::Right);
  EarnedRewardsController::Serve(registry, Self());
  Listen<Common::RemoteConfigFetched>(&FloatingButtonController::ReadPriorities);
  Listen<Common::GetReadyBeforeReturnToMenu>(&FloatingButtonController::RefreshAllButtons);
  Listen<Common::AppStateChanged>(&FloatingButtonController::OnAppStateChanged);
  // The menu may have been made after the values came.
  if (!Game::AppManager::IsRemoteConfigFetched()) return;
  // Priorities come first, because the refresh ranks the buttons by them.
  ReadPriorities();
  RefreshAllButtons();
}

// Who there is

void FloatingButtonController::DiscoverButtons(Engine::Object& container, Side side) {
  for (auto* button : container.AllInChildren<CustomFloatingButton>()) {
    button->SetSide(side);
    // A second button of a type gets no entry, so it is neither listened to nor subscribed.
    if (const auto* entry = registry.Register(*button)) Connect(*entry);
  }
}

void FloatingButtonController::Connect(const FloatingButtonRegistry::Entry& entry) {
  // The type is captured instead of the entry, which may have been unregistered by the time the
  // provider speaks. Subscribe comes last, when the listener is already in place.
  Listen(entry.provider->OnDataChanged, [this, type = entry.type] { OnProviderDataChanged(type); });
  Listen(entry.button->OnDestroyed, &FloatingButtonController::OnButtonDestroyed);
  entry.provider->Subscribe();
}

void FloatingButtonController::OnButtonDestroyed(CustomFloatingButton* button) {
  const Side side = button->Side();
  // Before the remote values are there nothing has been laid out, so there is no place to pass on.
  if (registry.Unregister(*button) && Game::AppManager::IsRemoteConfigFetched())
    layout.TryPromoteNextCandidate(side);
}

// Which of them are seen

void FloatingButtonController::ReadPriorities() {
  priorities.SetOrderFromJson(FloatingButtonsRemoteConfig::FloatingButtonPriorityOverrides);
  // This settles only side and column; what is visible changes with the next refresh.
  layout.ApplySideAssignments(*leftContainer, *rightContainer);
}

void FloatingButtonController::RefreshAllButtons() {
  // Announcements are withdrawn first and given out anew at the end, when both sides have taken
  // the places they need.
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
  // Four cases: an announced button without data stays, another one without data gives its place
  // away, a visible one is only redrawn, and a hidden one has its whole side ranked again. With
  // six places taken, a newcomer of the first rank thus pushes out the sixth.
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
  // Indexed by the side's value, so left must stay first.
  int room[] = {layout.GetRemainingSlots(Side::Left), layout.GetRemainingSlots(Side::Right)};
  int shown = 0;
  for (const auto& [button, unlockLevel] : registry.ComingSoon()) {
    int& free = room[static_cast<int>(button->Side())];
    if (free < 1) continue;
    // Only candidates with room on their side count. With a limit of 3 the fourth such candidate
    // ends the loop; with 0 the first does. The list is sorted, so the nearest unlocks win.
    if (shown++ == FloatingButtonForShadowingRemoteConfig::FloatingForeshadowingCount) return;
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
  constexpr float Outside = 190;
  const auto comeIn = [](Engine::Object& column, float from) {
    return AnchorTo(column, column.AnchoredPosition(), 0.6f)
        .From({from, column.AnchoredPosition().y, 0})
        .SetEase(Engine::Ease::OutBack);
  };
  // A running slide is brought to its end first; otherwise the positions read below would be
  // halfway ones and the columns would stay there.
  slide.Complete();
  Engine::Sequence both;
  both.Append(comeIn(*leftContainer, -Outside)).Join(comeIn(*rightContainer, Outside));
  return slide = both;
}

void FloatingButtonController::OnAppStateChanged(Game::AppState, Game::AppState now) {
  if (now != Game::AppState::Menu && now != Game::AppState::Gameplay) return;
  // Stopped even on entering the menu, so that two loops never run side by side.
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
    // The list is taken once per round, and the waits inside leave time for a button to be hidden
    // or destroyed, hence the second check.
    for (const auto& button : VisibleButtons()) {
      if (!button || button->DisplayState() != State::Visible) continue;
      const Engine::Ref<FloatingAnimation::FloatingAnimationController> player = button->AnimationController();
      // A button that is hidden meanwhile stops by itself.
      if (player && player->PlayInstant("Idle"))
        co_await Engine::Until([player] { return !player || !player->IsPlaying(); });
      co_await Engine::Seconds(delayBetweenButtons);
    }
    // This wait also keeps the loop from spinning when no button is visible.
    co_await Engine::Seconds(cycleDelay);
  }
}

}  // namespace UI
