/*
 * Shows one clue as a button with a price, and turns it into an answered question when it is
 * opened. A click only dispatches a request with the clue's id; the item changes when UpdateView
 * is later told that the clue is open. Initialize sets a state at once, UpdateView animates the
 * change to open, and both animations share one tween handle, so that a new one replaces the old.
 */
#include "features/clue_hunt/clue_item.h"

#include "app/audio_manager.h"
#include "app/optimized_haptic_helper.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/clue_hunt/clue_hunt_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(ClueItem)

using Engine::Ease;

namespace {

/// What the player hears and feels when the answer is there.
void Tell(bool isCorrect) {
  if (isCorrect)
    Game::OptimizedHapticHelper::Play(0.1936f, 0.5f, 1, 0);
  else
    Game::OptimizedHapticHelper::Play(0.27f, 0.52f, 2, 2);
  Game::PlaySound(isCorrect ? Game::AudioEnum::ClueHuntCorrectClueReveal
                            : Game::AudioEnum::ClueHuntWrongClueReveal);
}

}  // namespace

void ClueItem::OnCreate() {
  // The label's colour as designed is kept here, before Initialize can overwrite it with the
  // opened one.
  closedTextColor = questionText->color;
  // The id is read at the click, not now, so Initialize may give the item another clue later.
  Listen(clueButton->Clicked, [this] { Engine::Dispatch<Game::ClueHuntClueUnlockRequested>(id); });
}

void ClueItem::Initialize(int clue, bool isOpen, int cost, bool isCorrect) {
  // A sequence still running would go on to paint the old clue's answer over the new state.
  indicatorAnimSequence.Kill();
  id = clue;
  Self().SetName("Clue" + std::to_string(clue));
  isActivated = isOpen;
  ticketAmountText->SetNumber(cost);
  questionText->SetTerm("ClueHuntClues/Clue" + std::to_string(clue));
  questionText->color = isOpen ? openedTextColor : closedTextColor;
  indicatorBgImage->color = !isOpen ? initialColor : isCorrect ? checkColor : crossColor;
  indicatorIcon->SetSprite(isCorrect ? checkSprite : crossSprite);
  const float icon = isOpen ? 1 : 0;
  indicatorIcon->Self().SetLocalScale({icon, icon, 1});
  innerBgImage->color = isOpen ? innerBgGrayColor : Engine::Color();
  RestTicket();
  ticketParentTr->SetActive(!isOpen);
  SetInteractable(true);
}

// Undoes what an animation left behind, finished or killed halfway: a ticket shrunk to nothing or
// still tilted.
void ClueItem::RestTicket() {
  ticketParentTr->SetLocalScale({1, 1, 1});
  ticketParentTr->SetRotation(0);
}

// An opened clue can't be made touchable again, whatever is asked for.
void ClueItem::SetInteractable(bool to) { clueButton->SetInteractable(to && !isActivated); }

void ClueItem::UpdateView(bool isOpen, bool isCorrect) {
  // Repeated updates with the same state end here, so the answer isn't animated twice.
  if (isOpen == isActivated) return;
  isActivated = isOpen;
  // Must follow the change of isActivated, which it reads: for a clue just opened this locks the
  // button.
  SetInteractable(true);
  if (isOpen) PlayIndicatorAnims(isCorrect);
}

void ClueItem::PlayIndicatorAnims(bool isCorrect) {
  indicatorAnimSequence.Kill();
  RestTicket();
  indicatorIcon->SetSprite(isCorrect ? checkSprite : crossSprite);
  Engine::Object& ticket = *ticketParentTr;
  const auto colour = [](Engine::Image& image, Engine::Color to, float seconds) {
    return Engine::Animate(image, image.color, to, seconds).SetEase(Ease::Linear);
  };
  // The parts overlap on purpose. The ticket shrinks from 0.34 to 0.64 while the background turns
  // grey, the indicator takes its colour from 0.49 to 0.74, and the icon bounces in from 0.69 to
  // 1.09. Sound and haptics come at 0.84, during the bounce.
  Engine::Sequence sequence;
  // The ticket is taken …
  sequence.Insert(0,
                  Engine::RotateTo(ticket, -2.5f, 0.1f).SetEase(Ease::InOutSine).SetLoops(3, Engine::Loop::Yoyo));
  sequence.Insert(0.04f, Engine::ScaleTo(ticket, {1.075f, 1.05f, 1}, 0.3f).SetEase(Ease::OutSine));
  sequence.Insert(0.34f, Engine::ScaleTo(ticket, 0, 0.3f).SetEase(Ease::InBack));
  // … and the answer comes.
  sequence.Insert(0.34f, colour(*innerBgImage, innerBgGrayColor, 0.3f));
  sequence.Insert(0.34f, Engine::Animate(*questionText, questionText->color, openedTextColor, 0.3f));
  sequence.Insert(0.49f, colour(*indicatorBgImage, isCorrect ? checkColor : crossColor, 0.25f));
  sequence.Insert(0.69f, Engine::ScaleTo(indicatorIcon->Self(), 1, 0.4f).SetEase(Ease::OutBounce));
  sequence.InsertCall(0.84f, [isCorrect] { Tell(isCorrect); });
  sequence.SetOwner(*this);
  indicatorAnimSequence = sequence;
}

void ClueItem::PlayNotEnoughTicketsAnim() {
  // Quick repeated clicks restart the shake from the upright ticket instead of adding to a tilted
  // one.
  indicatorAnimSequence.Kill();
  RestTicket();
  indicatorAnimSequence = Engine::PunchRotation(*ticketParentTr, 6, 1, 6, 1).SetEase(Ease::InOutBack);
}

}  // namespace UI
