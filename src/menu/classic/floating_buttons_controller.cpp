/*
 * Registers the buttons found under its children and keeps them in step with their providers. A
 * full refresh comes with enabling, a fetched remote config or the return to the menu: it
 * withdraws the announcements, updates each entry, announces the next buttons and restarts the
 * content animations. A single provider's change updates only its own button.
 */
#include "menu/classic/floating_buttons_controller.h"

#include "engine/data/register.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_button_data_provider.h"
#include "ui/widgets/floating_button_content_animator.h"

namespace UI {

COMPONENT(FloatingButtonsController)

using Layout = FloatingButtonLayoutHandler;
using State = FloatingButtonDisplayState;

void FloatingButtonsController::OnCreate() {
  for (const auto& group : Self().Children())
    for (auto* button : group->AllInChildren<CustomFloatingButton>()) {
      // The group's anchor decides the side for its buttons; exactly 0.5 counts as left.
      const bool isRight = group->AnchorMin().x > 0.5f;
      button->SetSide(isRight ? FloatingButtonSide::Right : FloatingButtonSide::Left);
      const auto* entry = registry.Register(*button);
      if (!entry) continue;
      // The type is captured instead of the entry, so the handler looks the entry up again and
      // doesn't depend on its address while the registry grows.
      Listen(entry->provider->OnDataChanged, [this, type = entry->type] { OnProviderDataChanged(type); });
      entry->provider->Subscribe();
    }
  EarnedRewardsController::Serve(registry, Self());
  Listen<Common::RemoteConfigFetched>(&FloatingButtonsController::OnRemoteConfigLoaded);
  Listen<Common::GetReadyBeforeReturnToMenu>(&FloatingButtonsController::OnRemoteConfigLoaded);
}

void FloatingButtonsController::OnEnable() {
  // Before the config is there nothing is evaluated; the signal for it starts the first refresh.
  if (Game::AppManager::IsRemoteConfigFetched()) OnRemoteConfigLoaded();
}

void FloatingButtonsController::OnRemoteConfigLoaded() {
  // The exchange empties the list first, because HandleForeShadowing measures its size against the
  // limit.
  for (const auto& button : std::exchange(foreShadowed, {}))
    if (button) button->ResetForeshadow();
  for (const auto& entry : registry.Entries()) UpdateFloatingButton(entry);
  HandleForeShadowing();
  // A routine from an earlier refresh may still be waiting and would start the animations a second
  // time.
  animating.Stop();
  animating = StartRoutine(PlayContentAnimations());
}

void FloatingButtonsController::OnProviderDataChanged(FloatingButtonType type) {
  const auto* entry = registry.Find(type);
  // An announced button whose provider has nothing to show yet is left alone; an update would hide
  // it and end the announcement.
  const bool isToCome = entry && entry->button->DisplayState() == State::Foreshadow && !Layout::Evaluate(*entry);
  if (entry && !isToCome) UpdateFloatingButton(*entry);
}

void FloatingButtonsController::UpdateFloatingButton(const FloatingButtonRegistry::Entry& entry) {
  if (!entry.button) return;
  // No data means that the button is hidden, and its view then stays as it was.
  const auto data = Layout::Evaluate(entry);
  Layout::UpdateVisibility(*entry.button, data.has_value());
  if (data) entry.button->UpdateView(*data);
}

void FloatingButtonsController::HandleForeShadowing() {
  for (const auto& [button, unlockLevel] : registry.ComingSoon()) {
    // With a limit of 2 the third candidate ends the loop; with 0 nothing is announced.
    if (static_cast<int>(foreShadowed.size()) >= FloatingButtonForShadowingRemoteConfig::FloatingForeshadowingCount)
      return;
    button->SetVisible(true);
    button->ActivateForeshadow(unlockLevel);
    foreShadowed.emplace_back(*button);
  }
}

Engine::Task<> FloatingButtonsController::PlayContentAnimations() {
  constexpr float First = 1, BetweenTwo = 0.8f;
  co_await Engine::EndOfFrame();
  float delay = First;
  for (const auto& entry : registry.Entries()) {
    if (!entry.button || entry.button->DisplayState() != State::Visible) continue;
    auto* animator = entry.button->Self().GetInChildren<FloatingButtonContentAnimator>();
    // The delay grows before it is used, so the first animator plays after 1.8 seconds and the
    // next after 2.6. Buttons without an animator leave no gap.
    if (animator) animator->Play(delay += BetweenTwo);
  }
}

}  // namespace UI
