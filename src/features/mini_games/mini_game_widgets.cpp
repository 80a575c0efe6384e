/*
 * Small displays for a mini-game: a passing notice, a ticket counter and the closing screen of a
 * cycle. The counter is driven by signals, while the other two are shown and hidden by their
 * callers. Each keeps its tweens, so that a new start or a hide can stop what is still running.
 */
#include "features/mini_games/mini_game_widgets.h"

#include "engine/canvas/canvas_group.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(MiniGameNotice)
COMPONENT(MiniGameTicketCounter)
COMPONENT(MiniGameFarewell)

using Engine::Ease;

void MiniGameNotice::Show() {
  // The old sequence would otherwise switch the notice off in the middle of the new one. Alpha is
  // reset because a broken-off fade leaves it below 1. The whole run takes 0.25 + 1.4 + 0.25 = 1.9
  // seconds.
  appearance.Kill();
  Self().SetActive(true);
  canvasGroup->alpha = 1;
  Engine::Sequence sequence;
  sequence.Append(Engine::ScaleTo(Self(), 1, 0.25f).From(0.95f).SetEase(Ease::OutBack))
      .Wait(1.4f)
      .Append(Engine::FadeTo(*canvasGroup, 0, 0.25f));
  sequence.SetOwner(*this).OnComplete([this] { Self().SetActive(false); });
  appearance = sequence;
}

void MiniGameNotice::Hide() {
  appearance.Kill();
  Self().SetActive(false);
}

void MiniGameTicketCounter::OnCreate() {
  if (!body) body = Self();
  Listen<Game::MiniGameVisualTicketAmountChanged>([this](int amount, bool withAnimation) {
    // The number is updated even while the counter isn't running; only the jump depends on that.
    ticketCountText->SetText(std::to_string(amount));
    if (withAnimation && IsRunning()) Jump();
  });
  Listen<Game::MiniGameNoTickets>([this](bool) {
    if (IsRunning()) Jump();
  });
}

void MiniGameTicketCounter::Jump() {
  jump.Kill();
  // A jump cut short leaves the body enlarged, so each one starts again from normal size.
  body->SetLocalScale({1, 1, 1});
  Engine::Sequence sequence;
  sequence.Append(Engine::ScaleTo(*body, 1.2f, 0.12f).SetEase(Ease::InSine))
      .Append(Engine::ScaleTo(*body, 1, 0.16f).SetEase(Ease::InSine));
  jump = sequence;
}

// The end

void MiniGameFarewell::OnCreate() {
  Listen(tapToContinueButton->Clicked, [] { Engine::Dispatch<Game::MiniGameExitRequested>(); });
  Hide();
}

void MiniGameFarewell::ShowCongratulation() {
  congratsText->SetActive(true);
  praise = Engine::ScaleTo(*congratsText, 1, 0.5f).From(0).SetEase(Ease::InSine);
}

void MiniGameFarewell::ShowWayOut(float delay) {
  tapToContinueText->SetActive(true);
  tapToContinueText->SetLocalScale({0, 0, 1});
  tapToContinueButton->Self().SetActive(true);
  // The button is active at once but takes taps only when the sequence is over: with a delay of 2,
  // after 2.35 seconds. The text has no size until the delay has passed.
  tapToContinueButton->SetInteractable(false);
  Engine::Sequence sequence;
  sequence.Wait(delay).Append(Engine::ScaleTo(*tapToContinueText, 1, 0.35f).SetEase(Ease::InSine));
  sequence.SetOwner(*this).OnComplete([this] { tapToContinueButton->SetInteractable(true); });
  wayOut = sequence;
}

void MiniGameFarewell::Hide() {
  praise.Kill();
  // Without this, the sequence would go on and make the button interactable after it was hidden.
  wayOut.Kill();
  for (Engine::Object* part : {congratsText.Get(), tapToContinueText.Get(), &tapToContinueButton->Self()})
    part->SetActive(false);
}

}  // namespace UI
