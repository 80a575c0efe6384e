/*
 * Moves one reused text from its start to its goal while fading it out.
 */
#include "economy/hud/collected_amount_notifier.h"

#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(CollectedAmountNotifier)

void CollectedAmountNotifier::Notify(std::string_view text, Engine::Vec2 from, Engine::Vec2 to) {
  // Ends the previous run first, or two animations would pull at the same position and opacity.
  running.Complete();
  amountText->SetText(text);
  Self().SetPosition({from.x, from.y, 0});
  Engine::Sequence steps;
  steps.Append(Engine::MoveTo(Self(), {to.x, to.y, 0}, animationDuration).SetEase(dissolveEase));
  // Starts from 1 because the last run left the text at 0.
  steps.Join(Engine::FadeTo(*amountText, 0, animationDuration).From(1).SetEase(dissolveEase));
  running = steps;
}

}  // namespace UI
